#pragma once
#include "combat/bosses/BossBehavior.h"
#include "scene/WiredEvent.h"

class FieldMark;

// Whenever the boss has lost a share of his health, he steps into a portal beside him and comes out of another one, on
// the other half of the field. On the way nothing finds or hurts him; where he comes out, he stays.
class TeleportBossBehavior : public BossBehavior {
public:
    static void Describe(Description& teleporter);

private:
    void OnWake() override;
    void OnInitialize() override;
    void OnDeath() override;
    void OnGotHit(const struct HitData& hit);
    Routine Teleport();
    Routine TeleportRight() { return Travel(1, portalRight, portalLeft); }
    Routine TeleportLeft() { return Travel(-1, portalLeft, portalRight); }
    Routine Travel(float side, Ref<FieldMark> entry, Ref<FieldMark> exit);  // 1: he goes to the right
    Routine Step(Vector to, float fromSize, float toSize) const;
    Vector GetRandomPosition() const;
    void SetAway(bool isAway) const;

    float damageTriggerProportion = 0.1f;  // of his full health
    Ref<FieldMark> portalRight, portalLeft;
    Ref<SceneObject> _healthbar;
    Ref<class Signal> _portalSfx;
    WiredEvent<bool> OnTeleportStart, OnTeleportEnd;  // whether he is on the field now

    float damageTakenForTP = 0;  // since the last one
    int _rightChance = 50;       // percent
};
