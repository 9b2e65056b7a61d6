#include "toolkit/screen/UIFocus.h"
#include "input/Pointer.h"
#include "scene/Time.h"
#include "toolkit/screen/Buttons.h"
#include "toolkit/screen/Hole.h"

void UIFocusTarget::Reset() { targetButton = Object().GetInParents<Selectable>(); }

bool UIFocusTarget::Evaluate() {
    if (!targetButton) {
        Log::Error("targetButton is null");
        return false;
    }
    if (!targetButton->IsRunning() || !targetButton->IsInteractable()) {
        Log::Error("targetButton is not interactable");
        return false;
    }
    targetButton->OnClick();
    return true;
}

void UIFocus::Describe(Description& focus) {
    Graphic::Describe(focus);
    focus.Required<&UIFocus::_fakeBoy>();
    focus.Fields<&UIFocus::_arrowHolder, &UIFocus::_arrow, &UIFocus::_bobDelta>();
}

void UIFocus::ShowUIFocus(Rectangle& target, const Options& options) {
    Tweens::KillAll(*this);
    SetEnabled(true);
    takesInput = options.blockRaycast;
    _targetRect = target;
    _options = options;
    _followTime = options.updateForTime;
    _alpha = 0;
    _softness = options.smoothness + 250;
    PlaceHole();

    Tween::To<&UIFocus::_alpha>(*this, options.alpha, 0.5f).InRealTime();
    Tween::To<&UIFocus::_softness>(*this, options.smoothness, 0.5f).InRealTime();
    if (!IsRadial()) {
        Tween::To<&UIFocus::_rectArea>(*this, _fakeBoy->Size(), 0.2f).InRealTime();
        return;
    }
    const float radius = target.Size().x / 2;
    Tween::To<&UIFocus::_radius>(*this, radius, 0.2f).InRealTime().Then(this, [=, this] {
        Tween::To<&UIFocus::_radius>(*this, radius + _bobDelta, 0.2f).Endless().BackAndForth();
    });
}

void UIFocus::OnFrame() {
    if (_followTime <= 0) return;
    _followTime -= Time::Step();
    PlaceHole();
}

void UIFocus::PlaceHole() {
    const Canvas *own = Canvas::Of(Object()), *others = _targetRect ? Canvas::Of(_targetRect->Object()) : nullptr;
    if (!own || !others) return;
    Vector low{1e9f, 1e9f}, high = -low;
    for (const Vector corner : _targetRect->WorldCorners()) {
        const Vector place = Object().ToLocal(own->FromScreen(others->ToScreen(corner)));
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    const Vector addition = _options.sizeDeltaAddition, size = high - low + addition;
    constexpr Vector sides[] = {{}, {-0.5f, 0}, {0.5f, 0}, {0, 0.5f}, {0, -0.5f}};  // as AlignmentType counts them
    _center = (low + high) * 0.5f + addition * sides[static_cast<size_t>(_options.padding)];
    _fakeBoy->Object().SetWorldPosition(Object().ToWorld(_center));
    _fakeBoy->SetSize({std::max(size.x, 1.f), std::max(size.y, 1.f)});
}

Vector UIFocus::HoleSize() const { return IsRadial() ? Vector{2 * _radius, 2 * _radius} : _rectArea; }

void UIFocus::Draw(Painter& painter) const {
    constexpr float CornerRadius = 28;
    Hole{_center, HoleSize(), IsRadial() ? _radius : CornerRadius}.DrawCover(painter, colour.WithAlpha(_alpha),
                                                                             _softness);
}

void UIFocus::HideUIFocus() {
    SetEnabled(false);
    HideArrow();
}

void UIFocus::HideArrow() {
    if (_arrowHolder) _arrowHolder->Object().SetActive(false);
}

void UIFocus::ShowArrow(AlignmentType alignment, int margin) {
    struct Side {
        Vector anchor;
        float degrees;
    };
    // As AlignmentType counts them.
    constexpr Side sides[] = {{}, {{0, 0.5f}, -90}, {{1, 0.5f}, 90}, {{0.5f, 1}, 180}, {{0.5f, 0}, 0}};
    SceneObject& holder = _arrowHolder->Object();
    holder.SetActive(true);
    _arrow->SetPlace({0, static_cast<float>(margin)});
    if (alignment != AlignmentType::CENTER) {
        const auto& [anchor, degrees] = sides[static_cast<size_t>(alignment)];
        _arrowHolder->SetAnchor({anchor, anchor});
        _arrowHolder->SetPivot(anchor);
        _arrowHolder->SetPlace({});
        holder.rotation = Rotation::AboutZ(degrees);
    }
    Tweens::KillAll(holder);
    holder.scale = {};
    Tween::Scale(holder, 1, 0.5f).Along(OutBack).InRealTime();
}

void UIFocus::OnClickUIFocusPanel() {
    if (!_targetRect) return Log::Error("something went wrong!");
    const auto hits = Interface::HitsAt(Pointer::Position());
    if (std::ranges::find(hits, &_targetRect->Object(), &Ref<SceneObject>::Get) == hits.end()) return;
    auto* target = _targetRect->Get<UIFocusTarget>();
    if (!target) return Log::Error("Missing focus target component!");
    if (!target->Evaluate()) return;
    if (OnClickUIFocusTargetEvent) OnClickUIFocusTargetEvent();
    else Log::Error("no method");
}
