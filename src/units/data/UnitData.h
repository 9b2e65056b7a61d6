#pragma once
#include "config/Mentions.h"
#include "config/RewardCells.h"
#include "roster/UnitStats.h"

enum class UnitCategory { Damage, Debuff, Special, Support };
enum class AttackPattern { SingleTarget, AreaOfEffect, ProjectilePath };
enum class TargetType;

// A skill card that a kind of tower may be offered, from some level on.
struct UnitSkillInfo {
    static void Describe(Description& info);
    int UnlockLevel = 0;
    RowOf<struct SkillConfig> SkillConfigId;
};

// One kind of tower: how it looks and is made, and its row of the hero table.
class UnitData : public Asset {
public:
    static void Describe(::Description& data);

    const struct HeroConfig& ConfigInfo() const;  // empty, and reported, when the table has no such row
    int FillCount() const;                        // ball passes until it fires
    int Price() const;
    ::UnitCategory UnitCategory() const;
    ::TargetType TargetType() const;
    ::AttackPattern AttackPattern() const;
    bool CanBeRecycled() const;
    int UnlockChapterIndex() const;
    int StartingLevel() const;
    bool IsSpecial() const { return UnitCategory() == ::UnitCategory::Special; }

    std::string DisplayName() const;
    std::string Description() const;
    std::string GetCategoryString() const;
    std::string GetTargetString() const;
    const UnitStatInfo* GetStat(StatType type) const;

    int AbilityUnlockLevel(size_t index) const;  // of that one of its AbilityEntities
    int UnlockedAbilityCount(int level) const;

    RowOf<struct HeroConfig> ConfigId;  // skills, statistics and the roster know the unit by it
    RarityType rarityType = RarityType::Common;
    Ref<::UniqueKey> UniqueKey;
    Template<class UnitBase> UnitPrefab;
    std::string Title;  // for analytics
    TextName NameLocalizationKey, DescriptionLocalizationKey;
    Ref<Sprite> Icon;
    std::vector<Template<class BaseAbilityEntity>> AbilityEntities;
    std::vector<UnitSkillInfo> SkillList;
    std::vector<UnitStatInfo> statInfos;
    std::vector<UnitUpgradeInfo> unitUpgradeInfos;
};
