#include "animation/Animator.h"
#include <doctest/doctest.h>

class Lid : public Component {
public:
    static void Describe(Description& lid) { lid.Operations<&Lid::Creak>(); }
    void Creak() { heard += "creak "; }
    void OnMoment(std::string moment) { heard += moment + " "; }
    void OnEnd() { heard += "end "; }
    std::string heard;
};

static Animation& Chest() {
    Content::Register<Animation, Lid>();
    Content::Put("Chest.json", R"({"Animation": {
        "clips": [
            {"name": "idle", "loops": true, "seconds": 0.2, "moments": [{"at": 0.1, "call": "tick"}]},
            {"name": "open", "tracks": [{"object": "Lock", "property": "position", "keys": [{"at": 0, "value": [0, 1]}, {"at": 0.4, "value": [4, 1], "curve": "Linear"}]},
                                        {"object": "Lock", "property": "active", "keys": [{"at": 0, "value": [1]}, {"at": 0.3, "value": [0]}]}],
             "moments": [{"at": 0.4, "call": "coins"}, {"at": 0.2, "call": "Creak"}]},
            {"name": "empty", "seconds": 1}],
        "transitions": [{"from": "idle", "to": "open", "when": "Open"}, {"from": "open", "to": "empty"}, {"to": "idle", "when": "coins < 0"}]}})");
    return *Content::Get<Animation>("Chest");
}

TEST_CASE("a figure moves, calls and changes its state in time, seen or not") {
    World world;
    SceneObject& chest = world.Root().AddChild("chest");
    SceneObject& lock = chest.AddChild("Lock");
    Lid& lid = chest.Add<Lid>();
    Animator& animator = chest.Add<Animator>();
    animator.animation = Chest();
    animator.OnMoment.Add<&Lid::OnMoment>(&lid);
    animator.OnEnd.Add<&Lid::OnEnd>(&lid);
    animator.Play("idle");
    world.Run(0.5f, 0.1f);
    CHECK(std::exchange(lid.heard, "") == "tick tick tick ");

    animator.SetTrigger("Open");
    animator.speed = 2;
    world.Frame(0.1f);
    CHECK(animator.State() == "open");
    world.Frame(0.1f);
    CHECK(lock.position == Vector{2, 1});
    CHECK(lock.IsActive());
    world.Frame(0.1f);
    CHECK(lid.heard == "tick creak coins end ");
    CHECK(!lock.IsActive());
    CHECK(animator.State() == "empty");
    CHECK(animator.ClipLength("open") == 0.4f);
    CHECK(animator.ClipLength("none", 0.7f) == 0.7f);

    animator.SetFloat("coins", -1);
    world.Frame(0.1f);
    CHECK(animator.State() == "idle");
    chest.SetActive(false);
    chest.SetActive(true);
    CHECK(animator.GetFloat("coins") == 0);
}
