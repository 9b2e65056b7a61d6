#include "animation/Animator.h"
#include "base/Log.h"
#include "ui/Graphic.h"
#include <algorithm>

void Clip::Key::Describe(Description& key) { key.Fields<&Key::at, &Key::value, &Key::curve>(); }
void Clip::Track::Describe(Description& track) { track.Fields<&Track::object, &Track::property, &Track::keys>(); }
void Clip::Moment::Describe(Description& moment) { moment.Fields<&Moment::at, &Moment::call>(); }
void Clip::Describe(Description& clip) {
    clip.Fields<&Clip::name, &Clip::seconds, &Clip::loops, &Clip::startsAt, &Clip::tracks, &Clip::moments>();
}
void Animation::Transition::Describe(Description& transition) {
    transition.Fields<&Transition::from, &Transition::to, &Transition::when>();
}
void Animation::Describe(Description& animation) { animation.Fields<&Animation::clips, &Animation::transitions>(); }
void Animator::Describe(Description& animator) {
    animator.Fields<&Animator::animation, &Animator::speed, &Animator::clock>();
}

using Test = Animation::Condition::Test;
static constexpr std::pair<std::string_view, Test> comparisons[] = {
    {" == ", Test::Equals}, {" != ", Test::Differs}, {" > ", Test::IsMore}, {" < ", Test::IsLess}};

void ReadValue(Animation::Condition& condition, const Node& node, Reading&) {
    const std::string_view text = node.text;
    condition = {};
    if (text.empty()) return;
    for (const auto& [sign, test] : comparisons) {
        const size_t at = text.find(sign);
        if (at == std::string_view::npos) continue;
        condition = {text.substr(0, at), test};
        if (!ParseNumber(text.substr(at + sign.size()), condition.value))
            Mistake(node, Text("'", text, "' compares with no number"));
        return;
    }
    if (text[0] == '!') condition = {text.substr(1), Test::IsNotSet};
    else condition = {text, Test::IsSet};
}

void WriteValue(const Animation::Condition& condition, Node& node, const Writing& writing) {
    std::string text(condition.name.Text());
    if (condition.test == Test::IsNotSet) text = "!" + text;
    for (const auto& [sign, test] : comparisons)
        if (test == condition.test) Append(text, Text(sign, condition.value));
    WriteValue(text, node, writing);
}

const Clip* Animation::FindClip(std::string_view name) const {
    const auto found = std::ranges::find(clips, name, &Clip::name);
    return found == clips.end() ? nullptr : &*found;
}

void Animation::OnLoad() {
    for (Clip& clip : clips) {
        std::vector<Clip::Moment> inOrder;
        for (Clip::Moment& moment : clip.moments)
            inOrder.insert(std::ranges::upper_bound(inOrder, moment.at, {}, &Clip::Moment::at), std::move(moment));
        clip.moments = std::move(inOrder);
        if (clip.seconds > 0) continue;
        for (const Clip::Track& track : clip.tracks)
            if (!track.keys.empty()) clip.seconds = std::max(clip.seconds, track.keys.back().at);
        if (!clip.moments.empty()) clip.seconds = std::max(clip.seconds, clip.moments.back().at);
    }
}

void Animator::OnEnable() {
    if (!_clip && animation && !animation->clips.empty()) Play(animation->clips[0]);
}

void Animator::OnDisable() {
    _clip = nullptr;
    _values.clear();
    _triggers.clear();
}

bool Animator::HasState(std::string_view state) const { return animation && animation->FindClip(state); }
std::string_view Animator::State() const { return _clip ? _clip->name : std::string_view(); }

float Animator::ClipLength(std::string_view state, float otherwise) const {
    const Clip* clip = animation ? animation->FindClip(state) : nullptr;
    return clip ? clip->seconds : otherwise;
}

void Animator::Play(std::string_view state) {
    if (const Clip* clip = animation ? animation->FindClip(state) : nullptr) return Play(*clip);
    Log::Error("the animation of '", Object().name, "' has no state '", state, "'");
}

void Animator::Play(const Clip& clip) {
    _clip = &clip;
    _targets.clear();
    for (const Clip::Track& track : clip.tracks) _targets.emplace_back(Object().FindChild(track.object));
    _time = clip.startsAt.IsEmpty() ? 0 : clip.seconds * std::clamp(GetFloat(clip.startsAt), 0.0f, 1.0f);
    _nextMoment = 0;
    _isOver = false;
    ++_plays;
    Evaluate();
}

void Animator::OnFrame() {
    const float step = (clock == Clock::Real ? Time::RealStep() : Time::Step()) * speed;
    if (_clip && !_isOver && step > 0 && std::isfinite(step)) Advance(step);
    if (_clip) TakeTransition();
}

void Animator::Advance(float seconds) {
    const Clip& clip = *_clip;
    const int play = _plays;
    for (_time += seconds;; _time -= clip.seconds, _nextMoment = 0) {
        while (_nextMoment < clip.moments.size() && Time::HasCome(clip.moments[_nextMoment].at, _time)) {
            Tell(clip.moments[_nextMoment++].call);
            if (play != _plays || !_clip) return;
        }
        if (!clip.loops || clip.seconds <= 0 || _time < clip.seconds) break;
    }
    _isOver = !clip.loops && Time::HasCome(clip.seconds, _time);
    Evaluate();
    if (_isOver) OnEnd.Raise();
}

void Animator::Tell(const std::string& moment) {
    for (const auto& component : Object().Components()) {
        const Operation* operation = component->Type().FindOperation(moment);
        if (operation && *operation->signature == typeid(void()))
            return reinterpret_cast<void (*)(void*)>(operation->call)(component.get());
    }
    OnMoment.Raise(moment);
}

// The value of a track at some time; what a key leaves out is 0.
static std::array<float, 3> ValueAt(const Clip::Track& track, float time) {
    const auto value = [](const Clip::Key& key) {
        std::array<float, 3> parts{};
        std::copy_n(key.value.begin(), std::min(key.value.size(), parts.size()), parts.begin());
        return parts;
    };
    const auto next = std::ranges::upper_bound(track.keys, time, {}, &Clip::Key::at);
    if (next == track.keys.begin()) return value(*next);
    auto parts = value(*std::prev(next));
    if (next == track.keys.end() || track.property == "active") return parts;  // nothing is half active
    const float progress = next->curve.At((time - std::prev(next)->at) / (next->at - std::prev(next)->at));
    const auto to = value(*next);
    for (size_t i = 0; i < parts.size(); ++i) parts[i] = Mixed(parts[i], to[i], progress);
    return parts;
}

static void SetAlpha(const SceneObject& object, float alpha) {
    if (auto* group = object.Get<CanvasGroup>()) group->alpha = alpha;
    else if (auto* graphic = object.Get<Graphic>()) graphic->colour.a = alpha;
    else if (auto* sprite = object.Get<SpriteRenderer>()) sprite->colour.a = alpha;
}

void Animator::Evaluate() {
    if (!_clip) return;
    const int play = _plays;
    for (size_t i = 0; i < _targets.size() && play == _plays; ++i) {
        const Clip::Track& track = _clip->tracks[i];
        SceneObject* target = _targets[i];
        if (!target || track.keys.empty()) continue;
        const auto [x, y, z] = ValueAt(track, _time);
        if (track.property == "position") target->position = {x, y, z};
        else if (track.property == "rotation") target->rotation = Rotation::AboutZ(x);
        else if (track.property == "scale") target->scale = {x, y, z == 0 ? 1 : z};
        else if (track.property == "alpha") SetAlpha(*target, x);
        else if (track.property == "active" && target->IsActive() != (x >= 0.5f)) target->SetActive(x >= 0.5f);
    }
}

void Animator::SetTrigger(Name name) {
    if (std::ranges::find(_triggers, name) == _triggers.end()) _triggers.push_back(name);
}

void Animator::SetFloat(Name name, float value) {
    if (!std::isfinite(value)) value = 0;
    const auto found = std::ranges::find(_values, name, &std::pair<Name, float>::first);
    if (found == _values.end()) _values.emplace_back(name, value);
    else found->second = value;
}

float Animator::GetFloat(Name name) const {
    const auto found = std::ranges::find(_values, name, &std::pair<Name, float>::first);
    return found == _values.end() ? 0 : found->second;
}

bool Animator::HasCome(const Animation::Condition& condition) const {
    const float value = GetFloat(condition.name);
    switch (condition.test) {
    case Test::ClipIsOver: return _isOver;
    case Test::IsSet: return value != 0 || std::ranges::find(_triggers, condition.name) != _triggers.end();
    case Test::IsNotSet: return value == 0;
    case Test::Equals: return value == condition.value;
    case Test::Differs: return value != condition.value;
    case Test::IsMore: return value > condition.value;
    case Test::IsLess: return value < condition.value;
    }
    return false;
}

void Animator::TakeTransition() {
    if (!animation) return;
    for (const auto& [from, to, when] : animation->transitions) {
        if (from.empty() ? to == _clip->name : from != _clip->name) continue;
        if (!HasCome(when)) continue;
        std::erase(_triggers, when.name);
        return Play(to);
    }
}
