#include "ui/Touch.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "scene/World.h"
#include "ui/Graphic.h"
#include "ui/Widgets.h"
#include <algorithm>
#include <map>
#include <tuple>

constexpr float TremblingPixels = 20;  // a finger that moves less presses
constexpr float DoubleTapPixels = 60, DoubleTapSeconds = 0.4f;
constexpr float HastySeconds = 0.25f, LongestHasteSeconds = 1;  // who goes on tapping faster than that doesn't look
constexpr float TappingOnSeconds = 0.7f;  // between the taps of who taps his way through something

// What all groups above say, up to one that doesn't listen to its parents.
template <class Question>
static bool DoGroupsAgree(const SceneObject& object, Question question) {
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const auto* group = above->Get<CanvasGroup>();
        if (!group || !group->IsEnabled()) continue;
        if (!question(*group)) return false;
        if (group->ignoresParents) break;
    }
    return true;
}

bool Interface::IsInteractable(const SceneObject& object) {
    return DoGroupsAgree(object, [](const CanvasGroup& group) { return group.isInteractable; });
}

static bool IsClippedAway(const SceneObject& object, Vector worldPlace) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        if (const auto* rectangle = above->Get<Rectangle>();
            rectangle && rectangle->clips && !rectangle->Has(worldPlace))
            return true;
    return false;
}

// Goes through all that is on the canvases, topmost first, until one is accepted.
template <class Visit>
static void VisitElements(Visit visit) {
    // By how high they lie; those of one height in the order of the tree.
    std::multimap<std::tuple<bool, int, int>, Ref<Canvas>> canvases;
    const auto all = World::Current().Root().GetAllInChildren<Canvas>();
    for (Canvas& canvas : Living(all)) {
        const bool isOverlay = canvas.mode == Canvas::Mode::Overlay;
        if (canvas.IsRunning() && canvas.isVisible)
            canvases.insert({{isOverlay, isOverlay ? 0 : SortingLayers::Rank(canvas.layer), canvas.Height()}, canvas});
    }
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        auto graphics = canvas->second->Object().GetAllInChildren<Graphic>();
        std::ranges::reverse(graphics);
        for (Graphic& graphic : Living(graphics))
            if (graphic.IsRunning() && visit(*canvas->second, graphic)) return;
    }
}

std::vector<Ref<SceneObject>> Interface::HitsAt(Vector screenPlace) {
    std::vector<Ref<SceneObject>> hits;
    VisitElements([&](const Canvas& canvas, const Graphic& graphic) {
        const Vector place = canvas.FromScreen(screenPlace);
        const bool isHit = canvas.takesInput && graphic.takesInput && graphic.Reaches(place) &&
                           !IsClippedAway(graphic.Object(), place) &&
                           DoGroupsAgree(graphic.Object(), [](const CanvasGroup& group) { return group.blocksInput; });
        if (isHit) hits.emplace_back(graphic.Object());
        return false;
    });
    return hits;
}

template <class Question>
static SceneObject* FindTouchable(SceneObject* from, Question question) {
    for (; from; from = from->Parent())
        for (const auto& component : from->Components())
            if (auto* touchable = dynamic_cast<Touchable*>(component.get());
                touchable && component->IsRunning() && question(*touchable))
                return from;
    return nullptr;
}
static SceneObject* FindTouchable(SceneObject* from) {
    return FindTouchable(from, [](const Touchable&) { return true; });
}

template <class Action>
static void Tell(const SceneObject* object, Action action) {
    if (!object) return;
    std::vector<Ref<Component>> components;  // the later ones hear of it even if the first switches the object off
    for (const auto& component : object->Components())
        if (component->IsRunning()) components.emplace_back(*component);
    for (Component& component : Living(components)) {
        auto* touchable = dynamic_cast<Touchable*>(&component);
        if (!touchable) continue;
        try {
            action(*touchable);
        } catch (const std::exception& error) {
            HandlerList::Report(Text(component.Type().name, " on '", object->name, "'"), error);
        }
    }
}

// From its press to its release.
static struct Finger {
    Ref<SceneObject> hit, pressed, dragged;
    Vector start, last;
    bool hasLeft = false;      // the place where it came down
    bool isTappingOn = false;  // where he has just clicked
} finger;

// The last click on a control.
static struct {
    Ref<SceneObject> world, element;
    Vector place;
    bool isTappingOn = false;      // he had just tapped there before
    double time = 0, lastTap = 0;  // of the click, and of the last tap there since; in real time
} lastClick;

static bool IsNearLastClick(Vector place) {
    return lastClick.world && (place - lastClick.place).Length() < DoubleTapPixels;
}
static bool IsTappingOn(Vector place) {
    return IsNearLastClick(place) && Time::Real() < lastClick.lastTap + TappingOnSeconds;
}

// Whoever taps twice hasn't seen yet what has come in the place of what he clicked. A price waits for longer, and for
// whoever taps on until he stops.
static bool IsMeantForLastClick(const SceneObject* element, Vector place) {
    if (!IsNearLastClick(place) || element == lastClick.element) return false;
    const auto* control = element ? element->Get<Selectable>() : nullptr;
    const double now = Time::Real(), hasteEnd = lastClick.time + LongestHasteSeconds;
    const bool isHasty =
        control && control->hasPrice
            ? now < hasteEnd || (lastClick.isTappingOn && IsTappingOn(place))
            : now < std::max(lastClick.time + DoubleTapSeconds, std::min(hasteEnd, lastClick.lastTap + HastySeconds));
    if (!isHasty) return false;
    const auto hits = Interface::HitsAt(lastClick.place);
    const SceneObject* there = hits.empty() ? nullptr : FindTouchable(hits[0]);
    return !there || there != lastClick.element;  // else its neighbour is meant
}

// The finger stops a gliding list, or was on its way before a popup came.
static bool IsAccident(SceneObject& hit, Vector place) {
    const auto* popup = hit.GetInParents<Popup>();
    const auto isGliding = [place](const Touchable& touchable) { return touchable.IsGlidingAt(place); };
    return (popup && popup->IsSurprising()) || FindTouchable(&hit, isGliding);
}

static void Press(Vector place) {
    const auto hits = Interface::HitsAt(place);
    finger = {.start = place, .last = place};
    if (hits.empty()) return;
    Pointer::GiveToInterface();
    finger.hit = hits[0];
    SceneObject* element = FindTouchable(hits[0]);
    const bool isMeant = !IsMeantForLastClick(element, place) && !IsAccident(*hits[0], place);
    finger.isTappingOn = IsTappingOn(place);
    if (finger.isTappingOn) lastClick.lastTap = Time::Real();
    if (!isMeant) return;  // unless it becomes a drag
    finger.pressed = element;
    Tell(finger.pressed, [=](Touchable& touchable) { touchable.OnPress(place); });
}

static void Move(Vector place) {
    const Vector way = place - finger.start;
    if (!finger.hasLeft && way.Length() > TremblingPixels) {
        finger.hasLeft = true;
        finger.dragged =
            FindTouchable(finger.hit, [=](const Touchable& touchable) { return touchable.WantsDrag(way); });
        if (finger.dragged && finger.dragged != finger.pressed)
            Tell(std::exchange(finger.pressed, nullptr), [=](Touchable& touchable) { touchable.OnRelease(place); });
        Tell(finger.dragged, [](Touchable& touchable) { touchable.OnDragBegin(finger.start); });
    }
    if (!IsNearLastClick(place)) lastClick.isTappingOn = false;  // who scrolls has looked
    const Vector moved = place - std::exchange(finger.last, place);
    if (moved != Vector{}) Tell(finger.dragged, [=](Touchable& touchable) { touchable.OnDrag(place, moved); });
}

static void Release(Vector place) {
    const Finger last = std::exchange(finger, {});
    Tell(last.pressed, [=](Touchable& touchable) { touchable.OnRelease(place); });
    if (last.dragged) return Tell(last.dragged, [=](Touchable& touchable) { touchable.OnDragEnd(place); });
    const auto hits = Interface::HitsAt(place);
    if (!last.pressed || hits.empty() || FindTouchable(hits[0]) != last.pressed) return;
    Tell(last.pressed, [&](const Touchable& touchable) {
        if (touchable.IsControl())
            lastClick = {World::Current().Root(), last.pressed, place, last.isTappingOn, Time::Real(), Time::Real()};
    });
    Tell(last.pressed, [](Touchable& touchable) { touchable.OnClick(); });
}

static void TurnWheel(Vector place, float notches) {
    const auto hits = Interface::HitsAt(place);
    if (!hits.empty()) FindTouchable(hits[0], [=](Touchable& touchable) { return touchable.OnWheel(notches); });
}

void Interface::Advance() {
    const Vector place = Pointer::Position();
    if (Pointer::WentDown()) Press(place);
    if (finger.hit) Move(place);
    if (Pointer::WentUp()) Release(place);
    if (Pointer::Wheel() != 0) TurnWheel(place, Pointer::Wheel());
}

bool Interface::IsSeen(const SceneObject& element) {
    const auto* canvas = Canvas::Of(element);
    const auto* rectangle = element.Get<Rectangle>();
    if (!canvas || !canvas->isVisible || !rectangle || !element.IsActiveInScene()) return false;
    const Vector middle = rectangle->WorldMiddle(), place = canvas->ToScreen(middle), scale = element.WorldScale();
    return Area{0, 0, ScreenSize.x, ScreenSize.y}.Has(place) && scale.x != 0 && scale.y != 0 &&
           !IsClippedAway(element, middle) &&
           DoGroupsAgree(element, [](const CanvasGroup& group) { return group.alpha > 0; });
}

SceneObject* Interface::FindShown(std::string_view textOrName) {
    SceneObject* found = nullptr;
    VisitElements([&](const Canvas&, const Graphic& graphic) {
        SceneObject& object = graphic.Object();
        const auto* label = object.Get<Label>();
        const bool isMeant = object.name == textOrName || (label && WithoutTags(label->text) == textOrName);
        if (isMeant && IsSeen(object)) found = &object;
        return found != nullptr;
    });
    return found;
}

static Vector MiddleOf(const SceneObject& element) {
    return Canvas::Of(element)->ToScreen(element.Get<Rectangle>()->WorldMiddle());
}

bool Interface::IsUncovered(SceneObject& element) {
    if (!Canvas::Of(element) || !element.Get<Rectangle>()) return false;
    const auto hits = HitsAt(MiddleOf(element));
    return !hits.empty() && FindTouchable(hits[0]) == FindTouchable(&element);
}

bool Interface::Tap(SceneObject& element) {
    if (!IsUncovered(element)) return false;
    const Vector middle = MiddleOf(element);
    if (IsMeantForLastClick(FindTouchable(&element), middle) || IsAccident(element, middle)) return false;
    Pointer::Press(middle);
    Pointer::Release();
    return true;
}
