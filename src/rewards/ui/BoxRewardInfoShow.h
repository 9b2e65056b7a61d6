#pragma once
#include "scene/SceneObject.h"

// Tells what a box holds before it is opened: its cards by their rarity, since the units are still to be drawn.
class BoxRewardInfoShow : public Component {
public:
    static void Describe(Description& popup);
    static void Open(int boxId);
    void Show(int boxId);
    void Hide();

private:
    Ref<class Image> boxImage;
    Ref<class Label> titleText;
    Ref<SceneObject> rewardParent;
};
