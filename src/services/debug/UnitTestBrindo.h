#pragma once
#include "scene/SceneObject.h"

// For trying towers out: put into a battle, it makes the enemies and towers that it lists part of it, and has the
// towers fire on demand.
class UnitTestBrindo : public Component {
public:
    static void Describe(Description& harness);
    void ShootAll();
    void Populate();  // with the towers below it

    std::vector<Ref<class EnemyEntity>> enemies;
    std::vector<Ref<class UnitBase>> units;

private:
    void OnWake() override;
};
