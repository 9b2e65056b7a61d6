#pragma once
#include "base/Dictionary.h"
#include "config/Mentions.h"
#include "config/RarityChanceData.h"

class Sprite;
class TemplateFile;

// What a reward of kind Box_Reward opens into.
struct BoxConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string NameDes;
    std::vector<ChestUnitReward> CardPool;
    std::vector<RewardItemBase> OtherReward;
    std::string Skin;
    TextName Name;
    AssetName<Sprite> BoxIcon;   // closed,
    AssetName<Sprite> OpenIcon;  // opened,
    AssetName<Sprite> BoxIconS;  // and small
};
using BoxConfigTable = ConfigTable<BoxConfig>;

// A box that experience orbs fill.
struct ChapteBoxConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Des;
    AssetName<Sprite> Icon;
    int Rarity = 0;                     // a level from 1
    Dictionary<int, int> RarityWeight;  // of the level at which it opens; without any it opens at its own
    std::vector<RowOf<struct ChapterBoxRewardConfig>> RewardList;  // by that level - 1
    int ExpCount = 0;                                              // orbs that fill it
};
using ChapteBoxConfigTable = ConfigTable<ChapteBoxConfig>;

struct ChapterBoxRewardConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::vector<ChestUnitReward> BaseCardList;  // always dealt
    std::vector<ChestUnitReward> ChanceCards;   // each with its own chance
    std::vector<RewardItemBase> RewardList;
};
using ChapterBoxRewardConfigTable = ConfigTable<ChapterBoxRewardConfig>;

// The chest behind the unit cards at the end of a run.
struct ChestConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Des;
    int GetCardNum = 0;
    int CardNum = 0;  // cards drawn whenever the stock runs short
    RowOf<struct ChestpoolConfig> PoolID;
    int PriceType = 0;
    int Price = 0;
};
using ChestConfigTable = ConfigTable<ChestConfig>;

// The shop's chest that deals a guaranteed card now and then: row 10000 opens one, row 10001 ten at once.
struct ChestPityConfig {
    static void Describe(::Description& row);
    int Id = 0;
    RowOf<struct ItemConfig> PriceType;
    int Price = 0;                              // of one press, also for ten
    std::vector<ChestUnitReward> BaseCardList;  // always dealt
    std::vector<ChestUnitReward> ChanceCards;   // each with its own chance
    int SaveCount = 0;                          // openings for each guaranteed card
    ChestUnitReward GuaranteedCards;
    RowOf<ChestpoolConfig> PoolId;  // the chances shown to the player
    std::string Description;
};
using ChestPityConfigTable = ConfigTable<ChestPityConfig>;

struct ChestpoolConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Des;
    RarityChanceData Pool;
    std::vector<int> EquipRatio;
};
using ChestpoolConfigTable = ConfigTable<ChestpoolConfig>;

// How a kind of resource looks.
struct ItemConfig {
    static void Describe(Description& row);
    int Id = 0;  // ResourceType
    std::string Name;
    std::string Des;
    AssetName<Sprite> Icon;
    int UniqueId = 0;  // in saves of older versions
};
using ItemConfigTable = ConfigTable<ItemConfig>;

struct ChapterBoxConst : ConfigConst<ChapterBoxConst> {
    static void Describe(Description& keys);
    int BoxLevelTimes = 0;
    bool ExpOrbOpen = false;  // experience orbs, chapter boxes and player levels
};

struct ChestPityConst : ConfigConst<ChestPityConst> {
    static void Describe(Description& keys);
    int UnlockChapter = 0;  // while player levels are off
};
