#pragma once

class Cell;
class PlacableItem;

// Plays battles with one finger, as a sensible beginner would: buys what he can pay, merges equal pieces, puts towers
// beside the road of the balls and bouncers where they make it longer, saves for further balls, and fights. He does
// what the tutorial shows, takes the skills that come, and carries on with a run that was left.
class AutoPlayer : public Tracked {
public:
    // He buys beyond the limit only when nothing else lets the fight begin.
    explicit AutoPlayer(int mostPurchases = 1000) : _purchasesLeft(mostPurchases) {}
    Routine PlayBattle();        // until its end
    Routine ArrangeIdleBoard();  // with all offers that he takes and that find a place

    bool watchesAds = false;  // for a revive, a ball, towers and skills; he takes none of them for gems

    Event<std::string_view> OnUse;  // of one of the battle's features

private:
    // What he does with one piece, on offer or his own, and how much better that makes the board.
    struct Move {
        Ref<PlacableItem> piece;
        Ref<Cell> cell;
        float gain = 0;
    };
    struct Worth {            // of a board
        float charges, room;  // what its towers get of the balls; places for further ones
        float Total() const { return charges + room; }
    };
    static bool IsAsked();  // a popup holds the battle
    static bool WantsCommander();
    bool CanTakeBall() const;
    Routine Answer();
    Routine GoShopping();
    Routine FollowTutorial();
    Routine GiveUp();
    Move BestMove() const;
    static void Consider(Move& best, PlacableItem& piece, bool mustFire);  // all places for it
    // The board with so many such pieces there.
    static Worth Judge(const Cell* cell, const PlacableItem* piece, float count = 1);
    Routine Drag(Ref<PlacableItem> piece, Ref<Cell> cell);
    Routine Tap(std::string what, std::string feature = {});

    int _purchasesLeft;
};
