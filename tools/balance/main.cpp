// Plays the first chapters many times over and says how hard each stage is:
//     build/play/bin/balance [SEEDS [FIRST-CHAPTER LAST-CHAPTER [PURCHASES]]]
// With one purchase every stage should be lost. It fails when a run gets stuck, and names its seed.
// Or plays every tower alone against the same waves, and fails when one is out of line with its rarity:
//     build/play/bin/balance towers [WAVES [KIND...]]
#include "Towers.h"
#include "app/Game.h"
#include "app/Rehearsal.h"
#include "base/Log.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "store/DataFolder.h"
#include <cstdio>
#include <cstdlib>
#include <filesystem>

// Answers whether all runs came to an end.
static bool Report(int chapter, int stage, int seeds, int purchases) {
    int wins = 0;
    std::string stuck;
    float wall = 0, seconds = 0, cleared = 0, waveSeconds = 0, way = 0;
    for (int seed = 1; seed <= seeds; ++seed) {
        const Rehearsal run = PlayStage(chapter, stage, static_cast<uint64_t>(seed), purchases);
        wins += run.isWon;
        if (run.isStuck) stuck += " " + std::to_string(seed);
        wall += run.isWon ? run.wallLeft : 0;
        cleared += static_cast<float>(run.wavesCleared) / static_cast<float>(run.waveCount);
        seconds += run.seconds;
        waveSeconds += run.waveSeconds;
        way += run.way;
    }
    const auto count = static_cast<float>(seeds);
    const float wallLeft = wins ? wall / static_cast<float>(wins) : 0;
    std::printf("%7d %6d %6.0f %% %8.0f %% %8.0f %% %8.0f s %8.0f s %6.0f %%", chapter, stage + 1,
                100 * static_cast<float>(wins) / count, 100 * wallLeft, 100 * cleared / count, seconds / count,
                waveSeconds / count, 100 * way / count);
    std::printf("%s%s\n", stuck.empty() ? "" : "   stuck with seed", stuck.c_str());
    std::fflush(stdout);
    return stuck.empty();
}

static bool ReportStages(const std::vector<std::string>& words) {
    const auto number = [&](size_t at) { return std::atoi(words[at].c_str()); };
    const int seeds = !words.empty() ? number(0) : 100, purchases = words.size() > 3 ? number(3) : 1000;
    const int first = words.size() > 2 ? number(1) : 0, last = words.size() > 2 ? number(2) : 2;
    std::puts("chapter  stage      won  wall left   cleared     lasts     a wave  field");
    const auto& chapters = LevelDataContainer::Instance().ChapterDataList;
    bool haveAllEnded = true;
    for (int chapter = std::max(first, 0); chapter <= last && chapter < std::ssize(chapters); ++chapter)
        for (size_t stage = 0; stage < chapters[static_cast<size_t>(chapter)]->LevelDataList.size(); ++stage)
            haveAllEnded &= Report(chapter, static_cast<int>(stage), seeds, purchases);
    return haveAllEnded;
}

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    std::string folder = (std::filesystem::temp_directory_path() / "balance-XXXXXX").string();
    DataFolder::Open(mkdtemp(folder.data()));
    RegisterGame();
    OpenContent();
    ConfigManager::LoadAll();
    const bool isWell = words.empty() || words[0] != "towers" ? ReportStages(words)
                        : words.size() == 1
                            ? ReportTowers(8, {})
                            : ReportTowers(std::max(std::atoi(words[1].c_str()), 1), {words.begin() + 2, words.end()});
    DataFolder::Flush();
    std::filesystem::remove_all(folder);
    return isWell ? 0 : 1;
}
