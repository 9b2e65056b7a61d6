#include "lobby/screens/tasks/TaskRow.h"
#include "base/Numbers.h"
#include "config/tables/TaskTables.h"
#include "lobby/TaskPool.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "ui/Widgets.h"

void TaskRow::Describe(Description& row) {
    row.Required<&TaskRow::expText, &TaskRow::taskDescText, &TaskRow::progressText, &TaskRow::progressBar,
                 &TaskRow::_reward, &TaskRow::claimBtn, &TaskRow::gotoBtn, &TaskRow::claimedIcon>();
}

void TaskRow::OnWake() { claimBtn->OnClickEvent.Add<&TaskRow::OnClaim>(this); }

void TaskRow::Show(const TaskPoolConfig& task, float progress, int points, bool isComplete, bool isClaimed) {
    const int reached = std::min(ToInt(progress), task.TaskValue);
    expText->text = Text(points);
    taskDescText->text = TaskPool::GetDescription(task);
    progressText->text = Text(reached, "/", task.TaskValue);
    progressBar->Set(task.TaskValue > 0 ? static_cast<float>(reached) / static_cast<float>(task.TaskValue) : 1);
    _reward->Setup(task.TaskReward);
    claimBtn->Object().SetActive(isComplete);
    claimedIcon->SetActive(isClaimed);
    gotoBtn->SetActive(!isComplete && !isClaimed);
    GetOrAdd<CanvasGroup>().alpha = isClaimed ? 0.6f : 1;
}

void TaskRow::Fly(const RewardDicts& granted) { RewardManager::FlyRewardItem(granted, &claimBtn->Object()); }
