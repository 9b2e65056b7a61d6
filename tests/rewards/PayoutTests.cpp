#include "Books.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "rewards/GameUnitRewadManager.h"
#include "rewards/UnitRewardStorage.h"
#include "save/backend/sync/NakamaStorage.h"
#include "store/DataFolder.h"

using Stock = GameUnitRewadManager;

TEST_CASE("without orbs a win is paid and saved in its first frame; its screen shows just that, and an ad adds half") {
    TestGame game(InLobby());
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;
    game.Open("Battle");
    CoinManager::Instance()->AddCoin(40.5f - CoinManager::Instance()->CurrentCoinAmount());
    const Books books;
    GameManager::Instance()->OnGameEnd(true);
    const RewardDicts paid = books.Gained();
    const int gold = *paid.normal.Find(1);
    CHECK(CardsIn(paid) > 0);
    game.Run(TestGame::FrameSeconds);
    CHECK(NakamaStorage::ReadFromLocal("CloudResourcesData").find(Text("\"1\":", gold)) != std::string::npos);
    CHECK(Stock::GetAllCount(UnitRewardStorage::Load()) == 40 - CardsIn(paid));

    game.Run(5);
    CHECK(Written(ShownOn("GameEnd")) == Written(paid));
    CHECK(Written(books.Gained()) == Written(paid));

    game.Tap("Multiply");
    REQUIRE(game.RunUntil([&] { return books.Gained() != paid; }));
    game.Run(1.7f);
    CHECK(*books.Gained().normal.Find(1) == gold + (gold + 1) / 2);
    CHECK(Written(ShownOn("GameEnd")) == Written(books.Gained()));
    CHECK(Written(books.reported) == Written({.normal = books.Gained().normal}));
}

TEST_CASE("cards leave the stock as evenly as it allows, and none is lost or made") {
    TestGame game(InLobby());
    const auto& units = UnitDataManager::Instance()->GetAllUnitDataList();
    const struct {
        std::vector<int> stock;
        int kinds, wanted;
        std::vector<int> picked;  // sorted
    } cases[] = {
        {{6, 1, 4}, 5, 6, {1, 2, 3}}, {{2, 2, 2, 2, 2}, 5, 3, {0, 0, 1, 1, 1}},
        {{30, 1}, 5, 99, {1, 30}},    {{9, 9, 9}, 2, 10, {5, 5}},
        {{0, -4}, 5, 3, {}},          {{3}, 0, 3, {}},
    };
    for (const auto& [amounts, kinds, wanted, expected] : cases) {
        Stock::Cards stock;
        for (const int amount : amounts) stock.push_back({units[stock.size()], amount});
        const auto [picked, remainder] = Stock::PickCards(stock, kinds, wanted);
        std::vector<int> shares;
        for (const UnitRewardData& share : picked) shares.push_back(share.amount);
        std::ranges::sort(shares);
        CHECK(shares == expected);
        CHECK(Stock::GetAllCount(Stock::MergeLists(picked, remainder)) == std::max(0, Stock::GetAllCount(stock)));
    }
}

TEST_CASE("the stock is refilled when it is short, and what is wrong in its file is dropped") {
    TestGame game(InLobby());
    game.ExpectError(UnitRewardStorage::FileName);
    const int unit = UnitDataManager::Instance()->GetUnlockedUnits().front()->ConfigId;
    const auto holding = [unit](int cards) {
        return Text(R"({"items": [{"configId": 999999, "amount": 50}, {"configId":)", unit, R"(, "amount":)", cards,
                    "}]}");
    };
    const struct {
        std::string file;
        int left;
    } cases[] = {{holding(10), 0}, {holding(8), 38}, {holding(-8), 30}, {"{\"items\": [", 30}};
    for (const auto& [file, left] : cases) {
        CAPTURE(file);
        DataFolder::Save(UnitRewardStorage::FileName, file);
        CHECK(Stock::GetAllCount(Stock::GetRewardData(10, 5)) == 10);
        CHECK(Stock::GetAllCount(UnitRewardStorage::Load()) == left);
    }
}

TEST_CASE("a player whose levels were converted collects his gems once, before the lobby goes on") {
    TestGame game(InLobby());
    game.Open("Battle");
    const int unit = UnitDataManager::Instance()->GetUnlockedUnits().front()->ConfigId;
    NakamaManager::GetData<CloudUnitData>().RecordLevelChange(unit, 45, 12);
    const Books books;
    game.Open("Lobby");
    CHECK(game.Shows("LV 45"));
    CHECK(!HomePopupQueue::Instance()->IsQueueRunning());
    SUBCASE("he collects") {
        game.Tap("Collect");
        CHECK(HomePopupQueue::Instance()->IsQueueRunning());
    }
    SUBCASE("he closes the game instead") {}
    game.Restart();
    CHECK(!game.Shows("New levels", 2));
    CHECK(Written(books.Gained()) == "1:3:300");
}
