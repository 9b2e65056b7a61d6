#pragma once
#include "scene/SceneObject.h"

class EnemyEntity;

// Lets its enemy burst into smaller and weaker ones when it dies, which may burst again. The wave counts them in
// advance.
class EnemySplitOnDeath : public Component {
public:
    static void Describe(Description& splitter);
    void OnInitialize();  // wired to its enemy

private:
    void OnWake() override;
    void BeginAnew();
    void Split();
    bool SpawnChild(Vector offset) const;

    int splitStep = 2;  // generations that split, this one included
    Ref<class UniqueKey> splitEnemyKey;
    std::vector<Vector> splitOffsets{{-1, 0}, {1, 0}};  // where each child lands
    float jumpPower = 1.5f;
    float scaleMultiplier = 0.5f, healthMultiplier = 0.5f, offsetMultiplier = 0.5f;  // from parent to child
    Ref<class ParticleEffect> _splitVfx;
    Ref<class Signal> _splitSfx;

    Ref<EnemyEntity> enemyEntity;
    int _stepsLeft = 0;      // in this life
    float _offsetScale = 1;  // likewise
};
