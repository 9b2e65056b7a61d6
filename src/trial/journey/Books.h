#pragma once
#include "config/RewardCells.h"
#include "trial/journey/Diary.h"

// An account of its own for every currency and for the cards, kept only from the gains and payments that the game
// reports.
class Books : public Tracked {
public:
    Books();
    Diary::Sums Of(ResourceType currency) const;
    // Right after a start, when the game holds what it had saved: what is wrong. The first audit opens the books.
    std::vector<std::string> Audit();
    void CopyInto(Diary& diary) const;

private:
    void OnBooked(const struct ResourceBookedEvent& change);
    void OnCardsChanged(ResourceType kind);

    std::map<ResourceType, Diary::Sums> _sums;
    std::map<ResourceType, int> _opening;
    std::map<ResourceType, int> _cards;  // at the last report: those only say that there is a change
};
