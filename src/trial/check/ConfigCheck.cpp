#include "trial/check/ConfigCheck.h"
#include "config/Cells.h"
#include "config/ConfigManager.h"
#include "trial/CampaignReports.h"
#include "config/tables/CampaignTables.h"
#include <set>

namespace {
// What the cells of a column name. A column's elements may have parts; "part" is the one that names something.
struct Reference {
    std::string_view column;
    std::string_view target;  // a column with the values that there are, "path" or "text"
    size_t part = 0;
    bool mayBeNone = false;  // empty, 0 or less
};
constexpr Reference references[] = {
    {"ChapterConfig.ChapterLevelList", "LevelConfig.Id"},
    {"ChapterConfig.ChapterBoxList", "ChapteBoxConfig.Id"},
    {"ChapterConversionConfig.New", "ChapterConfig.Id"},
    {"LevelConfig.WaveList", "WaveConfig.Id"},
    {"LevelConfig.PredefinedCellBlockList", "path", 2},
    {"LevelConfig.GridInfo", "path"},
    {"WaveConfig.EnemyWaveInfoList", "path", 5},
    {"WaveConfig.EnemyWaveInfoList", "EnemyConfig.Id", 6},
    {"WaveConfig.PredefinedSkillList", "path", 0, true},
    {"CommonConst.GameChestConfigId", "ChestConfig.Id"},

    {"SkillDataConfig.SkillId", "SkillConfig.Id"},
    {"SkillDataConfig.HeroId", "HeroConfig.Id", 0, true},
    {"SkillDataConfig.DesKey", "text", 0, true},
    {"SkillDataConfig.SettingDesKey", "text", 0, true},
    {"SuperChestSpawnConfig.AddWeight", "SuperChestConfig.Id", 0, true},
    {"SuperChestSpawnConfig.ChestWeight", "SuperChestConfig.Id", 0, true},
    {"PredefinedSkillsConst.FirstPredefinedSkills", "SkillDataConfig.Id"},
    {"PredefinedSkillsConst.SecondPredefinedSkills", "SkillDataConfig.Id"},
    {"PredefinedSkillsConst.ThiredPredefinedSkills", "SkillDataConfig.Id"},

    {"ArtifactConfig.Name", "text"},
    {"ArtifactConfig.Icon", "path"},
    {"ArtifactConfig.DescriptionKey", "text"},
    {"PlayerLevelConfig.RewardBoxId", "BoxConfig.Id", 0, true},
    {"FunctionUnlockConfig.ShowObject", "path", 0, true},
    {"ArtifactConst.DefaultChestPoolId", "ChestpoolConfig.Id"},

    {"BoxConfig.Name", "text"},
    {"BoxConfig.BoxIcon", "path"},
    {"BoxConfig.OpenIcon", "path"},
    {"BoxConfig.BoxIconS", "path"},
    {"ChapteBoxConfig.Icon", "path"},
    {"ChapteBoxConfig.RewardList", "ChapterBoxRewardConfig.Id"},
    {"ChestConfig.PoolID", "ChestpoolConfig.Id"},
    {"ChestPityConfig.PriceType", "ItemConfig.Id"},
    {"ChestPityConfig.PoolId", "ChestpoolConfig.Id"},
    {"ItemConfig.Icon", "path"},

    {"ActivityConfig.ActivityId", "BattlePassConfig.Id"},
    {"BattlePassConfig.SeasonViewId", "BattlePassLevelConfig.SeasonId"},
    {"BattlePassConst.DefaultId", "BattlePassLevelConfig.SeasonId"},
    {"BattlePassConst.ExtraReward", "BoxConfig.Id"},
    {"PackageConfig.PackageTypeParam", "PackageBlundleConfig.GroupId", 0, true},
    {"PackageConfig.PackageTriggers", "PackageTriggerConfig.Id", 0, true},
    {"PackageConfig.NextId", "PackageConfig.Id", 0, true},
    {"PackageConfig.PackageName", "text"},
    {"PackageConfig.PackageDes", "text"},
    {"PackageConfig.PackageIcon", "path"},
    {"PackageConfig.PackageIconBg", "path", 0, true},
    {"PackageConfig.PackageBoxPrefab", "path"},
    {"PackageConfig.PackageItemPrefab", "path"},
    {"PackageConfig.PackageBanner", "path", 0, true},
    {"PackageConfig.PackageNameBg", "path", 0, true},
    {"PackageConfig.PackageBg", "path", 0, true},

    {"TaskConfig.TaskPool", "TaskPoolConfig.Id", 0, true},
    {"TaskConfig.TaskPoolGroup", "TaskPoolConfig.TaskGroup", 0, true},
    {"TaskPoolConfig.TaskType", "TaskTypeConfig.Id"},
    {"TaskTypeConfig.TaskDes", "text"},
    {"SevenDayTaskConfig.TaskPoolGroup", "TaskPoolConfig.TaskGroup"},
    {"NewbieSevenDayTaskConst.SdNewuserId", "SevenDayTaskConfig.SevendayId"},
    {"NewbieSevenDayTaskConst.SdNewuserId", "SevenDayBoxRewardConfig.SevendayId"},
};

// Rows that the code asks for by number.
struct Needed {
    std::string_view table;
    std::vector<int> ids;
};
const Needed neededRows[] = {
    {"ChapterConfig", {17}},
    {"LoopDiffConfig", {1}},
    {"ArtifactConfig", {1, 2, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009}},
    {"FunctionUnlockConfig", {2, 3, 4, 5}},
    {"BoxConfig", {1, 2, 3, 4, 5}},
    {"ChestPityConfig", {10000, 10001}},
    {"ItemConfig", {1, 3, 4, 5, 6, 7}},
};
// Tables whose ids run from this one without gaps.
constexpr std::pair<std::string_view, int> gapless[] = {
    {"OfflineRewardConfig", 0}, {"HeroLevelCostConfig", 1}, {"ArtifactCostConfig", 1}, {"PlayerLevelConfig", 1}};

std::string ReadText(std::string_view file) {
    std::string text;
    Content::ReadFile(file, text);
    return text;
}

class Check {
public:
    Check();
    void Run();

private:
    const std::vector<Node>& Cells(const std::string& column) const;
    bool Exists(std::string_view kind, std::string_view name) const {
        return kind == "path" ? Content::Has(name) : _names.contains(Text(kind, " ", name));
    }
    void CheckName(const Node& cell, const Reference& reference, std::string_view name);
    void CheckReferences();
    void CheckRewards(const ConfigBase& config);
    void CheckComments(const ConfigBase& config);
    void CheckKeys(const ConfigBase& config);
    void CheckNeededRows();

    std::map<std::string, std::vector<Node>> _cells;  // by column: "LevelConfig.Id", "CommonConst.UnitMaxLevel"
    std::set<std::string> _names;                     // that there are: "LevelConfig.Id 101", "text Box.Golden"
    std::set<std::string> _missing;                   // one finding for each is enough
};

bool IsTable(const ConfigBase& config) { return dynamic_cast<const ConfigTableBase*>(&config); }

Check::Check() {
    for (const ConfigBase* config : ConfigManager::All()) {
        const std::vector<Field>& fields = config->Type().fields;
        for (const Node& line : config->ReadLines(ReadText(config->File())).items) {
            if (!IsTable(*config) && line.items.size() > 1)
                _cells[Text(config->Type().name, ".", line.items[0].text)].push_back(line.items[1]);
            for (size_t i = 0; IsTable(*config) && line.items.size() == fields.size() && i < fields.size(); ++i)
                _cells[Text(config->Type().name, ".", fields[i].name)].push_back(line.items[i]);
        }
    }
    for (const auto& [column, cells] : _cells)
        for (const Node& cell : cells) _names.insert(Text(column, " ", cell.text));
    for (const std::string& file : Content::List("texts/en"))
        for (const Node& row : ParseCsv(ReadText(file + ".csv"), file + ".csv").items)
            if (const Node* key = row.Find("key")) _names.insert(Text("text ", key->text));
}

const std::vector<Node>& Check::Cells(const std::string& column) const {
    static const std::vector<Node> none;
    const auto cells = _cells.find(column);
    return cells == _cells.end() ? none : cells->second;
}

void Check::Run() {
    CheckNeededRows();
    CheckReferences();
    for (const ConfigBase* config : ConfigManager::All()) {
        CheckComments(*config);
        if (IsTable(*config)) CheckRewards(*config);
        else CheckKeys(*config);
    }
}

void Check::CheckName(const Node& cell, const Reference& reference, std::string_view name) {
    int number = 1;
    const bool isNone = name.empty() || (ParseNumber(name, number) && number <= 0);
    if ((isNone && reference.mayBeNone) || Exists(reference.target, name)) return;
    if (_missing.insert(Text(reference.target, " ", name)).second)
        Mistake(cell, Text(reference.column, ": there is no ", reference.target, " '", name, "'"));
}

void Check::CheckReferences() {
    for (const Reference& reference : references)
        for (const Node& cell : Cells(std::string(reference.column)))
            for (const std::string_view element : Split(cell.text, '|')) {
                const std::vector<std::string_view> parts = Split(element, ':');
                if (reference.part < parts.size()) CheckName(cell, reference, parts[reference.part]);
            }
}

// The kind of a reward says what its id names.
void Check::CheckRewards(const ConfigBase& config) {
    static const std::map<std::string_view, std::string_view> targets{
        {"8", "HeroConfig.Id"}, {"9", "CommanderConfig.Id"}, {"10", "BoxConfig.Id"}};
    for (const Field& field : config.Type().fields) {
        if (field.kind != &kindOf<RewardItemBase> && field.kind != &kindOf<std::vector<RewardItemBase>>) continue;
        const std::string column = Text(config.Type().name, ".", field.name);
        for (const Node& cell : Cells(column))
            for (const std::string_view element : Split(cell.text, '|')) {
                const std::vector<std::string_view> parts = Split(element, ':');
                if (const auto target = targets.find(parts[0]); target != targets.end())
                    CheckName(cell, {column, target->second}, parts.size() > 2 ? parts[1] : "");
            }
    }
}

// A row behind a comment sign would be lost; a heading that names other columns misleads whoever writes rows.
void Check::CheckComments(const ConfigBase& config) {
    const std::vector<Field>& fields = config.Type().fields;
    Node where{.file = config.File().c_str()};
    const std::string text = ReadText(config.File());
    for (std::string_view line : Split(text, '\n')) {
        ++where.line;
        if (line.empty() || std::string_view("#%$").find(line[0]) == std::string_view::npos) continue;
        line.remove_prefix(std::min(line.find_first_not_of("#%$ "), line.size()));
        const std::vector<std::string_view> cells = Split(line, ',');
        int id;
        const bool isRow = IsTable(config) ? cells.size() == fields.size() && ParseNumber(cells[0], id)
                                           : std::ranges::count(fields, cells[0], &Field::name) > 0;
        if (isRow) Mistake(where, "a row behind a comment sign");
        if (cells[0] == "Id" && !std::ranges::equal(cells, fields, {}, {}, &Field::name))
            Mistake(where, "the columns have other names or another order");
    }
}

void Check::CheckKeys(const ConfigBase& config) {
    const std::string_view name = config.Type().name;
    for (const Field& key : config.Type().fields)
        if (!_cells.contains(Text(name, ".", key.name)))
            Mistake({.file = config.File().c_str()}, Text(key.name, " has no value"));
    for (const auto& [column, cells] : _cells) {
        const std::vector<std::string_view> names = Split(column, '.');
        if (names[0] == name && !std::ranges::count(config.Type().fields, names[1], &Field::name))
            Mistake(cells[0], Text("nobody reads ", column));
    }
}

void Check::CheckNeededRows() {
    const auto need = [this](std::string_view table, int id) {
        if (!Exists(Text(table, ".Id"), Text(id))) Mistake({.file = table.data()}, Text("the code relies on row ", id));
    };
    for (const auto& [table, ids] : neededRows)
        for (const int id : ids) need(table, id);
    for (const auto& [table, first] : gapless)
        for (size_t i = 0; i < Cells(Text(table, ".Id")).size(); ++i) need(table, first + static_cast<int>(i));

    // Chapters beyond the campaign take their daily boxes from this one.
    const auto* chapters = ConfigManager::GetConfig<ChapterConfigTable>();
    const ChapterConfig *standIn = chapters ? chapters->FindRow(17) : nullptr,
                        *third = chapters ? chapters->FindRow(3) : nullptr;
    if (standIn && third && standIn->ChapterLevelList != third->ChapterLevelList)
        Mistake({.file = "ChapterConfig"}, "chapter 17 has the stages of chapter 3");
}
}

void CheckConfig() {
    try {
        const StrictReading strict;
        ConfigManager::LoadAll();
    } catch (const std::runtime_error&) {
    }  // everything is reported already
    Check().Run();
    SafetyCheck();
}
