/*
 * Feeds the content checks small assets with planted mistakes and compares the messages, which
 * name the file, the line and the fault. The first test runs CheckContent over all its assets at
 * once; the other two use TextCheck alone, on translations and on a piece of source code. Content
 * is opened empty for each run, so nothing carries over from the one before. A Mistakes object
 * gathers what a check reports while it exists, so it has to be declared before the check.
 */
#include "app/Game.h"
#include "assets/Content.h"
#include "scene/WiredEvent.h"
#include "trial/check/ContentCheck.h"
#include "trial/check/TextCheck.h"
#include <doctest/doctest.h>

class Doorbell : public Component {
public:
    static void Describe(Description& bell) { bell.Fields<&Doorbell::OnRing, &Doorbell::tones>(); }
    WiredEvent<> OnRing;
    int tones = 1;
};

TEST_CASE("each planted mistake is found, with its line") {
    RegisterGame();
    Content::Register<Doorbell>();
    Content::Open({});
    struct {
        std::string_view file, text, found;
    } cases[] = {
        {"a/Field.json", "{\n\"colour\": 3}", "a/Field.json:2: SceneObject has no field 'colour'"},
        {"a/Value.json", "{\"Doorbell\": {\n\"tones\": \"three\"}}", "a/Value.json:2: 'three' is no whole number"},
        {"a/Handler.json", "{\"Doorbell\": {\"OnRing\": [\n\"@.Sing\"]}}",
         "a/Handler.json:2: '@.Sing' is no operation for this event"},
        {"a/Picture.json", "{\"SpriteRenderer\": {\n\"sprite\": \"icons/none\"}}",
         "a/Picture.json:2: there is no 'icons/none'"},
        {"a/Component.json", "{\n\"Trumpet\": {}}", "a/Component.json:2: there is no component 'Trumpet'"},
        {"a/Itself.json", "{\"children\": [\n{\"template\": \"a/Itself\"}]}",
         "a/Itself.json:2: 'a/Itself' contains itself"},
        {"a/Text.json", "{\"children\": [\n{\"name\": \"b\", \"Label\": {\"textKey\": \"Ding\"}}]}",
         "a/Text.json:2: there is no text 'Ding'"},
        {"a/Broken.json", "{\"name\": \"x\",\n\"children\" []}",
         "a/Broken.json:2: Missing a colon after a name of object member."},
        {"a/Empty.json", "", "a/Empty.json:1: The document is empty."},
        {"a/Photo.png", "no picture", "'a/Photo' is no PNG file"},
        {"texts/en/a.csv", "key,text\nDong,Dong {0}!\nDong,Dung!", "texts/en/a.csv:3: there is a text 'Dong' already"},
        {"texts/de/a.csv", "key,text\nDong,Dong {1}!", "texts/de/a.csv:2: 'Dong' has other placeholders in English"},
        {"texts/fr/a.csv", "key,text\nDing,Ding!", "texts/fr/a.csv:2: there is no English text 'Ding'"},
        {"a/Override.json", "{\"template\": \"a/Value\", \"children\": [\n{\"name\": \"Body/Lable\"}]}",
         "a/Override.json:2: 'Body/Lable' is no child that is there already"},
        {"a/Unwired.json", "{\n\"Rows\": {}}", "a/Unwired.json:2: Rows needs its field 'row'"},
        {"a/Mute.json", R"({"name": "Go", "Button": {}, "UIAnimation": {}})",
         "a/Mute.json:1: 'Go' makes no sound when it is touched"},
        {"a/Stiff.json", R"({"name": "Go", "Toggle": {}, "UIAnimation": {"scaleMultiplier": 1}})",
         "a/Stiff.json:1: 'Go' doesn't move when it is touched"},
        {"a/Tiny.json", R"({"name": "Go", "Rectangle": {"size": [200, 60]}, "Image": {}, "Slider": {}})",
         "a/Tiny.json:1: 'Go' is smaller than a fingertip"},
        {"t/A.json", R"({"UnitData": {"ConfigId": 1, "UniqueKey": "t/Key", "UnitPrefab": "t/Tower"}})",
         "t/A.json:1: a tower without a name"},
        {"t/B.json", "{\"UnitData\": {\n\"ConfigId\": 1}}", "t/B.json:2: 't/A' has the ConfigId 1 already"},
        {"t/C.json", "{\"UnitData\": {\n\"UniqueKey\": \"t/Key\"}}", "t/C.json:2: 't/A' has the UniqueKey 7 already"},
        {"t/D.json", "{\"UnitData\": {\n\"UnitPrefab\": \"t/Tower\"}}",
         "t/D.json:2: 't/Tower' has the data of another tower"},
        {"t/E.json", "{\"UnitData\": {\n\"UnitPrefab\": \"t/Post\"}}",
         "t/E.json:2: 'units/Units' doesn't list this tower"},
        {"a/CardB.json", "{\"SkillDataPlusOneBall\": {\n\"UniqueKey\": 5}}",
         "a/CardB.json:2: 'a/CardA' has the UniqueKey 5 already"},
        {"a/Shooter.json", "{\"RPGBulletShooter\": {\n\"BulletKey\": \"t/Key\"}}",
         "a/Shooter.json:2: no pool has the bullets 't/Key'"},
        {"a/Enemy.json", "{\"EnemyEntity\": {\n\"UniqueKey\": \"t/Key\"}}",
         "a/Enemy.json:2: no pool has the enemies 't/Key'"},
    };
    Content::Put("a/CardA.json", R"({"SkillDataPlusOneBall": {"UniqueKey": 5}})");
    // The message for t/C.json names this 7 and not the path. The bullets and enemies cases use
    // the key too, so there the key exists and just the pool is missing.
    Content::Put("t/Key.json", R"({"UniqueKey": {"uniqueId": 7}})");
    // Tower points back to A, so D, which names Tower as well, is wrong. Post and E point at each
    // other, so E isn't blamed for that but for its missing entry in units/Units.
    for (const auto& [tower, data] : {std::pair{"Tower", "A"}, {"Post", "E"}})
        Content::Put(Text("t/", tower, ".json"),
                     Text(R"({"UnitCommon": {"UnitData": "t/)", data, R"("}, "UnitEntityBomb": {"UnitCommon": "@"}})"));
    // Has no mistake, for the check that nothing under services/ is reported.
    Content::Put("services/RemoteValues.json", R"({"DoubleSpeed": {"DoubleSpeed": true}})");
    for (const auto& [file, text, found] : cases) Content::Put(std::string(file), std::string(text));
    const std::vector<std::string> mistakes = CheckContent();
    CHECK(std::ranges::none_of(mistakes, [](const auto& mistake) { return mistake.starts_with("services/"); }));
    for (const auto& [file, text, found] : cases) {
        CAPTURE(found);
        // A mistake may be neither missed nor told twice. Messages that no case expects don't fail
        // the test.
        CHECK(std::ranges::count(mistakes, found) == 1);
    }
}

TEST_CASE("a translation has the keys, placeholders and markup of its English") {
    RegisterGame();
    // An empty found means that the translation must pass: the first case only changes the order
    // of placeholders and markup, which is free. The second leaves the German file with its header
    // alone, and the missing key is reported at its English line. The others differ in one detail
    // each, such as {1} without its :D2 or a colour that is never closed.
    struct {
        std::string_view german, found;
    } cases[] = {
        {"Bell,<b>*name*</b> um {1:D2}: <color=#FF0000>{0}-mal</color>", ""},
        {"", "texts/en/a.csv:2: 'Bell' is missing in texts/de"},
        {"Bell,{0} <color=#FF0000>{1}</color> <b>*name*</b>", "has other placeholders in English"},
        {"Bell,{0} <color=#FF0000>{1:D2}</color> <b>*Name*</b>", "has other placeholders in English"},
        {"Bell,{0} <color=#FF0000>{1:D2}</color> <b>*name*</b> }", "has other placeholders in English"},
        {"Bell,{0} <color=#00FF00>{1:D2}</color> <b>*name*</b>", "has other markup in English"},
        {"Bell,{0} <color=#FF0000>{1:D2} <b>*name*</b>", "has other markup in English"},
    };
    for (const auto& [german, found] : cases) {
        CAPTURE(german);
        Content::Open({});
        Content::Put("texts/en/a.csv", "key,text\nBell,{0} <color=#FF0000>{1:D2}</color> <b>*name*</b>");
        Content::Put("texts/de/a.csv", Text("key,text\n", german));
        Mistakes mistakes;
        // Does its work while it is constructed, and reports to the Mistakes above without being
        // handed it.
        const TextCheck check;
        // REQUIRE ends the test here if the count is wrong, as all[0] below must not be read from
        // an empty list.
        REQUIRE(mistakes.all.size() == (found.empty() ? 0 : 1));
        if (!found.empty()) CHECK(mistakes.all[0].ends_with(found));
    }
}

TEST_CASE("a text that only code names is missed, with its line") {
    RegisterGame();
    Content::Open({});
    Content::Put("texts/en/a.csv", "key,text\nBell.Ding,Ding!");
    Mistakes found;
    // Keys are looked for in the first argument, on both sides of a choice, but not in further
    // arguments or comments. Of a Text(...) the opening piece counts, and some key must start with
    // it: Bell. fits Bell.Ding, Horn. fits nothing. TextKey needs a whole key, which Bell alone
    // isn't.
    TextCheck().CheckCode(R"code(Translated("Bell.Ding", {"no key"});
        Translated(isLow ? "Bell.Dong" : "Bell.Ding");  // Translated("Bell.Dung")
        Translated(Text("Bell.", tone, ".Name")) + Translated(Text("Horn.", tone));
        TextKey("Bell"))code",
                          "a.cpp");
    CHECK(found.all == std::vector<std::string>{"a.cpp:2: there is no text 'Bell.Dong'",
                                                "a.cpp:3: there is no text 'Horn.'",
                                                "a.cpp:4: there is no text 'Bell'"});
}
