#pragma once
#include "scene/Routine.h"

class Cell;
class PlacableItem;

// Plays battles with one finger, as a sensible beginner would: buys what he can pay, merges equal pieces, puts towers beside the
// road of the balls and bouncers where they make it longer, saves for further balls, and fights.
class AutoPlayer : public Tracked {
public:
    explicit AutoPlayer(int mostPurchases = 1000) : _purchasesLeft(mostPurchases) {}
    Routine PlayBattle();              // until its end

private:
    // What he does with one piece on offer, and how much better that makes the board.
    struct Move {
        Ref<PlacableItem> piece;
        Ref<Cell> cell;
        float gain = 0;
    };
    Routine GoShopping();
    Move BestMove() const;
    static void Consider(Move& best, PlacableItem& piece);    // all places for it
    static float Worth(const Cell* cell, const PlacableItem* piece, float count = 1);    // of the board, with so many such pieces there
    Routine Drag(Ref<PlacableItem> piece, Ref<Cell> cell);
    Routine Tap(std::string what);

    int _purchasesLeft;
};
