#pragma once
#include "config/Mentions.h"
#include "config/RewardCells.h"
#include "skills/collection/CommanderAbilityInfo.h"

// What the next level of a commander costs.
struct CommanderUpgradeCost {
    int Cards = 0;
    int Price = 0;  // in his UpgradeResourceType
};

// One commander: how he looks, what he does in a battle, and what his levels cost.
class CommanderData : public Asset {
public:
    static void Describe(Description& commander);
    std::string DisplayName() const;  // translated
    std::string GetDescription() const;

    const struct CommanderConfig* Row() const;  // empty, and reported, when the table has none
    int GetUnlockChapter() const;
    std::string GetCommanderUnlockConditionText() const;

    int GetCurrentLevel() const;
    std::vector<const CommanderAbilityInfoBase*> GetAbilityInfoList() const;
    int GetNextAbilityUnlockIndex() const;  // -1 when he has them all
    bool IsMaxLevelReach() const { return GetNextAbilityUnlockIndex() < 0; }
    std::optional<CommanderUpgradeCost> NextUpgradeCost() const;  // none at the highest level
    // By the designer's straight lines; what players pay stands in the table.
    int GetAscendCost(int level) const { return BaseUpgradeCost + level * UpgradeIncreaseAmount; }
    int GetShardCost(int level) const { return BaseUpgradeShardCost + level * PerUpgradeShardIncrease; }

    void UpdateStat();  // for his level and the player's deck
    void ResetStat();

    RowOf<struct CommanderConfig> CommanderConfigId;
    Ref<Sprite> NewIcon;   // on his card and the battle's button
    Ref<Sprite> ItemIcon;  // on his panel
    Ref<Sprite> NewToken;  // of the cards that raise his level
    Ref<Sprite> ItemFrame, ItemBg;
    Ref<TemplateFile> SpineInfo;  // his figure, which has an Animator
    std::string Name;             // for analytics and preferences
    TextName DescriptionTranslationKey;
    TextName AbilityNameKey;    // the word on the battle's button
    int RequiredKillCount = 1;  // to charge his ability
    ResourceType PurchaseResourceType = ResourceType::None;
    int PurchaseCost = 0;
    ResourceType UpgradeResourceType = ResourceType::Coin_Gold;
    int BaseUpgradeCost = 0, UpgradeIncreaseAmount = 0;
    int BaseUpgradeShardCost = 0, PerUpgradeShardIncrease = 0;
    Ref<TemplateFile> AbilityEntity;  // its root has a CommanderAbilityEntity
    CommanderStatList StatList;

private:
    class CommanderAbilityEntity* Ability() const;  // the template's
};
