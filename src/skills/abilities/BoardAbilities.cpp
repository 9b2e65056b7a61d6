#include "base/Random.h"
#include "battle/board/GridManager.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "units/BulletStatusEffect.h"
#include "units/NeighborConnectionSystem.h"
#include "units/UnitCommon.h"
#include "units/towers/Boomerang.h"
#include "units/towers/Rebounder.h"
#include "units/towers/WoodLogger.h"

// Looks at the towers beside its own whenever the board has changed.
class BoardAbility : public BaseAbilityEntity {
protected:
    virtual void OnGridUpdate() = 0;

private:
    void OnAttach() override {
        if (auto* board = GridManager::Instance()) board->OnGridUpdateEvent.Add<&BoardAbility::OnGridUpdate>(this);
    }
};

// Strengthens its neighbours, and more so with each merge.
struct Ability_NeighborStatBoost : Ability<Ability_NeighborStatBoost, BoardAbility> {
    static void Describe(::Description& ability) {
        Has<&Self::statKey, &Self::baseIncrease, &Self::perMergeIncrease>(ability);
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {baseIncrease, perMergeIncrease}; }
    void OnMergeLevel(int) override { OnGridUpdate(); }
    void OnGridUpdate() override {
        if (statKey)
            UnitCommon->UnitBase->ApplyBuffToNeighbouringUnits(*statKey, Grown(baseIncrease, perMergeIncrease));
    }

    Ref<UniqueKey> statKey;
    float baseIncrease = 0, perMergeIncrease = 0;
};

// Beside a fire tower, some of its projectiles of that kind leave burning and do more.
template <class Projectile>
struct BurnFromNeighbor : BoardAbility {
    static void Describe(::Description& ability) {
        BaseAbilityEntity::Describe(ability);
        ability.Fields<&BurnFromNeighbor::Chance, &BurnFromNeighbor::BurnDamageMultiplier,
                       &BurnFromNeighbor::MolotovKey>();
    }
    std::vector<float> GetDescriptionFormatValues() const override { return {Chance, BurnDamageMultiplier}; }
    void OnGridUpdate() override {
        NeighborConnectionSystem& links = *UnitCommon->NeighborConnectionSystem;
        for (const ConnectionInfo& link : links.Connections())
            if (link.OtherUnitBase) link.OtherUnitBase->UnitCommon->NeighborConnectionSystem->Reset();
        links.Reset();
        const auto fireTowers = Neighbours(MolotovKey);
        for (class UnitCommon& fireTower : Living(fireTowers)) links.AddConnection(fireTower.UnitBase);
        isMolotovInNeighbor = !fireTowers.empty();
    }
    void OnShoot(Component* bullet) override {
        auto* projectile = dynamic_cast<Projectile*>(bullet);
        if (!isMolotovInNeighbor || !projectile || Random::Value() > Chance / 100) return;
        projectile->BulletStatusEffect->StartBurning();
        projectile->Damage *= BurnDamageMultiplier;
    }

    float Chance = 0;  // percent
    float BurnDamageMultiplier = 1;
    Ref<UniqueKey> MolotovKey;
    bool isMolotovInNeighbor = false;
};
struct Ability_BurnBoomerangFromNeighborMolotov : BurnFromNeighbor<PathBullet> {};
struct Ability_BurnWoodFromNeighborMolotov : BurnFromNeighbor<WoodLogBullet> {};

// The blades of its neighbours circle twice as fast.
struct Ability_RebounderSpeedIncrease : BoardAbility {
    void OnDestroy() override { SetIncrease(0); }
    void OnGridUpdate() override {
        if (!Object().IsActiveInScene()) return;
        SetIncrease(0);
        _neighborRebounders.clear();
        for (const class UnitCommon* neighbour : UnitCommon->UnitBase->GetCurrentNeighbouringUnits())
            if (auto* rebounder = neighbour->Get<UnitEntityRebounder>()) _neighborRebounders.emplace_back(rebounder);
        SetIncrease(100);
    }
    void SetIncrease(float percent) const {
        for (UnitEntityRebounder& rebounder : Living(_neighborRebounders))
            rebounder.RotationSpeedIncreasePercent = percent;
    }

    std::vector<Ref<UnitEntityRebounder>> _neighborRebounders;
};

void RegisterBoardAbilities() {
    Content::Register<Ability_BurnBoomerangFromNeighborMolotov>();
    Content::Register<Ability_BurnWoodFromNeighborMolotov>();
    Content::Register<Ability_NeighborStatBoost>();
    Content::Register<Ability_RebounderSpeedIncrease>();
}
