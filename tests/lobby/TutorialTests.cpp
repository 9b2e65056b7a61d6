#include "TestGame.h"
#include "base/Random.h"
#include "input/Pointer.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/tutorials/TutorialManager.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "roster/UnitDataManager.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/ArtifactData.h"
#include "save/documents/CloudData.h"
#include "shop/FundManager.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/UIFocus.h"
#include <malloc.h>

namespace {
UIFocus& Spotlight() { return *CommonStuffs::Instance()->UIFocus; }
bool IsRecorded(TutorialStepType type) {
    return NakamaManager::GetData<CloudTutorialData>().IsTutorialCompleted(static_cast<int>(type));
}

void TapAt(Vector place) {
    Pointer::Press(place);
    Pointer::Release();
}

// What a willing player does in a quarter of a second: follows the spotlight, or closes what is in his way.
void Oblige(TestGame& game) {
    game.Run(0.25f);
    if (Spotlight().IsEnabled()) return TapAt(Spotlight().Object().ToWorld(Spotlight().HoleMiddle()));
    for (const char* way : {"Collect", "Tap to continue", "Tap to skip", "Welcome!", "Claim", "Close"})
        if (SceneObject* button = Interface::FindShown(way); button && Interface::Tap(*button)) return;
    const auto hits = Interface::HitsAt({20, 300});
    if (!hits.empty() && Canvas::Of(*hits[0])->level > Canvas::Level::Hud) TapAt({20, 300});
}

bool ObligeUntil(TestGame& game, const std::function<bool()>& hasCome, float seconds = 180) {
    for (const double end = Time::Real() + seconds; !hasCome(); Oblige(game))
        if (Time::Real() > end) return false;
    return true;
}

// Far along and never taught: every announcement and every tutorial is due at once.
Opening LateNewcomer() {
    return {.chapter = 5,
            .isNewcomer = true,
            .save = {{"CloudChapterData", R"({"ch_d_ci": 5, "ch_d_isi": 18})"},
                     {"CloudPlayerLevelData", R"({"pl_lv": 8})"},
                     {"CloudResourcesData", R"({"rc_d": {"1": 3000, "5": 1}})"}}};
}

void FillFirstBox() { ExperienceOrbManager::Instance().AddExp(30); }

// Whatever is still to be said is heard out; then Play has to lead into a battle.
void CheckPlayWorks(TestGame& game) {
    const auto play = [&] {
        if (game.SceneName() == "Offline") game.Open("Lobby");
        const LobbyManager* lobby = LobbyManager::Instance();
        if (lobby && !lobby->IsBusy() && !Session::IsLoading())
            if (SceneObject* next = Interface::FindShown("Play") ?: Interface::FindShown("BattleTab"))
                if (Interface::Tap(*next)) game.Run(0.1f);
        return game.SceneName() == "Battle";
    };
    const bool isInBattle = ObligeUntil(game, play);
    std::string inTheWay;
    for (const auto& hit : Interface::HitsAt({540, 960})) inTheWay += Canvas::Of(*hit)->Object().name + " ";
    CHECK_MESSAGE(isInBattle, inTheWay);
    CHECK_FALSE(Spotlight().IsEnabled());
}
}

TEST_CASE("all eight tutorials can be completed by following the spotlight, one at a time") {
    TestGame game(LateNewcomer());
    FillFirstBox();
    game.Open("Lobby");
    const std::vector<int> firstDeck = UnitDataManager::Instance()->GetEquipedUnitKeyList();
    std::string order;
    TutorialStepType last = TutorialStepType::None;
    CHECK(ObligeUntil(game, [&] {
        const TutorialManager* tutorials = TutorialManager::Instance();
        if (!tutorials) return true;
        if (std::exchange(last, tutorials->CurrentTutorialStep) != last && last != TutorialStepType::None)
            order += ToNode(last).text + " ";
        return false;
    }));
    CHECK(order == "ChapterBox ChestOpen DeckBuild CommanderSelected Artifact Fund TowerUpgrade Offline ");
    for (int type = 1; type <= 8; ++type) CHECK(IsRecorded(static_cast<TutorialStepType>(type)));
    for (const std::string& line : game.log.lines) CHECK_MESSAGE(!line.starts_with("The tutorial"), line);

    CHECK(UnitDataManager::Instance()->GetEquipedUnitKeyList() != firstDeck);
    CHECK(CommanderDataManager::IsCommanderSelected(2));
    CHECK(NakamaManager::GetData<ArtifactData>().EquipArtifactId > 0);
    CHECK(FundManager::IsCollected(1, FundType::Basic));
    game.WaitForScene();
    CHECK(game.SceneName() == "Offline");
}

TEST_CASE("the way back after an upgrade makes room for the next lesson") {
    TestGame game({.chapter = 3,
                   .save = {{"CloudTutorialData", R"({"tutorial_d": {"3": true, "4": true, "5": true, "6": true}})"},
                            {"CloudResourcesData", R"({"rc_d": {"1": 300}})"},
                            {"CloudUnitData", R"({"ut_lc": true, "ut_d": {"1": {"unit_lv": 1, "unit_uk": true,
                                "unit_c_num": 99}, "3": {"unit_lv": 1, "unit_uk": true, "unit_c_num": 99}}})"}}});
    REQUIRE(ObligeUntil(game, [] { return IsRecorded(TutorialStepType::TowerUpgrade); }));
    REQUIRE(ObligeUntil(game, [] { return TabController::IsHome(); }));
    REQUIRE(game.RunUntil([] { return Spotlight().IsEnabled(); }));  // on Play
    FillFirstBox();
    ExperienceOrbInLobby::Instance()->Init();
    REQUIRE(game.RunUntil([] { return ExperienceOrbInLobby::Instance()->FindFullBox(); }));
    TutorialManager::Instance()->Initialize();
    game.Run(0.1f);
    CHECK(ObligeUntil(game, [] { return IsRecorded(TutorialStepType::ChapterBox); }));
    CHECK(game.SceneName() == "Lobby");
    CheckPlayWorks(game);
}

TEST_CASE("whatever is tapped, and wherever the game is closed, Play works afterwards") {
    TestGame game(LateNewcomer());
    FillFirstBox();
    for (int visit = 0; visit < 6; ++visit) {
        game.Restart();
        for (int turn = 0; turn < 20 + 7 * visit && game.SceneName() == "Lobby"; ++turn) {
            TapAt({Random::Value() * 1080, Random::Value() * 1920});
            Oblige(game);
        }
    }
    if (game.SceneName() == "Battle") game.Restart();
    CheckPlayWorks(game);
}

TEST_CASE("a tutorial at a dead end gives up unrecorded, and gives the lobby back") {
    TestGame game(
        {.chapter = 2, .save = {{"CloudTutorialData", R"({"tutorial_d": {"2": true, "3": true, "4": true}})"}}});
    FillFirstBox();
    game.Open("Lobby");
    REQUIRE(game.RunUntil([] { return Spotlight().IsEnabled(); }));
    ExpOrbLobbyItem& box = *ExperienceOrbInLobby::Instance()->FindFullBox();
    SUBCASE("its control goes") { box.Object().SetActive(false); }
    SUBCASE("its panel never opens") {
        box.GetClickTargetRect().Object().GetInParents<Button>()->OnClickEvent = {};
        Oblige(game);
    }
    SUBCASE("the lobby is left") { game.Open("Battle"); }
    game.Run(5);
    CHECK_FALSE(Spotlight().IsEnabled());
    CHECK_FALSE(IsRecorded(TutorialStepType::ChapterBox));
    CheckPlayWorks(game);
}

TEST_CASE("a hundred trips between lobby and battle leave no more objects or memory than one") {
    TestGame game({.chapter = 2});
    const auto trip = [&] {
        game.Open("Battle");
        game.Open("Lobby");
        return std::pair(game.GetWorld().Root().GetAllInChildren<Component>(false).size(),
                         TabEventManager::OnTabSelected.Count());
    };
    trip();
    const auto afterOne = trip();
    const size_t bytesAfterOne = mallinfo2().uordblks;
    for (int trips = 2; trips < 99; ++trips) trip();
    CHECK(trip() == afterOne);
    size_t logBytes = game.log.lines.capacity() * sizeof(std::string);
    for (const std::string& line : game.log.lines) logBytes += line.capacity() + 24;
    CHECK(mallinfo2().uordblks < bytesAfterOne + logBytes + 256 * 1024);
}
