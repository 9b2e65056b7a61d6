// Writes the campaign's tables from its score, campaign.json beside this file. Run it after every change there.
#include "app/Folders.h"
#include "base/Description.h"
#include "base/Numbers.h"
#include "config/level/LevelData.h"
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

struct Curve {
    float First = 0, Added = 0, Stage = 1, Wave = 1;
    static void Describe(Description& curve) {
        curve.Fields<&Curve::First, &Curve::Added, &Curve::Stage, &Curve::Wave>();
    }

    double At(double steps) const { return First * std::pow(Stage, steps) + Added * steps; }
};

struct Enemy {
    int Id = 0, FirstWave = 0;
    float Worth = 1;
    static void Describe(Description& enemy) { enemy.Fields<&Enemy::Id, &Enemy::FirstWave, &Enemy::Worth>(); }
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
    float Toughness = 1, Climax = 1;
    static void Describe(Description& stage) {
        stage.Fields<&Stage::Board, &Stage::Waves, &Stage::Boss, &Stage::Guest, &Stage::Enemies, &Stage::Offers,
                     &Stage::Toughness, &Stage::Climax>();
    }
};

struct Chapter {
    EnvironmentType Scenery = EnvironmentType::Paper;
    float RepeatedToughness = 1;  // besides the campaign's
    std::vector<Stage> Stages;
    static void Describe(Description& chapter) {
        chapter.Fields<&Chapter::Scenery, &Chapter::RepeatedToughness, &Chapter::Stages>();
    }
};

struct Mixture {
    int FromChapter = 0, MostKinds = 1;
    float Share = 0, MostThrong = 1;
    Curve Kinds, Throng;
    static void Describe(Description& mixture) {
        mixture.Fields<&Mixture::FromChapter, &Mixture::MostKinds, &Mixture::Share, &Mixture::MostThrong,
                       &Mixture::Kinds, &Mixture::Throng>();
    }
};

struct Campaign {
    Mixture Company;
    float RepeatedToughness = 1;
    Curve Crowd, Seconds, Health, LateHealth, Attack, Gold, Cards, Coins;
    std::vector<float> Opening, Power;
    std::vector<int> Attempts, Gems, Orbs;
    std::vector<std::vector<int>> Boxes;
    int Experience = 0, MatchedTowers = 0;
    std::map<std::string, Enemy> Enemies;
    std::map<std::string, std::vector<Part>> Shapes;
    std::vector<Chapter> Chapters;
    static void Describe(Description& campaign) {
        campaign.Fields<&Campaign::Crowd, &Campaign::Seconds, &Campaign::Health, &Campaign::LateHealth,
                        &Campaign::Opening, &Campaign::Attack, &Campaign::Power, &Campaign::Gold, &Campaign::Cards,
                        &Campaign::Coins, &Campaign::Attempts, &Campaign::Gems, &Campaign::Orbs, &Campaign::Boxes,
                        &Campaign::Experience, &Campaign::MatchedTowers, &Campaign::Company,
                        &Campaign::RepeatedToughness, &Campaign::Enemies, &Campaign::Shapes, &Campaign::Chapters>();
    }
};

constexpr int wavesPerLevel = 100;        // ids that a level keeps for its waves
constexpr int longStage = 12;             // waves; from there on a stage has extra ones before its last,
constexpr int extraWaves = 2;             // which only MasterConfig::WaveLongerLength plays
constexpr int firstExtraWave = 50;        // among a level's ids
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

// Enemies of one kind in one wave.
struct Entry {
    std::string Cell(const Campaign& campaign) const {
        return Text(Short(after), ':', int(isPack), ':', int(isBoss), ':', count, ':', Short(seconds / count),
                    ":combat/enemies/", kind, ':', Find(campaign.Enemies, kind).Id);
    }

    std::string kind;
    int count = 1;
    double seconds = 0;  // in which they come
    double after = 0;
    bool isPack = false, isBoss = false;
};

int CountOf(const Campaign& campaign, const std::string& kind, double crowd) {
    return std::max(1, static_cast<int>(std::lround(crowd / Find(campaign.Enemies, kind).Worth)));
}

Entry EntryOf(const Campaign& campaign, const Stage& stage, const Part& part, int wave, double crowd) {
    if (!part.Boss.empty()) return {.kind = part.Boss == "Boss" ? stage.Boss : stage.Guest, .isBoss = true};
    const std::string& kind = stage.Enemies[std::min<size_t>(part.Kind, stage.Enemies.size()) - 1];
    return {.kind = kind,
            .count = CountOf(campaign, kind, crowd * part.Share),
            .seconds = part.Pack ? 0 : campaign.Seconds.At(wave) * part.Share,
            .isPack = part.Pack};
}

// The kinds that the player has met take turns as company.
class Companions {
public:
    Companions(const Campaign& campaign, const std::vector<std::string>& known, int turn)
        : _campaign(campaign), _known(known), _turn(static_cast<size_t>(turn)) {}

    // They come as their leader does, in packs or in streams. A kind is passed over if one of it is far too much.
    std::vector<Entry> Of(const Entry& leader, int wave, double crowd) {
        const Mixture& company = _campaign.Company;
        const int most = std::min(static_cast<int>(company.Kinds.At(wave)), company.MostKinds);
        std::vector<Entry> entries;
        for (size_t tried = 0; tried < _known.size() && std::ssize(entries) < most; ++tried) {
            const std::string& kind = _known[_turn++ % _known.size()];
            const Enemy& enemy = Find(_campaign.Enemies, kind);
            if (kind != leader.kind && wave >= enemy.FirstWave && enemy.Worth <= 1.5 * crowd / most)
                entries.push_back({.kind = kind, .seconds = leader.seconds, .isPack = leader.isPack});
        }
        for (Entry& entry : entries)
            entry.count = CountOf(_campaign, entry.kind, crowd / static_cast<double>(entries.size()));
        return entries;
    }

private:
    const Campaign& _campaign;
    const std::vector<std::string>& _known;
    size_t _turn;
};

// Each of its entries follows at the next death. So the part after it has fewer deaths to wait for, and the game
// measures those by the entry just before.
double AfterGroup(const std::vector<Entry>& group, double percent) {
    int count = 0;
    for (const Entry& entry : group) count += entry.count;
    const double deaths = std::max(0., percent / 100 * count - static_cast<double>(group.size() - 1));
    return std::floor(100 * deaths / group.back().count);
}

std::vector<Entry> EntriesOf(const Campaign& campaign, const Stage& stage, int wave, double crowd,
                             std::optional<Companions>& companions) {
    std::vector<Entry> entries, group;
    for (const Part& part : Find(campaign.Shapes, stage.Waves.substr(wave, 1))) {
        Entry leader = EntryOf(campaign, stage, part, wave, crowd);
        if (!group.empty()) leader.after = AfterGroup(group, part.After);
        const double share = campaign.Company.Share;
        group.clear();
        if (companions && !leader.isBoss) group = companions->Of(leader, wave, crowd * part.Share * share);
        if (!group.empty()) leader.count = CountOf(campaign, leader.kind, crowd * part.Share * (1 - share));
        group.insert(group.begin(), leader);
        entries.insert(entries.end(), group.begin(), group.end());
    }
    return entries;
}

double HealthOfWave(const Campaign& campaign, int wave) {
    const double lateWaves = std::max(0., wave - static_cast<double>(campaign.LateHealth.First));
    return std::pow(campaign.Health.Wave, wave - lateWaves) * std::pow(campaign.LateHealth.Wave, lateWaves);
}

// Known are the kinds that earlier stages have brought.
void WriteWaves(const Campaign& campaign, const Stage& stage, int level, int stageNumber,
                const std::vector<std::string>& known, std::string& rows) {
    // In halves: players read what is left of the wall.
    const std::string attack = Short(std::round(2 * campaign.Attack.At(stageNumber)) / 2);
    const Mixture& company = campaign.Company;
    const bool isMixed = level / 100 >= company.FromChapter;
    std::optional<Companions> companions;
    if (isMixed) companions.emplace(campaign, known, stageNumber);
    const int length = static_cast<int>(stage.Waves.size());
    for (int wave = 0; wave < length; ++wave) {
        const double throng = isMixed ? std::min<double>(company.Throng.At(wave), company.MostThrong) : 1;
        const double opening = isMixed && wave < std::ssize(campaign.Opening) ? campaign.Opening[wave] : 1;
        const double climax = wave == length - 1 ? stage.Climax : 1;
        std::vector<std::string> cells;
        for (const Entry& entry :
             EntriesOf(campaign, stage, wave, campaign.Crowd.At(wave) * throng / climax, companions))
            cells.push_back(entry.Cell(campaign));
        const auto addRow = [&](int id, const char* isExtra, double health) {
            rows += Text(level * wavesPerLevel + id, ',', Joined(cells), ',', isExtra, ",,",
                         Short(opening * health / throng), ',', attack, ',', campaign.Experience, ",0\n");
        };
        addRow(wave, "False", HealthOfWave(campaign, wave) * climax);
        if (length < longStage || wave != length - 2) continue;
        for (int extra = 0; extra < extraWaves; ++extra)  // the same enemies once more, but stronger
            addRow(firstExtraWave + extra, "True", HealthOfWave(campaign, wave + extra + 1));
    }
}

std::string LevelRow(const Campaign& campaign, const Stage& stage, int level, int chapter, int stageNumber) {
    std::vector<int> waves;
    for (int wave = 0; wave < static_cast<int>(stage.Waves.size()); ++wave)
        waves.push_back(level * wavesPerLevel + wave);
    for (int extra = 0; extra < extraWaves && std::ssize(stage.Waves) >= longStage; ++extra)
        waves.insert(waves.end() - 1, level * wavesPerLevel + firstExtraWave + extra);
    const int gold = static_cast<int>(campaign.Gold.At(stageNumber)),
              cards = static_cast<int>(campaign.Cards.At(stageNumber));
    const bool hasBoss = !stage.Boss.empty();
    const std::vector<Stage>& stages = campaign.Chapters[chapter].Stages;
    const double share = static_cast<double>(&stage - stages.data()) / static_cast<double>(stages.size());
    const double power = std::lerp(campaign.Power.at(chapter), campaign.Power.at(chapter + 1), share);
    const std::string rewards = Text("1:", gold, ":0|7:", cards, ":0|3:", campaign.Gems.at(hasBoss), ":1");
    return Text(level, ',', Joined(waves), ',', Joined(stage.Offers), ",layouts/", stage.Board, ',', rewards, ',',
                Short(campaign.Health.At(stageNumber) * stage.Toughness), ",0,0,",
                hasBoss ? campaign.Attempts.at(chapter) : 0, ',', std::lround(power), ',', campaign.Coins.At(chapter),
                ",1,", campaign.Orbs.at(hasBoss), '\n');
}

void Save(std::string_view table, std::string_view columns, std::string_view rows) {
    std::ofstream file(Text(ContentFolder, "/config/tables/", table, ".csv"));
    file << "# Written by tools/waves from its campaign.json; change it there.\n# " << columns << '\n' << rows;
}

// After the last chapter the later ones come round again, easy stages after hard ones. Each repetition gets the health
// of its place in the endless campaign. The table knows no powers, and the throng doesn't share its health there: with
// an eighth of its start more each wave it keeps close to the first time round.
void WriteRepetitions(const Campaign& campaign) {
    std::vector<double> health;  // of each chapter's middle stage
    double stages = 0;
    for (const Chapter& chapter : campaign.Chapters) {
        const double count = static_cast<double>(chapter.Stages.size());
        health.push_back(campaign.Health.At(stages + count / 2) / chapter.RepeatedToughness);
        stages += count;
    }
    const int chapters = static_cast<int>(health.size()), repeated = chapters - repeatedChapter;
    std::string rows;
    for (int index = 0; index <= 3 * repeated; ++index) {  // the last row goes on for ever
        const double start = campaign.RepeatedToughness * campaign.Health.At(stages + index * stagesPerRepetition) /
                             health[repeatedChapter + index % repeated];
        const int chapter = chapters + index;
        rows +=
            Text(index + 1, ',', chapter, ',', FormatNumber(start / chapter, "0.###"), ",0,", Short(start / 8), ",\n");
    }
    Save("LoopDiffConfig", "Id,PrefabName,ChapterMultiplier,LevelMultiplier,WaveMultiplier,ChapterBoxList", rows);
}

void WriteTables(const Campaign& campaign) {
    std::string chapters, levels, waves, repeated;
    std::vector<std::string> known;
    int stageNumber = 0;
    for (int index = 0; index < static_cast<int>(campaign.Chapters.size()); ++index) {
        const Chapter& chapter = campaign.Chapters[index];
        std::vector<int> ids;
        for (const Stage& stage : chapter.Stages) {
            const int level = ids.emplace_back(index * 100 + static_cast<int>(ids.size()) + 1);
            levels += LevelRow(campaign, stage, level, index, stageNumber);
            WriteWaves(campaign, stage, level, stageNumber++, known, waves);
            for (const std::string& kind : stage.Enemies)
                if (std::ranges::count(known, kind) == 0) known.push_back(kind);
        }
        const auto& boxes = campaign.Boxes[std::min<size_t>(index / 3, campaign.Boxes.size() - 1)];
        const std::string row = Text(',', Joined(ids), ',', campaign.MatchedTowers, ',', campaign.MatchedTowers, ',',
                                     int(chapter.Scenery), ",0,0,");
        chapters += Text(index, row, Joined(boxes), '\n');
        if (index == repeatedChapter) repeated = Text(boxesOfLaterChapters, row, Joined(campaign.Boxes.back()), '\n');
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
