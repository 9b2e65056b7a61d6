#pragma once
#include "base/Date.h"
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// What is counted of everything the player does. The six of a family are in the order of the rarities.
enum class StatEnum {
    None,
    LoginDays,
    ShopPurchaseCount,
    AdWatchCount,
    ShopChestOpenCount,
    DiamondSpend,
    GoldSpend,
    MonsterKillCount,
    BossKillCount,
    MainStageChallenge,
    HeroTriggerGreen,
    HeroTriggerBlue,
    HeroTriggerPurple,
    HeroTriggerGold,
    HeroTriggerRed,
    HeroTriggerRedS,
    AllHeroTrigger,
    HeroDamageGreen,
    HeroDamageBlue,
    HeroDamagePurple,
    HeroDamageGold,
    HeroDamageRed,
    HeroDamageRedS,
    AllHeroDamage,
    HeroKillGreen,
    HeroKillBlue,
    HeroKillPurple,
    HeroKillGold,
    HeroKillRed,
    HeroKillRedS,
    AllHeroKill,
    AdWatchInterstitialCount,
    HeroLevelUpAny = 33,
    HeroLevelUpGreen,
    HeroLevelUpBlue,
    HeroLevelUpPurple,
    HeroLevelUpGold,
    HeroLevelUpRed,
    HeroLevelUpRedS,
    GetArtifact,
    UseNormalKey,
    UseGoldKey,
    UseAnyKey,
    DiamondGain,
    GoldGain,
    CommanderSkill,
};

// The totals of a player's life, and his days. Every gain goes on to the tasks that count it.
class CloudStatsData : public ServerBaseData {
public:
    static void Describe(Description& stats);
    void CheckLoginDay();  // counts today and tells of it, if it hasn't been yet
    void AddStatInt(StatEnum stat, float value, bool save);
    // What a battle counts belongs to the run, whatever document arrives meanwhile.
    struct GameCache {
        Dictionary<StatEnum, float> Counts;
    };
    static GameCache& CurrentGameCache() { return _gameCache; }
    static void ClearGameCache() { _gameCache.Counts.Clear(); }
    static void AddStatIntGame(StatEnum stat, float value) { _gameCache.Counts[stat] += value; }
    void SyncGameCacheData();  // the battle is over, and its counts become the player's
    int GetStatInt(StatEnum stat) const;
    int CompareTo(const ServerBaseData* other) const override;  // by all that was counted: the totals only grow
    int GetTotalLoginDay() const;                               // 1 before any was counted
    void WriteStatsToLocalFile() const;                         // for developers to read

    Dictionary<StatEnum, float> Total;
    Date LastDailyResetUtc;  // when the last day was counted

private:
    void BringIntoRange() override;
    static int LoadLocalData();  // takes the days that an older version of the game has counted; -1 without any

    static inline GameCache _gameCache;
};
