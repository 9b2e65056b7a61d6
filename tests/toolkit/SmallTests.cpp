/*
 * Tests small helpers one by one: rolling a chance, sending a signal, looking values up by key and
 * printing in colour. Random numbers are scripted or seeded, so the rolls come out the same in
 * each run. Assets are put into Content as JSON text after the types they name have been
 * registered.
 */
#include "toolkit/Chance.h"
#include "toolkit/Print.h"
#include "toolkit/Register.h"
#include "toolkit/Signal.h"
#include "toolkit/UniqueKey.h"
#include <doctest/doctest.h>

TEST_CASE("a chance succeeds as often as it says, and a sure failure draws no number") {
    // One scripted number is enough to catch a draw: had either failing roll taken the 0.5,
    // Value() wouldn't find it.
    Random::Script({0.5f});
    CHECK(!Chance(0).IsSuccess());
    CHECK(!Chance::IsSuccess(0.f));
    CHECK(Random::Value() == 0.5f);  // still there

    struct Case {
        std::string_view name;
        bool (*roll)();
        double share;
    };
    // The shares count whole numbers with both ends included: from 0 to 100 there are 101, of
    // which 0 to 30 are 31; from 10 to 50 there are 41, of which 10 to 30 are 21.
    for (const auto& [name, roll, share] :
         {Case{"always", [] { return Chance().IsSuccess(); }, 1},
          Case{"30 of 100", [] { return Chance(30).IsSuccess(); }, 31 / 101.0},
          Case{"30 of 10 to 50", [] { return Chance(30, 50, 10).IsSuccess(); }, 21 / 41.0},
          Case{"100 %, as a float", [] { return Chance::IsSuccess(100.f); }, 100 / 101.0}}) {
        CAPTURE(name);
        Random::Seed(7);
        int successes = 0;
        for (int i = 0; i < 100000; ++i) successes += roll();
        CHECK(successes / 100000.0 == doctest::Approx(share).epsilon(0.01));
    }
}

class Bell : public Component {
public:
    static void Describe(Description& bell) { bell.Operations<&Bell::Ring>(); }
    void Ring() { ++rings; }
    static inline int rings = 0;
};

TEST_CASE("a signal runs what templates bind to it, for as long as their objects live") {
    World world;
    RegisterToolkit();
    Content::Register<Bell>();
    Content::Open({});
    Content::Put("Landed.json", R"({"Signal": {}})");
    Content::Put("Tower.json",
                 R"({"Bell": {}, "SignalEmitter": {"signal": "Landed"}, "SignalReceiver": {"customEventsForSignals": [
        {"signal": "Landed", "OnEmittedSignal": ["@.Ring"]}, {"signal": "Landed", "OnEmittedSignal": ["@.Ring", "@.Ring"]}, {}]}})");
    SceneObject& tower = Content::Get<TemplateFile>("Tower")->Make(world.Root());
    // Three rings: one from the first entry, two from the second, which lists its operation twice,
    // and none from the empty third.
    tower.Get<SignalEmitter>()->EmitSignal();
    CHECK(std::exchange(Bell::rings, 0) == 3);

    auto* landed = Content::Get<Signal>("Landed");
    Bell& other = world.Root().AddChild("other").Add<Bell>();
    landed->AddListener<&Bell::Ring>(&other);
    landed->AddListener<&Bell::Ring>(&other);
    DestroyNow(tower);
    Emit(landed);
    CHECK(std::exchange(Bell::rings, 0) == 2);
    // One call takes away both entries of the same listener.
    landed->RemoveListener<&Bell::Ring>(&other);
    Emit(landed);
    CHECK(Bell::rings == 0);
}

TEST_CASE("keys with the same number are one key for lookups") {
    RegisterToolkit();
    Content::Open({});
    for (const auto& [name, id] : {std::pair("A", 4), std::pair("B", 4), std::pair("C", 5)})
        Content::Put(Text(name, ".json"), Text(R"({"UniqueKey": {"uniqueId": )", id, "}}"));
    UniqueKeyDictionary<std::string> scenes;
    CHECK(ReadJson(scenes, R"({"A": "lobby", "B": "battle"})", "scenes"));
    // B has the number 4 like A, so it finds the first text, while Entries() still counts both.
    CHECK(scenes.GetValue(*Content::Get<UniqueKey>("B")) == "lobby");
    CHECK(scenes.Entries().Count() == 2);
    CHECK(!scenes.ContainsKey(*Content::Get<UniqueKey>("C")));
    CHECK_THROWS_WITH(scenes.GetValue(5), "nothing is listed for the key 5");
}

TEST_CASE("a coloured line names its colour") {
    Log::Capture log;
    Print::Warning("Low", Colour::Hex(0xFF0000));
    CHECK(log.lines == std::vector<std::string>{"<color=#FF0000>Low</color>"});
}
