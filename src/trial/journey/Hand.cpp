#include "trial/journey/Hand.h"
#include "app/Session.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "toolkit/screen/UIFocus.h"
#include "trial/Script.h"
#include "ui/Canvas.h"

constexpr float GlanceSeconds = 0.4f;
constexpr float PatienceSeconds = 90;
constexpr int GlancesAtSwitchedOff = 5;  // a screen may be deaf while it comes up
constexpr float LongestSwipe = 500;
constexpr Vector Anywhere{540, 720};

// The buttons that lead on from what has come up by itself, best first. None of them costs anything.
constexpr std::string_view WaysOn[] = {"DailyGift/Claim", "Skip",       "Collect",        "Welcome",
                                       "KeepRun",         "Understood", "Continue",       "Prompt/No",
                                       "Cancel",          "Tear",       "SkillInfo/Back", "Close"};

static std::string PathOf(const SceneObject& thing) {
    return thing.Parent() && thing.Parent()->Parent() ? Text(PathOf(*thing.Parent()), '/', thing.name) : thing.name;
}

static void Gather(SceneObject& thing, std::string_view path, Hand::Things& found) {
    const size_t slash = path.find('/');
    for (const auto& child : thing.Children()) {
        if (!child->IsActiveInScene()) continue;
        const bool isNamed = child->name == path.substr(0, slash);
        if (isNamed && slash == path.npos) found.emplace_back(*child);
        else Gather(*child, isNamed ? path.substr(slash + 1) : path, found);
    }
}

Hand::Things Hand::FindAll(std::string_view path, SceneObject* within) {
    Things found;
    Gather(within ? *within : World::Current().Root(), path, found);
    return found;
}

SceneObject* Hand::Find(std::string_view path, SceneObject* within) {
    const Things found = FindAll(path, within);
    return found.empty() ? nullptr : found.front().Get();
}

bool Hand::IsDotted(std::string_view path) {
    for (const auto dots = FindAll(Text(path, "/Badge")); const SceneObject& dot : Living(dots))
        if (dot.GetInChildren<Image>()) return true;
    return false;
}

bool Hand::Says(SceneObject& thing, std::string_view text) {
    return std::ranges::any_of(thing.GetAllInChildren<Label>(),
                               [text](const Label* label) { return WithoutTags(label->text) == text; });
}

void Hand::Wait(float seconds) {
    for (const double end = Time::Real() + seconds; Time::Real() < end;) _playFrame();
}

static std::string WhatLiesAt(Vector place) {
    const auto hits = Interface::HitsAt(place);
    return hits.empty() ? "nothing" : PathOf(*hits.front());
}

std::string Hand::WhatHeSees() { return WhatLiesAt(Anywhere); }

void Hand::WaitUntil(const std::function<bool()>& hasCome, float seconds, std::string_view forWhat) {
    for (const double end = Time::Real() + seconds; !hasCome(); _playFrame())
        if (Time::Real() > end) throw Stuck(Text("he waits for ", forWhat, " and sees ", WhatHeSees()));
}

static Vector MiddleOf(const SceneObject& thing) {
    return Canvas::Of(thing)->ToScreen(thing.Get<Rectangle>()->WorldMiddle());
}

static bool IsSwitchedOn(const SceneObject& thing) {
    const auto* button = thing.GetInParents<Selectable>();
    return !button || button->IsInteractable();
}

static bool IsInReach(const SceneObject& thing) {
    if (!Interface::IsSeen(thing) || !IsSwitchedOn(thing)) return false;
    const auto hits = Interface::HitsAt(MiddleOf(thing));
    return !hits.empty() && hits.front()->GetInParents<Selectable>() == thing.GetInParents<Selectable>();
}

// It would press no button, unless the whole screen is one.
static bool MayTapAnywhere() {
    const auto hits = Interface::HitsAt(Anywhere);
    const Selectable* button = hits.empty() ? nullptr : hits.front()->GetInParents<Selectable>();
    return !button || button->Get<Rectangle>()->Size().y > ScreenSize.y / 2;
}

void Hand::TapAt(Vector place) {
    Pointer::Press(place);
    Pointer::Release();
    Wait(GlanceSeconds);
}

// He holds still before he lets go, so that a list stays where it is.
void Hand::Drag(Vector from, Vector to) {
    constexpr int steps = 6;
    Pointer::Press(from);
    for (int step = 0; step <= steps; ++step) {
        Pointer::MoveTo(Mixed(from, to, static_cast<float>(step) / steps));
        _playFrame();
    }
    Wait(GlanceSeconds);
    Pointer::Release();
    Wait(GlanceSeconds);
}

bool Hand::Tap(SceneObject* thing) {
    const Ref<SceneObject> target = thing;
    if (!Uncover(target)) return false;
    TapAt(MiddleOf(*target));
    return true;
}

bool Hand::Uncover(std::string_view path) { return Uncover(Ref<SceneObject>(Find(path))); }

bool Hand::Uncover(Ref<SceneObject> thing) {
    const double end = Time::Real() + PatienceSeconds;
    for (int glances = 0; thing && thing->IsActiveInScene() && !Session::IsLoading();) {
        if (IsInReach(*thing)) return true;
        if (Time::Real() > end) throw Stuck(Text(PathOf(*thing), " stays under ", WhatLiesAt(MiddleOf(*thing))));
        if (FollowSpotlight() || GoOn(thing)) continue;

        const auto* list = thing->GetInParents<ScrollView>();
        const auto hits = Interface::HitsAt(MiddleOf(list ? list->viewport->Object() : *thing));
        const bool isCovered = !hits.empty() && Canvas::Of(*hits.front()) != Canvas::Of(*thing);
        if (isCovered && MayTapAnywhere()) TapAt(Anywhere);
        else if (!isCovered && !IsSwitchedOn(*thing) && ++glances > GlancesAtSwitchedOff) return false;
        else if (!isCovered && list && IsSwitchedOn(*thing)) ScrollTo(*thing);
        else Wait(GlanceSeconds);
    }
    return false;
}

void Hand::ScrollTo(SceneObject& thing) {
    const Vector middle = MiddleOf(thing.GetInParents<ScrollView>()->viewport->Object());
    const float way = std::clamp(middle.y - MiddleOf(thing).y, -LongestSwipe, LongestSwipe);
    if (std::abs(way) < LongestSwipe / 10) return Wait(GlanceSeconds);
    Drag(middle - Vector{0, way / 2}, middle + Vector{0, way / 2});
}

bool Hand::FollowSpotlight() {
    const Ref<UIFocus> spotlight = ::Find<UIFocus>();
    if (!spotlight || !spotlight->IsRunning()) return false;
    Wait(GlanceSeconds);
    if (!spotlight || !spotlight->IsRunning()) return true;
    const SceneObject& cover = spotlight->Object();
    TapAt(Canvas::Of(cover)->ToScreen(cover.ToWorld(spotlight->HoleMiddle())));
    return true;
}

bool Hand::GoOn(const SceneObject* staying) {
    for (const std::string_view way : WaysOn)
        for (const auto buttons = FindAll(way); const SceneObject& button : Living(buttons)) {
            if (!button.Get<Selectable>() || (staying && Canvas::Of(button) == Canvas::Of(*staying))) continue;
            if (!IsInReach(button)) continue;
            TapAt(MiddleOf(button));
            return true;
        }
    return false;
}

bool Hand::CloseSomething() { return GoOn(nullptr); }
