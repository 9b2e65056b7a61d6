// Writes the campaign's tables from its score, campaign.json beside this file. Run it after every change there.
#include "app/Folders.h"
#include "base/Description.h"
#include "base/Numbers.h"
#include "config/level/LevelData.h"
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

struct Curve {
    float First = 0, Added = 0, Stage = 1, Wave = 1;
    static void Describe(Description& curve) {
        curve.Fields<&Curve::First, &Curve::Added, &Curve::Stage, &Curve::Wave>();
    }

    double Adding(int steps) const { return First + Added * steps; }
    double Growing(double stages) const { return First * std::pow(Stage, stages); }
};

struct Enemy {
    int Id = 0;
    float Worth = 1;
    static void Describe(Description& enemy) { enemy.Fields<&Enemy::Id, &Enemy::Worth>(); }
};

struct Part {
    int Kind = 0;
    float Share = 0, After = 0;
    bool Pack = false;
    std::string Boss;
    static void Describe(Description& part) {
        part.Fields<&Part::Kind, &Part::Share, &Part::After, &Part::Pack, &Part::Boss>();
    }
};

struct Stage {
    std::string Board, Waves, Boss, Guest;
    std::vector<std::string> Enemies, Offers;
    static void Describe(Description& stage) {
        stage.Fields<&Stage::Board, &Stage::Waves, &Stage::Boss, &Stage::Guest, &Stage::Enemies, &Stage::Offers>();
    }
};

struct Chapter {
    EnvironmentType Scenery = EnvironmentType::Paper;
    std::vector<Stage> Stages;
    static void Describe(Description& chapter) { chapter.Fields<&Chapter::Scenery, &Chapter::Stages>(); }
};

struct Campaign {
    Curve Crowd, Seconds, Health, Attack, Power, Gold, Cards, Coins;
    std::vector<int> Attempts, Gems, Orbs;
    std::vector<std::vector<int>> Boxes;
    int Experience = 0, MatchedTowers = 0;
    std::map<std::string, Enemy> Enemies;
    std::map<std::string, std::vector<Part>> Shapes;
    std::vector<Chapter> Chapters;
    static void Describe(Description& campaign) {
        campaign.Fields<&Campaign::Crowd, &Campaign::Seconds, &Campaign::Health, &Campaign::Attack, &Campaign::Power,
                        &Campaign::Gold, &Campaign::Cards, &Campaign::Coins, &Campaign::Attempts, &Campaign::Gems,
                        &Campaign::Orbs, &Campaign::Boxes, &Campaign::Experience, &Campaign::MatchedTowers,
                        &Campaign::Enemies, &Campaign::Shapes, &Campaign::Chapters>();
    }
};

constexpr int wavesPerLevel = 100;        // ids that a level keeps for its waves
constexpr int repeatedChapter = 3;        // the first one after the last
constexpr int stagesPerRepetition = 3;    // by which a repeated chapter counts as later than the one before
constexpr int boxesOfLaterChapters = 17;  // a row that all chapters without one of their own look at

template <class T>
const T& Find(const std::map<std::string, T>& all, const std::string& name) {
    const auto found = all.find(name);
    return found == all.end() ? throw std::runtime_error(Text("the score has no '", name, "'")) : found->second;
}

template <class Values>
std::string Joined(const Values& values) {
    std::string cell;
    for (const auto& value : values) cell += Text(cell.empty() ? "" : "|", value);
    return cell;
}

std::string Short(double value) { return FormatNumber(value, "0.##"); }

std::string Entry(const Campaign& campaign, const Stage& stage, const Part& part, int wave) {
    const bool isBoss = !part.Boss.empty();
    const size_t last = stage.Enemies.size() - 1;
    const std::string& boss = part.Boss == "Boss" ? stage.Boss : stage.Guest;
    const std::string& name = isBoss ? boss : stage.Enemies[std::min<size_t>(part.Kind - 1, last)];
    const Enemy& enemy = Find(campaign.Enemies, name);
    const int count =
        isBoss ? 1 : std::max(1, static_cast<int>(std::lround(campaign.Crowd.Adding(wave) * part.Share / enemy.Worth)));
    const double delay = isBoss || part.Pack ? 0 : campaign.Seconds.Adding(wave) * part.Share / count;
    return Text(Short(part.After), ':', int(part.Pack), ':', int(isBoss), ':', count, ':', Short(delay),
                ":combat/enemies/", name, ':', enemy.Id);
}

void WriteWaves(const Campaign& campaign, const Stage& stage, int level, int stageNumber, std::string& rows) {
    // In halves: players read what is left of the wall.
    const std::string attack = Short(std::round(2 * campaign.Attack.Growing(stageNumber)) / 2);
    for (int wave = 0; wave < static_cast<int>(stage.Waves.size()); ++wave) {
        std::vector<std::string> entries;
        for (const Part& part : Find(campaign.Shapes, stage.Waves.substr(wave, 1)))
            entries.push_back(Entry(campaign, stage, part, wave));
        rows += Text(level * wavesPerLevel + wave, ',', Joined(entries), ",False,,",
                     Short(std::pow(campaign.Health.Wave, wave)), ',', attack, ',', campaign.Experience, ",0\n");
    }
}

std::string LevelRow(const Campaign& campaign, const Stage& stage, int level, int chapter, int stageNumber) {
    std::vector<int> waves;
    for (int wave = 0; wave < static_cast<int>(stage.Waves.size()); ++wave)
        waves.push_back(level * wavesPerLevel + wave);
    const int gold = static_cast<int>(campaign.Gold.Adding(stageNumber)),
              cards = static_cast<int>(campaign.Cards.Adding(stageNumber));
    const bool hasBoss = !stage.Boss.empty();
    const std::string rewards = Text("1:", gold, ":0|7:", cards, ":0|3:", campaign.Gems.at(hasBoss), ":1");
    return Text(level, ',', Joined(waves), ',', Joined(stage.Offers), ",layouts/", stage.Board, ',', rewards, ',',
                Short(campaign.Health.Growing(stageNumber)), ",0,0,", campaign.Attempts.at(chapter), ',',
                std::lround(campaign.Power.Growing(stageNumber)), ',', campaign.Coins.Adding(chapter), ",1,",
                campaign.Orbs.at(hasBoss), '\n');
}

void Save(std::string_view table, std::string_view columns, std::string_view rows) {
    std::ofstream file(Text(ContentFolder, "/config/tables/", table, ".csv"));
    file << "# Written by tools/waves from its campaign.json; change it there.\n# " << columns << '\n' << rows;
}

// After the last chapter the later ones come round again, easy stages after hard ones. Each repetition gets the health
// of its place in the endless campaign. It grows by half of its start each wave there: the table knows no powers.
void WriteRepetitions(const Campaign& campaign) {
    std::vector<double> health;  // of each chapter's middle stage
    double stages = 0;
    for (const Chapter& chapter : campaign.Chapters) {
        const double count = static_cast<double>(chapter.Stages.size());
        health.push_back(campaign.Health.Growing(stages + count / 2));
        stages += count;
    }
    const int chapters = static_cast<int>(health.size()), repeated = chapters - repeatedChapter;
    std::string rows;
    for (int index = 0; index <= 3 * repeated; ++index) {  // the last row goes on for ever
        const double start =
            campaign.Health.Growing(stages + index * stagesPerRepetition) / health[repeatedChapter + index % repeated];
        const int chapter = chapters + index;
        rows +=
            Text(index + 1, ',', chapter, ',', FormatNumber(start / chapter, "0.###"), ",0,", Short(start / 2), ",\n");
    }
    Save("LoopDiffConfig", "Id,PrefabName,ChapterMultiplier,LevelMultiplier,WaveMultiplier,ChapterBoxList", rows);
}

void WriteTables(const Campaign& campaign) {
    std::string chapters, levels, waves, repeated;
    int stageNumber = 0;
    for (int index = 0; index < static_cast<int>(campaign.Chapters.size()); ++index) {
        const Chapter& chapter = campaign.Chapters[index];
        std::vector<int> ids;
        for (const Stage& stage : chapter.Stages) {
            const int level = ids.emplace_back(index * 100 + static_cast<int>(ids.size()) + 1);
            levels += LevelRow(campaign, stage, level, index, stageNumber);
            WriteWaves(campaign, stage, level, stageNumber++, waves);
        }
        const auto& boxes = campaign.Boxes[std::min<size_t>(index / 3, campaign.Boxes.size() - 1)];
        const std::string row = Text(',', Joined(ids), ',', campaign.MatchedTowers, ',', campaign.MatchedTowers, ',',
                                     int(chapter.Scenery), ",0,0,", Joined(boxes), '\n');
        chapters += Text(index, row);
        if (index == repeatedChapter) repeated = Text(boxesOfLaterChapters, row);
    }
    Save("ChapterConfig",
         "Id,ChapterLevelList,ResistanceCount,WeaknessCount,EnvironmentType,ChestConfigNormal,ChestConfigEpic,"
         "ChapterBoxList",
         chapters + repeated);
    Save("LevelConfig",
         "Id,WaveList,PredefinedCellBlockList,GridInfo,RewardList,LevelHPMultiplier,CardPoolID,AgvEnemyPower,APS,"
         "RequiredPower,"
         "InitialCoinAmount,EachWaveExpOrb,FinalWaveExpOrb",
         levels);
    Save("WaveConfig", "Id,EnemyWaveInfoList,IsExtra,PredefinedSkillList,HpRatio,AttackRatio,TotalExp,TotalCoin",
         waves);
}

}

int main() {
    const std::string score = Text(ContentFolder, "/../tools/waves/campaign.json");
    std::stringstream text;
    text << std::ifstream(score).rdbuf();
    Campaign campaign;
    if (!ReadJson(campaign, text.str(), score, {})) return 1;
    WriteTables(campaign);
    WriteRepetitions(campaign);
}
