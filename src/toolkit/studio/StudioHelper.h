#pragma once
#include "base/Dictionary.h"
#include "toolkit/Callback.h"
#include "toolkit/studio/Transaction.h"

enum class AdType { NONE, REWARDED, INTERSTITIAL, BANNER };
enum class LevelProgressionType { GameStart, GameFinished };

// The values that come from the publisher's remote settings.
enum class RemoteConfigType {
    WinReward,
    APSAndRequiredPower,
    Common,
    WaveEarning,
    MainShop,
    RewardMultiplier,
    DoubleSpeed = 7,
    LongerWave,
    ForthOption,
    Fund = 11,
    CommanderOnBoarding,
    RefreshCostIncrease,
    GiveGemOnFail,
    BallGemPrice = 16,
    WaveTempo,
    ReviveIAP,
    VIPPack,
    ReviveNewJourney,
    TierDamageMultiplier,
    TooManyUnitsCheck = 23,
    NewSkillChose,
    TestConfig,
    CommanderUnlockByChapter,
    TestConfig2,
    TestConfig3,
    TestConfig4,
    TestConfig5,
    OfflineGridData,
    OfflineUnlockChapter,
    AdInterstitial,
    SkillSystem,
    AdsInterstitial,
};

struct SDKLevelInfo {
    std::string level;  // its number; empty when it isn't known
    float score = 0;
    bool isComplete = false;
    Node eventProperties, eventContextProperties;
};

// What an event is about, from the general to the particular.
struct DesignDimensions {
    std::string Key1, Key2, Key3, Key4;
    std::optional<float> Score;
};

// A wave begins. Stage, wave and attempt count from 1.
struct StartedWave {
    static void Describe(Description& wave);
    int level = 0, stage = 0, wave = 0, attemptCount = 0;
    bool isLastWave = false;
};

// A wave, or the whole run, is over.
struct FinishedWave {
    static void Describe(Description& wave);
    int level = 0, stage = 0, wave = 0;
    bool isLastWave = false, isWin = false;
    int rerollCount = 0, attemptCount = 0, inGameCoinAmount = 0, inGameCoinSpend = 0;
    float damagePerSecond = 0;
    int unlockedTowerCount = 0;
    struct Tower {
        std::string name;
        int level = 0;
    };
    std::vector<Tower> towers;  // of the deck
    std::string commanderName;  // "none" without one
    int commanderLevel = 0, commanderUseCount = 0;
    std::string gameSkillInfo, superChestInfo;
};

// The one way from the game to ads, analytics, the review prompt and translations. Whoever can answer adds itself to
// the events; until then nothing happens, translations are empty, and ads fail.
struct StudioHelper {
    static void OnGameStarted(const StartedWave& wave);
    static void OnGameFinished(const FinishedWave& wave);
    static void LevelProgression(LevelProgressionType type, const SDKLevelInfo& info) {
        OnProgressionEvent.Raise(type, info);
    }
    static void LevelStart(const SDKLevelInfo& info = {.isComplete = true}) {
        LevelProgression(LevelProgressionType::GameStart, info);
    }
    static void LevelStart(int level) { LevelStart({.level = Text(level), .isComplete = true}); }
    static void LevelComplete(float score) {
        LevelProgression(LevelProgressionType::GameFinished, {.score = score, .isComplete = true});
    }
    static void LevelComplete(bool isComplete, int userLevelNumber, float score) {
        LevelProgression(LevelProgressionType::GameFinished,
                         {.level = Text(userLevelNumber), .score = score, .isComplete = isComplete});
    }
    static void Init(int macroLevel, int stage) { OnInit.Raise(macroLevel, stage); }

    // A record of named values.
    static void LogEvent(const std::string& eventName, const Node& data) { OnLogEvent.Raise(eventName, data); }
    static void DesignEvent(const std::string& eventName, const std::string& data);
    static void DesignEvent(const std::string& eventName, const DesignDimensions& dimensions) {
        OnDesignLogEvent.Raise(eventName, dimensions);
    }
    static void AuxLogEvent(const std::string& eventName, const std::string& data);
    static void AuxLogEvent(const std::string& eventName, const Node& data) { OnAuxLogEvent.Raise(eventName, data); }

    // Fails at once when nobody can show any.
    static void ShowAds(AdType adType, const Callback<bool>& onComplete, const std::string& adsPlacement);
    static void AdsEventLog(AdType adType, const std::string& adsPlacement);
    static void ControlBanner(bool isShow) { OnControlBanner.Raise(isShow); }
    static void OnRewardedVideoButtonShownEvent(const std::string& placement) {
        OnRewardedVideoButtonShown.Raise(placement);
    }
    static inline bool ShouldSkipRV = false;  // all ads succeed at once, unseen

    static void AskForReview() { OnReview.Raise(); }
    static void GamePauseButtonClicked(bool isPause) { OnGamePauseButtonClicked.Raise(isPause); }
    static void LoadingTimeTrack() { OnLoadingTimeTrack.Raise(); }

    static std::string GetTranslation(std::string_view key);
    static std::vector<std::string> GetTranslationKeys();
    static void SetLanguage(const std::string& code) { RequestSetLanguage.Raise(code); }

    static inline Event<LevelProgressionType, const SDKLevelInfo&> OnProgressionEvent;
    static inline Event<const std::string&, const Node&> OnLogEvent, OnAuxLogEvent;
    static inline Event<const std::string&, const DesignDimensions&> OnDesignLogEvent;
    static inline Event<> OnReview, OnClickYourData, OnLoadingTimeTrack;
    static inline Event<const std::string&> OnRewardedVideoButtonShown;
    static inline Event<bool> OnControlBanner, OnGamePauseButtonClicked;
    static inline Event<const Transaction::TransactionInfo&> OnItemTransaction;
    static inline Event<const Dictionary<RemoteConfigType, std::string>&> OnRemoteDataFetchComplete;
    static inline Event<int, int> OnInit;
    // Answered by calling the function.
    static inline Event<AdType, const std::string&, const std::function<void(bool isSuccess)>&> OnRequestAd;
    static inline Event<std::string_view, std::string&> RequestLocalizationText;  // the answer goes into the second one
    static inline Event<std::vector<std::string>&> RequestTranslationKeys;
    static inline Event<const std::string&> RequestSetLanguage;
};
