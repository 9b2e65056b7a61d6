#pragma once
#include "base/Ref.h"

class SceneObject;

// What the services around the battle tell through the EventDispatcher. Screens refresh themselves on it.

struct OnArtifactLevelUpEvent { int ArtifactId; };
struct OnArtifactEquipEvent { int ArtifactId; };

struct BattlePassRewardCollectEvent { int Level; };
struct BattlePassDataUpdateEvent {};                     // another season
struct BattlePassExpChangeEvent { int Level; };
struct BattlePassLastBoxOpenEvent {};
struct ChestPityOpenEvent {};                            // one draw or several

struct OnNewbieSevenDayTaskUpdateEvent {};               // another day, or progress of a task
struct OnNewbieSevenDayBoxRewardGetEvent {};
struct OnNewbieSevenDayBoxTaskCompleteEvent {};

struct PlayerExpAddEvent { int AddExp; };
struct PlayerLevelUpEvent {};
struct OnStatDataUpdateEvent {};

struct OnTaskUpdateEvent {};
struct OnTaskCompleteEvent { int TaskPoolId; };
struct OnTaskRewardClaimedEvent {};
struct OnTaskRewardBoxClaimedEvent {};

struct ExpOrbSpawnEvent {
    int SpawnCount;
    Ref<SceneObject> EnemyEntityTransfrom;               // of the enemy that drops them
};
struct ExpOrbExpAddEvent {};
struct ExpOrbBoxOpenEvent {};
struct ExpOrbDailyRefreshEvent {};

struct PackageTriggeredEvent {};
struct PackageExpiredOrPurchasedEvent { int PackageId; };
