#include "combat/RPGTrigger.h"
#include "combat/HittableTargetManager.h"
#include "combat/RPGCollider.h"

void RPGTrigger::Describe(Description& trigger) {
    ProcessedModule::Describe(trigger);
    trigger.Fields<&RPGTrigger::ScanTeam, &RPGTrigger::Collider>();
}

void RPGTrigger::OnEnable() {
    _inside.clear();
    RPGTriggerJobHandler* handler = RPGTriggerJobHandler::Instance();
    if (_isRegistered || !handler) return;
    _isRegistered = true;
    handler->_triggers.emplace_back(this);
}

void RPGTriggerJobHandler::OnFixedStep() {
    std::erase_if(_triggers,
                  [](RPGTrigger* trigger) { return !trigger || !(trigger->_isRegistered = trigger->IsRunning()); });
    _changes.clear();
    for (size_t number = 0; number < _triggers.size(); ++number) Compare(number);
    std::ranges::sort(_changes, {},
                      [](const Change& change) { return std::pair(change.guest.registration, change.trigger); });
    for (const Change& change : _changes) Tell(change);
}

// Who is inside now with who was inside before. Both lists rise, as targets are listed in the order in which they came.
void RPGTriggerJobHandler::Compare(size_t number) {
    RPGTrigger& trigger = *_triggers[number];
    _now.clear();
    if (!trigger.IsPaused() && trigger.Collider) {
        const TargetField& field = HittableTargetManager::Field(trigger.ScanTeam);
        for (const size_t target : field.Touching(Outline::Of(*trigger.Collider, trigger.WorldPosition())))
            if (HittableTarget* guest = field.Get(target)) _now.push_back({guest, guest->Registration()});
    }
    auto before = trigger._inside.begin();
    const auto end = trigger._inside.end();
    for (const auto& guest : _now) {
        for (; before != end && before->registration < guest.registration; ++before)
            _changes.push_back({number, *before, false});
        if (before != end && before->registration == guest.registration) ++before;
        else _changes.push_back({number, guest, true});
    }
    for (; before != end; ++before) _changes.push_back({number, *before, false});
    trigger._inside = _now;
}

void RPGTriggerJobHandler::Tell(const Change& change) const {
    const RPGTrigger* trigger = _triggers[change.trigger];
    HittableTarget* target = change.guest.target;
    // Gone or switched off meanwhile.
    if (!trigger || !trigger->IsRunning() || !target || target->Registration() != change.guest.registration) return;
    (change.hasEntered ? trigger->EnteredTarget : trigger->ExitedTarget).Raise(*target);
}
