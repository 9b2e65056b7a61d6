/*
 * Follows an ad from request to answer in a small world built by hand, without the full game. The
 * publisher object supplies ads only while it is active, and the callback adds a word per answer
 * to one string, so a second answer to the same request would show up as an extra word.
 */
#include "app/Game.h"
#include "scene/Scenes.h"
#include "services/sdk/SdkBridge.h"
#include "store/DataFolder.h"
#include <doctest/doctest.h>

TEST_CASE("every ad is answered once, behind a screen that takes all touches") {
    RegisterGame();
    OpenContent();
    Log::Capture log;
    World world;
    SceneObject &player = world.Root().AddChild("player"), &publisher = world.Root().AddChild("publisher");
    publisher.SetActive(false);
    publisher.Add<VntSdk::OstrelKitBehaviour>();
    const auto& ads = world.Root().AddChild("services").Add<VntSdk::AdsSystem>();
    ads.Object().Add<VntSdk::AnalyticsManager>();
    world.Frame(0.02f);

    std::string answers;
    const auto ask = [&](AdType type) {
        StudioHelper::ShowAds(type, {&player, [&answers](bool isSuccess) { answers += isSuccess ? "yes " : "no "; }},
                              "Shop");
    };
    // With the publisher inactive no ad is loaded, and the refusal comes at once.
    ask(AdType::REWARDED);
    CHECK(answers == "no ");
    CHECK(!ads.IsRewardLoaded());
    publisher.SetActive(true);
    world.Frame(0.02f);
    CHECK(ads.IsRewardLoaded());
    ask(AdType::REWARDED);
    CHECK(!ads.IsRewardLoaded());
    // The second request is still open here: the string holds just the first refusal until the ad
    // is over.
    CHECK(answers == "no ");
    CHECK(Scenes::Kept().FindChild("AdScreen"));
    // The ad must run to its end even when game time stands still.
    Time::SetScale(0);
    world.Run(1.6f, 0.02f);
    CHECK(answers == "no yes ");
    CHECK(!Scenes::Kept().FindChild("AdScreen"));
    CHECK(ads.IsRewardLoaded());
    std::string analytics;
    DataFolder::Read("analytics.jsonl", analytics);
    CHECK(analytics.find(R"("ad_rv_show_complete","properties":{"placement":"shop","ad_type":"REWARDED"})") !=
          std::string::npos);

    ask(AdType::INTERSTITIAL);
    Destroy(player);  // who asked is gone: nobody is called
    world.Run(2, 0.02f);
    CHECK(answers == "no yes ");
    CHECK(!Scenes::Kept().FindChild("AdScreen"));
}
