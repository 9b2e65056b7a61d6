#include "skills/collection/CommanderAbilityEntity.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudStatsData.h"
#include "skills/collection/CommanderDataManager.h"
#include "units/data/UnitData.h"

void CommanderAbilityEntity::Describe(Description& ability) {
    ability.Required<&CommanderAbilityEntity::CommanderData>();
    ability.Fields<&CommanderAbilityEntity::CommanderAbilityInfoDataList>();
}

void CommanderAbilityEntity::SetupStat(CommanderStatList& statList) {
    const int level = CommanderDataManager::Instance() ? CommanderData->GetCurrentLevel() : 0;
    for (const auto& info : CommanderAbilityInfoDataList)
        if (info) info->GetStat(statList, level, *this);
}

std::vector<const CommanderAbilityInfoBase*> CommanderAbilityEntity::Infos() const {
    std::vector<const CommanderAbilityInfoBase*> infos;
    for (const auto& info : CommanderAbilityInfoDataList)
        if (info) infos.push_back(info.get());
    return infos;
}

void CommanderAbilityEntity::UseAbility(Callback<> onFinished) {
    CloudStatsData::AddStatIntGame(StatEnum::CommanderSkill, 1);
    OnUseAbilityEvent.Raise();
    Release({this, [this, release = ++_releaseCount, onFinished] { FinishAbility(release, onFinished); }});
}

// What an old release has left behind may go when the next one has begun.
void CommanderAbilityEntity::FinishAbility(int release, const Callback<>& onFinished) {
    if (release != _releaseCount) return;
    OnFinishedAbilityEvent.Raise();
    onFinished();
}

float CommanderAbilityEntity::ShareOfDeckDamage(float percent) {
    auto* roster = UnitDataManager::Instance();
    if (!roster) return 0;
    const std::vector<Ref<UnitData>> deck = roster->GetEquipedUnitDataList();
    float sum = 0;
    for (const UnitData& unit : Living(deck))
        if (const UnitStatInfo* strength = unit.GetStat(StatType::Strength))
            sum += strength->GetDamageValue(roster->GetUnitLevelNo(unit), unit.ConfigId);
    return deck.empty() ? 0 : sum / static_cast<float>(deck.size()) * percent / 100;
}
