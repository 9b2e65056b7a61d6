/*
 * Builds objects from JSON templates and checks how the names inside them are resolved. A Template
 * field only refers to another template, so a circle of them is fine, while a child built from a
 * template that leads back to itself is reported and not followed for ever.
 */
#include <doctest/doctest.h>

class Spawner : public Component {
public:
    static void Describe(Description& spawner) { spawner.Fields<&Spawner::next, &Spawner::home>(); }
    Template<Spawner> next;
    Ref<SceneObject> home;
};

TEST_CASE("templates may name each other, but not contain themselves") {
    const Log::Capture log;
    World world;
    Content::Register<Spawner>();
    Content::Put("Egg.json", R"({"Spawner": {"next": "Hen"}})");
    Content::Put("Hen.json", R"({"Spawner": {"next": "Egg"}})");
    const Spawner& egg = *Content::Get<TemplateFile>("Egg")->Make(world.Root()).Get<Spawner>();
    // Egg names Hen, Hen names Egg, and Egg names Hen again, so three steps go once round the
    // circle and on.
    CHECK(egg.next->next->next);
    CHECK(log.lines.empty());

    Content::Put("Doll.json", R"({"children": [{"name": "inner", "template": "Box"}]})");
    Content::Put("Box.json", R"({"children": [
        {"template": "Doll"}]})");
    Content::Get<TemplateFile>("Doll")->Make(world.Root());
    CHECK(log.lines == std::vector<std::string>{"Box.json:2: 'Doll' contains itself"});
}

TEST_CASE("a placed template's own references stay within it") {
    World world;
    Content::Register<Spawner>();
    Content::Put("House.json", R"({"name": "house", "Spawner": {"home": "@Door"}, "children": [{"name": "Door"}]})");
    Content::Put("Street.json",
                 R"({"name": "street", "children": [{"name": "Door"}, {"name": "first", "template": "House"}]})");
    const SceneObject& street = Content::Get<TemplateFile>("Street")->Make(world.Root());
    const SceneObject& house = *street.FindChild("first");
    // Street has a Door of its own, listed before the house, and "@Door" must still find the one
    // inside the house.
    CHECK(house.Get<Spawner>()->home == house.FindChild("Door"));
}
