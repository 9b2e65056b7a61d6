#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/ui/UILock.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

namespace {
struct Announcement {
    std::string_view title, about;  // keys of the text table
    bool hidesIcon = false;         // it has no place of its own in the lobby
    float lockedScale = 1.5f, openScale = 2;
};
constexpr Announcement announcements[]{
    {TextKey("Offline_unlockTitle"), TextKey("Unlock.About.Offline"), false, 1.1f, 1.35f},
    {TextKey("Lobby.BottomTab.Artifact"), TextKey("Unlock.About.Artifact")},
    {TextKey("ChestPity.BoxTitle"), TextKey("Unlock.About.ChestPity"), true},
    {TextKey("BattlePass.BoxTitle"), TextKey("Unlock.About.BattlePass"), true},
    {TextKey("NewbieSevenDay_Title"), TextKey("Unlock.About.NewbieSevenDay")},
    {TextKey("Unlock.Title.Fund"), TextKey("Unlock.About.Fund")},
};
}

void FeaturePicture::Describe(Description& picture) {
    picture.Fields<&FeaturePicture::title, &FeaturePicture::scene>();
}

void UINewFeatureUnlockAnimation::Describe(Description& animation) {
    using Self = UINewFeatureUnlockAnimation;
    animation.Required<&Self::_mainCanvasGroup, &Self::_canvasGroup, &Self::_continueCanvasGroup, &Self::_holder,
                       &Self::_ribbonRect, &Self::_infoHolderRect, &Self::_infoText, &Self::_aboutText, &Self::_lock,
                       &Self::_pictureFrame, &Self::_picturePlace, &Self::_endParticle>();
    animation.Fields<&Self::_pictures, &Self::_featureUnlockSFX, &Self::_popSFX, &Self::_buttonSFX>();
    animation.Operations<&Self::OnClickContinue>();
}

static void LetLobbyHear(bool isHeard) {
    if (LobbyManager* lobby = LobbyManager::Instance()) lobby->ToggleAllGraphicRaycasts(isHeard);
}

void UINewFeatureUnlockAnimation::Show(Rectangle* target, std::string message, Callback<> onClickContinue) {
    if (!target) {
        Log::Error("[UINewFeatureUnlockAnimation] Show target is null.");
        return onClickContinue();
    }
    if (_showSequence.IsRunning() || _isShowing) {
        _showSequence.Stop();
        PutBack();
        Finish();
    }
    _isShowing = true;
    _onContinueEvent = std::move(onClickContinue);

    const auto* known = std::ranges::find(announcements, message, &Announcement::title);
    const bool isKnown = known != std::end(announcements);
    const Announcement announcement = isKnown ? *known : Announcement{};
    _infoText->text = isKnown ? Translated(message) : message;
    _aboutText->text = isKnown ? Translated(announcement.about) : "";
    _hideIcon = announcement.hidesIcon;
    ShowPicture(message);

    _mainCanvasGroup->Object().SetActive(true);
    _continueCanvasGroup->Object().SetActive(false);
    _canvasGroup->alpha = 0;
    Tween::To<&CanvasGroup::alpha>(*_canvasGroup, 1, 0.15f).InRealTime();
    Lift(*target);
    _showSequence = Present(announcement.lockedScale, announcement.openScale);
}

void UINewFeatureUnlockAnimation::ShowPicture(std::string_view title) {
    _picturePlace->DestroyChildren();
    const auto picture = std::ranges::find(_pictures, title, &FeaturePicture::title);
    _pictureFrame->SetActive(picture != _pictures.end());
    if (picture != _pictures.end()) picture->scene->Make(*_picturePlace);
}

void UINewFeatureUnlockAnimation::Lift(Rectangle& target) {
    SceneObject& icon = target.Object();
    icon.SetActive(true);
    Tweens::CompleteAll(icon);
    _currentTarget = target;
    _initialParent = icon.Parent();
    _initialAnchoredPosition = target.Place();
    _initialScale = icon.scale;
    _initialSiblingIndex = icon.SiblingIndex();
    _initialPosition = icon.position;
    icon.SetParent(*_holder);
    icon.scale = {1, 1, 1};
    target.Update();
    target.SetPlace({});
}

static void Grow(SceneObject& object, float scale, float seconds, float overshoot, float delay = 0) {
    Tween::Scale(object, scale, seconds).Along(OutBack.By(overshoot)).After(delay).InRealTime();
}

Routine UINewFeatureUnlockAnimation::Present(float lockedScale, float openScale) {
    _lock->Init(true);
    for (SceneObject* part : {_holder.Get(), _ribbonRect.Get(), _infoHolderRect.Get(), &_lock->Object()}) {
        Tweens::KillAll(*part);
        part->scale = {0, 0, 1};
    }
    Grow(*_holder, lockedScale, 0.3f, OutBack.overshoot, 0.1f);
    Grow(_lock->Object(), 1, 0.3f, OutBack.overshoot, 0.2f);
    co_await RealSeconds(0.8f);
    Emit(_featureUnlockSFX);
    _lock->PlayUnlockAnimation({this, [this, openScale] { Reveal(openScale); }});
}

void UINewFeatureUnlockAnimation::Reveal(float openScale) {
    Grow(*_holder, openScale, 0.3f, 3);
    Grow(*_ribbonRect, 1, 0.4f, 2, 0.1f);
    Grow(*_infoHolderRect, 1, 0.4f, 2, 0.2f);
    _continueCanvasGroup->alpha = 0;
    AfterReal(1.3f, [this] { VNTExtension::ToggleCanvasGroup(*_continueCanvasGroup, _isShowing, 0.5f); });
}

void UINewFeatureUnlockAnimation::OnClickContinue() {
    if (!std::exchange(_isShowing, false)) return;
    Emit(_popSFX);
    LetLobbyHear(false);
    VNTExtension::ToggleCanvasGroup(*_continueCanvasGroup, false, 0.1f);  // it may still be coming
    _showSequence.Stop();
    _showSequence = FlyHome();
}

Routine UINewFeatureUnlockAnimation::FlyHome() {
    Tween::To<&CanvasGroup::alpha>(*_canvasGroup, 0, 0.3f).After(0.8f).InRealTime();
    Tween::Scale(*_holder, 1, 0.7f).Along(InBack.By(2)).InRealTime();
    if (_currentTarget && _initialParent) {
        const Vector home = _initialParent->ToWorld(_initialPosition);
        Tween::Move(_currentTarget->Object(), home, 0.7f).After(0.2f).Along(InBack.By(1.5f)).InRealTime();
    }
    co_await RealSeconds(1.1f);
    PutBack();
    if (_currentTarget) {
        _endParticle->Object().SetWorldPosition(_currentTarget->WorldPosition());
        _endParticle->Play();
    }
    Emit(_buttonSFX);
    co_await RealSeconds(0.5f);
    Finish();
}

void UINewFeatureUnlockAnimation::PutBack() {
    if (!_currentTarget || !_initialParent) return;
    SceneObject& icon = _currentTarget->Object();
    Tweens::KillAll(icon);
    icon.SetParent(*_initialParent);
    icon.SetSiblingIndex(_initialSiblingIndex);
    _currentTarget->Update();
    _currentTarget->SetPlace(_initialAnchoredPosition);
    Tween::Scale(icon, _initialScale, 0.3f).Along(OutBack.By(2));
}

void UINewFeatureUnlockAnimation::Finish() {
    _mainCanvasGroup->Object().SetActive(false);
    LetLobbyHear(true);
    if (_hideIcon && _currentTarget) _currentTarget->Object().SetActive(false);
    _currentTarget = nullptr;
    std::exchange(_onContinueEvent, {})();
}
