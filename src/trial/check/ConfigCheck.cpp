#include "trial/check/ConfigCheck.h"
#include "config/tables/CampaignTables.h"
#include "rewards/RewardManager.h"
#include "trial/CampaignReports.h"
#include "trial/check/MentionCheck.h"

namespace {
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
    void CheckComments(const ConfigBase& config);
    void CheckKeys(const ConfigBase& config);
    void CheckNeededRows();
    void CheckBoxes() const;

    std::map<std::string, std::vector<Node>> _cells;  // by column: "LevelConfig.Id", "CommonConst.UnitMaxLevel"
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
}

const std::vector<Node>& Check::Cells(const std::string& column) const {
    static const std::vector<Node> none;
    const auto cells = _cells.find(column);
    return cells == _cells.end() ? none : cells->second;
}

void Check::Run() {
    CheckNeededRows();
    CheckBoxes();
    for (const ConfigBase* config : ConfigManager::All()) {
        CheckComments(*config);
        if (!IsTable(*config)) CheckKeys(*config);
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
        if (!std::ranges::count(Cells(Text(table, ".Id")), Text(id), &Node::text))
            Mistake({.file = table.data()}, Text("the code relies on row ", id));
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

// Some kinds of reward exist for other places only; a box would swallow them.
void Check::CheckBoxes() const {
    for (const Node& cell : Cells("BoxConfig.OtherReward")) {
        std::vector<RewardItemBase> rewards;
        ReadCell(rewards, cell.text);
        for (const RewardItemBase& reward : rewards)
            if (reward.ResourceType != ResourceType::Box_Reward && RewardManager::GetRewardDicts(reward).IsEmpty())
                Mistake(cell, Text("a box can't pay ", ToNode(reward.ResourceType).text));
    }
}
}

void CheckConfig() {
    const MentionCheck mentions;
    {
        const StrictReading strict;
        ConfigManager::LoadAll();
    }
    mentions.Report();
    Check().Run();
    SafetyCheck();
}
