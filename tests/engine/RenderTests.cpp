#include "engine/Register.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "render/Display.h"
#include "render/Renderer.h"
#include "store/DataFolder.h"
#include "ui/Graphic.h"
#include <SDL.h>
#include <doctest/doctest.h>
#include <fstream>

namespace {
struct DrawnSprite : Sprite {
    template <class ColourAt> DrawnSprite(int width, int height, ColourAt colourAt) {
        Pixels pixels{width, height, {}};
        for (int i = 0; i < width * height; ++i) {
            const Colour colour = colourAt(i % width, i / width);
            for (const float part : {colour.r, colour.g, colour.b, colour.a})
                pixels.rgba.push_back(static_cast<unsigned char>(std::lround(part * 255)));
        }
        SetPixels(std::move(pixels));
    }
    explicit DrawnSprite(unsigned rgb) : DrawnSprite(100, 100, [rgb](int, int) { return Colour::Hex(rgb); }) {}
};

// A world, a camera that sees one unit as 100 pixels, and the picture of it.
struct Studio {
    Studio() {
        REQUIRE(Display::Open(Display::Kind::Hidden, "test"));
        Add("Camera").Add<Camera>().background = Colour::Hex(0);
    }
    ~Studio() { Display::Close(); }

    SceneObject& Add(std::string name, Vector place = {}, SceneObject* parent = nullptr) {
        SceneObject& object = (parent ? *parent : world.Root()).AddChild(std::move(name));
        object.position = place;
        return object;
    }
    SpriteRenderer& AddSprite(Sprite& sprite, Vector place = {}, SceneObject* parent = nullptr) {
        auto& renderer = Add("sprite", place, parent).Add<SpriteRenderer>();
        renderer.sprite = sprite;
        return renderer;
    }
    void Draw() {
        Display::DrawWorld();
        picture = Display::Picture();
    }
    Colour At(Vector place) const {  // of the world
        const Vector pixel = Camera::Main()->ToScreen(place);
        const size_t row = static_cast<size_t>(picture.height - 1 - static_cast<int>(pixel.y));
        const unsigned char* part =
            &picture.rgba[4 * (row * static_cast<size_t>(picture.width) + static_cast<size_t>(pixel.x))];
        return Colour::Hex(static_cast<unsigned>(part[0] << 16 | part[1] << 8 | part[2]));
    }
    std::string Drawn(Vector place) {
        Draw();
        return At(place).ToText();
    }

    World world;
    DrawnSprite red{0xFF0000}, green{0x00FF00}, blue{0x0000FF};
    Sprite::Pixels picture;
};

class Frame : public Component {  // clips what is below it
public:
    Area area;

private:
    void OnShow(Sight& sight) const override { sight.Clip(area); }
};

class Veil : public Component {  // turns what is below it into an interface over the screen, half transparent
    void OnShow(Sight& sight) const override {
        sight.BeginOverlay(0);
        sight.Fade(0.5f);
    }
};
}

TEST_CASE("sprites are seen where their objects are") {
    Studio studio;
    DrawnSprite half(100, 100, [](int x, int) { return x < 50 ? Colour::Hex(0xFF0000) : Colour::Hex(0x00FF00); });
    SceneObject& parent = studio.Add("parent", {1, 2});
    parent.scale = {2, 2, 1};
    studio.AddSprite(half, {1, 0}, &parent);  // two units wide, around (3, 2)
    studio.AddSprite(half, {-2, -4}).isMirrored = true;
    studio.AddSprite(studio.green, {-2, 0}).fill = 0.5f;
    SpriteRenderer& turned = studio.AddSprite(studio.blue, {-2, 4});
    turned.size = {3, 0.2f};
    turned.Object().rotation = Rotation::AboutZ(90);
    studio.AddSprite(studio.red, {0, -8}).Object().SetActive(false);
    studio.Draw();

    const std::pair<Vector, std::string_view> seen[] = {
        {{2.1f, 2.9f}, "#FF0000"}, {{3.9f, 2.9f}, "#00FF00"}, {{4.1f, 2}, "#000000"},   {{1.9f, 2}, "#000000"},
        {{-2.4f, -4}, "#00FF00"},  {{-1.6f, -4}, "#FF0000"},  {{-2, -0.4f}, "#00FF00"}, {{-2, 0.1f}, "#000000"},
        {{-2, 5.4f}, "#0000FF"},   {{-1.8f, 4}, "#000000"},   {{0, -8}, "#000000"}};
    for (const auto& [place, colour] : seen) CHECK_MESSAGE(studio.At(place).ToText() == colour, place.x, " ", place.y);
}

TEST_CASE("layers, orders, groups and the tree decide what covers what") {
    Studio studio;
    SortingLayers::Set({"Background", "Default", "Effects"});
    SceneObject& group = studio.Add("group");
    SpriteRenderer& red = studio.AddSprite(studio.red, {}, &group);
    SpriteRenderer& green = studio.AddSprite(studio.green);
    CHECK(studio.Drawn({}) == "#00FF00");  // the later one
    red.order = 1;
    CHECK(studio.Drawn({}) == "#FF0000");
    green.layer = "Effects";
    CHECK(studio.Drawn({}) == "#00FF00");  // a higher layer, whatever the order
    green.layer = "Background";
    CHECK(studio.Drawn({}) == "#FF0000");

    green.layer = {};
    red.order = 5;
    auto& sorting = group.Add<SortingGroup>();
    studio.AddSprite(studio.blue, {}, &group).order = 4;
    CHECK(studio.Drawn({}) == "#00FF00");  // their own orders count only within the group
    sorting.order = 1;
    CHECK(studio.Drawn({}) == "#FF0000");
}

TEST_CASE("clips cut what lies outside, turned ones too, and clips within clips both count") {
    Studio studio;
    SceneObject& outer = studio.Add("outer");
    outer.Add<Frame>().area = {-1, -1, 1, 1};
    outer.rotation = Rotation::AboutZ(45);
    SceneObject& inner = studio.Add("inner", {}, &outer);
    inner.rotation = Rotation::AboutZ(-45);
    inner.Add<Frame>().area = {0, -5, 5, 5};
    studio.AddSprite(studio.red, {}, &inner).size = {8, 8};
    studio.AddSprite(studio.green, {0, 3});
    studio.Draw();
    const std::pair<Vector, std::string_view> seen[] = {{{1.3f, 0}, "#FF0000"},
                                                        {{0.1f, 1.2f}, "#FF0000"},
                                                        {{0.9f, 0.9f}, "#000000"},
                                                        {{-0.1f, 0}, "#000000"},
                                                        {{0, 3}, "#00FF00"}};
    for (const auto& [place, colour] : seen) CHECK_MESSAGE(studio.At(place).ToText() == colour, place.x, " ", place.y);
}

TEST_CASE("what lies over the screen is measured in pixels and covers the world") {
    Studio studio;
    studio.AddSprite(studio.blue).layer = "Effects";
    SceneObject& canvas = studio.Add("canvas", {540, 960});
    canvas.Add<Veil>();
    SpriteRenderer& red = studio.AddSprite(studio.red, {}, &canvas);
    red.size = {20, 20};
    studio.Draw();
    CHECK(studio.At({0.05f, 0}).ToText() == "#80007F");
    CHECK(studio.At({0.2f, 0}).ToText() == "#0000FF");
}

TEST_CASE("elements of the interface that stand in the world are sorted with their canvas, or by themselves") {
    Studio studio;
    studio.AddSprite(studio.blue).order = 5;
    SceneObject &stand = studio.Add("stand"), &sign = studio.Add("sign", {}, &stand);
    sign.Add<Rectangle>().SetSize({0.5f, 0.5f});
    Image& image = sign.Add<Image>();
    image.colour = Colour::Hex(0xFF0000);
    CHECK(studio.Drawn({}) == "#0000FF");
    image.order = 6;
    CHECK(studio.Drawn({}) == "#FF0000");
    stand.SetActive(false);  // it would fit itself to the screen
    Canvas& canvas = stand.Add<Canvas>();
    canvas.mode = Canvas::Mode::World;
    stand.SetActive(true);
    CHECK(studio.Drawn({}) == "#0000FF");
    canvas.order = 6;
    CHECK(studio.Drawn({}) == "#FF0000");
}

TEST_CASE("looks: grey, flashed, glowing") {
    Studio studio;
    // Ink on the left.
    DrawnSprite outlined(2, 1, [](int x, int) { return x ? Colour::Hex(0xE0E020) : Colour::Hex(0x180D30); });
    const auto draw = [&](auto change) {
        SpriteRenderer& renderer = studio.AddSprite(outlined);
        renderer.size = {4, 2};
        change(renderer);
        studio.Draw();
        DestroyNow(renderer.Object());
        return std::pair(studio.At({-1.5f, 0}), studio.At({1.5f, 0}));
    };
    const auto [ink, light] = draw([](SpriteRenderer&) {});
    CHECK(ink.ToText() == "#180D30");
    const auto [greyInk, grey] = draw([](SpriteRenderer& renderer) { renderer.isGrey = true; });
    CHECK(std::abs(grey.r - grey.g) < 0.01f);
    CHECK(grey.r > greyInk.r + 0.5f);
    const auto [flashedInk, flashed] = draw([](SpriteRenderer& renderer) { renderer.flash = White; });
    CHECK(flashed.ToText() == "#FFFFFF");
    CHECK(flashedInk.ToText() == "#180D30");  // the outline stays
    studio.AddSprite(studio.blue).size = {6, 6};
    const auto [glowingInk, glowing] = draw([](SpriteRenderer& renderer) { renderer.isGlowing = true; });
    CHECK(glowing.ToText() == "#E0E0FF");
}

TEST_CASE("a clock fills clockwise from the top, and a line is as wide as it says") {
    Studio studio;
    auto& clock = studio.Add("clock").Add<Image>();
    clock.GetOrAdd<Rectangle>().SetSize({4, 4});
    clock.colour = Colour::Hex(0xFF0000);
    clock.fill = Image::Fill::Clock;
    clock.fillAmount = 0.375f;
    auto& line = studio.Add("line", {9, 9}).Add<LineRenderer>();  // where it stands doesn't matter
    line.points = {{-4, 4}, {0, 4}, {4, 4}};
    line.width = 0.5f;
    line.to = Colour::Hex(0xFF0000);
    studio.Draw();
    const std::pair<Vector, std::string_view> seen[] = {
        {{0.1f, 1.9f}, "#FF0000"},  {{1.9f, -0.1f}, "#FF0000"}, {{0.1f, -1}, "#000000"}, {{-0.1f, 1}, "#000000"},
        {{3.99f, 4.2f}, "#FF0000"}, {{0, 3.8f}, "#FF8080"},     {{0, 4.3f}, "#000000"}};
    for (const auto& [place, colour] : seen) CHECK_MESSAGE(studio.At(place).ToText() == colour, place.x, " ", place.y);
}

TEST_CASE("pictures that are shown much smaller than they are stay calm") {
    Studio studio;
    DrawnSprite lines(256, 256, [](int x, int) { return x / 2 % 2 ? Colour::Hex(0xFFFFFF) : Colour::Hex(0); });
    studio.AddSprite(lines).size = {0.61f, 0.61f};
    studio.Draw();
    for (float x = -0.2f; x < 0.2f; x += 0.01f) CHECK(std::abs(studio.At({x, 0}).r - 0.5f) < 0.1f);
}

TEST_CASE("pictures that come, change and go leave their neighbours alone") {
    Studio studio;
    std::vector<std::unique_ptr<DrawnSprite>> sprites;
    std::vector<SpriteRenderer*> renderers;
    const auto colourOf = [](size_t i) { return static_cast<unsigned>(i * 2654435761u) & 0xFFFFFF; };
    for (size_t i = 0; i < 64; ++i)
        renderers.push_back(
            &studio.AddSprite(studio.red, {static_cast<float>(i % 8) - 4, static_cast<float>(i / 8) - 4}));
    for (size_t round = 0, next = 0; round < 40; ++round) {
        sprites.resize(renderers.size());
        for (size_t i = round % 3; i < renderers.size(); i += 3) {
            const unsigned colour = colourOf(++next);
            const int width = 10 + static_cast<int>(next * 37 % 400), height = 10 + static_cast<int>(next * 11 % 90);
            sprites[i] = std::make_unique<DrawnSprite>(width, height, [&](int, int) { return Colour::Hex(colour); });
            renderers[i]->sprite = *sprites[i];
            renderers[i]->size = {0.5f, 0.5f};
            renderers[i]->Object().name = Colour::Hex(colour).ToText();
        }
        Display::DrawWorld();
    }
    studio.Draw();
    for (const SpriteRenderer* renderer : renderers)
        CHECK(studio.At(renderer->WorldPosition()).ToText() == renderer->Object().name);
}

TEST_CASE("a backdrop is whole up to its edges, and plain colours can be drawn right after it") {
    Studio studio;
    DrawnSprite backdrop(700, 900, [](int, int y) { return Colour::Hex(y < 450 ? 0xFF0000 : 0x0000FF); });
    studio.AddSprite(backdrop).size = {7, 9};
    auto& line = studio.Add("line").Add<LineRenderer>();
    line.points = {{-1, 2}, {1, 2}};
    line.width = 0.5f;
    CHECK(studio.Drawn({0, 2}) == "#FFFFFF");
    CHECK(studio.At({-3.495f, 4.495f}).ToText() == "#FF0000");
    CHECK(studio.At({3.495f, -4.495f}).ToText() == "#0000FF");
}

TEST_CASE("a plate has its ink, its gradient, its lip and its shadow, and keeps its corners when it is stretched") {
    Studio studio;
    RegisterEngine();
    Content::Put(
        "plate.json",
        R"({"Plate": {"size": [100, 100], "radius": 30, "top": "#F00", "bottom": "#0F0", "ink": 6, "lip": 10, "rim": 0, "shadow": 10}})");
    SpriteRenderer& plate = studio.AddSprite(*Content::Get<Sprite>("plate"));
    CHECK(plate.Size() == Vector{1, 1});  // without its shadow
    Camera::Main()->background = White;
    for (const float width : {1.f, 4.f}) {
        plate.size = {width, 1};
        plate.isSliced = width > 1;
        studio.Draw();
        const float left = -width / 2;
        CHECK(studio.At({left + 0.03f, 0}).ToText() == "#1B1036");
        CHECK(studio.At({left + 0.03f, 0.46f}).ToText() == "#FFFFFF");  // beyond the corner
        CHECK(studio.At({0, 0.4f}).r > 0.9f);
        CHECK(studio.At({0, -0.32f}).g > 0.9f);
        CHECK(studio.At({0, -0.4f}).g == doctest::Approx(0.7f + 0.3f * 0x10 / 255).epsilon(0.02));  // the lip
        CHECK(studio.At({0, -0.54f}).r < 0.9f);                                                     // the shadow
        CHECK(studio.At({0, 0.54f}).r > 0.95f);
    }
}

TEST_CASE("a picture that was saved can be shown again") {
    Studio studio;
    RegisterEngine();
    studio.AddSprite(studio.green, {0, 5}).size = {2, 2};
    const std::string file = Text(DataFolder::Path(), "/picture.png");
    Display::DrawWorld();
    REQUIRE(Display::SavePicture(file));
    std::ifstream stream(file, std::ios::binary);
    Content::Put("saved.png", {std::istreambuf_iterator<char>(stream), {}});
    auto* saved = Content::Get<Sprite>("saved");
    REQUIRE(saved);
    CHECK(saved->Size() == ScreenSize);
    studio.AddSprite(*saved).size = {1.08f, 0};
    CHECK(studio.Drawn({0, 0.5f}) == "#00FF00");
    CHECK(studio.At({0, -0.5f}).ToText() == "#000000");
}

TEST_CASE("the pointer hits the same place whatever shape the window has") {
    Studio studio;
    SDL_Window* const window = SDL_GetWindowFromID(1);
    for (const auto& [width, height, x, y] :
         {std::array{1080, 1920, 540, 100}, {540, 960, 270, 50}, {1500, 960, 750, 50}}) {
        SDL_SetWindowSize(window, width, height);
        REQUIRE(Display::HandleEvents());
        studio.world.Frame(0.01f);
        SDL_Event press{.button = {.type = SDL_MOUSEBUTTONDOWN,
                                   .windowID = 1,
                                   .button = SDL_BUTTON_LEFT,
                                   .state = SDL_PRESSED,
                                   .x = x,
                                   .y = y}},
            release = press;
        release.type = SDL_MOUSEBUTTONUP;
        SDL_PushEvent(&press);
        SDL_PushEvent(&release);
        REQUIRE(Display::HandleEvents());
        studio.world.Frame(0.01f);
        CHECK(Pointer::WentDown());
        CHECK(Pointer::Position() == Vector{540, 1820});
        studio.world.Frame(0.01f);
        CHECK(Pointer::WentUp());
    }
}

TEST_CASE("the player is away while another window has the keyboard") {
    struct Watch : Tracked {
        void Hear(bool isAway) { heard += isAway ? "away " : "back "; }
        std::string heard;
    } watch;
    const Studio studio;
    REQUIRE(Display::HandleEvents());
    Display::OnAwayEvent.Add<&Watch::Hear>(&watch);
    for (const Uint8 news : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .windowID = 1, .event = news}};
        SDL_PushEvent(&event);
    }
    REQUIRE(Display::HandleEvents());
    CHECK(watch.heard == "away back ");
}

TEST_CASE("presses and releases are seen one a frame, and nothing is lost") {
    World world;
    std::string seen;
    const auto frame = [&] {
        world.Frame(0.01f);
        seen += Text(Pointer::WentDown() ? "d" : "", Pointer::WentUp() ? "u" : "", Pointer::IsDown() ? "+" : "-",
                     Pointer::Position().x, " ");
    };
    Pointer::Press({1, 0});
    Pointer::MoveTo({2, 0});
    Pointer::Release();
    Pointer::Release();  // the window may tell twice
    Pointer::Press({3, 0});
    for (int i = 0; i < 3; ++i) frame();
    Pointer::MoveTo({4, 0});
    Pointer::MoveTo({5, 0});
    frame();
    Pointer::Release();
    frame();
    frame();
    CHECK(seen == "d+1 u-2 d+3 +5 u-5 -5 ");
}

TEST_CASE("the camera follows the active view of the highest priority, and shakes only for a moment") {
    Studio studio;
    Camera& camera = *Camera::Main();
    SceneObject& shop = studio.Add("shop", {0, -3});
    shop.Add<CameraView>().orthographicSize = 4.8f;
    SceneObject& fight = studio.Add("fight", {1, 2});
    fight.Add<CameraView>().priority = 1;
    studio.world.Frame(0.01f);
    CHECK(camera.ToScreen({1, 2}) == ScreenSize / 2);
    fight.SetActive(false);
    studio.world.Frame(0.01f);
    CHECK((camera.ToScreen({1, -3}) - Vector{740, 960}).Length() < 0.01f);
    CHECK((camera.ToWorld({740, 960}) - Vector{1, -3}).Length() < 0.0001f);
    CHECK(camera.VisibleArea().top == doctest::Approx(1.8f));

    CameraShake::Push({0.1f, 0}, 0.3f);
    CHECK(CameraShake::Offset() == Vector{0.1f, 0});
    studio.world.Run(0.31f);
    CHECK(CameraShake::Offset() == Vector{});

    camera.blendSeconds = 0.4f;
    fight.SetActive(true);
    studio.world.Frame(0.1f);
    studio.world.Run(0.2f);
    CHECK((camera.ToWorld(ScreenSize / 2) - Vector{0.5f, -0.5f}).Length() < 0.01f);  // half-way
    CHECK(camera.orthographicSize == doctest::Approx(7.2f).epsilon(0.01f));
    studio.world.Run(0.2f);
    CHECK(camera.ToScreen({1, 2}) == ScreenSize / 2);
}

TEST_CASE("particles live, end and tell, with or without a display") {
    World world;
    struct Listener : Tracked {
        void OnStopped() { ++stops; }
        int stops = 0;
    } listener;
    auto& effect = world.Root().AddChild("effect").Add<ParticleEffect>();
    effect.OnStopped.Add<&Listener::OnStopped>(&listener);
    effect.burst = 3;
    effect.perSecond = 100;
    effect.seconds = 0.2f;
    effect.life = {0.5f, 0.5f};
    effect.Play();
    world.Run(0.6f);
    CHECK(effect.IsPlaying());
    CHECK(listener.stops == 0);
    Painter painter;
    effect.Draw(painter);
    CHECK(painter.TriangleCount() > 0);
    world.Run(0.2f);
    CHECK_FALSE(effect.IsPlaying());
    CHECK(listener.stops == 1);
    Time::SetScale(0);
    effect.isRealTime = true;
    effect.Play();
    world.Run(0.8f);
    CHECK(listener.stops == 2);
}
