#include "toolkit/motion/Showing.h"
#include "base/Random.h"
#include "physics/Collider.h"

void ObjectHideShowLooped::Describe(Description& film) {
    film.Fields<&ObjectHideShowLooped::_objects, &ObjectHideShowLooped::_interval>();
}

void ObjectHideShowLooped::OnWake() {
    _timer.IsOneShot = false;
    _timer.Finished.Add<&ObjectHideShowLooped::ShowNextFrame>(this);
}

void ObjectHideShowLooped::OnEnable() {
    _timer.UnPause();
    _timer.Start(_interval);
}

void ObjectHideShowLooped::ShowNextFrame() {
    if (_objects.empty()) return;
    if (SceneObject* shown = _objects[_currentFrame]) shown->SetActive(false);
    _currentFrame = (_currentFrame + 1) % _objects.size();
    if (SceneObject* next = _objects[_currentFrame]) next->SetActive(true);
}

void ShowRandomObjectOnEnable::Describe(Description& choice) {
    choice.Fields<&ShowRandomObjectOnEnable::_objects, &ShowRandomObjectOnEnable::ShowedObject>();
}

void ShowRandomObjectOnEnable::OnEnable() {
    if (_objects.empty()) return;
    for (SceneObject& object : Living(_objects)) object.SetActive(false);
    VisibleObjectIdx = Random::Below(static_cast<int>(_objects.size()));
    if (SceneObject* chosen = _objects[static_cast<size_t>(VisibleObjectIdx)]) chosen->SetActive(true);
    ShowedObject.Raise(VisibleObjectIdx);
}

void FadeWhenPlayerBehind::Describe(Description& fading) {
    fading.Fields<&FadeWhenPlayerBehind::_renderers, &FadeWhenPlayerBehind::_fadeColour>();
    fading.Operations<&FadeWhenPlayerBehind::Fade, &FadeWhenPlayerBehind::Unfade>();
}

void FadeWhenPlayerBehind::OnWake() {
    if (auto* own = Get<SpriteRenderer>()) _renderers.emplace_back(own);
    for (const Ref<SpriteRenderer>& renderer : _renderers)
        _originalColours.push_back(renderer ? renderer->colour : White);
}

void FadeWhenPlayerBehind::Fade() {
    ++_fadeCall;
    for (SpriteRenderer& renderer : Living(_renderers)) renderer.colour = _fadeColour;
}

void FadeWhenPlayerBehind::Unfade() {
    if (--_fadeCall > 0) return;
    for (size_t i = 0; i < _renderers.size(); ++i)
        if (SpriteRenderer* renderer = _renderers[i]) renderer->colour = _originalColours[i];
}

void FadeWhenPlayerBehindTrigger::OnWake() {
    auto* collider = Get<Collider>();
    if (!collider) return;
    collider->OnTouchBegin.Add<&FadeWhenPlayerBehindTrigger::OnEnter>(this);
    collider->OnTouchEnd.Add<&FadeWhenPlayerBehindTrigger::OnExit>(this);
}
void FadeWhenPlayerBehindTrigger::OnEnter(Collider& other) {
    if (auto* fading = other.Get<FadeWhenPlayerBehind>()) fading->Fade();
}
void FadeWhenPlayerBehindTrigger::OnExit(Collider& other) {
    if (auto* fading = other.Get<FadeWhenPlayerBehind>()) fading->Unfade();
}
