// A late wave at double speed: for each enemy five shots in flight, and for 300 of them four area hits a step and forty
// towers that look for targets. With ten times as many the field is ten times as large.
#include "Cost.h"
#include "base/Random.h"
#include "combat/AreaScanner.h"
#include "combat/AutoAttacker.h"
#include "combat/BulletJobHandler.h"
#include "combat/Hitbox.h"
#include "combat/HittableTargetManager.h"
#include "combat/MovableJobHandler.h"
#include "combat/RPGCollider.h"
#include "combat/RPGTrigger.h"
#include "combat/TargetScanner.h"
#include <numeric>

constexpr float Height = 16, EnemyHeight = 10, EnemyRadius = 0.35f, ShotRadius = 0.15f, ShotSpeed = 12, BlastRadius = 1,
                TowerSight = 3, StepSeconds = 0.036f;

// As it is played: every shot and enemy is an object of the scene.
class Wave : public World {
public:
    // The width grows with the number of enemies, 9 for 300 and 90 for 3000, so the crowd is
    // equally dense at each size and only the amount of work changes.
    explicit Wave(int enemies) : _width(9 * static_cast<float>(enemies) / 300) {
        Time::SetFixedStep(StepSeconds);
        // All handlers hang on one child, so that DropPasses can take them away together and leave
        // the shots and enemies where they are.
        SceneObject& handlers = Root().AddChild("handlers");
        handlers.Add<HittableTargetManager>();
        handlers.Add<BulletJobHandler>();
        handlers.Add<AreaScannerJobHandler>();
        handlers.Add<TargetScannerJobHandler>();
        handlers.Add<RPGTriggerJobHandler>();
        handlers.Add<AutoAttackerJobHandler>();
        handlers.Add<HitboxJobHandler>();
        handlers.Add<MovableJobHandler>();
        // The gun has to be there before the first PutShot, which ties each shot's OnDied to it,
        // and it needs its wave before a shot dies, as Reload uses the pointer unchecked.
        _gun = Root().AddChild("gun").Add<Gun>();
        _gun->wave = this;
        for (int i = 0; i < enemies; ++i) PutEnemy();
        for (int i = 0; i < enemies * 5; ++i) PutShot();
        // Multiplied before divided, or the whole numbers would give 0. There are 4 blasts and 40
        // towers for 300 enemies, and 40 and 400 for 3000.
        for (int i = 0; i < enemies * 4 / 300; ++i) _blasts.push_back(&PutBlast());
        for (int i = 0; i < enemies * 40 / 300; ++i) PutTower();
    }

    void Step() {
        // Each blast is moved to a new place among the enemies before it hits, so its hits are
        // spread over the crowd.
        for (Hitbox* blast : _blasts) {
            blast->Object().position = Place(Height - EnemyHeight);
            blast->SendHit();
        }
        Frame(StepSeconds);
    }
    // Meant as the end of a wave: afterwards no handler is left to run a pass. LateWaveMegabytes
    // compares the heap before and after this call.
    void DropPasses() {
        Destroy(*Root().FindChild("handlers"));
        Frame(0);
    }

private:
    struct Gun : Component {
        // A dead shot is sent off again from the bottom, straight up in a random column, so the
        // wave keeps its five shots for each enemy without making new objects. Only the x of the
        // random place is used.
        void Reload(RPGBullet& shot) {
            const Vector from = wave->Place(0);
            shot.StartJourney({from.x, 0}, {from.x, Height});
        }
        Wave* wave = nullptr;
    };

    Vector Place(float from) const { return {Random::Between(0.f, _width), Random::Between(from, Height)}; }
    SceneObject& Put(Vector place, float radius) {
        SceneObject& object = Root().AddChild("thing");
        // The object stays inactive while the caller adds and fills its components. Begin switches
        // it on once they are complete, so none becomes active half set up.
        object.SetActive(false);
        object.position = place;
        object.Add<RPGCollider>().SetCollisionRadius(radius);
        return object;
    }
    void PutEnemy() {
        SceneObject& object = Put(Place(Height - EnemyHeight), EnemyRadius);
        auto& target = object.Add<HittableTarget>();
        target.Type = Team::Enemy;
        target.Collider = object.Get<RPGCollider>();
        // With this much health against hits of 1, the crowd keeps its size for the whole
        // measurement.
        target.SetMaxHealth(1e9f);
        auto& mover = object.Add<Movable>();
        mover.AvoidanceCollider = target.Collider;
        Begin(object, EnemyRadius);
        mover.SetDirection({0, -0.01f});
    }
    void PutShot() {
        // The first journey starts at any height, so shots are spread over the whole field from
        // the first step. Later ones start at the bottom, through Reload.
        SceneObject& object = Put(Place(0), ShotRadius);
        auto& shot = object.Add<RPGBullet>();
        shot.Collider = object.Get<RPGCollider>();
        shot.CollideWith = Team::Enemy;
        shot.TravelSpeed = shot.InitialSpeed = ShotSpeed;
        shot.HitData.damage = 1;
        shot.OnDied.Add<&Gun::Reload>(_gun.Get());
        Begin(object, ShotRadius);
        shot.StartJourney(Vector{0, 1});
    }
    // The blast is made at the origin, and Step places it before each hit. The scene owns the
    // object; _blasts only points to its hitbox.
    Hitbox& PutBlast() {
        SceneObject& object = Put({}, BlastRadius);
        auto& hitbox = object.Add<Hitbox>();
        hitbox.CollideWith = Team::Enemy;
        Begin(object, BlastRadius);
        return hitbox;
    }
    void PutTower() {
        SceneObject& object = Put(Place(0), TowerSight);
        auto& scanner = object.Add<TargetScanner>();
        scanner.TargetTypeToScan = Team::Enemy;
        scanner.Collider = object.Get<RPGCollider>();
        // Each tower starts at a random point of its refresh interval. Otherwise all would look
        // for targets in the same steps and leave the others without that work.
        scanner.RefreshTimer = Random::Between(0.f, scanner.RefreshInterval);
        Begin(object, TowerSight);
    }
    static void Begin(SceneObject& object, float radius) {
        object.SetActive(true);
        object.Get<RPGCollider>()->SetCollisionRadius(radius);
    }

    float _width;
    Ref<Gun> _gun;
    std::vector<Hitbox*> _blasts;
};

// The same fight on plain numbers, with the plainest grid.
class BareWave {
public:
    // Squares have a side of 1. The one column more than the whole part of the width takes those
    // at the right edge: a width of 9 has columns 0 to 9.
    explicit BareWave(int enemies)
        : _width(9 * static_cast<float>(enemies) / 300), _columns(static_cast<int>(_width) + 1) {
        for (int i = 0; i < enemies; ++i)
            _enemies.push_back({Random::Between(0.f, _width), Random::Between(Height - EnemyHeight, Height)});
        for (int i = 0; i < enemies * 5; ++i)
            _shots.push_back({Random::Between(0.f, _width), Random::Between(0.f, Height)});
        _health.assign(_enemies.size(), 1e9f);
    }

    void Step() {
        // The grid is built once a step and holds for all searches below, because _enemies doesn't
        // change until the swap at the end.
        Sort();
        for (Spot& shot : _shots) {
            shot.y += ShotSpeed * StepSeconds;
            bool hasHit = shot.y > Height;
            // A shot hurts every enemy it touches in this step, and then starts again at the
            // bottom once, as it does when it has left the field.
            EachWithin(shot, Touch(ShotRadius, EnemyRadius), [&](size_t enemy) {
                _health[enemy] -= 1;
                hasHit = true;
            });
            if (hasHit) shot = {Random::Between(0.f, _width), 0};
        }
        for (size_t i = 0; i < _enemies.size() * 4 / 300; ++i)
            EachWithin({Random::Between(0.f, _width), Random::Between(Height - EnemyHeight, Height)},
                       Touch(BlastRadius, EnemyRadius), [&](size_t enemy) { _health[enemy] -= 1; });
        // Fourteen searches a step stand against the 40 towers of Wave, which have refresh timers.
        // The first shots lend their places, and with five shots for each enemy there are always
        // enough of them.
        for (size_t i = 0; i < _enemies.size() * 14 / 300; ++i) {
            const Spot tower = _shots[i];
            float least = 1e9f;
            EachWithin(tower, Touch(TowerSight, EnemyRadius),
                       [&](size_t enemy) { least = std::min(least, SquaredDistance(tower, _enemies[enemy])); });
            // The result has to go somewhere, or the compiler could drop the search. Nothing
            // decides by _health, so it doesn't matter that 1e9 is taken off when nobody is in
            // reach.
            _health[0] -= least;
        }
        // Pushes are added up in a copy while all distances are read from the old places. So the
        // outcome doesn't depend on who comes first, and the grid stays true during the loop.
        _moved = _enemies;
        for (size_t i = 0; i < _enemies.size(); ++i) {
            const float room = Touch(EnemyRadius, EnemyRadius);
            EachWithin(_enemies[i], room, [&](size_t other) {
                const float distance = SquaredDistance(_enemies[i], _enemies[other]);
                // Each enemy finds itself too, at distance 0, and without this the push would
                // divide by zero.
                if (distance == 0) return;
                // Both room and distance are squares; the root makes the difference of places a
                // unit vector. Two enemies 0.5 apart each move (0.49 - 0.25) * 0.0875 = 0.021 away
                // from the other.
                const float push = (room - distance) * 0.0875f / std::sqrt(distance);
                _moved[i].x += (_enemies[i].x - _enemies[other].x) * push;
                _moved[i].y += (_enemies[i].y - _enemies[other].y) * push;
            });
        }
        _enemies.swap(_moved);
    }

private:
    struct Spot {
        float x, y;
    };
    // For equal radii this is the square of their sum: two enemies give 0.49, which is 0.7
    // squared. For unequal ones it is a little more: shot and enemy give 0.29, where the sum
    // squared is 0.25.
    static float Touch(float one, float other) { return 2 * (one * one + other * other); }  // squared
    static float SquaredDistance(Spot a, Spot b) { return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y); }
    // Whoever is pushed out of the field counts to the square at its edge. The borders of a search
    // are clamped in the same way, so it still finds him.
    int Column(float x) const { return std::clamp(static_cast<int>(x), 0, _columns - 1); }
    static int Row(float y) { return std::clamp(static_cast<int>(y), 0, static_cast<int>(Height)); }

    // A counting sort of enemy numbers by square. Counts of 2, 0 and 1 become the running ends 2,
    // 2, 3 and a closing 3. Filling each square from its end backwards turns these into the starts
    // 0, 2, 2, with the 3 left as the end of the last square.
    void Sort() {
        _starts.assign(static_cast<size_t>(_columns) * static_cast<size_t>(Height + 1) + 1, 0);
        const auto square = [this](Spot enemy) {
            return static_cast<size_t>(Row(enemy.y) * _columns + Column(enemy.x));
        };
        for (const Spot enemy : _enemies) ++_starts[square(enemy)];
        uint32_t end = 0;
        for (uint32_t& start : _starts) start = end += start;
        _sorted.resize(_enemies.size());
        for (size_t i = 0; i < _enemies.size(); ++i) _sorted[--_starts[square(_enemies[i])]] = static_cast<uint32_t>(i);
    }
    template <class Visit>
    void EachWithin(Spot place, float squaredReach, Visit visit) const {
        // Squares of one row lie side by side in _sorted, so a row is one run, from the start of
        // its left square to the start of the one after its right. A shot at x = 4.2 with a reach
        // of 0.54 looks at columns 3 and 4. In the last square, right + 1 is the closing entry
        // that Sort adds.
        const float reach = std::sqrt(squaredReach);
        const int left = Column(place.x - reach), right = Column(place.x + reach);
        for (int row = Row(place.y - reach); row <= Row(place.y + reach); ++row)
            for (uint32_t i = _starts[static_cast<size_t>(row * _columns + left)];
                 i < _starts[static_cast<size_t>(row * _columns + right + 1)]; ++i)
                if (SquaredDistance(place, _enemies[_sorted[i]]) <= squaredReach) visit(_sorted[i]);
    }

    float _width;
    int _columns;
    // Enemies keep their order, so that an index means the same one in _enemies, _moved and
    // _health. Only the numbers in _sorted are arranged by square.
    std::vector<Spot> _enemies, _moved, _shots;
    std::vector<float> _health;
    std::vector<uint32_t> _starts, _sorted;
};

// The mean of all steps, not the best one: the smaller a wave, the more do its steps differ by chance. To be rid of
// what else the machine does, the very same waves are played several times, and each step counts with its best time.
// The crowd drifts apart with time, and then costs less: each wave is measured at the same age.
template <class Wave>
static double MillisecondsAStep(int enemies) {
    constexpr int Replays = 7, Steps = 150, EnemiesInAll = 6000;
    // Both sizes are measured on 6000 enemies in all: 20 waves of 300 with 3000 timed steps, or 2
    // waves of 3000 with 300. The number of enemies must not be above 6000, or there would be no
    // step to average.
    std::vector<double> best(static_cast<size_t>(EnemiesInAll / enemies * Steps), INFINITY);
    for (int replay = 0; replay < Replays; ++replay) {
        // The same seed for each replay makes a place in best stand for the same step of the same
        // wave, so that the smaller time may be taken.
        Random::Seed(1);
        for (auto step = best.begin(); step != best.end();) {
            Wave wave(enemies);
            for (int i = 0; i < 100; ++i) wave.Step();
            for (int i = 0; i < Steps; ++i, ++step) *step = std::min(*step, MillisecondsOnce([&] { wave.Step(); }));
        }
    }
    return std::reduce(best.begin(), best.end()) / static_cast<double>(best.size());
}

Cost LateWave(int enemies) { return {MillisecondsAStep<Wave>(enemies), MillisecondsAStep<BareWave>(enemies)}; }

// What the heap gets back when the passes are gone.
double LateWaveMegabytes(int enemies) {
    Wave wave(enemies);
    // These are as many steps as a measured wave lives, 100 and then 150, so the passes have had
    // the same time to grow their buffers.
    for (int i = 0; i < 250; ++i) wave.Step();
    const double before = HeapBytes();
    wave.DropPasses();
    return (before - HeapBytes()) / 1e6;
}
