#pragma once
#include "combat/RPGBullet.h"
#include "toolkit/EzPool.h"

class TargetField;

// Moves all bullets of the scene and lets them hit, and keeps the pools they come from.
class BulletJobHandler : public SingletonNonpersistent<BulletJobHandler> {
public:
    static void Describe(Description& handler);
    static void Register(RPGBullet& bullet);
    static RPGBullet* GetBullet(const UniqueKey& uniqueKey);    // still resting; none when the pool is at its limit
    static const std::vector<Ref<RPGBullet>>& GetBulletsList() { return Instance()->_bullets; }

    Ref<EzPool> EnemyBulletPool, ArcaneEnemyBulletPool;

private:
    struct Flight {                     // all that a step needs of a bullet, until it touches somebody or its journey is over
        Lifetime journey;
        class SceneObject* object = nullptr;
        Vector place, direction;
        float speed = 0, secondsLeft = 0;
        float radiusSquared = -INFINITY;    // touches nobody
        Team side = Team::Player;
        bool isBox = false;
    };
    struct Hit {
        struct HitData data;
        Vector from;
    };
    struct Side {
        const TargetField* field;
        std::vector<int> lastHits;      // by target: of all that touch it in one step, the last one counts
    };
    void OnFixedStep() override;
    static bool Begin(Flight& flight, RPGBullet* bullet);
    void Fly(size_t number);
    void Collide(RPGBullet& bullet, Vector place, const std::vector<uint32_t>& touched);
    void TellCollision(RPGBullet& bullet);
    void Deliver(const Side& side);

    UniqueKeyDictionary<Ref<EzPool>> PoolInfoList;
    std::vector<Ref<RPGBullet>> _bullets;
    std::vector<Flight> _flights;       // of each of them
    Side _sides[2];                     // these only matter while a step runs, and keep their memory
    std::vector<Hit> _hits;
    std::vector<Ref<RPGBullet>> _collided, _spent;
};
