#include "roster/screens/unit/UnitSheet.h"
#include "roster/screens/unit/UIUnitSkillTreeInfo.h"
#include "roster/screens/unit/UnitShows.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "toolkit/StableSort.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/Wording.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

namespace {
struct StatTexts {
    std::string value, next;
};
}

static std::string SavedBalls(const UnitData& unit) {
    const int saved = unit.UnitPrefab->ReducedFillCount();
    return saved > 0 && saved <= unit.FillCount() ? Formatted(" -{0}", {saved}) : "";
}

static StatTexts GeUnitStatValueString(int level, const UnitData& unit, StatType type) {
    if (const UnitStatInfo* line = unit.GetStat(type)) {
        const auto textAt = [&](int someLevel) {
            return VNTExtension::ToStringShort(type == StatType::Strength
                                                   ? line->GetDamageValue(someLevel, unit.ConfigId)
                                                   : line->GetCurrentValue(someLevel));
        };
        return {textAt(level), UnitDataManager::Instance()->IsUnlocked(unit.ConfigId) ? textAt(level + 1) : ""};
    }
    switch (type) {
    case StatType::Cost: return {Text(unit.Price()), {}};
    case StatType::Type: return {unit.GetCategoryString(), {}};
    case StatType::HitToFill: return {Text(unit.FillCount()), SavedBalls(unit)};
    case StatType::Target: return {unit.IsSpecial() ? "" : unit.GetTargetString(), {}};  // those aim at nobody
    default: return {};
    }
}

void UnitSheet::Describe(Description& sheet) {
    using Self = UnitSheet;
    sheet.Required<&Self::icon, &Self::_frame, &Self::_tag, &Self::_rarityText, &Self::_name, &Self::_description,
                   &Self::_levelText, &Self::_levelNumber, &Self::_unitParts, &Self::_mythicBadge, &Self::_unitStats,
                   &Self::_bouncerStats, &Self::_abilities, &Self::_shine, &Self::_sparks>();
    sheet.Fields<&Self::_pieceScale>();
}

void UnitSheet::Show(const UnitData& unit) {
    const int level = UnitDataManager::Instance()->GetUnitLevelNo(unit);
    ShowFrame(unit.rarityType);
    _tag->Wear(Printed(unit.rarityType));
    _rarityText->text = InCapitals(Translated(Text("Lobby.UnitTab.Rarity.", Printed(unit.rarityType))));
    icon->sprite = unit.Icon;
    _name->text = unit.DisplayName();
    _description->text = unit.Description();
    _levelNumber->text = Text(level);
    _levelText->text = Text(Translated("l.level"), " ", level);
    UnitStatInfoUpdate(unit, level);
    UnitSkillTreeUpdate(unit, level);
}

void UnitSheet::ShowOther(const std::string& title) {
    ShowFrame(RarityType::None);
    _name->text = title;
    _description->text = "";
    _abilities->Object().SetActive(false);
}

void UnitSheet::ShowFrame(RarityType rarity) {
    const bool isUnit = rarity != RarityType::None;
    _frame->Wear(Printed(rarity));
    _mythicBadge->SetActive(rarity == RarityType::Mythic);
    _unitParts->SetActive(isUnit);
    _unitStats->SetActive(isUnit);
    _bouncerStats->SetActive(!isUnit);
    icon->colour = White;
    icon->Object().rotation = {};
    Tweens::KillAll(icon->Object());
    icon->Object().scale = isUnit ? Vector{1, 1, 1} : _pieceScale;
    _shine->Stop();
}

UiUnitStatInfo& UnitSheet::Row(StatType type) const {
    for (const Ref<UiUnitStatInfo>& row : Object().GetAllInChildren<UiUnitStatInfo>(false))
        if (row->StatType == type) return *row;
    throw std::runtime_error(Text("the unit's sheet has no row for ", Printed(type)));
}

void UnitSheet::UnitStatInfoUpdate(const UnitData& unit, int level) {
    for (const Ref<UiUnitStatInfo>& row : _unitStats->GetAllInChildren<UiUnitStatInfo>(false)) {
        const auto [value, next] = GeUnitStatValueString(level, unit, row->StatType);
        row->SetValue(value, next);
    }
}

void UnitSheet::UnitSkillTreeUpdate(const UnitData& unit, int level) {
    std::vector<size_t> order;
    for (size_t i = 0; i < unit.AbilityEntities.size(); ++i)
        if (unit.AbilityEntities[i]) order.push_back(i);
    StableSort(order, [&](size_t i) { return unit.AbilityUnlockLevel(i); });

    _abilities->Object().SetActive(!order.empty() && UnitDataManager::Instance()->IsUnlocked(unit.ConfigId));
    _abilities->Show<UIUnitSkillTreeInfo>(order, [&](UIUnitSkillTreeInfo& row, size_t i) {
        const Template<BaseAbilityEntity>& ability = unit.AbilityEntities[i];
        const int unlockLevel = unit.AbilityUnlockLevel(i);
        row.Init(unlockLevel, ability->Description(), level < unlockLevel, ability->SkillConfigId);
    });
}

void UnitSheet::Celebrate() {
    UnitShows::Punch(icon->Object(), 0.1f, 0.3f);
    UnitShows::Punch(*_levelNumber->Object().Parent(), 0.3f, 0.3f);
    UnitShows::Punch(_frame->Object(), 0.02f, 0.2f);
    _shine->Play();
    _sparks->Play();
}
