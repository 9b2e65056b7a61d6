#pragma once
#include "base/Description.h"
#include "save/backend/ServerBaseData.h"

struct ChestPityDraw;

// Counts the draws from the shop's chest towards its guaranteed card. The count lasts for a window of seven days.
class CloudChestPity : public ServerBaseData {
public:
    static constexpr int PityResetIntervalSeconds = 7 * 24 * 60 * 60;
    static void Describe(Description& pity);

    int GetTimeLeft();  // seconds; a window that is over begins again
    // These grant the cards, and answer them.
    ChestPityDraw Draw(int configId);  // also has them shown
    // All count, but they come out of one row, with one guaranteed card at most.
    ChestPityDraw DrawMultiple(int pityConfigId, int rewardConfigId, int count);

    int DrawTotalCount = 0;
    int DrawCount = 0;                // since the last guaranteed card
    long long LastChestDrawTime = 0;  // when the window began, in Unix seconds

private:
    void InitFromDefaults() override;
    void BringIntoRange() override;
    bool CountDraws(int count, int threshold);  // whether one of them has reached it
    void Report(int cardCount, int threshold) const;
};
