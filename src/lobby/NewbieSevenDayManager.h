#pragma once
#include "core/Singletons.h"
#include "rewards/RewardDicts.h"
#include "save/documents/CloudNewbieSevenDayData.h"

struct SevenDayBoxRewardConfig;
enum class BoxStage;

// The event of a player's first seven days. Each day opens some of its tasks, whose points open its boxes. When its
// time is over it is gone for good, with whatever was left.
class NewbieSevenDayManager : public Singleton<NewbieSevenDayManager> {
public:
    using Boxes = std::vector<const SevenDayBoxRewardConfig*>;

    NewbieSevenDayManager();
    void Init();                // once the tables are loaded
    void UpdateOnEnterOrWin();  // begins it when it is due
    static bool CheckUnlock();

    static bool IsActive() { return GetTimeLeft() > 0; }
    static Date GetEndTime();    // a midnight; unset before it has begun
    static int GetTimeLeft();    // seconds
    static int GetCurrentDay();  // from 1; 0 before it has begun
    static int GetCurrentExp();
    static std::vector<NewbieSevenDayTaskSaveData> GetTaskList(int day);  // those that the tables still know
    static bool HasCompleteTask(int day);

    const Boxes& GetBoxRewardConfigs() const { return _boxRewardList; }  // the cheapest first
    static BoxStage CheckBoxStage(const SevenDayBoxRewardConfig& box);
    bool CheckHasReward() const;

    // These grant, and answer what: nothing for what can't be claimed.
    static RewardDicts ClaimTask(const NewbieSevenDayTaskSaveData& task);
    static RewardDicts ClaimBox(const SevenDayBoxRewardConfig& box);

private:
    void OnNewDay();
    Boxes _boxRewardList;
};
