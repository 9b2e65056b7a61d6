/*
 * Tries the shared effects that lie above a screen: overlay, fades, message, spotlight and
 * tutorial hand, then the wording of numbers and a few interface helpers. A Screen holds one
 * button and the shared effects, and whether a tap reaches the button tells if something covers
 * it. A Chime on the button counts the clicks that really got through. Time is run by hand to the
 * moments where an effect should have begun or ended.
 */
#include "app/Game.h"
#include "input/Pointer.h"
#include "platform/Device.h"
#include "render/Camera.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/Wording.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/ScrollRectFocus.h"
#include "toolkit/screen/TutorialHand.h"
#include "toolkit/screen/UIFocus.h"
#include "toolkit/screen/UITransition.h"
#include <doctest/doctest.h>

// Counts how often it is rung.
class Chime : public Component {
public:
    static void Describe(Description& chime) { chime.Operations<&Chime::Ring>(); }
    void Ring() { ++rings; }
    // Static, so the count outlives a screen; each Screen sets it back to 0 once it is built.
    static inline int rings = 0;
};

// The shared effects above a screen with one button.
struct Screen : World {
    // The types must be registered before the content is opened and the templates are made. The
    // button's click event calls Ring on the Chime beside it.
    Screen() {
        RegisterGame();
        Content::Register<Chime>();
        OpenContent();
        Content::Put("Screen.json", R"({"Canvas": {}, "Rectangle": {}, "children": [
            {"name": "Play", "Rectangle": {"place": [100, 200], "size": [300, 120]}, "Image": {}, "Button": {"OnClickEvent": ["@Play.Ring"]}, "Chime": {}}]})");
        SceneObject& screen = Content::Get<TemplateFile>("Screen")->Make(Root());
        play = screen.FindChild("Play");
        stuffs = Content::Get<TemplateFile>("toolkit/CommonStuffs")->Make(Root()).GetInChildren<CommonStuffs>();
        Frame(0.01f);
        Chime::rings = 0;
    }
    // Tells whether the tap reached the element, then runs a few frames so that the click has
    // taken effect before the next check.
    bool Tap(SceneObject& element) {
        const bool isReached = Interface::Tap(element);
        for (int i = 0; i < 4; ++i) Frame(0.01f);
        return isReached;
    }
    Ref<SceneObject> play;
    Ref<CommonStuffs> stuffs;
};

TEST_CASE("the processing overlay covers the screen at once, and lets go at once") {
    Screen screen;
    CHECK(screen.Tap(*screen.play));
    screen.stuffs->ShowProcessingOverlay(true);
    CHECK(!screen.Tap(*screen.play));
    screen.stuffs->ShowProcessingOverlay(false);
    CHECK(screen.Tap(*screen.play));
    // Only the taps before and after the overlay rang.
    CHECK(Chime::rings == 2);

    Device::network = Device::Network::None;
    screen.stuffs->CheckInternet();
    screen.Run(1);
    // Hiding the panel doesn't help while the network is still away. Giving up does, and it lets
    // the screen go without a connection.
    screen.stuffs->HideNoInternetPanel();
    screen.Run(1);
    CHECK(!screen.Tap(*screen.play));  // it came back
    screen.stuffs->GiveUpOnInternet();
    screen.Run(1);
    CHECK(screen.Tap(*screen.play));
    CHECK(!screen.stuffs->CheckInternet());
    // The network setting is static and would otherwise stay at None for the tests that follow.
    Device::network = Device::Network::Local;
    screen.stuffs->HideNoInternetPanel();
    screen.Run(1);
    CHECK(screen.Tap(*screen.play));
}

TEST_CASE("fades run on their own clocks, and a new one takes the place of the old") {
    Screen screen;
    std::string done;
    const auto note = [&](char what) { return [&done, what] { done += what; }; };
    // With the game's time stopped the first fade makes no progress, so a whole second later it
    // still hasn't ended.
    Time::SetScale(0);
    screen.stuffs->FadeOut(White, 0.2f).Then(&*screen.stuffs, note('o'));
    screen.Run(1);
    CHECK(done == "");
    screen.stuffs->FadeIn(White, 0.2f).Then(&*screen.stuffs, note('i'));
    screen.Run(0.1f);
    // Three flashes of 0.2 s take 0.6 s of real time: not over after 0.5, over after 0.7. The
    // fades it replaced never tell their end, so only f is noted.
    screen.stuffs->Flash(White, 0, 0.2f, 3).Then(&*screen.stuffs, note('f'));
    screen.Run(0.5f);
    CHECK(done == "");
    screen.Run(0.2f);
    CHECK(done == "f");
}

TEST_CASE("a message shows its latest texts and runs its latest action once") {
    Screen screen;
    std::string done;
    auto& message = *screen.stuffs->CommonMsg;
    // The second call comes while the first message is still up. It replaces texts and action, so
    // pressing the button notes b alone.
    for (const char what : {'a', 'b'})
        message.Show("Title", "Text", Text("Press ", what), {&message, [&done, what] { done += what; }});
    screen.Run(0.5f);
    CHECK(!screen.Tap(*screen.play));
    CHECK(Interface::FindShown("Press a") == nullptr);
    CHECK(screen.Tap(*Interface::FindShown("Press b")));
    screen.Run(0.5f);
    CHECK(done == "b");
    CHECK(screen.Tap(*screen.play));
}

TEST_CASE("the spotlight's hole lies over its target, and only there a tap gets through") {
    Screen screen;
    UIFocus& focus = *screen.stuffs->UIFocus;
    auto& target = *screen.play->Get<Rectangle>();
    struct Case {
        UIFocus::Options options;
        Vector middle, size;
    };
    for (const auto& [options, middle, size] :
         {Case{{.sizeDeltaAddition = {-60, -70}}, {100, 200}, {240, 50}},
          Case{{.sizeDeltaAddition = {100, 0}, .padding = AlignmentType::LEFT}, {50, 200}, {400, 120}},
          Case{{.type = UIFocusType::Radial}, {100, 200}, {300, 300}}}) {
        focus.ShowUIFocus(target, options);
        // By now the hole has closed in on its target. The size is compared with a margin because
        // it keeps swelling and shrinking.
        screen.Run(0.21f);
        CHECK(focus.HoleMiddle() == middle);
        CHECK((focus.HoleSize() - size).Length() < 12);
    }
    screen.Run(0.17f);
    CHECK(focus.HoleSize().x > 320);  // it breathes

    int taps = 0;
    Log::Capture log;
    focus.OnClickUIFocusTargetEvent = {&focus, [&] { ++taps; }};
    const auto tapAt = [&](Vector place) {
        Pointer::Press(place);
        Pointer::Release();
        for (int i = 0; i < 4; ++i) screen.Frame(0.01f);
    };
    // Places on the canvas count from its middle, so half the screen is added to get a place for
    // the pointer.
    const Vector onTarget = ScreenSize * 0.5f + Vector{100, 200};
    tapAt(onTarget);
    CHECK(log.Has("Missing focus target component!"));
    screen.play->Add<UIFocusTarget>().Reset();
    // Well above the hole, where the spotlight must swallow the tap.
    tapAt(onTarget + Vector{0, 400});
    CHECK(taps == 0);
    tapAt(onTarget);
    CHECK(taps == 1);
    // The tap told the spotlight's listener and also clicked the button below, once each.
    CHECK(Chime::rings == 1);
    screen.play->Get<Button>()->SetInteractable(false);
    tapAt(onTarget);
    // A button that can't be used stops the tap before the listener is told, and only a log line
    // remains.
    CHECK(taps == 1);
    CHECK(log.Has("targetButton is not interactable"));
    focus.HideUIFocus();
    screen.play->Get<Button>()->SetInteractable(true);
    screen.Run(0.5f);  // the last tap was meant for the spotlight
    CHECK(screen.Tap(*screen.play));
}

TEST_CASE("the hand taps for ever, or drags along its points, until it is told to rest") {
    Screen screen;
    auto& hand =
        *Content::Get<TemplateFile>("toolkit/TutorialHand")->Make(*screen.play->Parent()).GetInChildren<TutorialHand>();
    hand.SetTap(Vector{300, 400});
    CHECK(hand.HandHolder().WorldPosition() == Vector{300, 400});
    screen.Run(2.5f);
    CHECK(hand.HandHolder().scale.x == doctest::Approx(0.8f).epsilon(0.05));
    const Vector middle{0.5f, 0};
    // The second argument names the point at which the hand pauses. It has to be one of the points
    // on the path.
    hand.SetPathDraw({{0, 0}, middle, {0.5f, 0.5f}}, &middle);
    // Ends shortly before the pause is over, so the hand is still pressed. The next run takes it
    // to the last point, where it has let go and is back at full size.
    screen.Run(0.2f + 0.2f + 0.3f + 0.98f);
    CHECK(hand.HandHolder().scale.x == doctest::Approx(0.8f));  // still pressed at the middle point
    screen.Run(1.02f + 0.3f);
    CHECK((hand.HandHolder().WorldPosition() - Vector{0.5f, 0.5f}).Length() < 0.01f);
    CHECK(hand.HandHolder().scale.x == doctest::Approx(1));
    hand.KillTutorial();
    // A hand still at work would have started over at the first point within this second.
    screen.Run(1);
    CHECK((hand.HandHolder().WorldPosition() - Vector{0.5f, 0.5f}).Length() < 0.01f);
}

TEST_CASE("numbers and times as players read them") {
    using namespace VNTExtension;
    for (const auto& [value, text] :
         {std::pair(750, "750"), std::pair(-5000, "-5000"), std::pair(1000, "1.00K"), std::pair(9996, "10.00K"),
          std::pair(10000, "10.0K"), std::pair(999999, "1000.0K"), std::pair(12345678, "12.3M"),
          std::pair(2147483647, "2.15B")})
        CHECK(ToStringShort(value) == text);
    CHECK(ToStringShort(3.14159f) == "3.14");
    CHECK(ToStringShort(1e12f) == "1.0T");
    // There is no unit above T, so larger numbers get separators instead.
    CHECK(ToStringShort(1234e12) == "1,234.0T");
    // Parts that are zero are left out, and seconds are dropped once there are hours: 3725 is 1H
    // 2M 5S but reads 1H 2M. Nothing is written for zero or less.
    for (const auto& [seconds, text] : {std::pair(3725, "1H 2M"), std::pair(3601, "1H"), std::pair(125, "2M 5S"),
                                        std::pair(60, "1M"), std::pair(0, ""), std::pair(-5, "")})
        CHECK(SecondsToTimeString(seconds) == text);
    // The part in brackets disappears because its number, the hours, is zero.
    CHECK(WrittenTime(65, {{0, "[{1}:]{2}:{3}["}}) == "1:5[");  // a bracket that never closes is a sign like others
    CHECK(SecondsToHourString(3600) == "1 HOUR");
    CHECK(SecondsToHourString(5 * 3600 + 1) == "5 HOURS");
    CHECK(RoundMin(17, 5) == 15);
    CHECK(RoundMax(17, 5) == 20);
    CHECK(RoundMax(15, 5) == 15);
    // 0.37 of the way from -80 to 0 is -50.4, which becomes -50.
    CHECK(VNTUtility::MapToInt(0.37f, 0, 1, -80, 0) == -50);
}

TEST_CASE("a screen that is toggled twice ends its first fade at once") {
    Screen screen;
    auto& group = screen.play->Add<CanvasGroup>();
    VNTExtension::ToggleCanvasGroup(group, false);
    CHECK(!screen.Tap(*screen.play));
    // The second call ends the running fade on the spot, so the object is off and at alpha 0 right
    // away. The new fade switches it on in the next frame.
    VNTExtension::ToggleCanvasGroup(group, true);
    CHECK(!screen.play->IsActive());
    CHECK(group.alpha == 0);
    screen.Frame(0.01f);
    CHECK(screen.play->IsActive());
    screen.Run(0.3f);
    CHECK(group.alpha == 1);

    screen.play->SetActive(false);  // what is hidden already doesn't flash up to be hidden
    VNTExtension::ToggleCanvasGroup(group, false);
    screen.Run(0.1f);
    CHECK(!screen.play->IsActive());
    screen.play->SetActive(true);

    auto& label = screen.play->AddChild("label").Add<Label>();
    label.text = "Hello";
    VNTExtension::RevealText(label, 0.5f);
    screen.Run(0.25f);
    // Half the time shows half of five letters, and the 2.5 is rounded up to 3. At the end the
    // limit is lifted with -1.
    CHECK(label.visibleCharacters == 3);
    screen.Run(0.3f);
    CHECK(label.visibleCharacters == -1);
}

TEST_CASE("elements overlap where they share more than an edge; a mirrored one only when that is allowed") {
    World world;
    auto& still = world.Root().AddChild("Still").Add<Rectangle>();
    auto& moved = world.Root().AddChild("Moved").Add<Rectangle>();
    still.SetSize({100, 100});
    moved.SetSize({100, 100});
    // Two elements 100 wide whose middles are 100 apart only share an edge. At 99 they overlap by
    // one.
    moved.SetPlace({100, 0});
    CHECK(!VNTExtension::Overlaps(still, moved));
    moved.SetPlace({99, 0});
    CHECK(VNTExtension::Overlaps(still, moved));
    moved.Object().scale = {-1, 1, 1};
    CHECK(!VNTExtension::Overlaps(still, moved));
    // The same pair as in the check before, so it is the last argument alone that lets a mirrored
    // element count.
    CHECK(VNTExtension::Overlaps(still, moved, true));
}
