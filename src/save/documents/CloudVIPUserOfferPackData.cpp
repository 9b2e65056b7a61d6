#include "save/documents/CloudVIPUserOfferPackData.h"
#include "store/Preferences.h"

static Date DateOfPlan(const Dictionary<VIPPlan, Date>& dates, VIPPlan plan) {
    const Date* date = dates.Find(plan);
    return date ? *date : Date();
}

void CloudVIPUserOfferPackData::Describe(Description& offers) {
    offers.FieldNamed<&CloudVIPUserOfferPackData::DoubleSpeedFree>("ds_fr_d");
    offers.Fields<&CloudVIPUserOfferPackData::PurchaseDates, &CloudVIPUserOfferPackData::NextCollectDates>();
}

void CloudVIPUserOfferPackData::InitFromDefaults() {
    DoubleSpeedFree = Preferences::TakeInt("isDoubleSpeedFree", 1) == 1;
}

void CloudVIPUserOfferPackData::SetDoubleSpeedFree(bool isFree) {
    DoubleSpeedFree = isFree;
    Save();
}

Date CloudVIPUserOfferPackData::GetPurchaseDate(VIPPlan plan) const { return DateOfPlan(PurchaseDates, plan); }

void CloudVIPUserOfferPackData::SetPurchaseDate(Date date, VIPPlan plan) {
    PurchaseDates[plan] = date;
    Save();
}

Date CloudVIPUserOfferPackData::GetNextDate(VIPPlan plan) const { return DateOfPlan(NextCollectDates, plan); }

void CloudVIPUserOfferPackData::SetNextDate(Date date, VIPPlan plan) {
    NextCollectDates[plan] = date;
    Save();
}
