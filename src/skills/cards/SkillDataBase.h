#pragma once
#include "config/Mentions.h"
#include "config/RewardCells.h"
#include "render/Sprite.h"

enum class SkillApplyType { None, Persistent, SessionOnly };  // only the picks of a persistent skill are saved

// One skill that a run may be offered. There is one object of each for all runs.
//
// An heir says when it may be offered, what it does, and which numbers its text shows. Whatever it remembers between
// calls it forgets in ForgetRun; its timers belong to the battle (AfterInRun).
class SkillDataBase : public Asset {
public:
    static void Describe(Description& skill);

    virtual bool IsAvailable() { return Roll(); }  // it may roll anew each time
    virtual void Initialize() {}                   // the plain system is about to offer it
    virtual void OnActivate() = 0;
    void OnActivate(int heroId, float value);  // by a card of the weighted system, which may be one kind of tower's
    virtual void OnResume() { OnActivate(); }  // one pick, in a run that is carried on

    void UpdateStack();
    void ResetStack();
    virtual void ForgetRun() {}  // a battle begins or ends
    bool IsStackable() const { return MaxStackCount > 1; }
    bool CanStack() const { return CurrentStack < MaxStackCount; }
    bool IsFull() const { return MaxStackCount != 0 && !CanStack(); }

    std::string GetName() const;
    std::string GetDescription() const;  // what its card promises
    virtual std::string GetDescriptionOnceTaken() const { return GetDescription(); }

    RowOf<struct SkillConfig> SkillId;
    int UniqueKey = 0;                               // by which a saved run knows it
    ::RarityType RarityType = ::RarityType::Common;  // of its card in the plain system
    ::SkillApplyType SkillApplyType = ::SkillApplyType::None;
    bool IsRewardedAd = false;  // its card costs an ad
    Ref<Sprite> Icon;
    std::string Title;  // for analytics
    TextName NameKey, TranslationKey;
    bool ShowOnSelectFlyHit = false;  // a light flies from its card to the piece that it changes

    // Of the plain system.
    int MaxStackCount = 5;  // 0: it is never full
    bool HighPriority = false;
    bool ShowIfNothingElseIsAvailable = false;
    int CurrentStack = 0, SelectedCount = 0;

protected:
    virtual void OnActivateFor([[maybe_unused]] int heroId, [[maybe_unused]] float value) {}
    virtual std::vector<float> GetDescriptionFormatValues() const { return {}; }

    // What offers depend on.
    static bool Draws(float percent);         // in both systems
    bool Roll(float extraPercent = 0) const;  // its Chance; the weighted system has its weights instead
    bool IsAllowed() const;                   // as a card that costs an ad, if it is one
    bool IsUnderCap() const;                  // the plain system offers some skills only a few times in a run
    static float WallRatio();
    static float WaveCompletion();  // percent
    static bool IsLastWave();
    static bool HasWonAStage();
    static bool AreAttemptsUsedUp();
    static int FailCount();
    static bool IsEnemyPast(float shareOfWay);

    static Tween AfterInRun(float gameSeconds, std::function<void()> action);
    // The change comes when the light arrives, or at once where none flies; never when the target is gone by then.
    void ShowOnSelectFlyHitEffect(class CellBlock& target, std::function<void(CellBlock&)> onComplete) const;

    float Chance = 100;  // percent

private:
    Ref<TemplateFile> FlyParticle, FlyHitParticle;
};

// "Damage up" over the placed towers, one after the other.
struct SkillVfxHelper {
    static void ShowDamagePlusOnUnits(int heroId);
    static void ShowDamagePlusOnAllTowers();
};
