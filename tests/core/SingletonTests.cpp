#include "core/Singletons.h"
#include <doctest/doctest.h>

class Clerk : public MonoSingleton<Clerk> {
public:
    int inits = 0;

private:
    void Init() override { ++inits; }
};

TEST_CASE("a root-based singleton is made once below the root, and again after it was disposed of") {
    World world;
    Ref<Clerk> clerk = Clerk::Instance();
    CHECK(clerk == &Clerk::Instance());
    CHECK(clerk->inits == 1);
    CHECK(clerk->Object().name == "Clerk");
    CHECK(clerk->Object().Parent() == &SingletonRoot());

    clerk->Dispose();
    world.Frame(0.01f);
    CHECK(!clerk);
    CHECK(Clerk::Instance().inits == 1);
}

TEST_CASE("of two in a scene the first one moves below the root and the second is reported") {
    World world;
    SceneObject& root = world.Root().AddChild("SingletonRoot");
    Clerk& first = world.Root().AddChild("first").Add<Clerk>();
    const Log::Capture log;
    SceneObject& second = world.Root().AddChild("second");
    second.Add<Clerk>();
    CHECK(log.Has("Singleton duplicated class:Clerk"));
    CHECK(&Clerk::Instance() == &first);
    CHECK(first.Object().Parent() == &root);
    CHECK(second.Parent() == &world.Root());
}
