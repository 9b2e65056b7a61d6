#include "TestRun.h"
#include "assets/Template.h"
#include "battle/shop/InGameShopLogic.h"

TEST_CASE("whoever turns a bouncer's back to the balls is told what it does") {
    for (const auto& [kind, isTold] : {std::pair("battle/BouncerRightUp", false), {"battle/BouncerRightDown", true}}) {
        DataFolder::DeleteAll();
        TestRun run;
        Cell& entry = *GridManager::Instance()->BallSpawnCell();
        REQUIRE(entry.CellBlock->FlowDirection == Direction::Down);
        Cell& place = *entry.GetCellInDirection(Direction::Down)->GetCellInDirection(Direction::Down);
        PlacableItem& bouncer =
            InGameShopLogic::Instance()->SpawnPlaceableItem(Template<PlacableItem>(Content::Get<TemplateFile>(kind)));
        bouncer.Object().SetActive(true);
        bouncer.OnPurchase();
        bouncer.OnPlaceOnCell(place);
        CHECK(run.Shows("A bouncer's back is solid: balls that hit it turn around.", 1) == isTold);
    }
}
