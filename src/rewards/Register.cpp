/*
 * Hooks rewards into the program: RegisterRewards adds the developer commands, calls the
 * registrations of the reward UI and screens, and registers the content types. The currency
 * commands go through Add, while the command for everything also gives cards of each unit.
 */
#include "rewards/Register.h"
#include "assets/Content.h"
#include "core/DeveloperCommand.h"
#include "rewards/ChestBoxData.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPackData.h"
#include "roster/UnitDataManager.h"
#include "units/data/UnitData.h"

// Each in its folder's Register.cpp.
void RegisterRewardUi();
void RegisterRewardScreens();

static void Add(ResourceType type, int amount) {
    // AddResource is static and would run without an instance; the check makes the command do
    // nothing until there is a manager.
    if (ResourceManager::Instance()) ResourceManager::AddResource(type, amount, Transaction::PlacementType::none);
}

static void AddInfiniteResource() {
    constexpr int Plenty = 999999;
    using enum ResourceType;
    for (const ResourceType currency : {Coin_Gold, Gem_Purple, Key_Large, Key_Small}) Add(currency, Plenty);
    // Checked apart from the currencies, which are added even when there is no roster.
    if (UnitDataManager* roster = UnitDataManager::Instance())
        for (const UnitData& unit : Living(roster->GetAllUnitDataList())) roster->AddUnitCard(unit, Plenty);
}

void RegisterRewards() {
    // The managers are looked up when a command runs, so none has to exist while registering.
    DeveloperCommand::Register({
        {"", "ExperienceOrbAddExp", [] { ExperienceOrbManager::Instance().AddExp(15); }},
        {"", "ExperienceOrbRefreshDailyChapterBox",
         [] { ExperienceOrbManager::Instance().GMRefreshDailyChapterBox(); }},
        {"Resource", "+1000 GOLD", [] { Add(ResourceType::Coin_Gold, 1000); }},
        {"Resource", "+1000 GEM", [] { Add(ResourceType::Gem_Purple, 1000); }},
        {"Resource", "Get All 999999", AddInfiniteResource},
    });
    RegisterRewardUi();
    RegisterRewardScreens();

    Content::Register<BoosterPackData>();
    Content::Register<ChestBoxData>();
    Content::Register<ResourceManager>();
    Content::Register<RewardManager>();
    Content::Register<RewardPackData>();
}
