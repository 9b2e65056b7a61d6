#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// Which offer packs the player has taken, by their ids.
class CloudOfferPackData : public ServerBaseData {
public:
    static void Describe(Description& packs);
    // Takes over what an older version of the game kept elsewhere, and gives each of these packs its entry.
    void UpdateLocalData(const std::vector<std::string>& ids);
    void UpdateData(const std::string& id);  // it has been taken
    bool IsPurchased(const std::string& id) const;

    Dictionary<std::string, bool> cloudOfferPackData;
};
