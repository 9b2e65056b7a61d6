/*
 * Loads small scenes written as JSON into Content and checks where new objects land while scenes
 * load, become active, unload or fail. Both tests put their content in place before they make a
 * World, then run frames by hand and look at the handle that Load or Unload returned. Objects made
 * with no scene open, or handed to Keep, hang under Scenes::Kept and outlive the scenes.
 */
#include "assets/Content.h"
#include "scene/Scenes.h"
#include <doctest/doctest.h>

// Makes something of its own at every step of its life, as pools and effects do.
class Maker : public Component {
    void OnWake() override { Scenes::NewObject("made when waking"); }
    void OnStart() override { Scenes::NewObject("made when starting"); }
};

static void PutScenes() {
    Content::Register<Maker>();
    Content::Put("scenes/First.json", R"({"children": [{"name": "Curtain"}]})");
    Content::Put("scenes/Room.json", R"({"name": "whatever", "children": [{"name": "Maker", "Maker": {}}]})");
}

static Ref<Scene> Opened(std::string name) {
    auto loading = Scenes::Load(std::move(name));
    while (loading.IsRunning()) World::Current().Frame(0.02f);
    return *loading.Answer();
}

TEST_CASE("scenes come and go beside each other, each with all that it made") {
    PutScenes();
    World world;
    CHECK(Scenes::NewObject("early").Parent() == &Scenes::Kept());
    const Ref<Scene> first = Opened("First");
    CHECK(Scenes::Active() == first);

    auto loading = Scenes::Load("Room");
    CHECK(Scenes::Find("Room")->Object().Children().empty());
    // A scene can be found by short name or by path as soon as Load returns, but it's still empty
    // and can't be made active.
    CHECK(!Scenes::SetActive(*Scenes::Find("scenes/Room")));
    CHECK(Scenes::Active() == first);
    world.Frame(0.02f);
    const Ref<Scene> room = *loading.Answer();
    world.Frame(0.02f);
    CHECK(room->Name() == "Room");
    // The file's Maker, plus one object from OnWake and one from OnStart: three children, none of
    // them strayed into First.
    CHECK(room->Object().Children().size() == 3);

    CHECK(Scenes::SetActive(*first));
    CHECK(Scenes::NewObject("late").Parent() == &first->Object());
    const Ref<SceneObject> saved = room->Object().FindChild("Maker");
    Scenes::Keep(*saved);
    auto unloading = Scenes::Unload(room);
    // The scene leaves the list at once; its objects go later, while the unloading runs.
    CHECK(Scenes::All().size() == 1);
    while (unloading.IsRunning()) world.Frame(0.02f);
    CHECK(!room);
    CHECK(saved->Parent() == &Scenes::Kept());
}

TEST_CASE("a scene that isn't there, or is closed before it is loaded, fails its loading only") {
    PutScenes();
    World world;
    const auto missing = Scenes::Load("Nowhere");
    // The error is there without a single frame.
    CHECK(missing.Error() == "there is no scene 'Nowhere'");
    const auto closed = Scenes::Load("Room");
    Scenes::Unload(Scenes::Find("Room"));
    world.Run(0.1f);
    CHECK(closed.Error() == "the scene 'Room' was closed before it was there");
    CHECK(Scenes::All().empty());
}
