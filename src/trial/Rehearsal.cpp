/*
 * Opens a battle in code and lets an AutoPlayer fight it to sum up how the stage went. OpenBattle
 * prepares save, progress and scene, and PlayStage then takes turns between a frame of the world
 * and a look of FieldWatch until the player is done or time runs out. The result is put together
 * from the managers and the watch while the world still exists.
 */
#include "trial/Rehearsal.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/shop/InGameShopLogic.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDataManager.h"
#include "save/documents/CloudUnitData.h"
#include "scene/Scenes.h"
#include "store/Preferences.h"
#include "toolkit/GlobalLoader.h"
#include "trial/AutoPlayer.h"
#include "units/PlacableItem.h"
#include "units/data/UnitData.h"

constexpr float FrameSeconds = 1.f / 60, LongestBattle = 1800;

void OpenBattle(World& world, int chapter, int stage, uint64_t seed, int towerLevel) {
    // Seeded before anything is loaded, so that all that draws from Random repeats with the same
    // seed.
    Random::Seed(seed);
    CloudDataManager::StartUnsaved();
    GlobalLoader::LoadGlobalPrefab();
    // The levels go into the save documents, so this has to come after StartUnsaved.
    for (const UnitData& kind : Living(UnitDataManager::Instance()->GetAllUnitDataList()))
        NakamaManager::GetData<CloudUnitData>().CloudUnitDataConfigList[kind.ConfigId].Level = towerLevel;
    LevelProgressManager::Instance()->DebugSet(chapter, stage);
    // A run left from before must not be taken up in place of the chosen stage.
    SavedRun::Delete();
    Scenes::Load("Battle");
    // Lets the scene arrive before the caller reaches for what is in it.
    world.Frame(FrameSeconds);
}

static Rehearsal::Board CountPieces() {
    const GridManager& board = *GridManager::Instance();
    const auto count = [&board](BlockType type) { return static_cast<int>(board.Pieces(type).size()); };
    return {count(BlockType::Unit), count(BlockType::Bouncer), board.BallCount};
}

// What stands on the board and how the enemies use the field, looked at once a frame.
struct FieldWatch {
    void Look() {
        // Shopping counts neither for the time nor for the way.
        if (!GameManager::IsInState(GameState::Gameplay)) return;
        seconds += FrameSeconds;
        const EnemyManager& enemies = *EnemyManager::Instance();
        // There is one entry for each wave so far: at index 2 with two entries, this wave still
        // lacks its own. It is added once the first enemy is there, when the shopping is over.
        const bool isNewWave = std::ssize(boards) == WaveManager::Instance()->CurrentWaveIndex;
        if (isNewWave && !enemies.AliveEnemyList.empty()) boards.push_back(CountPieces());
        const float top = enemies.SpawnPosition->WorldPosition().y, bottom = enemies.TargetPosition->WorldPosition().y;
        for (const EnemyEntity& enemy : Living(enemies.AliveEnemyList)) {
            // 0 where enemies appear and 1 at their target: with the top at 10 and the bottom at
            // -10, an enemy at 5 adds 0.25. Each enemy adds its share in each frame, so those that
            // live long weigh more.
            way += (top - enemy.WorldPosition().y) / (top - bottom);
            ++seen;
        }
    }
    std::vector<Rehearsal::Board> boards;
    float seconds = 0;
    double way = 0;
    int seen = 0;
};

Rehearsal PlayStage(int chapter, int stage, uint64_t seed, int mostPurchases, int towerLevel) {
    const Log::Capture quiet;
    World world;
    Preferences::DeleteAll();
    OpenBattle(world, chapter, stage, seed, towerLevel);
    AutoPlayer player(mostPurchases);
    const Routine play = player.PlayBattle();
    FieldWatch field;
    // The clock is compared with the limit as it stands, and later reported as the length of the
    // battle, so it has to begin with the world.
    while (play.IsRunning() && Time::Real() < LongestBattle) {
        world.Frame(FrameSeconds);
        field.Look();
    }

    const WaveManager& waves = *WaveManager::Instance();
    const WallManager& wall = *WallManager::Instance();
    const bool isWon = GameManager::Instance()->IsWin;
    // The index counts from 0, so a battle lost at index 4 has 4 waves cleared. The lost wave was
    // fought too, so the time for a wave is then divided by 5, and a loss in the first wave never
    // divides by 0.
    const int wavesCleared = isWon ? waves.TotalWaveCount() : waves.CurrentWaveIndex;
    // A player who is still busy here has run into the time limit. If no enemy was ever seen, the
    // way is 0, as the sum is divided by at least 1.
    return {.boards = field.boards,
            .isWon = isWon,
            .isStuck = play.IsRunning(),
            .wavesCleared = wavesCleared,
            .waveCount = waves.TotalWaveCount(),
            .wallLeft = wall.CurrentHealth() / wall.MaxHealth(),
            .seconds = static_cast<float>(Time::Real()),
            .waveSeconds = field.seconds / static_cast<float>(isWon ? wavesCleared : wavesCleared + 1),
            .way = static_cast<float>(field.way / std::max(1, field.seen))};
}
