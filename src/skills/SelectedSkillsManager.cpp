#include "skills/SelectedSkillsManager.h"
#include "battle/GameManager.h"
#include "battle/board/DPSManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "store/SaveStore.h"

constexpr const char *PlainSkillsKey = "PlayerSelectedSkillInfoKey",
                     *WeightedSkillsKey = "playerSelectedSkillInfoNewKey", *BallSpeedKey = "RunBallExtraSpeed";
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
    SkillChoiceManager::Instance()->ResumeOffers();
}

void SelectedSkillsManager::ActivatePreviousSelectedSkills() {
    for (const SkillSelectionInfo& record : _selectedSkillInfosNew.All()) Resume(record);
    for (const auto& [uniqueId, count] : _selectedSkillInfos)
        for (int pick = 0; pick < count; ++pick) SkillChoiceManager::Instance()->ResumeSkill(uniqueId);
    // Some cards have drawn how much they add.
    if (SaveStore::Exists(BallSpeedKey)) RunValues::Current().BallExtraSpeed = SaveStore::Load<float>(BallSpeedKey);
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
}

void SelectedSkillsManager::Forget() {
    _currentWaveSkillToSelectionCount.clear();
    _currentWaveSkillToSelectionCountNew.clear();
    _selectedSkillInfos.clear();
    _selectedSkillInfosNew = {};
    SaveStore::Delete(PlainSkillsKey);
    SaveStore::Delete(WeightedSkillsKey);
    SaveStore::Delete(BallSpeedKey);
}
