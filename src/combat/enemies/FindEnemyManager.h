#pragma once
#include "scene/SceneObject.h"

class EnemyEntity;
enum class TargetType;

// For developers: chooses targets from flat numbers instead of the living enemies, and logs how long that took.
class FindEnemyManager : public Component {
public:
    EnemyEntity* GetEnemy(TargetType type);
    void Test(TargetType type);  // both ways
    void UpdateEnemyDataArray();

private:
    struct EnemyData {
        float Health, YPosition;
        int EnemyIndex;  // among the living
    };
    int FindIndex(TargetType type, uint32_t randomSeed) const;  // -1: none

    void OnStart() override;
    Ref<class EnemyManager> _enemyManager;
    std::vector<EnemyData> _enemyDataArray;
};
