#pragma once
#include "scene/SceneObject.h"

class Label;

// The player's level and experience as they will be once he has taken the levels that wait.
class PlayerExpShowFly : public Component {
public:
    static void Describe(Description& display);
    void UpdateInfo();

private:
    void OnEnable() override { UpdateInfo(); }

    Ref<Label> levelText, progressValue;
    Ref<class Bar> progressImage;
};

// The player's box in the top bar. A tap opens his road of levels; while one waits, the spotlight leads him there.
class PlayerInMain : public Component {
public:
    static void Describe(Description& box);

private:
    void OnStart() override;
    void OnFrame() override { UpdateForceEnterGuide(); }
    void OnDisable() override { DisableForceEnterGuide(); }
    void UpdateInfo();
    void UpdatePortrait();
    void OnClickPlayerBox();
    void UpdateForceEnterGuide();
    void EnableForceEnterGuide();
    void DisableForceEnterGuide();

    Ref<PlayerExpShowFly> _display;
    Ref<class Image> _portrait;  // of his commander, once he has one
    Ref<SceneObject> alertRed;
    Ref<class Button> playerBoxButton;

    bool _isLevelWaiting = false, _isGuiding = false;
    Ref<SceneObject> _dialog;
};
