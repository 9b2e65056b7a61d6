#pragma once
#include "rewards/ui/RewardCard.h"
#include "toolkit/screen/Rows.h"

// One card for each reward, of whatever form they are. The rows are reward cards.
template <class Rewards>
void ShowRewardCards(Rows& rows, const Rewards& rewards) {
    rows.Show<RewardCard>(rewards, [](RewardCard& card, const auto& reward) { card.Setup(reward); });
}

inline void MarkRewardCards(const Rows& rows, bool areClaimed) {
    for (size_t index = 0; index < rows.Count(); ++index)
        rows.At<RewardCard>(index).SetState(areClaimed ? RewardCard::State::Claimed : RewardCard::State::Open);
}

inline void TurnUpRewardCards(const Rows& rows, float delay, bool isSound) {
    RewardCard::TurnUp(rows.Object().GetAllInChildren<RewardCard>(), delay, isSound);
}
