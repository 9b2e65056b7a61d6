// The program behind tools/journey, which says how it is used. Each seed travels in a process of its own.
#include "TestServer.h"
#include "app/Game.h"
#include "base/Numbers.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include "trial/journey/Journey.h"
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// The plan goes to MakeJourney. The rest steers this program: how many processes run, what they
// tell and where the data goes.
struct Options {
    JourneyPlan plan;
    int seeds = 1, firstSeed = 1, jobs = 1;
    bool hasServer = false, tellsStages = false, tellsBattles = false;
    std::string keptFolder;  // where the players' data stays; otherwise it goes
};

// Answers nothing for an unknown word, for a number that is absent or unreadable, and for one
// below 1. Main then points to the usage and ends with 2.
std::optional<Options> Parse(const std::vector<std::string_view>& words) {
    Options options;
    const std::map<std::string_view, int*> numbers{{"--seeds", &options.seeds},
                                                   {"--first-seed", &options.firstSeed},
                                                   {"--jobs", &options.jobs},
                                                   {"--days", &options.plan.days},
                                                   {"--whims", &options.plan.secondsBetweenWhims}};
    // Each word comes with the value it sets, so that one table serves both the words that turn
    // something on and those that turn it off.
    const std::map<std::string_view, std::pair<bool*, bool>> switches{
        {"--erratic", {&options.plan.isErratic, true}},  {"--no-upgrades", {&options.plan.upgrades, false}},
        {"--no-orbs", {&options.plan.hasOrbs, false}},   {"--plain-skills", {&options.plan.hasWeightedSkills, false}},
        {"--takes-all", {&options.plan.takesAll, true}}, {"--signed-in", {&options.hasServer, true}},
        {"--stages", {&options.tellsStages, true}},      {"--battles", {&options.tellsBattles, true}}};
    for (size_t i = 0; i < words.size(); ++i) {
        if (const auto found = switches.find(words[i]); found != switches.end()) {
            *found->second.first = found->second.second;
            continue;
        }
        // As the last word, without a folder behind it, --keep falls through to the numbers, isn't
        // found there and is refused.
        if (words[i] == "--keep" && i + 1 < words.size()) {
            options.keptFolder = words[++i];
            continue;
        }
        const auto found = numbers.find(words[i]);
        // The order matters: the step to the value comes after the name is known, and the check
        // for the end before the value is read.
        if (found == numbers.end() || ++i == words.size() || !ParseNumber(words[i], *found->second)) return {};
        if (*found->second < 1) return {};
    }
    // Today is the day after his last one, for whoever plays on.
    if (!options.keptFolder.empty())
        options.plan.start = Date::FromUnix((std::time(nullptr) / 86400 - options.plan.days) * 86400);
    return options;
}

// Flushed at once, because fork would copy unwritten text into the child, and the std::_Exit in
// Travel drops whatever is still buffered.
void Say(const std::string& text) {
    std::fputs(text.c_str(), stdout);
    std::fflush(stdout);
}

// Runs in the child and never returns, so the loop in main goes on only in the parent. The options
// are a copy, since each seed changes the plan.
[[noreturn]] void Travel(Options options, int seed, const std::string& folder) {
    std::optional<TestServer> server;
    if (options.hasServer) {
        options.plan.servers = server.emplace(0, false).Settings();
        // Lets the journey set the server's clock, so that the server's time follows the journey's
        // instead of the real one. The closure refers to the local server, which lives until the
        // process ends.
        options.plan.setServerTime = [&](double utc) { server->Data()->clock = utc; };
    }
    if (options.tellsBattles)
        options.plan.tell = [seed](const std::string& line) { Say(Text("seed ", seed, ' ', line, '\n')); };
    options.plan.seed = static_cast<uint64_t>(seed);
    RegisterGame();
    DataFolder::Open(folder);
    // The diary is written in one go after the journey, so a process that dies on the way has none
    // to show. The stream is a temporary and closes at the end of this statement, which it must do
    // before std::_Exit.
    std::ofstream(folder + ".json") << WriteJson(MakeJourney(options.plan));
    // Ends without running destructors or exit handlers. The child has copies of the parent's
    // objects, among them the scratch folder in main, and cleaning those up is the parent's
    // business.
    std::_Exit(0);
}

// The exit status isn't looked at. An empty or unreadable diary is what counts as a crash, and the
// fault put in for it makes main end with 1.
Diary ReadDiary(const std::string& folder) {
    std::stringstream json;
    json << std::ifstream(folder + ".json").rdbuf();
    Diary diary;
    if (json.view().empty() || !ReadJson(diary, json.str(), folder)) diary.faults.emplace_back("the game has crashed");
    return diary;
}

void TellEnd(int seed, const Diary& diary) {
    // A journey that ended before its first stage has no last one, so a default Stage stands in.
    // Stages count from 0 and are told from 1: chapter 3 with stage 4 reads "3-5".
    const Diary::Stage last = diary.stages.empty() ? Diary::Stage{} : diary.stages.back();
    Say(Text("seed ", seed, ": ", diary.isFinished ? "finished" : Text("at ", last.chapter, '-', last.stage + 1),
             " after ", diary.days, " days (", diary.daysWithoutGain, " without gain, ", diary.daysWithoutProgress,
             " without progress), ", std::lround(diary.hours), " hours and ", diary.kills, " kills\n"));
    for (const std::string& fault : diary.faults) Say(Text("    ", fault, '\n'));
}

}

int main(int count, char** words) {
    const std::optional<Options> options = Parse({words + 1, words + count});
    if (!options) {
        std::fputs("The first lines of tools/journey name the options.\n", stderr);
        return 2;
    }
    const ScratchFolder root;
    const std::string folder = options->keptFolder.empty() ? root.Path() : options->keptFolder;
    std::filesystem::create_directories(folder);
    const auto folderOf = [&](int seed) { return Text(folder, '/', seed); };

    // From process to seed, because wait answers only with the process that ended.
    std::map<pid_t, int> underWay;
    std::vector<Diary> diaries;
    // Runs until each seed has a diary. With 5 seeds and 2 jobs it starts two, waits for either to
    // end, starts the third, and so on; once none are left to start it only waits.
    for (int begun = 0; std::ssize(diaries) < options->seeds;) {
        if (begun < options->seeds && std::ssize(underWay) < options->jobs) {
            const int seed = options->firstSeed + begun++;
            const pid_t process = fork();
            if (process < 0) throw std::runtime_error("no process can be started");
            if (process == 0) Travel(*options, seed, folderOf(seed));
            underWay[process] = seed;
        } else if (const auto ended = underWay.extract(wait(nullptr))) {
            // A process that isn't in the map gives an empty node, and the loop simply goes round
            // again. Diaries gather in the order in which journeys end, not in that of the seeds.
            TellEnd(ended.mapped(), diaries.emplace_back(ReadDiary(folderOf(ended.mapped()))));
        }
    }

    if (options->tellsStages) Say(TellStages(diaries));
    Say(Text(TellChapters(diaries), '\n', TellFeatures(diaries), '\n', TellCurrencies(diaries)));
    // Becomes the exit status: 1 when at least one diary has a fault, otherwise 0.
    return std::ranges::any_of(diaries, [](const Diary& diary) { return !diary.faults.empty(); });
}
