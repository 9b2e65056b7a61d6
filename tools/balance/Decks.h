#pragma once

struct StagePlace {
    int chapter = 0, stage = 0;
};

// Prints how hard each stage is: the level that the first five towers need to win half of their first attempts, without
// artifacts, commander or the player's level. Then what stood on the boards. Answers whether all runs came to an end.
bool ReportDecks(int runs, const std::vector<StagePlace>& stages);
