#include "lobby/screens/home/PlayButtonAnimationController.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "core/SceneLoader.h"
#include "lobby/screens/HomePopupQueue.h"
#include "store/SaveStore.h"
#include "toolkit/Signal.h"

void PlayButtonAnimationController::Describe(Description& button) {
    button.Required<&PlayButtonAnimationController::HardLevelIndicator,
                    &PlayButtonAnimationController::_unfinishedBattle>();
    button.Fields<&PlayButtonAnimationController::SFX>();
    button.Operations<&PlayButtonAnimationController::PlayGame>();
}

void PlayButtonAnimationController::OnStart() {
    APSManager* attempts = APSManager::Instance();
    HardLevelIndicator->SetActive(attempts && attempts->CalculateAPS() > 1);
}

void PlayButtonAnimationController::OnEnable() {
    _unfinishedBattle->SetActive(SaveStore::Load<GameplaySessionData>(SavedRun::SessionKey).CanGoOn());
    Tweens::KillAll(Object());
    Object().scale = {0.8f, 0.8f, 1};
    Tween::Scale(Object(), 1, 0.3f).Along(OutBack.By(3)).InRealTime();
}

void PlayButtonAnimationController::PlayGame() {
    if (_isClicked) return;
    HomePopupQueue* queue = HomePopupQueue::Instance();
    if (queue && queue->IsQueueRunning()) return;
    SceneLoader* loader = SceneLoader::Instance();
    if (!loader) return Log::Info("Play from Common Scene");
    _isClicked = true;
    Emit(SFX);
    loader->LoadScene(loader->GameplayKey());
}
