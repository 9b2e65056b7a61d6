#include "base/Random.h"
#include "scene/Background.h"
#include "scene/WiredEvent.h"
#include <doctest/doctest.h>

// What happened, in order, for one comparison at the end.
static std::string diary;
static std::string Diary() { return std::exchange(diary, {}); }
static void Note(std::string_view what) { diary += Text(diary.empty() ? "" : " ", what); }

static SceneObject& Add(std::string name) { return World::Current().Root().AddChild(std::move(name)); }

struct TestWorld : World {
    TestWorld() { diary.clear(); }
};

class Witness : public Component {
public:
    static void Describe(Description& witness) {
        witness.Fields<&Witness::friendly, &Witness::OnRing>();
        witness.Operations<&Witness::Hear, &Witness::HearNumber>();
    }
    void Say(std::string_view what) { Note(Text(Object().name, what)); }
    void Hear() { Say("!"); }
    void HearNumber(int number) { Say(Text(number)); }
    Routine Tell();
    Routine TellTwice();

    Ref<Witness> friendly;
    WiredEvent<int> OnRing;

private:
    void OnWake() override { Say(":wake"); }
    void OnEnable() override { Say(":enable"); }
    void OnStart() override { Say(":start"); }
    void OnFixedStep() override { Say(":fixed"); }
    void OnFrame() override { Say(":frame"); }
    void OnLateFrame() override { Say(":late"); }
    void OnDisable() override { Say(":disable"); }
    void OnDestroy() override { Say(":destroy"); }
    void OnQuit() override { Say(":quit"); }
};

class Early : public Witness {
public:
    static void Describe(Description& early) { early.wakeOrder = early.startOrder = -1; }
};

TEST_CASE("a component lives through its steps in order") {
    auto world = std::make_unique<TestWorld>();
    SceneObject& a = Add("a");
    Ref<Witness> witness = a.Add<Witness>();
    CHECK(Diary() == "a:wake a:enable");
    world->Frame(0.02f);
    CHECK(Diary() == "a:start a:fixed a:frame a:late");

    a.SetActive(false);
    world->Frame(0.02f);
    a.SetActive(true);
    CHECK(Diary() == "a:disable a:enable");

    Destroy(a);
    CHECK(world->Root().Children().empty());
    CHECK(witness);
    world->Frame(0.01f);
    CHECK(Diary() == "a:frame a:late a:disable a:destroy");
    CHECK(!witness);

    Add("b").Add<Witness>();
    world.reset();
    CHECK(Diary() == "b:wake b:enable b:quit b:disable b:destroy");
}

TEST_CASE("all wake before any starts, each in its type's order") {
    TestWorld world;
    SceneObject& group = Add("group");
    group.SetActive(false);
    group.AddChild("a").Add<Witness>();
    group.AddChild("b").Add<Early>();
    CHECK(Diary() == "");
    group.SetActive(true);
    world.Frame(0);
    CHECK(Diary() == "b:wake a:wake b:enable a:enable b:start a:start b:frame a:frame b:late a:late");
}

class Bell : public Component {
public:
    void Once(int) {
        Note("once");
        OnRing.Remove<&Bell::Once>(this);
    }
    void Number(int number) { Note(Text(number)); }
    void Plain() { Note("plain"); }
    void AddPlain(int) { OnRing.Add<&Bell::Plain>(this); }
    void End(int) { DestroyNow(Object()); }
    void Fail() { throw std::runtime_error("cracked"); }
    Event<int> OnRing;
};

TEST_CASE("an event calls its handlers over a snapshot") {
    Log::Capture log;
    TestWorld world;
    Bell& bell = Add("bell").Add<Bell>();
    Bell& other = Add("other").Add<Bell>();
    bell.OnRing.Add<&Bell::Fail>(&bell);
    bell.OnRing.Add<&Bell::Once>(&bell);
    bell.OnRing.Add<&Bell::AddPlain>(&bell);
    bell.OnRing.Add<&Bell::Number>(&other);
    bell.OnRing.Add<&Bell::Number>(&other);
    bell.OnRing.Raise(1);
    CHECK(Diary() == "once 1 1");
    REQUIRE(log.lines.size() == 1);
    CHECK(log.lines[0].starts_with("the handler "));
    CHECK(log.lines[0].ends_with(" failed: cracked"));
    bell.OnRing.Remove<&Bell::Number>(&other);
    bell.OnRing.Raise(2);
    CHECK(Diary() == "2 plain");
    DestroyNow(other.Object());
    bell.OnRing.RemoveAll();
    bell.OnRing.Add<&Bell::End>(&bell);
    bell.OnRing.Add<&Bell::Plain>(&bell);
    bell.OnRing.Raise(3);
    CHECK(Diary() == "");
}

TEST_CASE("a handler of a dead object is never taken for one of the object in its place") {
    struct Guest : Tracked {
        void Greet() { ++greetings; }
        int greetings = 0;
    };
    Event<> arrival;
    std::optional<Guest> guest(std::in_place);
    arrival.Add<&Guest::Greet>(&*guest);
    guest.emplace();
    arrival.Add<&Guest::Greet>(&*guest);
    arrival.Remove<&Guest::Greet>(&*guest);
    arrival.Raise();
    CHECK(guest->greetings == 0);
}

Routine Witness::Tell() {
    Say("1");
    co_await NextFrame();
    Say("2");
    co_await GameSeconds(0.1f);
    Say("3");
    co_await RealSeconds(0.1f);
    Say("4");
}
Routine Witness::TellTwice() {
    co_await Tell();
    const int answer = co_await InBackground([] { return 42; });
    Say(Text("=", answer));
    co_await InBackground([]() -> int { throw std::runtime_error("no answer"); });
}

TEST_CASE("routines wait by their clocks and end with their object") {
    Log::Capture log;
    TestWorld world;
    Witness& a = *Add("a").Add<Early>().Get<Witness>();
    a.SetEnabled(false);  // silent steps; routines go on
    Diary();
    Routine first = a.TellTwice();
    CHECK(Diary() == "a1");
    Time::SetScale(0.5f);
    world.Run(0.19f);
    CHECK(Diary() == "a2");
    world.Run(0.02f);
    CHECK(Diary() == "a3");
    while (first.IsRunning()) world.Frame(0.05f);
    CHECK(Diary() == "a4 a=42");
    first = {};
    CHECK(log.lines == std::vector<std::string>{"a routine failed: no answer"});

    a.Tell();
    a.Object().SetActive(false);
    a.Object().SetActive(true);
    world.Run(1);
    CHECK(Diary() == "a1");
}

class Trouble : public Component {
public:
    std::function<void(Trouble&)> cause;
    Routine EndMyself() {
        co_await NextFixedStep();
        Note("ends");
        DestroyNow(Object());
        co_await NextFrame();
        Note("never");
    }

private:
    void OnFrame() override { cause(*this); }
    void OnDestroy() override { Note("destroyed"); }
};

TEST_CASE("a component may fail or end in the middle of its own step") {
    Log::Capture log;
    TestWorld world;
    const auto add = [](std::function<void(Trouble&)> cause) { Add("t").Add<Trouble>().cause = std::move(cause); };
    add([](Trouble&) { throw std::runtime_error("broken"); });
    add([](Trouble& self) { DestroyNow(self.Object()); });
    add([](Trouble& self) {
        self.cause = [](Trouble&) {};
        self.EndMyself();
    });
    add([](Trouble&) { Note("fine"); });
    world.Frame(0.01f);
    CHECK(Diary() == "destroyed fine");
    world.Run(0.04f);
    CHECK(Diary() == "ends destroyed fine fine fine fine");
    CHECK(log.lines.size() == 5);
    CHECK(log.lines[0] == "Trouble on 't': broken");
}

TEST_CASE("a slow frame runs five fixed steps and drops the rest") {
    TestWorld world;
    world.Frame(1);
    CHECK(Time::FixedSteps() == 5);
    world.Frame(0.02f);
    CHECK(Time::FixedSteps() == 6);
}

TEST_CASE("tweens") {
    TestWorld world;
    SceneObject& ball = Add("ball");
    SUBCASE("carry their leftover time into the next one") {
        int hops = 0;
        std::function<void()> hop = [&] {
            if (++hops <= 10)
                Tween::MoveAtSpeed(ball, {ball.position.x + 0.5f}, 10).InFixedStep().CarryingOn().Then(&ball, hop);
        };
        hop();
        world.Run(0.49f);
        CHECK(ball.position.x == doctest::Approx(4.8f));
        world.Run(0.01f);
        CHECK(hops == 11);
    }
    SUBCASE("complete or are killed, by handle, target or tag") {
        const auto note = [](std::string_view what) { return [what] { Note(what); }; };
        Tween::Move(ball, {3}, 1).Then(&ball, note("moved"));
        Tweens::CompleteAll(ball);
        CHECK(ball.position.x == 3);
        Tween::Delay(ball, 0.1f, note("tagged")).Tagged("spawn");
        Tween kept = Tween::Delay(ball, 0.1f, note("kept"));
        Tween::Delay(ball, 0, note("soon"));
        Tweens::KillTagged("spawn");
        CHECK(Diary() == "moved");
        world.Frame(0.01f);
        CHECK(Diary() == "soon");
        kept.SetPaused(true);
        world.Run(1);
        kept.SetPaused(false);
        world.Run(0.08f);
        CHECK(Diary() == "");
        world.Run(0.02f);
        CHECK(Diary() == "kept");
        SceneObject& panel = Add("panel");
        Tween::Move(ball, {5}, 0.1f).Then(&panel, note("never"));
        Destroy(panel);
        world.Run(0.2f);
        CHECK(ball.position.x == 5);
        Tween::Delay(ball, 0.1f, note("never"));
        Destroy(ball);
        world.Run(1);
        CHECK(Diary() == "");
    }
}

enum class Element { None = -1, Fire, Water };
struct Weapon {
    static void Describe(Description& weapon) { weapon.Fields<&Weapon::id, &Weapon::damage, &Weapon::element>(); }
    std::string id;
    float damage = 1;
    Element element = Element::None;
};

TEST_CASE("one description reads tables and prints values, and mistakes name their line") {
    Log::Capture log;
    std::vector<Weapon> weapons;
    Reading reading;
    ReadValue(weapons, ParseCsv("id,damage,element,colour\nbow,2.5,Fire,\n\"ax, big\",many,Wind,red\n", "Weapon.csv"),
              reading);
    CHECK(Printed(weapons) == R"([{id: bow, damage: 2.5, element: Fire}, {id: "ax, big", damage: 1, element: None}])");
    CHECK(log.lines == std::vector<std::string>{"Weapon.csv:3: 'many' is no number",
                                                "Weapon.csv:3: 'Wind' is none of None, Fire, Water",
                                                "Weapon.csv:3: Weapon has no field 'colour'"});
}

TEST_CASE("a template makes objects, wires them, and is placed in others with differences") {
    Log::Capture log;
    TestWorld world;
    Content::Register<Witness>();
    Content::Put("Pair.json", R"({
        "name": "a", "Witness": {"friendly": "@Inner/b", "OnRing": ["@Inner/b.HearNumber", "@.Hear"]},
        "children": [{"name": "Inner", "children": [{"name": "b", "Witness": {}}]}]
    })");
    Content::Put("Other.json", R"({"template": "Pair", "name": "c",
        "Witness": {"friendly": "@Nobody",
                    "anger": 3},
        "children": [{"name": "Inner/b", "tag": "found"}]})");
    const auto* pair = Content::Get<TemplateFile>("Pair");
    Witness& a = *pair->Make(world.Root()).Get<Witness>();
    Diary();
    a.OnRing.Raise(7);
    CHECK(Diary() == "b7 a!");
    CHECK(a.friendly->Object().name == "b");
    CHECK(a.friendly != pair->Sample().Get<Witness>()->friendly);

    Witness& c = *Content::Get<TemplateFile>("Other")->Make(world.Root()).Get<Witness>();
    CHECK(c.friendly->Object().Parent()->Parent() == &c.Object());
    CHECK(c.Object().FindChild("Inner/b")->tag == "found");
    CHECK(c.Object().Children().size() == 1);
    CHECK(log.lines == std::vector<std::string>{"Other.json:2: '@Nobody' leads to no object",
                                                "Other.json:3: Witness has no field 'anger'"});
}

TEST_CASE("chance can be scripted") {
    Random::Script({0, 0.99f, 0.5f});
    CHECK(Random::Between(1, 6) == 1);
    CHECK(Random::Between(1, 6) == 6);
    CHECK(Random::Between(10.f, 20.f) == 15);
}
