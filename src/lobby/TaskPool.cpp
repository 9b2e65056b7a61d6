/*
 * Draws task ids from the config tables by weight and tells how far a drawn task has come. A
 * slot's candidates are the tasks it names plus those of its group; the weight of each may change
 * with the player's chapter or roster. A drawn task keeps just its id, so its goal and the stat it
 * counts are looked up again each time.
 */
#include "lobby/TaskPool.h"
#include "config/ConfigManager.h"
#include "config/UserConditionType.h"
#include "config/tables/TaskTables.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudStatsData.h"
#include "toolkit/Texts.h"
#include "toolkit/WeightedDraw.h"

static const TaskPoolConfig* PoolRow(int id) { return ConfigManager::FindRow<TaskPoolConfigTable>(id); }

std::vector<int> TaskPool::UpdateTaskList(TaskType taskType) {
    std::vector<int> drawn;
    for (const TaskConfig& slot : ConfigManager::GetConfig<TaskConfigTable>()->Rows()) {
        if (slot.TaskCycleType != static_cast<int>(taskType)) continue;
        std::vector<int> candidates(slot.TaskPool.begin(), slot.TaskPool.end());
        // A task that is both named and in the group is listed twice, and so is weighed twice.
        std::ranges::copy(GetGroup(slot.TaskPoolGroup), std::back_inserter(candidates));
        // A slot without candidates is left out, so the result can be shorter than the number of
        // slots. Two slots may draw the same task.
        if (!candidates.empty()) drawn.push_back(GetTaskPoolId(candidates));
    }
    return drawn;
}

std::vector<int> TaskPool::GetGroup(int taskGroup) {
    std::vector<int> ids;
    for (const TaskPoolConfig& task : ConfigManager::GetConfig<TaskPoolConfigTable>()->Rows())
        if (task.TaskGroup == taskGroup) ids.push_back(task.Id);
    return ids;
}

int TaskPool::GetTaskPoolId(const std::vector<int>& candidates) {
    // A single candidate is taken whatever its weight.
    if (candidates.size() <= 1) return candidates.empty() ? -1 : candidates.front();
    const int* drawn = WeightedDraw(candidates, [](int id) {
        const TaskPoolConfig* task = PoolRow(id);
        // An id that the table doesn't know gets no weight.
        if (!task) return 0;
        const bool isChanged = CheckAddWeight(task->TaskWeightChangeCondition, task->TaskWeightChangeConditionValue);
        // With a base of 10 and a change of 5, the weight is 15 while the condition holds and 10
        // otherwise.
        return task->TaskBaseWeight + (isChanged ? task->TaskConditionChangeWeight : 0);
    });
    // When the draw gives nothing, the last candidate is taken, so a list that isn't empty always
    // yields an id.
    return drawn ? *drawn : candidates.back();
}

bool TaskPool::CheckAddWeight(int userConditionType, int value) {
    const auto condition = static_cast<UserConditionType>(userConditionType);
    if (condition == UserConditionType::ChapterIndex)
        return NakamaManager::GetData<CloudChapterData>().ChapterIndex >= value;
    // Only the unit conditions may pass, because the subtraction below relies on the range.
    if (condition < UserConditionType::CommonUnit || condition > UserConditionType::MythicUnit) return false;
    // CommonUnit becomes rarity 0 and the next ones follow, so both enums have to keep the same
    // order.
    const auto rarity = static_cast<RarityType>(userConditionType - static_cast<int>(UserConditionType::CommonUnit));
    const UnitDataManager* roster = UnitDataManager::Instance();
    return roster && std::ssize(roster->GetUnlockUnitByRarity(rarity)) >= value;
}

std::string TaskPool::GetDescription(const TaskPoolConfig& task) {
    const auto* type = ConfigManager::FindRow<TaskTypeConfigTable>(task.TaskType);
    return type ? Translated(type->TaskDes, {task.TaskValue}) : "";
}

const TaskPoolConfig* PoolTask::TaskPoolConfig() const { return PoolRow(TaskPoolId); }

StatEnum PoolTask::GetTaskStat() const {
    const auto* task = TaskPoolConfig();
    // Either row can be missing, and both cases end as None.
    const auto* type = task ? ConfigManager::FindRow<TaskTypeConfigTable>(task->TaskType) : nullptr;
    return type ? static_cast<StatEnum>(type->StatEnum) : StatEnum::None;
}

bool PoolTask::IsReached() const {
    // A stat other than None proves that the task's row exists, so it can be read without another
    // check.
    return GetTaskStat() != StatEnum::None && Progress >= static_cast<float>(TaskPoolConfig()->TaskValue);
}

void PoolTask::Advance(float amount) {
    // NaN is dropped because clamp would let it through. Adding -5 to a progress of 3 gives 0, and
    // an infinite amount stops at the largest float.
    if (!std::isnan(amount)) Progress = std::clamp(Progress + amount, 0.f, std::numeric_limits<float>::max());
}
