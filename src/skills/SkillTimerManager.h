#pragma once
#include "battle/run/KeptInRun.h"
#include "toolkit/Singletons.h"

// The bar that leads to the next offer of skills. It fills with the experience of killed enemies; in chapters without a
// row, with the time of fighting, and then waits for the next kill. Switched off, it offers nothing.
class SkillTimerManager : public SingletonNonpersistent<SkillTimerManager>, public KeptInRun {
public:
    static void Describe(Description& timer);
    void Keep(RunRecord& run) override {
        run.Fields<&SkillTimerManager::_currentExp, &SkillTimerManager::_currentExpIndex>(*this);
    }
    void Initialize();
    float CurrentExp() const { return _currentExp; }

private:
    void OnFixedStep() override;
    void OnWaveStart() { _shouldIncraseTimer = true; }
    void OnWaveEnd();
    void OnCardChoose();
    void OnEnemyDeath(class EnemyEntity& enemy);
    void BeginNextStretch();
    void ShowProgress(float seconds);
    float CurrentMaxExp() const { return static_cast<float>(_expList[_currentExpIndex]); }

    Ref<class Bar> _progressImage;
    Ref<class ParticleEffect> _xpFullVFX;  // while a full bar waits

    std::vector<int> _expList;  // the length of each stretch
    size_t _currentExpIndex = 0;
    float _currentExp = 0;  // or seconds
    bool _hasChapterConfig = false;
    bool _shouldIncraseTimer = false;
};
