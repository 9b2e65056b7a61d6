#include "lobby/screens/tasks/TaskCompleteRoot.h"
#include "config/ConfigManager.h"
#include "config/tables/TaskTables.h"
#include "core/EventDispatcher.h"
#include "lobby/LobbyEvents.h"
#include "lobby/TaskPool.h"
#include "toolkit/Signal.h"
#include "ui/Widgets.h"

void TaskCompleteRoot::Describe(Description& banner) {
    using Self = TaskCompleteRoot;
    banner.Required<&Self::taskCompleteRoot, &Self::canvasGroup, &Self::taskDescText, &Self::taskProgressText>();
    banner.Fields<&Self::_sound, &Self::slideInDuration, &Self::stayDuration, &Self::slideOutDuration,
                  &Self::slideOffsetX>();
}

void TaskCompleteRoot::OnWake() {
    _originPos = taskCompleteRoot->Place();
    taskCompleteRoot->Object().SetActive(false);
    EventDispatcher::Of<OnTaskCompleteEvent>().Add<&TaskCompleteRoot::OnTaskComplete>(this);
}

void TaskCompleteRoot::OnTaskComplete(const OnTaskCompleteEvent& task) {
    _completeTaskList.push_back(task.TaskPoolId);
    if (!_playing.IsRunning()) _playing = PlayAll();
}

void TaskCompleteRoot::Slide(float toX, float toAlpha, float seconds, Curve curve) {
    const Vector place = _originPos + Vector{toX, 0};
    Tweens::KillAll(*taskCompleteRoot);
    Tweens::KillAll(*canvasGroup);
    Tween::To<&Rectangle::Place, &Rectangle::SetPlace>(*taskCompleteRoot, place, seconds).Along(curve).InRealTime();
    Tween::To<&CanvasGroup::alpha>(*canvasGroup, toAlpha, seconds).InRealTime();
}

Routine TaskCompleteRoot::PlayAll() {
    while (!_completeTaskList.empty()) {
        const auto* task = ConfigManager::FindRow<TaskPoolConfigTable>(_completeTaskList.front());
        _completeTaskList.erase(_completeTaskList.begin());
        if (!task) continue;
        taskDescText->text = TaskPool::GetDescription(*task);
        taskProgressText->text = Text(task->TaskValue, "/", task->TaskValue);
        taskCompleteRoot->Object().SetActive(true);
        taskCompleteRoot->SetPlace(_originPos - Vector{slideOffsetX, 0});
        canvasGroup->alpha = 0;
        Emit(_sound);
        Slide(0, 1, slideInDuration, OutCubic);
        co_await RealSeconds(slideInDuration + stayDuration);
        Slide(slideOffsetX, 0, slideOutDuration, InCubic);
        co_await RealSeconds(slideOutDuration);
    }
    taskCompleteRoot->Object().SetActive(false);
}
