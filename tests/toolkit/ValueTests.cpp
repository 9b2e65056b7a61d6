/*
 * Tests numbers that outlast a run of the game, and what templates and curves make of numbers.
 * ValueWorld sets up a world with two PersistentFloat assets and a database that stores them under
 * one name in SaveStore. Calling its LoadContent again stands for a new start: the assets come
 * back with their defaults, and only what was stored can change them.
 */
#include "toolkit/Register.h"
#include "toolkit/Save.h"
#include "toolkit/values/FloatComponents.h"
#include "toolkit/values/XYCurve.h"
#include <doctest/doctest.h>

// Two numbers that a database keeps.
struct ValueWorld : World {
    ValueWorld() {
        RegisterToolkit();
        LoadContent();
    }
    void LoadContent() {  // as after a new start of the game
        Content::Open({});
        Content::Put("Speed.json", R"({"PersistentFloat": {"defaultValue": 3, "minLimit": 0, "maxLimit": 10}})");
        Content::Put("Size.json", R"({"PersistentFloat": {"defaultValue": 1}})");
        Content::Put(
            "Database.json",
            R"({"PersistentFloatDatabase": {"databaseName": "tuning", "persistentFloats": ["Speed", "Size"]}})");
    }
    SceneObject& Make(std::string_view path) { return Content::Get<TemplateFile>(path)->Make(Root()); }
};
// Looks the number up on each call, so that after LoadContent a test gets the new one and doesn't
// hold on to the old.
static PersistentFloat& Number(std::string_view path) { return *Content::Get<PersistentFloat>(path); }

TEST_CASE("a slot answers its default until something is stored") {
    ValueWorld world;
    const Save<int> slot("chests", 7);
    CHECK(slot.Value() == 7);
    CHECK(!SaveStore::Exists("chests"));
    slot.SetValue(3);
    CHECK(Save<int>("chests").Value() == 3);
    slot.Delete();
    CHECK(slot.Value() == 7);
}

TEST_CASE("a database keeps its numbers: half a second after the last change, or when it goes") {
    ValueWorld world;
    SceneObject* database = &world.Make("Database");
    CHECK(Number("Speed").Value() == 3);
    world.Run(1, 0.1f);
    // Clears what may have been stored so far, so that the Exists check below speaks only of the
    // changes that follow.
    SaveStore::Delete("tuning");

    Number("Speed").SetValue(12);
    CHECK(Number("Speed").Value() == 10);
    world.Run(0.4f, 0.1f);
    Number("Size").SetValue(2);
    world.Run(0.4f, 0.1f);
    // Speed changed 0.8 s ago but Size only 0.4 s ago, and the later change began the half second
    // anew. The next 0.3 s make it 0.7 s.
    CHECK(!SaveStore::Exists("tuning"));
    world.Run(0.3f, 0.1f);
    CHECK(SaveStore::Load<std::map<std::string, float>>("tuning") ==
          std::map<std::string, float>{{"Speed", 10}, {"Size", 2}});

    Number("Speed").SetValue(4);
    DestroyNow(*database);
    // Speed is back at its default of 3, so the 4 below can only come from what the database
    // stored as it was destroyed, with no half second of waiting.
    world.LoadContent();
    world.Make("Database");
    CHECK(Number("Speed").Value() == 4);
    CHECK(Number("Size").Value() == 2);
}

TEST_CASE("templates compare, change and combine numbers") {
    ValueWorld world;
    Number("Speed").SetValue(6);
    Number("Size").SetValue(2);
    Content::Put("Lab.json", R"({
        "PersistentFloatCompare": {"persistentFloat": "Speed", "comparison": "LessThan", "comparedWith": "Size", "MatchedComparison": ["@.SetAs"]},
        "PersistentFloatModifierStatic": {"modifiedData": "Speed", "modifier": "Size"},
        "PersistentFloatOperation": {"operandA": "Speed", "operandB": "Size", "OnResult": ["@Result.SetAs"]},
        "children": [{"name": "Result", "PersistentFloatModifierDynamic": {"persistentFloat": "Out"}}]})");
    Content::Put("Out.json", R"({"PersistentFloat": {}})");
    SceneObject& lab = world.Make("Lab");
    // 6 / 2 gives 3, and as 3 isn't less than the Size of 2, the comparison doesn't call SetAs.
    lab.Get<PersistentFloatModifierStatic>()->Divide();
    CHECK(Number("Speed").Value() == 3);
    lab.Get<PersistentFloatOperation>()->Subtract();
    CHECK(Number("Out").Value() == 1);
    Number("Speed").SetValue(1);  // smaller than the size, and so set to it
    CHECK(Number("Speed").Value() == 2);
    lab.Get<PersistentFloatModifierStatic>()->SetEnabled(false);
    // Would make it 2 / 2 = 1 if a disabled component still acted.
    lab.Get<PersistentFloatModifierStatic>()->Divide();
    CHECK(Number("Speed").Value() == 2);
}

TEST_CASE("levels are read from a curve of experience") {
    ValueWorld world;
    Content::Put(
        "Levels.json",
        R"({"XYCurve": {"xyCurve": [{"x": 0, "y": 0, "slopeOut": 100}, {"x": 4, "y": 400, "slopeIn": 100}]}})");
    // The curve rises by 100 experience a level, so 225 is level 2 and a quarter of the way on. At
    // 300 the answer is already the last level, 4, with full progress, and at 900, beyond the
    // curve's end, it is the same.
    XpVisualizer levels(*Content::Get<XYCurve>("Levels"));
    struct Case {
        float xp;
        int level;
        float progress;
    };
    for (const auto& [xp, level, progress] :
         {Case{0, 0, 0}, Case{150, 1, 0.5f}, Case{225, 2, 0.25f}, Case{300, 4, 1}, Case{900, 4, 1}}) {
        CAPTURE(xp);
        CHECK(levels.GetCurrentLevel(xp) == level);
        CHECK(levels.GetProgress(xp) == doctest::Approx(progress));
    }
}
