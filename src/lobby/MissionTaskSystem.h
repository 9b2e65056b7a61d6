#pragma once
#include "base/Mention.h"
#include "lobby/MissionTaskData.h"
#include "scene/SceneObject.h"

struct MissionTaskMessage {
    static void Describe(Description& text);
    MissionTaskType type = MissionTaskType::None;
    TextName message;
};

// The missions of all modes. They stand apart from the daily and weekly tasks: nothing feeds them and they pay nothing,
// so the shipped lobby has no door to them.
class MissionTaskSystem : public Component {
public:
    static void Describe(Description& system);
    void LoadData();
    void SaveData() const;
    void TaskComplete(MissionTaskType type, int progress);

    MissionTaskData* GetMissionTaskDataByMode(MissionTaskMode mode) const;
    std::vector<MissionTaskMode> GetAlertActiveModes() const;  // that have something to collect
    std::string GetTaskMessage(MissionTaskType type) const;

    std::vector<Ref<MissionTaskData>> missionTaskDataList;

private:
    std::vector<MissionTaskMessage> missionTaskMessages;
};
