#pragma once
#include "render/Renderer.h"

// The health bar above an enemy. What was just lost stays behind for a moment.
class ProgressionBar2D : public Component {
public:
    static void Describe(Description& bar);

    void SetValue(float amount);                                        // at once
    void SetValue(float currentValue, float maxValue, float duration);  // on real time; what is no share is ignored
    void SetColor(Colour colour);
    void SetActive(bool state) { Object().SetActive(state); }
    void ToggleHealthHolder(bool state);

    float ForegroundFillAmount() const { return FillOf(foreground); }
    float BackgroundFillAmount() const { return FillOf(background); }
    void SetForegroundFillAmount(float amount);
    void SetBackgroundFillAmount(float amount) { SetFill(background, amount); }

private:
    static float FillOf(const SpriteRenderer* layer) { return layer ? layer->Object().scale.x : 0; }
    static void SetFill(SpriteRenderer* layer, float amount) {
        if (layer) layer->Object().scale.x = amount;
    }

    Ref<SceneObject> healthHolder;
    Ref<SpriteRenderer> background, foreground;  // pivots at their left ends
    bool hasBackgroundFill = true;
    std::vector<Colour> _colours;  // of the foreground, from empty to full; none: it stays as it is
    Tween foregroundTween, backgroundTween;
};
