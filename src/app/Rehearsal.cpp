#include "app/Rehearsal.h"
#include "app/AutoPlayer.h"
#include "base/Log.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/LevelProgressManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "save/NakamaManager.h"
#include "scene/Scenes.h"
#include "scene/World.h"
#include "store/Preferences.h"
#include "toolkit/GlobalLoader.h"

constexpr float FrameSeconds = 1.f / 60, LongestBattle = 1800;

void OpenBattle(World& world, int chapter, int stage, uint64_t seed) {
    Random::Seed(seed);
    world.Root().AddChild("Account").Add<NakamaManager>();
    GlobalLoader::LoadGlobalPrefab();
    LevelProgressManager::Instance()->DebugSet(chapter, stage);
    Scenes::Load("Battle");
    world.Frame(FrameSeconds);
}

Rehearsal PlayStage(int chapter, int stage, uint64_t seed, int mostPurchases) {
    const Log::Capture quiet;
    World world;
    Preferences::DeleteAll();
    OpenBattle(world, chapter, stage, seed);
    AutoPlayer player(mostPurchases);
    const Routine play = player.PlayBattle();
    while (play.IsRunning() && Time::Real() < LongestBattle) world.Frame(FrameSeconds);

    const WaveManager& waves = *WaveManager::Instance();
    const WallManager& wall = *WallManager::Instance();
    const bool isWon = GameManager::Instance()->IsWin;
    return {.isWon = isWon, .isStuck = play.IsRunning(), .wavesCleared = isWon ? waves.TotalWaveCount() : waves.CurrentWaveIndex, .waveCount = waves.TotalWaveCount(),
            .wallLeft = wall.CurrentHealth() / wall.MaxHealth(), .seconds = static_cast<float>(Time::Real())};
}
