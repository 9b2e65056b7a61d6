#pragma once
#include "scene/SceneObject.h"

// A row's stop on the line that runs down the battle pass and the fund: its number, and whether the player got there.
class TrackStep : public Component {
public:
    static void Describe(Description& step);
    void Show(int number, bool isReached, bool isLatest);

private:
    Ref<class Label> _numberText;
    Ref<class Image> _star;
    Ref<SceneObject> _line;       // lit once it is reached
    Ref<SceneObject> _lockedBg;   // dims the row before that
    Ref<SceneObject> _bottomBar;  // below the latest one
};
