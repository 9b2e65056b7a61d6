#pragma once
#include "base/Description.h"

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
    struct Use {
        static void Describe(Description& use);
        int firstDay = 0, times = 0;
    };
    struct Account {
        static void Describe(Description& account);
        Sums sums;
        int left = 0, mostLeft = 0;  // after the last day; after any
    };
    static void Describe(Description& diary);
    void NoteUse(std::string_view feature);

    std::vector<Stage> stages;
    std::map<std::string, Use> uses;          // by feature
    std::map<std::string, Account> accounts;  // by currency
    int days = 0, kills = 0;
    int daysWithoutGain = 0;      // of gold
    int daysWithoutProgress = 0;  // no stage was won, and no tower, commander or artifact has risen
    float hours = 0;
    bool isFinished = false;          // the campaign, and one chapter of its repetition
    std::vector<std::string> faults;  // of the game: he got stuck, it logged an error, or the books don't balance
};

// Tables of averages, each row over those who came so far.
std::string TellChapters(const std::vector<Diary>& diaries);
std::string TellStages(const std::vector<Diary>& diaries);
std::string TellFeatures(const std::vector<Diary>& diaries);  // also those that nobody has used
std::string TellCurrencies(const std::vector<Diary>& diaries);
