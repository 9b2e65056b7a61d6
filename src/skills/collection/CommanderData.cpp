#include "skills/collection/CommanderData.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "rewards/ExperienceOrbManager.h"
#include "skills/collection/CommanderAbilityEntity.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/Texts.h"

void CommanderData::Describe(Description& commander) {
    using Data = CommanderData;
    commander
        .Fields<&Data::CommanderConfigId, &Data::NewIcon, &Data::ItemIcon, &Data::NewToken, &Data::ItemFrame,
                &Data::ItemBg, &Data::SpineInfo, &Data::Name, &Data::DescriptionTranslationKey, &Data::AbilityNameKey,
                &Data::RequiredKillCount, &Data::PurchaseResourceType, &Data::PurchaseCost, &Data::UpgradeResourceType,
                &Data::BaseUpgradeCost, &Data::UpgradeIncreaseAmount, &Data::BaseUpgradeShardCost,
                &Data::PerUpgradeShardIncrease, &Data::AbilityEntity, &Data::StatList>();
}

std::string CommanderData::DisplayName() const {
    switch (CommanderConfigId) {
    case 1: return Translated("Shop.ProductName.New.Mechanic");
    case 2: return Translated("Shop.ProductName.New.Cyborg");
    case 3: return Translated("Shop.ProductName.New.Monk");
    default: return {};
    }
}

std::string CommanderData::GetDescription() const { return Translated(DescriptionTranslationKey); }

const CommanderConfig* CommanderData::Row() const {
    const auto* table = ConfigManager::GetConfig<CommanderConfigTable>();
    return table ? table->GetRowData(CommanderConfigId) : nullptr;
}

int CommanderData::GetUnlockChapter() const {
    const CommanderConfig* row = Row();
    return row ? row->UnlockChapter : 0;
}

std::string CommanderData::GetCommanderUnlockConditionText() const {
    const CommanderConfig* row = Row();
    if (!row) return {};
    if (ExperienceOrbManager::Instance().CheckExperienceOrbOpen())
        return Translated("Commander.UnlockByLevel", {row->UnlockLevel});
    return Translated("Commander.UnlockByChapter", {row->UnlockChapter});
}

int CommanderData::GetCurrentLevel() const { return CommanderDataManager::GetCommanderLevel(CommanderConfigId); }

CommanderAbilityEntity* CommanderData::Ability() const {
    return AbilityEntity ? AbilityEntity->Sample().Get<CommanderAbilityEntity>() : nullptr;
}

std::vector<const CommanderAbilityInfoBase*> CommanderData::GetAbilityInfoList() const {
    if (const CommanderAbilityEntity* ability = Ability()) return ability->Infos();
    return {};
}

int CommanderData::GetNextAbilityUnlockIndex() const {
    const int level = GetCurrentLevel();
    const auto infos = GetAbilityInfoList();
    const auto next = std::ranges::find_if(infos, [&](const auto* info) { return info->UnlockLevel > level; });
    return next == infos.end() ? -1 : static_cast<int>(next - infos.begin());
}

std::optional<CommanderUpgradeCost> CommanderData::NextUpgradeCost() const {
    const int step = GetNextAbilityUnlockIndex();
    const CommanderConfig* row = Row();
    if (step < 0 || !row) return {};
    const auto ofStep = [&](const std::vector<int>& costs) {
        return costs.empty() ? 0 : costs[std::min(static_cast<size_t>(step), costs.size() - 1)];
    };
    return CommanderUpgradeCost{.Cards = ofStep(row->NeedPieces), .Price = ofStep(row->NeedGold)};
}

void CommanderData::UpdateStat() {
    ResetStat();
    if (CommanderAbilityEntity* ability = Ability()) ability->SetupStat(StatList);
}

void CommanderData::ResetStat() {
    for (CommanderAbilityInfoStat& stat : StatList) stat.Value = 0;
}
