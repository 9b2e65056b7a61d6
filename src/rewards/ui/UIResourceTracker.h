#pragma once
#include "config/RewardCells.h"
#include "scene/SceneObject.h"

// A counter that follows what the player owns of one currency.
class UIResourceTracker : public Component {
public:
    static void Describe(Description& tracker);

    ::ResourceType ResourceType = ::ResourceType::None;

private:
    void OnStart() override;
    void OnResourceChange(::ResourceType changed);
    void Show(int value);

    Ref<class Image> _icon;
    Ref<class Label> _text;
    bool _trackValue = true;        // otherwise it only shows the icon
    float _changeDuration = 0.25f;  // seconds
    int _currentValue = 0;          // on show
    Tween _valueTween;
};
