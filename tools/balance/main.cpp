// Plays the first chapters many times over and says how hard each stage is:
//     build/play/bin/balance [SEEDS [FIRST-CHAPTER LAST-CHAPTER [PURCHASES]]]
// With one purchase every stage should be lost. It fails when a run gets stuck, and names its seed.
// Or finds for each stage the level at which the first deck wins half of its first attempts, and says what he builds:
//     build/play/bin/balance decks [RUNS [FIRST-CHAPTER LAST-CHAPTER]]
// Or plays every tower alone against the same waves, and fails when one is out of line with its rarity:
//     build/play/bin/balance towers [WAVES [KIND...]]
#include "Decks.h"
#include "Towers.h"
#include "app/Game.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include "trial/Rehearsal.h"
#include <cstdio>
#include <cstdlib>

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

static std::vector<StagePlace> StagesOf(int firstChapter, int lastChapter) {
    std::vector<StagePlace> stages;
    for (const auto& chapter : LevelDataContainer::Instance().ChapterDataList)
        for (const auto& level : chapter->LevelDataList)
            if (level->ChapterIndex >= firstChapter && level->ChapterIndex <= lastChapter)
                stages.push_back({level->ChapterIndex, level->LevelIndex});
    return stages;
}

static bool Run(const std::vector<std::string>& words) {
    const auto number = [&](size_t at, int usual) { return at < words.size() ? std::atoi(words[at].c_str()) : usual; };
    const std::string_view mode = words.empty() ? std::string_view() : words.front();
    if (mode == "towers")
        return ReportTowers(std::max(number(1, 8), 1), {words.begin() + std::min(std::ssize(words), 2L), words.end()});
    if (mode == "decks") return ReportDecks(std::max(number(1, 60), 1), StagesOf(number(2, 1), number(3, 9)));

    std::puts("chapter  stage      won  wall left   cleared     lasts     a wave  field");
    bool haveAllEnded = true;
    for (const auto& [chapter, stage] : StagesOf(number(1, 0), number(2, 2)))
        haveAllEnded &= Report(chapter, stage, number(0, 100), number(3, 1000));
    return haveAllEnded;
}

int main(int count, char** arguments) {
    const ScratchFolder folder;
    DataFolder::Open(folder.Path());
    RegisterGame();
    OpenContent();
    ConfigManager::LoadAll();
    return Run({arguments + 1, arguments + count}) ? 0 : 1;
}
