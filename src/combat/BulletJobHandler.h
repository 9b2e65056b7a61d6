#pragma once
#include "combat/RPGBullet.h"
#include "toolkit/EzPool.h"
#include <span>

class TargetField;

// Moves all bullets of the scene and lets them hit, and keeps the pools they come from.
class BulletJobHandler : public SingletonNonpersistent<BulletJobHandler> {
public:
    static void Describe(Description& handler);
    static void Register(RPGBullet& bullet);
    static RPGBullet* GetBullet(const UniqueKey& uniqueKey);  // still resting; none when the pool is at its limit
    static float SecondsLeft(const RPGBullet& bullet);        // of one in flight; it is searched for
    static const std::vector<Ref<RPGBullet>>& GetBulletsList() { return Instance()->_bullets; }

    Ref<EzPool> EnemyBulletPool, ArcaneEnemyBulletPool;

private:
    struct Flight {  // all that a step needs of a bullet, until it touches somebody or its journey is over
        class SceneObject* object = nullptr;  // none: it flies no more
        Vector place, direction;
        float speed = 0, secondsLeft = 0;
        float radiusSquared = -INFINITY;  // touches nobody
        Team side : 8 = Team::Player;
        bool isBox = false;
    };
    struct Meeting {  // of a bullet that touches somebody, or whose time is over
        uint32_t bullet;
        Vector place;
        float secondsLeft;
        Team side;
        uint32_t first, count;  // among the touched
    };
    struct Hit {
        struct HitData data;
        Vector from;
    };
    struct Side {
        const TargetField* field;
        std::vector<int> lastHits;  // by target: of all that touch it in one step, the last one counts
    };
    void OnFixedStep() override;
    Side& SideOf(Team team) { return _sides[static_cast<size_t>(team)]; }
    void BeginJourneys();
    static Flight FlightOf(const RPGBullet& bullet);
    void FlyAll();
    void Fly(size_t number);
    void MeetAll();
    void Collide(RPGBullet& bullet, Vector place, std::span<const uint32_t> touched);
    void TellCollision(RPGBullet& bullet);
    void Deliver(const Side& side);

    UniqueKeyDictionary<Ref<EzPool>> PoolInfoList;
    std::vector<Ref<RPGBullet>> _bullets;
    std::vector<Lifetime> _journeys;  // of each of them: while it lasts, its flight is true
    std::vector<Flight> _flights;
    Side _sides[2];  // these only matter while a step runs, and keep their memory
    std::vector<uint32_t> _touched;
    std::vector<Meeting> _meetings;
    std::vector<Hit> _hits;
    std::vector<Ref<RPGBullet>> _collided, _spent;
};
