/*
 * Drives pieces with a simulated finger or mouse and checks where they end up, what is heard and
 * what is paid. A ShopBoard turns cells into screen points, and Press, MoveTo and Release run
 * frames in between so that the game can react. Pieces then draws the inside of the board as text,
 * which is compared before and after. The last cases check discounts, merging, popups and the
 * battle's speed without any touch.
 */
#include "TestBoard.h"
#include "battle/CoinManager.h"
#include "battle/PlacementSystem.h"
#include "battle/PopupInGameManager.h"
#include "battle/TimeManager.h"
#include "battle/board/RecycleBin.h"
#include "input/Pointer.h"
#include "toolkit/Signal.h"
#include "units/MergableItem.h"
#include <doctest/doctest.h>

// A board in its first shop, and a finger. Pieces hang one unit above it.
struct ShopBoard : TestBoard {
    explicit ShopBoard(const std::vector<std::string>& rows) : TestBoard(rows) {
        // The board gets 1.5 seconds to settle before the shop opens.
        Run(1.5f);
        coordinator->SetGameState(GameState::Shop);
    }
    void Press(const Cell& from) {
        Pointer::Press(Camera::Main()->ToScreen(from.WorldPosition()));
        Frame(0.02f);
    }
    // Takes the place where the piece should hang, and so puts the finger one unit below it.
    void MoveTo(Vector place) {
        Pointer::MoveTo(Camera::Main()->ToScreen(place - Vector{0, 1}));
        Run(0.4f, 0.02f);
    }
    void Release() {
        Pointer::Release();
        // Gives a piece that is refused the time to fly back before it is looked at.
        Run(0.4f, 0.02f);
    }
    void Drag(const Cell& from, Vector to) {
        Press(from);
        MoveTo(to);
        Release();
    }
    // A free cell is a dot, a piece that can merge shows its level, another unit is T and
    // everything else #. The level is asked for first, so a unit that can merge appears as a
    // digit. Rows are parted by spaces: a single new bouncer in the top left of a 2 by 3 inside
    // gives "1.. ...".
    std::string Pieces() const {  // row by row, without the ring
        std::string drawn;
        for (size_t row = 1; row + 1 < board->Grid.size(); ++row) {
            if (row > 1) drawn += ' ';
            for (size_t column = 1; column + 1 < board->Grid[row].size(); ++column) {
                const CellBlock* piece = board->Grid[row][column]->CellBlock;
                const auto* level = piece ? piece->MergableItem.Get() : nullptr;
                drawn += !piece                                ? '.'
                         : level                               ? static_cast<char>('0' + level->Level())
                         : piece->blockType == BlockType::Unit ? 'T'
                                                               : '#';
            }
        }
        return drawn;
    }
};

TEST_CASE("a dragged piece is placed, merged, exchanged, or flies back") {
    struct Case {
        std::string name;
        Vector to;
        std::string after;
    };
    for (const auto& [name, to, after] :
         {Case{"a free cell", {1, 3}, ".1. #T. 1.. ..."}, Case{"an equal piece", {2, 1}, ".2. #T. ... ..."},
          Case{"another piece", {2, 2}, ".1. #1. T.. ..."}, Case{"a rock", {1, 2}, ".1. #T. 1.. ..."},
          Case{"the ring", {0, 2}, ".1. #T. 1.. ..."}}) {
        CAPTURE(name);
        ShopBoard battle({".E...", "../..", ".#T..", "./...", ".....", "....."});
        CHECK(battle.Pieces() == ".1. #T. 1.. ...");
        // The target has its column in x and its row in y, while At takes the row first: {2, 1} is
        // row 1, column 2, where the equal bouncer makes a 2.
        battle.Drag(battle.At(3, 1), battle.At(static_cast<int>(to.y), static_cast<int>(to.x)).WorldPosition());
        CHECK(battle.Pieces() == after);
    }
}

TEST_CASE("a piece lands where the finger lets go, however long the last frame of its drag is") {
    ShopBoard battle({".E...", "./...", ".....", "....."});
    battle.Press(battle.At(1, 1));
    battle.MoveTo(battle.At(1, 3).WorldPosition());
    // The finger moves on and lets go with no frame in between. The piece has to follow the last
    // position and not the one it was last drawn at.
    Pointer::MoveTo(Camera::Main()->ToScreen(battle.At(2, 3).WorldPosition() - Vector{0, 1}));
    battle.Release();
    CHECK(battle.Pieces() == "... ..1");
}

TEST_CASE("a mouse hides nothing: its piece lies under it") {
    ShopBoard battle({".E...", "./...", ".....", "....."});
    const auto onScreen = [&](int row, int column) {
        return Camera::Main()->ToScreen(battle.At(row, column).WorldPosition());
    };
    // With false the press counts as a mouse, and the piece isn't lifted above it. The points are
    // therefore the cells themselves, without the shift that MoveTo makes.
    Pointer::Press(onScreen(1, 1), false);
    battle.Frame(0.02f);
    Pointer::MoveTo(onScreen(2, 2));
    battle.Run(0.4f, 0.02f);
    battle.Release();
    CHECK(battle.Pieces() == "... .1.");
}

TEST_CASE("pieces move only while the shop is open, and a pause takes them from the finger") {
    ShopBoard battle({".E...", "./...", ".....", "....."});
    const Vector free = battle.At(2, 2).WorldPosition();
    const CellBlock& piece = *battle.At(1, 1).CellBlock;

    battle.Press(battle.At(1, 1));
    battle.MoveTo(free);
    // A piece in the hand is in no cell, so the board looks empty.
    CHECK(battle.Pieces() == "... ...");
    BattlePause pause;
    // Beginning the pause is enough to send the piece home; although it ends at once, the release
    // that follows places nothing.
    pause.Begin();
    pause.End();
    battle.Release();
    CHECK(battle.Pieces() == "1.. ...");
    CHECK((piece.WorldPosition() - battle.At(1, 1).WorldPosition()).Length() < 0.001f);

    battle.StartWave();
    battle.Drag(battle.At(1, 1), free);
    CHECK(battle.Pieces() == "1.. ...");
    battle.coordinator->SetGameState(GameState::Shop);
    battle.Drag(battle.At(1, 1), free);
    CHECK(battle.Pieces() == "... .1.");
}

class TapCounter : public Component {
public:
    void OnTap(PlacableItem&) { ++taps; }
    int taps = 0;
};

TEST_CASE("a touch that hardly moves is a tap, also during a wave") {
    ShopBoard battle({".E...", "./...", ".....", "....."});
    auto& counter = battle.Root().AddChild("counter").Add<TapCounter>();
    PlacementSystem::Instance()->OnTapPlacableItemEvent.Add<&TapCounter::OnTap>(&counter);
    for (const GameState state : {GameState::Shop, GameState::Gameplay}) {
        battle.coordinator->SetGameState(state);
        battle.Press(battle.At(1, 1));
        // Two seconds of holding still make a tap: what counts is how far the finger moves, not
        // how long it stays.
        battle.Run(2);
        battle.Release();
    }
    CHECK(counter.taps == 2);
    battle.Press(battle.At(2, 2));
    battle.Release();
    // A touch on an empty cell is no tap.
    CHECK(counter.taps == 2);
    CHECK(battle.Pieces() == "1.. ...");
}

class Ear : public Component {
public:
    static constexpr const char* Sounds[] = {"tab", "pop", "place", "merge", "error"};
    void Listen() {
        // Each listener is given the index of its sound, so a single method can write them all
        // down in the order they are heard.
        for (size_t i = 0; i < std::size(Sounds); ++i)
            Content::Get<Signal>(Text("toolkit/signals/", Sounds[i]))->AddListener<&Ear::OnSound>(this, i);
    }
    std::string heard;

private:
    void OnSound(size_t sound) { heard += Text(heard.empty() ? "" : " ", Sounds[sound]); }
};

// In turn: a free cell, an equal piece, a rock as target, a drag during a wave, and a rock that is
// itself touched. During a wave the touch is heard but the piece isn't picked up, and a rock makes
// no sound at all.
TEST_CASE("whatever a touch does to a piece is heard, and what is refused stands straight again") {
    const struct {
        int row, column, toRow, toColumn;
        bool isWave;
        std::string heard;
    } cases[] = {{3, 1, 3, 3, false, "tab pop place"},
                 {3, 1, 1, 2, false, "tab pop merge"},
                 {1, 2, 2, 1, false, "tab pop error"},
                 {3, 1, 3, 3, true, "tab"},
                 {2, 1, 3, 3, false, ""}};
    for (const auto& [row, column, toRow, toColumn, isWave, heard] : cases) {
        ShopBoard battle({".E...", "../..", ".#T..", "./...", ".....", "....."});
        if (isWave) battle.StartWave();
        auto& ear = battle.Root().AddChild("ear").Add<Ear>();
        ear.Listen();
        // Taken before the drag, because the cell may hold another piece or none afterwards. The
        // Ref is asked again below, as a piece that has merged may be gone.
        const Ref<CellBlock> piece = battle.At(row, column).CellBlock;
        battle.Drag(battle.At(row, column), battle.At(toRow, toColumn).WorldPosition());
        CHECK(ear.heard == heard);
        if (piece) CHECK(piece->Object().rotation.AngleZ() == 0);
    }
}

TEST_CASE("the bin buys back what is dropped on it, for a share of its price and level") {
    ShopBoard battle({".E...", "./...", ".....", "....."});
    auto& coins = battle.Root().AddChild("coins").Add<CoinManager>();
    GameManager::OnShopShowEvent.Raise();
    battle.Run(1.5f);
    auto& bin = *RecycleBin::Instance();
    bin.SetRecycleReturnValuePercent(0.5f);
    auto& piece = static_cast<PlacableItem&>(*battle.At(1, 1).CellBlock);
    piece.Price = 10;
    piece.DiscountPercent = 20;
    piece.MergableItem->SetLevel(3);

    battle.Press(battle.At(1, 1));
    battle.MoveTo(bin.WorldPosition());
    // The bin lights up while the piece hangs over it, and goes dark again once it is dropped.
    CHECK(bin.IsHighlighted());
    battle.Release();
    CHECK(battle.Pieces() == "... ...");
    // The price of 10 less 20 percent is 8, half of that is 4, and level 3 makes it 12.
    CHECK(coins.CurrentCoinAmount() == 12);
    CHECK(!bin.IsHighlighted());
    battle.Drag(battle.At(1, 1), battle.At(2, 2).WorldPosition());  // there is nothing left to move
    CHECK(battle.Pieces() == "... ...");
}

TEST_CASE("discounts are cut to whole coins") {
    PlacableItem item;
    struct Case {
        float percent;
        int price;
    };
    // 25 percent off 30 leaves 22.5, which is cut to 22. The percentage is held between 0 and 100:
    // -10 doesn't raise the price, and 150 doesn't pay the buyer.
    for (const auto& [percent, price] : {Case{25, 22}, Case{-10, 30}, Case{150, 0}}) {
        item.DiscountPercent = percent;
        CHECK(item.GetDiscountPrice(30) == price);
    }
    item.DiscountPercent = 0;
    // The largest int has no exact float: it would round up to 2147483648, which no longer fits an
    // int.
    CHECK(item.GetDiscountPrice(2147483647) == 2147483647);  // as remote values can make it
}

TEST_CASE("pieces merge with their like, up to level 5") {
    ShopBoard battle({".E....", ".//...", "......", "......"});
    MergableItem &first = *battle.At(1, 1).CellBlock->MergableItem, &second = *battle.At(1, 2).CellBlock->MergableItem;
    // Only asks whether the two could merge, so both pieces remain for the next question.
    const auto canMerge = [&](int level, int other) {
        first.SetLevel(level);
        second.SetLevel(other);
        return first.IsMergable(second);
    };
    CHECK(canMerge(4, 4));
    CHECK(!canMerge(5, 5));
    CHECK(!canMerge(2, 3));
    first.SetLevel(1);
    // A bouncer of another shape is not its like.
    CHECK(!first.IsMergable(*Content::Get<TemplateFile>("battle/BouncerLeftUp")->Sample().Get<MergableItem>()));
}

// The first popup opens at once and the others wait until RemovePopupAction closes the one before.
// A waiting popup goes with its owner, so x is never shown. Once the queue has run empty, the next
// one opens at once again.
TEST_CASE("popups show one after another") {
    World world;
    auto& popups = world.Root().AddChild("popups").Add<PopupInGameManager>();
    std::string shown;
    const auto add = [&](const char* name, Tracked& owner) {
        popups.AddPopupAction({&owner, [&shown, name] { shown += name; }});
    };
    SceneObject& leaver = world.Root().AddChild("leaver");
    add("a", popups);
    add("x", leaver);
    add("b", popups);
    add("c", popups);
    DestroyNow(leaver);
    CHECK(shown == "a");
    popups.RemovePopupAction();
    CHECK(shown == "ab");
    popups.RemovePopupAction();
    popups.RemovePopupAction();
    CHECK(shown == "abc");
    CHECK(!popups.IsPopupOpen());
    add("d", popups);
    CHECK(shown == "abcd");
}

TEST_CASE("battle time stands still while anybody holds it, and returns to its speed with as many steps a second") {
    World world;
    auto& time = world.Root().AddChild("time").Add<TimeManager>();
    const auto speed = [] { return Text(Time::Scale(), "/", Time::FixedStep()); };
    time.SetDoubleSpeedState(true);
    // The fixed step grows with the speed, 0.02 * 1.8 = 0.036, which keeps 50 steps to a real
    // second.
    CHECK(speed() == "1.8/0.036");
    BattlePause menu;
    menu.Begin();
    // Beginning and ending the menu's pause twice must not use up the hold that the cards have.
    menu.Begin();
    auto cards = std::make_unique<BattlePause>();
    cards->Begin();
    menu.End();
    menu.End();
    CHECK(Time::Scale() == 0);
    time.SetDoubleSpeedState(false);
    CHECK(Time::Scale() == 0);  // still paused
    // A speed chosen during the pause is kept and takes effect when the last hold goes.
    time.SetDoubleSpeedState(true);
    // A pause that is destroyed lets go by itself, without End.
    cards.reset();
    CHECK(speed() == "1.8/0.036");
    time.SetDoubleSpeedState(false);
    CHECK(speed() == "1/0.02");
}
