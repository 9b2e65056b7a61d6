#include "config/tables/TaskTables.h"

void TaskConfig::Describe(Description& row) {
    row.Fields<&TaskConfig::Id, &TaskConfig::TaskPool, &TaskConfig::TaskPoolGroup, &TaskConfig::ExpReward,
               &TaskConfig::TaskCycleType>();
}

void TaskPoolConfig::Describe(Description& row) {
    row.Fields<&TaskPoolConfig::Id, &TaskPoolConfig::TaskGroup, &TaskPoolConfig::TaskType, &TaskPoolConfig::TaskValue,
               &TaskPoolConfig::TaskReward, &TaskPoolConfig::TaskBaseWeight, &TaskPoolConfig::TaskWeightChangeCondition,
               &TaskPoolConfig::TaskWeightChangeConditionValue, &TaskPoolConfig::TaskConditionChangeWeight>();
}

void TaskTypeConfig::Describe(Description& row) {
    row.Fields<&TaskTypeConfig::Id, &TaskTypeConfig::TaskDes, &TaskTypeConfig::StatEnum, &TaskTypeConfig::TaskNote>();
}

void TaskBoxRewardConfig::Describe(Description& row) {
    row.Fields<&TaskBoxRewardConfig::Id, &TaskBoxRewardConfig::ExpRequired, &TaskBoxRewardConfig::Reward,
               &TaskBoxRewardConfig::BoxType>();
}

void TaskConst::Describe(Description& keys) { keys.Fields<&TaskConst::UnlockChapter>(); }

void SevenDayTaskConfig::Describe(Description& row) {
    row.Fields<&SevenDayTaskConfig::Id, &SevenDayTaskConfig::TaskPoolGroup, &SevenDayTaskConfig::ExpReward,
               &SevenDayTaskConfig::UnlockDay, &SevenDayTaskConfig::SevendayId>();
}

void SevenDayBoxRewardConfig::Describe(Description& row) {
    row.Fields<&SevenDayBoxRewardConfig::Id, &SevenDayBoxRewardConfig::ExpRequired, &SevenDayBoxRewardConfig::Reward,
               &SevenDayBoxRewardConfig::SevendayId>();
}

void NewbieSevenDayTaskConst::Describe(Description& keys) {
    keys.Fields<&NewbieSevenDayTaskConst::SdNewuserId, &NewbieSevenDayTaskConst::SdNewuserTime,
                &NewbieSevenDayTaskConst::SdNuUnlockChapter, &NewbieSevenDayTaskConst::SdNuUnlockChapterIndex>();
}

void OfflineRewardConfig::Describe(Description& row) {
    row.Fields<&OfflineRewardConfig::Id, &OfflineRewardConfig::OfflineRewardR, &OfflineRewardConfig::RewardPool,
               &OfflineRewardConfig::NumberRange>();
}

void OfflineConst::Describe(Description& keys) {
    keys.Fields<&OfflineConst::BounceCountAddDPS, &OfflineConst::FasterReward, &OfflineConst::MaximumStandbyTime,
                &OfflineConst::OffLineUnlockChapter, &OfflineConst::StandbyTime, &OfflineConst::UnlockReward>();
}
