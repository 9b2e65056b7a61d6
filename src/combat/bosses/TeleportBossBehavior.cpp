#include "combat/bosses/TeleportBossBehavior.h"
#include "combat/HittableTarget.h"
#include "combat/bosses/BossMoves.h"
#include "combat/bosses/FieldMark.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyEntity.h"
#include "toolkit/Chance.h"
#include "toolkit/Signal.h"

void TeleportBossBehavior::Describe(Description& teleporter) {
    using Teleporter = TeleportBossBehavior;
    teleporter.Required<&Teleporter::portalRight, &Teleporter::portalLeft, &Teleporter::_healthbar>();
    teleporter.Fields<&Teleporter::damageTriggerProportion, &Teleporter::_portalSfx, &Teleporter::OnTeleportStart,
                      &Teleporter::OnTeleportEnd>();
}

void TeleportBossBehavior::OnWake() {
    BossBehavior::OnWake();
    Get<HittableTarget>()->OnGotHit.Add<&TeleportBossBehavior::OnGotHit>(this);
}

void TeleportBossBehavior::OnInitialize() {
    damageTakenForTP = 0;
    _rightChance = 50;
    enemyEntity->VisualHolder->scale = {1, 1, 1};
    SetAway(false);
    OnTeleportEnd.Raise(true);  // his last life may have ended on the way
}

void TeleportBossBehavior::OnDeath() {
    portalRight->Hide();
    portalLeft->Hide();
}

void TeleportBossBehavior::OnGotHit(const HitData& hit) {
    const HittableTarget& target = *enemyEntity->HittableTarget;
    if (enemyEntity->IsHeld() || enemyEntity->IsDead || _act.IsRunning() || target.HealthRemaining() == 0) return;
    damageTakenForTP += hit.damage;
    if (damageTakenForTP >= target.MaxHealth() * damageTriggerProportion) _act = Teleport();
}

void TeleportBossBehavior::SetAway(bool isAway) const {
    enemyEntity->IsHidden = isAway;
    enemyEntity->HittableTarget->IsInvulnurable = isAway;
    enemyEntity->HittableTarget->SetPaused(isAway);
}

// The side that he took is less likely the next time.
Routine TeleportBossBehavior::Teleport() {
    damageTakenForTP = 0;
    SetAway(true);
    enemyEntity->LeaveRoad();
    _healthbar->SetActive(false);
    const bool isRight = Chance::IsSuccess(_rightChance);
    _rightChance = std::clamp(_rightChance + (isRight ? -20 : 40), 0, 100);
    OnTeleportStart.Raise(false);
    co_await (isRight ? TeleportRight() : TeleportLeft());

    SetAway(false);
    _healthbar->SetActive(true);
    OnTeleportEnd.Raise(true);
    enemyEntity->AttackSystem->ResetAttackTimer();
    enemyEntity->HasReachedEnd = false;
    enemyEntity->ReadyToAttack();
}

Routine TeleportBossBehavior::Travel(float side, Ref<FieldMark> entry, Ref<FieldMark> exit) {
    const Vector step{side, 0};
    const Vector entryPlace = WorldPosition() + step, exitPlace = GetRandomPosition() - step * 2;
    entry->Show(entryPlace, 0.5f);
    Emit(_portalSfx);
    co_await BossMoves::Rest(enemyEntity, 0.5f);
    co_await Step(entryPlace, 1, 0);
    entry->Hide(0.3f);
    co_await BossMoves::Rest(enemyEntity, 1.05f);

    Object().SetWorldPosition(exitPlace);
    exit->Show(exitPlace, 0.5f);
    Emit(_portalSfx);
    co_await BossMoves::Rest(enemyEntity, 0.5f);
    co_await Step(exitPlace + step, 0, 1);
    exit->Hide(0.5f);
    co_await BossMoves::Rest(enemyEntity, 0.5f);
}

Routine TeleportBossBehavior::Step(Vector to, float fromSize, float toSize) const {
    Tweens::CompleteAll(*enemyEntity->VisualHolder);
    return BossMoves::Over(enemyEntity, 0.5f, [=, this, from = WorldPosition()](float progress) {
        const float size = Mixed(fromSize, toSize, progress);
        Object().SetWorldPosition(Mixed(from, to, OutQuad.At(progress)));
        enemyEntity->VisualHolder->scale = {size, size, 1};
    });
}

Vector TeleportBossBehavior::GetRandomPosition() const {
    const float x = Random::Between(0.5f, 1.5f);
    return {WorldPosition().x >= 0 ? -x : x, Random::Between(5.f, 7.5f)};
}
