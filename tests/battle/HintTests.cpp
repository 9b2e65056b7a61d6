/*
 * Places bouncers in the way of the balls and checks when the hint about their solid back appears.
 * It depends on the road the balls really take, including turns at bouncers placed before.
 */
#include "TestRun.h"
#include "assets/Template.h"
#include "battle/shop/InGameShopLogic.h"

TEST_CASE("whoever turns a bouncer's back to the balls is told what it does") {
    TestRun run;
    Cell& entry = *GridManager::Instance()->BallSpawnCell();
    REQUIRE(entry.CellBlock->FlowDirection == Direction::Down);
    Cell& below = *entry.GetCellInDirection(Direction::Down)->GetCellInDirection(Direction::Down);
    // Takes a piece through the same steps as a purchase in the shop: spawned, shown, bought,
    // placed.
    const auto isToldOf = [&](const char* kind, Cell& place) {
        PlacableItem& bouncer =
            InGameShopLogic::Instance()->SpawnPlaceableItem(Template<PlacableItem>(Content::Get<TemplateFile>(kind)));
        bouncer.Object().SetActive(true);
        bouncer.OnPurchase();
        bouncer.OnPlaceOnCell(place);
        return run.Shows("A bouncer's back is solid: balls that hit it turn around.", 1);
    };
    // Each subcase runs the whole case anew, so the bouncer of one doesn't stand in the way of the
    // other.
    SUBCASE("straight below the entrance") { CHECK(isToldOf("battle/BouncerRightDown", below)); }
    SUBCASE("behind another one, which turns them") {
        // This bouncer faces the balls and sends them right. It has to stay, because the next
        // check needs balls that arrive from the left.
        CHECK(!isToldOf("battle/BouncerRightUp", below));
        CHECK(isToldOf("battle/BouncerRightDown", *below.GetCellInDirection(Direction::Right)));
    }
}
