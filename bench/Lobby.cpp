// The lobby of a player who has come far, without a display.
#include "Cost.h"
#include "app/Session.h"
#include "lobby/screens/TabController.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/ChestPity.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPackData.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "rewards/ui/BoxRewardInfoShow.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"

constexpr float LobbyFrameSeconds = 0.02f;

static void OpenChapterBox() {
    // The orbs get what GetNeedCount asks for and are poured before the box is opened. Box 2 has
    // to exist, as the result of FindBox is used unchecked.
    ExperienceOrbManager& orbs = ExperienceOrbManager::Instance();
    orbs.AddExp(orbs.GetNeedCount());
    orbs.Pour();
    ExperienceOrbRewardDialog::OpenBox(*orbs.FindBox(2));
}

static void OpenBoosterPack() {
    BoosterPackData* pack = RewardManager::GetBoosterPack(BoosterPackType::Red);
    RewardManager::AddRewardNoVisual({.type = ShopResourceType::BoosterPack, .boosterPackData = pack}, {});
}

// Each opens one screen, full of content.
static constexpr void (*screens[])() = {
    [] { RewardManager::ShowReward(RewardManager::GetRewardDicts({ResourceType::Box_Reward, 5})); },
    [] { RewardManager::DistributeReward({ResourceType::Box_Reward, 5}, {}); },
    [] { RewardManager::OpenChestBox(ShopResourceType::EpicChestBox, 100); },
    [] { ChestPity::Buy(ChestPity::Purchase::Ten); },
    [] { BoxRewardInfoShow::Open(5); },
    OpenChapterBox,
    OpenBoosterPack,
    [] { TabController::instance->SwitchTo(TabType::Tower); },
    [] { UiUnitStatInfoPanel::Instance()->ShowPanel(*UnitDataManager::Instance()->GetUnitData(1)); },
    [] { PopBoxController::Instance().OpenBox("UI/PlayerLevel/PlayerLevelUpPanel"); },
    [] { TabController::instance->SwitchTo(TabType::Artifact); },
    [] { ArtifactItemBox::Instance()->OpenBox(Artifacts::WallHealth); },
    [] { ArtifactChestBox::Instance()->OpenBox(); },
    [] { ArtifactManager::Instance().ClickLevelUp(); },
};

// The frame cost is a mean over a settled lobby, while the cost of opening is the worst of all
// screens, so a single slow one can't hide among quick ones.
LobbyCost Lobby() {
    Session session({.chapter = 9, .save = {{"CloudPlayerLevelData", R"({"pl_lv": 20})"}}});
    World& world = session.GetWorld();
    // Ten seconds, or 500 frames, pass before anything is timed, so that the work of starting up
    // isn't counted as a usual frame.
    world.Run(10, LobbyFrameSeconds);
    // Gems, coins and units are handed out before the timed part, so their cost is in neither
    // figure and the screens that buy or level up have something to spend.
    ResourceManager::AddResource(ResourceType::Gem_Purple, 10000, {});
    ResourceManager::AddResource(ResourceType::Coin_Gold, 10000, {});
    UnitDataManager::Instance()->UnlockUnitDataByChapter(9);

    constexpr int Frames = 500;
    // Run takes seconds, so 500 frames are 10 s, and the whole time is divided by the frames
    // again. A run of 100 ms gives 0.2 ms a frame.
    LobbyCost cost{MillisecondsOnce([&] { world.Run(Frames * LobbyFrameSeconds, LobbyFrameSeconds); }) / Frames};
    // All screens open in one session, in the order of the list, and this loop closes none. Each
    // one finds what those before it have left, so a new order may change the figure.
    for (const auto open : screens) {
        // The frame belongs to the opening, as a player sees the screen only after it. Work that a
        // screen puts off until then is counted too.
        const double spent = MillisecondsOnce([&] {
            open();
            world.Frame(LobbyFrameSeconds);
        });
        cost.slowestOpening = std::max(cost.slowestOpening, spent);
    }
    return cost;
}
