/*
 * Sets up a battle in which single towers can be measured undisturbed. The constructor puts a bare
 * board in place of the stage's layout, opens the battle, sets the level of all kinds and starts a
 * wave without enemies. Towers and enemies are then added through the game's own managers, which
 * is why most of the methods need no state of this class but need its battle to be running.
 * EndWave and StartWave take turns, as the first ends in the shop that the second closes.
 */
#include "trial/ProvingGround.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Ball.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudUnitData.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "trial/Rehearsal.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

// (7 + 1) / 2 = 4, the middle of columns 1 to 7.
constexpr int ProvingChapter = 1, MiddleColumn = (ProvingGround::Columns + 1) / 2;

ProvingGround::ProvingGround(int unitLevel, uint64_t seed) {
    // The picture has to be in Content before the battle loads its stage.
    DrawBoard();
    OpenBattle(*this, ProvingChapter, 0, seed);
    // Must follow OpenBattle, which starts a fresh save and sets the levels of all towers itself.
    for (const UnitData& kind : Living(UnitDataManager::Instance()->GetAllUnitDataList()))
        NakamaManager::GetData<CloudUnitData>().CloudUnitDataConfigList[kind.ConfigId] = {unitLevel, true};
    // Charge hands this ball to the towers directly, so no ball has to reach them.
    _ball = Root().AddChild("Ball").Add<Ball>();
    WaitForShop();
    SkillTimerManager::Instance()->SetEnabled(false);
    SuperChestManager::Instance().StopDropping();
    StartWave();
}

ProvingGround::~ProvingGround() { Content::Remove(_layout); }

// In place of the stage's own. Its balls run down the middle.
void ProvingGround::DrawBoard() {
    // The ring adds a column on each side: 4 dots, the entry and 4 dots make 9 = Columns + 2. The
    // loop adds Rows + 1 = 7 lines to the first one, which makes 8 = Rows + 2.
    const std::string side(MiddleColumn, '.');
    std::string picture = Text('"', side, 'E', side, '"');
    for (int row = 0; row <= Rows; ++row) picture += Text(", \"", side, '.', side, '"');
    // The first level of the chapter belongs to stage 0, which the constructor opens. Both must
    // mean the same stage, or the battle would show a board of its own.
    const int level = ConfigManager::FindRow<ChapterConfigTable>(ProvingChapter)->ChapterLevelList.front();
    _layout = ConfigManager::FindRow<LevelConfigTable>(level)->GridInfo;
    Content::Put(_layout + ".json",
                 Text(R"({"GridData": {"Pieces": {"E": "layouts/pieces/EntryPipe"}, "Picture": [)", picture, "]}}"));
}

// Towers

UnitBase& ProvingGround::Buy(std::string_view kind) {
    UnitBase& tower =
        Content::Get<UnitData>(Text("units/data/", kind))->UnitPrefab.Make(*GridManager::Instance()->UnitHolder);
    tower.InitializePriceAndDamage(false);
    tower.UnitCommon->PlacableItem->OnPurchase();
    return tower;
}

UnitBase& ProvingGround::Buy(std::string_view kind, int row, int column) {
    UnitBase& tower = Buy(kind);
    // Row and column must name a cell of the board, as the result isn't tested.
    Cell& cell = *GridManager::Instance()->At(row, column);
    tower.Object().SetWorldPosition(cell.WorldPosition());
    cell.AddPlacalbeItem(*tower.UnitCommon->PlacableItem);
    tower.UnitCommon->PlacableItem->OnPlaceOnCell(cell);
    return tower;
}

std::vector<Ref<UnitBase>> ProvingGround::BuyAllKinds() {
    std::vector<Ref<UnitBase>> towers;
    for (const UnitData& kind : Living(UnitDataManager::Instance()->GetAllUnitDataList())) {
        // Six towers go in a row and the middle column stays free for the balls: places 0 to 5 get
        // columns 1, 2, 3, 5, 6 and 7 of row 1, and place 6 starts row 2. Six rows hold 36 kinds.
        const int place = static_cast<int>(towers.size()), column = 1 + place % (Columns - 1);
        towers.emplace_back(Buy(kind.FileName(), 1 + place / (Columns - 1), column + (column >= MiddleColumn)));
    }
    return towers;
}

void ProvingGround::Merge(UnitBase& tower) {
    const UnitCommon& twin = *Buy(tower.UnitData()->FileName()).UnitCommon;
    // The twin comes at the level of a new tower and is raised to that of its partner before they
    // merge.
    twin.MergableItem->SetLevel(tower.UnitCommon->MergeLevel());
    tower.UnitCommon->MergableItem->Merge(*twin.PlacableItem);
}

void ProvingGround::Sell(UnitBase& tower) {
    Destroy(tower.Object());
    GridManager::Instance()->OnGridUpdate();
}

void ProvingGround::Charge(UnitBase& tower, int passes) {
    for (int i = 0; i < passes; ++i) tower.OnPassthrough(*_ball);
}
// One pass for each point of FillCount. FillTowers in the scripts goes by the fill amount of its
// ball instead.
void ProvingGround::Fill(UnitBase& tower) { Charge(tower, static_cast<int>(tower.FillCount())); }

// Enemies and waves

EnemyEntity& ProvingGround::Send(Vector place, float health, std::string_view kind) {
    EnemyManager& enemies = *EnemyManager::Instance();
    EnemyEntity& enemy = *enemies.TakeFromPool(*Content::Get<UniqueKey>(Text("combat/enemies/keys/", kind)), place);
    enemy.Initialize(enemies.TargetPosition->WorldPosition().y, true);
    // Set after Initialize, so that the wanted health is the one that stays.
    enemy.SetFullHealth(health);
    enemy.Move();
    enemies.RegisterEnemy(&enemy);
    // The wave is told of an enemy that its own plan doesn't have.
    WaveManager::Instance()->OnSpawnExtraEnemy();
    return enemy;
}

EnemyEntity& ProvingGround::Put(Vector place, float health, std::string_view kind) {
    EnemyEntity& enemy = Send(place, health, kind);
    // Stopped only after Send has made it move. It stays registered like one that walks.
    enemy.UsingSpeed = enemy.Movable->Speed = 0;
    return enemy;
}

void ProvingGround::StartWave() {
    // Each wave is fought as the first one, however many were ended before.
    WaveManager::Instance()->SetWaveIndex(0);
    GameManager::Instance()->OnShopHide();
    WallManager::Instance()->ActivateShield(1e6f);
    EnemyManager& enemies = *EnemyManager::Instance();
    enemies.CanSpawn = false;
    // Enemies that came before spawning was switched off go back to the pool. The list is emptied
    // first, so that nothing can change it under the loop.
    for (EnemyEntity* enemy : std::exchange(enemies.AliveEnemyList, {})) enemy->ReturnToPool();
}

void ProvingGround::EndWave() {
    // A reference, not a copy: the loop ends because the dead leave this list, and enemies that
    // join it meanwhile fall too.
    const auto& enemies = EnemyManager::Instance()->AliveEnemyList;
    while (!enemies.empty()) enemies.back()->HittableTarget->Die();
    WaveManager::Instance()->WaveEnd();
    WaitForShop();
}

void ProvingGround::WaitForShop() {
    // Runs the frames itself, as nobody else does while it waits. The limit turns a battle that
    // hangs into an error.
    for (const double end = Time::Real() + 30; !GameManager::IsInState(GameState::Shop); Frame(FrameSeconds))
        if (Time::Real() > end) throw std::runtime_error("the shop of the proving ground never opens");
}
