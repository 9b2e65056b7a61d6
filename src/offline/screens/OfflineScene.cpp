#include "offline/screens/OfflineScene.h"
#include "battle/PlacementSystem.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridData.h"
#include "battle/board/GridManager.h"
#include "combat/enemies/EnemyManager.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "lobby/ui/ToastNotification.h"
#include "offline/OfflineSystemData.h"
#include "offline/OfflineSystemManager.h"
#include "offline/board/OfflineBattleProgressSaver.h"
#include "offline/board/OfflineGameTutorialManager.h"
#include "offline/board/OfflineUIOptionPanel.h"
#include "offline/screens/OfflineGoldShowRoot.h"
#include "offline/screens/OfflineRewardView.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/Wording.h"
#include "toolkit/screen/Countdown.h"
#include "ui/Widgets.h"

constexpr double SecondsPastMidnight = 19;  // when the day's countdown ends, the new board is surely there

void OfflineScene::Describe(Description& scene) {
    using Room = OfflineScene;
    scene.startOrder = 50;  // when board and pools stand
    scene.Required<&Room::_offlineBattleProgressSaver, &Room::_offlineUIOptionPanel, &Room::_tutorial,
                   &Room::_offlineRewardView, &Room::_offlineGoldShowRoot, &Room::_offlineDescriptionView,
                   &Room::GameplayVirtualCamera, &Room::ShopVirtualCamera, &Room::_shownWhileArranging,
                   &Room::_shownWhileRunning, &Room::_claimBtn, &Room::_claimSmallBtn, &Room::_setboard,
                   &Room::_offlineTimeLeftText, &Room::_nextPayText, &Room::_dayText, &Room::_timeBar,
                   &Room::_todayTimeLeft>();
    scene.Fields<&Room::_startSFX>();
    scene.Operations<&Room::OnSaveButtonClicked, &Room::OnClaimButtonClicked, &Room::OnResetButtonClicked,
                     &Room::OnSetboardButtonClicked, &Room::OnHomeButtonClicked, &Room::OnDescriptionButtonClicked>();
}

static OfflineBoard BoardOfTheRun() { return OfflineBoard::OfDay(OfflineSystemData::CurrentGridIndex()); }
static void Toast(std::string text) { ToastNotificationManager::Instance()->ShowToast(std::move(text), 3); }

void OfflineScene::OnStart() {
    if (!OfflineSystemManager::IsRunning()) OfflineSystemData::UpdateCurrentGridIndex();
    _offlineBattleProgressSaver->Load();
    const bool isSaved = _offlineBattleProgressSaver->IsPreviousSavedGameAvailable();
    _offlineUIOptionPanel->InitInfo(BoardOfTheRun(), !isSaved);
    UpdateTimeLeftToday();
    InitialSetupRoutine();
    _offlineGoldShowRoot->Clear();
    SetStarted(isSaved);
}

Routine OfflineScene::InitialSetupRoutine() {
    const bool isFirstVisit = !OfflineSystemData::Guide();
    OfflineSystemData::SetGuide();
    if (isFirstVisit) _offlineDescriptionView->Show();
    GridManager::Instance()->Init(*BoardOfTheRun().design, GameType::Offline);
    co_await GameSeconds(0.5f);
    GridManager::Instance()->GenerateInitialGrid(_offlineBattleProgressSaver);
    co_await GameSeconds(0.5f);
    EnemyManager::Instance()->SpawnOfflineBoss();
    co_await GameSeconds(0.5f);
    GridManager::Instance()->AddNewBall();
    co_await GameSeconds(0.1f);
    isAllInitializeComplete = true;
    SetStarted(_isStarted);
    if (!isFirstVisit) co_return;
    while (_offlineDescriptionView->Object().IsActive()) co_await GameSeconds(0.1f);
    if (!_isStarted) _tutorial->DelayedTutStart();
}

// Builds the board anew from its design, and offers all its pieces again.
void OfflineScene::UpdateGridView() {
    const OfflineBoard today = BoardOfTheRun();
    GridManager& board = *GridManager::Instance();
    board.ResetGridView();
    board.Init(*today.design, GameType::Offline);
    board.GenerateInitialGrid();
    _offlineUIOptionPanel->InitInfo(today, true);
    UpdateTimeLeftToday();
}

void OfflineScene::SetStarted(bool isStarted) {
    _isStarted = isStarted;
    for (SceneObject& element : Living(_shownWhileArranging)) element.SetActive(!isStarted);
    for (SceneObject& element : Living(_shownWhileRunning)) element.SetActive(isStarted);
    GameplayVirtualCamera->SetActive(isStarted);
    ShopVirtualCamera->SetActive(!isStarted);
    GridManager::Instance()->IsBeingArranged = !isStarted;
    PlacementSystem::Instance()->UpdateDragEnabled(!isStarted && isAllInitializeComplete);
    DPSManager::Instance()->ShowRoad(!isStarted);
    UpdateOfflienTimeLeft();
}

void OfflineScene::OnFrame() {
    if (OfflineSystemData::Now() + OfflineSystemManager::Instance().GMAddTimes != _shownSecond) UpdateOfflienTimeLeft();
}

// These buttons show only while the board runs, so a cap that is reached meanwhile leaves the arranging alone.
void OfflineScene::UpDataButtonState() const {
    const OfflineSystemManager& idle = OfflineSystemManager::Instance();
    const bool isOver = idle.CheckIsMaxOrIsNextDay();
    _claimBtn->SetActive(isOver);
    _claimSmallBtn->SetActive(!isOver);
    _claimSmallBtn->Get<Button>()->body->isGrey = idle.GetOfflineTimeCount() <= 0;  // it stays pressable, to say why
    _setboard->SetActive(!isOver);
}

void OfflineScene::UpdateTimeLeftToday() const {
    _dayText->text = Translated(Text("Offline.Day.", OfflineSystemData::CurrentGridIndex()));
    _todayTimeLeft->RunUntil(TimeFetcher::NextMidnight().Plus(SecondsPastMidnight));
}

void OfflineScene::UpdateOfflienTimeLeft() {
    const OfflineSystemManager& idle = OfflineSystemManager::Instance();
    _shownSecond = OfflineSystemData::Now() + idle.GMAddTimes;
    const long long elapsed = idle.ElapsedSeconds(), cap = idle.CapSeconds();
    _offlineTimeLeftText->text =
        elapsed < cap ? OfflineRewardView::TimeText(elapsed) : Translated("Offline_currentTimeMax");
    _nextPayText->text =
        elapsed < cap
            ? Translated("Offline.NextPay",
                         {WrittenTime(static_cast<double>(idle.SecondsToNextCycle()), {{0, "{2:D2}:{3:D2}"}})})
            : "";
    _timeBar->Set(elapsed < cap ? static_cast<float>(elapsed) / static_cast<float>(cap) : 1);
    UpDataButtonState();

    const int cycles = idle.GetOfflineTimeCount();
    if (cycles != _notedCycles) OfflineSystemData::NoteNow();  // a clock that is set back can't take them away again
    _notedCycles = cycles;
    if (isAllInitializeComplete) _offlineGoldShowRoot->UpdateGoldCount(cycles);
}

void OfflineScene::OnSaveButtonClicked() {
    if (!isAllInitializeComplete || _isStarted) return;
    GridManager::Instance()->UpdateNow();  // the last drop may not be counted yet
    const float rate = DPSManager::Instance()->TotalDPS;
    if (rate <= 0) return Toast(Translated("toast.zero.dps.prompt"));
    _tutorial->End();
    _offlineUIOptionPanel->Save();
    _offlineBattleProgressSaver->Save();
    OfflineSystemManager::Instance().SaveArrangement(rate);
    _offlineGoldShowRoot->UpdateGoldText();
    Emit(_startSFX);
    SetStarted(true);
}

void OfflineScene::OnClaimButtonClicked() {
    if (!isAllInitializeComplete) return;
    const std::optional<OfflineClaim> claim = OfflineSystemManager::Instance().Claim();
    if (!claim) return Toast(Translated("Offline_noReward"));
    _offlineBattleProgressSaver->DeleteSave();
    _offlineGoldShowRoot->Clear();
    SetStarted(false);
    UpdateGridView();
    _offlineRewardView->ShowRewards(*claim);
}

void OfflineScene::OnResetButtonClicked() {
    if (!isAllInitializeComplete) return;
    _tutorial->End();
    if (!OfflineSystemManager::IsRunning()) OfflineSystemData::UpdateCurrentGridIndex();
    UpdateGridView();
}

void OfflineScene::OnSetboardButtonClicked() {
    if (isAllInitializeComplete) SetStarted(false);
}

void OfflineScene::OnHomeButtonClicked() {
    if (isAllInitializeComplete) SceneLoader::Instance()->LoadScene(SceneLoader::Instance()->LobbyKey());
}

void OfflineScene::OnDescriptionButtonClicked() { _offlineDescriptionView->Show(); }
