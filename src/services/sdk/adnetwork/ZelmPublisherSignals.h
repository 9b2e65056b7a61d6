#pragma once
#include "services/sdk/adnetwork/ZelmAdsSignalsCollector.h"
#include "services/sdk/adnetwork/ZelmContextSDK.h"

namespace Ostrel::Zelm {

// Follows the session: how long and how well the player plays, and how he came to the game.
class ZelmAppSignalsCollector : public Tracked {
public:
    ZelmAppSignalsCollector();
    void AddTo(Node& signals) const;

private:
    void OnGameFinished(bool isWon, int milliseconds);
    void OnPerformanceMetrics(int badFrames, int terribleFrames);
    void OnAttributionChanged(const OstrelAnalytics::Attribution& attribution);

    Date _startTime;
    std::string _previousSessionStartDate;
    OstrelAnalytics::Attribution _attributionData;
    int _initialGameCount, _gameWonCount = 0, _playSeconds = 0, _badFrames = 0, _terribleFrames = 0;
};

// What the ad network is told about the game and its ads: at the start, and whenever an ad is asked for or loaded.
// Without the player's consent that is only a version, and nothing is collected or kept. All of it lives on the main
// thread.
class ZelmPublisherSignals : public Singleton<ZelmPublisherSignals> {
public:
    void Initialize(bool consent, const ZelmContextSDKConfiguration& contextSDKConfiguration);  // once
    const std::string& GetLastCollectedSignals() const { return _lastCollectedSignals; }

private:
    enum class Step { LoadRequest, Loaded, Shown, ShowFailed, Clicked, Closed };
    void StartCollecting(const ZelmContextSDKConfiguration& contextSDKConfiguration);
    void OnAdStep(const OstrelAnalytics::Ad& ad, Step step);
    Node Collect() const;
    void Send();

    bool _isInitialized = false;
    std::optional<ZelmAppSignalsCollector> _appSignalsCollector;
    std::optional<ZelmAdsSignalsCollector> _adsSignalsCollector;
    std::string _lastCollectedSignals;
};

}
