/*
 * Runs singletons of four kinds through the life of a World: one that belongs to its scene, one
 * that makes and keeps itself, and two lighter ones that differ in whether the last or the first
 * to wake stays. Components are added to objects below the root, and the checks ask Instance() who
 * answers after waking, dying or closing. Where the end of a world is itself tested, a block
 * closes it before the check.
 */
#include "toolkit/Singletons.h"
#include <doctest/doctest.h>

static SceneObject& NewObject(std::string name) { return World::Current().Root().AddChild(std::move(name)); }

class Service : public SingletonNonpersistent<Service> {};
class Keeper : public SingletonPersistent<Keeper> {
private:
    void OnDisable() override { answeredAtTheEnd = Instance(); }  // the game closes

public:
    // Starts as true, so the check after the world has closed passes only if OnDisable ran and got
    // nothing from Instance().
    static inline bool answeredAtTheEnd = true;
};
class LoneKeeper : public SingletonPersistent<LoneKeeper> {  // a wake of its own: found, but not kept
    void OnWake() override {}
};

// Looks for the service before that one wakes.
class EarlyBird : public Component {
public:
    static void Describe(Description& bird) { bird.wakeOrder = -1; }
    Ref<Service> found;

private:
    void OnWake() override { found = Service::Instance(); }
};

TEST_CASE("a scene's singleton is there with its scene, and never made") {
    World world;
    CHECK(!Service::Instance());
    SceneObject& scene = NewObject("scene");
    scene.SetActive(false);
    auto& bird = scene.AddChild("bird").Add<EarlyBird>();
    auto& service = scene.AddChild("service").Add<Service>();
    scene.AddChild("second").Add<Service>();
    CHECK(!Service::Instance());  // switched off
    // Nothing woke on the resting object, so all three wake here. The bird goes first by its
    // wakeOrder of -1 and must still get the first service.
    scene.SetActive(true);
    CHECK(bird.found == &service);
    CHECK(Service::Instance() == &service);

    Destroy(scene);
    CHECK(Service::Instance() == &service);  // its last frame still runs
    auto& next = NewObject("next scene").Add<Service>();
    CHECK(Service::Instance() == &next);
    DestroyNow(next.Object());
    CHECK(!Service::Instance());
    CHECK(world.Root().FindChild("next scene") == nullptr);
}

TEST_CASE("a persistent singleton is made once, kept, and gone while the game closes") {
    {
        World world;
        Keeper& keeper = *Keeper::Instance();
        CHECK(keeper.Object().name == "Keeper");
        CHECK(keeper.Object().Parent() == &Scenes::Kept());
        SceneObject& copy = NewObject("copy");
        copy.Add<Keeper>();
        CHECK(copy.IsDying());
        CHECK(Keeper::Instance() == &keeper);
    }
    CHECK(!Keeper::answeredAtTheEnd);

    World world;
    SceneObject& placed = NewObject("placed in a scene");
    // No keeper is left from the closed world, so the one placed by hand becomes the instance and
    // moves to Kept(), where the copy above had to die.
    CHECK(&placed.Add<Keeper>() == Keeper::Instance());
    CHECK(placed.Parent() == &Scenes::Kept());
    SceneObject& lone = NewObject("lone");
    CHECK(&lone.Add<LoneKeeper>() == LoneKeeper::Instance());
    CHECK(lone.Parent() == &world.Root());
}

class Last : public Utilities::StaticInstance<Last> {};
class First : public Utilities::PersistentSingleton<First> {};

TEST_CASE("of the lighter ones the last or the first that woke stays") {
    World world;
    NewObject("a").Add<Last>();
    CHECK(&NewObject("b").Add<Last>() == Last::Instance());

    First& first = NewObject("a").Add<First>();
    First& second = NewObject("b").Add<First>();
    CHECK(First::Instance() == &first);
    CHECK(first.Object().Parent() == &Scenes::Kept());
    CHECK(second.Object().IsDying());
}
