#pragma once
#include "base/Dictionary.h"
#include "config/Mentions.h"
#include "config/RewardCells.h"
#include "config/ShopResourceType.h"
#include "config/UserConditionType.h"

class Sprite;
class TemplateFile;

enum class ActivityEnum { None, BattlePass };
enum class PackageTypeEnum { None, Bundle, Defeat, Resource, Hero };
enum class PackageTriggerEnum { None, ConsecutiveDefeats = 201, HeroLevelUp, CoinShortage, DiaShortage, WinBattle };
enum class PackageLimitType { None, Session, Permanent };  // a session lasts from an activation to its end
enum class PackageDisplayType { None, Popup, LoginPush, LobbyIcon };

// A time window in which something is on. Of several for one kind the first one counts.
struct ActivityConfig {
    static void Describe(Description& row);
    int Id = 0;
    ActivityEnum ActivityType = ActivityEnum::None;
    RowOf<struct BattlePassConfig> ActivityId;  // the activity's own row
    int64_t StartTime = 0;                      // Unix seconds
    int64_t EndTime = 0;                        // no longer part of it
    std::string Des;
};
using ActivityConfigTable = ConfigTable<ActivityConfig>;

// A level of a season, found by both numbers.
struct BattlePassLevelConfig {
    static void Describe(Description& row);
    int Id = 0;
    int Level = 0;
    int SeasonId = 0;
    int ExpRequired = 0;  // to the next level
    RewardItemBase FreeReward;
    RewardItemBase Paid1Reward;  // of the advance track
    RewardItemBase Paid2Reward;  // of the premium track
    int EffectRequired = 0;      // 1: its row shines
};
using BattlePassLevelConfigTable = ConfigTable<BattlePassLevelConfig>;

struct BattlePassConfig {
    static void Describe(Description& row);
    int Id = 0;
    GroupOf<&BattlePassLevelConfig::SeasonId> SeasonViewId;  // the season's number
    std::string Banner;
};
using BattlePassConfigTable = ConfigTable<BattlePassConfig>;

struct BattlePassConst : ConfigConst<BattlePassConst> {
    static void Describe(Description& keys);
    int ChapterWinExp = 0;                                // for a won battle
    GroupOf<&BattlePassLevelConfig::SeasonId> DefaultId;  // the season while no activity is on,
    int DefaultTimes = 0;                                 // and its length in seconds
    RowOf<struct BoxConfig> ExtraReward;                  // after the last level,
    int ExtraTotal = 0;                                   // so often
    int UnlockChapter = 0;                                // while player levels are off
    int UnlockLevelDiamond = 0;                           // gems for a level
};

// Something that the shop may offer today.
struct ShopDailyOfferConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Desc;
    int ChapterIndex = 0;                    // the band of chapters that it belongs to
    RarityType Parity = RarityType::Common;  // the rarity of offered unit cards
    ShopResourceType RewardType = ShopResourceType::None;
    std::vector<int> Num;    // least and greatest amount
    std::vector<int> Price;  // a ShopResourceType, and the price of one: 0 is free
    std::vector<int> Show;   // slots that may show it, from 1
    int Weight = 0;
};
using ShopDailyOfferConfigTable = ConfigTable<ShopDailyOfferConfig>;

struct DailyOfferConst : ConfigConst<DailyOfferConst> {
    static void Describe(Description& keys);
    int ActiveChapter = 0;  // the first chapter with daily offers
    int CoinMax = 0;
    int CoinMin = 0;
    int GemMax = 0;
    int GemMin = 0;
    bool IsOld = false;
    int OfferResetTimeSeconds = 0;
    Dictionary<int, int> PriceInfos;
    int RefreshTimes = 0;  // refreshes by hand between two resets
    int ShowCount = 0;     // slots
};

// A part of a bundle, or the whole of it.
struct PackageBlundleConfig {
    static void Describe(Description& row);
    bool IsWhole() const { return BlundleWhether == 1; }
    int Id = 0;
    std::string Des;
    int RefId = 0;
    std::vector<RewardItemBase> PackageReward;
    int BlundleWhether = 0;  // 1: the whole bundle
    int GroupId = 0;
    float Discount = 0;
};
using PackageBlundleConfigTable = ConfigTable<PackageBlundleConfig>;

// A package that is offered when something happens. Durations are hours.
struct PackageConfig {
    static void Describe(Description& row);
    int Id = 0;
    std::string Des;
    int RefId = 0;
    PackageTypeEnum PackageType = PackageTypeEnum::None;
    Maybe<GroupOf<&PackageBlundleConfig::GroupId>> PackageTypeParam;  // of a bundle
    std::vector<RewardItemBase> PackageReward;
    std::vector<Maybe<RowOf<struct PackageTriggerConfig>>>
        PackageTriggers;  // all must be met; without any it is always on
    PackageTriggerEnum PackageTriggerType = PackageTriggerEnum::None;
    int Priority = 0;
    int TimeDecay = 0;  // lost priority for each hour since it was last triggered
    int ChainId = 0;    // above 0: comes only after the package whose NextId names it
    Maybe<RowOf<PackageConfig>> NextId;
    int WhetherInstantlyPop = 0;     // above 0: pops up as soon as the one before is sold out
    Dictionary<int, int> TriggerCd;  // cooldowns: 0 its own, others shared by a group
    int LifeTime = 0;                // 0 or less: for ever
    PackageLimitType LimitType = PackageLimitType::None;
    int LimitCount = 0;
    std::vector<PackageDisplayType> DisplayType;
    int DisplayParam2 = 0;  // at how many logins
    float DiscountedPrice = 0;
    float Discount = 0;  // shown with "OFF"; 0 hides the badge
    TextName PackageName;
    TextName PackageDes;
    AssetName<Sprite> PackageIcon;
    int PackageIconEffect = 0;  // not 0: its button shines
    Maybe<AssetName<Sprite>> PackageIconBg;
    AssetName<TemplateFile> PackageBoxPrefab;   // the popup
    AssetName<TemplateFile> PackageItemPrefab;  // in the shop
    Maybe<AssetName<Sprite>> PackageBanner;
    Maybe<AssetName<Sprite>> PackageNameBg;
    Maybe<AssetName<Sprite>> PackageBg;
};
using PackageConfigTable = ConfigTable<PackageConfig>;

struct PackageTriggerConfig {
    static void Describe(Description& row);
    int Id = 0;
    UserConditionType TriggerType = UserConditionType::None;
    std::vector<int> TriggerParam;  // the least value, and the first one that is too much
    std::string Note;
};
using PackageTriggerConfigTable = ConfigTable<PackageTriggerConfig>;

struct PackageConst : ConfigConst<PackageConst> {
    static void Describe(Description& keys);
    int MaxPackgeIcon = 0;
    int MaxPackgeLoginPush = 0;  // popups at one login
    int MaxPackgeTriggerPush = 0;
    int PackageUnlock = 0;  // the first chapter with packages; negative: never
};
