#include "skills/screens/UiCommnaderManagerNew.h"
#include "lobby/ui/Alerts.h"
#include "lobby/ui/TabEventManager.h"
#include "rewards/ResourceManager.h"
#include "skills/SkillSet.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/screens/UiCommanderAbilityPanel.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

using Commanders = CommanderDataManager;

static void ShowUpgradeAlert(UiAlertTracker* marker, AlertType type, bool isShown) {
    if (!marker) return;
    if (isShown) marker->ActivateAlert(type);
    else marker->DeactivateAlert();
}

void UiCommanderCardInfoNew::Describe(Description& card) {
    using Self = UiCommanderCardInfoNew;
    card.Required<&Self::levelNoText, &Self::commanderNameText, &Self::unlockInfoText, &Self::_descriptionText,
                  &Self::commanderIcon, &Self::commanderFrame, &Self::commanderBg, &Self::lockRoot, &Self::unlockRoot,
                  &Self::selectedRoot, &Self::upAlertTracker, &Self::_progress>();
    card.Operations<&Self::OnClickSelf>();
}

void UiCommanderCardInfoNew::InIt(CommanderData& data) {
    _commanderData = data;
    commanderIcon->sprite = data.NewIcon;
    commanderFrame->sprite = data.ItemFrame;
    commanderBg->sprite = data.ItemBg;
}

void UiCommanderCardInfoNew::RefreshCardState() {
    const CommanderData& commander = *_commanderData;
    const bool isUnlocked = Commanders::IsCommanderUnlock(commander.CommanderConfigId);
    commanderNameText->text = commander.DisplayName();
    _descriptionText->text = commander.GetDescription();
    lockRoot->SetActive(!isUnlocked);
    unlockRoot->SetActive(isUnlocked);
    commanderIcon->isGrey = commanderBg->isGrey = commanderFrame->isGrey = !isUnlocked;
    unlockInfoText->text = commander.GetCommanderUnlockConditionText();
    selectedRoot->SetActive(Commanders::IsCommanderSelected(commander.CommanderConfigId));
    levelNoText->text = Translated("Commander.LevelShort", {commander.GetCurrentLevel()});
    _progress->Show(commander);
    ShowUpgradeAlert(upAlertTracker, AlertType::Upgrade, isUnlocked && Commanders::IsUpgradeAvailable(commander));
}

void UiCommanderCardInfoNew::OnClickSelf() { UiCommanderAbilityPanel::Instance()->ShowPanel(*_commanderData); }

void UiCommnaderManagerNew::Describe(Description& page) {
    using Self = UiCommnaderManagerNew;
    page.Required<&Self::_storageCountText, &Self::cardsHolder>();
    page.Fields<&Self::alertTracker, &Self::alertTrackerBtn>();
}

void UiCommnaderManagerNew::OnStart() {
    using Self = UiCommnaderManagerNew;
    UnlockFirstCommander();
    InItCommanderInfoCards();
    TabEventManager::OnTabSelected.Add<&Self::OnTabSelected>(this);
    ResourceManager::OnResourceChangeEvent.Add<&Self::Refresh>(this);
    Commanders::OnCommanderCardChangeEvent.Add<&Self::Refresh>(this);
    Commanders::OnCommanderUpgradeEvent.Add<&Self::Refresh>(this);
    Commanders::OnCommanderSelectedEvent.Add<&Self::Refresh>(this);
    Commanders::Instance()->CommanderUnlockEvent.Add<&Self::Refresh>(this);
    Refresh();
}

// Also for a player who has him already: unlocking selects him when nobody is selected.
void UiCommnaderManagerNew::UnlockFirstCommander() {
    const CommanderData* first = Commanders::GetFirstCommanderData();
    if (!first) return;
    const int id = first->CommanderConfigId;
    if (Commanders::IsCommanderUnlock(id) || Commanders::IsUnlockConditionMet(id))
        Commanders::Instance()->UnlockFirstCommander();
}

void UiCommnaderManagerNew::InItCommanderInfoCards() {
    const int selected = GetSelectedCommanderId();
    if (selected >= 0 && !Commanders::IsCommanderUnlock(selected))
        Commanders::OnCommanderSelect(Commanders::GetFirstCommanderData()->CommanderConfigId);
    cardsHolder->Show<UiCommanderCardInfoNew>(
        Commanders::CommanderDataList(), [](UiCommanderCardInfoNew& card, CommanderData* data) { card.InIt(*data); });
}

void UiCommnaderManagerNew::OnTabSelected(TabType tab) {
    _isTabActive = tab == TabType::Tower;
    if (_isTabActive) {
        UnlockFirstCommander();
        Commanders::UpdateStats();
    }
    Refresh();
}

void UiCommnaderManagerNew::Refresh() {
    const auto& all = Commanders::CommanderDataList();
    for (size_t place = 0; place < cardsHolder->Count(); ++place)
        cardsHolder->At<UiCommanderCardInfoNew>(place).RefreshCardState();
    _storageCountText->text = Text(Commanders::GetCommanderUnlockCount(all), "/", all.size());
    CheckForAlert();
}

void UiCommnaderManagerNew::CheckForAlert() {
    const bool isOffered =
        CurrentChapterIndex() >= CommanderSystem::CommanderConfig::Instance().commanderTabUnlockChapter;
    const bool canUpgrade =
        isOffered && std::ranges::any_of(Commanders::CommanderDataList(), [](const CommanderData* data) {
            return Commanders::IsUpgradeAvailable(*data);
        });
    ShowUpgradeAlert(alertTracker, AlertType::Basic, canUpgrade && !_isTabActive);
    ShowUpgradeAlert(alertTrackerBtn, AlertType::Basic, canUpgrade);
}

int UiCommnaderManagerNew::GetSelectedCommanderId() {
    const CommanderData* selected = Commanders::GetSelectedCommanderData();
    return selected ? selected->CommanderConfigId : -1;
}

Rectangle* UiCommnaderManagerNew::GetGirlCardTransform() const {
    return cardsHolder->Count() >= 2 ? cardsHolder->At(1).Get<Rectangle>() : nullptr;
}
