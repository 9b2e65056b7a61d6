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

// They flash up one after another.
inline void TurnUpRewardCards(const Rows& rows, bool isSound) {
    for (size_t index = 0; index < rows.Count(); ++index)
        rows.At<RewardCard>(index).Show(static_cast<int>(index), isSound);
}
