/*
 * Checks how single cells, whole tables and constants are read from text, without Content or
 * ConfigManager. ReadRow sends one line through a ConfigTable and returns either the printed row
 * or the first mistake, so that both outcomes can be compared as text. The later tests call
 * ParseConfigure directly and look at rows, lookups and the log.
 */
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "config/tables/ShopTables.h"
#include "config/tables/UnitTables.h"
#include <doctest/doctest.h>

// What a cell holds once it is read, or the reason why it can't be.
template <class Row>
static std::string ReadRow(std::string_view line) {
    ConfigTable<Row> table;
    Mistakes mistakes;
    // A bad cell is first recorded as a mistake and then thrown, so the message with file, line
    // and column is taken from the list and not from the exception.
    try {
        table.ParseConfigure(line);
    } catch (const std::runtime_error&) {
        return mistakes.all.at(0);
    }
    return Printed(table.Rows().at(0));
}

TEST_CASE("cells are read by the type of their column") {
    // Blanks around a number are dropped and an empty cell is 0. 4000000000 is refused because it
    // exceeds the 2147483647 of a 32-bit int, and isn't cut down to fit.
    struct {
        std::string line, wanted;
    } cases[] = {
        {"3, 12 ", "{Id: 3, New: 12}"},
        {"+3,-1", "{Id: 3, New: -1}"},
        {",", "{Id: 0, New: 0}"},
        {"3,1.5", "config/tables/ChapterConversionConfig.csv:1: New: '1.5' is no whole number"},
        {"3,4000000000", "config/tables/ChapterConversionConfig.csv:1: New: '4000000000' is no whole number"},
        {"3,+-1", "config/tables/ChapterConversionConfig.csv:1: New: '+-1' is no whole number"},
    };
    for (const auto& [line, wanted] : cases) CHECK(ReadRow<ChapterConversionConfig>(line) == wanted);

    // 1.5e2 is read as 150, the empty Atk as 0, and the empty elements in "1||3|" are skipped,
    // which leaves [1, 3].
    CHECK(
        ReadRow<EnemyConfig>("101,a walker,,0,1.5e2,,2,1||3|") ==
        "{Id: 101, Des: \"a walker\", PrefabName: , EnemyCategory: 0, Hp: 150, Atk: 0, Exp: 2, ExtraBehavior: [1, 3]}");
    CHECK(ReadRow<HeroLevelCostConfig>("1,0:100||1:200|7,0:1,") ==
          "{Id: 1, GoldCost: {0: 100, 1: 200}, CardCost: {0: 1}, PlayerExp: {}}");
    // A repeated key is a mistake; neither value wins.
    CHECK(ReadRow<HeroLevelCostConfig>("1,0:100|0:200,,") ==
          "config/tables/HeroLevelCostConfig.csv:1: GoldCost: the key 0 is there twice");
    CHECK(ReadRow<WaveConfig>("1,,TRUE,,,,,") == "{Id: 1, EnemyWaveInfoList: [], IsExtra: true, PredefinedSkillList: "
                                                 "[], HpRatio: 0, AttackRatio: 0, TotalExp: 0, TotalCoin: 0}");
    // Unlike the empty numbers above, an empty StartTime isn't taken for 0.
    CHECK(ReadRow<ActivityConfig>("1,1,1,,1,") ==
          "config/tables/ActivityConfig.csv:1: StartTime: '' is no whole number");
    CHECK(ReadRow<EnemyConfig>("1,,,,nan,,,") == "config/tables/EnemyConfig.csv:1: Hp: 'nan' is no number");
}

TEST_CASE("a table has its rows by id and in order") {
    ChapterConversionConfigTable table;
    Log::Capture log;
    // The line that starts with '%' is skipped. The one with three cells ends the reading without
    // an exception: the rows 7 and 3 before it stay, and row 5 behind it is never reached.
    table.ParseConfigure("7,1\r\n%3,2\r\n3,2\r\n4,4,4\r\n5,5\r\n");
    CHECK(log.Has("ChapterConversionConfig列数与原配置不符"));
    CHECK(table.GetRowCount() == 2);
    CHECK(table.Rows()[0].Id == 7);
    // The lookup goes by id, while Rows keeps the order of the text, with 7 before 3.
    CHECK(table.GetRowData(3)->New == 2);
    CHECK(!table.GetRowData(5));
    CHECK(log.lines.back() == "Can't get row data by key:5 Config:ChapterConversionConfig");
}

TEST_CASE("constants keep what a second text doesn't speak of, and a broken text changes nothing") {
    CommonConst common;
    // The remark in the third cell may hold commas, and a name that CommonConst doesn't have is
    // passed over.
    common.ParseConfigure("UnitMaxLevel,20,\nNewChestLogin,true,cards, and more\nSomething,1,");
    common.ParseConfigure("UnitMaxLevel,25,");
    CHECK(common.UnitMaxLevel == 25);
    CHECK(common.NewChestLogin);

    Log::Capture log;
    // The second line lacks its third cell. The text is rejected as a whole, so even the sound
    // first line doesn't turn 25 into 30.
    common.ParseConfigure("UnitMaxLevel,30,\nNewChestLogin,false");
    CHECK(common.UnitMaxLevel == 25);
    CHECK(log.lines == std::vector<std::string>{"CommonConst列数不符"});
    CHECK_THROWS(common.ParseConfigure("UnitMaxLevel,,"));
    // A name may come again in a later text, as above, but not twice in the same one.
    CHECK_THROWS(common.ParseConfigure("UnitMaxLevel,1,\nUnitMaxLevel,2,"));
}
