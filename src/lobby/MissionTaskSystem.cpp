/*
 * Hands loading, saving and progress on to the mission data of the listed modes, and pays gems for
 * collected missions. RewardCollect finds the data by the mission's own mode, lets it decide
 * whether the mission may be collected, and only then adds the gems. Neither it nor TaskComplete
 * calls SaveData here.
 */
#include "lobby/MissionTaskSystem.h"
#include "rewards/ResourceManager.h"
#include "toolkit/Texts.h"

void MissionTaskMessage::Describe(Description& text) {
    text.Fields<&MissionTaskMessage::type, &MissionTaskMessage::message>();
}

void MissionTaskSystem::Describe(Description& system) {
    system.Fields<&MissionTaskSystem::missionTaskDataList, &MissionTaskSystem::missionTaskMessages>();
}

void MissionTaskSystem::LoadData() {
    for (MissionTaskData& data : Living(missionTaskDataList)) data.LoadData();
}

void MissionTaskSystem::SaveData() const {
    for (const MissionTaskData& data : Living(missionTaskDataList)) data.SaveData();
}

void MissionTaskSystem::TaskComplete(MissionTaskType type, int progress) {
    for (MissionTaskData& data : Living(missionTaskDataList)) data.TaskComplete(type, progress);
}

int MissionTaskSystem::RewardCollect(MissionTaskInfo& task, int times) {
    MissionTaskData* data = GetMissionTaskDataByMode(task.mode);
    // The data has to accept the collection before any gems are added, so a refused mission or an
    // unknown mode pays nothing and answers 0.
    if (!data || !data->RewardCollect(task)) return 0;
    // A mission worth 5 gems collected with times 2 adds 10 and answers 10.
    const int gems = times * task.rewardAmount;
    ResourceManager::AddResource(ResourceType::Gem_Purple, gems, Transaction::PlacementType::task);
    return gems;
}

MissionTaskData* MissionTaskSystem::GetMissionTaskDataByMode(MissionTaskMode mode) const {
    // The first data with the mode wins, so a mode should be listed once.
    for (MissionTaskData& data : Living(missionTaskDataList))
        if (data.mode == mode) return &data;
    return nullptr;
}

std::vector<MissionTaskMode> MissionTaskSystem::GetAlertActiveModes() const {
    std::vector<MissionTaskMode> modes;
    for (const MissionTaskData& data : Living(missionTaskDataList))
        if (std::ranges::any_of(data.activeTaskInfos, &MissionTaskInfo::CanCollect)) modes.push_back(data.mode);
    return modes;
}

std::string MissionTaskSystem::GetTaskMessage(MissionTaskType type) const {
    const auto text = std::ranges::find(missionTaskMessages, type, &MissionTaskMessage::type);
    // A type without a message gives an empty text.
    return text == missionTaskMessages.end() ? "" : Translated(text->message);
}
