#pragma once
#include "app/Game.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/ConfigManager.h"
#include "config/level/LevelData.h"
#include "render/Camera.h"
#include "save/documents/CloudDataManager.h"

// The field of a battle in which a wave is fought, with the real enemies. Their numbers are the test's own: 10 health
// and 2 attack, twice that in this wave, and health half as much again in this stage. The wall has 100.
struct Battlefield : World {
    explicit Battlefield(const std::string& entries = "0:0:0:1:1:combat/enemies/Melee:10101") {
        RegisterGame();
        OpenContent();
        CloudDataManager::StartUnsaved();
        Content::Put("config/Level Data Container.json", R"({"LevelDataContainer": {"EarningRangePerWaveList": [30],
            "ChapterDataList": [{"LevelDataList": [{}]}, {"LevelDataList": [{}]}]}})");
        Content::Put("config/tables/ChapterConfig.csv", "0,1,0,0,0,0,0,");
        Content::Put("config/tables/LevelConfig.csv", "1,100,,,,1.5,0,0,3,50,80,0,0");
        Content::Put("config/tables/WaveConfig.csv", "100," + entries + ",False,,2,2,100,0");
        Content::Put("config/tables/EnemyConfig.csv", "10101,Melee,,0,10,2,1,\n10201,Boss1,,1,10,2,1,\n");
        Content::Put("config/tables/LoopDiffConfig.csv", "1,11,0.3,0,2,\n");
        ConfigManager::LoadAll();

        Content::Put("Battlefield.json", R"({
            "LevelProgressManager": {}, "CameraView": {}, "GameManager": {"GameplayVirtualCamera": "@", "ShopVirtualCamera": "@", "SettingsButton": "@"},
            "Label": {}, "CanvasGroup": {}, "WaveManager": {"waveCanvasGroup": "@", "waveText": "@", "waveProgressText": "@", "enemyCountText": "@"},
            "BaseHPDataManager": {"CurrentHP": 100}, "Bar": {}, "ParticleEffect": {}, "SpriteRenderer": {},
            "WallManager": {"healthText": "@Health", "hpSlider": "@", "addHPVFX": "@", "wallSprite": "@"},
            "children": [{"name": "Health", "Label": {}}, {"template": "combat/Handlers"},
                {"template": "combat/Enemies", "EnemyManager": {"minimumAlivePerWave": [0, 5], "xBound": 4.2, "shoulder": 0},
                "children": [{"name": "SpawnLine", "position": [0, 15]}, {"name": "TargetLine", "position": [0, 2.9]}]}]})");
        battle = Content::Get<TemplateFile>("Battlefield")->Make(Root());
        Waves().AllWaveList = LevelProgressManager::Instance()->GetCurrentLevelData()->GetWaveInfoList();
        Step();
    }

    void Step(int times = 1) {  // one frame with one fixed step in each
        for (int i = 0; i < times; ++i) Frame(Time::FixedStep());
    }
    WaveManager& Waves() { return *WaveManager::Instance(); }
    EnemyManager& Enemies() { return *EnemyManager::Instance(); }
    float Wall() { return WallManager::Instance()->CurrentHealth(); }

    // One that stands there and doesn't walk yet.
    EnemyEntity& PutEnemy(Vector place, const std::string& kind = "Melee") {
        EnemyEntity* enemy = Enemies().SpawnEnemyPrefab(Ref(Content::Get<TemplateFile>("combat/enemies/" + kind)));
        enemy->Object().SetWorldPosition(place);
        return *enemy;
    }
    // One that has come to its stop line.
    EnemyEntity& PutAtWall(const std::string& kind = "Melee") {
        EnemyEntity& enemy = PutEnemy({0, 5}, kind);
        Step();
        enemy.Object().SetWorldPosition({0, enemy.targetPosition});
        enemy.ReadyToAttack();
        return enemy;
    }

    Ref<SceneObject> battle;
};
