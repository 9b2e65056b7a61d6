#include "services/sdk/OstrelKit.h"
#include "base/BoundedFile.h"
#include "base/Date.h"
#include "core/Singletons.h"
#include "platform/Device.h"
#include "scene/Scenes.h"
#include "services/sdk/OstrelAnalytics.h"
#include "services/sdk/Properties.h"
#include "services/sdk/adnetwork/ZelmSdk.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr float AdSeconds = 1.5f;
constexpr size_t MostAnalyticsBytes = 1 << 20;
constexpr const char* RaterShownKey = "publisher.rater_shown";

namespace {
struct Publisher : Singleton<Publisher> {
    bool isInitialised = false;
    Node remoteValues;
    Event<> onInitFinished;
    double gameStart = 0;
    OstrelKit::AdSupply ads;
    bool wasRewardedLoaded = false;
    Event<bool> onRewardedLoaded;
    Ref<SceneObject> ad, banner;
    Dictionary<std::string, int> sessionContext;
    std::optional<BoundedFile> analytics;
};

SceneObject& OpenOwnScreen(std::string_view path) { return Content::Get<TemplateFile>(path)->Make(Scenes::Kept()); }

// As on a phone, the game stands still behind it.
void ShowAd(const OstrelKit::Answer& onComplete, bool isRewarded, const std::string& placement) {
    if (!OstrelKit::InterstitialCanBeShown()) return onComplete(false);
    Publisher& publisher = Publisher::Instance();
    publisher.ad = OpenOwnScreen("services/AdScreen");
    Node properties;
    SetProperty(properties, "placement", placement);
    OstrelKit::TrackCustomEventWithContext(isRewarded ? "rv_shown" : "fs_shown", properties);
    OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    ++(isRewarded ? analytics.storage.rewardedCount : analytics.storage.interstitialCount);
    analytics.Save();
    const OstrelAnalytics::Ad ad{
        .isRewarded = isRewarded, .impressionId = Device::NewId(), .milliseconds = static_cast<int>(AdSeconds * 1000)};
    analytics.OnShown.Raise(ad);
    const float speed = Time::Scale();
    Time::SetScale(0);
    Tween::Delay(*publisher.ad, AdSeconds, [&publisher, onComplete, speed, ad] {
        if (Time::Scale() == 0) Time::SetScale(speed);
        Destroy(*std::exchange(publisher.ad, nullptr));
        OstrelAnalytics::Ad closed = ad;
        if (ad.isRewarded) closed.hasRewarded = publisher.ads.isCompleted;
        OstrelAnalytics::Instance().OnClosed.Raise(closed);
        onComplete(publisher.ads.isCompleted);
    }).InRealTime();
}
}

void OstrelKit::Initialise() {
    Publisher& publisher = Publisher::Instance();
    if (std::exchange(publisher.isInitialised, true)) return;
    if (!DataFolder::Path().empty())
        publisher.analytics.emplace(DataFolder::PathOf("analytics.jsonl"), MostAnalyticsBytes);
    publisher.remoteValues = Content::Read("services/RemoteValues");
    OstrelAnalytics::Instance().BeginSession();
    // Nobody has been asked for consent, so the ad network learns nothing of the player.
    Ostrel::Zelm::ZelmSdk::Initialize(Ostrel::Zelm::ZelmSdkInitializationMode::WithMediation, false);
    publisher.onInitFinished.Raise();
}

bool OstrelKit::IsInitialised() { return Publisher::Instance().isInitialised; }
Event<>& OstrelKit::OnInitFinished() { return Publisher::Instance().onInitFinished; }

std::string OstrelKit::RemoteValue(RemoteConfigType key) {
    const Node* value = Publisher::Instance().remoteValues.Find(ToNode(key).text);
    if (!value) return {};
    return value->kind == Node::Kind::Text ? value->text : ToJson(*value);
}

std::string OstrelKit::ServerTime() { return Text("{\"epoch_seconds\":", static_cast<long long>(Time::Utc()), "}"); }

OstrelKit::AdSupply& OstrelKit::Ads() { return Publisher::Instance().ads; }
bool OstrelKit::InterstitialCanBeShown() { return Ads().isReady && !Publisher::Instance().ad; }

Event<bool>& OstrelKit::OnRewardedVideoLoaded() { return Publisher::Instance().onRewardedLoaded; }

void OstrelKit::NoticeAds() {
    const bool isLoaded = IsRewardedVideoAvailable();
    if (std::exchange(Publisher::Instance().wasRewardedLoaded, isLoaded) != isLoaded)
        OnRewardedVideoLoaded().Raise(isLoaded);
}

void OstrelKit::ShowRewardedVideo(const Answer& onComplete, const std::string& rewardedType) {
    ShowAd(onComplete, true, rewardedType);
}

void OstrelKit::ShowInterstitial(const Answer& onComplete, const std::string& interstitialType) {
    ShowAd(onComplete, false, interstitialType);
}

void OstrelKit::ShowBanner() {
    if (Ref<SceneObject>& banner = Publisher::Instance().banner; !banner) banner = OpenOwnScreen("services/Banner");
}

void OstrelKit::HideBanner() {
    if (SceneObject* banner = std::exchange(Publisher::Instance().banner, nullptr)) Destroy(*banner);
}

void OstrelKit::OnRewardedVideoButtonShown(const std::string& rewardedType) {
    Node properties;
    SetProperty(properties, "placement", rewardedType);
    TrackCustomEventWithContext("rv_button_shown", properties);
}

void OstrelKit::TrackCustomEventWithContext(std::string_view eventName, const Node& properties) {
    Publisher& publisher = Publisher::Instance();
    OnEventTracked.Raise(eventName, properties);
    if (!publisher.analytics) return;
    Node line;
    SetProperty(line, "time", Date::FromUnix(Time::Utc()));
    SetProperty(line, "event", std::string(eventName));
    if (!properties.items.empty()) SetProperty(line, "properties", properties);
    if (!publisher.sessionContext.IsEmpty()) SetProperty(line, "session", publisher.sessionContext);
    publisher.analytics->Add(ToJson(line));
}

void OstrelKit::AddQuibSessionContextParameter(const std::string& key, int value) {
    Publisher::Instance().sessionContext[key] = value;
}

void OstrelKit::OnGameStarted(const std::string& levelNumber, Node properties) {
    SetProperty(properties, "level", levelNumber);
    Publisher::Instance().gameStart = Time::Real();
    TrackCustomEventWithContext("game_started", properties);
}

void OstrelKit::OnGameFinished(bool levelComplete, float score, const std::string& levelNumber, Node properties) {
    SetProperty(properties, "level", levelNumber);
    SetProperty(properties, "complete", levelComplete);
    SetProperty(properties, "score", score);
    TrackCustomEventWithContext("game_finished", properties);
    OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    ++analytics.storage.gameCount;
    analytics.Save();
    analytics.OnGameFinished.Raise(levelComplete,
                                   static_cast<int>((Time::Real() - Publisher::Instance().gameStart) * 1000));
}

void OstrelKit::OnItemTransaction(const Transaction::TransactionInfo& transaction) {
    Node properties;
    SetProperty(properties, "item", transaction.itemName);
    SetProperty(properties, "item_type", transaction.itemType);
    SetProperty(properties, "units", transaction.nbUnits);
    SetProperty(properties, "type", transaction.transactionType);
    SetProperty(properties, "level", transaction.level);
    SetProperty(properties, "unit_cost", transaction.unitCost);
    SetProperty(properties, "currency_used", transaction.currencyUsed);
    SetProperty(properties, "balance", transaction.balance);
    SetProperty(properties, "placement", transaction.placement);
    SetProperty(properties, "sub_placement", transaction.subPlacement);
    SetProperty(properties, "placement_id", transaction.placementId);
    std::ranges::copy(transaction.eventContextProperties.items, std::back_inserter(properties.items));
    TrackCustomEventWithContext("item_transaction", properties);
}

void OstrelKit::OnGamePauseButtonClicked(bool pauseStatus) {
    Node properties;
    SetProperty(properties, "paused", pauseStatus);
    TrackCustomEventWithContext("pause_clicked", properties);
}

void OstrelKit::TryToShowAppRater() {
    if (Preferences::Has(RaterShownKey)) return;
    Preferences::SetInt(RaterShownKey, 1);
    OpenOwnScreen("services/Review");
}

void OstrelKit::ShowGDPRSettings() { OpenOwnScreen("services/Privacy"); }
