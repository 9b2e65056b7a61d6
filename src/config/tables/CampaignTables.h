#pragma once
#include "config/Mentions.h"
#include "config/RewardCells.h"
#include "config/level/PredefinedCellblockInfo.h"
#include "config/level/WaveEnemyInfo.h"

// The campaign is a chain of ids: a chapter names its levels, a level its waves, a wave its enemies.

struct ChapterConfig {
    static void Describe(Description& row);
    int Id = 0;                                               // the chapter index
    std::vector<RowOf<struct LevelConfig>> ChapterLevelList;  // by stage index
    int ResistanceCount = 0;  // how many of the player's most placed units its enemies resist
    int WeaknessCount = 0;    // how many of the least placed ones hurt them more
    int EnvironmentType = 0;  // the scenery
    int ChestConfigNormal = 0;
    int ChestConfigEpic = 0;
    // The boxes that a day's experience orbs fill. A chapter without a row has those of chapter 17.
    std::vector<RowOf<struct ChapteBoxConfig>> ChapterBoxList;
};
using ChapterConfigTable = ConfigTable<ChapterConfig>;

// Where a campaign position of an older version stands now.
struct ChapterConversionConfig {
    static void Describe(Description& row);
    int Id = 0;  // the saved chapter index
    RowOf<ChapterConfig> New;
};
using ChapterConversionConfigTable = ConfigTable<ChapterConversionConfig>;

struct LevelConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::vector<RowOf<struct WaveConfig>> WaveList;  // by wave index
    // Offers of the run's shop that come before any drawn one, three at a time.
    std::vector<PredefinedCellblockInfo> PredefinedCellBlockList;
    AssetName<> GridInfo;  // the board
    std::vector<RewardInfo> RewardList;
    float LevelHPMultiplier = 0;  // of every enemy's health
    int CardPoolID = 0;
    float AgvEnemyPower = 0;
    int APS = 0;              // lost attempts before the battle begins to help
    float RequiredPower = 0;  // of the player's deck
    int InitialCoinAmount = 0;
    int EachWaveExpOrb = 0;   // experience orbs that a wave drops
    int FinalWaveExpOrb = 0;  // and the last one
};
using LevelConfigTable = ConfigTable<LevelConfig>;

// How enemies grow from some chapter on: by Hp x (ChapterMultiplier x chapter + LevelMultiplier x stage +
// WaveMultiplier x wave), counted from 0.
struct LoopDiffConfig {
    static void Describe(Description& row);
    int Id = 0;
    int PrefabName = 0;  // the first chapter index, despite the name; row 1 has the lowest
    float ChapterMultiplier = 0;
    float LevelMultiplier = 0;
    float WaveMultiplier = 0;
    std::vector<RowOf<ChapteBoxConfig>> ChapterBoxList;
};
using LoopDiffConfigTable = ConfigTable<LoopDiffConfig>;

struct WaveConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::vector<WaveEnemyInfo> EnemyWaveInfoList;
    bool IsExtra = false;  // only the longer wave plans play it
    std::vector<AssetName<>> PredefinedSkillList;
    float HpRatio = 0;      // of the enemies' Hp; 0 leaves health to their templates
    float AttackRatio = 0;  // of their Atk, likewise
    int TotalExp = 0;       // shared among the enemies by their Exp
    int TotalCoin = 0;
};
using WaveConfigTable = ConfigTable<WaveConfig>;

struct EnemyConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Des;
    std::string PrefabName;
    int EnemyCategory = 0;
    float Hp = 0;
    float Atk = 0;
    int Exp = 0;                     // its weight within the wave's TotalExp
    std::vector<int> ExtraBehavior;  // 1: may drop a super chest
};
using EnemyConfigTable = ConfigTable<EnemyConfig>;

struct APSConst : ConfigConst<APSConst> {
    static void Describe(Description& keys);
    bool APSOpen = false;
};

struct CommonConst : ConfigConst<CommonConst> {
    static void Describe(Description& keys);
    int ChestPrice1 = 0;
    int ChestPrice2 = 0;
    RowOf<struct ChestConfig> GameChestConfigId;  // fills the pool of cards for the ends of runs
    int GoldConversionLimit = 0;                  // the most coins of a run that become gold
    bool NewChestLogin = false;                   // the cards at a run's end come from that pool
    int UnitMaxLevel = 0;
    int UnitMaxLevelValue = 0;  // while player levels are off; saved levels above it are converted
};

struct GameConst : ConfigConst<GameConst> {
    static void Describe(Description& keys);
    bool NewLevelHPValue = false;
};

struct GridConst : ConfigConst<GridConst> {
    static void Describe(Description& keys);
    std::vector<std::string> PipeBallConfig;  // stages of the ring: "move distance:move speed:pipe colour"
};
