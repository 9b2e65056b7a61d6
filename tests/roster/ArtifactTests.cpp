#include "Player.h"
#include "base/Random.h"
#include "config/tables/ProgressTables.h"
#include "input/Pointer.h"
#include "rewards/ChestBoxData.h"
#include "rewards/RewardManager.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "save/documents/ArtifactData.h"
#include "shop/ShopInfo.h"
#include "store/DataFolder.h"
#include "ui/Canvas.h"

static ArtifactManager& Shelf() { return ArtifactManager::Instance(); }

static Opening Owning(const std::string& artifacts, int gold = 0) {
    return Player(8, gold, {{"ArtifactData", artifacts}});
}

TEST_CASE("the first research is free, others cost more and more, until every artifact is at its top") {
    TestGame game(Player(8, 199));
    Shelf().ClickLevelUp();
    REQUIRE(Saved<ArtifactData>().ActiveItems.Count() == 1);
    Shelf().ClickLevelUp();
    CHECK(Gold() == 199);

    ResourceManager::AddResource(ResourceType::Coin_Gold, 1'000'000, {});
    std::vector<int> prices;
    while (Shelf().CanResearch()) {
        const int before = Gold();
        Shelf().ClickLevelUp();
        prices.push_back(before - Gold());
    }
    CHECK(std::vector(prices.begin(), prices.begin() + 4) == std::vector{200, 250, 300, 350});
    CHECK(prices.back() == 2625);
    for (const ArtifactConfig& row : ConfigManager::GetConfig<ArtifactConfigTable>()->Rows())
        CHECK(Shelf().GetArtifactLevel(row.Id) == row.MaxLevel);
    const int left = Gold();
    Shelf().ClickLevelUp();
    CHECK(Gold() == left);
}

TEST_CASE("an artifact comes the more easily the longer it has waited, and by equal chances when none has a weight") {
    TestGame game(Player());
    auto& table = *ConfigManager::GetConfig<ArtifactConfigTable>();
    Saved<ArtifactData>().LevelUp(1002);
    const auto drawn = [](float value) {
        Random::Script({value});
        return Shelf().FindLevelUpConfig()->Id;
    };
    // The owned one comes first and weighs 10 + 10 x 2; the other one 40 + 10 x 3.
    table.ParseConfigure("1001,a,,i,d,1,40,10,5,1\n1002,b,,i,d,2,10,10,5,1");
    CHECK(drawn(0.295f) == 1002);
    CHECK(drawn(0.305f) == 1001);
    table.ParseConfigure("1001,a,,i,d,1,0,-1,5,1\n1002,b,,i,d,2,0,0,5,1");
    CHECK(drawn(0.45f) == 1002);
    CHECK(drawn(0.55f) == 1001);
}

TEST_CASE("the equipped artifact counts a level higher, and can be changed only after an hour") {
    TestGame game(Owning(R"({"ar_at": {"1": {"ar__c": 10}, "1002": {"ar__c": 10}}})"));
    CHECK(Shelf().GetArtifactValues(Artifacts::ChestPool) == std::pair(0, 0));
    Shelf().EquipArtifact(Artifacts::WallHealth);  // he hasn't got it
    CHECK(Shelf().GetEquipId() == 0);

    game.Tap("ArtifactTab");
    game.Tap("Tip Jar");
    CHECK(game.Shows("Extra coins after each wave: 20"));
    game.Tap("EquipArtifact");
    CHECK(game.Shows("Extra coins after each wave: 24"));
    game.Tap("Close");

    game.Pass(TestGame::Hour - 10);
    game.Tap("Card Sleeve");
    CHECK(!ArtifactItemBox::Instance()->CanEquipCurrentArtifact());
    Shelf().EquipArtifact(Artifacts::ChestCards);
    CHECK(Shelf().GetEquipId() == Artifacts::WaveEndCoins);
    CHECK(game.Shows("00:00:03"));
    CHECK(game.Shows("Equip"));
    game.Tap("EquipArtifact");
    CHECK(Shelf().GetArtifactValues(Artifacts::ChestCards) == std::pair(12, 24));
    CHECK(Shelf().GetArtifactValue(Artifacts::WaveEndCoins) == 20);
}

TEST_CASE("every artifact does more when it is equipped, also at its highest level") {
    TestGame game(Player());
    for (const ArtifactConfig& row : ConfigManager::GetConfig<ArtifactConfigTable>()->Rows()) {
        INFO(row.Id);
        if (row.Id == Artifacts::FirstSkill) continue;  // one offer, whatever its level
        const bool isPaired = row.Id == Artifacts::ChestCards || row.Id == Artifacts::ChestPool;
        const size_t valuesOfLevel = isPaired ? 2 : 1, top = static_cast<size_t>(row.MaxLevel);
        REQUIRE(row.Property.size() == (top + 1) * valuesOfLevel);
        CHECK(row.Property.end()[-1] > row.Property[top * valuesOfLevel - 1]);
    }
}

TEST_CASE("a time of equipping that lies in the future doesn't stretch the wait") {
    TestGame game(Owning(R"({"ar_eq": 1, "ar_et": 9000000000000000000, "ar_at": {"1": {"ar__c": 1}}})"));
    CHECK(Shelf().GetLeftTime() == 3600);
    game.Restart(TestGame::Hour);
    CHECK(Shelf().GetLeftTime() <= 0);
}

TEST_CASE("a research is the player's at once; its show holds the button, and tells the effect before and after") {
    TestGame game(Owning(R"({"ar_eq": 1003, "ar_at": {"1003": {"ar__c": 2, "ar_c": 0}}})", 1000));
    game.Tap("ArtifactTab");
    game.Run(1);
    Random::Script({0});
    game.Tap("Research");
    CHECK(Shelf().GetArtifactLevel(Artifacts::BossDamage) == 3);
    CHECK(!Interface::Tap(*Interface::FindShown("Research")));
    CHECK(game.Shows("10% -> 20%"));
    const SceneObject& button = *Interface::FindShown("Research");
    const int left = Gold();
    for (int taps = 0; taps < 2; ++taps) {  // the second one without a look at the price
        Pointer::Press(Canvas::Of(button)->ToScreen(button.Get<Rectangle>()->WorldMiddle()));
        Pointer::Release();
        game.Run(0.6f);
    }
    CHECK(Gold() == left);
    game.Tap("Research");
    CHECK(Gold() == 1000 - 200);
}

TEST_CASE("artifacts open by the player's level, or by his chapter while levels are off") {
    TestGame game(Player(2, 1000));
    CHECK(!Shelf().CanResearch());
    SwitchPlayerLevelsOff();
    CHECK(Shelf().CanResearch());
}

TEST_CASE("artifacts in the file of an older version are taken over") {
    DataFolder::Write("artifact_data.json",
                      R"({"ar_ct": 3, "ar_eq": 1009, "ar_at": {"1009": {"ar__c": 2, "ar_c": 1}}})");
    TestGame game(Player());
    CHECK(Shelf().GetArtifactValue(Artifacts::WallHealth) == 15);
    CHECK(Shelf().GetCostGold() == 225);
}

TEST_CASE("the chests' box leafs through the levels of their artifacts") {
    TestGame game(Owning(R"({"ar_at": {"1": {"ar__c": 9}}})"));
    ArtifactChestBox::Instance()->OpenBox();
    CHECK(game.Shows("+18"));
    game.Tap("HigherLevel");
    CHECK(game.Shows("+20"));
    CHECK(game.Hides("HigherLevel", 0));
    game.Tap("RateTab");
    CHECK(game.Shows("LV 1"));
    CHECK(game.Hides("LowerLevel", 0));
    CHECK(game.Shows("Legendary"));
}

static int CardsFrom(ShopResourceType chest, int amount, RarityType lowest = RarityType::Common) {
    const auto held = [lowest] {
        int cards = 0;
        for (const UnitData& unit : Living(Roster().GetAllUnitDataList()))
            if (unit.rarityType >= lowest) cards += Roster().GetCardNumber(unit.ConfigId);
        return cards;
    };
    const int before = held();
    RewardManager::GetChestBoxRewards(*RewardManager::GetChestBoxData(chest), amount, 100);
    return held() - before;
}

TEST_CASE("the card sleeve adds cards, more to the dearer chests, and more while it is equipped") {
    using enum ShopResourceType;
    TestGame game(Owning(R"({"ar_at": {"1": {"ar__c": 3}}})"));
    CHECK(CardsFrom(NormalChestBox, 20) == 23);
    CHECK(CardsFrom(EpicChestBox, 20) == 26);
    Shelf().EquipArtifact(Artifacts::ChestCards);
    CHECK(CardsFrom(SGradeSuppliesChestBox, 20) == 28);
}

TEST_CASE(
    "chests hold no card below those they name; no lucky clover makes one poorer, the last all but the best richer") {
    using enum ShopResourceType;
    TestGame game(Player());
    for (const UnitData& unit : Living(Roster().GetAllUnitDataList())) Unlock({unit.ConfigId});
    const int equippedAtTop = ConfigManager::FindRow<ArtifactConfigTable>(Artifacts::ChestPool)->MaxLevel + 1;
    for (const ShopResourceType chest : {NormalChestBox, EpicChestBox, SGradeSuppliesChestBox}) {
        CAPTURE(chest);
        Saved<ArtifactData>().ActiveItems.Clear();
        std::vector<int> goodCards;
        for (int level = 0; level <= equippedAtTop; ++level) {
            const ChestBoxData& data = *RewardManager::GetChestBoxData(chest);
            CHECK(data.Pool().chanceInfos.at(0).rarityType == data.RaritiesToName().at(0));
            goodCards.push_back(CardsFrom(chest, 1000, RarityType::Epic));
            Saved<ArtifactData>().LevelUp(Artifacts::ChestPool);
        }
        CHECK(std::ranges::is_sorted(goodCards));
        if (chest != SGradeSuppliesChestBox) CHECK(goodCards.back() > goodCards.front());
    }
}
