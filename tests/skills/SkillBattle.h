/*
 * Sets up a real battle that a test can steer by hand, and offers short ways to its managers. The
 * constructor picks the card system and waits for the first shop, Fight opens a wave without
 * enemies of its own, PutEnemy and Kill fill it, and EndWave leads back to the shop. Cards are
 * awaited and tapped through the shown interface, with a counter on OnCardChooseEvent telling when
 * a choice has really been made. The static helpers look their managers up at each call, so they
 * follow the battle through a restart, which references kept by a test do not.
 */
#pragma once
#include "TestGame.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/tables/UnitTables.h"
#include "render/Font.h"
#include "roster/UnitDataManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "skills/UnitValues.h"
#include "skills/views/SkillCard.h"
#include "skills/views/SkillChoseBox.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

using doctest::Approx;

enum class System { Weighted, Plain };

// A battle of the real game that stands in its first shop. Kills bring no cards unless a test switches the bar on.
struct SkillBattle : TestGame {
    explicit SkillBattle(System system = System::Weighted, Opening opening = {.chapter = 3})
        : TestGame(std::move(opening)) {
        // The system has to be chosen between building the game and entering the battle, as the
        // battle sets its skills up on entry.
        MasterConfig::Instance().NewSkillSystem = system == System::Weighted;
        Enter();
    }
    void Enter() {
        Open("Battle");
        AwaitShop();
    }
    void AwaitShop() {
        // The predicate runs while the scene is still loading, so it first asks whether there is a
        // GameManager at all. The bar is switched off after each load; a test that wants it has to
        // enable it again after Enter or CarryOn.
        REQUIRE(RunUntil([] { return GameManager::Instance() && GameManager::Instance()->isAllInitializeComplete; }));
        SkillTimerManager::Instance()->SetEnabled(false);
    }

    void CarryOn() {  // closes the game, and goes on with the run
        Restart();
        Open("Battle");
        Tap("ResumeRun");
        AwaitShop();
    }

    static SkillChoiceManager& Skills() { return *SkillChoiceManager::Instance(); }
    static SkillDataBase& Skill(int id) { return *Ref(Skills().GetSkillDataById(id)); }
    static SkillChoseBox& Box() { return *SkillChoseBox::Instance(); }
    static WallManager& Wall() { return *WallManager::Instance(); }
    static bool IsPaused() { return TimeManager::Instance()->IsGamePaused(); }
    static bool IsFree() { return !IsPaused() && !PopupInGameManager::Instance()->IsPopupOpen(); }
    // Takes the id of a table row, not of a skill: row 118, for instance, is skill 18 for hero 1.
    // The row must exist.
    static AilableSkill Option(int row, SkillQualityEnum quality) {
        return AilableSkill::Of(*ConfigManager::FindRow<SkillDataConfigTable>(row), quality);
    }

    // A wave that lasts until EndWave: none of its own enemies come.
    void Fight() {
        REQUIRE(RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
        GameManager::Instance()->OnShopHide();
        REQUIRE(RunUntil([] { return GameManager::IsInState(GameState::Gameplay); }));
        // The huge count keeps kills from ending the wave. Enemies that came before spawning was
        // stopped are taken out with RemoveEnemy, not OnDeath, so they do not pass for kills. The
        // list is emptied first, so removing them cannot disturb the loop.
        WaveManager::Instance()->RemainingEnemyOnCurrentWave = 100000;
        EnemyManager::Instance()->CanSpawn = false;
        const auto early = std::exchange(EnemyManager::Instance()->AliveEnemyList, {});
        for (EnemyEntity& enemy : Living(early)) enemy.RemoveEnemy();
    }
    void EndWave() {
        // A copy, because enemies leave the manager's list as they die. WaveEnd is called by hand
        // since the count set by Fight would not run out. Open cards hold the shop back, so they
        // have to be answered before this.
        const auto enemies = EnemyManager::Instance()->AliveEnemyList;
        for (EnemyEntity& enemy : Living(enemies)) enemy.OnDeath();
        WaveManager::Instance()->WaveEnd();
        REQUIRE(RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
    }

    // It is on the field, walks, and can take a lot.
    EnemyEntity& PutEnemy(Vector place, const std::string& kind = "Melee") {
        const Template<EnemyEntity> file(Content::Get<TemplateFile>("combat/enemies/" + kind));
        // Spawning is allowed for this one enemy only. Then 0.6 seconds pass before it is set in
        // place, so each enemy, and with it each Kill, costs game time. The maximum is raised
        // before the remaining health, which therefore does not exceed it.
        EnemyManager::Instance()->CanSpawn = true;
        EnemyEntity& enemy = *Ref(EnemyManager::Instance()->SpawnEnemyPrefab(file));
        EnemyManager::Instance()->CanSpawn = false;
        Run(0.6f);
        enemy.Object().SetWorldPosition(place);
        enemy.Move();
        enemy.HittableTarget->SetMaxHealth(100000);
        enemy.HittableTarget->SetHealthRemaining(100000);
        return enemy;
    }
    static float Lost(const EnemyEntity& enemy) {
        return enemy.HittableTarget->MaxHealth() - enemy.HittableTarget->HealthRemaining();
    }
    void Kill(float experience = 0) {
        EnemyEntity& enemy = PutEnemy({0, 9});
        enemy.SetExp(experience);
        enemy.OnDeath();
    }

    EnemyEntity& PutDummy(Vector place = {0, 7}) {  // it stands still
        EnemyEntity& enemy = PutEnemy(place);
        enemy.Movable->StopMoving();
        return enemy;
    }

    static void Place(PlacableItem& piece) {
        const auto& cells = GridManager::Instance()->AllCells;
        // Searches from the end of the board for a cell that is open, unblocked and not on the
        // border, so at least one such cell must be left.
        const auto cell = std::find_if(cells.rbegin(), cells.rend(), [](const Cell* place) {
            return place->IsPlacable && !place->CellBlock && !place->isBoundingCell;
        });
        piece.Object().SetActive(true);
        piece.CanBeDragged = piece.CanBePlaced = true;
        piece.OnPurchase();
        piece.OnPlaceOnCell(**cell);
    }
    // It never fires.
    static UnitCommon& PutTower(int heroId) {
        PlacableItem& tower = InGameShopLogic::Instance()->SpawnUnitWithTail(
            *UnitDataManager::Instance()->GetUnitData(heroId), Direction::Down);
        Place(tower);
        tower.Get<UnitCommon>()->UnitBase->CanFill = false;
        return *tower.Get<UnitCommon>();
    }

    void AwaitCards() {
        REQUIRE(RunUntil([] { return Box().IsChoosing(); }, 10));
        Run(0.5f);
    }
    void ChooseCard(size_t place) {
        AwaitCards();
        // Choices made earlier must not count, so the wait compares with the number before the
        // tap. The counter is attached only for this one choice. The half minute leaves time for
        // what may come between tap and choice, such as a card's flight.
        const int before = choices;
        Skills().OnCardChooseEvent.Add<&Counter::Count>(&counter);
        Tap(Box().Cards()[place]->Object());
        REQUIRE(RunUntil([&] { return choices > before; }, 30));
        Skills().OnCardChooseEvent.Remove<&Counter::Count>(&counter);
    }
    void TapCard(size_t place) {
        ChooseCard(place);
        Run(SkillCard::SelectSeconds + 0.1f);  // the box closes
    }
    // In the plain system, by its card.
    void Offer(int skillId) {
        // A single predefined skill means that it lies on card 0, which is why Take can tap that
        // place without looking. The weighted system does not read this list.
        Skills().PlainPool().PredefinedSkillsForThisWave = {Skill(skillId)};
        Skills().QueueOffer();
    }
    void Take(int skillId) {
        Offer(skillId);
        TapCard(0);
    }

    struct Counter : Tracked {
        void Count() { ++count; }
        int count = 0;
    } counter;
    // Bound to the counter above, so it must stay declared after it: members are initialised in
    // the order of their declaration.
    int& choices = counter.count;
};
