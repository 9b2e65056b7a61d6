#pragma once
#include "rewards/RewardDicts.h"
#include "toolkit/Singletons.h"
#include "toolkit/studio/Transaction.h"

class BoosterPackData;
class ChestBoxData;
struct BoxConfig;
struct DailyOfferShopInfo;
struct IRewardInfo;
struct ShopInfo;
struct ShopRewardInfo;
enum class BoosterPackType;
enum class RarityType;
enum class ShopResourceType;

// Grants whatever a player earns, in all three forms that rewards have: cells of tables, rewards of shop products, and
// entries of packs. Everything is granted before it is shown, and the shows are only asked for, by events: where nobody
// listens, nothing is lost.
class RewardManager : public SingletonNonpersistent<RewardManager> {
public:
    using PlacementType = Transaction::PlacementType;
    static void Describe(Description& manager);

    // Cells of tables are summed up first. Each call draws the cards of a box anew.
    static void CollectRewardInfo(const RewardItemBase& item, RewardDicts& rewards);
    static RewardDicts GetRewardDicts(const RewardItemBase& item);
    static RewardDicts GetRewardDicts(const std::vector<RewardItemBase>& items);
    static RewardDicts GetRewardBoxDicts(const BoxConfig& box);  // also opens the boxes in it, but not theirs
    static void DistributeReward(const RewardDicts& rewards, PlacementType placement);  // shows nothing
    // Answers what was granted. It flies from that place; without one it comes in a popup.
    static RewardDicts DistributeReward(const RewardItemBase& item, PlacementType placement,
                                        SceneObject* from = nullptr);
    static std::string GetRewardString(const RewardDicts& granted);  // for analytics: "1:1:100|2:1003:5"

    // Shows of what was granted.
    static void FlyRewardItem(const RewardDicts& rewards, SceneObject* from);
    static void ShowReward(const RewardDicts& rewards);
    static void ShowBoxReward(int boxId, const RewardDicts& rewards);
    static void AddRewardOnlyVisual(const IRewardInfo& reward, SceneObject* spawnPos);  // the icons of a currency
    static void FlyGemVisual(ShopResourceType kind, int amount, SceneObject* spawnPos);

    // Rewards of products. Cards fly after the delay, currencies at once, as so many icons.
    static void AddReward(const ShopRewardInfo& reward, SceneObject* spawnPos, int spawnAmount, PlacementType placement,
                          float delay = 0);
    static bool Grants(const ShopRewardInfo& reward);  // anything at all
    static ShopRewardInfo GetRewardInfo(const DailyOfferShopInfo& offer);

    // Entries of packs. Chests and booster packs among them are opened before the player's eyes.
    static void AddReward(const IRewardInfo& reward, SceneObject* spawnPos, PlacementType placement);
    static void AddRewardNoVisual(const IRewardInfo& reward, PlacementType placement);
    static void AddOfferPackRewards(const std::vector<IRewardInfo>& infos, PlacementType placement);
    static bool Grants(const IRewardInfo& reward);

    // Chests. The amount is their number of cards.
    static ChestBoxData* GetChestBoxData(ShopResourceType type);
    static void OpenChestBox(ShopResourceType type, int amount, float delay = 0);
    // Draws and grants. Of each sure rarity that the player has a unit of there is at least one card.
    static std::vector<ShopRewardInfo> GetChestBoxRewards(const ChestBoxData& chest, int cardAmount, int cardTypeCount,
                                                          const std::vector<RarityType>& sureRarities = {});
    static BoosterPackData* GetBoosterPack(BoosterPackType type);

    static inline Event<ChestBoxData&, const std::vector<ShopRewardInfo>&> OnChestBoxRewardShowEvent;
    static inline Event<const BoosterPackData&, const std::vector<IRewardInfo>&> OnBoosterPackShowEvent;

    std::vector<Ref<ChestBoxData>> chestBoxes;
    std::vector<Ref<BoosterPackData>> boosterPacks;
};
