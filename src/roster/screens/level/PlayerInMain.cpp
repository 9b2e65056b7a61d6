#include "roster/screens/level/PlayerInMain.h"
#include "core/EventDispatcher.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/RosterEvents.h"
#include "roster/screens/level/PlayerLevelDialog.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/UIFocus.h"

static UIFocus* Spotlight() { return CommonStuffs::Instance() ? CommonStuffs::Instance()->UIFocus.Get() : nullptr; }

void PlayerExpShowFly::Describe(Description& display) {
    display
        .Required<&PlayerExpShowFly::levelText, &PlayerExpShowFly::progressValue, &PlayerExpShowFly::progressImage>();
}

void PlayerExpShowFly::UpdateInfo() {
    const PlayerLevelProgress shown = PlayerLevelManager::GetConsumedExpDisplayValue();
    levelText->text = Text(shown.level);
    progressValue->text = shown.isLast ? Translated("PlayerLevel.Max") : Text(shown.exp, "/", shown.required);
    progressImage->Set(shown.Ratio());
}

void PlayerInMain::Describe(Description& box) {
    box.Required<&PlayerInMain::_display, &PlayerInMain::_portrait, &PlayerInMain::alertRed,
                 &PlayerInMain::playerBoxButton>();
}

void PlayerInMain::OnStart() {
    EventDispatcher::Of<PlayerExpAddEvent>().Add<&PlayerInMain::UpdateInfo>(this);
    EventDispatcher::Of<PlayerLevelUpEvent>().Add<&PlayerInMain::UpdateInfo>(this);
    CommanderDataManager::OnCommanderSelectedEvent.Add<&PlayerInMain::UpdatePortrait>(this);
    CommanderDataManager::Instance()->CommanderUnlockEvent.Add<&PlayerInMain::UpdatePortrait>(this);
    playerBoxButton->OnClickEvent.Add<&PlayerInMain::OnClickPlayerBox>(this);

    const bool hasLevels = PlayerLevelManager::IsPlayerLevelOpen();
    _display->Object().SetActive(hasLevels);
    playerBoxButton->SetInteractable(hasLevels);
    UpdateInfo();
    UpdatePortrait();
}

void PlayerInMain::UpdateInfo() {
    _display->UpdateInfo();
    _isLevelWaiting = PlayerLevelManager::IsPlayerLevelOpen() && PlayerLevelManager::CanLevelUp();
    alertRed->SetActive(_isLevelWaiting);
}

void PlayerInMain::UpdatePortrait() {
    if (const CommanderData* commander = CommanderDataManager::GetSelectedCommanderData())
        _portrait->sprite = commander->NewIcon;
}

void PlayerInMain::OnClickPlayerBox() {
    // The news of a homecoming would announce what the new levels open in the middle of their show.
    if (HomePopupQueue::Instance()->IsQueueRunning()) return;
    DisableForceEnterGuide();
    if (!_dialog) _dialog = PlayerLevelDialog::Open();
}

// What else the lobby is showing or teaching goes first, and so does an open window.
void PlayerInMain::UpdateForceEnterGuide() {
    const bool isInReach = _isGuiding || Interface::IsUncovered(playerBoxButton->Object());
    if (_isLevelWaiting && !_dialog && isInReach && !LobbyManager::Instance()->IsBusy()) EnableForceEnterGuide();
    else DisableForceEnterGuide();
}

void PlayerInMain::EnableForceEnterGuide() {
    if (_isGuiding || !Spotlight() || !playerBoxButton->IsInteractable()) return;
    _isGuiding = true;
    playerBoxButton->GetOrAdd<UIFocusTarget>().Reset();
    Spotlight()->ShowUIFocus(*playerBoxButton->Get<Rectangle>(), {.sizeDeltaAddition = {-20, -20}, .updateForTime = 1});
    Spotlight()->ShowArrow(AlignmentType::BOTTOM, -30);
    Spotlight()->OnClickUIFocusTargetEvent = {this, [this] { OnClickPlayerBox(); }};
}

void PlayerInMain::DisableForceEnterGuide() {
    if (!std::exchange(_isGuiding, false) || !Spotlight()) return;
    Spotlight()->HideArrow();
    Spotlight()->HideUIFocus();
}
