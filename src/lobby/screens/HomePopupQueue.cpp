#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/home/DailyLoginRewardManager.h"
#include "lobby/screens/home/UiLevelUpManager.h"
#include "lobby/screens/tutorials/TutorialManager.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "shop/screens/packages/PackageBoxes.h"
#include "shop/screens/packs/StarterOfferPackPanel.h"
#include "shop/screens/packs/VIPUserOfferPackMenu.h"
#include "skills/screens/CommanderUnlockRoot.h"

void HomePopupQueue::StartLobbyQueue(Step firstStep) {
    if (_isRunning) return;
    _queue.clear();
    Enqueue(std::move(firstStep));
    EnqueueOwn(&HomePopupQueue::LetBoxBeOpened);
    EnqueueOwn(&HomePopupQueue::ShowDailyLogin);
    EnqueueOwn(&HomePopupQueue::ShowFeatureUnlocks);
    EnqueueOwn(&HomePopupQueue::ShowUnitUnlocks);
    EnqueueOwn(&HomePopupQueue::ShowCommanderUnlocks);
    EnqueueOwn(&HomePopupQueue::ShowGuide);
    EnqueueOwn(&HomePopupQueue::ShowStarterPack);
    if (!HasPendingGuide()) {  // the other offers wait until all tutorials are done
        EnqueueOwn(&HomePopupQueue::ShowPackagePopups);
        EnqueueOwn(&HomePopupQueue::ShowVipOfferAd);
    }
    _isRunning = true;
    TryProcessNext();
}

void HomePopupQueue::Enqueue(Step step) {
    if (step) _queue.push_back(std::move(step));
}

void HomePopupQueue::EnqueueOwn(void (HomePopupQueue::*step)(Callback<>)) {
    Enqueue({this, [this, step](Callback<> onComplete) { (this->*step)(onComplete); }});
}

void HomePopupQueue::TryProcessNext() {
    if (_isProcessing) return;
    std::erase_if(_queue, [](const Step& step) { return !step; });  // its owner is gone
    if (_queue.empty()) {
        _isRunning = false;
        OnQueueFinished.Raise();
        return;
    }

    const Step step = _queue.front();
    _queue.erase(_queue.begin());
    _isProcessing = true;
    const Callback<> onComplete(this, [this, number = ++_stepNumber] { OnStepComplete(number); });
    try {
        step(onComplete);
    } catch (const std::exception& error) {
        HandlerList::Report("a step of the HomePopupQueue", error);
        onComplete();
    }
}

void HomePopupQueue::OnStepComplete(int stepNumber) {
    if (stepNumber != _stepNumber || !_isProcessing) return;
    _isProcessing = false;
    TryProcessNext();
}

bool HomePopupQueue::HasPendingGuide() {
    return TutorialManager::Instance() && TutorialManager::Instance()->HasPendingTutorial();
}

// Who taps a full box at once sees what is in it before he hears any news.
void HomePopupQueue::LetBoxBeOpened(Callback<> onComplete) { WaitForBox(onComplete); }

Routine HomePopupQueue::WaitForBox(Callback<> onComplete) {
    while (ExperienceOrbRewardDialog::IsAnyOpen()) co_await NextFrame();
    onComplete();
}

void HomePopupQueue::ShowDailyLogin(Callback<> onComplete) {
    const LobbyManager* lobby = LobbyManager::Instance();
    if (lobby && lobby->DailyLoginRewardManager) lobby->DailyLoginRewardManager->ShowDailyLoginRewardPanel(onComplete);
    else onComplete();
}

void HomePopupQueue::ShowFeatureUnlocks(Callback<> onComplete) {
    const LobbyManager* lobby = LobbyManager::Instance();
    if (lobby && lobby->FeatureUnlockManager) lobby->FeatureUnlockManager->Initialize(onComplete);
    else onComplete();
}

void HomePopupQueue::ShowUnitUnlocks(Callback<> onComplete) {
    const LobbyManager* lobby = LobbyManager::Instance();
    if (lobby && lobby->UiLevelUpManager) lobby->UiLevelUpManager->Initialize(onComplete);
    else onComplete();
}

void HomePopupQueue::ShowCommanderUnlocks(Callback<> onComplete) {
    if (auto* overlay = CommanderUnlockRoot::Instance()) overlay->Initialize(onComplete);
    else onComplete();
}

void HomePopupQueue::ShowGuide(Callback<> onComplete) {
    if (TutorialManager* tutorials = TutorialManager::Instance()) tutorials->Initialize();
    WaitForGuides(onComplete);
}

Routine HomePopupQueue::WaitForGuides(Callback<> onComplete) {
    while (TutorialManager::Instance() && TutorialManager::Instance()->IsBusy()) co_await NextFrame();
    onComplete();
}

// Whoever has gone to another tab has something else in hand, and sees this and the other offers another time.
void HomePopupQueue::ShowStarterPack(Callback<> onComplete) {
    const LobbyManager* lobby = LobbyManager::Instance();
    if (TabController::IsHome() && lobby && lobby->StarterOfferPackPanel)
        lobby->StarterOfferPackPanel->ShowOnce(onComplete);
    else onComplete();
}

void HomePopupQueue::ShowPackagePopups(Callback<> onComplete) {
    if (!TabController::IsHome()) return onComplete();
    PackageBoxController& boxes = PackageBoxController::Instance();
    boxes.OpenBoxesSequentially(PackageSystemManager::Instance().GetLoginPushPackages());
    boxes.WhenAllBoxesClosed(onComplete);
}

void HomePopupQueue::ShowVipOfferAd(Callback<> onComplete) {
    const LobbyManager* lobby = LobbyManager::Instance();
    if (TabController::IsHome() && lobby && lobby->VIPUserOfferPackMenu)
        lobby->VIPUserOfferPackMenu->ShowAsLobbyAd(onComplete);
    else onComplete();
}
