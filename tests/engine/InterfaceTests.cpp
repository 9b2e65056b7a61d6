#include "app/Folders.h"
#include "app/Game.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "ui/Layout.h"
#include "ui/Widgets.h"
#include <doctest/doctest.h>

namespace {
// A screen of its own for each test, made from JSON.
struct Screen : World {
    Screen() {
        RegisterGame();
        Content::Open({ContentFolder, ForgedFolder});
    }
    ~Screen() {
        Pointer::Release();
        Frame(0);
    }
    SceneObject& Show(std::string children) {
        Content::Put("Screen.json", Text(R"({"Canvas": {}, "children": [)", children, "]}"));
        SceneObject& canvas = Content::Get<TemplateFile>("Screen")->Make(Root());
        Frame(0.01f);
        return canvas;
    }
    void Press(Vector place) {
        Pointer::Press(place);
        Frame(0.01f);
    }
    void MoveTo(Vector place) {
        Pointer::MoveTo(place);
        Frame(0.01f);
    }
    void Release() {
        Pointer::Release();
        Frame(0.01f);
    }
    void Tap(Vector place) {
        Press(place);
        Release();
    }
};

struct Listener : Component {
    void Hear() { heard += "click "; }
    void HearBool(bool value) { heard += value ? "on " : "off "; }
    void HearFloat(float value) { heard += ::Text(value, ' '); }
    std::string heard;
};

std::string InWorld(const SceneObject& object) {  // left, bottom, right, top
    const auto corners = object.Get<Rectangle>()->WorldCorners();
    const auto whole = [](float value) { return std::lround(value); };
    return Text(whole(corners[0].x), ' ', whole(corners[0].y), ' ', whole(corners[2].x), ' ', whole(corners[2].y));
}
}

TEST_CASE_FIXTURE(Screen, "a rectangle is where its anchor, pivot and parent put it") {
    SceneObject& canvas = Show(R"(
        {"name": "corner", "Rectangle": {"anchor": [0, 1], "pivot": [0, 1], "place": [20, -22], "size": [96, 96]}},
        {"name": "panel", "Rectangle": {"anchor": [0, 0, 1, 0.5], "size": [-40, 0]}, "scale": [0.5, 0.5], "children": [
            {"name": "inner", "Rectangle": {"anchor": [1, 1], "pivot": [1, 1], "size": [100, 50]}}]})");
    SceneObject &corner = *canvas.FindChild("corner"), &panel = *canvas.FindChild("panel"),
                &inner = *panel.FindChild("inner");
    CHECK(InWorld(corner) == "20 1802 116 1898");
    CHECK(InWorld(panel) == "280 240 800 720");
    CHECK(InWorld(inner) == "750 695 800 720");

    corner.position.x += 10;  // whoever moves the object moves the rectangle
    CHECK(corner.Get<Rectangle>()->Place() == Vector{30, -22});
    panel.scale = {1, 1, 1};
    panel.Get<Rectangle>()->SetSize({500, 300});
    CHECK(InWorld(inner) == "690 580 790 630");  // at once

    inner.SetParentKeepingPlace(canvas);
    Frame(0.01f);
    CHECK(InWorld(inner) == "690 580 790 630");
    inner.SetParent(panel);
    inner.Get<Rectangle>()->SetPlace({});
    CHECK(InWorld(inner) == "690 580 790 630");
}

TEST_CASE_FIXTURE(Screen, "a canvas before the camera fills what it sees") {
    SceneObject& eye = Root().AddChild("eye");
    eye.position = {3, 1};
    eye.Add<Camera>().orthographicSize = 4.8f;
    SceneObject& canvas =
        Show(R"({"name": "slot", "Rectangle": {"anchor": [0, 0], "place": [108, 192], "size": [100, 100]}})");
    canvas.Get<Canvas>()->mode = Canvas::Mode::Camera;
    Frame(0.01f);
    const Vector place = canvas.FindChild("slot")->WorldPosition();
    CHECK(place.x == doctest::Approx(3 - 2.7f + 0.54f));
    CHECK(place.y == doctest::Approx(1 - 4.8f + 0.96f));
    CHECK(canvas.Get<Canvas>()->ToScreen(place).y == doctest::Approx(192));
}

TEST_CASE_FIXTURE(Screen, "groups give each child its room") {
    SceneObject& canvas = Show(R"(
        {"name": "row", "Rectangle": {"size": [400, 100]}, "LayoutGroup": {"spacing": [10, 0], "alignment": [1, 0.5]}, "children": [
            {"name": "a", "Rectangle": {"size": [50, 50]}}, {"name": "b", "Rectangle": {"size": [70, 50]}}, {"name": "c", "Rectangle": {"size": [30, 50]}}]},
        {"name": "list", "Rectangle": {"anchor": [0, 1], "pivot": [0, 1], "size": [300, 0]},
            "LayoutGroup": {"direction": "Down", "stretchesChildren": true, "fitsHeight": true, "padding": 5, "spacing": [0, 10]}, "children": [
            {"name": "a", "Rectangle": {"size": [50, 50]}},
            {"name": "grid", "Rectangle": {}, "LayoutGroup": {"direction": "Grid", "cellSize": [100, 40], "spacing": [20, 20], "alignment": [0, 1], "fitsHeight": true}, "children": [
                {"Rectangle": {}}, {"Rectangle": {}}, {"name": "third", "Rectangle": {}}]}]},
        {"name": "shares", "Rectangle": {"anchor": [0, 0], "pivot": [0, 0], "size": [410, 50]}, "LayoutGroup": {"sharesRoom": true, "spacing": [10, 0]}, "children": [
            {"Rectangle": {"size": [90, 10]}, "LayoutElement": {"flexibility": 0}}, {"Rectangle": {}}, {"name": "double", "Rectangle": {}, "LayoutElement": {"flexibility": 2}}]})");
    SceneObject &row = *canvas.FindChild("row"), &b = *row.FindChild("b");
    CHECK(InWorld(b) == "630 935 700 985");
    row.FindChild("c")->SetActive(false);
    Destroy(*row.FindChild("a"));
    RebuildLayout(row);
    CHECK(InWorld(b) == "670 935 740 985");  // neither the hidden nor the dying take room

    const SceneObject& list = *canvas.FindChild("list");
    CHECK(InWorld(list) == "0 1750 300 1920");
    CHECK(InWorld(*list.FindChild("a")) == "5 1865 295 1915");
    CHECK(InWorld(*list.FindChild("grid/third")) == "5 1755 105 1795");
    CHECK(InWorld(*canvas.FindChild("shares/double")) == "210 -25 410 75");

    Tween::PunchPosition(b, {0, 50}, 0.1f, 1);
    Run(0.03f);
    CHECK(InWorld(b) != "670 935 740 985");  // a group leaves alone what moves by itself
    Run(0.1f);
    CHECK(InWorld(b) == "670 935 740 985");
}

TEST_CASE_FIXTURE(Screen, "the topmost element gets the finger") {
    SceneObject& canvas = Show(R"(
        {"name": "below", "Rectangle": {"size": [400, 400]}, "Image": {}, "Button": {}},
        {"name": "group", "Rectangle": {"size": [200, 200]}, "CanvasGroup": {}, "children": [
            {"name": "above", "Rectangle": {"anchor": [0, 0, 1, 1], "size": [0, 0]}, "TouchArea": {}, "Button": {}, "children": [
                {"name": "icon", "Rectangle": {"size": [50, 50]}, "Image": {}}]}]})");
    Button &below = *canvas.FindChild("below")->Get<Button>(), &above = *canvas.FindChild("group/above")->Get<Button>();
    CanvasGroup& group = *canvas.FindChild("group")->Get<CanvasGroup>();
    Listener &ofBelow = below.Object().Add<Listener>(), &ofAbove = above.Object().Add<Listener>();
    below.OnClickEvent.Add<&Listener::Hear>(&ofBelow);
    above.OnClickEvent.Add<&Listener::Hear>(&ofAbove);
    const auto heard = [&] { return Text(std::exchange(ofBelow.heard, ""), "| ", std::exchange(ofAbove.heard, "")); };
    const Vector middle{540, 960}, besides{400, 960}, outside{100, 960};

    Tap(middle);
    CHECK(heard() == "| click ");
    Tap(besides);
    CHECK(heard() == "click | ");
    Press(middle);
    MoveTo(besides);
    Release();
    CHECK(heard() == "| ");  // not released where it was pressed

    SUBCASE("one that is switched off still covers what lies behind") {
        SUBCASE("itself") { above.SetInteractable(false); }
        SUBCASE("by its group") { group.isInteractable = false; }
        SUBCASE("by a group around that group") { canvas.Add<CanvasGroup>().isInteractable = false; }
        Tap(middle);
        above.Click();
        CHECK(heard() == "| ");
    }
    SUBCASE("a group can let everything through, and alpha has no say") {
        group.alpha = 0;
        Tap(middle);
        CHECK(heard() == "| click ");
        group.blocksInput = false;
        Run(0.5f);
        Tap(middle);
        CHECK(heard() == "click | ");
    }
    SUBCASE("a deaf canvas hears nothing, and an input belongs to the interface or the world") {
        Press(middle);
        CHECK(Pointer::IsOnInterface());
        Release();
        Press(outside);
        CHECK(!Pointer::IsOnInterface());
        Release();
        canvas.Get<Canvas>()->takesInput = false;
        Press(middle);
        CHECK(!Pointer::IsOnInterface());
        Release();
        CHECK(heard() == "| click ");
    }
    SUBCASE("scripts find and tap what can be seen") {
        CHECK(!Interface::Tap(below.Object()));
        CHECK(Interface::Tap(*Interface::FindShown("icon")));
        Run(0.03f);
        CHECK(heard() == "| click ");
        group.alpha = 0;
        CHECK(!Interface::FindShown("icon"));
    }
}

TEST_CASE_FIXTURE(Screen, "a quick second tap isn't for what has come in the first one's place") {
    SceneObject& canvas = Show(R"(
        {"name": "below", "Rectangle": {"size": [400, 400]}, "Image": {}, "Button": {}},
        {"name": "above", "Rectangle": {"size": [200, 200]}, "Image": {}, "Button": {}})");
    Listener& listener = canvas.Add<Listener>();
    canvas.FindChild("below")->Get<Button>()->OnClickEvent.Add<&Listener::Hear>(&listener);
    const Vector onAbove{630, 960}, beside{650, 960};
    Tap(onAbove);
    Tap(beside);  // both are still there
    CHECK(std::exchange(listener.heard, "") == "click ");

    Run(1);
    Tap(onAbove);
    canvas.FindChild("above")->SetActive(false);
    Tap(onAbove);
    CHECK(listener.heard.empty());
    Run(0.4f);
    Tap(onAbove);
    CHECK(std::exchange(listener.heard, "") == "click ");

    Run(1);
    canvas.FindChild("above")->SetActive(true);
    Tap(onAbove);
    canvas.FindChild("above")->SetActive(false);
    int taps = 0;
    for (; listener.heard.empty(); ++taps) {  // without a look at the screen
        Run(0.15f);
        Tap(onAbove);
    }
    CHECK(taps == 6);

    Run(1);
    canvas.FindChild("below")->Get<Button>()->hasPrice = true;
    Tap(onAbove);  // pays, and taps on through what comes
    CHECK(listener.heard == "click click ");
    canvas.FindChild("above")->SetActive(true);
    for (taps = 0; taps < 10; ++taps) {
        Run(0.55f);
        Tap(onAbove);
        canvas.FindChild("above")->SetActive(false);
    }
    CHECK(listener.heard == "click click ");
    Run(0.7f);
    Tap(onAbove);
    CHECK(listener.heard == "click click click ");
}

TEST_CASE_FIXTURE(Screen, "toggles and sliders tell only real changes") {
    Content::Register<Listener>();
    SceneObject& canvas = Show(R"(
        {"name": "tabs", "ToggleGroup": {}, "Rectangle": {}, "children": [
            {"name": "a", "Rectangle": {"place": [-200, 0]}, "Image": {}, "Toggle": {"isOn": true}},
            {"name": "b", "Rectangle": {"place": [200, 0]}, "Image": {}, "Toggle": {}}]},
        {"name": "slider", "Rectangle": {"place": [0, 400], "size": [200, 50]}, "Image": {}, "Slider": {"max": 10, "isWhole": true}})");
    Toggle &a = *canvas.FindChild("tabs/a")->Get<Toggle>(), &b = *canvas.FindChild("tabs/b")->Get<Toggle>();
    Slider& slider = *canvas.FindChild("slider")->Get<Slider>();
    Listener& listener = canvas.Add<Listener>();
    for (Toggle* toggle : {&a, &b}) toggle->OnChangeEvent.Add<&Listener::HearBool>(&listener);
    slider.OnChangeEvent.Add<&Listener::HearFloat>(&listener);

    Time::SetScale(0);  // the interface goes on
    Tap({740, 960});
    CHECK(std::exchange(listener.heard, "") == "off on ");
    Tap({740, 960});  // one is always on
    b.Set(true);
    CHECK(listener.heard.empty());
    a.Set(true, false);
    CHECK(listener.heard.empty());
    CHECK(!b.IsOn());

    Press({541, 1360});
    MoveTo({590, 1360});
    MoveTo({592, 1360});
    Release();
    slider.Set(8);
    slider.Set(11);
    slider.Set(12);
    CHECK(listener.heard == "5 8 10 ");
}

TEST_CASE_FIXTURE(Screen, "a list follows the finger, glides on and stays within its ends") {
    SceneObject& canvas = Show(
        R"({"name": "list", "Rectangle": {"size": [400, 500]}, "TouchArea": {}, "ScrollView": {"viewport": "@list", "content": "@list/rows"}, "children": [
        {"name": "rows", "Rectangle": {"anchor": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [0, 0]}, "LayoutGroup": {"direction": "Down", "fitsHeight": true}, "children": [
            {"name": "first", "Rectangle": {"size": [400, 500]}, "Image": {}, "Button": {}}, {"name": "second", "Rectangle": {"size": [400, 1000]}, "Image": {}, "Button": {}}]}]})");
    ScrollView& view = *canvas.FindChild("list")->Get<ScrollView>();
    Listener& listener = canvas.Add<Listener>();
    for (const char* row : {"first", "second"})
        view.content->Object().FindChild(row)->Get<Button>()->OnClickEvent.Add<&Listener::Hear>(&listener);
    CHECK(view.Position().y == 1);
    CHECK(Interface::FindShown("first"));

    Press({540, 800});
    MoveTo({540, 850});
    MoveTo({540, 1000});
    CHECK(view.Position().y == doctest::Approx(0.8f));
    for (int i = 0; i < 20; ++i) Frame(0.01f);  // held still
    Release();
    Run(0.5f);
    CHECK(view.Position().y == doctest::Approx(0.8f).epsilon(0.01));
    CHECK(listener.heard.empty());  // a drag is no click

    Press({540, 800});
    for (const float y : {825, 840, 855}) MoveTo({540, y});
    Release();
    Run(0.2f);
    const float gliding = view.Position().y;
    CHECK(gliding < 0.7f);
    Tap({540, 960});  // stops it
    Run(1);
    CHECK(view.Position().y == doctest::Approx(gliding).epsilon(0.05));
    CHECK(listener.heard.empty());
    Tap({540, 960});
    CHECK(std::exchange(listener.heard, "") == "click ");

    view.SetPosition({0, -0.2f});
    Run(1);
    CHECK(view.Position().y == 0);
    CHECK(!Interface::FindShown("first"));
    Tap({540, 1900});  // where it would be without the window
    CHECK(listener.heard.empty());
}

TEST_CASE_FIXTURE(Screen, "pages snap, and the one that is shown stays when others come and go") {
    SceneObject& canvas = Show(
        R"({"name": "list", "Rectangle": {"size": [400, 300]}, "TouchArea": {}, "SnapList": {"viewport": "@list", "content": "@list/pages"}, "children": [
        {"name": "pages", "Rectangle": {"anchor": [0, 0, 0, 1], "pivot": [0, 0.5], "size": [0, 0]}, "LayoutGroup": {"fitsWidth": true}}]})");
    SnapList& list = *canvas.FindChild("list")->Get<SnapList>();
    const auto add = [&](std::string name, int index = -1) {
        SceneObject& page = Root().AddChild(std::move(name));
        page.Add<Rectangle>().SetSize({400, 300});
        list.AddPage(page, index);
    };
    const auto shown = [&] { return list.content->Object().Children()[static_cast<size_t>(list.Page())]->name; };
    add("a");
    add("b");
    Press({540, 960});
    MoveTo({500, 960});
    MoveTo({300, 960});
    Release();
    Run(1);
    CHECK(shown() == "b");
    CHECK(InWorld(*list.content->Object().FindChild("b")) == "340 810 740 1110");
    add("c", 0);
    CHECK(shown() == "b");
    list.RemovePage(0);
    CHECK(shown() == "b");
    list.RemovePage(1);
    CHECK(shown() == "a");
    CHECK(InWorld(*list.content->Object().FindChild("a")) == "340 810 740 1110");
}

TEST_CASE_FIXTURE(Screen, "a field takes what is typed once it is tapped") {
    SceneObject& canvas = Show(
        R"({"name": "field", "Rectangle": {"size": [400, 80]}, "Image": {}, "InputField": {"label": "@field/text", "hint": "Name", "mostCharacters": 4},
        "children": [{"name": "text", "Rectangle": {}, "Label": {}}]})");
    InputField& field = *canvas.FindChild("field")->Get<InputField>();
    Keyboard::Type("lost");
    Frame(0.01f);
    CHECK(field.label->text == "Name");
    Tap({540, 960});
    Keyboard::Type("Zoë");
    Frame(0.01f);
    CHECK(field.Value() == "Zoë");
    Keyboard::Press('\b');
    Frame(0.01f);
    Keyboard::Type("<b>e");
    Frame(0.01f);
    CHECK(field.Value() == "Zo<b");
    Keyboard::Press('\r');
    Frame(0.01f);
    CHECK(!field.IsSelected());
    CHECK(WithoutTags(field.label->text) == "Zo<b");
}

TEST_CASE_FIXTURE(Screen, "a dialog covers the screen at once, and lets go of it as soon as it is closed") {
    SceneObject& canvas = Show(
        R"({"name": "below", "Rectangle": {"anchor": [0, 0, 1, 1], "size": [0, 0]}, "TouchArea": {}, "Button": {}}, {"template": "widgets/Dialog", "active": false})");
    Listener& listener = canvas.Add<Listener>();
    Popup& dialog = *canvas.FindChild("Dialog")->Get<Popup>();
    canvas.FindChild("below")->Get<Button>()->OnClickEvent.Add<&Listener::Hear>(&listener);
    dialog.OnHiddenEvent.Add<&Listener::Hear>(&listener);

    dialog.Show();
    Tap({50, 50});  // beside its panel
    Run(0.4f);
    CHECK(dialog.Object().IsActive());  // it had come by itself, and nobody had seen it yet
    Tap({50, 50});
    CHECK(listener.heard.empty());
    Run(0.3f);
    CHECK(!dialog.Object().IsActive());
    CHECK(std::exchange(listener.heard, "") == "click ");
    canvas.FindChild("below")->Get<Button>()->OnClickEvent.Add<&Popup::Show>(&dialog);
    Tap({540, 960});
    Run(0.3f);
    CHECK(std::exchange(listener.heard, "") == "click ");
    CHECK(dialog.panel->scale.x == 1);
    CHECK(Interface::Tap(*Interface::FindShown("Close")));
    Run(0.03f);
    Tap({50, 50});
    CHECK(std::exchange(listener.heard, "") == "click ");
    dialog.Show();  // while it is still fading
    Run(0.3f);
    CHECK(dialog.Object().IsActive());
    dialog.Hide();
    dialog.Hide();
    Run(0.3f);
    CHECK(!dialog.Object().IsActive());
    CHECK(listener.heard == "click ");
}
