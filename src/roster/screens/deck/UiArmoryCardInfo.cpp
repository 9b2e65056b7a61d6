#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/unit/UnitShows.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Signal.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void UiArmoryCardInfo::Describe(Description& card) {
    using Self = UiArmoryCardInfo;
    card.Required<&Self::panelInfoButton, &Self::_frame, &Self::Holder, &Self::_towerIcon, &Self::levelNoText,
                  &Self::uIEffect>();
    card.Fields<&Self::OnlyShowBase, &Self::upgradeButton, &Self::CanvasGroup, &Self::nameText,
                &Self::selfCardCountText, &Self::maxCapInfoText, &Self::selfCardCountHolder, &Self::_price,
                &Self::lockHolder, &Self::_levelMaxRoot, &Self::upgradeAlertTracker, &Self::_shine,
                &Self::_upgradeSFX>();
    card.Operations<&Self::OnClickInfo, &Self::OnClickUpgrade>();
}

void UiArmoryCardInfo::InIt(UnitData& unitData) {
    MyUnitData = unitData;
    _frame->Wear(Printed(unitData.rarityType));
    _towerIcon->sprite = unitData.Icon;
    if (nameText) nameText->text = unitData.DisplayName();
    Refresh();
}

bool UiArmoryCardInfo::isUnlock() const { return UnitDataManager::Instance()->IsUnlocked(MyUnitData->ConfigId); }

void UiArmoryCardInfo::Refresh() {
    if (!MyUnitData) return;
    const UnitUpgrade upgrade = UnitUpgrade::Of(*MyUnitData);
    _isUpgradeAvailable = upgrade.IsReady();
    levelNoText->text = UnitShows::LevelShort(upgrade.level);
    _towerIcon->isGrey = !upgrade.isUnlocked;
    uIEffect->SetActive(upgrade.isUnlocked && MyUnitData->rarityType == RarityType::Mythic);
    if (!OnlyShowBase) ShowUpgradeState(upgrade);
}

void UiArmoryCardInfo::ShowUpgradeState(const UnitUpgrade& upgrade) {
    lockHolder->SetActive(!upgrade.isUnlocked);
    if (!upgrade.isUnlocked) maxCapInfoText->text = UnitShows::LockNote(*MyUnitData);
    _levelMaxRoot->SetActive(upgrade.isAtCap);
    upgradeAlertTracker->SetActive(upgrade.IsReady());

    selfCardCountHolder->Object().SetActive(upgrade.IsForSale() && !upgrade.HasCards());
    selfCardCountHolder->Set(upgrade.CardShare());
    selfCardCountText->text = Text(upgrade.cards, "/", upgrade.cost.cards);

    upgradeButton->Object().SetActive(upgrade.IsForSale() && upgrade.HasCards());
    upgradeButton->body->isGrey = !upgrade.hasGold;
    if (upgradeButton->Object().IsActive()) _price->ShowPrice(upgrade.currency, upgrade.cost.gold);
}

void UiArmoryCardInfo::OnClickInfo() { UIDeckBuildingManager::Instance()->OnClickUnitButton(*this); }

void UiArmoryCardInfo::OnClickUpgrade() {
    const UnitUpgrade::Bought bought = UnitUpgrade::BuyOne(*MyUnitData);
    if (bought.levels == 0) return;
    UnitShows::Celebrate(*MyUnitData, bought, _towerIcon->Object());
    UnitShows::Punch(Holder->Object(), 0.1f, 0.3f);
    _shine->Play();
    Emit(_upgradeSFX);
}

void UiArmoryCardInfo::ToggleSwapState(bool isOn) {
    _wobble.Kill();
    Object().rotation = Rotation::AboutZ(isOn ? -2 : 0);
    if (isOn) _wobble = Tween::Turn(Object(), 2, 0.2f).Along(Linear).BackAndForth().Endless().InRealTime();
}

void UiArmoryCardInfo::Dim(bool isDimmed) { CanvasGroup->alpha = isDimmed ? 0.5f : 1; }

void UiArmoryCardInfo::Welcome() {
    UnitShows::Punch(Holder->Object(), 0.3f, 0.2f);
    _shine->Play();
}

void UiArmoryCardInfo::Drop() {
    Tweens::KillAll(*Holder);
    Holder->SetPlace({0, 80});
    Tween::To<&Rectangle::Place, &Rectangle::SetPlace>(*Holder, Vector{}, 0.5f).Along(OutBounce).InRealTime();
}
