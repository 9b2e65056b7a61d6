#pragma once
#include "toolkit/Callback.h"
#include "toolkit/EzPool.h"
#include "toolkit/Singletons.h"

enum class SpawnItemType {
    None,
    Coin_Gold,
    Coin_Silver,
    Gem_Purple,
    InGameCurrency,
    UnitCard,
    Key_Small,
    Key_Large,
    CommanderCard,
    PlayerExp,
    ExpOrb
};
enum class MoveType { Normal, Path, Jump };

// Icons that burst out of a place and fly to the counter that shows what was earned.
struct ItemBatch {
    SpawnItemType type = SpawnItemType::None;
    int amount = 0;
    float radius = 100;                // pixels in which they scatter first
    float delay = 0;                   // real seconds before the first one shows
    float moveTimeMultiplier = 0.45f;  // seconds of each flight
    MoveType moveType = MoveType::Normal;
    Callback<> onEachMoveStart, onEachMoveComplete;
    Callback<> onComplete;  // with the last one's arrival
};

// Lets icons fly over the screen, on real time. It stands on a canvas that lies over the screen.
class UIItemSpawner : public Utilities::Singleton<UIItemSpawner> {
public:
    static void Describe(Description& spawner);

    void SpawnStuff(Vector spawnPoint, Vector targetPoint, const ItemBatch& batch);
    // Elements, or things in the world.
    void SpawnStuffV2(const SceneObject* spawn, const SceneObject* target, const ItemBatch& batch);
    // One icon of the caller's, who takes it back in the end.
    void ItemSpawn(SceneObject& item, Vector spawnPoint, Vector targetPoint, float radius, float moveTimeMultiplier,
                   float delay, Callback<> onStart, Callback<> onComplete);

private:
    struct Flight;
    void SpawnItems(Vector spawnPoint, Vector targetPoint, const ItemBatch& batch);

    struct SpawnItemPoolData {
        static void Describe(Description& data);
        SpawnItemType type = SpawnItemType::None;
        Ref<EzPool> objectPool;
        Ref<SceneObject> holder;  // none: the common one, above all popups
    };
    std::vector<SpawnItemPoolData> _spawnItemPools;
    Ref<SceneObject> _holder;
};
