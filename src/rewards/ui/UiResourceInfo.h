#pragma once
#include "scene/SceneObject.h"

class Image;
class Label;
class Sprite;

// A small card that shows a reward: its icon, and how much of it there is.
class UiResourceInfo : public Component {
public:
    static void Describe(Description& info);
    void SetIcon(Sprite* sprite);
    void SetName(std::string name);
    void SetBackgroundImage(Sprite* sprite);

    Ref<SceneObject> Holder;
    Ref<Image> icon, backgroundImage;
    Ref<Label> nameText;
};
