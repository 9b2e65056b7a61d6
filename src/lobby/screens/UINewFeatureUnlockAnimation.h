#pragma once
#include "base/Mention.h"
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

class CanvasGroup;
class Rectangle;
class Signal;

// Shows a feature at work, with what it holds.
struct FeaturePicture {
    static void Describe(Description& picture);
    TextName title;  // of the feature
    Ref<class TemplateFile> scene;
};

// Announces a feature that has opened: lifts its icon to the middle of the screen, breaks its padlock, and flies the
// icon home when the player has seen it. Real time.
class UINewFeatureUnlockAnimation : public SingletonNonpersistent<UINewFeatureUnlockAnimation> {
public:
    static void Describe(Description& animation);

    // The message is a feature's key of the text table, or else the title itself. The callback comes on every path:
    // what can't be shown, or gives way to another announcement, counts as confirmed.
    void Show(Rectangle* target, std::string message, Callback<> onClickContinue);
    void OnClickContinue();

private:
    void ShowPicture(std::string_view title);
    void Lift(Rectangle& target);
    Routine Present(float lockedScale, float openScale);
    void Reveal(float openScale);
    Routine FlyHome();
    void PutBack();
    void Finish();

    Ref<CanvasGroup> _mainCanvasGroup, _canvasGroup, _continueCanvasGroup;
    Ref<SceneObject> _holder, _ribbonRect, _infoHolderRect;
    Ref<class Label> _infoText, _aboutText;
    Ref<SceneObject> _pictureFrame, _picturePlace;
    std::vector<FeaturePicture> _pictures;
    Ref<class UILock> _lock;
    Ref<class ParticleEffect> _endParticle;
    Ref<Signal> _featureUnlockSFX, _popSFX, _buttonSFX;

    Ref<Rectangle> _currentTarget;
    Ref<SceneObject> _initialParent;
    Vector _initialPosition, _initialAnchoredPosition, _initialScale;
    size_t _initialSiblingIndex = 0;
    Callback<> _onContinueEvent;
    Routine _showSequence;
    bool _isShowing = false, _hideIcon = false;
};
