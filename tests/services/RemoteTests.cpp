#include "TestGame.h"
#include "app/Folders.h"
#include "battle/WallManager.h"
#include "battle/board/BallConfig.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "lobby/FeatureUnlockConditionData.h"
#include "net/Http.h"
#include "offline/OfflineSystemData.h"
#include "services/AdInterstitialConfig.h"
#include "services/remote/RemoteConfigManager.h"
#include "services/remote/RemoteRecords.h"
#include "services/remote/SheetFetch.h"
#include "shop/FundManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/collection/CommanderSet.h"
#include "units/data/TierData.h"
#include <fstream>

using Key = RemoteConfigType;

static Node Examples() {
    std::ifstream file(Text(ContentFolder, "/../docs/remote-values.json"));
    return ParseJson(std::string(std::istreambuf_iterator<char>(file), {}), "docs/remote-values.json");
}

// Everything that remote values tune, as the running battle has it.
static std::string Tuning() {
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
        const std::string name = ToNode(record.key).text, before = Tuning();
        CAPTURE(name);
        REQUIRE(examples.Find(name));
        const std::string good = ToJson(*examples.Find(name));
        for (const std::string& broken : {good.substr(0, good.size() - 1), std::string("7"), Text("[[", good, "]]")})
            CHECK(!RemoteConfigManager::Apply(record.key, broken));
        CHECK(RemoteConfigManager::Apply(record.key, "null"));
        CHECK((Tuning() == before));
        CHECK(RemoteConfigManager::Apply(record.key, good));
        CHECK((Tuning() != before));
    }
}

TEST_CASE("what would leave the game without usable values leaves its target alone") {
    TestGame game;
    game.ExpectError("the remote value");
    const std::string before = Tuning();
    for (const auto& [key, text] : {
             std::pair{Key::TierDamageMultiplier, R"({"tierDamageMultiplier": [1, 2]})"},
             {Key::NewSkillChose, "{}"},
             {Key::NewSkillChose, R"({"skillExpList": [0]})"},
             {Key::BallGemPrice, R"({"PriceList": []})"},
             {Key::WaveEarning, "{}"},
             {Key::MainShop, R"({"productInfos": [{"buttonId": "BagOfCoins", "price": 1}, {"buttonId": "Teapot"}]})"},
         }) {
        CAPTURE(text);
        RemoteConfigManager::Apply(key, text);
        CHECK((Tuning() == before));
    }
}

TEST_CASE("the game starts whatever the remote values are") {
    Opening opening;
    float wallHealth = 100;
    const auto giveAll = [&](const auto& textOf) {
        for (const Node& example : Examples().items) opening.remote[example.name] = textOf(example);
    };
    SUBCASE("good") {
        giveAll([](const Node& example) { return ToJson(example); });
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
        opening.remote["TestConfig"] =
            R"({"mapFull": {"WaveConfig": "config/tables/HeroConfig", "HeroConfig": "texts/en/units"}})";
    }
    TestGame game(opening);
    for (const char* expected : {"the remote value", "data length mismatch", "WaveConfig"}) game.ExpectError(expected);
    game.ExpectError("'texts/en/units' is not in the catalogue");
    REQUIRE(game.Shows("FIGHT"));
    CHECK(WallManager::Instance()->MaxHealth() == wallHealth);
    CHECK(ConfigManager::GetConfig<WaveConfigTable>()->GetRowCount() > 100);
}

TEST_CASE("sheets are fetched over HTTPS alone, and up to the first that fails") {
    TestGame game;
    game.ExpectError("is no HTTPS address");
    std::vector<std::string> asked;
    Http::Answer([&asked](const HttpRequest& request, HttpReply& reply) {
        asked.push_back(request.address);
        reply = {.status = 200, .body = asked.size() == 1 ? R"({"MaxEarning": 333})" : ""};
        return true;
    });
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
