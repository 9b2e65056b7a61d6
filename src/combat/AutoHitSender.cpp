#include "combat/AutoHitSender.h"
#include "combat/Hitbox.h"
#include "toolkit/Chance.h"

void AutoHitSender::Describe(Description& sender) {
    sender.Fields<&AutoHitSender::CritChance, &AutoHitSender::CritDamageMultiply, &AutoHitSender::HitInterval,
                  &AutoHitSender::IntervalRandomDelay, &AutoHitSender::Hitbox, &AutoHitSender::HitData,
                  &AutoHitSender::CollideWith>();
}

void AutoHitSender::OnWake() { _hitTimer.Finished.Add<&AutoHitSender::OnHitTimerFinished>(this); }
void AutoHitSender::StartHitTimer() { _hitTimer.Start(HitInterval + Random::Between(0.f, IntervalRandomDelay)); }

void AutoHitSender::OnHitTimerFinished() {
    if (!IsRunning() || !Hitbox) return;  // a stopped timer still ends once
    SendingHit.Raise(*this);
    Hitbox->HitData = HitData;
    if (Chance::IsSuccess(CritChance)) {
        Hitbox->HitData.damageType = DamageType::Critical;
        Hitbox->HitData.damage *= CritDamageMultiply;
    }
    Hitbox->CollideWith = CollideWith;
    Hitbox->SendHit();
    StartHitTimer();
    SentHit.Raise(*this);
}
