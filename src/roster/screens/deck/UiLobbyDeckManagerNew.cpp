#include "roster/screens/deck/UiLobbyDeckManagerNew.h"
#include "roster/screens/deck/DeckPower.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/commanders/CommanderFigure.h"
#include "skills/screens/UiCommanderAbilityPanel.h"
#include "toolkit/screen/Rows.h"
#include "ui/Graphic.h"
#include "units/data/UnitData.h"

constexpr int LooksLeft = 3;  // the commander; all others look right

void UiLobbyDeckManagerNew::Describe(Description& row) {
    row.Required<&UiLobbyDeckManagerNew::_deckCards, &UiLobbyDeckManagerNew::_powerText>();
}

void UiLobbyDeckManagerNew::OnStart() {
    UnitDataManager::Instance()->OnDeckChangeEvent.Add<&UiLobbyDeckManagerNew::RefreshAll>(this);
    UnitDataManager::Instance()->OnUpgradeEvent.Add<&UiLobbyDeckManagerNew::RefreshAll>(this);
    RefreshAll();
}

void UiLobbyDeckManagerNew::RefreshAll() {
    _deckCards->Show<UiArmoryCardInfo>(UnitDataManager::Instance()->GetEquipedUnitDataList(),
                                       [](UiArmoryCardInfo& card, const Ref<UnitData>& unit) { card.InIt(*unit); });
    _powerText->InItCpCountText();
}

void UiLobbyDeckCommonderTip::Describe(Description& tip) {
    using Self = UiLobbyDeckCommonderTip;
    tip.Required<&Self::_unlockIcon, &Self::_info, &Self::_figure, &Self::_nameText, &Self::_levelText,
                 &Self::_unlockText>();
    tip.Operations<&Self::OnClickInfo>();
}

void UiLobbyDeckCommonderTip::OnStart() {
    using Self = UiLobbyDeckCommonderTip;
    CommanderDataManager::Instance()->CommanderUnlockEvent.Add<&Self::UpdateCommanderInfo>(this);
    CommanderDataManager::OnCommanderUpgradeEvent.Add<&Self::UpdateCommanderInfo>(this);
    CommanderDataManager::OnCommanderSelectedEvent.Add<&Self::UpdateCommanderInfo>(this);
    UpdateCommanderInfo();
}

void UiLobbyDeckCommonderTip::UpdateCommanderInfo() {
    CommanderData& first = *CommanderDataManager::GetFirstCommanderData();
    _selectedCommanderData = CommanderDataManager::GetSelectedCommanderData();
    if (!_selectedCommanderData && CommanderDataManager::IsCommanderUnlock(first.CommanderConfigId))
        _selectedCommanderData = first;

    const CommanderData* commander = _selectedCommanderData;
    _unlockIcon->SetActive(!commander);
    _unlockText->text = first.GetCommanderUnlockConditionText();
    _info->SetActive(commander);
    if (!commander) return;
    _figure->Show(*commander);
    float& width = _figure->Object().scale.x;
    width = std::copysign(width, commander->CommanderConfigId == LooksLeft ? -1.f : 1.f);
    _nameText->text = commander->DisplayName();
    _levelText->text = Text(commander->GetCurrentLevel());
}

void UiLobbyDeckCommonderTip::OnClickInfo() {
    CommanderData& firstToJoin = *CommanderDataManager::GetFirstCommanderData();
    UiCommanderAbilityPanel::Instance()->ShowPanel(_selectedCommanderData ? *_selectedCommanderData : firstToJoin);
}
