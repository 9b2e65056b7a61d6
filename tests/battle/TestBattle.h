#pragma once
#include "app/Game.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "trial/Rehearsal.h"
#include <doctest/doctest.h>

// The game as it is shipped, whatever another test made of it.
inline void OpenShippedGame() {
    static const bool isRegistered = (RegisterGame(), true);
    (void)isRegistered;
    OpenContent();
    ConfigManager::LoadAll();
}

// A battle of the real game, without a display. Its time moves only when a test says so.
struct TestBattle {
    explicit TestBattle(int chapter = 1, int stage = 0, uint64_t seed = 1) {
        OpenShippedGame();
        OpenBattle(world, chapter, stage, seed);
    }

    // Answers whether it came to that.
    template <class Condition> bool RunUntil(Condition hasCome, float seconds = 60) {
        for (const double end = Time::Real() + seconds; !hasCome(); world.Frame(0.02f))
            if (Time::Real() > end) return false;
        return true;
    }
    bool RunUntil(GameState state) {
        return RunUntil([state] { return GameManager::IsInState(state); });
    }
    void Fight() {
        REQUIRE(RunUntil(GameState::Shop));
        GameManager::Instance()->OnShopHide();
    }
    void KillAll() {  // and no card or chest comes of it
        SkillTimerManager::Instance()->SetEnabled(false);
        SuperChestManager::Instance().StopDropping();
        const auto enemies = EnemyManager::Instance()->AliveEnemyList;
        for (EnemyEntity& enemy : Living(enemies)) enemy.OnDeath();
    }
    void ClearWave() {  // nobody who comes lives for long
        Fight();
        REQUIRE(RunUntil([this] {
            KillAll();
            return !GameManager::IsInState(GameState::Gameplay);
        }));
    }

    Log::Capture log;
    World world;
};
