#pragma once
#include "base/Dictionary.h"
#include "scene/WiredEvent.h"
#include "toolkit/EzPool.h"
#include "toolkit/KTimer.h"

class Ball;
class BulletBase;
class EnemyEntity;
class PlacableItem;
class UniqueKey;
class UnitCommon;
enum class Direction;

// What one unit has given to a neighbour.
struct NeighbourUnitBuffInfo {
    Ref<UnitCommon> unitCommon;
    Ref<const UniqueKey> statKey;
    float statValue;
};

// How a unit lives: balls that pass its tails charge it, and once it is full it fires. Each kind derives from it and
// says in OnReadyFill what firing means; when it did fire, it calls OnActivate. One that doesn't, because there is
// nobody to aim at, stays full and is asked again at the next ball. It may also be asked with an empty charge, for the
// echo of a shot.
class UnitBase : public Component {
public:
    static void Describe(Description& unit);

    class UnitData* UnitData() const;
    float FillCount() const;  // balls that it takes, less what skills save
    int ReducedFillCount() const;
    bool IsReady() const;
    bool IsFrozen() const { return _isFrozen; }
    float Damage() const;  // of one shot
    float GetDamage(int mergeLevel) const;
    float CriticalDamage() const;  // by the values of the run alone

    void InitializePriceAndDamage(bool isOffline);  // right after it is made
    void OnSpawn() { SetFillAmount(1); }
    void AddTailInDirection(Direction direction);
    void SetFillAmount(float range);  // what its bar shows
    void ResetFill();                 // no charge, though the bar looks full
    void Freeze(float duration);
    virtual void OnPassthrough(Ball& ball);  // one that counts
    virtual void OnActivate(Component* projectile);
    virtual void OnWaveStart(int waveIndex);
    virtual void OnWaveEnd();
    virtual void IncreaseBulletSpeed([[maybe_unused]] float increasePercentage) {}  // for those whose shots can
    virtual void IncreaseKnockBack([[maybe_unused]] float increasePercentage) {}

    enum class HitsTold { All, First, None };  // to this unit's abilities
    // One from that pool, with this unit's damage, switched on and ready to fly. None when the pool is at its limit.
    template <class Bullet> Bullet* Launch(EzPool& pool, Vector place, HitsTold hitsTold = HitsTold::All) {
        Bullet* bullet = pool.GetPoolObject<Bullet>();
        if (bullet) Launch(*bullet, place, hitsTold);
        return bullet;
    }

    // What this unit gives to those beside it. It comes 0.3 s after the call; what was given before goes at once.
    void ApplyBuffToNeighbouringUnits(const UniqueKey& stat, float value);
    void RemoveAllBuff();
    std::vector<Ref<UnitCommon>> GetCurrentNeighbouringUnits() const;

    Ref<UnitCommon> UnitCommon;
    Ref<EnemyEntity> TargettedEnemy;
    bool CanFill = true;
    WiredEvent<> CompletedFill, Activated;  // full; fired

protected:
    void OnWake() override;
    void OnDestroy() override;
    virtual void OnFillComplete();
    virtual void OnReadyFill() = 0;

    bool FindTarget();  // by its targeting rule; false when there is nobody
    void ShowCharge();
    void ShowFull();           // with a punch
    static bool IsFighting();  // a wave runs, or a board without waves is not being arranged
    int UpgradeLevel() const { return _currentUpgradeLevel; }
    float BaseDamage() const { return _baseDamage; }  // before merges and skills

private:
    friend class UnitTestBrindo;  // fires it without balls
    void Launch(BulletBase& bullet, Vector place, HitsTold hitsTold);
    void OnPlaceOnCell() { ResetFill(); }
    void OnMerge(int level, PlacableItem& other);
    void HearWaveStart(int waveIndex);
    void HearWaveEnd();
    void CountPass() const;
    void CheckDoubleShoot();
    void StopFreeze();
    void OnHitSuccess(BulletBase& bullet, EnemyEntity* enemyEntity);
    void OnHitSuccessOneShot(BulletBase& bullet, EnemyEntity* enemyEntity);
    void OnBulletReturningToPool(BulletBase& bullet);
    void ApplyBuffToNeighbours(const UniqueKey& stat, float value,
                               const std::vector<Ref<class UnitCommon>>& neighbours);

    int _currentUpgradeLevel = 1;  // in the roster; 1 on the idle board
    float _baseDamage = 0;         // at merge level 1
    float _currentFillCount = 0;   // its charge
    bool _isFrozen = false;
    bool _isDoubleShootActive = false;  // the next shot is an echo
    KTimer _freezeTimer{*this};
    Tween _delayedActivationFillTween;
    std::vector<NeighbourUnitBuffInfo> _previousNeighbourBuffInfo;
    Dictionary<int, Tween> _pendingBuffs;  // by stat
};
