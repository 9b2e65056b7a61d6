#pragma once
#include "scene/SceneObject.h"

// Gives a tower the abilities that its level in the roster has unlocked, when it is first put on the board.
class UnitAbilityHandler : public Component {
public:
    static void Describe(Description& handler);
    void InitializeAbilities();

    Ref<class UnitCommon> UnitCommon;
    std::vector<Ref<class BaseAbilityEntity>> AllActiveAbilities;  // in the order of its definition

private:
    void OnWake() override;
    void OnPlace();
};
