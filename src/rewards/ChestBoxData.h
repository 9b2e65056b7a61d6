#pragma once
#include "assets/Content.h"
#include "config/RarityChanceData.h"
#include "config/ShopResourceType.h"
#include "roster/UnitRewardData.h"
#include "toolkit/Save.h"

// A chest of the shop: the cards it deals, how it looks, and the countdowns that its button shows. Chests whose
// countdowns have the same key share them.
class ChestBoxData : public Asset {
public:
    static void Describe(Description& chest);

    bool IsSpecialReward() const { return specialRewardCount.Value() <= 0; }
    bool IsSGradeSupplies() const { return sGradeSuppliesCount.Value() <= 0; }
    bool SGradeSupplies() const { return type == ShopResourceType::SGradeSuppliesChestBox; }
    int TotalItemCount() const { return count; }
    void SetupSpecialReward();             // countdowns that have run out begin again, less what they overshot
    void UpdateSpecialReward(int amount);  // counts down
    // Counts the cards of an opening, and answers a rarity for each countdown that they have brought to its end.
    std::vector<RarityType> CountOpening(int amount);

    RarityChanceData Pool() const;  // that it draws from, artifacts included
    int ExtraCards() const;         // that an artifact adds to each opening
    // Chests hold cards only of units that the player has.
    static bool CanHold(RarityType rarity);
    std::vector<RarityType> RaritiesToName() const;  // of its headline those that he can get, else whatever he can
    // Of each sure rarity that it can hold there is at least one card.
    std::vector<UnitRewardData> Draw(int cards, int units, const std::vector<RarityType>& sureRarities) const;

    ShopResourceType type = ShopResourceType::None;
    std::string chestBoxName;
    Ref<class TemplateFile> modelTemplate;  // its root has a ChestBox
    int count = 0;                          // units that share the cards of one opening, at most
    bool openAnimation = true;
    std::vector<RarityType> rarityTypesForName;  // named in its description
    RarityChanceData rarityChanceData;

    int specialRewardCountLimit = 10;  // cards
    Save<int> specialRewardCount{"shop_special_reward_count", 10};
    RarityType specialCardType = RarityType::Rare;
    int sGradeSuppliesCountLimit = 50;
    Save<int> sGradeSuppliesCount{"shop_s_grade_supplies_count", 50};
    RarityType sGradeSuppliesCardType = RarityType::Epic;
};
