#pragma once
#include "base/Date.h"
#include "trial/journey/Diary.h"

struct JourneyPlan {
    uint64_t seed = 1;
    Date start{2027, 1, 6, 10};  // his first day
    int days = 42;               // at most
    float minutesADay = 60;
    bool upgrades = true;
    bool takesAll = false;          // also what costs an ad, or would cost real money
    bool isErratic = false;         // now and then he taps at random, or the game is killed
    int secondsBetweenWhims = 150;  // on average
    bool hasOrbs = true, hasWeightedSkills = true;
    std::string servers;                            // settings of one to sign in to
    std::function<void(double utc)> setServerTime;  // before each frame
    std::function<void(const std::string&)> tell;   // a line for each battle
    // For whoever measures the game's frames.
    std::function<void(World&, float seconds, int day)> playFrame = [](World& world, float seconds, int) {
        world.Frame(seconds);
    };
};

// A new player plays the whole game in the data folder that is open, day after day, only by touches and by what the
// screen tells him. He stops when he has won a chapter of the campaign's repetition, or at the first fault that keeps
// him from going on.
Diary MakeJourney(JourneyPlan plan);
