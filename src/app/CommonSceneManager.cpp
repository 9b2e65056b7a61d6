/*
 * Waits for two answers that may come in either order, the server's with the saved progress and
 * the remote config's. Each sets its own flag and calls TryStartGame, so the later one starts the
 * scene loader.
 */
#include "app/CommonSceneManager.h"
#include "core/SceneLoader.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDataManager.h"
#include "services/remote/RemoteConfigManager.h"
#include "toolkit/studio/StudioHelper.h"

void CommonSceneManager::Describe(Description& manager) {
    manager.Required<&CommonSceneManager::_ostrelKitBehaviour>();
    manager.wakeOrder = -100;  // before the publisher's object, which it switches off
}

void CommonSceneManager::OnWake() {
    _ostrelKitBehaviour->SetActive(false);
    RemoteConfigManager::OnRemoteSetupCompleteEvent.Add<&CommonSceneManager::OnRemoteReady>(this);
}

void CommonSceneManager::StartServer() {
    NakamaManager::Instance()->StartServer(CloudDataManager::Instance(), {this, [this] { OnProgressLoaded(); }});
}

void CommonSceneManager::OnProgressLoaded() {
    _nakamaReady = true;
    // Before TryStartGame, so the kit's object is active by the time the scene loader sets to
    // work.
    _ostrelKitBehaviour->SetActive(true);
    TryStartGame();
}

void CommonSceneManager::OnRemoteReady() {
    _remoteConfigReady = true;
    TryStartGame();
}

void CommonSceneManager::TryStartGame() {
    if (_nakamaReady && _remoteConfigReady) SceneLoader::Instance()->Initialize({this, StudioHelper::LoadingTimeTrack});
}
