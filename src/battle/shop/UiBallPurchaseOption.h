#pragma once
#include "base/Event.h"
#include "scene/SceneObject.h"

// The shop's button for one more ball. None are sold yet.
class UiBallPurchaseOption : public Component {
public:
    void InIt() {}
    void UpdateBallPurchaseButtonState() {}
    Event<> OnBallPurchaseEvent;
};
