#pragma once
#include "scene/SceneObject.h"

// Lets a row of a long list vanish while it is far outside the list's window, so that it costs nothing to draw.
class ScrollVisibility : public Component {
public:
    static void Describe(Description& visibility);
    void CheckVisibility();

    bool isCheckVisibility = true;
    float topOffset = 100, bottomOffset = 100;  // how far outside it still shows

private:
    void OnWake() override;
    void OnEnable() override;

    Ref<class ScrollView> _scrollRect;  // none: the nearest one above
};
