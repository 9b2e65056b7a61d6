/*
 * Teaches towers single abilities written as JSON and checks what these do to enemies, to the
 * tower's own values and to its neighbours. Many cases skip the shot and raise the tower's hit or
 * shoot event themselves, so that the ability's share can be measured alone; others fire for some
 * seconds and look at what is left on the field. Expected damage is mostly given in multiples of
 * the tower's current damage, which keeps the numbers free of the balance tables. Where a chance
 * is involved, it is set to 100 or more, or the draw is scripted.
 */
#include "Range.h"
#include "battle/board/GridManager.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/Hitbox.h"
#include "combat/RPGBulletShooter.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudUnitData.h"
#include "skills/SkillSystemManager.h"
#include "skills/UnitValues.h"
#include "trial/AutoPlayer.h"
#include "units/MergableItem.h"
#include "units/NeighborConnectionSystem.h"
#include "units/PlacableItem.h"
#include "units/UnitDPS.h"
#include "units/data/UnitData.h"
#include "units/towers/BlackHole.h"
#include "units/towers/Bomb.h"
#include "units/towers/Boomerang.h"
#include "units/towers/Detonator.h"
#include "units/towers/Durian.h"
#include "units/towers/Electric.h"
#include "units/towers/ExplodingRock.h"
#include "units/towers/Inverter.h"
#include "units/towers/Landmine.h"
#include "units/towers/Poison.h"
#include "units/towers/Rebounder.h"
#include "units/towers/WoodLogger.h"
#include <set>

using doctest::Approx;

// Raises the event only, without dealing the tower's own damage. Whatever the enemy then suffers
// comes from the abilities that listen. Some of these need to know what did the hitting, as the
// burning durian does, and for them the hitter is passed along.
static void TellHit(const UnitBase& tower, const Dummy& enemy, Component* hitter = nullptr) {
    tower.UnitCommon->OnHitEnemyEvent.Raise(&*enemy, hitter);
}
static size_t AbilityCount(const UnitBase& tower) {
    return tower.UnitCommon->UnitAbilityHandler->AllActiveAbilities.size();
}

TEST_CASE("every tower has an ability for each of its levels, and each says what it does") {
    Range range;
    std::set<std::string> carried;
    for (const UnitData* kind : Content::All<UnitData>("units/data")) {
        CAPTURE(kind->path);
        CHECK(kind->AbilityEntities.size() == kind->ConfigInfo().Skills.size());
        for (size_t i = 0; i < kind->AbilityEntities.size(); ++i) {
            const auto& ability = kind->AbilityEntities[i];
            const std::string text = ability->Description();
            CAPTURE(text);
            CHECK(text.ends_with('.'));
            CHECK(text.find('{') == std::string::npos);
            // An UnlockLevel of 0 or less is left unchecked here; a positive one must agree with
            // the level that the tower's data gives for this position in its list.
            if (ability->UnlockLevel > 0) CHECK(ability->UnlockLevel == kind->AbilityUnlockLevel(i));
            if (ability->SkillConfigId >= 0) {
                const auto card =
                    std::ranges::find(kind->SkillList, ability->SkillConfigId, &UnitSkillInfo::SkillConfigId);
                REQUIRE(card != kind->SkillList.end());
                CHECK(card->UnlockLevel == kind->AbilityUnlockLevel(i));
            }
            carried.insert("units/abilities/" + ability->Object().name);
        }
    }
    // The reverse of the loop above: an ability in the folder that no tower carries fails here.
    // The comparison uses object names, so an ability must be named like its file.
    for (const std::string& path : Content::List("units/abilities")) CHECK_MESSAGE(carried.contains(path), path);
}

TEST_CASE("abilities come once, by level, at the first placement of a bought tower") {
    Range range(6);
    UnitBase& tower = range.Buy("Turret");
    PlacableItem& piece = *tower.UnitCommon->PlacableItem;
    Cell& cell = *range.Tower("Merchant").UnitCommon->PlacableItem->MyCell;
    piece.IsPurchased = false;
    piece.OnPlaceOnCell(cell);
    CHECK(AbilityCount(tower) == 0);
    piece.IsPurchased = true;
    // The second placement must leave the count at 2: moving a bought tower to a cell again may
    // not teach it the same abilities once more.
    for (int i = 0; i < 2; ++i) {
        piece.OnPlaceOnCell(cell);
        CHECK(AbilityCount(tower) == 2);
    }
}

TEST_CASE("a tower that the player drags from the shop has its abilities in its first wave") {
    TestBattle battle;
    // The saved record of each equipped unit is replaced before the shop opens. Whichever of them
    // the player then drags out, the same five abilities are expected of it.
    for (const UnitData* kind : UnitDataManager::Instance()->GetEquipedUnitDataList())
        NakamaManager::GetData<CloudUnitData>().CloudUnitDataConfigList[kind->ConfigId] = {20, true};
    REQUIRE(battle.RunUntil(GameState::Shop));
    AutoPlayer player;
    player.PlayBattle();
    REQUIRE(battle.RunUntil(GameState::Gameplay));
    const auto units = GridManager::Instance()->Pieces(BlockType::Unit);
    // Without this, a player who placed nothing would pass, since the loop below would have
    // nothing to check.
    REQUIRE_FALSE(units.empty());
    for (const PlacableItem* unit : units) CHECK(AbilityCount(*unit->Get<UnitBase>()) == 5);
}

TEST_CASE("descriptions are filled, coloured, and made from field names") {
    Range range;
    auto& ability = range.Teach(range.Tower("Turret"), R"("Ability_BurnOnHit": {"BurnDuration": 2.54, "BurnChance": 7,
        "TranslatedString": "#red{0}#end s, {1}", "TranslationKey": "Ability.Nobody"})");
    CHECK(ability.GetFormattedDescription() == "<color=#FF413E>2.5</color> s, 0");
    // The colour is not closed by an #end, so its tag stays open, and a placeholder beyond the
    // values that the ability has is left as it was written.
    ability.TranslatedString = "#pink{2}";
    CHECK(ability.GetFormattedDescription() == "<color=#FF66F7>{2}");
    // Field names are found whatever their case, and a repeated name shares one placeholder and
    // one value. UnlockLevel stays a plain word, although it is a member of abilities as well.
    const auto [text, values] = ability.ConvertOldDescriptionToFormatString("burnchance% at UnlockLevel, BURNCHANCE");
    CHECK(text == "{0}% at UnlockLevel, {0}");
    CHECK(values == std::vector<std::string>{"7"});
}

TEST_CASE("bonus hits go to those they are meant for, and never to the dead") {
    struct Case {
        std::string ability;
        std::vector<float> shots;  // on the plain, the stunned, the frozen, the burning, the weakened, a stunned boss
    };
    // The numbers are the bonus hit alone, in the tower's damage after one merge. A multiplier of
    // 4 gives 3 for the stunned and for the landmine's boss, but the full 4 for the frozen, so the
    // abilities don't share one formula. Where 50 grows by 50 on a merge, the result is 100
    // percent, hence 1.
    const Case cases[] = {
        {R"("Ability_BossDamageModifier": {"BossDamageMultiplier": 0.5})", {0, 0, 0, 0, 0, 0.5f}},
        {R"("Ability_InverterBossDamage": {})", {0, 0, 0, 0, 0, 2}},
        {R"("Ability_LandmineBossDamage": {"Multiplier": 4})", {0, 0, 0, 0, 0, 3}},
        {R"("Ability_ExtraDamageToStunnedEnemy": {"damageMultiplier": 4})", {0, 3, 0, 0, 0, 0}},
        {R"("Ability_FrozenEnemyDamageBonus": {"damageMultiplier": 4})", {0, 0, 4, 0, 0, 0}},
        {R"("Ability_FrozenAndStunnedEnemyDamageModifier": {"damageMultiplier": 50, "increaseOnMerge": 50})",
         {0, 1, 1, 0, 0, 1}},
        {R"("Ability_RockExtraDamage": {"ExtraDamagePercentage": 200})", {0, 2, 2, 2, 0, 2}},
        {R"("Ability_TomatoDamage": {})", {0, 0, 0, 0, 1, 0}},
        {R"("Ability_EnergyStorageDamageAdd": {"AddDamagerValue": 2})", {2, 2, 2, 2, 2, 2}},
    };
    Range range;
    std::vector<Dummy*> enemies;
    // All six stand in one place, with health enough to outlast the cases. They then get their
    // states in the order of the shots above, the weakened one by halving its current damage. The
    // boss is stunned too, so abilities for the stunned reach him as well.
    for (int i = 0; i < 6; ++i) enemies.push_back(&range.Stand({0, 7}, 1e5f, i == 5 ? "Boss1" : "Melee"));
    (*enemies[1])->Stun(9);
    (*enemies[2])->Freeze(9);
    (*enemies[3])->Status.SetBurnCount(1);
    (*enemies[4])->AttackSystem->CurrentDamage /= 2;
    (*enemies[5])->Status.AddStatus(StatusEffects::Stunned);
    Dummy& dead = range.Stand({0, 7});
    dead->HittableTarget->Die();
    for (const auto& [ability, shots] : cases) {
        CAPTURE(ability);
        // Each case gets a new tower, because a taught ability would otherwise add its hits to
        // those of the next case. The enemies are shared, which is why their hits are cleared
        // before each event.
        UnitBase& tower = range.Buy("Turret");
        range.Teach(tower, ability);
        range.Merge(tower);
        for (size_t i = 0; i < enemies.size(); ++i) {
            enemies[i]->hits.clear();
            TellHit(tower, *enemies[i]);
            CHECK(enemies[i]->Damage() == Approx(shots[i] * tower.Damage()));
        }
        TellHit(tower, dead);
        CHECK(dead.hits.empty());
    }
}

TEST_CASE("an ability hears of the first whom a blast hits, and of no other") {
    struct Case {
        std::string tower, ability, enemy;
        float damage;  // in that of the tower
    };
    for (const auto& [name, ability, kind, damage] :
         {Case{"RottenTomato", R"("Ability_BossDamageModifier": {"BossDamageMultiplier": 0.5})", "Boss1", 1.5f},
          Case{"Bomb", R"("Ability_FrozenEnemyDamageBonus": {"damageMultiplier": 2})", "Melee", 3},
          Case{"Bomb", R"("Ability_EnergyStorageDamageAdd": {"AddDamagerValue": 2})", "Melee", 3}}) {
        CAPTURE(ability);
        Range range;
        UnitBase& tower = range.Tower(name);
        range.Teach(tower, ability);
        Dummy* enemies[]{&range.Stand({0, 8}, 1e6f, kind), &range.Stand({0.5f, 8}, 1e6f, kind)};
        // Both are frozen, so both would qualify for the bonus against frozen enemies. That only
        // one gets it is then due to the rule of the first hit, and not to their state.
        for (Dummy* enemy : enemies) (*enemy)->Freeze(1e6f);
        range.Fire(tower, 3.5f);
        // Which of the two the blast reaches first is left open, so they are ordered by damage.
        // The lower has the plain hit of 1; the higher has the bonus on top, such as 1 + 0.5 for
        // the boss or 1 + 2 for the frozen.
        std::ranges::sort(enemies, {}, &Dummy::Damage);
        CHECK(enemies[0]->Damage() == Approx(tower.Damage()));
        CHECK(enemies[1]->Damage() == Approx(damage * tower.Damage()));
    }
}

TEST_CASE("what grows with merges follows from the level: merged, promoted by a card, or bought so") {
    Range range;
    Dummy& enemy = range.Stand({0, 7});
    enemy->Freeze(1e6f);
    const auto learn = [&](UnitBase& tower) {
        range.Teach(tower, R"("Ability_CriticalChance": {"CriticalChance": 5, "IncreasePerLevel": 2,
            "CritChanceKey": "skills/stats/CriticalChance"})");
        range.Teach(tower, R"("Ability_FrozenAndStunnedEnemyDamageModifier": {"damageMultiplier": 50,
            "increaseOnMerge": 10})");
        range.Teach(tower, R"("Ability_NeighborStatBoost": {"statKey": "skills/stats/Damage", "baseIncrease": 20,
            "perMergeIncrease": 10})");
    };
    const auto promote = [](UnitBase& tower) { tower.UnitCommon->MergableItem->LevelUp(); };
    // Way 0 merges and way 1 levels up a tower that already knows the abilities; way 2 teaches
    // them only at level 4. All three must end with the same values, so an ability has to work
    // from the level it finds and not just count the merges it has seen.
    for (const int way : {0, 1, 2}) {
        CAPTURE(way);
        UnitBase &tower = range.Tower("Turret"), &neighbour = range.Tower("Turret", 2, 2);
        const float plain = neighbour.Damage();
        if (way < 2) learn(tower);
        for (int level = 2; level <= 4; ++level) way == 0 ? ProvingGround::Merge(tower) : promote(tower);
        if (way == 2) learn(tower);
        range.Play(1);
        // The steps grow by 2 with each level: 3, 5 and 7 on top of 5 make 20. The other two grow
        // evenly over the three levels gained: 20 + 3 * 10 gives the neighbour 50 percent more,
        // and 50 + 3 * 10 gives a bonus hit of 0.8.
        CHECK(UnitValues::GetCriticalChance(tower.UnitCommon) == Approx(5 + 3 + 5 + 7));
        CHECK(neighbour.Damage() == Approx(1.5f * plain));
        enemy.hits.clear();
        TellHit(tower, enemy);
        CHECK(enemy.Damage() == Approx(0.8f * tower.Damage()));
        // Both towers leave before the next way starts, and the time played lets the neighbour's
        // boost end. A boost left over would spoil the plain damage that is read at the start.
        range.Sell(tower);
        range.Sell(neighbour);
        range.Play(1);
    }
}

TEST_CASE("a hit may burn, mark, slow or stun, by a chance that grows with merges") {
    struct Case {
        std::string ability;
        float lucky, unlucky;  // draws at merge level 3
        bool (*hasWorked)(const EnemyEntity& enemy);
    };
    // Two merges bring the tower to level 3. The chance to explode is then 10 + 2 * 20 = 50
    // percent, so a draw of 0.49 works and one of 0.52 doesn't. The stun doesn't grow and turns at
    // its 30 percent. The slowdown has no unlucky draw, which the -1 says.
    const Case cases[] = {
        {R"("Ability_BurnOnHit": {"BurnChance": 9.5, "IncreasePerMergeLevel": 5})", 0.2f, 0.22f,
         [](const EnemyEntity& enemy) { return enemy.IsBurning(); }},
        {R"("Ability_ExplodeOnFireDeath": {"ExplodeChance": 10, "IncreasePerLevel": 20})", 0.49f, 0.52f,
         [](const EnemyEntity& enemy) { return enemy.IsExplodeOnDeathAvailable; }},
        {R"("Ability_BoomerangStun": {"Chance": 30, "Duration": 2, "stunKey": "units/keys/StunChance"})", 0.29f, 0.31f,
         [](const EnemyEntity& enemy) { return enemy.HasStatus(StatusEffects::Stunned); }},
        {R"("Ability_TomatoSlow": {})", 0, -1,
         [](const EnemyEntity& enemy) { return enemy.Status.SpeedMultiplier() == Approx(0.8f); }},
    };
    Range range;
    for (const auto& [ability, lucky, unlucky, hasWorked] : cases) {
        CAPTURE(ability);
        UnitBase& tower = range.Buy("Turret");
        range.Teach(tower, ability);
        range.Merge(tower);
        range.Merge(tower);
        Dummy& enemy = range.Stand({0, 7});
        // The unlucky draw comes first because both use the same enemy: a status given by the
        // lucky one could still be there and make the unlucky one look as if it had worked.
        for (const float draw : {unlucky, lucky}) {
            if (draw < 0) continue;
            Random::Script({draw});
            TellHit(tower, enemy);
            CHECK(hasWorked(*enemy) == (draw == lucky));
        }
    }
}

TEST_CASE("an explosion that a hit sets off waits for the next pass, and sets off no other") {
    Range range;
    UnitBase& tower = range.Tower("Bomb");
    range.Teach(tower, R"("Ability_ExplodeOnHit": {"ExplodeChance": 100})");
    Dummy& enemy = range.Stand({0, 7});
    // Time goes on in small steps up to the first hit, so that the moment before the explosion can
    // be seen: one hit and no more. If the explosion came within the same pass, the count would
    // already be 2.
    range.Fill(tower);
    while (enemy.hits.empty()) range.Play(0.02f);
    CHECK(enemy.hits.size() == 1);
    range.Play(1);
    // Even at a chance of 100 the explosion's own hit sets off no further one; otherwise the count
    // would keep rising during this second.
    CHECK(enemy.hits.size() == 2);
    CHECK(enemy.hits.back().knockBack == 2);
}

TEST_CASE("hits in a row stun across shots, but not across one shot's enemies") {
    Range range;
    UnitBase& tower = range.Tower("Turret");
    range.Teach(tower, R"("Ability_ConsecutiveShotStun": {"RequiredConsecutiveHit": 3, "StunDuration": 1})");
    range.Teach(tower, R"("Ability_IncreaseStunDuration": {"increasePercentage": 100})");
    Dummy &a = range.Stand({0, 7}), &b = range.Stand({2, 7});
    // The shoot event comes before the hits, as it is what tells the ability that a new shot
    // begins. Hits told without another such event belong to the same shot.
    const auto shoot = [&](std::initializer_list<Dummy*> hit) {
        tower.UnitCommon->OnShootEvent.Raise(nullptr);
        for (const Dummy* enemy : hit) TellHit(tower, *enemy);
    };
    shoot({&a});
    shoot({&a, &b});
    shoot({&a});
    shoot({&b});
    // Four shots have brought five hits by now, and still nobody is held although only three are
    // required. A plain count of hits would have stunned someone already.
    CHECK_FALSE((a->IsHeld() || b->IsHeld()));
    shoot({&a});
    // The stun of 1 second is doubled by the 100 percent of the second ability. It must therefore
    // still hold at 1.9 seconds and be over at 2.1.
    range.Play(1.9f);
    CHECK(a->IsHeld());
    range.Play(0.2f);
    CHECK_FALSE(a->IsHeld());
}

TEST_CASE("ice bursts into shards that fly through a whole row") {
    // The closing brace is missing on purpose, so that each case can add a field of its own before
    // it ends the object.
    const std::string shards = R"({"iceShatterBulletKey": "units/keys/IceShard", "shatterIcePieceCount": 4)";
    struct Case {
        std::string ability;
        float health, shard;  // in the tower's damage
    };
    // The instant kill works even at 100 times the tower's damage. The other ability needs a
    // death: a health of 1 is within reach of the tower's damage, while 1.1 is not, so there the
    // enemy lives and no shard flies. A shard of 0 stands for both.
    for (const auto& [ability, health, shard] :
         {Case{R"("Ability_InstantKillFrozenEnemy": )" + shards + "}", 100, 5},
          Case{R"("Ability_IceShatterOnFrozenEnemyDeath": )" + shards + R"(, "damageIncreasePercent": 50})", 1, 1.5f},
          Case{R"("Ability_IceShatterOnFrozenEnemyDeath": )" + shards + "}", 1.1f, 0}}) {
        CAPTURE(ability);
        Range range;
        UnitBase& tower = range.Tower("Turret");
        range.Teach(tower, ability);
        Dummy& frozen = range.Stand({0, 7}, health * tower.Damage());
        Dummy &near = range.Stand({2, 7}), &far = range.Stand({4, 7}), &aside = range.Stand({-2, 9});
        frozen->Freeze(5);
        TellHit(tower, frozen);
        range.Play(0.6f);
        CHECK(frozen->IsDead == (shard > 0));
        CHECK(near.Damage() == Approx(shard * tower.Damage()));
        // Near and far stand in one line with the frozen enemy. Equal damage on both shows that
        // the shard isn't used up by the first one it meets.
        CHECK(far.Damage() == near.Damage());
        CHECK(aside.hits.empty());
    }
}

TEST_CASE("the freeze tower's own abilities: brittle while frozen, shards at the thaw") {
    Range range;
    UnitBase& tower = range.Tower("Freeze");
    range.Teach(tower, R"("Ability_IceShatter": {"ChanceValue": 100, "Damage": 7})");
    Dummy &enemy = range.Stand({0, 7}), &bystander = range.Stand({3, 7.05f});
    range.Fire(tower, 3);
    // The damage of these shards is a fixed 7 and doesn't depend on the tower's damage, unlike
    // that of the shards in the case above.
    CHECK(bystander.Damage() == Approx(7));

    range.Teach(tower, R"("Ability_FreezeOneShotKill": {"ChanceValue": 100})");
    // Being invulnerable keeps him alive, so the brittle state can be observed: his health drops
    // to 0.1 while he is frozen, and the former value is back exactly after the thaw. Once he can
    // be hurt again, the same shot kills him.
    enemy->HittableTarget->IsInvulnurable = true;
    const float health = enemy->HittableTarget->HealthRemaining();
    range.Fire(tower, 1);
    CHECK(enemy->HittableTarget->HealthRemaining() == Approx(0.1f));
    range.Play(2);
    CHECK(enemy->HittableTarget->HealthRemaining() == health);
    enemy->HittableTarget->IsInvulnurable = false;
    range.Fire(tower, 1);
    CHECK(enemy->IsDead);
}

// The cast is to a reference, so a case that names the wrong tower throws std::bad_cast and
// doesn't read from an object of another type.
template <class T> static T& As(UnitBase& tower) { return dynamic_cast<T&>(tower); }

TEST_CASE("settings reach their own tower, and leave any other alone") {
    struct Case {
        std::string tower, ability;
        float before, after;
        float (*read)(UnitBase& tower);
    };
    // The second number is read after one merge, so growth is in it: a mega bullet's chance of 10
    // + 4 is 14, and a slowdown of 20 + 5 percent leaves a speed of 0.75. The two status effects
    // are held as bits of one number, 16 + 1 = 17. A chance of 101 can't miss.
    const Case cases[] = {
        {"Turret", R"("Ability_BulletSpeed": {"speedIncreasePercentage": 50})", 2, 3,
         [](UnitBase& tower) { return As<ShooterUnit>(tower).Shooters()[0]->GetBulletSpeed(2); }},
        {"BurstShooter", R"("Ability_IncreaseKnockBack": {"increasePercentage": 50})", 2, 3,
         [](UnitBase& tower) { return As<ShooterUnit>(tower).Shooters()[0]->GetKnockBack(2); }},
        {"MultiShooter", R"("Ability_MegaBulletChance": {"Chance": 10, "IncreasePerMerge": 4})", 0, 14,
         [](UnitBase& tower) { return As<UnitEntityMultiShoot>(tower).MegaBulletChance; }},
        {"MultiShooter", R"("Ability_MegaBulletDamage": {"DamagePercent": 50})", 0, 1.5f,
         [](UnitBase& tower) {
             const auto& shooter = As<UnitEntityMultiShoot>(tower);
             // Without a mega bullet there is nothing to compare, so 0 stands for that. Otherwise
             // the damage is divided by the tower's, which the merge has changed as well.
             return shooter.HasMegaBullet ? shooter.MegaBulletDamage / tower.Damage() : 0;
         }},
        {"WoodLogger", R"("Ability_LargeWoodLog": {"Chance": 20, "IncreasePerMerge": 5})", 0, 0.29f,
         [](UnitBase& tower) { return As<UnitEntityWoodLogger>(tower).ScaleChance; }},
        {"Poison", R"("Ability_PoisonAreaSlowdown": {"SpeedReducePercent": 20, "IncreasePerMergeLevel": 5})", 1, 0.75f,
         [](UnitBase& tower) { return As<UnitEntityPoison>(tower).MoveSpeedMultiplier; }},
        {"Poison", R"("Ability_PoisonDirectHitDamage": {"DirectHitDamagePercentage": 150})", 100, 150,
         [](UnitBase& tower) { return As<UnitEntityPoison>(tower).Clouds.DirectHitDamagePercent; }},
        {"Poison", R"("Ability_ScaleUpPoisonArea": {"scaleUpChance": 101})", 0, 1,
         [](UnitBase& tower) -> float { return As<UnitEntityPoison>(tower).Clouds.IsScaleUpAvailable(); }},
        {"Electric", R"("Ability_SpreadBurn": {})", 0, 1,
         [](UnitBase& tower) -> float { return As<UnitEntityElectric>(tower).CanSpreadBurn; }},
        {"Electric", R"("Ability_SpreadFreeze": {})", 0, 1,
         [](UnitBase& tower) -> float { return As<UnitEntityElectric>(tower).CanSpreadFreeze; }},
        {"Rebounder", R"("Ability_RebounderBladeCount": {"BladeCount": 5})", 2, 5,
         [](UnitBase& tower) { return static_cast<float>(As<UnitEntityRebounder>(tower).bladeCount); }},
        {"Inverter", R"("Ability_InvertDurationIncrease": {"DurationIncrease": 2})", 5, 7,
         [](UnitBase& tower) { return As<UnitEntityInverter>(tower).InvertDuration; }},
        {"Inverter", R"("Ability_InverterIgnoreTarget": {})", 0, 1,
         [](UnitBase&) -> float { return EnemyManager::Instance()->IgnoreInvertedEnemyFromTarget; }},
        {"BlackHole", R"("Ability_StatusExtraDamage": {"StatusEffects": ["Stunned", "Burning"]})", 0, 17,
         [](UnitBase& tower) { return static_cast<float>(As<UnitEntityBlackHole>(tower).StatusEffects); }},
        {"Landmine", R"("Ability_LandmineRadius": {"RadiusInc": 50})", 1, 1.5f,
         [](UnitBase& tower) { return As<UnitEntityLandmine>(tower).BlastRadius; }},
        {"Landmine", R"("Ability_LandmineStun": {"StunChance": 50})", 0, 50,
         [](UnitBase& tower) { return As<UnitEntityLandmine>(tower).StunChance; }},
        {"Detonator", R"("Ability_ShatterFrozenEnemies": {})", 0, 1,
         [](UnitBase& tower) -> float { return As<UnitEntityDetonator>(tower).ShatterFrozenEnemies; }},
        {"Kunai", R"("Ability_CriticalChance": {"CriticalChance": 5, "IncreasePerLevel": 2,
            "CritChanceKey": "skills/stats/CriticalChance"})",
         0, 8, [](UnitBase& tower) { return UnitValues::GetCriticalChance(tower.UnitCommon); }},
        {"AircraftFactory", R"("Ability_AircraftCriticalDamageAdd": {})", 20, 30,
         [](UnitBase& tower) { return UnitValues::GetCriticalDamage(tower.UnitCommon); }},
    };
    Range range;
    for (const auto& [name, ability, before, after, read] : cases) {
        CAPTURE(ability);
        // Teaching alone is not enough for this test: the merge and the shot give abilities that
        // act on those events their turn too.
        const auto teach = [&](UnitBase& tower) {
            range.Teach(tower, ability);
            range.Merge(tower);
            tower.UnitCommon->OnShootEvent.Raise(nullptr);
        };
        // A boomerang learns the ability first, and the right tower must still read its old value
        // afterwards. This catches a setting that spreads beyond its owner, and an ability that
        // can't bear to sit on a tower of another type.
        teach(range.Buy("Boomerang"));
        UnitBase& tower = range.Buy(name);
        CHECK(read(tower) == Approx(before));
        teach(tower);
        CHECK(read(tower) == Approx(after));
    }
}

TEST_CASE("some shots are larger, and only that one") {
    Range range;
    range.Stand({0, 7});
    UnitBase &bomb = range.Tower("Bomb"), &boomerang = range.Tower("Boomerang", 1, 1);
    range.Teach(bomb, R"("Ability_IncreaseDamageRadius": {"damageRadiusIncreasePercentage": 100})");
    // The second round shows that the enlargement doesn't pile up: it must start from the usual
    // radius again and give the same 2 * 1.12. The time played in between lets the first bomb go,
    // so that the one found at index 0 is the new one.
    for (int i = 0; i < 2; ++i) {
        range.Fill(bomb);
        CHECK(range.Out<Bomb>().at(0)->hitbox->Collider->GetCollisionRadius() == Approx(2 * 1.12f));
        range.Play(3.2f);
    }
    range.Teach(boomerang, R"("Ability_LargeBoomerang": {"Chance": 101, "SizePercentage": 50})");
    range.Fill(boomerang);
    CHECK(range.Out<PathBullet>().at(0)->Object().scale.x == Approx(1.5f));

    UnitBase& katana = range.Tower("Katana", 1, 2);
    range.Teach(katana, R"("Ability_Katana_LargeSlash": {"Chance": 101, "SizePercentage": 50})");
    range.Fill(katana);
    CHECK(range.Out<RPGBullet>().at(0)->Object().scale.x == Approx(1.5f));
}

TEST_CASE("what neighbours give ends when they leave, but glue remembers the fire") {
    Range range;
    // The fire tower stands in the middle, with the logger and the glue on either side and the
    // blades next to it in the other direction. Selling it later takes away the source of all that
    // is checked here.
    UnitBase &fire = range.Tower("Molotov", 2, 2), &log = range.Tower("WoodLogger", 1, 2);
    UnitBase& glue = range.Tower("Glue", 3, 2);
    auto& blades = range.Tower<UnitEntityRebounder>("Rebounder", 2, 1);
    const float plain = blades.Damage();
    blades.AddTailInDirection(Direction::Left);
    // The blades are put on the cell where they already stand, because their new tail has to be
    // taken into account by a placement. The single connection checked below depends on it.
    blades.UnitCommon->PlacableItem->OnPlaceOnCell(*GridManager::Instance()->At(2, 1));
    range.Teach(fire, R"("Ability_NeighborStatBoost": {"statKey": "skills/stats/Damage", "baseIncrease": 50})");
    range.Teach(fire, R"("Ability_RebounderSpeedIncrease": {})");
    range.Teach(log, R"("Ability_BurnWoodFromNeighborMolotov": {"Chance": 100, "BurnDamageMultiplier": 2,
        "MolotovKey": "units/keys/Molotov"})");
    range.Teach(log, R"("Ability_CritWhileBurning": {"BurningCritChance": 200})");
    range.Teach(glue, R"("Ability_GlueBurn": {"BurnChance": 102, "fireTowerKey": "units/keys/Molotov"})");
    range.Play(1);
    CHECK(blades.Damage() == Approx(1.5f * plain));
    const UnitDPS& readout = *blades.UnitCommon->UnitDPS;
    CHECK(readout.currentDps() > 0);
    CHECK(readout.currentDps() == Approx(readout.GetDpsByMergeLevel(1)));
    CHECK(blades.RotationSpeedIncreasePercent == 100);
    CHECK(blades.UnitCommon->NeighborConnectionSystem->ConnectionCount == 1);
    Dummy& enemy = range.Stand({log.WorldPosition().x, 7});
    range.Fire(log, 5);
    // The log catches fire for a factor of 2, and a burning log is sure to hit critically at a
    // chance of 200, for another 1.2. Once the fire tower is sold both factors go, and the same
    // log deals its plain damage.
    CHECK(enemy.Damage() == Approx(2 * 1.2f * log.Damage()));
    range.Fire(glue, 1.5f);
    CHECK(enemy->IsBurning());

    range.Sell(fire);
    range.Play(6);
    CHECK(blades.Damage() == Approx(plain));
    CHECK(blades.RotationSpeedIncreasePercent == 0);
    enemy.hits.clear();
    range.Fire(log, 5);
    CHECK(enemy.Damage() == Approx(log.Damage()));
    range.Fire(glue, 1.5f);
    // The glue is the exception: it was next to the fire once, and goes on burning enemies after
    // the sale.
    CHECK(enemy->IsBurning());
}

TEST_CASE("a durian catches fire, and then either explodes or splits") {
    for (const bool explodes : {false, true}) {
        Range range;
        UnitBase& tower = range.Tower("Durian");
        range.Teach(tower, R"("Ability_BurnDurian": {"BurnChance": 100, "IncreasePerMergeLevel": 3})");
        range.Teach(tower, R"("Ability_SplitDurian": {})");
        // The chance of 100 or 0 decides which way the durian goes, since it knows how to split in
        // both rounds.
        range.Teach(tower, Text(R"("AbilityExplodeDurian": {"ExplodeChance": )", explodes ? 100 : 0, "}"));
        range.Fill(tower);
        Durian& whole = *range.Out<Durian>().at(0);
        Dummy& burning = range.Stand({0, 7});
        burning->Status.SetBurnCount(1);
        // The durian itself is passed as the hitter, as it is the one to catch fire. The hit is
        // told twice to show that a second one brings no second explosion and no further halves.
        TellHit(tower, burning, &whole);
        TellHit(tower, burning, &whole);
        while (whole.Object().FindChild("Body")->IsActive()) range.Play(0.02f);

        CHECK(range.Out<ExplodeAreaEntity>().size() == (explodes ? 1 : 0));
        // The whole durian is still counted although its body is hidden: alone after an explosion,
        // and with its two halves after a split. Those halves are alight and deal 1.5 times the
        // tower's damage.
        CHECK(range.Out<Durian>().size() == (explodes ? 1 : 3));
        for (const Durian* half : range.Out<Durian>())
            if (half != &whole) CHECK((half->IsBurning() && half->Damage == Approx(1.5f * tower.Damage())));
        range.Play(8);
        CHECK(range.Out<Durian>().empty());
    }
}

TEST_CASE("a change of heart ends with a hit, and a plane with a mine") {
    Range range;
    Dummy& enemy = range.Stand({0, 7});
    UnitBase& inverter = range.Tower("Inverter");
    range.Teach(inverter, R"("Ability_InverterExtraDamage": {})");
    // An inversion lasts 5 seconds without further abilities, so 6.5 seconds of play take in its
    // end, when the extra hit of twice the tower's damage falls.
    range.Fire(inverter, 6.5f);
    CHECK(enemy.Damage() == Approx(2 * inverter.Damage()));

    UnitBase& factory = range.Tower("AircraftFactory", 1, 1);
    range.Teach(factory, R"("template": "units/abilities/PartingGift")");
    range.Fire(factory, 6.5f);
    REQUIRE(range.Out<Landmine>().size() == 1);
    CHECK(range.Out<Landmine>()[0]->UnitCommon == factory.UnitCommon);
}

TEST_CASE("cards that widen bombs and mines widen tomatoes and a plane's mine, too") {
    Range range;
    for (const char* kind : {"units/data/Bomb", "units/data/Landmine"}) {
        const int id = Content::Get<UnitData>(kind)->ConfigId;
        // The cards are recorded for the bomb and the landmine alone. The towers tried below are
        // others, whose shots have to look up these cards; 100 percent more makes a scale of 2.
        SkillSystemManager::Instance().RecordSkillSelected(SkillSelectionInfo{
            .HeroId = id, .SkillId = SkillNumbers::WiderRange, .SkillDataId = id, .TotalAddValue = 100});
    }
    range.Stand({0, 7});
    range.Fire(range.Tower("RottenTomato"), 1.7f);
    CHECK(range.Out<TomatoBomb>().at(0)->Object().scale.x == Approx(2));

    UnitBase& factory = range.Tower("AircraftFactory", 1, 1);
    range.Teach(factory, R"("template": "units/abilities/PartingGift")");
    range.Fire(factory, 7.5f);
    CHECK(range.Out<Landmine>().at(0)->Object().scale.x == Approx(2));
}

TEST_CASE("a rocket leaves the ground burning from its marker's level on") {
    // The two levels lie on either side of the point where the burning ground unlocks. Each gets a
    // range of its own, because the level is given when the range is made.
    for (const int level : {14, 15}) {
        Range range(level);
        range.Stand({0, 7});
        range.Fire(range.Tower("EnergyStorageTurret"), 3.5f);
        CHECK(range.Out<TickingArea>().size() == (level == 15 ? 1 : 0));
    }
}
