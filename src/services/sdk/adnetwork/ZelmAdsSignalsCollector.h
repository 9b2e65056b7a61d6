#pragma once
#include "services/sdk/OstrelAnalytics.h"

namespace Ostrel::Zelm {

// One ad that was loaded, and perhaps seen.
struct ZelmAdData {
    static void Describe(Description& ad);
    void Merge(const ZelmAdData& later);  // what is known stays, but for its date and whether it was shown
    Node ToDictionary() const;

    std::string Id, Placement;  // "fs" comes by itself, "rv" is rewarded
    std::optional<std::string> AdNetwork;
    std::optional<double> Cpm;
    std::optional<std::string> CreativeId, ReviewCreativeId;
    bool IsShown = false;
    std::optional<bool> IsClicked;
    std::optional<int> Duration;  // seconds
    std::optional<bool> IsSkipped;
    std::string Date;
    std::optional<std::string> PromotedAppId;
};

// Follows the ads of this session, and remembers the first ones of the install and those of the session before.
class ZelmAdsSignalsCollector : public Tracked {
public:
    ZelmAdsSignalsCollector();
    void AddTo(Node& signals) const;

private:
    using Ad = OstrelAnalytics::Ad;
    struct ZelmAdsAmount {
        static void Describe(Description& amount);
        double FsAmount = 0, RvAmount = 0;
    };
    struct Placement {
        const char *name, *clickCountKey;
        double ZelmAdsAmount::* amount;
        int loadIndex = 1, clickCount = 0;
        std::string impressionId;
        // Of the last ad.
        std::optional<std::string> reviewCreativeId, promotedAppId;
        bool isClicked = false;
        double cpm = 0;
    };

    Placement& PlacementOf(const Ad& ad) { return ad.isRewarded ? _rv : _fs; }
    ZelmAdData RecordOf(const Ad& ad);
    void OnLoadRequest(const Ad& ad);
    void OnLoaded(const Ad& ad);
    void OnShown(const Ad& ad);
    void OnImpression(const Ad& ad);
    void OnClicked(const Ad& ad);
    void OnClosed(const Ad& ad);
    void OnAdReview(const Ad& ad) { PlacementOf(ad).reviewCreativeId = ad.creative; }
    void OnAdIncident(const OstrelAnalytics::Incident& incident);
    void Remember(const ZelmAdData& ad);

    Placement _fs{"fs", "fs_click_count_key", &ZelmAdsAmount::FsAmount};
    Placement _rv{"rv", "rv_click_count_key", &ZelmAdsAmount::RvAmount};
    int _loadRequestCount = 0;
    std::string _currentAdId;
    bool _isRvSkipped = false;
    ZelmAdsAmount _sessionRevenue, _totalRevenue;
    std::vector<ZelmAdData> _firstSessionAdsList, _activeSessionAdsQueue, _prevSessionAdsList;
};

}
