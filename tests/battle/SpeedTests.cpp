/*
 * Fights three waves at stage 2 and again at stage 0, and notes the time scale when a wave starts,
 * after the click and back in the shop, so that one string holds the whole order of speeds.
 */
#include "TestBattle.h"
#include "battle/TimeManager.h"
#include "ui/Widgets.h"

TEST_CASE("double speed comes with the first wave, rests in the shop, and then is as the player left it") {
    // Offered from the third stage won on.
    for (const auto& [stage, expected] : {std::pair(2, "1.8 1 1.8 1 1 1 1 "), std::pair(0, "1 1 1 1 1 1 1 ")}) {
        TestBattle battle(1, stage);
        std::string speeds;
        Toggle& button = *battle.world.Root().FindChild("Battle/Hud/Speed")->Get<Toggle>();
        const auto note = [&] {
            speeds += Text(Time::Scale(), " ");
            CHECK(button.IsOn() == Time::Scale() > 1);
        };
        for (int wave = 0; wave < 3; ++wave) {
            REQUIRE(battle.RunUntil(GameState::Shop));
            battle.Fight();
            note();
            // Only this wave adds three entries, 1.8, 1 and 1, and the wave after it starts at 1.
            if (wave == 1) {
                if (button.Object().IsActiveInScene()) button.OnClick();
                note();
            }
            REQUIRE(battle.RunUntil([&] {
                battle.KillAll();
                return GameManager::IsInState(GameState::Shop);
            }));
            note();
        }
        CHECK(speeds == expected);
    }
}
