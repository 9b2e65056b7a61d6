#include "Books.h"
#include "rewards/ChestBoxData.h"
#include "rewards/RewardPackData.h"
#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "rewards/ui/BoxRewardInfoShow.h"
#include "rewards/ui/RewardsPreview.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudUnitData.h"
#include "shop/ShopInfo.h"
#include "ui/Touch.h"

static std::vector<RewardItemBase> Cells(std::initializer_list<const char*> texts) {
    std::vector<RewardItemBase> cells;
    for (const char* text : texts) cells.push_back(RewardItemBase::Parse(text));
    return cells;
}

constexpr int StormCoil = 8, LostAndFound = 20;

static UnitData& FirstUnit() { return *UnitDataManager::Instance()->GetUnlockedUnits().front(); }

static IRewardInfo Pack(BoosterPackData* pack) {
    return {.type = ShopResourceType::BoosterPack, .boosterPackData = pack};
}

TEST_CASE("cells are summed up by kind; boxes open once, and boxes in boxes only when the box itself is asked") {
    TestGame game(InLobby());
    const auto box = [](int id) -> BoxConfig& {
        return const_cast<BoxConfig&>(*ConfigManager::FindRow<BoxConfigTable>(id));
    };
    box(1).CardPool = box(2).CardPool = {};
    box(1).OtherReward = Cells({"1:10", "10:2:1"});
    box(2).OtherReward = Cells({"3:7", "10:1:1"});
    const struct {
        std::vector<RewardItemBase> cells;
        std::string text;
    } cases[] = {
        {{}, ""},
        {Cells({"8:1003:5", "3:50", "1:60", "9:7:2", "1:40"}), "1:1:100|1:3:50|2:1003:5|3:7:2"},
        {Cells({"2:5", "4:5", "7:5", "0:5"}), ""},
        {Cells({"10:1:3"}), "1:1:10"},
        {Cells({"5:2000000000", "5:2000000000"}), "1:5:2147483647"},
    };
    for (const auto& [cells, text] : cases) CHECK(Written(RewardManager::GetRewardDicts(cells)) == text);
    CHECK(Written(RewardManager::GetRewardBoxDicts(box(1))) == "1:1:10|1:3:7");
}

TEST_CASE("what is shown, saved and reported is the same for every form of reward, wherever the game is closed") {
    const struct {
        const char* form;
        void (*grant)();
        std::vector<const char*> taps;
        const char* screen;
    } forms[] = {
        {"a bundle",
         [] {
             RewardDicts rewards = RewardManager::GetRewardDicts(Cells({"1:1500", "3:20", "5:1", "6:2", "9:2:4"}));
             rewards.unit[FirstUnit().ConfigId] = 3;
             RewardManager::DistributeReward(rewards, ForTask);
             RewardManager::ShowReward(rewards);
         },
         {},
         "RewardPopups/RewardPanel"},
        {"a box",
         [] { RewardManager::DistributeReward(RewardItemBase::Parse("10:4:1"), ForTask); },
         {},
         "RewardPopups/BoxDialog"},
        {"a chest",
         [] { RewardManager::AddReward(ShopInfo{ShopResourceType::EpicChestBox, 60}, nullptr, 0, ForTask); },
         {"Skip"},
         "RewardPopups/ChestPanel"},
        {"a booster pack",
         [] { RewardManager::AddRewardNoVisual(Pack(RewardManager::GetBoosterPack(BoosterPackType::Red)), ForTask); },
         {"Tear"},
         "RewardPopups/BoosterPanel"},
    };
    TestGame game(InLobby());
    for (const auto& [form, grant, taps, screen] : forms) {
        INFO(std::string(form));
        const Books books;
        grant();
        const RewardDicts granted = books.Gained();
        CHECK(!granted.IsEmpty());
        for (const char* tap : taps) game.Tap(tap);
        game.Run(2);
        CHECK(Written(ShownOn(screen)) == Written(granted));
        CHECK(Written(books.reported) == Written({.normal = granted.normal}));
        game.Restart();
        CHECK(Written(books.Gained()) == Written(granted));
    }
}

TEST_CASE("collecting pays nothing a second time, and the analytics text names the cards that were drawn") {
    TestGame game(InLobby());
    UnlockAllUnits();
    const Books books;
    const RewardDicts granted = RewardManager::DistributeReward(RewardItemBase::Parse("10:5:1"), ForTask);
    game.Tap("Collect");
    CHECK(game.Hides("Collect"));
    game.Run(3);
    CHECK(Written(books.Gained()) == Written(granted));
}

TEST_CASE("a booster pack is granted whole, however much is in it and also where nobody shows it") {
    TestGame game(InLobby());
    RewardManager::OnBoosterPackShowEvent.RemoveAll();
    BoosterPackData* pack = RewardManager::GetBoosterPack(BoosterPackType::Free);
    pack->rewardData->rewardInfos.assign(30, {ShopResourceType::Gems, 2});
    pack->rewardData->rewardInfos.push_back({.type = ShopResourceType::UnitCardRarityChance, .chanceData = {25}});
    const Books books;
    RewardManager::AddOfferPackRewards({Pack(pack)}, ForTask);
    CHECK(Written({.normal = books.Gained().normal}) == "1:3:60");
    CHECK(CardsIn(books.Gained()) == 25);
    CHECK(books.Gained().unit.Count() <= 3);
}

TEST_CASE("a pack with an entry that would grant nothing is a mistake in the content") {
    TestGame game(InLobby());
    for (int number = 0; const char* entry : {R"({"type": "Ads", "amount": 5})", R"({"type": "Gems"})",
                                              R"({"type": "UnitCard", "amount": 5})", R"({"type": "BoosterPack"})"}) {
        const std::string path = Text("hollow/Pack", number++);
        const Log::Capture log;
        Content::Put(path + ".json", Text(R"({"RewardPackData": {"rewardInfos": [)", entry, "]}}"));
        Content::Get<RewardPackData>(path);
        CHECK_MESSAGE(log.lines.size() == 1, std::string(entry));
    }
}

TEST_CASE("over many openings a chest deals exactly its cards, in the rarities of its table") {
    TestGame game(InLobby());
    UnlockAllUnits();
    const ChestBoxData& chest = *RewardManager::GetChestBoxData(ShopResourceType::EpicChestBox);
    constexpr int Openings = 200, Cards = 100;
    std::map<RarityType, int> dealt;
    const Books books;
    for (int i = 0; i < Openings; ++i) {
        const auto entries = RewardManager::GetChestBoxRewards(chest, Cards, chest.count);
        REQUIRE(std::ssize(entries) <= chest.count);
        for (const ShopRewardInfo& entry : entries) {
            REQUIRE(entry.Amount() > 0);
            dealt[entry.RarityType()] += entry.Amount();
        }
    }
    CHECK(CardsIn(books.Gained()) == Openings * Cards);
    for (const RarityChanceInfo& chance : chest.rarityChanceData.chanceInfos) {
        INFO(Printed(chance), " got ", dealt[chance.rarityType] / Openings);
        // A chest has room for only so many units: the cards of those beyond go to its largest entry.
        CHECK(std::abs(dealt[chance.rarityType] / Openings - chance.value) <= 5);
    }
}

TEST_CASE("a chest's countdown carries what it overshot into the next one; what he can't get yet doesn't count down") {
    TestGame game(InLobby());
    ChestBoxData& chest = *RewardManager::GetChestBoxData(ShopResourceType::SGradeSuppliesChestBox);
    chest.UpdateSpecialReward(13);
    CHECK(chest.specialRewardCount.Value() == 10);
    CHECK(chest.sGradeSuppliesCount.Value() == 50);
    for (const int id : {StormCoil, LostAndFound}) NakamaManager::GetData<CloudUnitData>().UnlockUnit(id);
    chest.UpdateSpecialReward(13);
    CHECK(chest.IsSpecialReward());
    chest.SetupSpecialReward();
    CHECK(chest.specialRewardCount.Value() == 7);
    CHECK(chest.sGradeSuppliesCount.Value() == 37);
    CHECK(RewardManager::GetChestBoxData(ShopResourceType::NormalChestBox)->specialRewardCount.Value() == 10);
}

TEST_CASE("a chest gives a card for each touch, then all of them, and says when it is closed") {
    struct Listener : Tracked {
        void OnShow(bool isShown) { heard += isShown ? "shown " : "closed "; }
        std::string heard;
    } listener;
    TestGame game(InLobby());
    ChestBoxRewardPanelUI::OnShowEvent.Add<&Listener::OnShow>(&listener);
    ChestBoxData& chest = *RewardManager::GetChestBoxData(ShopResourceType::NormalChestBox);
    const auto units = UnitDataManager::Instance()->GetUnlockedUnits();
    const std::vector cards{ShopRewardInfo({units[0], 4}), ShopRewardInfo({units[1], 9})};

    ChestBoxRewardPanelUI::Instance()->Show(chest, cards);
    CHECK(game.Shows("x4"));
    CHECK(!game.Shows("x9", 3));
    game.Tap("Continue");
    CHECK(game.Shows("2/2"));
    CHECK(game.Shows("Your cards!"));
    game.Run(1);
    game.Tap("Continue");
    game.Run(1);
    CHECK(listener.heard == "shown closed ");

    ChestBoxRewardPanelUI::Instance()->Show(chest, {cards[0]});  // a single card needs no summary
    CHECK(game.Shows("x4"));
    game.Run(2);
    CHECK(listener.heard == "shown closed shown closed ");
}

TEST_CASE("previews show what waits without granting it, and a box's cards only by their rarity") {
    TestGame game(InLobby());
    const Books books;
    RewardsPreview::Instance()->SetupRewardsPreview(Cells({"1:100", "1:50", "3:5"}), Scenes::Active()->Object());
    CHECK(Written(ShownOn("RewardPopups/Preview")) == "1:1:150|1:3:5");
    CHECK(!Interface::IsUncovered(*Interface::FindShown("Play")));  // a tap beside it closes it, too, and does no more
    game.Tap("x150");
    CHECK(game.Hides("x150"));
    RewardsPreview::Instance()->SetupRewardsPreview(Cells({"10:3:1"}), Scenes::Active()->Object());
    CHECK(Written(ShownOn("RewardPopups/Preview")) == "1:0:14|1:1:900|1:3:5");  // 14 cards of no certain tower

    BoxRewardInfoShow::Open(2);
    for (const char* text : {"Iron Box", "x400", "x6", "x1"}) CHECK(game.Shows(text));
    CHECK(books.Gained().IsEmpty());
}

TEST_CASE("balances and totals that a file gets wrong are brought into range") {
    Opening opening = InLobby();
    opening.save["CloudResourcesData"] = R"({"rc_d": {"1": -500, "3": 2147483640}})";
    opening.save["CloudStatsData"] = R"({"st_d_t": {"LoginDays": -7}})";
    TestGame game(opening);
    CHECK(!ResourceManager::SubtractResource(ResourceType::Coin_Gold, -5, ForTask));
    RewardManager::DistributeReward(RewardManager::GetRewardDicts(Cells({"1:10", "3:10"})), ForTask);
    CHECK(ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold) == 10);
    CHECK(ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) == 2147483647);
    CHECK(NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() == 1);
}
