#pragma once
#include "scene/SceneObject.h"

struct ExpOrbBoxData;

// One of the day's boxes as the end of a run shows it: it fills with what the run has earned, but only the lobby pours
// and opens it. Real time.
class ChapterBoxPreview : public Component {
public:
    static void Describe(Description& preview);
    void Show(const ExpOrbBoxData& box);
    void Fill(int orbs, float delaySeconds);

private:
    void ShowNeed(int orbs);
    void SetReady(bool isReady);

    Ref<class Image> _icon;
    Ref<class CanvasGroup> _group;
    Ref<class Bar> _bar;
    Ref<SceneObject> _tick, _rays, _badge;  // opened; the others: ready to be opened
    int _capacity = 1, _need = 0;           // orbs
};
