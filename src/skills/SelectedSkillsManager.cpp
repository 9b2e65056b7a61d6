#include "skills/SelectedSkillsManager.h"
#include "battle/GameManager.h"
#include "battle/board/DPSManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "skills/cards/TemporarySkills.h"
#include "store/SaveStore.h"

constexpr const char *PlainSkillsKey = "PlayerSelectedSkillInfoKey",
                     *WeightedSkillsKey = "playerSelectedSkillInfoNewKey", *BallSpeedKey = "RunBallExtraSpeed",
                     *GuaranteesKey = "RunGuarantees";
constexpr int MostPicksOfOneSkill = 999;  // far beyond any run; each one is played again

void SelectedPersistentSkillInfos::Describe(Description& info) {
    info.Fields<&SelectedPersistentSkillInfos::skillId, &SelectedPersistentSkillInfos::count>();
}

void SelectedSkillsManager::OnStart() {
    GameManager::OnGameEndEvent.Add<&SelectedSkillsManager::Forget>(this);
    UiResumeUnfinishedGame::ResumeChoiceMade.Add<&SelectedSkillsManager::OnResumeChoice>(this);
    Load();
}

// The last kill of a wave may bring cards, which are then chosen when the wave is over.
static void SaveIfBetweenWaves() { GameManager::Instance()->GameplayBattleProgressSaver->ReadyForSavingProgress(); }

void SelectedSkillsManager::StoreCurrentWaveSelectedSkillCount(const SkillDataBase& skill) {
    if (skill.SkillApplyType == SkillApplyType::Persistent)
        _currentWaveSkillToSelectionCount.push_back(skill.UniqueKey);
    SaveIfBetweenWaves();
}

void SelectedSkillsManager::StoreCurrentWaveSelectedSkillCount(const AilableSkill& option) {
    const SkillDataBase* skill = SkillChoiceManager::Instance()->GetSkillDataById(option.SkillId);
    if (skill && skill->SkillApplyType == SkillApplyType::Persistent)
        _currentWaveSkillToSelectionCountNew.push_back(option);
    SaveIfBetweenWaves();
}

void SelectedSkillsManager::StoreSelectedSkillCount() {
    for (const AilableSkill& option : std::exchange(_currentWaveSkillToSelectionCountNew, {}))
        _selectedSkillInfosNew.Add(option);
    for (const int uniqueId : std::exchange(_currentWaveSkillToSelectionCount, {})) AddPicks(uniqueId, 1);
    Save();
}

void SelectedSkillsManager::AddPicks(int uniqueId, int count) {
    auto known = std::ranges::find(_selectedSkillInfos, uniqueId, &SelectedPersistentSkillInfos::skillId);
    if (known == _selectedSkillInfos.end()) known = _selectedSkillInfos.insert(known, {.skillId = uniqueId});
    known->count += std::clamp(count, 0, MostPicksOfOneSkill - known->count);
}

void SelectedSkillsManager::OnResumeChoice(bool isResumed) {
    _isResumeGame = isResumed;
    if (!isResumed) Forget();
}

void SelectedSkillsManager::InIt() {
    if (!std::exchange(_isResumeGame, false)) return;
    _currentWaveSkillToSelectionCount.clear();
    _currentWaveSkillToSelectionCountNew.clear();
    ActivatePreviousSelectedSkills();
    DPSManager::Instance()->OnGridUpdate();  // it has measured the board without them
}

static std::vector<const GuaranteeSkill*> Guarantees() {
    std::vector<const GuaranteeSkill*> guarantees;
    for (const SkillDataBase& skill : Living(SkillChoiceManager::Instance()->SkillConfig->SkillDataList))
        if (const auto* guarantee = dynamic_cast<const GuaranteeSkill*>(&skill)) guarantees.push_back(guarantee);
    return guarantees;
}

void SelectedSkillsManager::ActivatePreviousSelectedSkills() {
    for (const SkillSelectionInfo& record : _selectedSkillInfosNew.All()) Resume(record);
    for (const auto& [uniqueId, count] : _selectedSkillInfos)
        for (int pick = 0; pick < count; ++pick) SkillChoiceManager::Instance()->ResumeSkill(uniqueId);
    // Some cards have drawn how much they add, and some add more when they come in a row.
    if (SaveStore::Exists(BallSpeedKey)) RunValues::Current().BallExtraSpeed = SaveStore::Load<float>(BallSpeedKey);
    const auto chances = SaveStore::Load<Dictionary<int, float>>(GuaranteesKey);
    for (const GuaranteeSkill* guarantee : Guarantees())
        if (const float* chance = chances.Find(guarantee->SkillId)) guarantee->SetLastingValue(*chance);
}

void SelectedSkillsManager::Resume(const SkillSelectionInfo& record) {
    SkillSystemManager::Instance().RecordSkillSelected(record);
    SkillDataBase* skill = SkillChoiceManager::Instance()->GetSkillDataById(record.SkillId);
    if (!skill) return;
    if (!IsGeneralSkill(record.HeroId)) return skill->OnActivate(record.HeroId, static_cast<float>(record.Value()));
    for (int pick = std::min(record.SelectedCount, MostPicksOfOneSkill); pick > 0; --pick) skill->OnResume();
}

void SelectedSkillsManager::Load() {
    for (const auto& [uniqueId, count] : SaveStore::Load<std::vector<SelectedPersistentSkillInfos>>(PlainSkillsKey))
        AddPicks(uniqueId, count);
    for (const SkillSelectionInfo& record : SaveStore::Load<std::vector<SkillSelectionInfo>>(WeightedSkillsKey))
        _selectedSkillInfosNew.Add(record);
}

void SelectedSkillsManager::Save() const {
    if (SkillChoiceManager::IsWeighted()) SaveStore::Save(WeightedSkillsKey, _selectedSkillInfosNew.All());
    else SaveStore::Save(PlainSkillsKey, _selectedSkillInfos);
    SaveStore::Save(BallSpeedKey, RunValues::Current().BallExtraSpeed);
    Dictionary<int, float> chances;
    for (const GuaranteeSkill* guarantee : Guarantees()) chances[guarantee->SkillId] = guarantee->LastingValue();
    SaveStore::Save(GuaranteesKey, chances);
}

void SelectedSkillsManager::Forget() {
    _currentWaveSkillToSelectionCount.clear();
    _currentWaveSkillToSelectionCountNew.clear();
    _selectedSkillInfos.clear();
    _selectedSkillInfosNew = {};
    SaveStore::Delete(PlainSkillsKey);
    SaveStore::Delete(WeightedSkillsKey);
    SaveStore::Delete(BallSpeedKey);
    SaveStore::Delete(GuaranteesKey);
}
