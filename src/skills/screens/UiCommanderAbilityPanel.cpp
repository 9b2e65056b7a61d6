#include "skills/screens/UiCommanderAbilityPanel.h"
#include "rewards/ResourceManager.h"
#include "shop/PackageTriggerSystem.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/StableSort.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Buttons.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

constexpr Vector CommanderPanelAway{0, 2000};

void CommanderProgress::Describe(Description& progress) {
    using Self = CommanderProgress;
    progress.Required<&Self::fragmentsIcon, &Self::fragmentsCountText, &Self::fragmentsProgressImage>();
}

void CommanderProgress::Show(const CommanderData& commander) {
    const auto cost = commander.NextUpgradeCost();
    const int cards = CommanderDataManager::GetCommanderCardAmount(commander.CommanderConfigId);
    const bool isFull = !cost || cards >= cost->Cards;
    fragmentsIcon->sprite = commander.NewToken;
    fragmentsCountText->text = cost ? Text(cards, "/", cost->Cards) : Translated("unit_maxLevel");
    fragmentsProgressImage->Set(isFull ? 1 : static_cast<float>(cards) / static_cast<float>(cost->Cards));
    fragmentsProgressImage->fill->isGrey = !cost;
}

void UiCommanderAbilityItem::Describe(Description& row) {
    using Self = UiCommanderAbilityItem;
    row.Required<&Self::bg, &Self::lockObject, &Self::_attributeInfo, &Self::_levelText>();
    row.Fields<&Self::bgSprites>();
}

void UiCommanderAbilityItem::Init(int unlockLevel, const std::string& description, bool isLocked) {
    _levelText->text = Text(unlockLevel);
    _attributeInfo->text = description;
    _attributeInfo->colour = White.WithAlpha(isLocked ? 0.6f : 1);
    bg->sprite = bgSprites.at(isLocked);
    lockObject->SetActive(isLocked);
}

void UiCommanderAbilityPanel::Describe(Description& panel) {
    using Self = UiCommanderAbilityPanel;
    panel.Required<&Self::canvasGroup, &Self::panelHolder, &Self::commanderImage, &Self::_frame, &Self::_window,
                   &Self::commanderName, &Self::commanderLevel, &Self::commanderDescription, &Self::lockText,
                   &Self::upgradeNeedGold, &Self::commanderProgress, &Self::_attributeList, &Self::selectedBtn,
                   &Self::selectedRoot, &Self::selectRoot, &Self::upgradeBtn, &Self::maxLevelRoot, &Self::lockRoot,
                   &Self::unlockRoot, &Self::upgradeBtnImage, &Self::upgradeNeedResourceIcon, &Self::arrowImage,
                   &Self::_upgradeShine>();
    panel.Fields<&Self::_openAudio, &Self::_closeAudio, &Self::_upgradeAudio, &Self::_shortColour>();
    panel.Operations<&Self::HidePanel, &Self::OnClickSelected, &Self::OnClickUpgrade>();
}

// What was short may be bought over the open panel.
void UiCommanderAbilityPanel::OnStart() {
    upgradeBtn->Get<Button>()->hasPrice = true;
    ResourceManager::OnResourceChangeEvent.Add<&UiCommanderAbilityPanel::Refresh>(this);
    CommanderDataManager::OnCommanderCardChangeEvent.Add<&UiCommanderAbilityPanel::Refresh>(this);
}

void UiCommanderAbilityPanel::ShowPanel(CommanderData& commanderData) {
    _commanderData = commanderData;
    Tweens::KillAll(*canvasGroup);
    Tweens::KillAll(*panelHolder);
    canvasGroup->Object().SetActive(true);
    Refresh();

    Emit(_openAudio);
    canvasGroup->isInteractable = false;
    Tween::To<&CanvasGroup::alpha>(*canvasGroup, 1, 0.3f).InRealTime().Then(this, [this] {
        canvasGroup->isInteractable = true;
    });
    panelHolder->position = CommanderPanelAway;
    panelHolder->scale = {1, 1, 1};
    Tween::MoveLocal(*panelHolder, {}, 0.2f).Along(OutBack.By(1)).InRealTime();
}

void UiCommanderAbilityPanel::HidePanel() {
    if (!std::exchange(_commanderData, nullptr)) return;
    Emit(_closeAudio);
    Tweens::CompleteAll(*canvasGroup);
    Tweens::CompleteAll(*panelHolder);
    canvasGroup->isInteractable = false;
    Tween::To<&CanvasGroup::alpha>(*canvasGroup, 0, 0.1f).After(0.14f).InRealTime().Then(this, [this] {
        canvasGroup->Object().SetActive(false);
    });
    Tween::MoveLocal(*panelHolder, CommanderPanelAway, 0.2f).Along(InBack.By(2)).InRealTime();
}

void UiCommanderAbilityPanel::Refresh() {
    if (!_commanderData) return;
    const CommanderData& commander = *_commanderData;
    commanderName->text = commander.DisplayName();
    commanderDescription->text = commander.GetDescription();
    commanderLevel->text = Text(Translated("l.level"), " ", commander.GetCurrentLevel());
    commanderImage->sprite = commander.ItemIcon;
    _frame->sprite = commander.ItemFrame;
    _window->sprite = commander.ItemBg;
    commanderProgress->Show(commander);
    UpdateAttributes();

    const bool isUnlocked = CommanderDataManager::IsCommanderUnlock(commander.CommanderConfigId);
    lockRoot->SetActive(!isUnlocked);
    unlockRoot->SetActive(isUnlocked);
    lockText->text = commander.GetCommanderUnlockConditionText();
    InItAscendState();
    UpdateSelectedBtn();
}

void UiCommanderAbilityPanel::UpdateAttributes() {
    auto infos = _commanderData->GetAbilityInfoList();
    StableSort(infos, &CommanderAbilityInfoBase::UnlockLevel);
    const int level = _commanderData->GetCurrentLevel();
    _attributeList->Show<UiCommanderAbilityItem>(infos, [&](UiCommanderAbilityItem& row, const auto* info) {
        row.Init(info->UnlockLevel, info->GetDescription(), level < info->UnlockLevel);
    });
}

void UiCommanderAbilityPanel::InItAscendState() {
    const auto cost = _commanderData->NextUpgradeCost();
    maxLevelRoot->SetActive(!cost);
    upgradeBtn->SetActive(cost.has_value());
    if (!cost) return;
    upgradeNeedGold->text = Text(cost->Price);
    const bool isTooDear = ResourceManager::GetRemainingAmount(_commanderData->UpgradeResourceType) < cost->Price;
    upgradeNeedGold->colour = isTooDear ? _shortColour : White;
    upgradeNeedResourceIcon->sprite = ResourceManager::GetItemIcon(_commanderData->UpgradeResourceType);
    const bool isShort = !CommanderDataManager::IsUpgradeAvailable(*_commanderData);
    upgradeBtnImage->isGrey = upgradeNeedResourceIcon->isGrey = arrowImage->isGrey = isShort;
}

void UiCommanderAbilityPanel::UpdateSelectedBtn() {
    const bool isSelected = CommanderDataManager::IsCommanderSelected(_commanderData->CommanderConfigId);
    selectedBtn->SetInteractable(!isSelected);
    selectedRoot->SetActive(isSelected);
    selectRoot->SetActive(!isSelected);
}

void UiCommanderAbilityPanel::OnClickSelected() {
    if (!_commanderData || CommanderDataManager::IsCommanderSelected(_commanderData->CommanderConfigId)) return;
    Emit(_upgradeAudio);
    CommanderDataManager::OnCommanderSelect(_commanderData->CommanderConfigId);
    UpdateSelectedBtn();
}

void UiCommanderAbilityPanel::OnClickUpgrade() {
    if (!_commanderData) return;
    if (!CommanderDataManager::TryUpgrade(*_commanderData)) {
        ShakeHead(*upgradeBtn);
        PackageTriggerSystem::Instance().OnResourceShortage(_commanderData->UpgradeResourceType);
        return;
    }
    StudioHelper::DesignEvent("commander_ascend", DesignDimensions{.Key1 = LowerCase(_commanderData->Name)});
    OnUpgrade();
    Refresh();
}

void UiCommanderAbilityPanel::OnUpgrade() {
    _upgradeShine->Play();
    Emit(_upgradeAudio);
    Tweens::CompleteAll(*panelHolder);
    Tween::PunchScale(*panelHolder, {0.1f, 0.1f, 0.1f}, 0.2f).InRealTime();
}
