#include "save/backend/NakamaManager.h"
#include "scene/Time.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr int FramesBetweenSaves = 120;

void NakamaManager::OnWake() {
    if (_instance) return Destroy(Object());
    _instance = this;
    DataFolder::OnCommit.Add<&NakamaManager::WriteToLocal>(this);
}

void NakamaManager::SavePendingData() { DataFolder::CommitSoon(); }

void NakamaManager::OnDestroy() { DataFolder::Commit(); }

void NakamaManager::WriteToLocal() {
    _dataManager.Tick();
    Preferences::Flush();
}

ServerBaseData& NakamaManager::Document(const Description& type) {
    if (!_instance)
        throw std::logic_error(Text("[Nakama] Nakama not initialized when asking data of type ", type.name, "."));
    ServerBaseData* data = _instance->_dataManager.GetData(type);
    if (!data) throw std::logic_error(Text("[Nakama] Data of type ", type.name, " not installed."));
    return *data;
}

void NakamaManager::StartServer(IDataConfigurator& dataConfigurator, const Callback<>& onInitComplete) {
    dataConfigurator.InstallData(*this);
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
