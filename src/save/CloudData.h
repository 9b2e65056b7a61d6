#pragma once
#include <map>

// The documents that hold the player's progress. They are those of a new player, and nothing is kept yet.

struct CloudResourcesData {
    void UpdateLocalData() {}
};
struct CloudUnitData {
    int PreviousChapterIndex = 0, CurrentChapterIndex = 0;
    void UpdateLocalData() {}
    void CheckLevel() {}
};
struct CloudUnitEquipData {
    void UpdateLocalData() {}
};
struct CloudChapterData {
    int ChapterIndex = 0, ChapterStageIndex = 0, IncrementalStageIndex = 0, IncrementalWaveIndex = 0;
    void UpdateChapterInfo(int chapterIndex, int chapterStageIndex, int incrementalStageIndex) {
        ChapterIndex = chapterIndex, ChapterStageIndex = chapterStageIndex, IncrementalStageIndex = incrementalStageIndex;
    }
    void UpdateWaveInfo(int incrementalWaveIndex) { IncrementalWaveIndex = incrementalWaveIndex; }
};
struct CloudPlayerLevelData {
    std::map<int, float> GetAttributeBonus() const { return {}; }    // by attribute; 1 is the wall's health
    void UpdateLevel() {}
};
struct CloudCommanderData {
    void UpdateLocalData() {}
};
struct CloudTutorialData {
    void UpdateLocalData() {}
};
// What is counted of everything the player does. The six of a family are in the order of the rarities.
enum class StatEnum {
    None, LoginDays, ShopPurchaseCount, AdWatchCount, ShopChestOpenCount, DiamondSpend, GoldSpend, MonsterKillCount, BossKillCount, MainStageChallenge,
    HeroTriggerGreen, HeroTriggerBlue, HeroTriggerPurple, HeroTriggerGold, HeroTriggerRed, HeroTriggerRedS, AllHeroTrigger,
    HeroDamageGreen, HeroDamageBlue, HeroDamagePurple, HeroDamageGold, HeroDamageRed, HeroDamageRedS, AllHeroDamage,
    HeroKillGreen, HeroKillBlue, HeroKillPurple, HeroKillGold, HeroKillRed, HeroKillRedS, AllHeroKill, AdWatchInterstitialCount,
    HeroLevelUpAny = 33, HeroLevelUpGreen, HeroLevelUpBlue, HeroLevelUpPurple, HeroLevelUpGold, HeroLevelUpRed, HeroLevelUpRedS,
    GetArtifact, UseNormalKey, UseGoldKey, UseAnyKey, DiamondGain, GoldGain, CommanderSkill,
};

struct CloudStatsData {
    void AddStatIntGame(StatEnum, [[maybe_unused]] float value) {}    // counts once the battle is over
    void AddStatInt(StatEnum, int, [[maybe_unused]] bool save) {}
    void SyncGameCacheData() {}
    void CheckLoginDay() {}
};
struct CloudDailyOfferShopData {
    void UpdateLocalData() {}
};
