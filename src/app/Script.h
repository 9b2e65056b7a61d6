#pragma once
#include "app/Session.h"
#include "scene/Routine.h"

// Plays the game instead of a player and takes pictures of it. Only tests and tools/shots run scripts, since their
// steps cheat. One step a line. Before the game starts:
//     chapter CHAPTER STAGE · save DOCUMENT JSON · preference "KEY" NUMBER · remote KEY JSON · language CODE
//     clock 2027-01-06T10:00:00 · newcomer (the lobby has all its announcements and tutorials still to give)
//     store KEY JSON (in the key-value store)
// While it runs:
//     wait SECONDS · until "TEXT" [SECONDS] · until gone "TEXT" [SECONDS] · shot NAME
//     fit "KEYS" [NUMBER] (tries all texts of a family, such as "Tip.*", in every language where one of them shows)
//     tap "TEXT" · tap X Y · try "TEXT" [SECONDS] (taps it if it comes) · drag X Y X Y [SECONDS] · type "TEXT"
//     play (a player buys and fights by himself while the script goes on) · stage CHAPTER STAGE (opens that battle)
//     scene Lobby|Battle|Offline · open TEMPLATE (puts it into the scene) · give "1:500" (a reward, as tables write it)
//     show "10:3:1" (gives it in its popup) · unpack CHEST CARDS · unpack BOOSTER_PACK (their assets) · orbs N
//     no-orbs (from here on runs pay gold and cards, and there are no player levels)
//     tower KIND [MERGE_LEVEL] (stands on a free cell, without tails) · fire (all towers are full at once)
//     enemy KIND [HEALTH] (joins the wave that runs; no skill cards come between)
//     chest ID (a super chest drops in the battle) · hours N (pass with the game open) · restart [HOURS]
// X and Y count from the upper left corner of the 1080 x 1920 picture, as one reads them off a screenshot. A TEXT is
// what an element shows in English, or how its object is called; a step waits for it, but not for ever. No step runs
// behind the loading screen, but for "wait" and "shot" at the very beginning.
struct ScriptStep {
    enum class Kind {
        Chapter,
        Save,
        Preference,
        Remote,
        Store,
        Language,
        Newcomer,
        Clock,
        Wait,
        Until,
        UntilGone,
        Shot,
        Fit,
        TapText,
        Tap,
        Try,
        Drag,
        Type,
        Play,
        Stage,
        Scene,
        Open,
        Give,
        Show,
        Unpack,
        Orbs,
        NoOrbs,
        Enemy,
        Tower,
        Fire,
        Chest,
        Hours,
        Restart
    };
    Kind kind;
    std::string text, json;
    std::vector<float> numbers;
    int line;
};

std::vector<ScriptStep> ParseScript(std::string_view script);  // throws what is wrong, with its line
void PrepareOpening(Opening& opening, const std::vector<ScriptStep>& steps);
// Up to a restart. Fails where a step can't be done; labels that are flawed in a picture are logged as errors.
// Without a folder nothing is painted, and the labels are checked all the same.
Routine PlayScript(std::vector<ScriptStep> steps, std::string folder);

Routine DragPointer(Vector from, Vector to, float seconds = 0.3f);  // places on the screen
bool LoadGameScene(std::string_view name);                          // false for a name that the loader doesn't know
