#pragma once
#include "config/RewardCells.h"
#include "scene/SceneObject.h"
#include "toolkit/studio/Transaction.h"

// Tells analytics of every gain and every spending of a currency, but for those without a placement.
class EconomyTrackingManager : public Component {
public:
    static void Tracking(int amount, bool isEarned, ResourceType resourceType, Transaction::PlacementType placement);
    static Transaction::TransactionInfo GetTransactionInfo(int amount, bool isEarned,
                                                           Transaction::PlacementType placement,
                                                           ResourceType resourceType);

private:
    void OnWake() override;
    void OnBooked(const struct ResourceBookedEvent& booking);
};
