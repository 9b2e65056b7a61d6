#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDataManager.h"
#include "scene/Time.h"

constexpr int FramesBetweenSaves = 120;

void NakamaManager::OnWake() {
    if (_instance) return Destroy(Object());
    _instance = this;
    CloudDataManager::InstallData(_dataManager);
}

void NakamaManager::StartServer(const Callback<>& onInitComplete) {
    _dataManager.LoadAll();
    onInitComplete();
}

void NakamaManager::OnFrame() {
    if (Time::Frame() % FramesBetweenSaves == 0) SavePendingData();
}

void NakamaManager::SaveNow(ServerBaseData& data) {
    data.Save();
    if (_instance) _instance->SavePendingData();
}
