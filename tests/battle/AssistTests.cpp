#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/Register.h"
#include "config/level/LevelDataContainer.h"
#include "save/documents/CloudDataManager.h"
#include "store/Preferences.h"
#include <doctest/doctest.h>

// A stage that allows so many attempts, in the first or in the fifth chapter. There is no deck to give it power.
static Ref<APSManager> Assist(World& world, int attempts, int defeats, int chapter = 0, float power = 50) {
    RegisterConfig();
    Content::Open({});
    const std::string level = Text(R"({"LevelDataList": [{"RequiredPower": )", power, R"(, "APS": )", attempts, "}]}");
    Content::Put("config/Level Data Container.json", Text(R"({"LevelDataContainer": {"ChapterDataList": [)", level, ",",
                                                          level, ",", level, ",", level, ",", level, "]}}"));
    const Mistakes missingTables;
    ConfigManager::LoadAll();
    world.Root().AddChild("Progress").Add<LevelProgressManager>().DebugSet(chapter, 0);
    Preferences::SetInt("qj_fail_count", defeats);
    APSManager& assist = world.Root().AddChild("Assist").Add<APSManager>();
    world.Run(0.02f);
    assist.Initialize();
    return assist;
}

static float MultiplierOf(Ref<APSManager> assist, int wave) {
    assist->OnWaveStart(wave);
    return APSManager::GetExtraDamageMultiplier();
}

TEST_CASE("the help that players get follows their defeats in a row") {
    struct {
        int attempts, defeats, chapter;
        float wantedPower, first, last;
    } cases[] = {
        {3, 0, 0, 50, 1, 0.35f}, {3, 3, 0, 50, 1, 0.5f}, {3, 5, 0, 50, 2, 0.5f}, {1, 0, 0, 50, 1, 0.5f},
        {1, 3, 0, 50, 2, 0.5f},  {3, 0, 4, 1, 1, 0.15f}, {3, 0, 4, 0, 1, 0.35f}, {3, 3, 4, 50, 1, 0.45f},
    };
    for (const auto& expected : cases) {
        World world;
        CloudDataManager::StartUnsaved();
        const Ref<APSManager> assist =
            Assist(world, expected.attempts, expected.defeats, expected.chapter, expected.wantedPower);
        CAPTURE(expected.attempts);
        CAPTURE(expected.defeats);
        CAPTURE(expected.chapter);
        CHECK(assist->RemainingAttemptCount == expected.attempts - expected.defeats - 1);
        CHECK(MultiplierOf(assist, 0) == doctest::Approx(expected.first));
        CHECK(MultiplierOf(assist, 1) == doctest::Approx(expected.first));
        CHECK(MultiplierOf(assist, 4) == doctest::Approx(expected.first + (expected.last - expected.first) * 3 / 7));
        CHECK(MultiplierOf(assist, 12) == doctest::Approx(expected.last));
    }
}

TEST_CASE("defeats in a row are counted until a win, through restarts") {
    World world;
    CloudDataManager::StartUnsaved();
    const Ref<APSManager> assist = Assist(world, 3, 4);
    CHECK(assist->FailCount == 4);
    assist->OnGameEnd(false);
    CHECK(Preferences::GetInt("qj_fail_count") == 5);
    assist->OnGameEnd(true);
    CHECK(assist->FailCount == 0);
    CHECK(Preferences::GetInt("qj_fail_count") == 0);
}
