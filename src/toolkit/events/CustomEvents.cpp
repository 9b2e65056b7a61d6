#include "toolkit/events/CustomEvents.h"
#include "input/Pointer.h"
#include "platform/Device.h"
#include "render/Camera.h"

void OnAwakeCustomEvents::Describe(Description& events) { events.Fields<&OnAwakeCustomEvents::doOnAwake>(); }
void OnEnableCustomEvents::Describe(Description& events) {
    events.Fields<&OnEnableCustomEvents::doOnEnable, &OnEnableCustomEvents::doOnDisable>();
}
void OnStartCustomEvents::Describe(Description& events) { events.Fields<&OnStartCustomEvents::doOnStart>(); }
void OnMouseDownCustomEvents::Describe(Description& events) {
    events.Fields<&OnMouseDownCustomEvents::DoOnMouseDown>();
}
void OnTriggerEnterCustomEvents::Describe(Description& events) {
    events.Fields<&OnTriggerEnterCustomEvents::_compareTag, &OnTriggerEnterCustomEvents::_onlyAllowOne,
                  &OnTriggerEnterCustomEvents::EnteredTrigger, &OnTriggerEnterCustomEvents::ExitedTrigger>();
}
void FrameRateSetter::Describe(Description& setter) { setter.Fields<&FrameRateSetter::_targetFrameRate>(); }
void DelayedCustomEvent::Describe(Description& event) {
    event.Fields<&DelayedCustomEvent::customEvent>();
    event.Operations<&DelayedCustomEvent::InvokeCustomEvent>();
}

void OnMouseDownCustomEvents::OnFrame() {
    const Camera* camera = Pointer::WentDown() && !Pointer::IsOnInterface() ? Camera::Main() : nullptr;
    const Collider* pressed = camera ? Physics::At(camera->ToWorld(Pointer::Position())) : nullptr;
    if (pressed && &pressed->Object() == &Object()) DoOnMouseDown.Raise();
}

void FrameRateSetter::OnWake() { Device::frameRate = _targetFrameRate; }

void OnTriggerEnterCustomEvents::OnWake() {
    auto* collider = Get<Collider>();
    if (!collider) return;
    collider->OnTouchBegin.Add<&OnTriggerEnterCustomEvents::OnEnter>(this);
    collider->OnTouchEnd.Add<&OnTriggerEnterCustomEvents::OnExit>(this);
}

void OnTriggerEnterCustomEvents::OnEnter(Collider& other) {
    if (other.Object().tag != _compareTag || (_onlyAllowOne && _count > 0)) return;
    EnteredTrigger.Raise();
    ++_count;
}

void OnTriggerEnterCustomEvents::OnExit(Collider& other) {
    if (other.Object().tag != _compareTag) return;
    _count = std::max(_count - 1, 0);
    if (!_onlyAllowOne || _count == 0) ExitedTrigger.Raise();
}

void DelayedCustomEvent::InvokeCustomEvent(float delay) {
    After(delay, [this] { customEvent.Raise(); });
}
