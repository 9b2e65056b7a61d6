#include "combat/AutoAttacker.h"
#include "combat/Attacker.h"
#include "combat/HittableTarget.h"

void AutoAttacker::Describe(Description& attacker) {
    ProcessedModule::Describe(attacker);
    attacker.Fields<&AutoAttacker::WindupDuration, &AutoAttacker::DeliveryDuration, &AutoAttacker::RecoveryDuration,
                    &AutoAttacker::CooldownDuration, &AutoAttacker::BurstCount, &AutoAttacker::BurstInterval>();
}

void AutoAttacker::OnWake() {
    attacker = Get<Attacker>();
    attacker->AssignedTarget.Add<&AutoAttacker::OnSetTarget>(this);
}

void AutoAttacker::Register() {
    AutoAttackerJobHandler* handler = AutoAttackerJobHandler::Instance();
    if (_isRegistered || !handler) return;
    _isRegistered = true;
    handler->_autoAttackers.emplace_back(this);
}

void AutoAttacker::Unregister() {
    _isRegistered = false;
    if (AutoAttackerJobHandler* handler = AutoAttackerJobHandler::Instance()) Leave(handler->_autoAttackers, *this);
}

void AutoAttacker::OnSetTarget(HittableTarget* target) {
    if (Timer > 0) return;  // the cycle goes on with whoever it is then
    if (!target && _isRegistered) Stop();
    if (target && Phase == AttackPhase::Idle) Register();
}

HittableTarget* AutoAttacker::Target() const { return attacker->Target; }

void AutoAttacker::Stop() {
    Timer = 0;
    Phase = AttackPhase::Idle;
    Unregister();
    Stopped.Raise(Target());
}

void AutoAttacker::Disconnect() {
    for (auto* event : {&WindingUp, &Delivering, &Recovering, &Recovered, &Stopped}) event->RemoveAll();
}

void AutoAttacker::Advance(float seconds) {
    if (IsPaused()) return;
    Timer -= seconds;
    if (Timer > 0) return;
    switch (Phase) {
    case AttackPhase::Idle: return Enter(AttackPhase::WindingUp, WindupDuration, WindingUp);
    case AttackPhase::WindingUp: return Enter(AttackPhase::Delivering, DeliveryDuration, Delivering);
    case AttackPhase::Delivering: return Deliver();
    case AttackPhase::Recovering: return Recover();
    case AttackPhase::CoolingDown: return Enter(AttackPhase::Idle, 0, CooledDown);
    }
}

void AutoAttacker::Enter(AttackPhase phase, float seconds, const Event<HittableTarget*>& event) {
    Phase = phase;
    Timer = seconds;
    event.Raise(Target());
}

void AutoAttacker::Deliver() {
    if (!Target()) return Stop();
    Timer = RecoveryDuration;  // before the attack: losing its target by it doesn't end the cycle yet
    attacker->Attack();
    if (_isRegistered) Enter(AttackPhase::Recovering, Timer, Recovering);
}

void AutoAttacker::Recover() {
    Phase = AttackPhase::Idle;
    Recovered.Raise(Target());
    if (!_isRegistered) return;
    if (++BurstIndex < BurstCount) {
        Phase = AttackPhase::WindingUp;  // without another wind-up to be seen
        Timer = BurstInterval;
        return;
    }
    BurstIndex = 0;
    Enter(AttackPhase::CoolingDown, CooldownDuration, CoolingDown);
}

void AutoAttackerJobHandler::OnFrame() {
    std::erase(_autoAttackers, nullptr);
    for (size_t i = _autoAttackers.size(); i-- > 0;) {
        AutoAttacker* autoAttacker = _autoAttackers[i];
        if (!autoAttacker) continue;
        if (autoAttacker->Object().IsActiveInScene()) autoAttacker->Advance(Time::Step());
        else autoAttacker->Stop();
    }
}
