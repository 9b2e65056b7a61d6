#pragma once
#include "scene/SceneObject.h"

class Label;

// The deck's power, and from the third chapter on what the next stage asks for.
class DeckPowerText : public Component {
public:
    static void Describe(Description& text);
    float InItCpCountText();  // answers the power

private:
    Ref<Label> cpCountText, cpReqText;
    Colour _enoughColour, _shortColour;  // of what is asked for
};

// Counts the deck's power up or down after the player has changed it.
class UiCpToastNotification : public Component {
public:
    static void Describe(Description& toast);

private:
    void OnStart() override;
    void Show(float previous, float current);
    void Hide();

    Ref<class CanvasGroup> _content;
    Ref<Label> _total, _difference;
    Colour _gainColour, _lossColour;
    Tween _count;
};
