#pragma once
#include "combat/HitData.h"
#include "toolkit/Singletons.h"

class HittableTarget;
class RPGCollider;

// Hits everybody inside it, once each time it is sent: explosions, strikes, waves.
class Hitbox : public Component {
public:
    static void Describe(Description& hitbox);
    void SendHit();  // takes part in the next pass
    void SendHit(float damage);
    void SetDamage(float damage) { HitData = {.damage = damage}; }
    void SetHitData(const struct HitData& hitData) { HitData = hitData; }

    Event<HittableTarget&> OnHitSuccess;  // for each one, after its hit, even if it took no harm
    Team CollideWith = Team::Player;
    Ref<RPGCollider> Collider;  // its object's own when none is given
    struct HitData HitData{.damage = 1};

private:
    void OnWake() override;
};

class HitboxJobHandler : public SingletonNonpersistent<HitboxJobHandler> {
private:
    friend class Hitbox;
    struct Sent {
        Ref<Hitbox> hitbox;
        struct HitData hit;
        Vector from;
        const class TargetField* field;
    };
    struct Found {
        size_t sent, target;
    };
    void OnFrame() override;
    void Deliver(const Found& found);
    std::vector<Ref<Hitbox>> _hitboxes;  // for the next pass
    std::vector<Sent> _sent;             // in this one
    std::vector<Found> _found;
};
