#pragma once
#include "base/Mention.h"
#include "lobby/MissionTaskData.h"
#include "scene/SceneObject.h"

struct MissionTaskMessage {
    static void Describe(Description& text);
    MissionTaskType type = MissionTaskType::None;
    TextName message;
};

// The missions of all modes. They go further than the daily and weekly tasks, and pay a few gems.
class MissionTaskSystem : public Component {
public:
    static void Describe(Description& system);
    void LoadData();
    void SaveData() const;
    void TaskComplete(MissionTaskType type, int progress);
    int RewardCollect(MissionTaskInfo& task, int times = 1);  // pays what it is worth so many times, and answers that

    MissionTaskData* GetMissionTaskDataByMode(MissionTaskMode mode) const;
    std::vector<MissionTaskMode> GetAlertActiveModes() const;  // that have something to collect
    std::string GetTaskMessage(MissionTaskType type) const;

    std::vector<Ref<MissionTaskData>> missionTaskDataList;

private:
    std::vector<MissionTaskMessage> missionTaskMessages;
};
