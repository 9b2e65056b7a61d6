/*
 * Plays the interface of the running game: a Kit starts the game, opens a box with sample widgets
 * over it, and the tests tap, drag or let time pass and then look at what is shown. Sounds are
 * checked through signals, which an Ear turns into letters. The weighted draw needs no interface
 * and is tested with scripted random numbers.
 */
#include "TestGame.h"
#include "lobby/ui/Alerts.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/ResourceManager.h"
#include "scene/Scenes.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Signal.h"
#include "toolkit/WeightedDraw.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/Tabs.h"
#include "ui/Widgets.h"

namespace {
// The kit's page of the living example, over the running game.
struct Kit : TestGame {
    Kit() : TestGame({.chapter = 1}), box(PopBoxController::Instance().OpenBox("scenes/Kit")) {
        Canvas::Of(*box)->level = Canvas::Level::Debug;
        // Gives the freshly opened box half a second to settle before a test touches it.
        Run(0.5f);
    }
    // The result isn't checked for null, so the kit's page must hold a T.
    template <class T> T& Part() { return *box->GetInChildren<T>(false); }
    // Puts a widget into the box, where it shares the box's life, and lets a few frames pass
    // before its place on the screen is used.
    SceneObject& Place(const char* widget) {
        SceneObject& element = Content::Get<TemplateFile>(widget)->Make(*box);
        Run(0.1f);
        return element;
    }
    // Turns empty when the box is destroyed, which the test of closing boxes reads.
    Ref<SceneObject> box;
};

// Notes the interface's sounds.
struct Ear : Tracked {
    // One listener serves three signals. The letter bound to each tells them apart: p for press, t
    // for tab, ! for error.
    Ear() {
        Content::Get<Signal>("toolkit/signals/press")->AddListener<&Ear::Hear>(this, 'p');
        Content::Get<Signal>("toolkit/signals/tab")->AddListener<&Ear::Hear>(this, 't');
        Content::Get<Signal>("toolkit/signals/error")->AddListener<&Ear::Hear>(this, '!');
    }
    void Hear(char sound) { heard += sound; }
    std::string heard;
};
}

TEST_CASE("a weighted draw gives each its share of the numbers, and nothing without weights") {
    // Zero and negative weights count as nothing, so the total is 4 and the first entry owns the
    // draws up to a quarter. 0.24 gives 0.96 and picks the first, 0.26 gives 1.04 and picks the
    // last.
    const std::vector weights{1, 0, -5, 3};
    for (const auto& [draw, index] : {std::pair{0.f, 0}, {0.24f, 0}, {0.26f, 3}, {1.f, 3}}) {
        Random::Script({draw});
        CHECK(WeightedDraw(weights) - weights.data() == index);
    }
    const std::vector shares{0.5f, 0.25f, 0.f};
    // The highest draw must stay on the last entry that has a weight and not slip to the zero
    // behind it.
    Random::Script({1});
    CHECK(WeightedDraw(shares) == &shares[1]);
    const std::vector none{0, -1};
    CHECK(!WeightedDraw(none));
}

TEST_CASE("a tab shows its page alone, and a locked one changes nothing") {
    Kit kit;
    CHECK(kit.Shows("RewardsPage", 0));
    kit.Tap("PricesTab");
    // Tapping the chosen tab again must not switch it off.
    kit.Tap("PricesTab");
    kit.Tap("LockedTab");
    CHECK(kit.Part<Tabs>().Selected() == 1);
    CHECK(kit.Shows("PricesPage", 0));
    CHECK(kit.Hides("RewardsPage", 0));
    // The toggles' looks are checked besides the pages, since a locked tab could light up without
    // changing the page.
    std::string looks;
    for (const auto& toggle : kit.box->GetAllInChildren<Toggle>()) looks += toggle->IsOn() ? "on " : "off ";
    CHECK(looks == "off on off ");
}

TEST_CASE("rows are used again, and the spare ones hidden") {
    Kit kit;
    Rows& rows = kit.Part<Rows>();
    const size_t made = rows.Count();
    // Shrinks to one row and grows back. The number of children stays the same both times, and
    // only the switches change.
    for (const size_t count : {size_t{1}, made}) {
        rows.Resize(count);
        CHECK(rows.Object().Children().size() == made);
        CHECK(std::ranges::count_if(rows.Object().Children(), &SceneObject::IsActive) == count);
    }
}

TEST_CASE("a countdown follows the clock through its patterns and ends once") {
    Kit kit;
    kit.Tap("PricesTab");
    Countdown& countdown = kit.Part<Countdown>();
    // Static because the listener is a template argument, and a lambda used there can't capture a
    // local variable.
    static int ends;
    ends = 0;
    countdown.OnEndEvent.Add<+[] { ++ends; }>();
    // One day, two hours and thirty seconds. With days left only days and hours are written; a day
    // later the pattern changes to hours, minutes and seconds. The second full day runs far past
    // the end, where the text stays at zero.
    countdown.RunFor(TestGame::Day + 2 * TestGame::Hour + 30);
    CHECK(kit.Shows("1d 02h", 0));
    kit.Pass(TestGame::Day);
    CHECK(kit.Shows("02:00:30", 0));
    kit.Pass(TestGame::Day);
    CHECK(kit.Shows("00:00:00", 0));
    CHECK(ends == 1);
}

TEST_CASE("a price is red for as long as the player is short of it") {
    Kit kit;
    kit.Tap("PricesTab");
    PriceButton& price = kit.Part<PriceButton>();
    const Label& label = *price.Get<Button>()->label;
    // The price is two more than the player owns. Adding two makes the amounts equal, which is
    // enough, and the label changes without another call of ShowPrice.
    price.ShowPrice(ResourceType::Key_Large, ResourceManager::GetRemainingAmount(ResourceType::Key_Large) + 2);
    CHECK(label.colour != White);
    ResourceManager::Instance()->AddResource(ResourceType::Key_Large, 2, {});
    CHECK(label.colour == White);
}

TEST_CASE("a box goes when it is closed, and with its scene") {
    Kit kit;
    CHECK(!PopBoxController::Instance().OpenBox("scenes/Nothing"));
    // Hiding starts the closing, and the box is destroyed within the half second that follows.
    kit.box->Get<Popup>()->Hide();
    kit.Run(0.5f);
    CHECK(!kit.box);
    // This box is never closed, so only the change of scene can take it away.
    const Ref<SceneObject> forgotten = PopBoxController::Instance().OpenBox("scenes/Kit");
    kit.Open("Lobby");
    CHECK(!forgotten);
}

TEST_CASE("an element that has shrunk to nothing is neither seen nor hit") {
    Kit kit;
    SceneObject& tab = *Interface::FindShown("PricesTab");
    tab.scale = {};
    CHECK(kit.Hides("PricesTab", 0));
    // Tries the tab's own place and one near the screen's corner, as an element without size could
    // wrongly match either.
    for (const Vector place : {Vector{10, 10}, Canvas::ScreenPlaceOf(tab)})
        CHECK(std::ranges::none_of(Interface::HitsAt(place), [&](SceneObject* hit) { return hit->IsChildOf(tab); }));
}

TEST_CASE("a button is heard even if its click switches it off, and from then on it shakes its head") {
    Kit kit;
    Ear ear;
    SceneObject& element = kit.Place("widgets/GoButton");
    Button& button = *element.Get<Button>();
    // The listener disables the button in the middle of its own click, and the press must be heard
    // all the same.
    button.OnClickEvent.Add<&Button::SetInteractable>(&button, false);
    kit.Tap(element);
    CHECK(ear.heard == "p");
    kit.Tap(element);
    CHECK(ear.heard == "p!");
    CHECK(kit.RunUntil([&] { return element.rotation.AngleZ() != 0; }, 0.2f));

    button.SetInteractable(true);
    // The same again with the whole object switched off. The first listener is still attached and
    // runs as well.
    button.OnClickEvent.Add<&SceneObject::SetActive>(&element, false);
    kit.Tap(element);
    CHECK(ear.heard == "p!p");
}

TEST_CASE("a locked tab says no, and a slider is heard when it is let go") {
    Kit kit;
    Ear ear;
    kit.Tap("LockedTab");
    // Only looks for the error sound among the others, since the tap may cause more than one.
    CHECK(ear.heard.find('!') != std::string::npos);
    ear.heard.clear();
    const Vector middle = Canvas::ScreenPlaceOf(kit.Place("widgets/Slider"));
    kit.Drag(middle, middle + Vector{150, 0});
    // A single letter for the whole drag shows that the steps on the way make no sound.
    CHECK(ear.heard == "t");
}

TEST_CASE("a small button is hit within a fingertip around its middle") {
    Kit kit;
    SceneObject& plus = kit.Place("widgets/PlusButton");
    const Vector middle = Canvas::ScreenPlaceOf(plus);
    // The corner at 46 by 46 is about 65 from the middle, further than the miss at 50 to the side.
    // The area is therefore a square, not a circle.
    CHECK(Interface::HitsAt(middle + Vector{46, -46}).front() == &plus);
    CHECK(Interface::HitsAt(middle + Vector{50, 0}).front() != &plus);
}
