#pragma once
#include "combat/HitData.h"
#include "scene/WiredEvent.h"
#include "toolkit/EZMath.h"

class EzPoolObject;
class HittableTarget;
class RPGBulletShooter;
class RPGCollider;
class SpriteRenderer;
class TrailRenderer;

// A shot that flies straight on, goes through some targets, turns to the next one when it ricochets, and ends when its
// time or its hits are used up. BulletJobHandler moves all of them together, once a fixed step.
class RPGBullet : public Component {
public:
    static void Describe(Description& bullet);

    // Each of these switches it on and gives it its full time. A target given by its registration is not hit.
    void StartJourney(Vector startPosition, Vector endPosition, int ignoreTargetIdx = -1);
    void StartJourney(const RPGBulletShooter& shooter, const HittableTarget* target);  // at its side, from the shooter
    void StartJourney(Vector startPosition, const HittableTarget* target);
    void StartJourney(Vector direction);             // from where it is
    void StartSimulation(int ignoreTargetIdx = -1);  // it only takes part: place, direction and time stay
    void StopSimulation();
    void Die();  // stops, and goes back to its pool
    void WearColoursOf(const RPGBullet& other);
    void SetPenetration(float value);
    void SetRicochet(float value);
    bool HasHitsLeft() const { return HasInfinitePenetration || PenetrationRemaining >= 0 || RicochetRemaining >= 0; }
    bool CanStayAlive() const { return HasHitsLeft() && (IsAliveInfinitely || AliveTimer > 0); }

    // Set these before a journey begins: its place, way, pace, time, shape and side are noted in its first step.
    bool isAlive = false;
    bool HasInfinitePenetration = false, IsAliveInfinitely = false;
    Team CollideWith = Team::Player;
    int IgnoreTargetIdx = -1;  // the registration of the target that it just went through
    int PenetrationRemaining = 0, RicochetRemaining = 0;
    float TravelSpeed = 5;  // units per second
    float AliveTimer = 0;   // seconds left when its journey began, or when it last touched somebody
    Vector TravelDirection;
    Ref<RPGCollider> Collider;

private:  // up to here two cache lines: all that its first step looks at
    friend class BulletJobHandler;
    Lifetime _journey;
    bool _isRegistered = false;
    int _collidedTarget = -1, _nextTarget = -1;  // in the step that runs; forgotten when it stops

public:
    int penetration = 0, ricochet = 0;  // that each new life begins with
    float InitialSpeed = 5, AliveDuration = 5;
    struct HitData HitData;
    Ref<SpriteRenderer> sprite;
    Ref<TrailRenderer> trailRenderer;
    bool faceDirection = true;
    Ref<SceneObject> directionFacer;  // the part that is turned along its way
    Axis axisToFace = Axis::Z;

    Event<> OnStartedJourney;                            // at each ricochet, too
    WiredEvent<RPGBullet&, HittableTarget&> OnCollided;  // before the hit arrives; handlers go when it stops
    Event<RPGBullet&> OnDied;

private:
    void OnDisable() override;
    void FaceDirection();
    Ref<EzPoolObject> ezPoolObject;
};
