#include "ui/Widgets.h"
#include "assets/Template.h"
#include "input/Pointer.h"
#include "platform/Device.h"
#include "render/Sprite.h"
#include "tween/Tween.h"
#include <SDL_keycode.h>

constexpr float SunkPixels = 6;

void Selectable::Describe(Description& selectable) {
    selectable.Fields<&Selectable::body, &Selectable::normal, &Selectable::pressed, &Selectable::disabled,
                      &Selectable::_isInteractable>();
}

bool Selectable::IsInteractable() const { return IsOn() && Interface::IsInteractable(Object()); }

void Selectable::SetInteractable(bool isInteractable) {
    _isInteractable = isInteractable;
    Refresh();
}

void Selectable::Wear(const Ref<Sprite>& newNormal, const Ref<Sprite>& newPressed) {
    normal = newNormal;
    pressed = newPressed;
    Refresh();
}

void Selectable::Rest(float seconds) {
    _rest = AfterReal(seconds, [this] { Refresh(); });
    Refresh();
}

void Selectable::Refresh() {
    const Ref<Sprite>& look = !IsOn() ? disabled : _isPressed ? pressed : normal;
    if (body && look) body->sprite = look;
}

void Selectable::OnEnable() {  // it may have been switched off under the finger
    _isPressed = false;
    _sinking.Kill();
    if (_sunk != 0) Sink(0);
    Refresh();
}

void Selectable::Sink(float pixels) {
    _sunk = pixels;
    if (body) body->GetOrAdd<Rectangle>().SetSize(GetOrAdd<Rectangle>().Size() - Vector{0, pixels});
}

void Selectable::OnPress(Vector) {
    if (!IsInteractable()) return;
    _isPressed = true;
    Refresh();
    _sinking.Kill();
    _sinking = Tween::To<&Selectable::Sunk, &Selectable::Sink>(*this, SunkPixels, 0.05f).InRealTime();
}

void Selectable::OnRelease(Vector) {
    if (!std::exchange(_isPressed, false)) return;
    Refresh();
    _sinking.Kill();
    _sinking = Tween::To<&Selectable::Sunk, &Selectable::Sink>(*this, 0, 0.12f).Along(OutBack.By(4)).InRealTime();
}

void Button::Describe(Description& button) {
    Selectable::Describe(button);
    button.Fields<&Button::OnClickEvent, &Button::OnPressEvent, &Button::label, &Button::breathes>();
    button.Operations<&Button::Click>();
}

void Button::OnEnable() {
    Selectable::OnEnable();
    if (breathes && body)
        Tween::Scale(body->Object(), 1.02f, 0.8f).Along(InOutSine).BackAndForth().Endless().InRealTime();
}

void Button::OnDisable() {
    if (!breathes || !body) return;
    Tweens::KillAll(body->Object());
    body->Object().scale = {1, 1, 1};
}

void Button::OnPress(Vector place) {
    Selectable::OnPress(place);
    OnPressEvent.Raise();
}

void Button::Click() {
    if (IsRunning() && IsInteractable()) OnClickEvent.Raise();
}

void ToggleGroup::Describe(Description& group) { group.Fields<&ToggleGroup::mayBeAllOff>(); }

void Toggle::Describe(Description& toggle) {
    Selectable::Describe(toggle);
    toggle.Fields<&Toggle::OnChangeEvent, &Toggle::shownWhenOn, &Toggle::shownWhenOff, &Toggle::_isOn>();
}

void Toggle::Set(bool isOn, bool tells) {
    if (isOn == _isOn) return;
    _isOn = isOn;
    Show();
    if (const auto* group = isOn ? Object().GetInParents<ToggleGroup>() : nullptr) {
        const auto others = group->Object().GetAllInChildren<Toggle>(false);
        for (Toggle& other : Living(others))
            if (&other != this) other.Set(false, tells);
    }
    if (tells) OnChangeEvent.Raise(isOn);
}

void Toggle::OnClick() {
    if (!IsInteractable()) return;
    const auto* group = Object().GetInParents<ToggleGroup>();
    if (!_isOn || !group || group->mayBeAllOff) Set(!_isOn);
}

void Toggle::Show() {
    if (shownWhenOn) shownWhenOn->SetActive(_isOn);
    if (shownWhenOff) shownWhenOff->SetActive(!_isOn);
}

void Slider::Describe(Description& slider) {
    Selectable::Describe(slider);
    slider.Fields<&Slider::OnChangeEvent, &Slider::min, &Slider::max, &Slider::isWhole, &Slider::fill, &Slider::handle,
                  &Slider::_value>();
}

void Slider::Set(float value, bool tells) {
    value = std::clamp(isWhole ? std::round(value) : value, min, std::max(min, max));
    if (value == _value) return;
    _value = value;
    Show();
    if (tells) OnChangeEvent.Raise(value);
}

void Slider::Show() {
    const float share = max > min ? (_value - min) / (max - min) : 0;
    if (fill) fill->fillAmount = share;
    if (handle) handle->SetAnchor({{share, 0.5f}, {share, 0.5f}});
}

void Slider::OnPress(Vector place) {
    Selectable::OnPress(place);
    Follow(place);
}

void Slider::Follow(Vector place) {
    if (!IsInteractable()) return;
    const Rectangle* way = handle ? handle->Object().Parent()->Get<Rectangle>() : nullptr;
    const Rectangle& track = way ? *way : GetOrAdd<Rectangle>();
    const Area area = track.Local();
    const float share =
        (track.Object().ToLocal(Canvas::FromScreen(Object(), place)).x - area.left) / std::max(area.Width(), 1.f);
    Set(Mixed(min, max, std::clamp(share, 0.f, 1.f)));
}

void Bar::Describe(Description& bar) {
    bar.Fields<&Bar::fill, &Bar::remainder, &Bar::lowFill, &Bar::middleFill, &Bar::highFill, &Bar::_share>();
}

static void Fill(Image* image, float share, float seconds) {
    if (!image) return;
    Tweens::KillAll(*image);
    if (seconds > 0) Tween::To<&Image::fillAmount>(*image, share, seconds).InRealTime();
    else image->fillAmount = share;
}

void Bar::OnWake() {
    Set(_share);
    Fill(remainder, _share, 0);
}

void Bar::Set(float share, float seconds) {
    _share = std::clamp(share, 0.f, 1.f);
    Fill(fill, _share, seconds);
    Fill(remainder, _share, seconds + 0.4f);
    const Ref<Sprite>& look = _share > 0.5f ? highFill : _share > 0.25f ? middleFill : lowFill;
    if (fill && look) fill->sprite = look;
}

void Popup::Describe(Description& popup) {
    popup.Fields<&Popup::OnHiddenEvent, &Popup::panel>();
    popup.Operations<&Popup::Show, &Popup::Hide>();
}

void Popup::OnEnable() {
    if (!Pointer::WentUp()) _surprise = Time::Real();  // else the player has asked for it
    auto& group = GetOrAdd<CanvasGroup>();
    group.blocksInput = group.isInteractable = true;
    group.alpha = 0;
    Tweens::KillAll(group);
    Tween::To<&CanvasGroup::alpha>(group, 1, 0.15f).Along(Linear).InRealTime();
    if (!panel) return;
    panel->scale = {0.85f, 0.85f, 1};
    Tweens::KillAll(*panel);
    Tween::Scale(*panel, 1, 0.22f).Along(OutBack.By(2.6f)).InRealTime();
}

void Popup::Show() {
    Object().SetActive(true);
    if (!GetOrAdd<CanvasGroup>().isInteractable) OnEnable();  // it was on its way out
}

void Popup::Hide() {
    auto& group = GetOrAdd<CanvasGroup>();
    if (!group.isInteractable) return;
    group.blocksInput = group.isInteractable = false;
    Tweens::KillAll(group);
    Tween::To<&CanvasGroup::alpha>(group, 0, 0.12f).InRealTime().Then(this, [this] {
        Object().SetActive(false);
        OnHiddenEvent.Raise();
    });
    if (!panel) return;
    Tweens::KillAll(*panel);
    Tween::Scale(*panel, 0.9f, 0.12f).Along(InQuad).InRealTime();
}

void Skin::Describe(Description& skin) { skin.Fields<&Skin::_folder, &Skin::_name, &Skin::_images>(); }

void Skin::Wear(std::string_view name) {
    _name = std::string(name);  // it may not have woken yet
    for (Image& image : Living(_images))
        if (auto* sprite = Content::Get<Sprite>(Text(_folder, '/', _name, '-', image.Object().name)))
            image.sprite = sprite;
}

void InputField::Describe(Description& field) {
    Selectable::Describe(field);
    field.Fields<&InputField::OnChangeEvent, &InputField::OnSubmitEvent, &InputField::label, &InputField::hint,
                 &InputField::mostCharacters, &InputField::isSecret, &InputField::_value>();
}

static int CharacterCount(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

// Takes away the last character of a UTF-8 text.
static void Shorten(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

void InputField::SetValue(std::string value) {
    while (mostCharacters > 0 && CharacterCount(value) > mostCharacters) Shorten(value);
    if (value == _value) return;
    _value = std::move(value);
    Show();
    OnChangeEvent.Raise(_value);
}

void InputField::Select() {
    if (!IsInteractable()) return;
    if (_selected && _selected != this) _selected->Deselect();
    _selected = this;
    Keyboard::TakeText();  // what was typed before wasn't meant for it
    Show();
}

void InputField::Deselect() {
    if (!IsSelected()) return;
    _selected = nullptr;
    Show();
}

static std::string PastedLine() {
    std::string text = Device::Pasted();
    std::erase_if(text, [](unsigned char byte) { return byte < ' '; });
    return text;
}

void InputField::OnFrame() {
    if (!IsSelected()) return;
    if (Pointer::WentDown() && !GetOrAdd<Rectangle>().Has(Canvas::FromScreen(Object(), Pointer::Position())))
        return Deselect();
    std::string value = _value + Keyboard::TakeText();
    if (Keyboard::WentDown(SDLK_PASTE)) value += PastedLine();
    if (Keyboard::WentDown(SDLK_COPY) && !isSecret) Device::Copy(value);
    if (Keyboard::WentDown(SDLK_BACKSPACE)) Shorten(value);
    SetValue(std::move(value));
    Show();
    if (!Keyboard::WentDown(SDLK_RETURN) && !Keyboard::WentDown(SDLK_KP_ENTER)) return;
    Deselect();
    OnSubmitEvent.Raise(_value);
}

void InputField::Show() {
    if (!label) return;
    const bool showsHint = _value.empty() && !IsSelected();
    label->text = showsHint  ? hint
                  : isSecret ? std::string(static_cast<size_t>(CharacterCount(_value)), '*')
                             : AsTyped(_value);
    if (IsSelected() && std::fmod(Time::Real(), 1) < 0.5) label->text += '|';
    label->colour.a = showsHint ? 0.5f : 1;
}
