/*
 * Lets AutoPlayer fight one stage in a world of its own, driven by a plain loop at 60 frames a
 * second, and sums the battle up in figures. FieldWatch gathers its numbers after each frame; the
 * rest is read at the end, mostly from the managers.
 */
#include "app/Rehearsal.h"
#include "app/AutoPlayer.h"
#include "base/Log.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "save/documents/CloudDataManager.h"
#include "scene/Scenes.h"
#include "scene/World.h"
#include "store/Preferences.h"
#include "toolkit/GlobalLoader.h"

constexpr float FrameSeconds = 1.f / 60, LongestBattle = 1800;

void OpenBattle(World& world, int chapter, int stage, uint64_t seed) {
    // Seeded before anything is made that could draw a number. The global prefab comes before
    // DebugSet, which needs a manager to be there, and the saved run goes before the scene loads,
    // so that the stage starts afresh.
    Random::Seed(seed);
    CloudDataManager::StartUnsaved();
    GlobalLoader::LoadGlobalPrefab();
    LevelProgressManager::Instance()->DebugSet(chapter, stage);
    SavedRun::Delete();
    Scenes::Load("Battle");
    world.Frame(FrameSeconds);
}

// How the enemies use the field, looked at once a frame.
struct FieldWatch {
    void Look() {
        if (!GameManager::IsInState(GameState::Gameplay)) return;
        seconds += FrameSeconds;
        const EnemyManager& enemies = *EnemyManager::Instance();
        const float top = enemies.SpawnPosition->WorldPosition().y, bottom = enemies.TargetPosition->WorldPosition().y;
        for (const EnemyEntity& enemy : Living(enemies.AliveEnemyList)) {
            // 0 at the spawn and 1 at the target: on a way from 8 to -2, an enemy at 3 has come 5
            // / 10 = 0.5.
            way += (top - enemy.WorldPosition().y) / (top - bottom);
            ++seen;
        }
    }
    float seconds = 0;
    double way = 0;
    int seen = 0;
};

Rehearsal PlayStage(int chapter, int stage, uint64_t seed, int mostPurchases) {
    const Log::Capture quiet;
    World world;
    Preferences::DeleteAll();
    OpenBattle(world, chapter, stage, seed);
    AutoPlayer player(mostPurchases);
    const Routine play = player.PlayBattle();
    FieldWatch field;
    while (play.IsRunning() && Time::Real() < LongestBattle) {
        world.Frame(FrameSeconds);
        field.Look();
    }

    const WaveManager& waves = *WaveManager::Instance();
    const WallManager& wall = *WallManager::Instance();
    const bool isWon = GameManager::Instance()->IsWin;
    // CurrentWaveIndex counts from 0, so a loss at index 3 means three cleared. The wave time is
    // then shared among four, and a loss in the first wave divides by 1.
    const int wavesCleared = isWon ? waves.TotalWaveCount() : waves.CurrentWaveIndex;
    return {.isWon = isWon,
            .isStuck = play.IsRunning(),
            .wavesCleared = wavesCleared,
            .waveCount = waves.TotalWaveCount(),
            .wallLeft = wall.CurrentHealth() / wall.MaxHealth(),
            .seconds = static_cast<float>(Time::Real()),
            .waveSeconds = field.seconds / static_cast<float>(isWon ? wavesCleared : wavesCleared + 1),
            .way = static_cast<float>(field.way / std::max(1, field.seen))};
}
