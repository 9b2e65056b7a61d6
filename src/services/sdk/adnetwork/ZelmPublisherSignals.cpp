/*
 * Gathers facts about the session and hands them to the ad network as one JSON text.
 * ZelmPublisherSignals::Initialize creates the two collectors if there is consent, and then sends
 * for the first time. From then on the collectors keep their numbers through the events of
 * OstrelAnalytics, and OnAdStep refreshes the context signals and sends again after a load request
 * or a load. Collect joins the parts, and Send keeps the text for later display before passing it
 * to ZelmSdk.
 */
#include "services/sdk/adnetwork/ZelmPublisherSignals.h"
#include "platform/Device.h"
#include "services/sdk/adnetwork/Signals.h"
#include "services/sdk/adnetwork/ZelmLogger.h"
#include "services/sdk/adnetwork/ZelmSdk.h"

namespace Ostrel::Zelm {

constexpr const char *SessionStartKey = "session_start_date_key", *AttributionKey = "attribution_data_key";

// The start of the previous session has to be read before the body writes this session's start
// under the same key. The number of games is noted so that AddTo can tell those of this session
// apart.
ZelmAppSignalsCollector::ZelmAppSignalsCollector()
    : _startTime(Date::FromUnix(Time::Utc())),
      _previousSessionStartDate(Preferences::GetText(SessionStartKey)),
      _attributionData(ReadStored<OstrelAnalytics::Attribution>(AttributionKey)),
      _initialGameCount(OstrelAnalytics::Instance().storage.gameCount) {
    Preferences::SetText(SessionStartKey, DateText(_startTime));
    OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    analytics.OnGameFinished.Add<&ZelmAppSignalsCollector::OnGameFinished>(this);
    analytics.OnPerformanceMetrics.Add<&ZelmAppSignalsCollector::OnPerformanceMetrics>(this);
    analytics.OnAttributionChanged.Add<&ZelmAppSignalsCollector::OnAttributionChanged>(this);
}

void ZelmAppSignalsCollector::OnGameFinished(bool isWon, int milliseconds) {
    _gameWonCount += isWon;
    // Each game is cut to whole seconds before it is added: two games of 1900 ms count as 2
    // seconds, not 3.
    _playSeconds += milliseconds / 1000;
}

// The newest numbers replace the old ones; they are not summed.
void ZelmAppSignalsCollector::OnPerformanceMetrics(int badFrames, int terribleFrames) {
    _badFrames = badFrames;
    _terribleFrames = terribleFrames;
}

// Stored as well, so that the next session knows it from its start, before any such event.
void ZelmAppSignalsCollector::OnAttributionChanged(const OstrelAnalytics::Attribution& attribution) {
    _attributionData = attribution;
    Preferences::SetText(AttributionKey, WriteJson(attribution));
}

void ZelmAppSignalsCollector::AddTo(Node& signals) const {
    const OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    // Two records of their own, which go into the signals under perf_metrics and attribution.
    Node frames, attribution;
    AddSignal(frames, "bad_frames", _badFrames);
    AddSignal(frames, "terrible_frames", _terribleFrames);
    AddSignal(attribution, "network", _attributionData.Network);
    AddSignal(attribution, "campaign", _attributionData.Campaign);
    AddSignal(attribution, "cost_type", _attributionData.CostType);
    AddSignal(attribution, "cost_amount", _attributionData.CostAmount);
    AddSignal(attribution, "cost_currency", _attributionData.CostCurrency);

    AddSignal(signals, "vesper_version", Device::Version());
    AddSignal(signals, "ostrelkit_version", OstrelAnalytics::Version);
    AddSignal(signals, "plugin_version", ZelmSdk::PluginVersion);
    AddSignal(signals, "session_id", analytics.sessionId);
    AddSignal(signals, "install_date", DateText(analytics.storage.firstLaunch));
    AddSignal(signals, "session_start_date", DateText(_startTime));
    AddSignal(signals, "prev_session_start_date", _previousSessionStartDate);
    AddSignal(signals, "app_open_count_since_install", analytics.storage.launchCount);
    AddSignal(signals, "session_count_since_install", analytics.storage.launchCount);
    AddSignal(signals, "quib_user_id", analytics.storage.userId);
    AddSignal(signals, "mmp_id", analytics.attributionUserId);
    AddSignal(signals, "game_count_since_install", analytics.storage.gameCount);
    // Games since this collector was made: with 10 at the start and 12 now, it is 2.
    AddSignal(signals, "game_count", analytics.storage.gameCount - _initialGameCount);
    AddSignal(signals, "perf_metrics", frames);
    AddSignal(signals, "game_count_success", _gameWonCount);
    AddSignal(signals, "play_time", _playSeconds);
    // Stays at 0 if the clock is set back to before the start.
    AddSignal(signals, "total_time", std::max(0LL, static_cast<long long>(Date::FromUnix(Time::Utc()) - _startTime)));
    AddSignal(signals, "attribution", attribution);
}

void ZelmPublisherSignals::Initialize(bool consent, const ZelmContextSDKConfiguration& contextSDKConfiguration) {
    // The flag is set before the work, so a second call does nothing, even with another consent or
    // after an error.
    if (std::exchange(_isInitialized, true)) return;
    try {
        if (consent) StartCollecting(contextSDKConfiguration);
        // Outside the condition: without consent Collect still gives its short answer, and that is
        // sent.
        Send();
    } catch (const std::exception& error) {
        ZelmLogger::LogError(Text("Zelm publisher signals: initialization error: ", error.what()));
    }
}

// The collectors hear of each step first, so what is sent after it is up to date.
void ZelmPublisherSignals::StartCollecting(const ZelmContextSDKConfiguration& contextSDKConfiguration) {
    _appSignalsCollector.emplace();
    _adsSignalsCollector.emplace();
    // The context library is set up before the handlers below are added, since OnAdStep asks it at
    // each step.
    ZelmContextSDK::Instance().Initialize(contextSDKConfiguration);
    OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    analytics.OnLoadRequest.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::LoadRequest);
    analytics.OnLoaded.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::Loaded);
    analytics.OnShown.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::Shown);
    analytics.OnShowFailed.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::ShowFailed);
    analytics.OnClicked.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::Clicked);
    analytics.OnClosed.Add<&ZelmPublisherSignals::OnAdStep>(this, Step::Closed);
}

void ZelmPublisherSignals::OnAdStep(const OstrelAnalytics::Ad& ad, Step step) {
    // In the order of Step, whose number is the index. A new step needs its trigger at the same
    // place in this table.
    static constexpr const char* triggers[] = {"ad_load_request", "ad_loaded",  "ad_shown",
                                               "ad_show_failed",  "ad_clicked", "ad_closed"};
    ZelmContextSDK& context = ZelmContextSDK::Instance();
    context.RefreshSignal(triggers[static_cast<int>(step)], ad.impressionId);
    // After an ad is closed the library is also asked about the moment before the next bid.
    if (step == Step::Closed) context.RefreshBeforeBid();
    // The other steps change what the collectors know, and that goes out with the next request or
    // load.
    if (step == Step::LoadRequest || step == Step::Loaded) Send();
}

Node ZelmPublisherSignals::Collect() const {
    Node signals;
    // The collectors exist only after consent, so their absence stands for the lack of it.
    if (!_appSignalsCollector) {
        AddSignal(signals, "vesper_version", OstrelAnalytics::Version);
        return signals;
    }
    _appSignalsCollector->AddTo(signals);
    _adsSignalsCollector->AddTo(signals);
    // What the library has now, not the answer saved by RefreshSignal, which may still be on its
    // way.
    AddSignal(signals, "contextsdk_signals", ZelmContextSDK::Instance().GetLatestSignals());
    return signals;
}

// Catches errors here because it also runs inside an ad event, whose sender should not have to
// deal with them.
void ZelmPublisherSignals::Send() {
    try {
        // Kept before it is handed over, so the text can be looked at even if the call fails. If
        // collecting fails, the former text stays.
        _lastCollectedSignals = ToJson(Collect());
        ZelmSdk::SetPublisherSignals(_lastCollectedSignals);
    } catch (const std::exception& error) {
        ZelmLogger::LogError(Text("Send Publisher Signals error: ", error.what()));
    }
}

}
