#include "config/tables/TaskTables.h"

void TaskConfig::Describe(Description& row) {
    Cells<&TaskConfig::Id, &TaskConfig::TaskPool, &TaskConfig::TaskPoolGroup, &TaskConfig::ExpReward,
          &TaskConfig::TaskCycleType>(row);
}

void TaskPoolConfig::Describe(Description& row) {
    Cells<&TaskPoolConfig::Id, &TaskPoolConfig::TaskGroup, &TaskPoolConfig::TaskType, &TaskPoolConfig::TaskValue,
          &TaskPoolConfig::TaskReward, &TaskPoolConfig::TaskBaseWeight, &TaskPoolConfig::TaskWeightChangeCondition,
          &TaskPoolConfig::TaskWeightChangeConditionValue, &TaskPoolConfig::TaskConditionChangeWeight>(row);
}

void TaskTypeConfig::Describe(Description& row) {
    Cells<&TaskTypeConfig::Id, &TaskTypeConfig::TaskDes, &TaskTypeConfig::StatEnum, &TaskTypeConfig::TaskNote>(row);
}

void TaskBoxRewardConfig::Describe(Description& row) {
    Cells<&TaskBoxRewardConfig::Id, &TaskBoxRewardConfig::ExpRequired, &TaskBoxRewardConfig::Reward,
          &TaskBoxRewardConfig::BoxType>(row);
}

void TaskConst::Describe(Description& keys) { Cells<&TaskConst::UnlockChapter>(keys); }

void SevenDayTaskConfig::Describe(Description& row) {
    Cells<&SevenDayTaskConfig::Id, &SevenDayTaskConfig::TaskPoolGroup, &SevenDayTaskConfig::ExpReward,
          &SevenDayTaskConfig::UnlockDay, &SevenDayTaskConfig::SevendayId>(row);
}

void SevenDayBoxRewardConfig::Describe(Description& row) {
    Cells<&SevenDayBoxRewardConfig::Id, &SevenDayBoxRewardConfig::ExpRequired, &SevenDayBoxRewardConfig::Reward,
          &SevenDayBoxRewardConfig::SevendayId>(row);
}

void NewbieSevenDayTaskConst::Describe(Description& keys) {
    Cells<&NewbieSevenDayTaskConst::SdNewuserId, &NewbieSevenDayTaskConst::SdNewuserTime,
          &NewbieSevenDayTaskConst::SdNuUnlockChapter, &NewbieSevenDayTaskConst::SdNuUnlockChapterIndex>(keys);
}

void OfflineRewardConfig::Describe(Description& row) {
    Cells<&OfflineRewardConfig::Id, &OfflineRewardConfig::OfflineRewardR, &OfflineRewardConfig::RewardPool,
          &OfflineRewardConfig::NumberRange>(row);
}

void OfflineConst::Describe(Description& keys) {
    Cells<&OfflineConst::BounceCountAddDPS, &OfflineConst::FasterReward, &OfflineConst::MaximumStandbyTime,
          &OfflineConst::OffLineUnlockChapter, &OfflineConst::StandbyTime, &OfflineConst::UnlockReward>(keys);
}
