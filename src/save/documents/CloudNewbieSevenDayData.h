#pragma once
#include "base/Date.h"
#include "lobby/TaskPool.h"
#include "save/backend/ServerBaseData.h"

enum class SevenDayTaskStage { Locked, InProgress, Complete, Claimed };

struct NewbieSevenDayTaskSaveData : PoolTask {  // its progress also gathers before its day
    static void Describe(Description& task);
    bool IsUnlocked(int currentDay) const { return currentDay >= UnlockDay; }
    SevenDayTaskStage GetStage(int currentDay) const;
    bool IsLike(const NewbieSevenDayTaskSaveData& other) const;

    int UnlockDay = 0;  // from 1
    int ExpReward = 0;
};

// The event of a new player's first days: when it began, its tasks, and the boxes that were taken. It is never emptied,
// so the event runs once.
class CloudNewbieSevenDayData : public ServerBaseData {
public:
    static void Describe(Description& event);
    bool HasData() const { return !TaskList.empty(); }

    void Open(Date now) { StartTimeUtc = now; }
    void AddTask(int taskPoolId, int unlockDay, int expReward);
    void SaveData();  // once there are tasks

    int GetDurationDays(Date endTime) const;
    int GetCurrentDay(Date now, Date endTime) const;  // from 1; 0 before it has begun
    int GetCurrentExp() const;

    void NewDay();  // counts a login
    // Every unclaimed task that counts this statistic gains. Answers whether there was one.
    bool UpdateTaskProgress(StatEnum stat, float value, bool saveData, bool dispatchEvent);
    // Marks that very record, or for a copy the first like it. Answers whether it was still unclaimed.
    bool ClaimTaskReward(const NewbieSevenDayTaskSaveData& task);
    void ClaimBoxReward(int rewardId);
    bool IsBoxClaimed(int rewardId) const;

    Date StartTimeUtc;
    std::vector<NewbieSevenDayTaskSaveData> TaskList;
    std::vector<int> BoxRewardClaimed;

private:
    void BringIntoRange() override;

    bool _hasData = false;  // only for those who read the stored document
};
