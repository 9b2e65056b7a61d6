#include "roster/screens/deck/UiDeckSortingManager.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "store/Preferences.h"
#include "toolkit/StableSort.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"
#include "units/data/UnitData.h"

constexpr const char* LastSortingTypeIndexKey = "LAST_SORTING_TYPE_INDEX_ KEY";

// Lower ones come first.
static float SortKey(const UnitData& unit, SortingType type) {
    const int level = UnitDataManager::Instance()->GetUnitLevelNo(unit);
    const UnitStatInfo* strength = unit.GetStat(StatType::Strength);
    switch (type) {
    case SortingType::Strength: return strength ? -strength->GetDamageValue(level, unit.ConfigId) : 0;
    case SortingType::Level: return static_cast<float>(-level);
    case SortingType::Trigger: return static_cast<float>(unit.FillCount());
    default: return static_cast<float>(unit.rarityType);
    }
}

static size_t StoredIndex(size_t count) {
    return static_cast<size_t>(std::max(Preferences::GetInt(LastSortingTypeIndexKey), 0)) % count;
}

void UiDeckSortingManager::Describe(Description& sorting) {
    sorting.Required<&UiDeckSortingManager::_storageHolder, &UiDeckSortingManager::_label>();
    sorting.Fields<&UiDeckSortingManager::_sortingTypes>();
    sorting.Operations<&UiDeckSortingManager::OnClickSort>();
}

void UiDeckSortingManager::OnClickSort() {
    const size_t count = _sortingTypes.size();
    Preferences::SetInt(LastSortingTypeIndexKey, static_cast<int>((StoredIndex(count) + 1) % count));
    InIt();
}

void UiDeckSortingManager::InIt() {
    const SortingType type = _sortingTypes[StoredIndex(_sortingTypes.size())];
    _label->text = Translated(Text("Sort.By", Printed(type)));
    auto cards = _storageHolder->GetAllInChildren<UiArmoryCardInfo>(false);
    StableSort(cards, [type](const Ref<UiArmoryCardInfo>& card) {
        const UnitData& unit = *card->MyUnitData;
        return std::tuple(!card->isUnlock(), SortKey(unit, type), unit.UnlockChapterIndex(), unit.ConfigId);
    });
    for (size_t place = 0; UiArmoryCardInfo & card : Living(cards)) card.Object().SetSiblingIndex(place++);
}
