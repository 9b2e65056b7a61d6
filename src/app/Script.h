#pragma once
#include "scene/Routine.h"

// Plays the game instead of a player and takes pictures of it. One step a line:
//     wait SECONDS · until "TEXT" [SECONDS] · tap "TEXT" · tap X Y · drag X Y X Y [SECONDS] · play · stage CHAPTER
//     STAGE · shot NAME
// "play" leaves the battle to a player who buys and fights by himself while the script goes on. "stage" opens that
// battle, counted from 0. X and Y count from the upper left corner of the 1080 x 1920 picture, as one reads them off a
// screenshot. A TEXT is what an element shows, or how its object is called; a step waits for it, but not for ever.
struct ScriptStep {
    enum class Kind { Wait, Until, TapText, Tap, Drag, Play, Stage, Shot };
    Kind kind;
    std::string text;
    std::vector<float> numbers;
    int line;
};

std::vector<ScriptStep> ParseScript(std::string_view script);           // throws what is wrong, with its line
Routine PlayScript(std::vector<ScriptStep> steps, std::string folder);  // fails where a step can't be done
