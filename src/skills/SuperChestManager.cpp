#include "skills/SuperChestManager.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "battle/WaveManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/UnitTables.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "toolkit/WeightedDraw.h"

constexpr int DropsSuperChest = 1;  // among an enemy's extra behaviours

void SuperChestManager::Reset() {
    _superChestConfigId = _waveInfoIndex = -1;
    _skillList.clear();
    _availableSkillForThisRun.clear();
}

void SuperChestManager::CheckSpawnSuperChest(int enemyConfigId) {
    if (!_isDropping || !GameManager::IsInState(GameState::Gameplay)) return;
    const EnemyConfig* enemy = ConfigManager::GetConfig<EnemyConfigTable>()->GetRowData(enemyConfigId);
    if (!enemy || !std::ranges::count(enemy->ExtraBehavior, DropsSuperChest)) return;
    const SuperChestSpawnConfig* spawn = GetSuperChestSpawnConfig();
    const int chestId = spawn ? GetChestConfigId(*spawn) : -1;
    if (chestId == -1) return;
    if (const auto* chest = ConfigManager::GetConfig<SuperChestConfigTable>()->GetRowData(chestId)) Drop(*chest);
}

void SuperChestManager::Drop(const SuperChestConfig& chest) {
    _superChestConfigId = chest.Id;
    _waveInfoIndex = WaveManager::Instance()->CurrentWaveIndex;
    SkillChoiceManager::Instance()->WaitingChests.push_back(chest.Id);
    PopupInGameManager::Instance()->AddPopupAction({this, [this, chest] {
                                                        auto& waiting = SkillChoiceManager::Instance()->WaitingChests;
                                                        waiting.erase(waiting.begin());
                                                        OpenChest(chest);
                                                        SpawnSuperChestEvent.Raise(chest.Id);
                                                    }});
}

const SuperChestSpawnConfig* SuperChestManager::GetSuperChestSpawnConfig() {
    const auto* table = ConfigManager::GetConfig<SuperChestSpawnConfigTable>();
    if (!table || table->Rows().empty()) return nullptr;
    const SuperChestSpawnConfig* nearest = nullptr;
    for (const SuperChestSpawnConfig& row : table->Rows())
        if (row.ChapterIndex > CurrentChapterIndex() && (!nearest || row.ChapterIndex < nearest->ChapterIndex))
            nearest = &row;
    return nearest ? nearest : &table->Rows().back();
}

int SuperChestManager::GetChestConfigId(const SuperChestSpawnConfig& spawn) {
    const auto* drawn = WeightedDraw(spawn.ChestWeight, [&](const auto& chest) {
        const int* more = spawn.AddWeight.Find(chest.first);
        return chest.second + (more ? *more : 0);
    });
    return drawn ? drawn->first : -1;
}

void SuperChestManager::OpenChest(const SuperChestConfig& chest) {
    Log::Info("SuperChestManager: OpenChest");
    _skillList.clear();
    _availableSkillForThisRun.clear();
    SkillChoiceManager& skills = *SkillChoiceManager::Instance();
    const int count = std::max(chest.SkillCount, 1);

    if (SkillChoiceManager::IsWeighted()) {
        _availableSkillForThisRun = SkillSystemManager::Instance().GetSkillOptions(count, false, true);
        for (const AilableSkill& option : _availableSkillForThisRun) {
            _skillList.push_back(option.SkillId);
            skills.ChoseSkill(&option);
        }
        if (_skillList.empty()) Log::Error("SuperChestManager: No bonus skills found from new skill system.");
        return;
    }
    for (const SkillDataBase* skill : skills.PlainPool().GetBonusSkillOptions(count))
        _skillList.push_back(skill->SkillId);
    Log::Info("SuperChestManager: Bonus old-system skill count = ", _skillList.size());
    if (_skillList.empty()) Log::Error("SuperChestManager: No valid old-system bonus skills found.");
    skills.ActivateSkillById(_skillList);
}
