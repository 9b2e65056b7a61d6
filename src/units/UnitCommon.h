#pragma once
#include "config/level/Direction.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"

class EnemyEntity;
class PopTextInvoker;
class UnitTail;

// The animated figure that some units have instead of an icon.
class UnitSpineBase : public Component {
public:
    virtual void UpdateSpineInGameShop() = 0;
    virtual void UpdateSpineInMap() = 0;
    virtual void UpdateStageInMapStage(bool isFilled) = 0;
    virtual void UpdateSpineInMapShoot() = 0;
};

// The hub of one unit, on the board or on offer: whoever means this unit holds it, every hit names it, and its parts
// are found here.
class UnitCommon : public Component {
public:
    static void Describe(Description& unit);

    int MergeLevel() const;  // 1 to 5
    int MetaLevel() const;   // of its kind, in the roster
    Colour GetCurrentTierColor() const;
    void UpdateBackgroundColor();  // body and tails show the merge level
    struct Marks {
        bool isShown = false, isWeakness = false;
    };
    Marks SetupResistWeaknessIcon();         // how this chapter's enemies take its hits
    void ActivateInstaShot(float duration);  // every ball fills it, for so many seconds of fighting
    void UpdateStageInMap(bool isFilled);

    void OnPlace(class Cell& cell);  // wired to the piece
    void OnLevelChange(int level);   // wired to the merge level
    void OnGridUpdate();             // the board has changed

    UnitTail* AddTailInDirection(Direction direction);  // none when it has one there, or can't grow one
    std::vector<Direction> GetTailDirections() const;   // in the order in which they grew

    void AddStat(const class UniqueKey& stat, float value);
    void DeductStat(const UniqueKey& stat, float value);
    void UpdateStat(const UniqueKey& stat, float value);
    float GetStatValue(const UniqueKey& stat) const;

    float DamageDebuffMultiplier() const { return _damageDebuffMultiplier; }
    // Of the cell it stands on.
    void SetDamageDebuffMultiplier(float factor) { _damageDebuffMultiplier = std::clamp(factor, 0.0f, 1.0f); }

    Ref<class PlacableItem> PlacableItem;
    Ref<class MergableItem> MergableItem;
    Ref<class UnitStatBoost> unitStatBoost;
    Ref<SpriteRenderer> FillImage, BGImage, IconImage;
    Colour ChargingColour, FullColour;  // of the fill
    Ref<::UnitSpineBase> UnitSpineBase;
    Ref<class UnitBase> UnitBase;  // how it behaves
    Ref<class UnitAbilityHandler> UnitAbilityHandler;
    Ref<class UnitDPS> UnitDPS;
    Ref<SceneObject> freezeVisual;
    Ref<ParticleEffect> iceHitVfx, iceBreakVfx;
    Ref<class NeighborConnectionSystem> NeighborConnectionSystem;
    // Tails that it may grow, one a side, and those that it has.
    std::vector<Ref<UnitTail>> InactiveTrailList, ActiveTrailList;
    Ref<class TierData> tierData;
    Ref<class UnitData> UnitData;
    Ref<Signal> AudioFillComplete;
    bool IsInstaShootActive = false;
    Ref<ParticleEffect> InstaShotVFX;
    Ref<PopTextInvoker> popTextInvoker, popTextDoubleDeparturet;
    Ref<SceneObject> ResistIcon, WeakIcon;

    Event<Component*> OnShootEvent;                   // with the projectile, if it is one
    Event<EnemyEntity*, Component*> OnHitEnemyEvent;  // of a blast: only the first that it hits

private:
    void OnWake() override;
    void OnStart() override;
    void OnWaveStart();
    void OnWaveEnd();

    float _damageDebuffMultiplier = 1;
    Tween _instaShotTween;
};
