#pragma once
#include "config/RarityChanceData.h"
#include "roster/UnitRewardData.h"
#include "toolkit/Singletons.h"
#include "toolkit/studio/Transaction.h"

// Pays for a run in the moment it ends, and saves at once: the stage's rewards by the waves that were completed, its
// unit cards, and gold for the coins that a winner has left. While experience orbs are open, they are the only pay,
// but for the share of those coins that an artifact adds.
class RunPayout : public SingletonNonpersistent<RunPayout> {
public:
    static void Describe(Description& payout);

    // All that has been granted so far.
    const std::vector<RewardInfo>& Rewards() const { return _currentRewardInfoList; }
    const std::vector<UnitRewardData>& Cards() const { return unitRewardCardDataList; }
    int LeftoverGold() const { return _leftoverGold; }  // the part of the gold that was coins

    bool CanMultiply() const;
    void Multiply();  // an ad was watched; once

private:
    void OnStart() override;
    void OnGameEnd(bool isWin);
    void CollectRewards(bool isWin);
    std::vector<UnitRewardData> GetUnitCardRewardList() const;
    void GiveReward(float percentage, Transaction::PlacementType placement) const;
    void ConvertLeftoverCoins();
    void Settle() const;

    RarityChanceData _rarityChanceData;  // of cards that don't come from the stock
    std::vector<RewardInfo> _currentRewardInfoList;
    std::vector<UnitRewardData> unitRewardCardDataList;
    int _leftoverGold = 0;
    bool _isMultiplied = false;
};
