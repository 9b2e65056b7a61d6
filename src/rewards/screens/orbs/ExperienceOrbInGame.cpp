#include "rewards/screens/orbs/ExperienceOrbInGame.h"
#include "battle/GameManager.h"
#include "core/EventDispatcher.h"
#include "rewards/ExperienceOrbManager.h"
#include "toolkit/rewards/UIItemSpawner.h"
#include "ui/Graphic.h"

void ExperienceOrbInGame::Describe(Description& counter) {
    using Counter = ExperienceOrbInGame;
    counter.Required<&Counter::expOrbRoot, &Counter::moveTarget, &Counter::orbSpawnPoint, &Counter::expOrbText>();
    counter.Fields<&Counter::spawnRadius, &Counter::moveTime, &Counter::orbSpawn>();
}

void ExperienceOrbInGame::OnStart() {
    GameManager::OnShopShowEvent.Add<&ExperienceOrbInGame::ShowCount>(this);  // by then the run has what it had
    EventDispatcher::Of<ExpOrbSpawnEvent>().Add<&ExperienceOrbInGame::OnExpOrbSpawn>(this);
}

void ExperienceOrbInGame::ShowCount() {
    _count = ExperienceOrbManager::Instance().GetExperienceOrbCount();
    expOrbText->text = Text(_count);
    expOrbRoot->SetActive(ExperienceOrbManager::CheckExperienceOrbOpen());
}

void ExperienceOrbInGame::OnExpOrbSpawn(const ExpOrbSpawnEvent& earned) {
    _count += earned.SpawnCount;
    if (!UIItemSpawner::Instance()) return OnArrival();
    const SceneObject* from = earned.EnemyEntityTransfrom ? earned.EnemyEntityTransfrom : orbSpawnPoint;
    UIItemSpawner::Instance()->SpawnStuffV2(from, moveTarget,
                                            {.type = SpawnItemType::ExpOrb,
                                             .amount = earned.SpawnCount,
                                             .radius = spawnRadius,
                                             .moveTimeMultiplier = moveTime,
                                             .moveType = MoveType::Path,
                                             .onEachMoveStart = {this, [this] { Emit(orbSpawn); }},
                                             .onEachMoveComplete = {this, [this] { OnArrival(); }}});
}

void ExperienceOrbInGame::OnArrival() {
    expOrbText->text = Text(_count);
    Tweens::CompleteAll(*moveTarget);
    Tween::PunchScale(*moveTarget, {0.25f, 0.25f}, 0.2f, 1, 0).InRealTime();
}
