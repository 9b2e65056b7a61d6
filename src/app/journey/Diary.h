#pragma once
#include "base/Description.h"
#include <map>

// What the traveller notes on his way through the game.
struct Diary {
    struct Sums {
        static void Describe(Description& sums);
        int earned = 0, spent = 0;
    };
    struct Stage {
        static void Describe(Description& stage);
        int chapter = 0, stage = 0;
        int day = 0;  // on which he reached it; the first is 1
        int attempts = 0;
        bool isWon = false;
        float deckLevel = 0;  // on average, in the last attempt
        float wallLeft = 0;   // its share after that
        Sums gold, gems;      // until the next stage was reached
    };
    static void Describe(Description& diary);

    std::vector<Stage> stages;
    std::map<std::string, int> uses;      // by feature
    std::map<std::string, int> balances;  // by currency, at the end
    int days = 0, daysWithoutGain = 0, kills = 0;
    float hours = 0;
    bool isFinished = false;          // the campaign, and one chapter of its repetition
    std::vector<std::string> faults;  // of the game: he got stuck, it logged an error, or the books don't balance
};

// A row for each chapter, averaged over those who came so far; then what all of them together have done.
std::string TellChapters(const std::vector<Diary>& diaries);
std::string TellStages(const std::vector<Diary>& diaries);
