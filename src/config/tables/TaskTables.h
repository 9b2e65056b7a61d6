#pragma once
#include "base/Dictionary.h"
#include "config/Mentions.h"
#include "config/RewardCells.h"

struct TaskPoolConfig {
    static void Describe(Description& row);
    int Id = 0;
    int TaskGroup = 0;
    RowOf<struct TaskTypeConfig> TaskType;
    int TaskValue = 0;  // what must be reached
    RewardItemBase TaskReward;
    int TaskBaseWeight = 0;
    int TaskWeightChangeCondition = 0;       // 301 chapter index, 302 to 307 unlocked units by rarity
    int TaskWeightChangeConditionValue = 0;  // at least so much
    int TaskConditionChangeWeight = 0;       // is then added to the weight
};
using TaskPoolConfigTable = ConfigTable<TaskPoolConfig>;

// A place for a daily or weekly task. One of its candidates is drawn for it at each renewal.
struct TaskConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::vector<Maybe<RowOf<TaskPoolConfig>>> TaskPool;
    Maybe<GroupOf<&TaskPoolConfig::TaskGroup>> TaskPoolGroup;  // and all of this group
    int ExpReward = 0;
    int TaskCycleType = 0;  // 1 daily, 2 weekly
};
using TaskConfigTable = ConfigTable<TaskConfig>;

struct TaskTypeConfig {
    static void Describe(Description& row);
    int Id = 0;
    TextName TaskDes;  // with "{0}" for the value
    int StatEnum = 0;  // the statistic that it counts
    std::string TaskNote;
};
using TaskTypeConfigTable = ConfigTable<TaskTypeConfig>;

struct TaskBoxRewardConfig {
    static void Describe(Description& row);
    int Id = 0;
    int ExpRequired = 0;
    std::vector<RewardItemBase> Reward;
    int BoxType = 0;  // 1 daily, otherwise weekly
};
using TaskBoxRewardConfigTable = ConfigTable<TaskBoxRewardConfig>;

struct TaskConst : ConfigConst<TaskConst> {
    static void Describe(Description& keys);
    int UnlockChapter = 0;
};

// A task of the new player's week.
struct SevenDayTaskConfig {
    static void Describe(Description& row);
    int Id = 0;
    GroupOf<&TaskPoolConfig::TaskGroup> TaskPoolGroup;
    int ExpReward = 0;
    int UnlockDay = 0;   // from 1
    int SevendayId = 0;  // the event
};
using SevenDayTaskConfigTable = ConfigTable<SevenDayTaskConfig>;

struct SevenDayBoxRewardConfig {
    static void Describe(Description& row);
    int Id = 0;
    int ExpRequired = 0;
    std::vector<RewardItemBase> Reward;
    int SevendayId = 0;
};
using SevenDayBoxRewardConfigTable = ConfigTable<SevenDayBoxRewardConfig>;

struct NewbieSevenDayTaskConst : ConfigConst<NewbieSevenDayTaskConst> {
    static void Describe(Description& keys);
    GroupOf<&SevenDayTaskConfig::SevendayId> SdNewuserId;  // the event that is on
    int SdNewuserTime = 0;                                 // its days
    int SdNuUnlockChapter = 0;
    int SdNuUnlockChapterIndex = 0;  // the stage within that chapter
};

// The offline board's pay by chapter. Later chapters have the last row.
struct OfflineRewardConfig {
    static void Describe(Description& row);
    int Id = 0;                       // the chapter index
    float OfflineRewardR = 0;         // gold a minute for each damage a second
    Dictionary<int, int> RewardPool;  // weights by ResourceType
    std::vector<int> NumberRange;     // least and greatest amount of one draw
};
using OfflineRewardConfigTable = ConfigTable<OfflineRewardConfig>;

struct OfflineConst : ConfigConst<OfflineConst> {
    static void Describe(Description& keys);
    float BounceCountAddDPS = 0;  // gold a minute for each level of the bouncers on the ball's way
    int FasterReward = 0;
    int MaximumStandbyTime = 0;    // the most cycles that are paid at once
    int OffLineUnlockChapter = 0;  // while player levels are off
    int StandbyTime = 0;           // seconds of a cycle
    int UnlockReward = 0;          // cycles that beckon before the first visit; never paid
};
