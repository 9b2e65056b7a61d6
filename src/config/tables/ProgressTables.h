#pragma once
#include "base/Dictionary.h"
#include "config/Mentions.h"

class Sprite;
class TemplateFile;

struct ArtifactConfig {
    static void Describe(Description& row);
    int Id = 0;
    TextName Name;
    std::string Des;
    AssetName<Sprite> Icon;
    TextName DescriptionKey;  // "label:value"
    int SortOrder = 0;
    int Weight = 0;     // in the research draw
    int AddWeight = 0;  // for each research since it last rose
    int MaxLevel = 0;
    std::vector<int> Property;  // its effect, by level - 1; an equipped one has the next higher
};
using ArtifactConfigTable = ConfigTable<ArtifactConfig>;

struct ArtifactCostConfig {
    static void Describe(Description& row);
    int Id = 0;  // researches so far; 0 costs as much as 1
    int CostGold = 0;
};
using ArtifactCostConfigTable = ConfigTable<ArtifactCostConfig>;

struct PlayerLevelConfig {
    static void Describe(Description& row);
    int Id = 0;           // the level
    int ExpRequired = 0;  // to the next one; 0 or less at the last
    Maybe<RowOf<struct BoxConfig>> RewardBoxId;
    Dictionary<int, float> AttributeBonus;  // by attribute, from the next level on
    int UnitMaxLevel = 0;
};
using PlayerLevelConfigTable = ConfigTable<PlayerLevelConfig>;

// Features that open at some player level: 2 the offline board, 3 artifacts, 4 the pity chest, 5 the battle pass.
struct FunctionUnlockConfig {
    static void Describe(Description& row);
    int Id = 0;
    int UnlockLevel = 0;
    Maybe<AssetName<TemplateFile>> ShowObject;  // on the level-up panel
    std::string Des;
};
using FunctionUnlockConfigTable = ConfigTable<FunctionUnlockConfig>;

struct ArtifactConst : ConfigConst<ArtifactConst> {
    static void Describe(Description& keys);
    bool DefaultChestPoolBool = false;  // shop chests draw from the pool below, not from their own
    RowOf<struct ChestpoolConfig> DefaultChestPoolId;
    int EquipCoolTime = 0;  // seconds
    int UnlockChapter = 0;  // while player levels are off
};
