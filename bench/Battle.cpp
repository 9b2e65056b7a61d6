// The shipped game without a display: everything that a frame does but drawing.
#include "Cost.h"
#include "app/Game.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/BulletJobHandler.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/HittableTarget.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "trial/Rehearsal.h"

namespace {

// A wave at double speed that is far fuller than any of the campaign. Nobody dies in it, and the wall holds.
class CrowdedBattle : public World {
public:
    // The board has to be drawn before OpenBattle, so that the battle is opened on the replaced
    // layout. Frames then run until the shop opens, where balls are added up to twelve, and again
    // until play begins. Only then are the shield set and the field filled.
    CrowdedBattle() {
        DrawBoard();
        OpenBattle(*this, 1, 0, 1);
        while (!GameManager::IsInState(GameState::Shop)) Frame(FrameSeconds);
        while (GridManager::Instance()->BallCount < Balls) GridManager::Instance()->AddNewBall();
        GameManager::Instance()->OnShopHide();
        while (!GameManager::IsInState(GameState::Gameplay)) Frame(FrameSeconds);
        TimeManager::Instance()->SetDoubleSpeedState(true);
        WallManager::Instance()->ActivateShield(1e6f);

        EnemyManager& enemies = *EnemyManager::Instance();
        enemies.ClearActiveSpawns();
        // The count is asked anew before each spawn, so enemies that are already there count
        // towards the 300.
        while (enemies.AliveEnemyCount() < Enemies)
            enemies.SpawnEnemyPrefab(Ref(Content::Get<TemplateFile>("combat/enemies/Melee")))
                ->Object()
                .SetWorldPosition(AnywhereInTheField());
        // The shots and blasts that Step adds do a damage of 1 each, which is next to nothing
        // against a million of health over the 420 steps of CrowdedFrame.
        for (EnemyEntity& enemy : Living(enemies.AliveEnemyList)) {
            enemy.HittableTarget->SetMaxHealth(1e6f);
            enemy.HittableTarget->SetHealthRemaining(1e6f);
        }
    }

    void Step() {
        // The living shots are counted once, without empty places and dead ones, before a new one
        // is fired. So Shoot may change the list without disturbing the count. With 1480 alive,
        // twenty are fired.
        const auto& shots = BulletJobHandler::GetBulletsList();
        for (auto flying = std::ranges::count_if(shots, [](const RPGBullet* shot) { return shot && shot->isAlive; });
             flying < Shots; ++flying)
            Shoot();
        // At 200 a second, 3.33 blasts are due in a frame of 1/60 s. Three go off and the rest
        // waits in _blastsDue, so about every third frame has a fourth. Rounded down frame by
        // frame it would be 180 a second.
        for (_blastsDue += BlastsASecond * FrameSeconds; _blastsDue >= 1; --_blastsDue)
            StatusPoolManager::GetBombExplosionEntity(nullptr, AnywhereInTheField())->Explode({.damage = 1}, {}, 1);
        Frame(FrameSeconds);
    }

    // There may be more enemies than meant, but towers and balls have to match exactly. Shots
    // aren't asked about, as Step fills them up before each frame.
    bool IsAsFullAsMeant() const {
        const GridManager& board = *GridManager::Instance();
        return GameManager::IsInState(GameState::Gameplay) && EnemyManager::Instance()->AliveEnemyCount() >= Enemies &&
               board.Pieces(BlockType::Unit).size() == Towers && board.AllBalls().size() == Balls;
    }

private:
    // Towers has to be even, as DrawBoard puts two in each row.
    static constexpr int Enemies = 300, Shots = 1500, BlastsASecond = 200, Towers = 40, Balls = 12;
    static constexpr float FrameSeconds = 1.f / 60;

    // In place of the stage's own: the balls run up between two rows of towers.
    static void DrawBoard() {
        // An empty row comes first, then twenty rows of .M.O. and .T.B. in turn, which makes ten
        // towers of each kind, then the row with the pipe. The middle column stays free.
        std::string picture = R"(".....", )";
        for (int row = 0; row < Towers / 2; ++row) picture += row % 2 ? R"(".T.B.", )" : R"(".M.O.", )";
        std::string pieces = R"("E": "layouts/pieces/EntryPipe")";
        for (const auto& [letter, tower, tail] : {std::tuple("T", "Turret", "Right"),
                                                  {"B", "Bomb", "Left"},
                                                  {"M", "MultiShooter", "Right"},
                                                  {"O", "Boomerang", "Left"}}) {
            // Each tail points to the middle column: Right for the towers on the left, Left for
            // those on the right.
            Content::Put(Text(tower, "Design.json"),
                         Text(R"({"CellDesignData": {"ItemInfo": {"Type": "Unit", "CellBlock": "units/)", tower,
                              R"(", "TailDirectionList": [")", tail, R"("]}}})"));
            pieces += Text(", \"", letter, "\": \"", tower, "Design\"");
        }
        // This looks into the config tables, so they have to be loaded before a CrowdedBattle is
        // made.
        const int level = ConfigManager::FindRow<ChapterConfigTable>(1)->ChapterLevelList.front();
        Content::Put(ConfigManager::FindRow<LevelConfigTable>(level)->GridInfo + ".json",
                     Text(R"({"GridData": {"Picture": [)", picture, R"("..E.."], "Pieces": {)", pieces, "}}}"));
    }
    static Vector AnywhereInTheField() { return {Random::Between(-4.2f, 4.2f), Random::Between(7.f, 17.f)}; }
    void Shoot() {
        RPGBullet& shot = *BulletJobHandler::GetBullet(*_shot);
        shot.HitData.damage = 1;
        shot.StartJourney({Random::Between(-4.2f, 4.2f), Random::Between(-8.f, 0.f)}, AnywhereInTheField());
    }

    // Fetched before the constructor's body runs, so the content has to be open by then.
    Ref<UniqueKey> _shot = Content::Get<UniqueKey>("units/keys/TurretBullet");
    float _blastsDue = 0;
};

void OpenShippedGame() {
    OpenContent();
    ConfigManager::LoadAll();
}

}

FrameCost CrowdedFrame() {
    const Log::Capture quiet;
    OpenShippedGame();
    CrowdedBattle battle;
    for (int i = 0; i < 120; ++i) battle.Step();  // until the pools are full and all balls run
    const FrameCost cost = CostOfFrames(300, [&] { battle.Step(); });
    // Asked after the last measured frame: a battle that had thinned out would give too good a
    // figure, so it throws instead.
    if (!battle.IsAsFullAsMeant())
        throw std::runtime_error("the crowded battle has not stayed as full as it is meant to be");
    return cost;
}

// Time and play are each summed over five seeds before the division, so a long stage weighs more
// than a short one. Five stages of 100 s in 2000 ms altogether give 4.
double MillisecondsASecondOfPlay() {
    OpenShippedGame();
    double played = 0;
    const double milliseconds = MillisecondsOnce([&] {
        for (uint64_t seed = 1; seed <= 5; ++seed) played += PlayStage(1, 0, seed).seconds;
    });
    return milliseconds / played;
}
