#pragma once
#include "battle/run/KeptInRun.h"
#include "skills/PlainSkillPool.h"
#include "skills/RunValues.h"
#include "skills/SkillRecords.h"
#include "toolkit/Singletons.h"

// How often one skill was offered and taken in this wave, for analytics.
struct SkillStat {
    std::string SkillName;
    int ShowCount = 0, SelectCount = 0;
};

// The skills of one run: it draws the offers and applies what the player takes. MasterConfig::NewSkillSystem chooses
// between the weighted system (SkillSystemManager), whose cards have qualities and may belong to one kind of tower, and
// the plain one (PlainSkillPool), whose skills stack.
class SkillChoiceManager : public SingletonNonpersistent<SkillChoiceManager>, public KeptInRun {
public:
    static void Describe(Description& manager);
    void Keep(RunRecord& run) override;
    static bool IsWeighted();
    void SetupInitialValues();

    void QueueOffer();    // it opens when the battle's other popups have closed
    void ResumeOffers();  // those that nobody had answered when the game was closed, and the chests behind them
    // Draws an offer and opens it. One that comes up short ends as a choice of nothing, unless it was to replace the
    // open one, which then stays.
    void ShowSkillChoiceUI(bool isAdRefresh);
    void ChoseSkill(const AilableSkill* option);  // of the weighted system; none completes the choice all the same
    void OnChooserCard(SkillDataBase* skill);     // of the plain system, likewise
    void ActivateSkill(int uniqueId);             // without a record
    void ResumeSkill(int uniqueId);               // one pick of the plain system, in a run that is carried on
    void ActivateSkillById(const std::vector<int>& skillIds);  // those of a chest
    SkillDataBase* GetSkillDataById(int skillId) const { return SkillConfig->GetSkillDataById(skillId); }
    PlainSkillPool& PlainPool() { return _plainPool; }

    // From some stage on, ads buy all cards of an offer or new ones, and some cards cost one.
    static bool IsClaimAllAvailable();
    static bool IsRefreshAllAvailable() { return IsClaimAllAvailable(); }
    static bool ShouldRVSkillShowRV();
    static bool IsRewardedVideoSkillAllowed() { return true; }  // before that stage such cards are free

    const Dictionary<int, SkillStat>& SkillStats() const { return _skillStats; }  // by skill id

    Ref<SkillChoiceSystem::SkillConfig> SkillConfig;
    int ClaimedAllCount = 0;
    std::vector<int> WaitingChests;  // the ids of super chests whose turn hasn't come yet
    Event<> OnCardChooseEvent;       // a choice is over, also one of nothing

private:
    void OnWake() override;
    void OnDestroy() override;
    void OnWaveStart(int waveIndex);
    void EndSkills();
    static void ApplyPlayerLevelAttributeBonus();

    bool OfferWeighted(class SkillChoseBox& box, bool isAdRefresh);
    bool OfferPlain(SkillChoseBox& box);
    std::vector<AilableSkill> DrawWeighted(size_t count, bool isAdRefresh);
    void CountShown(const SkillDataBase& skill);
    void CountTaken(const SkillDataBase& skill);
    SkillDataBase* FindSkill(int uniqueId) const;

    RunValues _startValues;
    PlainSkillPool _plainPool;
    std::vector<AilableSkill> _predefinedSkillsForThisWaveNew;
    std::vector<AilableSkill> _openOffer;  // of the weighted system
    int _waitingOffers = 0;
    Dictionary<int, SkillStat> _skillStats;
};
