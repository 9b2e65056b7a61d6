#include "rewards/screens/UnitLevelChangePanel.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudUnitData.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void UnitLevelChangeItem::Describe(Description& row) {
    using Item = UnitLevelChangeItem;
    row.Required<&Item::_card, &Item::unitName, &Item::oldLevel, &Item::newLevel, &Item::oldPower, &Item::newPower>();
}

float UnitLevelChangeItem::GetUnitPower(int unitConfigId, int level) {
    const UnitData* unit = UnitDataManager::Instance()->GetUnitData(unitConfigId);
    const UnitStatInfo* strength = unit ? unit->GetStat(StatType::Strength) : nullptr;
    return strength ? strength->GetDamageValue(level, unitConfigId) : -1;
}

void UnitLevelChangeItem::Setup(int unitId, const UnitLevelChangeRecord& record) {
    _card->SetUnitInfo(unitId, 0);
    _card->SetAmount("");
    if (const UnitData* unit = _card->rewardInfo.unitData) unitName->text = unit->DisplayName();
    oldLevel->text = Translated("Reward.Level", {record.OldLevel});
    newLevel->text = Translated("Reward.Level", {record.NewLevel});
    oldPower->text = FormatNumber(GetUnitPower(unitId, record.OldLevel), "F1");
    newPower->text = FormatNumber(GetUnitPower(unitId, record.NewLevel), "F1");
}

void UnitLevelChangePanel::Describe(Description& panel) {
    using Panel = UnitLevelChangePanel;
    panel.Required<&Panel::_popup, &Panel::spawnPoint, &Panel::GemText, &Panel::previousIndex, &Panel::currentIndex>();
    panel.Fields<&Panel::GemValue>();
    panel.Operations<&Panel::Hide>();
}

void UnitLevelChangePanel::Show(Callback<> callback) {
    CloudUnitData& units = NakamaManager::GetData<CloudUnitData>();
    _callback = std::move(callback);
    _popup->Show();
    GemText->text = Text(GemValue);
    previousIndex->text = Translated("LevelChange.Chapter", {units.PreviousChapterIndex});
    currentIndex->text = Translated("LevelChange.Chapter", {units.CurrentChapterIndex});
    const std::vector records(units.GetLevelChangeRecords().begin(), units.GetLevelChangeRecords().end());
    spawnPoint->Show<UnitLevelChangeItem>(
        records, [](UnitLevelChangeItem& row, const auto& unit) { row.Setup(unit.first, unit.second); });

    // The panel never comes again, so the gems can't wait for its button.
    if (!units.PopLevelChangeBoxIfNeeded()) return;
    units.ClearLevelChangeRecords();
    ResourceManager::AddResource(ResourceType::Gem_Purple, GemValue, Transaction::PlacementType::unit_level_change);
    NakamaManager::Instance()->SavePendingData();
}

void UnitLevelChangePanel::Hide() {
    RewardManager::FlyGemVisual(ShopResourceType::Gems, GemValue, &GemText->Object());
    _popup->Hide();
    std::exchange(_callback, {})();
}
