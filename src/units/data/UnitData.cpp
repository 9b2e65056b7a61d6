#include "units/data/UnitData.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "skills/abilities/BaseAbilityEntity.h"
#include "toolkit/Texts.h"
#include "units/UnitBase.h"

void UnitSkillInfo::Describe(Description& info) {
    info.Fields<&UnitSkillInfo::UnlockLevel, &UnitSkillInfo::SkillConfigId>();
}

void UnitData::Describe(::Description& data) {
    data.Fields<&UnitData::ConfigId, &UnitData::rarityType, &UnitData::UniqueKey, &UnitData::UnitPrefab,
                &UnitData::Title, &UnitData::NameLocalizationKey, &UnitData::DescriptionLocalizationKey,
                &UnitData::Icon, &UnitData::AbilityEntities, &UnitData::SkillList, &UnitData::statInfos,
                &UnitData::unitUpgradeInfos>();
}

const HeroConfig& UnitData::ConfigInfo() const {
    static const HeroConfig missing;
    const auto* heroes = ConfigManager::GetConfig<HeroConfigTable>();
    const HeroConfig* hero = heroes ? heroes->GetRowData(ConfigId) : nullptr;
    return hero ? *hero : missing;
}

int UnitData::FillCount() const { return ConfigInfo().FillCount; }
int UnitData::Price() const { return ConfigInfo().Price; }
UnitCategory UnitData::UnitCategory() const { return static_cast<::UnitCategory>(ConfigInfo().UnitCategory); }
TargetType UnitData::TargetType() const { return static_cast<::TargetType>(ConfigInfo().TargetType); }
AttackPattern UnitData::AttackPattern() const { return static_cast<::AttackPattern>(ConfigInfo().AttackPattern); }
bool UnitData::CanBeRecycled() const { return ConfigInfo().CanBeRecycled; }
int UnitData::UnlockChapterIndex() const { return ConfigInfo().UnlockChapterIndex; }
int UnitData::StartingLevel() const { return ConfigInfo().StartingLevel; }

int UnitData::AbilityUnlockLevel(size_t index) const {
    const std::vector<int>& levels = ConfigInfo().Skills;
    return index < levels.size() ? levels[index] : AbilityEntities[index]->UnlockLevel;
}
int UnitData::UnlockedAbilityCount(int level) const {
    int count = 0;
    for (size_t i = 0; i < AbilityEntities.size(); ++i) count += AbilityEntities[i] && level >= AbilityUnlockLevel(i);
    return count;
}

std::string UnitData::DisplayName() const { return Translated(NameLocalizationKey); }
std::string UnitData::Description() const { return Translated(DescriptionLocalizationKey); }

static std::string TranslationOf(std::string_view family, std::initializer_list<std::string_view> names, int index) {
    if (index < 0 || index >= static_cast<int>(names.size())) return {};
    return Translated(Text(family, names.begin()[index]));
}
std::string UnitData::GetCategoryString() const {
    return TranslationOf("Lobby.UnitCategory.", {"Damage", "Debuff", "Strength", "Support"}, ConfigInfo().UnitCategory);
}
std::string UnitData::GetTargetString() const {
    return TranslationOf("Lobby.TargetType.", {"None", "First", "Nearest", "Random", "Farthest", "MaxHP"},
                         ConfigInfo().TargetType);
}

const UnitStatInfo* UnitData::GetStat(StatType type) const {
    for (const UnitStatInfo& info : statInfos)
        if (info.statData && info.statData->statType == type) return &info;
    return nullptr;
}
