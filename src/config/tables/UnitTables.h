#pragma once
#include "base/Dictionary.h"
#include "config/Mentions.h"

// A unit, called hero in tables.
struct HeroConfig {
    static void Describe(Description& row);
    static constexpr int ByChapter = 1, FromChest = 2, InEvent = 3;  // UnlockType

    int Id = 0;
    std::string HeroName;
    int UnitCategory = 0;   // 0 damage, 1 debuff, 2 special, 3 support
    int TargetType = 0;     // 0 none, 1 first, 2 nearest, 3 random, 4 farthest, 5 most health
    int AttackPattern = 0;  // 0 one target, 1 an area, 2 whatever the shot meets
    int UnlockChapterIndex = 0;
    int UnlockType = 0;
    int StartingLevel = 0;
    bool Ricochet = false;  // what its shots can learn
    bool EchoShot = false;
    bool SplitBullet = false;
    bool ReceiveSupportBuff = false;
    bool CanBeRecycled = false;     // sold back on the board
    int Price = 0;                  // in the run's coins
    int FillCount = 0;              // balls until it fires
    std::vector<float> LevelValue;  // damage, by level - 1
    std::vector<int> Skills;        // the level that unlocks each ability
    float OfflineRatio = 0;         // what a shot does to a crowd, in times its damage
    int UniqueId = 0;
};
using HeroConfigTable = ConfigTable<HeroConfig>;

// What a unit level of an older version is worth now.
struct HeroLevelConversionConfig {
    static void Describe(Description& row);
    int Id = 0;  // the saved level
    int New = 0;
};
using HeroLevelConversionConfigTable = ConfigTable<HeroLevelConversionConfig>;

// The upgrade from a level to the next, by rarity. Levels above the last row cost as much as that one.
struct HeroLevelCostConfig {
    static void Describe(Description& row);
    int Id = 0;  // the level
    Dictionary<int, int> GoldCost;
    Dictionary<int, int> CardCost;
    Dictionary<int, int> PlayerExp;  // what the player learns from it
};
using HeroLevelCostConfigTable = ConfigTable<HeroLevelCostConfig>;

struct SkillConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string SkillName;  // for analytics
    int SkillAddType = 0;   // who may be offered it; 0 everyone
};
using SkillConfigTable = ConfigTable<SkillConfig>;

// One way in which a skill can be drawn.
struct SkillDataConfig {
    static void Describe(Description& row);
    int Id = 0;
    RowOf<SkillConfig> SkillId;
    int SkillAddType = 0;  // 0 always, 1 in boss stages, 2 with the unit in the deck, 3 once that unit has unlocked it
    Maybe<RowOf<HeroConfig>> HeroId;  // 0 or less for everyone's skills
    std::string Des1;
    std::string Des2;
    Maybe<TextName> DesKey;         // of its card
    Maybe<TextName> SettingDesKey;  // in the list of chosen skills
    int Star = 0;                   // how often everyone's skill may be chosen in a run; 0 or less without limit
    std::string UpperLimit;         // of a unit skill's summed value; 0 or less without limit
    int BaseWeight = 0;             // added to the weight of each quality
    std::vector<int> ValueWeight1;  // Common: the value it adds, its weight. Without both it is never drawn.
    std::vector<int> ValueWeight2;  // Rare
    std::vector<int> ValueWeight3;  // Epic
    std::vector<int> ValueWeight4;  // Legendary
    std::vector<int> Refresh;       // extra weight after a redraw for an ad, by quality
};
using SkillDataConfigTable = ConfigTable<SkillDataConfig>;

struct SuperChestConfig {
    static void Describe(Description& row);
    int Id = 0;
    int SkillCount = 0;  // skills that it grants at once
    std::string ChestAnimationName;
    Dictionary<int, int> SkillWeight;
};
using SuperChestConfigTable = ConfigTable<SuperChestConfig>;

// Which super chests enemies drop below some chapter.
struct SuperChestSpawnConfig {
    static void Describe(Description& row);
    int Id = 0;
    int ChapterIndex = 0;  // the row with the lowest one above the current chapter applies, or the last row
    Dictionary<Maybe<RowOf<SuperChestConfig>>, int> AddWeight;    // added to the weights below
    Dictionary<Maybe<RowOf<SuperChestConfig>>, int> ChestWeight;  // -1 is no chest
};
using SuperChestSpawnConfigTable = ConfigTable<SuperChestSpawnConfig>;

struct CommanderConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Name;
    int UnlockChapter = 0;  // while player levels are off
    int UnlockLevel = 0;    // while they are on
    int UnlockGemCost = 0;  // not 0: never unlocked by itself
    int StartingLevel = 0;
    std::vector<int> NeedGold;    // of each upgrade; further ones cost as much as the last
    std::vector<int> NeedPieces;  // commander cards, likewise
    int UniqueId = 0;
};
using CommanderConfigTable = ConfigTable<CommanderConfig>;

// "118:2" is the row 118 in the second quality.
struct PredefinedSkill {
    static void Describe(Description& skill);
    static PredefinedSkill Parse(std::string_view text);
    RowOf<SkillDataConfig> Skill;
    int Quality = 0;
};

// The skill offers of the first waves of all.
struct PredefinedSkillsConst : ConfigConst<PredefinedSkillsConst> {
    static void Describe(Description& keys);
    std::vector<PredefinedSkill> FirstPredefinedSkills;
    std::vector<PredefinedSkill> SecondPredefinedSkills;
    std::vector<PredefinedSkill> ThiredPredefinedSkills;
};
