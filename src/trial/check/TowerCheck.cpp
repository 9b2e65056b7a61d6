#include "trial/check/TowerCheck.h"
#include "toolkit/UniqueKey.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/PlacableDataContainer.h"
#include "units/data/UnitData.h"

constexpr const char* TowerList = "units/Units";

void CheckTowers() {
    const auto* list = Content::Find<PlacableDataContainer>(TowerList);
    const std::vector<Ref<UnitData>> listed = list ? list->GetAllUnitDataList() : std::vector<Ref<UnitData>>{};
    std::map<int, std::string> numbers, keys;  // whose they are
    const auto claim = [](std::map<int, std::string>& taken, int number, const UnitData& unit, const Node& where) {
        const auto [owner, isFree] = taken.emplace(number, unit.path);
        if (!isFree) Mistake(where, Text("'", owner->second, "' has the ", where.name, " ", number, " already"));
    };
    for (const UnitData* unit : Content::All<UnitData>("")) {
        const Node file = Content::Read(unit->path);
        const Node& tower = *file.Find("UnitData");
        const auto lineOf = [&tower](std::string_view field) -> const Node& {
            const Node* line = tower.Find(field);
            return line ? *line : tower;
        };
        claim(numbers, unit->ConfigId, *unit, lineOf("ConfigId"));
        if (unit->UniqueKey) claim(keys, unit->UniqueKey->UniqueId(), *unit, lineOf("UniqueKey"));
        else Mistake(tower, "a tower without a UniqueKey");
        if (unit->NameLocalizationKey.empty()) Mistake(tower, "a tower without a name");
        if (unit->DescriptionLocalizationKey.empty()) Mistake(tower, "a tower without a description");
        if (!unit->UnitPrefab) Mistake(tower, "a tower without a UnitPrefab");
        else if (const UnitCommon* made = unit->UnitPrefab->UnitCommon; !made || made->UnitData != unit)
            Mistake(lineOf("UnitPrefab"), Text("'", lineOf("UnitPrefab").text, "' has the data of another tower"));
        else if (!std::ranges::count(listed, unit, &Ref<UnitData>::Get))
            Mistake(lineOf("UnitPrefab"), Text("'", TowerList, "' doesn't list this tower"));
    }
}
