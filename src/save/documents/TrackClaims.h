#pragma once

// The three tracks of the fund and of the battle pass. The first is open to all, the others have to be unlocked.
enum class FundType { None, Basic, Advance, Premium };

// Which of the three rewards of one step have been taken.
struct TrackClaims {
    bool IsCollected(FundType type) const {
        return (type == FundType::Basic && isBasicCollected) || (type == FundType::Advance && isAdvanceCollected) ||
               (type == FundType::Premium && isPremiumCollected);
    }
    void Collect(FundType type) {
        isBasicCollected |= type == FundType::Basic;
        isAdvanceCollected |= type == FundType::Advance;
        isPremiumCollected |= type == FundType::Premium;
    }

    bool isBasicCollected = false, isAdvanceCollected = false, isPremiumCollected = false;
};
