#pragma once
#include "base/Mention.h"
#include "render/Sprite.h"

enum class CommanderAbilityInfoType { Count, Damage, Duration, Size, Radius };

// One value of a commander's ability, as his level and the player's deck make it.
struct CommanderAbilityInfoStat {
    static void Describe(Description& stat);
    std::string GetStatLocalizedString() const;
    std::string GetValueText() const;

    CommanderAbilityInfoType Type = CommanderAbilityInfoType::Count;
    Ref<Sprite> Icon;
    std::string Prefix, Suffix;
    float Value = 0;  // computed
};
using CommanderStatList = std::vector<CommanderAbilityInfoStat>;

void SetStat(CommanderStatList& stats, CommanderAbilityInfoType type, float value);  // nothing without such an entry
float StatOr(const CommanderStatList& stats, CommanderAbilityInfoType type, float otherwise);

// One step by which a commander's ability grows. An ability's template lists them by their kinds:
//     {"CA_LaserDamage": {"UnlockLevel": 2, "DamageIncrease": 20}}
class CommanderAbilityInfoBase : public Tracked {
public:
    static void Describe(Description& info);
    // Changes the stats, and an ability that is in a battle, once that level has unlocked it.
    void GetStat(CommanderStatList& stat, int upgradeLevel, class CommanderAbilityEntity& abilityEntity);
    std::string GetDescription() const;

    int UnlockLevel = 0;
    TextName TranslationKey;

private:
    virtual void Apply(CommanderStatList& stats, CommanderAbilityEntity& ability) = 0;
    virtual std::vector<float> GetDescriptionFormatValues() const { return {}; }
};

void ReadValue(std::unique_ptr<CommanderAbilityInfoBase>& info, const Node& node, Reading& reading);
