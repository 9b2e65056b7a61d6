/*
 * Turns the campaign's levels into tables and JSON documents, and checks the data behind them. All
 * of it starts from LevelDataContainer, mostly through EachLevel or ExportedLevels, which go
 * through chapters and their stages in list order. Some results depend on that order, such as the
 * first appearance of an enemy and the growth of power from stage to stage. Coins are worked out
 * on the waves before StageLine and WaveEarnings read them. KeyOf gives the numbers by which
 * enemies are counted and exported.
 */
#include "trial/CampaignReports.h"
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "toolkit/UniqueKey.h"
#include <fmt/format.h>
#include <set>

template <class Visit>
static void EachLevel(Visit visit) {
    for (const auto& chapter : LevelDataContainer::Instance().ChapterDataList)
        for (const auto& level : chapter->LevelDataList) visit(*level);
}

// The set is shared by the whole table, so an enemy is named only on the line of the first stage
// that has it.
static std::string StageLine(LevelData& level, std::set<std::string>& met) {
    int extra = 0, enemyCount = 0, coins = 0, experience = 0;
    float seconds = 0;
    std::string newEnemies;
    for (WaveInfo& wave : level.GetWaveInfoList()) {
        wave.RecalculateEarning(LevelDataContainer::Instance());
        extra += wave.IsExtra;
        enemyCount += wave.GetTotalEnemyCount();
        seconds += wave.CalculateTotalDuration();
        coins += wave.TotalIncome;
        experience += wave.TotalExp;
        for (const WaveEnemyInfo& enemies : wave.EnemyWaveInfoList) {
            const EnemyConfig* enemy = enemies.GetEnemyConfig();
            if (enemy && met.insert(enemy->PrefabName).second) Append(newEnemies, Text("  ", enemy->PrefabName));
        }
    }
    const LevelConfig* config = level.GetConfig();
    return fmt::format("{:7}{:7}{:7}{:9}{:9.0f}{:7}{:12}{:7.0f}{}\n", level.LevelIndex, level.WaveInfoList.size(),
                       extra, enemyCount, seconds, coins, experience,
                       config ? config->RequiredPower : level.RequiredPower, newEnemies);
}

std::string CampaignTable() {
    std::string table;
    std::set<std::string> met;
    for (const auto& chapter : LevelDataContainer::Instance().ChapterDataList) {
        table += fmt::format("Chapter {}, {}\n", chapter->ChapterIndex, Printed(ToNode(chapter->GetEnvironmentType())));
        table += "  stage  waves  extra  enemies  seconds  coins  experience  power  new enemies\n";
        for (const auto& level : chapter->LevelDataList) table += StageLine(*level, met);
    }
    return table;
}

std::string CampaignOutline() {
    std::string outline;
    EachLevel([&](const LevelData& level) {
        // Stage index 0 opens a chapter, so the heading depends on the chapter having a stage with
        // that index.
        if (level.LevelIndex == 0) Append(outline, Text("Level ", level.ChapterIndex));
        Append(outline, Text("\tStage ", level.LevelIndex, "\n"));
    });
    return outline;
}

// The documents have a key for each field.
namespace {
// These wrappers give the shape Level, then Stage, then the item. No index is written, so a reader
// of the document knows a stage by its position alone.
template <class Item> struct StageList {
    std::vector<Item> Stage;
    static void Describe(Description& list) { list.Fields<&StageList::Stage>(); }
};
template <class Item> struct LevelList {
    std::vector<StageList<Item>> Level;  // a chapter each
    static void Describe(Description& list) { list.Fields<&LevelList::Level>(); }
};

// LevelDataJson::ToJson fills this by position, so the fields must stay in the order of its list.
struct EnemyInfoJson {
    float WavePercentage;
    EnemySpawnType SpawnType;
    EnemyCategory Category;
    int PrefabID;
    int SpawnCount;
    float SpawnDelay;
    static void Describe(Description& enemy) {
        enemy.Fields<&EnemyInfoJson::WavePercentage, &EnemyInfoJson::SpawnType, &EnemyInfoJson::Category,
                     &EnemyInfoJson::PrefabID, &EnemyInfoJson::SpawnCount, &EnemyInfoJson::SpawnDelay>();
    }
};
struct WaveInfoJson {
    std::vector<EnemyInfoJson> Enemy;
    static void Describe(Description& wave) { wave.Fields<&WaveInfoJson::Enemy>(); }
};
struct StageInfoJson {
    std::vector<WaveInfoJson> Wave;
    static void Describe(Description& stage) { stage.Fields<&StageInfoJson::Wave>(); }
};

struct RewardStageInfoJson {
    float AttemptCount = 1, RequiredPower = 0, AverageEnemyPower = 0;
    int Coin_Gold = 0, Coin_Silver = 0;
    static void Describe(Description& stage) {
        stage.Fields<&RewardStageInfoJson::AttemptCount, &RewardStageInfoJson::RequiredPower,
                     &RewardStageInfoJson::AverageEnemyPower, &RewardStageInfoJson::Coin_Gold,
                     &RewardStageInfoJson::Coin_Silver>();
    }
};
}

template <class Item, class Make>
static std::string ExportedLevels(Make make) {
    LevelList<Item> list;
    for (const auto& chapter : LevelDataContainer::Instance().ChapterDataList) {
        // A chapter without stages still gets an entry, which keeps the later chapters at their
        // positions.
        list.Level.emplace_back();
        for (const auto& level : chapter->LevelDataList) list.Level.back().Stage.push_back(make(*level));
    }
    return WriteJson(list);
}

// Whichever component of an enemy has its key.
static int KeyOf(const TemplateFile* enemy) {
    if (!enemy) return 0;
    // The type of the component doesn't matter: each is written out as a node and searched for a
    // field named UniqueKey, whose text is the path of the key asset. The first key found gives
    // the id, and 0 means no template or no key.
    for (const auto& component : enemy->Sample().Components()) {
        Node fields;
        component->Type().Write(component.get(), fields, {});
        const Node* path = fields.Find("UniqueKey");
        if (const auto* key = path ? Content::Find<UniqueKey>(path->text) : nullptr) return key->UniqueId();
    }
    return 0;
}

std::string WaveEarnings() {
    std::string table = "chapter  stage  wave  seconds  coins\n";
    EachLevel([&](LevelData& level) {
        level.SetCoinEarning(LevelDataContainer::Instance());
        for (const WaveInfo& wave : level.WaveInfoList)
            table += fmt::format("{:7}{:7}{:6}{:9.1f}{:7}\n", level.ChapterIndex, level.LevelIndex, wave.WaveIndex,
                                 wave.CalculateTotalDuration(), wave.TotalIncome);
    });
    return table;
}

// Counts the spawns of one enemy from the start of the campaign up to and including the given
// wave. A chapter outside the list gives 0.
int GetEnemyCount(int uniqueId, int chapterIndex, int stageIndex, int waveIndex) {
    if (chapterIndex < 0 || chapterIndex >= std::ssize(LevelDataContainer::Instance().ChapterDataList)) return 0;
    int count = 0;
    EachLevel([&](LevelData& level) {
        for (const WaveInfo& wave : level.GetWaveInfoList()) {
            // Tuples compare from the left. With a limit of chapter 1, stage 2, wave 3, wave 9 of
            // stage 1 still counts, but wave 4 of stage 2 doesn't. The return leaves this level
            // only; EachLevel still visits the next ones, which stop the same way.
            if (std::tie(level.ChapterIndex, level.LevelIndex, wave.WaveIndex) >
                std::tie(chapterIndex, stageIndex, waveIndex))
                return;
            for (const WaveEnemyInfo& enemies : wave.EnemyWaveInfoList)
                if (KeyOf(enemies.EnemyPrefab) == uniqueId) count += enemies.SpawnCount;
        }
    });
    return count;
}

std::string EnemyCensus() {
    // As the limit for stage and wave this leaves none out, so the last chapter is counted to its
    // end.
    constexpr int Last = std::numeric_limits<int>::max();
    const int lastChapter = static_cast<int>(LevelDataContainer::Instance().ChapterDataList.size()) - 1;
    std::string table;
    // Gives one row per template, written where it first appears, while the count in that row is
    // the total for its key.
    std::set<const TemplateFile*> met;
    EachLevel([&](LevelData& level) {
        for (const WaveInfo& wave : level.GetWaveInfoList())
            for (const WaveEnemyInfo& enemies : wave.EnemyWaveInfoList)
                if (enemies.EnemyPrefab && met.insert(enemies.EnemyPrefab).second)
                    table += fmt::format("{:20}{:7}  Chapter {} Stage {} Wave {}\n", enemies.EnemyPrefab->FileName(),
                                         GetEnemyCount(KeyOf(enemies.EnemyPrefab), lastChapter, Last, Last),
                                         level.ChapterIndex, level.LevelIndex, wave.WaveIndex);
    });
    return table;
}

std::string LevelDataJson::ToJson() {
    return ExportedLevels<StageInfoJson>([](LevelData& level) {
        StageInfoJson stage;
        for (const WaveInfo& wave : level.GetWaveInfoList()) {
            std::vector<EnemyInfoJson>& all = stage.Wave.emplace_back().Enemy;
            for (const WaveEnemyInfo& enemies : wave.EnemyWaveInfoList)
                all.push_back({enemies.StartAfterPreviousWavePercentage, enemies.EnemySpawnType, enemies.EnemyCategory,
                               KeyOf(enemies.EnemyPrefab), enemies.SpawnCount, enemies.SpawnDelayEnemy});
        }
        return stage;
    });
}

// A player's power grows with the gold of the stage before. It starts again after a stage without gold.
std::string RewardJsonData::ToJson() {
    constexpr float initialPower = 117, coinsPerPowerUnit = 3.8f;
    // Carried from one stage to the next, also across chapters, as the lambda refers to them for
    // the whole export.
    float lastGold = 0, lastPower = 0;
    return ExportedLevels<RewardStageInfoJson>([&](const LevelData& level) {
        const LevelConfig* config = level.GetConfig();
        RewardStageInfoJson stage;
        for (const RewardInfo& reward : config ? config->RewardList : level.WinRewardList) {
            if (reward.ResourceType == ResourceType::Coin_Gold) stage.Coin_Gold = reward.Amount;
            if (reward.ResourceType == ResourceType::Coin_Silver) stage.Coin_Silver = reward.Amount;
        }
        stage.AverageEnemyPower =
            static_cast<float>(RoundHalfEven(config ? config->AgvEnemyPower : level.agvEnemyPower));
        // After a stage with power 117 and 380 gold this gives 117 + 380 / 3.8 = 217. The first
        // stage has no gold before it and gets 117.
        stage.RequiredPower =
            lastGold == 0 ? initialPower : static_cast<float>(RoundHalfEven(lastPower + lastGold / coinsPerPowerUnit));
        lastPower = stage.RequiredPower;
        lastGold = static_cast<float>(stage.Coin_Gold);
        return stage;
    });
}

// A ball comes into play only through an entry pipe.
static bool HasEntryPipe(const std::string& board) {
    const Node file = Content::Read(board);
    const Node* grid = file.Find("GridData");
    const Node* pieces = grid ? grid->Find("Pieces") : nullptr;
    const Node* picture = grid ? grid->Find("Picture") : nullptr;
    // A board that lacks either part counts as having no entry, so SafetyCheck names it.
    if (!pieces || !picture) return false;
    // A piece has its symbol as name and its design file as text. It counts if the first item of
    // the design is marked as an entry and the symbol occurs in a row of the picture; one that is
    // listed but not drawn does not.
    return std::ranges::any_of(pieces->items, [&](const Node& piece) {
        const Node design = Content::Read(piece.text);
        const Node* isEntry = design.items.empty() ? nullptr : design.items[0].Find("IsEntryPipe");
        const auto isDrawn = [&](const Node& row) { return row.text.find(piece.name) != std::string::npos; };
        return isEntry && isEntry->text == "true" && std::ranges::any_of(picture->items, isDrawn);
    });
}

static bool CanBeHit(const TemplateFile& enemy) {
    // The type is matched by its name, so renaming HittableTarget means changing this string too.
    const auto isTarget = [](const Component* part) { return part->Type().name == "HittableTarget"; };
    return std::ranges::any_of(enemy.Sample().GetAllInChildren<Component>(false), isTarget);
}

static void CheckEnemies(const WaveEnemyInfo& enemies, const Node& where, std::string_view wave) {
    // The template is tested first, since CanBeHit needs one. The spawn count is checked apart
    // from that, so one entry can give two reports.
    if (!enemies.EnemyPrefab) Mistake(where, Text(wave, ": an entry has no enemy template"));
    else if (!CanBeHit(*enemies.EnemyPrefab)) Mistake(where, Text(wave, " hittable target is null"));
    if (enemies.SpawnCount < 1) Mistake(where, Text(wave, ": spawn count is 0"));
}

void SafetyCheck() {
    const LevelDataContainer& campaign = LevelDataContainer::Instance();
    const Node where{.file = "config/Level Data Container.json"};
    // A board may be both in the container's list and in several config rows; the set has it read
    // and reported once.
    std::set<std::string> boards(campaign.AllGridDataList.begin(), campaign.AllGridDataList.end());
    EachLevel([&](LevelData& level) {
        const std::string place = Text("chapter ", level.ChapterIndex, " stage ", level.LevelIndex);
        if (const LevelConfig* config = level.GetConfig()) boards.insert(config->GridInfo);
        else Mistake(where, Text(place, " has no row in LevelConfig"));
        for (const WaveInfo& wave : level.GetWaveInfoList()) {
            for (const WaveEnemyInfo& enemies : wave.EnemyWaveInfoList)
                CheckEnemies(enemies, where, Text(place, " wave ", wave.WaveIndex));
            if (!wave.CanEnd())
                Mistake(where, Text(place, " wave ", wave.WaveIndex, " waits for more kills than there can be"));
        }
    });
    // Without the table, or a row for the chapter, this check is passed over. It reports a surplus
    // in the config alone: 12 stages there against 10 here count, 10 against 12 don't.
    const auto* rows = ConfigManager::GetConfig<ChapterConfigTable>();
    for (const auto& chapter : campaign.ChapterDataList)
        if (const ChapterConfig* row = rows ? rows->FindRow(chapter->ChapterIndex) : nullptr;
            row && row->ChapterLevelList.size() > chapter->LevelDataList.size())
            Mistake(where, Text("chapter ", chapter->ChapterIndex, " has more stages in ChapterConfig"));
    for (const std::string& board : boards)
        if (!HasEntryPipe(board)) Mistake({.file = board.c_str()}, "Entry pipe not found!");
}
