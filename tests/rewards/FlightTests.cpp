#include "Books.h"
#include "rewards/RewardTransferData.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "toolkit/rewards/UIItemDestination.h"

namespace {
struct Arrivals : Tracked {
    Callback<> Counter() {
        return {this, [this] { ++count; }};
    }
    int count = 0;
};

int IconsInTheAir() {
    return static_cast<int>(UIItemSpawner::Instance()->Object().GetAllInChildren<EzPoolObject>().size());
}
}

TEST_CASE("a flight's end is told exactly once, also when it can't start or is cut short") {
    TestGame game(InLobby());
    ItemSpawnerManager& flights = *ItemSpawnerManager::Instance();
    SceneObject* from = &UIItemDestination::GetDestination(SpawnItemType::Gem_Purple)->Object();
    const UnitData& unit = *UnitDataManager::Instance()->GetUnlockedUnits().front();
    const struct {
        const char* flight;
        std::function<void(Callback<>)> start;
        bool isOverAtOnce;
    } cases[] = {
        {"icons", [&](auto done) { flights.SpawnItem(ResourceType::Coin_Gold, 30, from, done); }, false},
        {"a card", [&](auto done) { flights.SpawnItem(unit, 3, from, done, 0.2f); }, false},
        {"no icons", [&](auto done) { flights.SpawnItem(ResourceType::Coin_Gold, 0, from, done); }, true},
        {"no counter", [&](auto done) { flights.SpawnItem(ResourceType::Coin_Silver, 5, from, done); }, true},
        {"no cards", [&](auto done) { flights.SpawnItem({}, SpawnItemType::UnitCard, done); }, true},
    };
    for (const bool isCut : {false, true})
        for (const auto& [flight, start, isOverAtOnce] : cases) {
            INFO(std::string(flight), " cut: ", isCut);
            Arrivals arrivals;
            start(arrivals.Counter());
            CHECK(arrivals.count == isOverAtOnce);
            game.Run(0.3f);
            if (isCut) Tweens::KillAll();
            game.Run(isCut ? 5 : 3);
            CHECK(arrivals.count == 1);
            if (!isCut) game.Run(2);
            CHECK(arrivals.count == 1);
            CHECK(!flights.Object().GetInChildren<RewardCard>());
        }
}

TEST_CASE("what a run has paid flies home once, keys first") {
    TestGame game(InLobby());
    game.Open("Battle");
    RewardTransferData::InItRewardInfos(
        {{ResourceType::Coin_Gold, 250}, {ResourceType::Dummy_Card, 1}, {ResourceType::Key_Large, 8}});
    game.Open("Lobby");
    const Books books;
    REQUIRE(game.RunUntil([] { return IconsInTheAir() > 0; }, 3));
    CHECK(IconsInTheAir() == 5);
    game.Run(0.6f);
    CHECK(IconsInTheAir() == 35);
    game.Run(3);
    CHECK(RewardTransferData::GetRewardInfos().empty());
    CHECK(books.Gained().IsEmpty());
}
