// The whole game, from a new player's first day to his last, and then once more on what he has saved. Each start has a
// process of its own, as a player's has: nothing is loaded yet, and all its memory is the game's.
#include "Cost.h"
#include "app/Game.h"
#include "app/Session.h"
#include "render/Display.h"
#include "scene/Scenes.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include "trial/Script.h"
#include "trial/journey/Journey.h"
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Plays the game in that data folder, beside this process, and brings back plain numbers.
template <class Result>
class OwnProcess {
public:
    OwnProcess(void (*play)(Result&), const ScratchFolder& folder) {
        void* shared = mmap(nullptr, sizeof(Result), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (shared == MAP_FAILED || (_process = fork()) < 0) throw std::runtime_error("no process can be started");
        _result = static_cast<Result*>(shared);
        if (_process > 0) return;
        try {
            DataFolder::Open(folder.Path());
            play(*new (shared) Result);
            std::_Exit(DataFolder::Flush() ? 0 : 1);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            std::_Exit(1);
        }
    }
    ~OwnProcess() { munmap(_result, sizeof(Result)); }

    const Result& Wait() const {
        int status = 0;
        if (waitpid(_process, &status, 0) < 0 || status != 0) throw std::runtime_error("the game has failed");
        return *_result;
    }

private:
    pid_t _process;
    Result* _result;
};

double ProcessorMilliseconds() {  // of this thread
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double MostMegabytesSoFar() {
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) * 1024 / 1e6;
}

struct Travels {
    static constexpr size_t FramesAStretch = 30, MostStretches = 1 << 18;
    std::array<float, MostStretches> slowest{};  // milliseconds, of each stretch of frames
    size_t frames = 0;
    double firstDayMegabytes = 0, megabytes = 0;
};

// What the traveller thinks between two frames doesn't count. What he thinks within one, in a battle's shop, does.
void Travel(Travels& travels) {
    JourneyPlan plan;
    plan.playFrame = [&](World& world, float seconds, int day) {
        if (day == 2 && travels.firstDayMegabytes == 0) travels.firstDayMegabytes = MostMegabytesSoFar();
        if (!Scenes::Active() || Session::IsLoading()) return world.Frame(seconds);
        const double start = ProcessorMilliseconds();
        world.Frame(seconds);
        float& slowest = travels.slowest.at(travels.frames++ / Travels::FramesAStretch);
        slowest = std::max(slowest, static_cast<float>(ProcessorMilliseconds() - start));
    };
    RegisterGame();
    const Diary diary = MakeJourney(plan);
    if (!diary.faults.empty()) throw std::runtime_error(diary.faults.front());
    if (!diary.isFinished) throw std::runtime_error("the journey hasn't come to its end");
    travels.megabytes = MostMegabytesSoFar();
}

// The frames follow each other at once, so the loading screen's waits take no time. Pictures and letters are made and
// handed to the display as ever; only the graphics card's own work is left out.
void LoadScene(Session& session, std::string_view name) {
    constexpr float FrameSeconds = 1.f / 60, Patience = 60;
    const double end = Time::Real() + Patience;
    do {
        session.GetWorld().Frame(FrameSeconds);
        Session::LetOthersCatchUp(0);
        Display::DrawWorld();
    } while (Session::IsLoading() && Time::Real() < end);
    if (Session::IsLoading() || Scenes::Active()->Name() != name)
        throw std::runtime_error(Text("the scene '", name, "' hasn't opened"));
}

void GoToBattleAndBack(LoadingCost& cost) {
    const Log::Capture quiet;
    std::optional<Session> session;
    cost.start = MillisecondsOnce([&] {
        RegisterGame();
        if (!Display::Open(Display::Kind::Hidden, "bench")) throw std::runtime_error("nothing can be drawn here");
        LoadScene(session.emplace(Opening{.clock = {2028, 1, 1, 10}}), "Lobby");
    });
    const auto goTo = [&](std::string_view scene) {
        LoadGameScene(scene);
        LoadScene(*session, scene);
    };
    cost.toBattle = MillisecondsOnce([&] { goTo("Battle"); });
    cost.toLobby = MillisecondsOnce([&] { goTo("Lobby"); });
}

LoadingCost BestLoading(const ScratchFolder& folder) {
    LoadingCost best{INFINITY, INFINITY, INFINITY};
    for (int start = 0; start < 3; ++start) {
        const LoadingCost cost = OwnProcess(GoToBattleAndBack, folder).Wait();
        for (const auto way : {&LoadingCost::start, &LoadingCost::toBattle, &LoadingCost::toLobby})
            best.*way = std::min(best.*way, cost.*way);
    }
    return best;
}

}

// Among a million frames some are held up by whatever else the machine does. So the very same journey is made twice,
// and each second of it counts with the better of its two slowest frames.
GameCost WholeGame() {
    const ScratchFolder folder, twinFolder;
    const OwnProcess journey(Travel, folder), twinJourney(Travel, twinFolder);
    const Travels &travels = journey.Wait(), &twin = twinJourney.Wait();
    if (travels.frames != twin.frames) throw std::runtime_error("one seed has led to two different journeys");

    GameCost cost{.loading = BestLoading(folder),
                  .megabytes = travels.megabytes,
                  .growth = PercentMore(travels.firstDayMegabytes, travels.megabytes)};
    for (size_t i = 0; i < travels.slowest.size(); ++i)
        cost.slowestFrame = std::max<double>(cost.slowestFrame, std::min(travels.slowest[i], twin.slowest[i]));
    return cost;
}
