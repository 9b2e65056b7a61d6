#include "skills/cards/BoardSkills.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/UniqueKey.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/WeightedDraw.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"

static bool CanLevelUp(const CellBlock* piece) {
    return piece && piece->MergableItem && piece->MergableItem->IsMergable();
}

bool LevelUpSkill::ChooseTarget() {
    auto candidates = GridManager::Instance()->Pieces(_raisedType);
    std::erase_if(candidates, [](const PlacableItem* piece) { return !CanLevelUp(piece); });
    const auto* drawn = WeightedDraw(
        candidates, [this](const PlacableItem* piece) { return piece == _lastPicked ? _lastPickedPenalty : 1; });
    _target = drawn ? *drawn : VNTExtension::GetRandom(candidates);
    return _target;
}

// A card that a wave prescribes was never asked whether it is available, and has no target yet.
void LevelUpSkill::OnActivate() {
    if (!CanLevelUp(_target) && !ChooseTarget()) return;
    _lastPicked = std::exchange(_target, nullptr);
    ShowOnSelectFlyHitEffect(*_lastPicked, [](CellBlock& piece) {
        if (!CanLevelUp(&piece)) return;
        piece.MergableItem->LevelUp();
        GridManager::Instance()->OnGridUpdateEvent.Raise();  // OnGridUpdate would start the balls anew
    });
}

void SkillDataLevelUpRandomTower::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill
        .Fields<&SkillDataLevelUpRandomTower::MinimumWallHPPercent, &SkillDataLevelUpRandomTower::_lastPickedPenalty>();
}
bool SkillDataLevelUpRandomTower::IsAvailable() {
    return IsAllowed() && HasWonAStage() && ChooseTarget() && WallRatio() <= MinimumWallHPPercent / 100;
}

void SkillDataBouncerLevelUp::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataBouncerLevelUp::MaxTierThreeBouncerCount>();
    skill.FieldNamed<&SkillDataBouncerLevelUp::_lastPickedPenalty>("lastBouncerChance");
}
bool SkillDataBouncerLevelUp::IsAvailable() {
    const auto isHigh = [](const PlacableItem* piece) {
        return piece->MergableItem && piece->MergableItem->Level() >= 3;
    };
    const auto bouncers = GridManager::Instance()->Pieces(BlockType::Bouncer);
    return HasWonAStage() && std::ranges::count_if(bouncers, isHigh) <= MaxTierThreeBouncerCount && ChooseTarget() &&
           Roll();
}

void SkillDataRemoveRandomObstacle::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&SkillDataRemoveRandomObstacle::ObstacleDataList>();
}

std::vector<Ref<CellBlock>> SkillDataRemoveRandomObstacle::Obstacles() const {
    std::vector<Ref<CellBlock>> obstacles;
    for (const Cell& cell : Living(GridManager::Instance()->AllCells))
        if (cell.CellBlock && !cell.isBoundingCell &&
            std::ranges::count(ObstacleDataList, cell.CellBlock->UniqueKey(), &Ref<::UniqueKey>::Get))
            obstacles.push_back(cell.CellBlock);
    return obstacles;
}

static void RemoveObstacle(CellBlock& obstacle) {
    Cell* cell = obstacle.MyCell;
    if (!cell || cell->CellBlock != &obstacle) return;  // it broke while the light was on its way
    if (auto* rock = dynamic_cast<BreakableBlock*>(&obstacle)) return rock->OnBreak();
    cell->RemovePlacalbeItem();
    cell->SetVisualState(true);
    DestroyAfter(obstacle.Object(), 0.1f);
    GridManager::Instance()->OnGridUpdate();
}

void SkillDataRemoveRandomObstacle::OnActivate() {
    if (CellBlock* obstacle = VNTExtension::GetRandom(Obstacles())) ShowOnSelectFlyHitEffect(*obstacle, RemoveObstacle);
    else Log::Info("No obstacle found!");
}

void UrgentSkill::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.Fields<&UrgentSkill::AddChance, &UrgentSkill::DistancePercentage>();
}

void SkillDataInstaShot::Describe(Description& skill) {
    UrgentSkill::Describe(skill);
    skill.Fields<&SkillDataInstaShot::Duration>();
}
void SkillDataInstaShot::OnActivate() {
    auto candidates = GridManager::Instance()->Pieces(BlockType::Unit);
    std::erase_if(candidates, [](const PlacableItem* piece) { return piece->Get<UnitCommon>()->IsInstaShootActive; });
    if (candidates.empty()) return;
    ShowOnSelectFlyHitEffect(*VNTExtension::GetRandom(candidates), [seconds = Duration](CellBlock& piece) {
        piece.Get<UnitCommon>()->ActivateInstaShot(seconds);
    });
}

void SkillDataBallBoost::Describe(Description& skill) {
    UrgentSkill::Describe(skill);
    skill.Fields<&SkillDataBallBoost::AliveEnemyCount, &SkillDataBallBoost::BoostDuration>();
}
bool SkillDataBallBoost::IsAvailable() {
    return IsAllowed() && IsUnderCap() && EnemyManager::Instance()->AliveEnemyCount() >= AliveEnemyCount &&
           Roll(ExtraChance());
}
void SkillDataBallBoost::OnActivate() { GridManager::Instance()->BoostAllBalls(BoostDuration); }

void SkillDataPlusOneBall::Describe(Description& skill) {
    SkillDataBase::Describe(skill);
    skill.FieldNamed<&SkillDataPlusOneBall::_failCount>("FailCount");
    skill.Fields<&SkillDataPlusOneBall::MaxExistingBallCount, &SkillDataPlusOneBall::WaveCompletionPercent>();
}
bool SkillDataPlusOneBall::IsAvailable() {
    return IsAllowed() && IsUnderCap() && WaveCompletion() >= WaveCompletionPercent && FailCount() >= _failCount &&
           GridManager::Instance()->BallCount <= MaxExistingBallCount && Roll();
}
void SkillDataPlusOneBall::OnActivate() { GridManager::Instance()->AddNewBall(); }
