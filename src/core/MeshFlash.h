#pragma once
#include "base/Colour.h"

class SpriteRenderer;

// Colours a picture for a moment when its object is hit.
class MeshFlash : public Component {
public:
    static void Describe(Description& flash);
    void FlashOnHit();

private:
    void OnWake() override;
    void OnDisable() override { ShowOriginal(); }  // in the middle of a flash
    void ShowOriginal();
    Routine Flash();

    Ref<SpriteRenderer> _renderer;
    Colour _flashColor{1, 0, 0, 1};
    float _flashDuration = 0.1f;  // game seconds
    Colour _originalColor;
    Routine _flash;
};
