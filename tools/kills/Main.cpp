// Kills the game at random moments while it makes progress, and looks at what each next start finds.
//     kills [COUNT]
// The victim is this program again: the whole game without a display, in which every frame pays a coin for a cleared
// wave, and now and then notes that in another store. It tells each count through a pipe before it plays on.
#include "app/Game.h"
#include "app/Session.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudResourcesData.h"
#include "store/SaveStore.h"
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <random>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace std::chrono_literals;

constexpr int Purse = 1'000'000'000, Coin = 9999;  // an item that nothing else pays or takes
constexpr int MostLostFrames = 120, FramesBetweenMarks = 331, KillsPerFolder = 20;
constexpr std::chrono::duration<double> Frame = 4ms;  // so the disk has less time than with a player

namespace {
struct Progress {
    int waves = 0, coinsPaid = 0, mark = 0;
};
}

static Progress Found() {
    const int coins = NakamaManager::GetData<CloudResourcesData>().GetResourceAmount(Coin);
    return {NakamaManager::GetData<CloudChapterData>().IncrementalWaveIndex, coins == 0 ? 0 : Purse - coins,
            SaveStore::Load<int>("mark")};
}

static void ClearWave() {
    const int waves = Found().waves + 1;
    auto& resources = NakamaManager::GetData<CloudResourcesData>();
    resources.ChangeResourceAmount(Coin, waves == 1 ? Purse - 1 : -1);
    NakamaManager::GetData<CloudChapterData>().UpdateWaveInfo(waves);
    if (waves % FramesBetweenMarks == 0) SaveStore::Save("mark", waves);
}

[[noreturn]] static void BeVictim(const char* folder) {
    RegisterGame();
    DataFolder::Open(folder);
    Session session({});
    do session.GetWorld().Frame(0.1f);
    while (Session::IsLoading());
    for (;; ClearWave()) {
        const Progress progress = Found();
        if (write(STDOUT_FILENO, &progress, sizeof progress) < 0) std::_Exit(1);
        std::this_thread::sleep_for(Frame);
        session.GetWorld().Frame(1.f / 60);
    }
}

namespace {
class Victim {
public:
    explicit Victim(const std::string& folder) {
        int ends[2];
        if (pipe(ends) != 0 || (_process = fork()) < 0) throw std::runtime_error("no process can be started");
        if (_process == 0) {
            dup2(ends[1], STDOUT_FILENO);
            execl("/proc/self/exe", "kills", "--victim", folder.c_str(), nullptr);
            std::_Exit(1);
        }
        close(ends[1]);
        _pipe = ends[0];
    }
    ~Victim() { close(_pipe); }

    std::optional<Progress> Next() const {
        Progress progress;
        return read(_pipe, &progress, sizeof progress) == sizeof progress ? std::optional(progress) : std::nullopt;
    }
    bool Kill() const {  // answers whether it still lived
        kill(_process, SIGKILL);
        int status = 0;
        waitpid(_process, &status, 0);
        return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    }

private:
    pid_t _process;
    int _pipe;
};

struct Tally {
    // What a start has found, beside the last count that was told before it.
    void Judge(const Progress& found, int told) {
        const int lost = told - found.waves;
        mostLost = std::max(mostLost, lost);
        late += lost > MostLostFrames;
        torn += found.coinsPaid != found.waves || found.mark != found.waves / FramesBetweenMarks * FramesBetweenMarks;
    }
    int mostLost = 0, late = 0, torn = 0, failedStarts = 0, inWrite = 0;
};
}

int main(int count, char** words) {
    if (count == 3 && std::string_view(words[1]) == "--victim") BeVictim(words[2]);
    int kills = 1000;
    if (count > 2 || (count == 2 && !ParseNumber(words[1], kills))) {
        std::fputs("kills [COUNT]\n", stderr);
        return 2;
    }

    const std::string folder = std::filesystem::temp_directory_path() / Text("kills-", getpid());
    std::mt19937 random(std::random_device{}());
    std::chrono::duration<double> start = 100ms;
    Tally tally;
    for (int round = 0, told = 0; round < kills; ++round) {
        if (round % KillsPerFolder == 0) {
            std::filesystem::remove_all(folder);
            told = 0;
        }
        const auto began = std::chrono::steady_clock::now();
        const Victim victim(folder);
        const bool isInStart = round % 4 == 0;  // also in the very first
        if (const auto found = isInStart ? std::nullopt : victim.Next()) {
            start = std::chrono::steady_clock::now() - began;
            tally.Judge(*found, std::exchange(told, found->waves));
        }
        const std::chrono::duration<double> span = isInStart ? start : MostLostFrames * Frame;
        std::this_thread::sleep_for(span * std::uniform_real_distribution<>()(random));
        tally.failedStarts += !victim.Kill();
        tally.inWrite += std::filesystem::exists(folder + "/.journal");
        while (const auto progress = victim.Next()) told = progress->waves;
    }
    std::filesystem::remove_all(folder);

    std::printf(
        "%d kills, %d of them in the middle of a write: %d failed starts, %d torn saves; at most %d frames lost, "
        "more than %d in %d cases\n",
        kills, tally.inWrite, tally.failedStarts, tally.torn, tally.mostLost, MostLostFrames, tally.late);
    return tally.failedStarts + tally.torn + tally.late > 0;
}
