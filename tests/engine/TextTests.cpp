/*
 * Lays out short texts with the game's real fonts and compares the lines, sizes and letters that
 * come out. Most tests measure a text without a width limit first and derive the limit from that,
 * so the expected breaks don't hang on exact font widths. The cases cover direction, line breaking
 * by language, language-dependent letter forms and tags.
 */
#include "app/Folders.h"
#include "assets/Content.h"
#include "render/Letter.h"
#include <doctest/doctest.h>

using Lines = std::vector<std::string>;

struct ContentFonts {
    ContentFonts() { Content::Open({ContentFolder}); }
};

TEST_CASE_FIXTURE(ContentFonts, "numbers keep their order inside texts that run to the left") {
    const TextStyle style;
    // Lines gives the letters as they stand from left to right, so the Hebrew words come out
    // reversed and in reverse order, while 12 keeps its digits in order.
    CHECK(TextLayout("גל 12 חזק", style).Lines() == Lines{"קזח 12 לג"});
    CHECK(TextLayout("من 20 wave 7", style).Lines() == Lines{"wave 7 20 من"});
    // The first word is Latin, so the line as a whole runs to the right and only its end is turned
    // round.
    CHECK(TextLayout("Wave גל 12", style).Lines() == Lines{"Wave 12 לג"});
}

TEST_CASE_FIXTURE(ContentFonts, "texts break at blanks and between ideographs") {
    const TextStyle style{.size = 40};
    const float width = TextLayout("calls a", style).Size().x;
    CHECK(TextLayout("calls a storm\nof lightning", style, width + 1).Lines() ==
          Lines{"calls a", "storm", "of", "lightning"});
    // Four letters of size 40 would about fit into 165, but then the comma would begin the second
    // line, so the fourth letter moves down with it.
    CHECK(TextLayout("召唤风暴，击中", style, 165).Lines() ==
          Lines{"召唤风", "暴，击中"});  // no line begins with a comma
    // The empty line counts too: two more lines of 1.25 * 40 each, which makes 100.
    CHECK(TextLayout("a\n\nb", style).Size().y == doctest::Approx(TextLayout("a", style).Size().y + 2 * 1.25f * 40));
}

TEST_CASE_FIXTURE(ContentFonts,
                  "lines are of much the same length, and none ends in a lone letter or begins with a dash") {
    const auto brokenOnce = [](std::string_view text) {
        // A limit of nine tenths of the unbroken width is too narrow for one line and wide enough
        // for two.
        return TextLayout(text, {}, TextLayout(text, {}).Size().x * 0.9f).Lines();
    };
    for (const auto& [first, second] : {std::pair{"Линия показывает, куда", "покатится шар. Верьте ей."},
                                        {"Рен выкатывает баррикаду,", "и та теснит врагов"},
                                        {"Приз недели —", "особая башня"},
                                        {"城壁に近い敵を撃つ。", "合体でさらに上昇。"},
                                        {"还需80个经验球。", "每击退一波都会掉落！"}})
        CHECK(brokenOnce(Text(first, std::string_view(first).ends_with("。") ? "" : " ", second)) ==
              Lines{first, second});
}

TEST_CASE_FIXTURE(ContentFonts, "Japanese breaks before a new phrase, and leaves no letter alone") {
    // With a width of 1 every permitted break is taken, so the result shows the smallest pieces a
    // text can fall into.
    const auto narrowest = [](std::string_view text) { return TextLayout(text, {}, 1).Lines(); };
    CHECK(narrowest("ショップ") == Lines{"ショップ"});
    CHECK(narrowest("約12秒で+5%増") == Lines{"約", "12秒", "で", "+5%増"});
    // The room given reaches into the middle of a phrase, and the break has to go back to where
    // that phrase began.
    const auto brokenBehind = [](std::string_view firstLine, std::string_view text) {
        return TextLayout(text, {}, TextLayout(firstLine, {}).Size().x + 1).Lines();
    };
    for (const auto& [room, first, second] : {std::tuple{"一定確率で敵を3秒炎", "一定確率で敵を", "3秒炎上させる。"},
                                              {"次のチャプターでタワ", "次のチャプターで", "タワー解放"},
                                              {"コインを受け取", "コインを", "受け取る。"}})
        CHECK(brokenBehind(room, Text(first, second)) == Lines{first, second});
}

TEST_CASE_FIXTURE(ContentFonts, "Korean breaks between words, which stand farther apart than Latin ones") {
    const auto width = [](std::string_view text) { return TextLayout(text, {}).Size().x; };
    CHECK(TextLayout("가까운 적", {}, 1).Lines() == Lines{"가까운", "적"});
    // Taking the width without the blank from the width with it leaves the blank itself, here at
    // least 1 wider in Korean.
    CHECK(width("운 적") - width("운적") > width("n n") - width("nn") + 1);
}

TEST_CASE_FIXTURE(ContentFonts, "an ideograph has the form of the player's language") {
    // The language is a global function. It's put back before the check, or later tests would lay
    // out their text in Chinese.
    const auto languageOfGame = Letter::language;
    const auto find = [] { return Letter::Find(TextStyle::Face::Title, 80, "。", false); };
    Letter::language = [] { return std::string("JA"); };
    const auto onTheLine = find();
    Letter::language = [] { return std::string("ZH-TW"); };
    const auto inTheMiddle = find();
    Letter::language = languageOfGame;
    CHECK(inTheMiddle->Body().place.y > onTheLine->Body().place.y + 10);
}

TEST_CASE_FIXTURE(ContentFonts, "tags change letters and are none themselves") {
    const TextStyle style{.size = 40};
    const auto width = [&](std::string_view text) { return TextLayout(text, style).Size().x; };
    const TextLayout text("Get <size=80><color=#FFDF00>S</color></size> <bounce>now</>, 1 < 2", style);
    CHECK(text.Lines() == Lines{"Get S now, 1 < 2"});
    // Blanks and the bare "<" count as characters, the tags don't: 3 + 1 + 1 + 1 + 4 + 1 + 5 = 16.
    CHECK(text.CharacterCount() == 16);
    CHECK(width("<size=80>S</size>") == doctest::Approx(2 * width("S")));
    // The last argument scales the size in the tag as well: 80 * 0.5 is the 40 of the plain
    // letter.
    CHECK(TextLayout("<size=80>S</size>", style, 0, Align::Left, 0.5f).Size().x == width("S"));
    // AsTyped makes the tag plain text, so what a player types can't change the size of letters.
    CHECK(TextLayout(AsTyped("<size=900>me"), style).Lines() == Lines{"<size=900>me"});
    CHECK(width("AV") < width("A") + width("V") - 1);  // closer together than they stand alone
}
