#include "rewards/ChestPity.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudChestPity.h"
#include "save/documents/CloudStatsData.h"
#include "shop/PackageTriggerSystem.h"

static const ChestPityConfig* FindConfig(ChestPity::Purchase purchase) {
    return ConfigManager::FindRow<ChestPityConfigTable>(static_cast<int>(purchase));
}

bool ChestPity::IsOpen() {
    const auto* constants = ConfigManager::GetConfig<ChestPityConst>();
    return constants && FindConfig(Purchase::One) && FindConfig(Purchase::Ten) &&
           PlayerLevelManager::IsFeatureOpen(FunctionUnlock::ChestPity, constants->UnlockChapter);
}

const ChestPityConfig& ChestPity::Config(Purchase purchase) {
    assert(FindConfig(purchase) && "only asked while the chest is open");
    return *FindConfig(purchase);
}

ResourceType ChestPity::Currency() { return static_cast<ResourceType>(Config().PriceType.id); }

bool ChestPity::CanAfford(Purchase purchase) {
    return ResourceManager::GetRemainingAmount(Currency()) >= Config(purchase).Price;
}

int ChestPity::CardsOfOneDraw() {
    int cards = 0;
    for (const ChestUnitReward& share : Config().BaseCardList) cards += share.Amount;
    return cards;
}

int ChestPity::DrawsCounted() {
    return std::clamp(NakamaManager::GetData<CloudChestPity>().DrawCount, 0, std::max(0, Config().SaveCount - 1));
}

int ChestPity::DrawsLeft() { return std::max(1, Config().SaveCount - DrawsCounted()); }

void ChestPity::ReportShortage() { PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Gem_Purple); }

bool ChestPity::Buy(Purchase purchase) {
    if (!IsOpen()) return false;
    if (!ResourceManager::SubtractResource(Currency(), Config(purchase).Price, Transaction::PlacementType::none)) {
        ReportShortage();
        return false;
    }
    const int draws = purchase == Purchase::Ten ? 10 : 1;
    auto& pity = NakamaManager::GetData<CloudChestPity>();
    if (purchase == Purchase::One) {
        pity.Draw(Config().Id);
    } else {
        const ChestPityDraw draw = pity.DrawMultiple(Config().Id, Config(purchase).Id, draws);
        EventDispatcher::DispatchEvent(ChestPityCardsEvent{draw.cards, draw.newUnits});
    }
    NakamaManager::GetData<CloudStatsData>().AddStatInt(StatEnum::ShopChestOpenCount, static_cast<float>(draws), true);
    NakamaManager::Instance()->SavePendingData();
    return true;
}
