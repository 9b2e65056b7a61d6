/*
 * Checks translation, capitals, time formats and the letters of both faces. The first cases put
 * tiny tables into otherwise empty content, so the expected texts depend on nothing else; the last
 * one goes through the real translations.
 */
#include "TestGame.h"
#include "app/Game.h"
#include "services/texts/Localization.h"
#include "toolkit/Texts.h"
#include "toolkit/Wording.h"
#include "ui/Graphic.h"
#include <doctest/doctest.h>

using Ostrel::Distribution::Localization;

TEST_CASE("texts follow the language, and English stands in for what it lacks") {
    RegisterGame();
    Content::Open({});
    Content::Put("texts/de/a.csv", "key,text\nBell,Glocke\nWide,iiiiii");
    // Six narrow letters against three wide ones: WWW has fewer characters but is the longer text
    // when drawn.
    Content::Put("texts/en/a.csv", "key,text\nBell,Bell\nWide,WWW");
    Content::Put("texts/en/b.csv", "key,text\nLeft,{0} left");
    Content::Put("Sign.json", R"({"Label": {"textKey": "Bell"}})");
    Log::Capture log;
    World world;
    const auto sign = [&]() -> Label& { return *Content::Get<TemplateFile>("Sign")->Make(world.Root()).Get<Label>(); };
    Label &shown = sign(), &hidden = sign(), &overwritten = sign();
    hidden.Object().SetActive(false);
    // Set by hand after the label got its translation, so a change of language must leave it
    // alone.
    overwritten.text = "3";

    Localization::SetLanguage("DE");
    CHECK(Text(shown.text, hidden.text, overwritten.text) == "GlockeGlocke3");
    // The key is found despite its spaces and small letter, and German lacks it, so the English
    // text is filled in.
    CHECK(Translated(" left ", {3}) == "3 left");
    Localization::ShowLongestTexts(true);
    CHECK(Translated("Wide") == "WWW");
    Localization::SwitchLanguage("DE");
    Localization::SetLanguage("EN");
    CHECK(shown.text == "Glocke");

    // Falling back to English is not logged; only a key that no language has is.
    CHECK(log.lines.empty());
    CHECK(Translated("Horn").empty());
    CHECK(log.Has("Key: <color=cyan>Horn</color> doesn't exist."));
}

TEST_CASE("capitals and the units of a time suit the language") {
    // ÷ sits among the small accented letters of Latin-1, where a plain shift of case would turn
    // it into ×. It must stay, and so must ß.
    CHECK(InCapitals("Légendaire, cœur, größer ÷ ёлка 塔") == "LÉGENDAIRE, CŒUR, GRÖßER ÷ ЁЛКА 塔");

    RegisterGame();
    Content::Open({});
    Content::Put("texts/en/a.csv", "key,text\nTime.Unit.d,d\nTime.Unit.h,h");
    Content::Put("texts/fr/a.csv", "key,text\nTime.Unit.d,j\nTime.Unit.h,h");
    World world;
    Localization::SetLanguage("FR");
    // Units that touch their placeholder are translated, so d becomes j and H becomes h; the d
    // after a space stays. D2 pads 4 to 04.
    CHECK(FormattedTime("{0}d {1:D2}H:{2:D2} d", {3, 4, 5}) == "3j 04H:05 d");
}

TEST_CASE("there are twelve languages, and both faces have all their letters") {
    TestGame game;
    CHECK(Localization::LanguageCodes().size() == 12);
    // Gathers every gap before the check, so one failure lists them all.
    std::string missing;
    for (const std::string& code : Localization::LanguageCodes())
        for (const std::string& key : Localization::TranslationKeys()) {
            const std::string text = Localization::GetTranslation(key, code);
            if (!HasAllLetters(text, TextStyle::Face::Title) || !HasAllLetters(text, TextStyle::Face::Sentence))
                missing += Text(code, " ", key, "\n");
        }
    CHECK(missing == "");
}
