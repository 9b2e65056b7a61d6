#pragma once
#include "battle/board/BoardSaver.h"
#include "battle/run/InGameShopOptionSaver.h"

// What a run has beside its board.
struct GameplaySessionData {
    static void Describe(Description& run);
    bool CanGoOn() const;  // where the campaign stands now
    static void GiveUp();  // deletes the saved run; what it has counted is the player's

    int version = 1;
    float inGameCurrencyAmount = 0;
    int ballCount = 1;
    int waveNo = 0;  // the index of the wave that comes next
    float playerHealth = 0;
    int playerReviveCount = 0;
    bool canResume = true;                        // not while the wall is down
    std::optional<int> chapterIndex, stageIndex;  // absent: whichever is played
    std::optional<int> ballPurchaseCount;         // absent: all balls but the first
    int experienceOrbCount = 0;                   // earned so far
    std::optional<RunRecord> parts;               // what else the battle remembers; absent in old records
};

// Keeps an unfinished run, so that it can be resumed. It is kept between the waves only: a wave that was left is fought
// again, with what the player had when it began.
class GameplayBattleProgressSaver : public BoardSaver {
public:
    static void Describe(Description& saver);

    bool IsPreviousSavedGameAvailable() const override;
    // What the run begins with, whether it is resumed or new.
    int GetBallCount() const { return _playerGameplaySessionData.ballCount; }
    int GetBallPurchaseCount() const;
    int GetCurrentWaveIndex() const { return _playerGameplaySessionData.waveNo; }
    float GetCoinAmount() const { return _playerGameplaySessionData.inGameCurrencyAmount; }
    int GetExperienceOrbCount() const { return std::max(_playerGameplaySessionData.experienceOrbCount, 0); }
    int GetReviveCount() const { return _playerGameplaySessionData.playerReviveCount; }
    float GetPlayerHealth() const;
    void InItPlayerHealth() const;  // when the run's skills have made the wall as strong as it was

    // All is written together at the end of the frame, when a purchase is both paid and placed.
    void ReadyForSavingProgress();
    void OnRevived();

    InGameShopOptionSaver inGameShopOptionSaver;

private:
    void OnWake() override { Load(); }
    void OnStart() override;
    void OnLateFrame() override;
    void OnResumeChoiceMade(bool isResume);
    void OnGameRevive() const;

    void Load();
    void KeepParts(RunRecord& parts) const;
    void OnResumed();
    void ResetGameSessionData();
    void SaveProgress();
    void ReadyForSavePlayerSessionData();
    void SavePlayerInGameSessionData() const;

    GameplaySessionData _playerGameplaySessionData;
    std::vector<Ref<Component>> _parts;  // of the battle, but for the board's
    bool _isPreviousSaveGameAvailable = false;
    bool _isSaveDue = false;
};
