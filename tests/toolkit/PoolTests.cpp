/*
 * Follows copies through a pool: made from a template, handed out below a parent, returned and
 * handed out again. The pool and its templates are written as JSON by PoolWorld, and the tests
 * watch the children of the pool's object to see where a copy is.
 */
#include "base/Random.h"
#include "scene/Scenes.h"
#include "toolkit/EzPool.h"
#include "toolkit/Register.h"
#include <doctest/doctest.h>

struct PoolWorld : World {
    PoolWorld() {
        RegisterToolkit();
        Content::Open({});
        Content::Put("Arrow.json", R"({"name": "Arrow", "EzPoolObject": {}})");
        Content::Put("Stone.json", R"({"name": "Stone", "EzPoolObject": {}})");
    }
    // Sets the pool away from the origin, so that a copy's place shows whether it came from the
    // pool or from its new parent.
    EzPool& Make(std::string fields) {
        Content::Put("Pool.json", Text(R"({"position": [5, 0], "EzPool": {)", fields, "}}"));
        return *Content::Get<TemplateFile>("Pool")->Make(Root()).Get<EzPool>();
    }
};

TEST_CASE("a pool hands out one copy fewer than its limit, and takes them back once") {
    PoolWorld world;
    EzPool& pool = world.Make(R"("maxObjectCount": 5, "startingPoolSize": 2, "poolObject": ["Arrow"])");
    CHECK(pool.Object().Children().empty());
    // The starting copies are made in the first frame, not while the pool itself is made.
    world.Frame(0.01f);
    CHECK(pool.Object().Children().size() == 2);

    std::vector<EzPoolObject*> out;
    // With a limit of 5 the fourth copy is the last one, and the next call gives null.
    for (int i = 0; i < 4; ++i) out.push_back(pool.GetPoolObject<EzPoolObject>());
    CHECK(out[3]);
    CHECK(!pool.GetPoolObject<EzPoolObject>());

    out[1]->ReturnToPool();
    out[1]->ReturnToPool();  // ignored
    // A second return that counted would put the same copy in stock twice, and the call after this
    // one would hand it out again.
    CHECK(pool.GetPoolObject<EzPoolObject>() == out[1]);
    CHECK(!pool.GetPoolObject<EzPoolObject>());
}

TEST_CASE("a copy comes out switched off, at its place in the world, and goes back below its pool") {
    PoolWorld world;
    EzPool& pool = world.Make(R"("poolObject": ["Arrow"])");
    SceneObject& holder = world.Root().AddChild("holder");
    holder.position = {1, 1};
    EzPoolObject& copy = *pool.GetPoolObject<EzPoolObject>(&holder);
    CHECK(!copy.Object().IsActive());
    CHECK(copy.Object().Parent() == &holder);
    // The copy takes the pool's place in the world, so below a holder at (1, 1) its local position
    // is (4, -1).
    CHECK(copy.WorldPosition() == Vector{5, 0});
    copy.Object().SetActive(true);
    copy.ReturnToPool();
    CHECK(!copy.Object().IsActive());
    CHECK(copy.Object().Parent() == &pool.Object());

    // Without a parent a copy goes below the root. This takes the returned copy out again, so it
    // isn't destroyed along with the pool.
    CHECK(pool.GetPoolObject<EzPoolObject>()->Object().Parent() == &world.Root());
    DestroyNow(pool.Object());
    // With its pool gone the copy has nowhere to return to and is destroyed instead. It is only
    // marked for that, so it can still be asked.
    copy.ReturnToPool();
    CHECK(copy.Object().IsDying());
}

TEST_CASE("a pool of several templates makes any of them, and one without says so") {
    PoolWorld world;
    EzPool& pool = world.Make(R"("poolObject": ["Arrow", "Stone"])");
    // Each draw picks among two templates: 0.9 falls in the second half, 0.1 in the first.
    Random::Script({0.9f, 0.1f});
    CHECK(pool.GetPoolObject<EzPoolObject>()->Object().name == "Stone");
    CHECK(pool.GetPoolObject<EzPoolObject>()->Object().name == "Arrow");
    CHECK_THROWS_WITH(world.Make("").GetPoolObject<EzPoolObject>(), "the pool '' has no template");
}
