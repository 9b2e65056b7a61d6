#pragma once
#include "scene/SceneObject.h"

// How a screen fills the kit's widgets: rows of reward cards and prices, a countdown and a red dot.
class KitShowcase : public Component {
public:
    static void Describe(Description& showcase);

private:
    void OnStart() override;

    std::vector<std::string> _rewards;  // as tables write them
    Ref<class Rows> _cards, _prices;
    Ref<class Countdown> _countdown;
    Ref<class UiAlertTracker> _alert;
};
