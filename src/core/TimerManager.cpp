/*
 * Runs callbacks once their moment of real time has come. A component below the kept scenes, made
 * on first use, updates the shared list first and then the further lists in the order in which
 * they were made. Each list keeps its soonest call at the back, so taking it out moves no others.
 */
#include "core/TimerManager.h"
#include "scene/Scenes.h"
#include <list>

int DelayCallBack::Add(float seconds, Callback<> callback) {
    const double due = Time::Real() + seconds;
    const auto place = std::ranges::upper_bound(_actions, due, std::greater(), &ActionEvent::TimeStamp);
    _actions.insert(place, {++_counter, due, std::move(callback)});
    return _counter;
}

void DelayCallBack::Remove(int id) {
    std::erase_if(_actions, [id](const ActionEvent& action) { return action.ID == id; });
}

void DelayCallBack::Update() {
    const double now = Time::Real();
    while (!_actions.empty() && now > _actions.back().TimeStamp) {
        // Moved out and popped before it runs, since the handler may add or remove events and so
        // shift the vector.
        const ActionEvent due = std::move(_actions.back());
        _actions.pop_back();
        due.Handler();
    }
}

namespace {
class TimeBehaviour : public Component {
public:
    DelayCallBack calls;
    // A std::list, as NewDelayCallback hands out references that later additions must not move.
    std::list<DelayCallBack> further;

private:
    void OnFrame() override {
        calls.Update();
        for (DelayCallBack& list : further) list.Update();
    }
};
}

static TimeBehaviour& Service() {
    static Ref<TimeBehaviour> service;
    if (!service) service = Scenes::Kept().AddChild("TimeManager").Add<TimeBehaviour>();
    return *service.Get();
}

int TimerManager::SetupInvoke(float seconds, Callback<> callback) {
    return Service().calls.Add(seconds, std::move(callback));
}
void TimerManager::CancelInvoke(int id) { Service().calls.Remove(id); }
DelayCallBack& TimerManager::NewDelayCallback() { return Service().further.emplace_back(); }
