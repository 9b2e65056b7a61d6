/*
 * Turns rewards into grants and shows. Items of tables are first resolved into a RewardDicts, with
 * the cards of boxes drawn on the way, and DistributeReward then grants and shows that same
 * bundle. Shop rewards and pack entries take another path, through IRewardInfo: Grants decides
 * whether an entry gives anything, and AddRewardNoVisual books it, coming back to itself for the
 * contents of packs and draws. Chests draw and add their cards in OpenChestBox. Shows are only
 * told as events, which others have to turn into pictures.
 */
#include "rewards/RewardManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/ChestBoxData.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"
#include "rewards/RewardPackData.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudDailyOfferShopData.h"
#include "shop/ShopData.h"
#include "shop/ShopInfo.h"
#include "shop/ShopManager.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "units/data/UnitData.h"

// The first caps the icons of a currency from a bundle, the other two bound those of gems and gold
// from a shop or pack entry.
constexpr int MostIconsOfCell = 15, FewestIconsOfEntry = 3, MostIconsOfEntry = 20;
constexpr int GemsForIcon = 10, GoldForIcon = 20;

void RewardManager::Describe(Description& manager) {
    manager.Fields<&RewardManager::chestBoxes, &RewardManager::boosterPacks>();
}

static void Fly(const RewardItemBase& reward, SceneObject* from, float delay = 0) {
    // An amount of 0 sends no event, so AddReward with a spawnAmount of 0 grants a currency
    // without a flight.
    if (reward.Amount > 0) EventDispatcher::DispatchEvent(RewardFlightEvent{reward, from, delay});
}

static bool IsChest(ShopResourceType type) {
    return type == ShopResourceType::NormalChestBox || type == ShopResourceType::EpicChestBox ||
           type == ShopResourceType::SGradeSuppliesChestBox;
}

static bool IsMoney(ShopResourceType type) { return type == ShopResourceType::Gems || type == ShopResourceType::Coin; }

// Cells of tables

static void DrawCardsOf(const BoxConfig& box, RewardDicts& rewards) {
    // Cards are added to what the bundle has already, so a unit that is both drawn and listed ends
    // up as one entry.
    for (const auto& [unit, cards] : UnitDataManager::Instance()->GetUnitCards(box.CardPool))
        AddToDict(rewards.unit, unit, cards);
}

static void CollectBox(int boxId, RewardDicts& rewards) {
    const BoxConfig* box = ConfigManager::GetConfig<BoxConfigTable>()->GetRowData(boxId);
    // An unknown box adds nothing, and the rest of the bundle is still collected.
    if (!box) return;
    // Boxes inside a box are skipped, so one that lists itself can't recurse without end.
    for (const RewardItemBase& item : box->OtherReward)
        if (item.ResourceType != ResourceType::Box_Reward) RewardManager::CollectRewardInfo(item, rewards);
    DrawCardsOf(*box, rewards);
}

void RewardManager::CollectRewardInfo(const RewardItemBase& item, RewardDicts& rewards) {
    switch (item.ResourceType) {
    case ResourceType::Coin_Gold:
    case ResourceType::Gem_Purple:
    case ResourceType::Key_Small:
    case ResourceType::Key_Large: return AddToDict(rewards.normal, static_cast<int>(item.ResourceType), item.Amount);
    case ResourceType::Unit_Card: return AddToDict(rewards.unit, item.Id, item.Amount);
    case ResourceType::Commander_Card: return AddToDict(rewards.commander, item.Id, item.Amount);
    case ResourceType::Box_Reward: return CollectBox(item.Id, rewards);
    // Other types are left out of the bundle and so are neither granted nor shown.
    default: return;
    }
}

// An item that is a box draws its cards in each call, so grant and show one result instead of
// asking twice.
RewardDicts RewardManager::GetRewardDicts(const RewardItemBase& item) { return GetRewardDicts(std::vector{item}); }

RewardDicts RewardManager::GetRewardDicts(const std::vector<RewardItemBase>& items) {
    RewardDicts rewards;
    for (const RewardItemBase& item : items) CollectRewardInfo(item, rewards);
    return rewards;
}

RewardDicts RewardManager::GetRewardBoxDicts(const BoxConfig& box) {
    // Boxes listed here are opened, unlike in CollectBox, but only one level deep, because
    // CollectBox skips those inside them.
    RewardDicts rewards = GetRewardDicts(box.OtherReward);
    DrawCardsOf(box, rewards);
    return rewards;
}

// The placement goes with currencies only; cards are added without one.
void RewardManager::DistributeReward(const RewardDicts& rewards, PlacementType placement) {
    for (const auto& [kind, amount] : rewards.normal)
        ResourceManager::AddResource(static_cast<ResourceType>(kind), amount, placement);
    for (const auto& [unit, cards] : rewards.unit) UnitDataManager::Instance()->AddUnitCard(unit, cards);
    for (const auto& [commander, cards] : rewards.commander)
        CommanderDataManager::Instance()->ChangeCommanderCard(commander, cards);
}

RewardDicts RewardManager::DistributeReward(const RewardItemBase& item, PlacementType placement, SceneObject* from) {
    const RewardDicts rewards = GetRewardDicts(item);
    // The grant comes before the show, so whoever receives the event finds the new balances and
    // cards.
    DistributeReward(rewards, placement);
    if (from) FlyRewardItem(rewards, from);
    else if (item.ResourceType == ResourceType::Box_Reward) ShowBoxReward(item.Id, rewards);
    else ShowReward(rewards);
    return rewards;
}

static void AppendRewards(std::string& text, int group, const Dictionary<int, int>& amounts) {
    // The ordered map sorts by key, so equal bundles give the same text whatever order their
    // entries came in.
    for (const auto& [key, amount] : std::map<int, int>(amounts.begin(), amounts.end()))
        text += Text(text.empty() ? "" : "|", group, ":", key, ":", amount);
}

// Each entry reads group:key:amount, with 1 for currencies, 2 for units and 3 for commanders.
// Currencies 5 and 2 with amounts 10 and 7, and 4 cards of unit 31, give 1:2:7|1:5:10|2:31:4. An
// empty bundle gives an empty text.
std::string RewardManager::GetRewardString(const RewardDicts& granted) {
    std::string text;
    AppendRewards(text, 1, granted.normal);
    AppendRewards(text, 2, granted.unit);
    AppendRewards(text, 3, granted.commander);
    return text;
}

// Shows

void RewardManager::FlyRewardItem(const RewardDicts& rewards, SceneObject* from) {
    for (RewardItemBase reward : rewards.Entries()) {
        const bool isCard =
            reward.ResourceType == ResourceType::Unit_Card || reward.ResourceType == ResourceType::Commander_Card;
        // Only the loop's copy is cut, so the grant isn't touched. For currencies the amount is
        // the number of icons; cards keep theirs because it is written on the one card that flies.
        if (!isCard) reward.Amount = std::min(reward.Amount, MostIconsOfCell);
        Fly(reward, from);
    }
}

void RewardManager::ShowReward(const RewardDicts& rewards) { EventDispatcher::DispatchEvent(RewardShowEvent{rewards}); }

void RewardManager::ShowBoxReward(int boxId, const RewardDicts& rewards) {
    EventDispatcher::DispatchEvent(BoxRewardShowEvent{boxId, rewards});
}

void RewardManager::AddRewardOnlyVisual(const IRewardInfo& reward, SceneObject* spawnPos) {
    const ResourceType currency = ShopManager::GetResourceType(reward.type);
    // Entries whose type stands for no currency have no flight here.
    if (currency == ResourceType::None || reward.amount <= 0) return;
    const int worthOfIcon = reward.type == ShopResourceType::Gems ? GemsForIcon : GoldForIcon;
    // 150 gems fly as 15 icons, 25 gems give 2 and are raised to 3, and 1000 gold gives 50 and is
    // cut to 20. Currencies other than gems and gold fly one icon for each piece, without a limit.
    const int icons = IsMoney(reward.type)
                          ? std::clamp(reward.amount / worthOfIcon, FewestIconsOfEntry, MostIconsOfEntry)
                          : reward.amount;
    Fly({currency, -1, icons}, spawnPos);
}

void RewardManager::FlyGemVisual(ShopResourceType kind, int amount, SceneObject* spawnPos) {
    // Without a position nothing flies, whereas AddRewardOnlyVisual would still send the event.
    if (spawnPos) AddRewardOnlyVisual({kind, amount}, spawnPos);
}

// Rewards of products

bool RewardManager::Grants(const ShopRewardInfo& reward) {
    const IRewardInfo entry = IRewardInfo::Of(reward);
    if (entry.IsRarityChance() || entry.IsBoosterPack()) return false;  // a product can't say which chances or pack
    return Grants(entry);
}

void RewardManager::AddReward(const ShopRewardInfo& reward, SceneObject* spawnPos, int spawnAmount,
                              PlacementType placement, float delay) {
    // Past this check a unit card has its unit and a commander card its commander, which the
    // flights below dereference.
    if (!Grants(reward)) return;
    const IRewardInfo entry = IRewardInfo::Of(reward);
    AddRewardNoVisual(entry, placement);
    // Cards fly with their real amount and the delay. Currencies fly at once, as spawnAmount icons
    // whatever the amount granted. Chests get no flight, since OpenChestBox raises a show of its
    // own.
    if (entry.IsUniCard()) Fly({ResourceType::Unit_Card, entry.unitData->ConfigId, entry.amount}, spawnPos, delay);
    else if (entry.IsCommanderCard())
        Fly({ResourceType::Commander_Card, entry.commanderData->CommanderConfigId, entry.amount}, spawnPos, delay);
    else if (!IsChest(entry.type)) Fly({ShopManager::GetResourceType(entry.type), -1, spawnAmount}, spawnPos);
}

ShopRewardInfo RewardManager::GetRewardInfo(const DailyOfferShopInfo& offer) {
    if (offer.rewardType == ShopResourceType::UnitCard)
        return ShopRewardInfo(
            UnitRewardData{UnitDataManager::Instance()->GetUnitDataByUnknown(offer.id), offer.amount});
    ShopRewardInfo reward;
    reward.resourceType = offer.rewardType;
    reward.amount = offer.amount;
    // Without this configuration the icon stays unset; any type but Coin gets the gem icon.
    if (const DailyOfferShopData* icons = ShopConfigData::Instance().dailyOfferShopData)
        reward.icon = offer.rewardType == ShopResourceType::Coin ? icons->coinIcon : icons->gemIcon;
    return reward;
}

// Entries of packs

bool RewardManager::Grants(const IRewardInfo& reward) {
    // The references are checked here because AddRewardNoVisual and AddReward use them without
    // looking again. A new type that needs one must be added here as well.
    switch (reward.type) {
    case ShopResourceType::UnitCard: return reward.unitData && reward.amount > 0;
    case ShopResourceType::CommanderCard: return reward.commanderData && reward.amount > 0;
    // Chances carry their number of cards in chanceData; the entry's own amount doesn't count.
    case ShopResourceType::UnitCardRarityChance: return reward.chanceData.totalAmount > 0;
    // The pack's rewardData is needed too, as OpenBoosterPack reads the contents from it.
    case ShopResourceType::BoosterPack: return reward.boosterPackData && reward.boosterPackData->rewardData;
    default:
        return reward.amount > 0 &&
               (IsChest(reward.type) || ShopManager::GetResourceType(reward.type) != ResourceType::None);
    }
}

static void OpenBoosterPack(const BoosterPackData& pack, Transaction::PlacementType placement) {
    // Fetched once, so that the grant and the event work from the same list; listeners run after
    // the grant.
    const std::vector<IRewardInfo> contents = pack.rewardData->GetRewardInfos();
    RewardManager::AddOfferPackRewards(contents, placement);
    RewardManager::OnBoosterPackShowEvent.Raise(pack, contents);
}

void RewardManager::AddRewardNoVisual(const IRewardInfo& reward, PlacementType placement) {
    if (!Grants(reward)) return;
    // For a chest the amount is the number of cards to draw. Packs and chances lead back here
    // through AddOfferPackRewards: drawn entries are plain unit cards, so that ends at once, but a
    // pack must not contain itself, directly or through another, or it would open without end.
    if (IsChest(reward.type)) OpenChestBox(reward.type, reward.amount);
    else if (reward.IsUniCard()) UnitDataManager::Instance()->AddUnitCard(*reward.unitData, reward.amount);
    else if (reward.IsCommanderCard())
        CommanderDataManager::Instance()->ChangeCommanderCard(reward.commanderData->CommanderConfigId, reward.amount);
    else if (reward.IsBoosterPack()) OpenBoosterPack(*reward.boosterPackData, placement);
    else if (reward.IsRarityChance()) AddOfferPackRewards(reward.Drawn(), placement);
    else ResourceManager::AddResource(ShopManager::GetResourceType(reward.type), reward.amount, placement);
}

void RewardManager::AddReward(const IRewardInfo& reward, SceneObject* spawnPos, PlacementType placement) {
    AddRewardNoVisual(reward, placement);
    AddRewardOnlyVisual(reward, spawnPos);
}

void RewardManager::AddOfferPackRewards(const std::vector<IRewardInfo>& infos, PlacementType placement) {
    for (const IRewardInfo& reward : infos) AddRewardNoVisual(reward, placement);
}

BoosterPackData* RewardManager::GetBoosterPack(BoosterPackType type) {
    for (BoosterPackData* pack : Instance()->boosterPacks)
        if (pack->type == type) return pack;
    return nullptr;
}

// Chests

ChestBoxData* RewardManager::GetChestBoxData(ShopResourceType type) {
    for (ChestBoxData* chest : Instance()->chestBoxes)
        if (chest->type == type) return chest;
    return nullptr;
}

void RewardManager::OpenChestBox(ShopResourceType type, int amount, float delay) {
    const Ref<ChestBoxData> chest = GetChestBoxData(type);
    if (!chest) return Log::Error("there is no chest of the type ", ToNode(type).text);
    // Only a chest with SGradeSupplies calls CountOpening, whose rarities go into the draw; the
    // others pass an empty list.
    const auto sureRarities = chest->SGradeSupplies() ? chest->CountOpening(amount) : std::vector<RarityType>{};
    // This adds the cards to the roster as well, so the delay below holds back only the show.
    const std::vector<ShopRewardInfo> cards = GetChestBoxRewards(*chest, amount, chest->count, sureRarities);
    // A draw without cards raises no event.
    if (cards.empty()) return;
    const auto show = [chest, cards] { OnChestBoxRewardShowEvent.Raise(*chest, cards); };
    // Without a delay the event is raised before this call returns; otherwise the lambda's own
    // copy of the cards waits for it.
    if (delay <= 0) show();
    else Instance()->AfterReal(delay, show);
}

std::vector<ShopRewardInfo> RewardManager::GetChestBoxRewards(const ChestBoxData& chest, int cardAmount,
                                                              int cardTypeCount,
                                                              const std::vector<RarityType>& sureRarities) {
    const std::vector<UnitRewardData> drawn = chest.Draw(cardAmount, cardTypeCount, sureRarities);
    // The list that is granted is also the one returned, so callers may show it but must not grant
    // it again.
    UnitDataManager::Instance()->AddUnitCard(drawn);
    return {drawn.begin(), drawn.end()};
}
