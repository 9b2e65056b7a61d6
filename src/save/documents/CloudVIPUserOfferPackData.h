#pragma once
#include "base/Date.h"
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

enum class VIPPlan { yearly, monthly, monthlyPro, monthlyProNew };  // saved by these names

// The player's VIP packs, and his one battle at double speed without an ad. Dates that were never stored are not set.
class CloudVIPUserOfferPackData : public ServerBaseData {
public:
    static void Describe(Description& offers);
    void SetDoubleSpeedFree(bool isFree);
    Date GetPurchaseDate(VIPPlan plan) const;
    void SetPurchaseDate(Date date, VIPPlan plan);
    Date GetNextDate(VIPPlan plan) const;  // of its daily bundle
    void SetNextDate(Date date, VIPPlan plan);

    bool DoubleSpeedFree = false;
    Dictionary<VIPPlan, Date> PurchaseDates, NextCollectDates;

private:
    void InitFromDefaults() override;
};
