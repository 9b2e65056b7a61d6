#include "battle/GameManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "core/DeveloperCommand.h"
#include "core/Singletons.h"
#include "lobby/ui/ToastNotification.h"
#include "skills/RunValues.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"

namespace {
struct SkillCommands : Singleton<SkillCommands> {
    bool isGodModeActive = false;
};
int chosenRow = 0, chosenQuality = 1;  // of the table, and of SkillQualityEnum

void Tell(std::string message, float seconds = 0.8f) {
    if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(std::move(message), seconds);
}

void GodMode() {
    bool& isActive = SkillCommands::Instance().isGodModeActive;
    isActive = !isActive;
    if (SkillChoiceManager::Instance()) {
        RunValues::Current().DamageMultiplier.SetValue(isActive ? 1000 : 1);
        RunValues::Current().MissChancePercent = isActive ? 100 : 0;
    }
    Tell(isActive ? "God Mode Active" : "God Mode Deactivated", 1);
}

void ShowSkillChose() {
    if (!GameManager::Instance()) return;
    SkillChoiceManager::Instance()->ShowSkillChoiceUI(false);
    DeveloperCommand::OnWantsViewEvent.Raise();
}

void SafeActivateSkill(int uniqueId) {
    if (SkillChoiceManager* skills = SkillChoiceManager::Instance()) skills->ActivateSkill(uniqueId);
}

// A quality that the row lacks gives way to its lowest one.
AilableSkill BuildGMSkill(const SkillDataConfig& row, SkillQualityEnum quality) {
    using enum SkillQualityEnum;
    AilableSkill skill = AilableSkill::Of(row, quality);
    if (row.HeroId < 0) skill.AddValue = 1;
    for (const SkillQualityEnum other : {Common, Rare, Epic, Legendary})
        if (skill.AddValue == 0 && AilableSkill::Of(row, other).AddValue != 0) skill = AilableSkill::Of(row, other);
    skill.Weight = row.BaseWeight;
    return skill;
}

void GMChooseSkillBySkillDataConfigId() {
    SkillChoiceManager* skills = SkillChoiceManager::Instance();
    if (!skills) return;
    const auto* table = ConfigManager::GetConfig<SkillDataConfigTable>();
    if (!table) return Tell("SkillDataConfigTable not found");
    const SkillDataConfig* row = table->FindRow(chosenRow);
    if (!row) return Tell(Text("SkillDataConfigId ", chosenRow, " not found"));
    const AilableSkill option = BuildGMSkill(*row, static_cast<SkillQualityEnum>(std::clamp(chosenQuality, 0, 4)));
    if (SkillChoiceManager::IsWeighted()) {
        skills->ChoseSkill(&option);
    } else {
        const SkillDataBase* skill = skills->GetSkillDataById(row->SkillId);
        if (!skill) return Tell(Text("SkillId ", row->SkillId, " not found"));
        if (auto* record = SelectedSkillsManager::Instance()) record->StoreCurrentWaveSelectedSkillCount(*skill);
        skills->ActivateSkill(skill->UniqueKey);
    }
    Tell(Text("GM skill ", row->Id, " addValue ", option.AddValue, " quality ", ToNode(option.Quality).text));
    DeveloperCommand::OnWantsViewEvent.Raise();
}
}

void RegisterSkillCommands() {
    DeveloperCommand::Register({
        {"", "GodMode", GodMode, 'g'},
        {"Battle", "ShowSkillChose", ShowSkillChose, 's'},
        {"Skill", "Skill Range", [] { SafeActivateSkill(-2012146508); }},
        {"Skill", "Skill Duration", [] { SafeActivateSkill(1941996466); }},
        {"Skill", "Exp Up", [] { SafeActivateSkill(-989021945); }},
        {"Skill", "Fill Number Reduce", [] { SafeActivateSkill(1196155883); }},
        {"Skill", "Double Departuret", [] { SafeActivateSkill(668881708); }},
        {.group = "Skill",
         .label = "Choose Skill By SkillDataConfigId",
         .run = GMChooseSkillBySkillDataConfigId,
         .numbers = {{"SkillDataConfigId", &chosenRow}, {"Quality", &chosenQuality}}},
    });
}
