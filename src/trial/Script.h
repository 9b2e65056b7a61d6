#pragma once
#include "app/Session.h"

// Plays the game instead of a player and takes pictures of it, one step a line: Script.cpp lists them all. X and Y
// count from the upper left corner of the 1080 x 1920 picture, as one reads them off a screenshot. A TEXT is what an
// element shows in English, or how its object is called; a step waits for it, but not for ever.
struct ScriptStep {
    const struct ScriptWord* word;  // its row in that list
    std::string text, json;
    std::vector<float> numbers;
    int line;

    bool IsRestart() const;
};

std::vector<ScriptStep> ParseScript(std::string_view script);  // throws what is wrong, with its line
void PrepareOpening(Opening& opening, const std::vector<ScriptStep>& steps);
// Up to a restart. Fails where a step can't be done; labels that are flawed in a picture are logged as errors.
// Without a folder nothing is painted, and the labels are checked all the same.
Routine PlayScript(std::vector<ScriptStep> steps, std::string folder);

Routine DragPointer(Vector from, Vector to, float seconds = 0.3f);  // places on the screen
bool LoadGameScene(std::string_view name);                          // false for a name that the loader doesn't know
