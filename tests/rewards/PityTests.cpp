#include "Books.h"
#include "config/tables/ProgressTables.h"
#include "core/TimeFetcher.h"
#include "rewards/ChestPity.h"
#include "save/documents/CloudChestPity.h"
#include "save/documents/CloudStatsData.h"

using Purchase = ChestPity::Purchase;
constexpr int Week = CloudChestPity::PityResetIntervalSeconds;

static CloudChestPity& Pity() { return NakamaManager::GetData<CloudChestPity>(); }

// Only the guaranteed share has eternal cards then.
static void LeaveNothingToChance() {
    for (const Purchase purchase : {Purchase::One, Purchase::Ten})
        const_cast<ChestPityConfig&>(ChestPity::Config(purchase)).ChanceCards.clear();
}

static int EternalCardsIn(const ChestPityDraw& draw) {
    int sum = 0;
    for (const auto& [unit, cards] : draw.cards)
        if (UnitDataManager::Instance()->GetUnitData(unit)->rarityType == RarityType::Eternal) sum += cards;
    return sum;
}

TEST_CASE("every tenth draw has the guaranteed cards, and a batch has them once") {
    TestGame game(InLobby());
    LeaveNothingToChance();
    for (int draw = 1; draw <= 53; ++draw) REQUIRE(EternalCardsIn(Pity().Draw(10000)) == (draw % 10 == 0 ? 3 : 0));
    CHECK(EternalCardsIn(Pity().DrawMultiple(10000, 10001, 10)) == 3);
    CHECK(EternalCardsIn(Pity().DrawMultiple(10000, 10001, 30)) == 3);
    CHECK(EternalCardsIn(Pity().DrawMultiple(10000, 10001, 6)) == 0);
    CHECK(Pity().DrawMultiple(10000, 10001, 0).total == 0);
    CHECK(Pity().DrawCount == 9);
    CHECK(Pity().DrawTotalCount == 99);
}

TEST_CASE("the count lasts for a week, and no stored time makes that longer") {
    TestGame game(InLobby());
    const struct {
        long long age;  // of the window
        int left, count;
    } cases[] = {
        {Week - 60, 60, 9}, {Week, Week, 0}, {-5 * Week, Week, 9}, {1LL << 60, Week, 0}, {-(1LL << 60), Week, 9}};
    for (const auto& [age, left, count] : cases) {
        CAPTURE(age);
        Pity().DrawCount = 9;
        Pity().LastChestDrawTime = TimeFetcher::UnixTimeSeconds() - age;
        CHECK(Pity().GetTimeLeft() == left);
        CHECK(Pity().DrawCount == count);
    }
}

TEST_CASE("the chest opens by player level, or by chapter while there are no levels") {
    TestGame game(InLobby(6));
    ResourceManager::AddResource(ResourceType::Gem_Purple, 1000, {});
    CHECK(!ChestPity::Buy(Purchase::One));
    ConfigManager::GetConfig<FunctionUnlockConfigTable>()->ParseConfigure("4,0,,ChestPity\n");
    CHECK(!ChestPity::IsOpen());
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;
    CHECK(ChestPity::IsOpen());
    ConfigManager::GetConfig<ChestPityConst>()->UnlockChapter = 5;
    CHECK(!ChestPity::IsOpen());
}

TEST_CASE("ten draws are paid and shown, and one more can be bought from their cards while the gems last") {
    TestGame game(InLobby());
    ResourceManager::AddResource(ResourceType::Gem_Purple, 630 + 70 + 69, {});
    const Books books;
    REQUIRE(ChestPity::Buy(Purchase::Ten));
    CHECK(game.Shows("NEW"));
    game.Tap("Skip");
    game.Run(2);
    CHECK(Written(ShownOn("RewardPopups/PityDialog")) == Written({.unit = books.Gained().unit}));

    for (int press = 0; press < 2; ++press) {
        game.Tap("OpenAgain");
        game.Run(1);
        if (press == 0) game.Tap("Skip");
    }
    CHECK(game.Shows("Your cards!"));
    CHECK(ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) == 69);
    CHECK(Pity().DrawTotalCount == 11);
    CHECK(NakamaManager::GetData<CloudStatsData>().GetStatInt(StatEnum::ShopChestOpenCount) == 11);
}
