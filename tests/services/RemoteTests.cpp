/*
 * Checks that remote values reach the game, that bad ones leave it as it was, and that sheets are
 * fetched in order. One JSON document supplies a good example for each key, and the list of
 * records says which keys must be covered. Tuning prints the state behind the values, for quick
 * comparisons before and after a value is applied. Effects instead plays a battle from its shop to
 * its payout and notes what a player would meet, once with shipped and once with remote values.
 */
#include "TestGame.h"
#include "app/Folders.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/BallConfig.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/RunPayout.h"
#include "battle/shop/ExtraBallPurchaseLogic.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "lobby/DailyLoginGift.h"
#include "lobby/FeatureUnlockConditionData.h"
#include "net/Http.h"
#include "offline/OfflineSystemData.h"
#include "rewards/ResourceManager.h"
#include "scene/Scenes.h"
#include "services/AdInterstitialConfig.h"
#include "services/remote/RemoteConfigManager.h"
#include "services/remote/RemoteRecords.h"
#include "services/remote/SheetFetch.h"
#include "shop/FundManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/collection/CommanderSet.h"
#include "store/DataFolder.h"
#include "ui/Touch.h"
#include "units/data/TierData.h"
#include <fstream>

using Key = RemoteConfigType;

// Its members are named as the keys are, so the cases below can look up an example by a record's
// name or hand all of them to an opening.
static Node Examples() {
    std::ifstream file(Text(ContentFolder, "/../docs/remote-values.json"));
    return ParseJson(std::string(std::istreambuf_iterator<char>(file), {}), "docs/remote-values.json");
}

// Everything that remote values tune, as the running battle has it.
static std::string Tuning() {
    // Needs a running game with a current level, since both pointers are followed unchecked.
    // Everything is joined into one text, so a change in any single value makes the whole text
    // differ; a new remote key needs its target printed here, or the first case can't see it work.
    const LevelData& level = *LevelProgressManager::Instance()->GetCurrentLevelData();
    const LevelDataContainer& campaign = LevelDataContainer::Instance();
    const auto& commanders = CommanderSystem::CommanderConfig::Instance();
    return Text(Printed(MasterConfig::Instance()), Printed(InGameShopConfig::Instance()),
                Printed(InGameUnitPriceConfig::Instance()), Printed(BallConfig::Instance()),
                Printed(*Content::Get<TierData>("units/Tiers")), Printed(commanders),
                Printed(level.ValueOf(&LevelConfig::RewardList, &LevelData::WinRewardList)),
                APSManager::Instance()->CalculateAPS(), Printed(campaign.EarningRangePerWaveList),
                campaign.TooManyUnitsCheck, Printed(campaign.TestConfigData), Printed(FundData::Instance().remoteFund),
                MainShopAsRemoteText(), Printed(SkillChoiceManager::Instance()->SkillConfig->SkillExpConfig),
                Printed(*Content::Get<FeatureUnlockConditionData>("lobby/conditions/Offline")),
                AdInterstitialConfig::Instance().IntervalSeconds, AdsInterstitialConfig::Instance().canShowAds,
                Printed(OfflineSystemData::GridList()));
}

TEST_CASE("each remote key changes the game with a good text, and nothing with a broken one") {
    TestGame game;
    game.ExpectError("the remote value");
    game.ExpectError("data length mismatch");
    const Node examples = Examples();
    for (const RemoteRecord& record : RemoteRecords()) {
        // Read again for each key, because the good value of the key before stays applied.
        const std::string name = ToNode(record.key).text, before = Tuning();
        CAPTURE(name);
        REQUIRE(examples.Find(name));
        const std::string good = ToJson(*examples.Find(name));
        // Three ways to be broken: cut short, of the wrong kind, and nested too deep. From {"a":1}
        // they would be {"a":1 without its brace, the bare number 7, and [[{"a":1}]].
        for (const std::string& broken : {good.substr(0, good.size() - 1), std::string("7"), Text("[[", good, "]]")})
            CHECK(!RemoteConfigManager::Apply(record.key, broken));
        // A null is accepted, unlike the broken texts, yet it must change nothing.
        CHECK(RemoteConfigManager::Apply(record.key, "null"));
        // The extra parentheses keep doctest from taking the comparison apart and printing both
        // long texts when it fails.
        CHECK((Tuning() == before));
        // Comes last because it is the one step that alters the state the checks above compare
        // with.
        CHECK(RemoteConfigManager::Apply(record.key, good));
        CHECK((Tuning() != before));
    }
}

// What players get to see of each remote value: in a battle, in its shop and at its end, and by the lobby's rules.
static std::map<Key, std::string> Effects(const Opening& opening) {
    // Wipes what an earlier call saved, so that two results differ by their openings and not by
    // progress from the first run.
    DataFolder::DeleteAll();
    TestGame game(opening);
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;  // so that runs pay, and chapters open features
    game.Run(0.5f);                                                   // until the lobby has chosen a commander
    game.Open("Battle");
    game.Pass(TestGame::Day);  // some ads wait for a second one
    REQUIRE(game.Shows("FIGHT"));
    SceneObject& battle = Scenes::Find("Battle")->Object();
    // Counts at the moment of the call, since each reroll sets out new items.
    const auto offers = [&] { return battle.GetAllInChildren<UIOptionItem>().size(); };
    const LevelDataContainer& campaign = LevelDataContainer::Instance();

    // These are read while the shop is still untouched. Keys whose effect needs a reroll, a wave,
    // a defeat or a payout are added further down, in the order in which the battle reaches them.
    std::map<Key, std::string> effects{
        {Key::APSAndRequiredPower, Text(APSManager::Instance()->CalculateAPS())},
        {Key::Common, Text(WallManager::Instance()->MaxHealth())},
        {Key::MainShop, MainShopAsRemoteText()},
        {Key::LongerWave, Text(WaveManager::Instance()->TotalWaveCount())},
        {Key::Fund, Text(FundManager::Instance().IsEnabled())},
        {Key::GiveGemOnFail, Text(DailyLoginGift::IsOffered())},
        {Key::BallGemPrice, Text(ExtraBallPurchaseLogic::GetBallPurchasePrice(0, ResourceType::Gem_Purple))},
        {Key::TierDamageMultiplier, Text(Content::Get<TierData>("units/Tiers")->DamageMultiplier(5))},
        {Key::TooManyUnitsCheck, Text(campaign.TooManyUnitsCheck)},
        {Key::NewSkillChose, Printed(SkillChoiceManager::Instance()->SkillConfig->SkillExpConfig)},
        {Key::TestConfig, Text(campaign.TestConfigData.count("WaveConfig"))},
        {Key::TestConfig2, Text(campaign.TestConfigData.count("HeroConfig"))},
        {Key::TestConfig3, Text(campaign.TestConfigData.count("LevelConfig"))},
        {Key::TestConfig4, Text(campaign.TestConfigData.count("EnemyConfig"))},
        {Key::TestConfig5, Text(campaign.TestConfigData.count("GameConst"))},
        {Key::OfflineGridData, Printed(OfflineSystemData::GridList())},
        {Key::OfflineUnlockChapter,
         Text(Content::Get<FeatureUnlockConditionData>("lobby/conditions/Offline")->IsConditionMet())},
        {Key::AdInterstitial, Text(AdInterstitialConfig::AdGiftInShopShow())},
        {Key::AdsInterstitial,
         Text(AdInterstitialConfig::CanShowAdInterstitial(AdInterstitialPlacement::WaveComplete))},
        {Key::SkillSystem, Text(SkillChoiceManager::IsWeighted())},
    };

    // A single roll may show fewer items than the shop can offer, so the largest count of five
    // rolls is kept.
    size_t mostOffers = 0;
    for (int roll = 0; roll < 5; ++roll) {
        UIOptionPanel::Instance()->OnReroll();
        game.Run(0.5f);
        mostOffers = std::max(mostOffers, offers());
    }
    effects[Key::ForthOption] = Text(mostOffers);
    // Must be read after the rerolls: the key tunes how the cost grows, which the first price
    // alone wouldn't tell.
    effects[Key::RefreshCostIncrease] = Text(UIOptionPanel::Instance()->GetCurrentAmountForReRoll());

    UIOptionPanel::Instance()->OnFight();
    effects[Key::CommanderOnBoarding] = Text(game.Shows("Understood", 4));
    // The lesson shows up under one set of values and not the other, so it is tapped away only if
    // it is there, before the speed button is looked for.
    if (Interface::FindShown("Understood")) game.Tap("Understood");
    effects[Key::DoubleSpeed] = Text(game.Shows("Speed", 2));
    effects[Key::WaveEarning] = Text(WaveManager::Instance()->CurrentWaveInfo().TotalIncome);
    // Damage of a million is meant to bring the wall down at once, which is the moment when a
    // revival can be offered.
    WallManager::Instance()->OnTakeDamage(1e6f, {}, true);
    effects[Key::ReviveIAP] = Text(game.Shows("30% HP", 3));
    // The offer is closed first; then the run is ended as a win, so that the win rewards can be
    // read even though the wall fell.
    GameManager::Instance()->UIRevive->Hide();
    GameManager::Instance()->OnGameEnd(true);
    // Noted before Multiply, so that this entry tells of the reward itself and the multiplier gets
    // an entry of its own.
    effects[Key::WinReward] = Printed(RunPayout::Instance()->Rewards());
    const auto gold = [] { return ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold); };
    const int before = gold();
    RunPayout::Instance()->Multiply();
    const auto rewards = RunPayout::Instance()->Rewards();
    // Gold gained by multiplying, as a share of the first reward: 80 more gold on a reward of 40
    // gives 200%. A share is used because the remote values change the reward's size too, and a
    // plain amount would differ for that reason alone. The first reward has to be gold.
    effects[Key::RewardMultiplier] = Text(100 * (gold() - before) / rewards.at(0).Amount, "%");
    return effects;
}

TEST_CASE("players see what each remote value does") {
    Opening opening{.chapter = 5,
                    .save = {{"CloudChapterData", R"({"ch_d_ci": 5, "ch_d_si": 3, "ch_d_isi": 30})"}},
                    .preferences = {{"commander_onboarding", 0}}};
    // Played before any remote value is put into the opening; the second run uses the same opening
    // with the remote texts added, so nothing else differs.
    const auto shipped = Effects(opening);
    for (const Node& example : Examples().items) {
        std::string json = ToJson(example);
        if (example.kind == Node::Kind::List) {  // for each stage up to this one
            json = "[";
            // Repeats the first entry a hundred times. Stages 0 to 98 each add the entry and a
            // comma, and stage 99 adds it with the closing bracket, which makes a valid list
            // without a comma at its end.
            for (int stage = 0; stage < 100; ++stage) json += ToJson(example.items[0]) + (stage < 99 ? "," : "]");
        }
        opening.remote[example.name] = json;
    }
    const auto tuned = Effects(opening);
    for (const RemoteRecord& record : RemoteRecords()) {
        const std::string name = ToNode(record.key).text;
        CAPTURE(name);
        if (record.key == Key::CommanderUnlockByChapter) continue;  // no rule goes by it
        // A record that Effects has no entry for stops the case here, so a new key must be given a
        // visible effect there.
        REQUIRE(shipped.contains(record.key));
        CHECK(shipped.at(record.key) != tuned.at(record.key));
    }
}

// These texts are well-formed JSON, but their content is too short, empty or zero. Only the state
// is checked, not what Apply returns.
TEST_CASE("what would leave the game without usable values leaves its target alone") {
    TestGame game;
    game.ExpectError("the remote value");
    // Read once for all the texts, since none of them may change it; a value that slipped through
    // would fail the later rounds as well.
    const std::string before = Tuning();
    for (const auto& [key, text] : {
             std::pair{Key::TierDamageMultiplier, R"({"tierDamageMultiplier": [1, 2]})"},
             {Key::NewSkillChose, "{}"},
             {Key::NewSkillChose, R"({"skillExpList": [0]})"},
             {Key::BallGemPrice, R"({"PriceList": []})"},
             {Key::WaveEarning, "{}"},
         }) {
        CAPTURE(text);
        RemoteConfigManager::Apply(key, text);
        CHECK((Tuning() == before));
    }
}

TEST_CASE("the game starts whatever the remote values are") {
    // Doctest runs the whole case again for each subcase, so the opening and the expected wall
    // health start afresh every time.
    Opening opening;
    float wallHealth = 100;
    const auto giveAll = [&](const auto& textOf) {
        for (const Node& example : Examples().items) opening.remote[example.name] = textOf(example);
    };
    SUBCASE("good") {
        giveAll([](const Node& example) { return ToJson(example); });
        // Only the good values raise the wall from 100 to 150. In the other subcases it has to
        // keep its 100.
        wallHealth = 150;
    }
    SUBCASE("empty") {
        giveAll([](const Node&) { return ""; });
    }
    SUBCASE("without members") {
        giveAll([](const Node&) { return "{}"; });
    }
    SUBCASE("broken") {
        giveAll([](const Node&) { return "{\"half"; });
    }
    SUBCASE("with tables from elsewhere") {
        // Points two tables at files of another kind: the waves at the hero table and the heroes
        // at a table of texts.
        opening.remote["TestConfig"] =
            R"({"mapFull": {"WaveConfig": "config/tables/HeroConfig", "HeroConfig": "texts/en/units"}})";
    }
    // Built after the subcase has filled the opening, because the values have to be there when the
    // game starts.
    TestGame game(opening);
    for (const char* expected : {"the remote value", "data length mismatch", "WaveConfig", "HeroConfig"})
        game.ExpectError(expected);
    REQUIRE(game.Shows("FIGHT"));
    CHECK(WallManager::Instance()->MaxHealth() == wallHealth);
    // A wave table with more than 100 rows must be in place in every subcase, also when the remote
    // value names a different file for it.
    CHECK(ConfigManager::GetConfig<WaveConfigTable>()->GetRowCount() > 100);
}

TEST_CASE("sheets are fetched over HTTPS alone, and up to the first that fails") {
    TestGame game;
    game.ExpectError("is no HTTPS address");
    std::vector<std::string> asked;
    // Stands in for the network and writes down each address. The first request gets a value and
    // later ones an empty body, all with status 200.
    Http::Answer([&asked](const HttpRequest& request, HttpReply& reply) {
        asked.push_back(request.address);
        reply = {.status = 200, .body = asked.size() == 1 ? R"({"MaxEarning": 333})" : ""};
        return true;
    });
    // The first two are asked for, with the third member as the gid. The third has a plain HTTP
    // address and ends the fetch, so the fourth is never asked for, although its own address would
    // do.
    const auto fetch = EditorFetchAll({{Key::WaveEarning, "https://sheets.test/a", "42"},
                                       {Key::WinReward, "https://sheets.test/a", "7", "[]"},
                                       {Key::Common, "http://sheets.test/a", "8"},
                                       {Key::Fund, "https://sheets.test/a", "9"}});
    game.RunUntil([&] { return !fetch.IsRunning(); });
    Http::Answer(nullptr);
    CHECK(asked == std::vector<std::string>{"https://sheets.test/a?gid=42", "https://sheets.test/a?gid=7"});
    CHECK(fetch.Answer()->Count() == 2);
    CHECK(LevelDataContainer::Instance().MaxEarning == 333);
}
