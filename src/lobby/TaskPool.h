#pragma once

struct TaskPoolConfig;
enum class StatEnum;
enum class TaskType { Daily = 1, Weekly };

// The pool that days, weeks and the seven-day event draw their tasks from.
struct TaskPool {
    static std::vector<int> UpdateTaskList(TaskType taskType);  // draws one task for each slot of that cycle
    static std::vector<int> GetGroup(int taskGroup);
    static int GetTaskPoolId(const std::vector<int>& candidates);  // a weighted draw; -1 when there are none
    static bool CheckAddWeight(int userConditionType, int value);
    static std::string GetDescription(const TaskPoolConfig& task);
};

// A task that was drawn, and how far the player is with it. The documents that keep such tasks each add their own.
struct PoolTask {
    const struct TaskPoolConfig* TaskPoolConfig() const;  // none when the tables no longer know it
    StatEnum GetTaskStat() const;                         // that it counts; None likewise
    bool IsReached() const;
    void Advance(float amount);  // keeps the progress finite and at least 0
    void BringIntoRange() { Advance(std::exchange(Progress, 0.f)); }

    int TaskPoolId = 0;
    bool IsClaimed = false;
    float Progress = 0;
};

// The very record, or for a copy the first like it that is still to be claimed.
template <class Task> Task* FindToClaim(std::vector<Task>& tasks, const Task& task) {
    for (Task& own : tasks)
        if (&own == &task) return &own;
    for (Task& own : tasks)
        if (!own.IsClaimed && own.IsLike(task)) return &own;
    return nullptr;
}
