/*
 * Checks toolkit components by building small objects from JSON templates in a bare world,
 * stepping time by hand and comparing what was recorded. Event components are wired in the JSON to
 * the operations of Diary, which adds one letter per call, so a string such as "aa" gives both the
 * number and the order of the calls. Components without events are judged by positions, colours,
 * switches or label texts instead. Each test builds its own ComponentWorld, which must register
 * the component types before a template that names them is made.
 */
#include "base/Random.h"
#include "engine/Register.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "scene/Scenes.h"
#include "toolkit/GlobalLoader.h"
#include "toolkit/Register.h"
#include "toolkit/events/CustomEvents.h"
#include "toolkit/motion/Followers.h"
#include "toolkit/motion/Showing.h"
#include "toolkit/values/Tweaker.h"
#include <doctest/doctest.h>

// Notes what it is told.
class Diary : public Component {
public:
    // Makes A and B known as operations, which lets the event lists in the JSON call them by "@.A"
    // and "@.B".
    static void Describe(Description& diary) { diary.Operations<&Diary::A, &Diary::B>(); }
    void A() { notes += 'a'; }
    void B() { notes += 'b'; }
    // Hands over the notes and leaves them empty, so each check sees only what was told since the
    // one before.
    static std::string Take() { return std::exchange(notes, {}); }
    // Shared by all diaries and outlives any world, which is why ComponentWorld empties it when it
    // starts.
    static inline std::string notes;
};

// A world with the engine's and the toolkit's components and content that the tests put in
// themselves.
struct ComponentWorld : World {
    ComponentWorld() {
        RegisterEngine();
        RegisterToolkit();
        Content::Register<Diary>();
        Content::Open({});
        // Drops letters that an earlier test or loop round left in the static notes.
        Diary::Take();
    }
    // Stores every template under the same name, so a further call replaces the template while the
    // objects made before stay in the world.
    SceneObject& Make(std::string json) {
        Content::Put("Made.json", std::move(json));
        return Content::Get<TemplateFile>("Made")->Make(Root());
    }
};

TEST_CASE("templates react to the moments of an object's life") {
    ComponentWorld world;
    // Making the object runs the awake and the enable events at once, hence two letters before any
    // frame. The start event waits for the first frame.
    SceneObject& object = world.Make(
        R"({"Diary": {}, "OnAwakeCustomEvents": {"doOnAwake": ["@.A"]}, "OnStartCustomEvents": {"doOnStart": ["@.B"]},
        "OnEnableCustomEvents": {"doOnEnable": ["@.A"], "doOnDisable": ["@.B"]}, "DelayedCustomEvent": {"customEvent": ["@.A"]}})");
    CHECK(Diary::Take() == "aa");
    world.Frame(0.1f);
    CHECK(Diary::Take() == "b");
    object.Get<DelayedCustomEvent>()->InvokeCustomEvent(0.2f);
    // Switching off tells doOnDisable immediately. The delayed event was asked for 0.2 s ahead and
    // still comes although its object is now inactive, which the last check relies on.
    object.SetActive(false);
    CHECK(Diary::Take() == "b");
    world.Run(0.4f, 0.1f);
    CHECK(Diary::Take() == "a");
}

// Each round makes the trigger and its visitors on the same spot. The letters before the first bar
// are the entries, and each further part holds what one departing Ball caused.
TEST_CASE("a trigger tells of tagged visitors, or only of the first and the last") {
    struct Case {
        std::string_view fields, notes;
    };
    for (const auto& [fields, notes] : {Case{"", "aa|b|b"}, Case{R"("onlyAllowOne": true, )", "a|b|b"}}) {
        ComponentWorld world;
        // The extra fields are spliced in front of compareTag, so a text that isn't empty must end
        // with a comma.
        world.Make(Text(R"({"Diary": {}, "Collider": {}, "OnTriggerEnterCustomEvents": {)", fields,
                        R"("compareTag": "Ball", "EnteredTrigger": ["@.A"], "ExitedTrigger": ["@.B"]}})"));
        std::vector<SceneObject*> visitors;
        for (const auto tag : {"Ball", "Ball", "Stone"})
            visitors.push_back(&world.Make(Text(R"({"tag": ")", tag, R"(", "Collider": {}, "Body": {}})")));
        world.Frame(0.1f);
        std::string seen = Diary::Take();
        for (SceneObject* visitor : visitors) {
            // The visitors leave one at a time with a frame between them, otherwise the exits
            // couldn't be told apart.
            visitor->position = {10, 0};
            world.Frame(0.1f);
            // The Stone gets no part of its own. Had its departure been told, the letter would
            // still be in the diary and fail the last check.
            if (visitor != visitors[2]) seen += "|" + Diary::Take();
        }
        CHECK(seen == notes);
        CHECK(Diary::Take() == "");
    }
}

// The camera is needed to turn places in the world into places on the screen. The first press
// lands 0.2 beside the collider's middle, the second at the origin, well away from it. Both share
// one diary, so a single letter proves that the first was told once and the second not at all.
TEST_CASE("a press on an object's collider is told, one beside it isn't") {
    ComponentWorld world;
    world.Make(R"({"Camera": {}})");
    world.Make(
        R"({"position": [2, 3], "Diary": {}, "Collider": {}, "OnMouseDownCustomEvents": {"DoOnMouseDown": ["@.A"]}})");
    for (const Vector place : {Vector{2.2f, 3}, Vector{0, 0}}) {
        Pointer::Press(Camera::Main()->ToScreen(place));
        Pointer::Release();
        world.Run(0.5f, 0.1f);
    }
    CHECK(Diary::Take() == "a");
}

TEST_CASE("a film shows its frames in turn and stands still while it is switched off") {
    ComponentWorld world;
    SceneObject& film = world.Make(
        R"({"ObjectHideShowLooped": {"objects": ["@0", "@1", "@2"]}, "children": [{"name": "0"}, {"name": "1", "active": false}, {"name": "2", "active": false}]})");
    // Lists the frames that are switched on. IsActive has to give a child's own switch here, since
    // the film itself is off during one of the checks.
    const auto shown = [&] {
        std::string names;
        for (const auto& frame : film.Children())
            if (frame->IsActive()) names += frame->name;
        return names;
    };
    std::string seen;
    // Two steps of 0.125 s make one frame of the film, and both numbers are exact in binary, so no
    // rounding shifts the change. The name is read before the time runs: 0, 1, 2, 0. The fourth
    // run then leaves frame 1 showing.
    for (int i = 0; i < 4; ++i) {
        seen += shown();
        world.Run(0.25f, 0.125f);
    }
    CHECK(seen == "0120");
    film.SetActive(false);
    world.Run(1, 0.125f);
    CHECK(shown() == "1");
    // The film goes on from frame 1 to frame 2. It neither starts again nor catches up on the
    // second it was off.
    film.SetActive(true);
    world.Run(0.25f, 0.125f);
    CHECK(shown() == "2");
}

TEST_CASE("what hides the player shows its own colours again when the last trigger is left") {
    ComponentWorld world;
    SceneObject& tree = world.Make(
        R"({"SpriteRenderer": {"colour": "#FF0000"}, "Collider": {}, "Body": {}, "FadeWhenPlayerBehind": {"fadeColour": "#00FF00"}})");
    // Two triggers half a unit apart, so that the tree can leave one while it still touches the
    // other.
    for (const float x : {0.f, 0.5f})
        world.Make(Text(R"({"position": [)", x, R"(, 0], "Collider": {}, "FadeWhenPlayerBehindTrigger": {}})"));
    std::string colours;
    // At 0 the tree is over both triggers. At 1.2 it is 1.2 from the first but only 0.7 from the
    // second, so it must stay faded. At 5 it is clear of both and its red returns.
    for (const float x : {0.f, 1.2f, 5.f}) {
        tree.position = {x, 0};
        world.Frame(0.1f);
        colours += tree.Get<SpriteRenderer>()->colour.ToText();
    }
    CHECK(colours == "#00FF00#00FF00#FF0000");
}

TEST_CASE("followers keep their distance, each in its way") {
    ComponentWorld world;
    SceneObject& made = world.Make(R"({"children": [{"name": "target"},
        {"name": "near", "position": [1, 2], "FollowTransform": {"target": "@target"}}, {"name": "sideways", "position": [1, 2], "FollowTransformXYZ": {"target": "@target", "followX": true}}]})");
    SceneObject& target = *made.FindChild("target");
    SceneObject& child = target.AddChild("child");
    auto& parted = child.Add<FollowParent>();
    // This frame passes before the target moves, so the followers start from their distance of (1,
    // 2) to a target at the origin.
    world.Frame(0.1f);
    target.position = {5, 5};
    world.Frame(0.1f);
    // The target moved by (5, 5). One follower keeps the whole distance and gets to (6, 7), while
    // the other follows only in x and keeps its y of 2.
    CHECK(made.FindChild("near")->position == Vector{6, 7});
    CHECK(made.FindChild("sideways")->position == Vector{6, 2});
    // FollowParent takes its object out from under the parent and has it follow from the root.
    // Deactivating puts it back with a local position of zero.
    CHECK(child.Parent() == &world.Root());
    CHECK(child.position == Vector{5, 5});
    parted.Deactivate();
    CHECK(child.Parent() == &target);
    CHECK(child.position == Vector{});

    SceneObject& walker = world.Make(R"({"Body": {}, "MoveTowardsTarget": {"rb": "@", "speed": 1}})");
    auto& mover = *walker.Get<MoveTowardsTarget>();
    mover.SetTarget(&target);
    // If this second call were heeded the walker would head left. It has to keep the course to (5,
    // 5), and at speed 1 it covers 0.5 in half a second.
    target.position = {-5, 5};
    mover.SetTarget(&target);  // too soon for a new point
    world.Run(0.5f, 0.02f);
    CHECK((walker.position - Vector{5, 5}.Normalized() * 0.5f).Length() < 0.001f);
    // Without a target the walker stops where it is, so the same place is expected again.
    mover.SetTarget(nullptr);
    world.Run(0.5f, 0.02f);
    CHECK((walker.position - Vector{5, 5}.Normalized() * 0.5f).Length() < 0.001f);
}

TEST_CASE("a slider tweaks a number in steps") {
    ComponentWorld world;
    Content::Put("Speed.json", R"({"PersistentFloat": {"defaultValue": 2}})");
    SceneObject& row = world.Make(
        R"({"Canvas": {}, "Rectangle": {}, "Slider": {}, "TweakableDataUI": {"tweakableFloat": "Speed", "slider": "@", "labelText": "@name", "dataText": "@data",
        "snap": 0.5, "max": 5}, "children": [{"name": "name", "Label": {}}, {"name": "data", "Label": {}}]})");
    const auto& speed = *Content::Get<PersistentFloat>("Speed");
    CHECK(speed.Value() == 2);
    CHECK(row.FindChild("name")->Get<Label>()->text == "Speed");
    // The slider's value is the number itself, not a share of the maximum. With steps of 0.5, 0.74
    // is 1.48 steps and goes to 0.5, while 0.76 is 1.52 steps and goes to 1. The stored number and
    // the text with its two decimals both take the snapped value.
    for (const auto& [slider, text, value] : {std::tuple(0.74f, "0.50", 0.5f), std::tuple(0.76f, "1.00", 1.f)}) {
        row.Get<Slider>()->Set(slider);
        CHECK(row.FindChild("data")->Get<Label>()->text == text);
        CHECK(speed.Value() == value);
    }
}

TEST_CASE("the global object is made once and kept") {
    ComponentWorld world;
    Log::Capture log;
    // There is no template yet, so the call only logs one line. It must not spoil the later calls,
    // which find the template.
    GlobalLoader::LoadGlobalPrefab();
    CHECK(log.lines.size() == 1);
    Content::Put("Global.json", R"({"name": "Something"})");
    GlobalLoader::LoadGlobalPrefab();
    GlobalLoader::LoadGlobalPrefab();
    CHECK(Scenes::Kept().Children().size() == 1);
    // The template calls itself Something, yet the kept object is found as Global, so the loader
    // gives it that name.
    CHECK(Scenes::Kept().FindChild("Global") == GlobalLoader::globalPrefabInstance);
}
