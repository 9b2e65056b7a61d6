#pragma once
#include "roster/LevelRise.h"

class Button;
class Label;
class Signal;

// The only place where the player's level rises. All levels that wait are taken, and their boxes granted, the moment it
// opens; then it shows the way there. What they have opened is announced when it closes.
class PlayerLevelDialog : public Component {
public:
    static void Describe(Description& dialog);
    static SceneObject* Open();

private:
    void OnStart() override;
    void ShowHeader();
    void ShowCurrentPlace();
    Routine ShowRise();
    Routine AnimateLevelProgress(int level, float end);
    void SetAnimating(bool isAnimating);
    void OnAnimationClose() { _skipAnimation = true; }
    void OnClosed();

    Ref<Signal> progressAdd;
    Ref<Label> levelValue;
    Ref<class DeckPowerText> powerValue;
    Ref<Button> closeBtn, animationCloseBtn;
    Ref<class PlayerLevelGridViewController> _gridViewController;
    float progressAnimDuration = 1.6f, _scrollSeconds = 1;  // for each level

    LevelRise _rise;
    bool _skipAnimation = false;
};

// Congratulates the player on his new level, and shows what it has opened.
class PlayerLevelUpShow : public Component {
public:
    static void Describe(Description& popup);
    void SetUnlockData(const LevelRise& rise);

private:
    Ref<Label> levelValueText;
    Ref<class LevelUnlockCards> unlockFeaturesRoot;
};
