#include "skills/collection/CommanderAbilityInfo.h"
#include "skills/collection/ValueText.h"
#include "toolkit/Texts.h"

void CommanderAbilityInfoStat::Describe(Description& stat) {
    using Stat = CommanderAbilityInfoStat;
    stat.Fields<&Stat::Type, &Stat::Icon, &Stat::Prefix, &Stat::Suffix>();
}

std::string CommanderAbilityInfoStat::GetStatLocalizedString() const {
    switch (Type) {
    case CommanderAbilityInfoType::Count: return Translated("Hero.Count");
    case CommanderAbilityInfoType::Damage: return Translated("Hero.Damage");
    case CommanderAbilityInfoType::Duration: return Translated("Hero.Duration");
    case CommanderAbilityInfoType::Size: return Translated("Hero.Size");
    default: return ToNode(Type).text;
    }
}

std::string CommanderAbilityInfoStat::GetValueText() const {
    return Text(Prefix, " ", FormatNumber(Value, "0.##"), " ", Suffix);
}

void SetStat(CommanderStatList& stats, CommanderAbilityInfoType type, float value) {
    const auto stat = std::ranges::find(stats, type, &CommanderAbilityInfoStat::Type);
    if (stat != stats.end()) stat->Value = value;
}

float StatOr(const CommanderStatList& stats, CommanderAbilityInfoType type, float otherwise) {
    const auto stat = std::ranges::find(stats, type, &CommanderAbilityInfoStat::Type);
    return stat == stats.end() ? otherwise : stat->Value;
}

void CommanderAbilityInfoBase::Describe(Description& info) {
    info.Fields<&CommanderAbilityInfoBase::UnlockLevel, &CommanderAbilityInfoBase::TranslationKey>();
}

void CommanderAbilityInfoBase::GetStat(CommanderStatList& stat, int upgradeLevel,
                                       CommanderAbilityEntity& abilityEntity) {
    if (UnlockLevel <= upgradeLevel) Apply(stat, abilityEntity);
}

std::string CommanderAbilityInfoBase::GetDescription() const {
    return TranslatedWithValues(TranslationKey, GetDescriptionFormatValues());
}

void ReadValue(std::unique_ptr<CommanderAbilityInfoBase>& info, const Node& node, Reading& reading) {
    const Description* kind = node.items.size() == 1 ? Content::FindType(node.items[0].name) : nullptr;
    std::unique_ptr<Tracked> made = kind && kind->make ? kind->make() : nullptr;
    if (!dynamic_cast<CommanderAbilityInfoBase*>(made.get()))
        return Mistake(node, "one kind of upgrade is wanted here");
    kind->Read(made.get(), node.items[0], reading);
    info.reset(static_cast<CommanderAbilityInfoBase*>(made.release()));
}
