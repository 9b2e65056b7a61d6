#include "lobby/screens/LobbyManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/home/DailyLoginRewardManager.h"
#include "lobby/screens/home/UIBattleTab.h"
#include "lobby/screens/home/UiLevelUpManager.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/screens/tutorials/TutorialManager.h"
#include "rewards/screens/UnitLevelChangePanel.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudUnitData.h"
#include "shop/screens/packs/StarterOfferPackPanel.h"
#include "shop/screens/packs/VIPUserOfferPackMenu.h"
#include "store/SaveStore.h"
#include "ui/Canvas.h"

void LobbyManager::Describe(Description& lobby) {
    lobby.Fields<&LobbyManager::UIBattleTab, &LobbyManager::DailyLoginRewardManager,
                 &LobbyManager::FeatureUnlockManager, &LobbyManager::UiLevelUpManager>();
    lobby.Fields<&LobbyManager::StarterOfferPackPanel, &LobbyManager::VIPUserOfferPackMenu>();
    lobby.startOrder = 100;  // its screens have started by then
}

void LobbyManager::OnWake() {
    SingletonNonpersistent::OnWake();
    GetAllGraphicRaycasts();
}

void LobbyManager::OnStart() {
    // A run whose wall was down when the game was closed is over.
    if (!SaveStore::Load<GameplaySessionData>(SavedRun::SessionKey).CanGoOn()) GameplaySessionData::GiveUp();
    if (SettingMenu* settings = SettingMenu::Instance()) settings->SetupForLobby();
    UnitLevelChangePanel* conversion = UnitLevelChangePanel::Instance();
    if (conversion && NakamaManager::GetData<CloudUnitData>().PopLevelChangeBoxIfNeeded())
        conversion->Show({this, [this] { InitLobbyFlow(); }});
    else InitLobbyFlow();
}

void LobbyManager::InitLobbyFlow() {
    HomePopupQueue* queue = HomePopupQueue::Instance();
    if (!queue) queue = &Object().AddChild("HomePopupQueue").Add<HomePopupQueue>();
    ExperienceOrbInLobby* boxes = ExperienceOrbInLobby::Instance();
    if (boxes) boxes->Init();
    queue->StartLobbyQueue({boxes, [boxes](Callback<> onComplete) { boxes->ExpOrbBoxAnimation(onComplete); }});
}

bool LobbyManager::IsBusy() const {
    const HomePopupQueue* queue = HomePopupQueue::Instance();
    const TutorialManager* tutorials = TutorialManager::Instance();
    return (queue && queue->IsQueueRunning()) || (tutorials && (tutorials->IsBusy() || tutorials->HoldsScreen())) ||
           (FeatureUnlockManager && FeatureUnlockManager->IsBusy()) || (UiLevelUpManager && UiLevelUpManager->IsOpen());
}

void LobbyManager::GetAllGraphicRaycasts() {
    const Scene* scene = Object().GetInParents<Scene>();
    allGraphicRaycasters = (scene ? scene->Object() : Object()).GetAllInChildren<Canvas>(false);
    std::erase_if(allGraphicRaycasters, [](const Ref<Canvas>& canvas) { return !canvas->takesInput; });
}

void LobbyManager::ToggleAllGraphicRaycasts(bool state) {
    for (Canvas& canvas : Living(allGraphicRaycasters)) canvas.takesInput = state;
}
