/*
 * Checks what StudioHelper passes between the game and whoever listens to its events. A Publisher
 * plays the listening side: it writes what it is told as lines into notes, and the tests compare
 * that text whole, so the order of reports and of their JSON fields counts too. The events and the
 * skip switch are static and shared by the tests, so ads and translations are hooked up only where
 * a test needs them.
 */
#include "base/Description.h"
#include "toolkit/studio/StudioHelper.h"
#include <doctest/doctest.h>

// Takes down what the game reports, and answers ads as it is told.
class Publisher : public Tracked {
public:
    Publisher() {
        StudioHelper::OnProgressionEvent.Add<&Publisher::OnProgression>(this);
        StudioHelper::OnLogEvent.Add<&Publisher::OnLog>(this);
    }
    void OnProgression(LevelProgressionType type, const SDKLevelInfo& info) {
        Note(Text(ToNode(type).text, " ", info.level, info.isComplete ? " complete " : " open ",
                  ToJson(info.eventProperties)));
    }
    void OnLog(const std::string& name, const Node& data) { Note(Text(name, " ", ToJson(data))); }
    // Leaves a banner unanswered and answers the other kinds before it returns, which is why the
    // tests can check the answer right after ShowAds.
    void OnAd(AdType type, const std::string& placement, const std::function<void(bool)>& answer) {
        Note(Text("ad ", placement));
        if (type != AdType::BANNER) answer(succeeds);
    }
    // Writes into the string it is handed; with no listener that string stays empty.
    void Translate(std::string_view key, std::string& text) { text = Text("<", key, ">"); }
    void Note(const std::string& line) { notes += line + "\n"; }

    std::string notes;
    bool succeeds = true;
};

TEST_CASE("a wave's beginning and end are reported with their numbers") {
    Publisher publisher;
    StudioHelper::OnGameStarted({.level = 2, .stage = 3, .wave = 4, .attemptCount = 1, .isLastWave = true});
    FinishedWave wave{.level = 2,
                      .stage = 3,
                      .wave = 4,
                      .isWin = true,
                      .rerollCount = 5,
                      .attemptCount = 1,
                      .inGameCoinAmount = 60,
                      .inGameCoinSpend = 40,
                      .damagePerSecond = 7.5f,
                      .unlockedTowerCount = 9,
                      .towers = {{"turret", 3}, {"bomb", 1}},
                      .commanderName = "none",
                      .gameSkillInfo = "a",
                      .superChestInfo = "b"};
    StudioHelper::OnGameFinished(wave);
    // The loadout and the commander are JSON texts inside the JSON, hence the escaped quotes.
    // Towers are keyed by their place in the list, turret as key_a and bomb as key_b, and their
    // levels become texts. isLastWave, which the wave leaves unset, is reported as false.
    CHECK(
        publisher.notes ==
        R"(GameStart 2 open {"macro_level":2,"stage":3,"wave":4,"attempt_count":1,"is_last_wave":true})"
        "\n"
        R"(GameFinished 2 complete {"macro_level":2,"stage":3,"wave":4,"is_last_wave":false,"nb_refresh":5,"dmg_level":7.5,"attempt_count":1,"in_game_currency_unit":60,)"
        R"("in_game_currency_used":40,"nb_click":0,"game_skill":"a","super_chest":"b",)"
        R"("loadout":"{\"unlocked_towers\":9,\"key_a\":{\"id\":\"turret\",\"level\":\"3\"},\"key_b\":{\"id\":\"bomb\",\"level\":\"1\"}}",)"
        R"("commander":"{\"name\":\"none\",\"level\":0}"})"
        "\n");
}

TEST_CASE("an ad is answered once, and only a rewarded success is logged") {
    std::string answers;
    Tracked screen;
    const auto show = [&](AdType type) {
        StudioHelper::ShowAds(type, {&screen, [&](bool isSuccess) { answers += isSuccess ? 'y' : 'n'; }}, "Shop_RV");
    };
    show(AdType::REWARDED);  // nobody is there
    CHECK(std::exchange(answers, {}) == "n");

    Publisher publisher;
    StudioHelper::OnRequestAd.Add<&Publisher::OnAd>(&publisher);
    // Skipping answers yes without asking the publisher: even a banner, otherwise left unanswered,
    // gives y, and notes stays empty.
    StudioHelper::ShouldSkipRV = true;
    show(AdType::BANNER);
    StudioHelper::ShouldSkipRV = false;
    CHECK(std::exchange(answers, {}) == "y");
    CHECK(publisher.notes == "");

    // The publisher gets the placement as it was given, the log gets it in small letters. The ad's
    // own line comes first, since the log waits for the answer.
    const std::string log =
        "ad_rv_show_complete {\"placement\":\"shop_rv\",\"ad_type\":\"REWARDED\"}\nreward_received:shop_rv "
        "{\"data\":\"\"}\n";
    struct Case {
        AdType type;
        bool succeeds;
        std::string answer, notes;
    };
    for (const auto& [type, succeeds, answer, notes] :
         {Case{AdType::REWARDED, true, "y", "ad Shop_RV\n" + log}, Case{AdType::REWARDED, false, "n", "ad Shop_RV\n"},
          Case{AdType::INTERSTITIAL, true, "y", "ad Shop_RV\n"}, Case{AdType::BANNER, true, "", "ad Shop_RV\n"}}) {
        publisher.succeeds = succeeds;
        show(type);
        CHECK(std::exchange(answers, {}) == answer);
        CHECK(std::exchange(publisher.notes, {}) == notes);
    }
}

TEST_CASE("what is to be done later is forgotten with its owner") {
    int calls = 0;
    auto owner = std::make_unique<Tracked>();
    // Tied to owner: the 2 is added while it lives, the 3 after its end is ignored, and so is the
    // call on an empty callback, which leaves calls at 2.
    const Callback<int> add{owner.get(), [&](int count) { calls += count; }};
    add(2);
    owner.reset();
    add(3);
    Callback<int>()(4);
    CHECK(calls == 2);
}

TEST_CASE("a translation is never missing, only empty") {
    CHECK(StudioHelper::GetTranslation("Play") == "");
    CHECK(StudioHelper::GetTranslationKeys().empty());
    Publisher publisher;
    StudioHelper::RequestLocalizationText.Add<&Publisher::Translate>(&publisher);
    CHECK(StudioHelper::GetTranslation("Play") == "<Play>");
}
