/*
 * Checks that each request for an ad gets one answer, that ads shown unasked keep their interval,
 * and which progress numbers the publisher gets. The ads come from a supply that a case sets up
 * beforehand, and the results are read from the answers, the messages on screen and the counters
 * in the player's statistics. One TestGame lasts through a case, so counters and times carry over
 * from step to step.
 */
#include "TestGame.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/AdsSelfManager.h"
#include "services/NoAdGiftBox.h"
#include "services/OstrelSegment.h"
#include "services/sdk/OstrelKit.h"

static int Counted(StatEnum counter) { return NakamaManager::GetData<CloudStatsData>().GetStatInt(counter); }

TEST_CASE("however an ad ends, its request is answered once and only a watched one counts") {
    TestGame game;
    std::string answers;
    const auto ask = [&](AdType type) {
        const auto note = [&answers](bool isSuccess) { answers += isSuccess ? "yes " : "no "; };
        AdsSelfManager::Instance().ShowAds(type, {&game.GetWorld().Root(), note}, "revive");
    };
    // A second request while an ad is on is refused at once, so in "no yes" the "no" belongs to
    // the second and the "yes" to the first. The row with INTERSTITIAL and REWARDED shows it: only
    // the interstitial counter grows. The counters are never reset, so each row adds to the one
    // above.
    const struct {
        AdType first, second;
        OstrelKit::AdSupply supply;
        const char* answers;
        int rewarded, interstitials;  // so far
    } cases[] = {
        {AdType::REWARDED, AdType::NONE, {.isReady = false}, "no ", 0, 0},
        {AdType::REWARDED, AdType::NONE, {.isCompleted = false}, "no ", 0, 0},
        {AdType::REWARDED, AdType::NONE, {}, "yes ", 1, 0},
        {AdType::REWARDED, AdType::REWARDED, {}, "no yes ", 2, 0},
        {AdType::INTERSTITIAL, AdType::NONE, {.isReady = false}, "no ", 2, 0},
        {AdType::INTERSTITIAL, AdType::REWARDED, {}, "no yes ", 2, 1},
        {AdType::INTERSTITIAL, AdType::INTERSTITIAL, {}, "no yes ", 2, 2},
    };
    for (const auto& expected : cases) {
        answers.clear();
        OstrelKit::Ads() = expected.supply;
        ask(expected.first);
        if (expected.second != AdType::NONE) ask(expected.second);
        // The break is announced even if no ad is ready, whereas a missing rewarded ad is
        // explained to the player, who asked for it.
        if (expected.first == AdType::INTERSTITIAL) CHECK(game.Shows("Short break", 1));
        else if (!expected.supply.isReady)
            CHECK(game.Shows("No ad is available right now. Please try again later.", 1));
        game.Run(4);
        CHECK(answers == expected.answers);
        CHECK(Counted(StatEnum::AdWatchCount) == expected.rewarded);
        CHECK(Counted(StatEnum::AdWatchInterstitialCount) == expected.interstitials);
        // Whatever the outcome, the game must run at normal speed again.
        CHECK(Time::Scale() == 1);
    }
}

TEST_CASE("an ad comes by itself only when switched on, and keeps its distance over a restart") {
    constexpr auto Moment = AdInterstitialPlacement::WaveComplete;
    // Has to be called again after a restart, which brings the default settings back, with ads
    // off.
    const auto switchOn = [] {
        AdsInterstitialConfig::Instance().canShowAds = true;
        AdInterstitialConfig::Instance().UnlockChapter = 0;
        AdInterstitialConfig::Instance().IntervalSeconds = 600;
    };
    TestGame game;
    CHECK(!AdInterstitialConfig::CanShowAdInterstitial(Moment));
    switchOn();
    CHECK(AdInterstitialConfig::CanShowAdInterstitial(Moment));
    int closed = 0;
    NoAdGiftBox::Show(Moment, {&game.GetWorld().Root(), [&closed] { ++closed; }});
    game.Run(4);
    CHECK(closed == 1);

    // 500 s of the 600 s have gone by, so an ad is still too early. If the time of the last one
    // weren't saved, it would be allowed here.
    game.Restart(500);
    switchOn();
    CHECK(!AdInterstitialConfig::CanShowAdInterstitial(Moment));
    game.Pass(100);
    CHECK(AdInterstitialConfig::CanShowAdInterstitial(Moment));
    // The interval is over, so only this switch for the one moment can be what forbids the ad.
    AdInterstitialConfig::Instance().TriggerOnWaveComplete = false;
    CHECK(!AdInterstitialConfig::CanShowAdInterstitial(Moment));
}

TEST_CASE("the publisher's groups count chapters from 0 and stages from 1") {
    // Both indices count from 0 in the save. The chapter is passed on as 3, while stage 1 is the
    // second and becomes 2.
    const TestGame game({.chapter = 3, .stage = 1});
    auto parameters = VntSdk::OstrelSegment::GetParameters();
    CHECK(parameters["chapter_progress"] == "3");
    CHECK(parameters["stage_progress"] == "2");
}
