#include "lobby/screens/home/UIBaseHPUpgrade.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "rewards/ResourceManager.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

void UIBaseHPUpgrade::Describe(Description& readout) {
    using Self = UIBaseHPUpgrade;
    readout.Required<&Self::_upgradeInfoText, &Self::_upgradeCostText, &Self::_upgradeButton,
                     &Self::_upgradeButtonShineEffect>();
}

void UIBaseHPUpgrade::OnStart() {
    ResourceManager::OnResourceChangeEvent.Add<&UIBaseHPUpgrade::OnResourceChange>(this);
    UpdateInfo();
}

void UIBaseHPUpgrade::OnResourceChange(ResourceType changed) {
    if (changed == ResourceType::Coin_Gold) UpdateInfo();
}

void UIBaseHPUpgrade::UpdateInfo() {
    const BaseHPDataManager* wall = BaseHPDataManager::Instance();
    if (!wall) return;
    const bool isAffordable = ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold) >= wall->CurrentCost;
    _upgradeInfoText->text = Text(wall->CurrentHP, ">", wall->NextHP);
    _upgradeCostText->text = VNTExtension::ToStringShort(wall->CurrentCost);
    _upgradeCostText->colour = isAffordable ? White : Colour{1, 0, 0, 1};
    _upgradeButton->SetInteractable(isAffordable);
    _upgradeButtonShineEffect->SetEnabled(isAffordable);
}
