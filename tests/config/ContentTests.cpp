/*
 * Runs the config check over the shipped tables, then plants one bad line at a time and expects
 * exactly one new report for it. What the tables report before any planting is kept as a baseline
 * and left out of the comparison. Each planted text is taken back before the next case, so the
 * cases don't affect each other.
 */
#include "app/Game.h"
#include "assets/Content.h"
#include "trial/check/ConfigCheck.h"
#include <doctest/doctest.h>

static std::vector<std::string> CheckedMistakes() {
    // Collects what CheckConfig reports while it lives, so each call starts from an empty list.
    Mistakes mistakes;
    CheckConfig();
    return mistakes.all;
}

// Those that weren't there before.
static std::string NewMistakes(const std::vector<std::string>& before) {
    // Compares whole messages, so a mistake counts as new if its file, line or wording differs
    // from those known before.
    std::string all;
    for (const std::string& mistake : CheckedMistakes())
        if (!std::ranges::count(before, mistake)) all += mistake + "\n";
    return all;
}

TEST_CASE("each mistake that is planted in the shipped tables is found, and nothing else") {
    RegisterGame();
    OpenContent();
    const std::vector<std::string> before = CheckedMistakes();

    // Id 90 is free in these tables, so a case fails for its planted reason and not for a second
    // row with the same id. Id 1 in ItemConfig is taken, which is what the third case needs.
    struct {
        std::string file, line, found;
    } cases[] = {
        {"tables/ItemConfig", "90,,,icons/gold", "4 cells, but 5 columns"},
        {"tables/ItemConfig", "#90,,,icons/gold,0", "a row behind a comment sign"},
        {"tables/ItemConfig", "1,,,icons/gold,0", "there is a row 1 already"},
        {"tables/ItemConfig", "# Id,Name,Icon,Des,UniqueId", "the columns have other names or another order"},
        {"tables/ItemConfig", "90,,,icons/germ,0", "there is no Sprite 'icons/germ'"},
        {"tables/ItemConfig", "90,a|b,,icons/gold,0", "Name: a text can't hold '|'"},
        {"tables/BoxConfig", "90,,0:8:2:5:1,1:5,,Box.Golden,icons/gold,icons/gold,icons/gold",
         "CardPool: '0:8:2:5:1' has too many parts"},
        {"tables/BoxConfig", "90,,0:8:2,1:5||1:5,,Box.Golden,icons/gold,icons/gold,icons/gold",
         "OtherReward: an element is empty"},
        {"tables/BoxConfig", "90,,0:8:2,10:111:1,,Box.Golden,icons/gold,icons/gold,icons/gold",
         "there is no BoxConfig '111'"},
        {"tables/BoxConfig", "90,,0:8:2,1:5,,Box.Bronze,icons/gold,icons/gold,icons/gold",
         "there is no text 'Box.Bronze'"},
        {"tables/SuperChestConfig", "90,1,,1:5|1:6", "SkillWeight: the key 1 is there twice"},
        {"tables/WaveConfig", "90,0:0:0:4:2:combat/enemies/Melee:10101,Flase,,,,,",
         "IsExtra: 'Flase' is neither True nor False"},
        {"tables/WaveConfig", "90,0:0:0:4:2:combat/enemies/Melee:1,,,,,,", "there is no EnemyConfig '1'"},
        {"tables/LevelConfig", "90,1,,layouts/Cradle,1:1:0,,,,,,,,", "there is no WaveConfig '1'"},
        {"consts/APSConst", "APSOpen,True,", "APSOpen is there already"},
        {"consts/APSConst", "ApsOpen,True,", "nobody reads APSConst.ApsOpen"},
    };
    for (const auto& [file, line, found] : cases) {
        std::string text;
        // Ends the test if the table can't be read, as the text is needed for planting and for
        // putting it back.
        REQUIRE(Content::ReadFile(Text("config/", file, ".csv"), text));
        Content::Put(Text("config/", file, ".csv"), Text(text, "\n", line, "\n"));
        CHECK(NewMistakes(before) == Text("config/", file, ".csv:", Split(text, '\n').size() + 1, ": ", found, "\n"));
        Content::Put(Text("config/", file, ".csv"), text);
    }

    Content::Put("config/consts/APSConst.csv", "");
    Content::Put("config/tables/ItemConfig.csv", "1,,,icons/gold,0");
    Content::Put("config/tables/HeroLevelCostConfig.csv", "1,,,\n3,,,");
    const std::string all = NewMistakes(before);
    // Looked for within the list instead of compared with it, as shortened tables can bring
    // further mistakes.
    for (const char* found : {"APSOpen has no value", "ItemConfig:0: the code relies on row 3",
                              "HeroLevelCostConfig:0: the code relies on row 2"})
        CHECK(all.find(found) != std::string::npos);
}
