#include "skills/SkillTimerManager.h"
#include "battle/GameManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/SkillChoiceManager.h"
#include "ui/Widgets.h"

void SkillTimerManager::Describe(Description& timer) {
    timer.Required<&SkillTimerManager::_progressImage, &SkillTimerManager::_xpFullVFX>();
}

void SkillTimerManager::Initialize() {
    SkillChoiceManager& skills = *SkillChoiceManager::Instance();
    _hasChapterConfig = HasChapterConfig();
    _expList = _hasChapterConfig ? skills.SkillConfig->SkillExpConfig : skills.SkillConfig->SkillTimeList;
    _currentExpIndex = std::min(_currentExpIndex, std::max<size_t>(_expList.size(), 1) - 1);
    ShowProgress(0);
    GameManager::OnWaveStartEvent.Add<&SkillTimerManager::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&SkillTimerManager::OnWaveEnd>(this);
    EnemyManager::Instance()->OnEnemyDeathEvent.Add<&SkillTimerManager::OnEnemyDeath>(this);
    skills.OnCardChooseEvent.Add<&SkillTimerManager::OnCardChoose>(this);
}

void SkillTimerManager::OnFixedStep() {
    if (_hasChapterConfig || !_shouldIncraseTimer || _expList.empty()) return;
    _currentExp = std::min(_currentExp + Time::FixedStep(), CurrentMaxExp());
}

void SkillTimerManager::OnWaveEnd() {
    _shouldIncraseTimer = false;
    _xpFullVFX->Stop();
}

void SkillTimerManager::OnCardChoose() {
    _shouldIncraseTimer = true;
    _xpFullVFX->Stop();
}

void SkillTimerManager::OnEnemyDeath(EnemyEntity& enemy) {
    if (!IsEnabled() || _expList.empty()) return;
    if (_hasChapterConfig) _currentExp += enemy.Exp() * (1 + RunValues::Current().ExpAddValue);
    else if (!GameManager::IsInState(GameState::Gameplay)) return;

    if (_currentExp >= CurrentMaxExp()) BeginNextStretch();
    ShowProgress(0.15f);
}

void SkillTimerManager::ShowProgress(float seconds) {
    _progressImage->Set(_expList.empty() ? 0 : std::min(_currentExp / std::max(CurrentMaxExp(), 1.f), 1.f), seconds);
}

void SkillTimerManager::BeginNextStretch() {
    _currentExp = _hasChapterConfig ? _currentExp - CurrentMaxExp() : 0;
    _currentExpIndex = std::min(_currentExpIndex + 1, _expList.size() - 1);
    _xpFullVFX->Play();
    SkillChoiceManager::Instance()->QueueOffer();
}
