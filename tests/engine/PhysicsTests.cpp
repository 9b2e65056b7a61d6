#include "physics/Collider.h"
#include <doctest/doctest.h>

static Collider& AddShape(std::string name, Vector place, Vector size, Collider::Shape shape = Collider::Shape::Box) {
    SceneObject& object = World::Current().Root().AddChild(std::move(name));
    object.position = place;
    Collider& collider = object.Add<Collider>();
    collider.size = size;
    collider.shape = shape;
    return collider;
}

TEST_CASE("a pick finds the topmost shape of its layers, moved ones at once") {
    World world;
    Time::SetScale(0);
    Collider &cell = AddShape("cell", {}, {2, 2}), &piece = AddShape("piece", {}, {2, 2}),
             &above = AddShape("above", {5}, {2, 2});
    cell.Object().layer = "Cells";
    above.pickOrder = 1;
    CHECK(Physics::At({0.9f, -0.9f}) == &piece);
    CHECK(Physics::At({}, {"Cells", "Others"}) == &cell);
    CHECK(Physics::At({3}) == nullptr);

    above.Object().position = {};
    piece.Object().SetActive(false);
    CHECK(Physics::AllAt({}) == std::vector<Ref<Collider>>{above, cell});
    above.Object().rotation = Rotation::AboutZ(45);
    CHECK(Physics::At({0, 1.4f}) == &above);
    CHECK(Physics::At({0.9f, 0.9f}) == &cell);
    cell.Object().scale = {0, 1, 1};
    CHECK(Physics::At({0.9f, 0.9f}) == nullptr);
    CHECK(above.ClosestPoint({0, 5}).y == doctest::Approx(std::sqrt(2.f)));
}

TEST_CASE("shapes touch when they overlap, turned or not") {
    World world;
    using enum Collider::Shape;
    const struct {
        Collider::Shape first, second;
        Vector place;
        float degrees;
        bool isTouching;
    } cases[] = {
        {Disc, Disc, {1.9f}, 0, true},       {Disc, Disc, {1.5f, 1.5f}, 0, false}, {Disc, Box, {1.6f, 1.6f}, 0, true},
        {Disc, Box, {1.8f, 1.8f}, 0, false}, {Box, Disc, {1.8f, 1.8f}, 0, false},  {Box, Box, {1.9f, 1.9f}, 0, true},
        {Box, Box, {1.9f, 1.9f}, 45, false}, {Box, Box, {2.3f}, 45, true},         {Box, Box, {2.3f}, 0, false}};
    for (const auto& [first, second, place, degrees, isTouching] : cases) {
        Collider &a = AddShape("a", {}, {2, 2}, first), &b = AddShape("b", place, {2, 2}, second);
        b.Object().rotation = Rotation::AboutZ(degrees);
        CAPTURE(place.x);
        CAPTURE(degrees);
        CHECK(a.Touches(b) == isTouching);
        CHECK(b.Touches(a) == isTouching);
    }
}

class Feeler : public Component {
public:
    void Begin(Collider& other) { felt += "+" + other.Object().name; }
    void End(Collider& other) { felt += "-" + other.Object().name; }
    std::string felt;
};

TEST_CASE("a body moves in the fixed step and tells whom it touches, once") {
    World world;
    Collider &ball = AddShape("ball", {}, {1, 1}, Collider::Shape::Disc), &wall = AddShape("wall", {2}, {1, 5}),
             &other = AddShape("other", {2}, {1, 1}, Collider::Shape::Disc);
    Feeler &feeler = ball.Object().Add<Feeler>(), &wallFeeler = wall.Object().Add<Feeler>();
    Body& body = ball.Object().Add<Body>();
    other.Object().Add<Body>().isKinematic = true;
    for (const auto& [collider, its] : {std::pair(&ball, &feeler), std::pair(&wall, &wallFeeler)}) {
        collider->OnTouchBegin.Add<&Feeler::Begin>(its);
        collider->OnTouchEnd.Add<&Feeler::End>(its);
    }
    wallFeeler.felt.clear();
    body.mass = 2;
    body.Push({10});
    world.Run(0.1f);
    CHECK(ball.Object().position.x == doctest::Approx(0.5f));
    world.Run(0.1f);
    CHECK(feeler.felt == "+wall+other");
    other.Object().SetActive(false);
    world.Run(0.5f);
    CHECK(feeler.felt == "+wall+other-other-wall");
    CHECK(wallFeeler.felt == "+other+ball-other-ball");

    body.damping = 1;
    world.Run(1);
    CHECK(body.velocity.x == doctest::Approx(5 * std::exp(-1)).epsilon(0.02));
}
