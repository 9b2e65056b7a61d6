#include "services/sdk/OstrelKit.h"
#include "base/BoundedFile.h"
#include "base/Date.h"
#include "core/Singletons.h"
#include "scene/Scenes.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr float AdSeconds = 1.5f;
constexpr size_t MostAnalyticsBytes = 1 << 20;
constexpr const char *FirstDayKey = "publisher.first_day", *RaterShownKey = "publisher.rater_shown";

namespace {
struct Publisher : Singleton<Publisher> {
    bool isInitialised = false;
    Event<> onInitFinished;
    OstrelKit::AdSupply ads;
    Ref<SceneObject> ad, banner;
    Dictionary<std::string, int> sessionContext;
    std::optional<BoundedFile> analytics;
};

template <class Value> void SetProperty(Node& record, std::string name, const Value& value) {
    record.kind = Node::Kind::Record;
    WriteValue(value, record.Add(std::move(name)), {});
}

SceneObject& OpenOwnScreen(std::string_view path) { return Content::Get<TemplateFile>(path)->Make(Scenes::Kept()); }

int DeviceDay() { return static_cast<int>(Time::Utc() / 86400); }

// As on a phone, the game stands still behind it.
void ShowAd(const OstrelKit::Answer& onComplete, std::string_view kind, const std::string& placement) {
    if (!OstrelKit::InterstitialCanBeShown()) return onComplete(false);
    Publisher& publisher = Publisher::Instance();
    publisher.ad = OpenOwnScreen("services/AdScreen");
    Node properties;
    SetProperty(properties, "placement", placement);
    OstrelKit::TrackCustomEventWithContext(kind, properties);
    const float speed = Time::Scale();
    Time::SetScale(0);
    Tween::Delay(*publisher.ad, AdSeconds, [&publisher, onComplete, speed] {
        if (Time::Scale() == 0) Time::SetScale(speed);
        Destroy(*std::exchange(publisher.ad, nullptr));
        onComplete(publisher.ads.isCompleted);
    }).InRealTime();
}
}

void OstrelKit::Initialise() {
    Publisher& publisher = Publisher::Instance();
    if (std::exchange(publisher.isInitialised, true)) return;
    if (!DataFolder::Path().empty())
        publisher.analytics.emplace(DataFolder::PathOf("analytics.jsonl"), MostAnalyticsBytes);
    if (!Preferences::Has(FirstDayKey)) Preferences::SetInt(FirstDayKey, DeviceDay());
    publisher.onInitFinished.Raise();
}

bool OstrelKit::IsInitialised() { return Publisher::Instance().isInitialised; }
Event<>& OstrelKit::OnInitFinished() { return Publisher::Instance().onInitFinished; }

std::string OstrelKit::RemoteValue(RemoteConfigType key) {
    const Node values = Content::Has("services/RemoteValues") ? Content::Read("services/RemoteValues") : Node{};
    const Node* value = values.Find(ToNode(key).text);
    if (!value) return {};
    return value->kind == Node::Kind::Text ? value->text : ToJson(*value);
}

std::string OstrelKit::ServerTime() { return Text("{\"epoch_seconds\":", static_cast<long long>(Time::Utc()), "}"); }

OstrelKit::AdSupply& OstrelKit::Ads() { return Publisher::Instance().ads; }
bool OstrelKit::InterstitialCanBeShown() { return Ads().isReady && !Publisher::Instance().ad; }

void OstrelKit::ShowRewardedVideo(const Answer& onComplete, const std::string& rewardedType) {
    ShowAd(onComplete, "rv_shown", rewardedType);
}

void OstrelKit::ShowInterstitial(const Answer& onComplete, const std::string& interstitialType) {
    ShowAd(onComplete, "fs_shown", interstitialType);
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
    if (!properties.items.empty()) {
        line.items.push_back(properties);
        line.items.back().name = "properties";
    }
    if (!publisher.sessionContext.IsEmpty()) SetProperty(line, "session", publisher.sessionContext);
    publisher.analytics->Add(ToJson(line));
}

void OstrelKit::AddQuibSessionContextParameter(const std::string& key, int value) {
    Publisher::Instance().sessionContext[key] = value;
}

void OstrelKit::OnGameStarted(const std::string& levelNumber, Node properties) {
    SetProperty(properties, "level", levelNumber);
    TrackCustomEventWithContext("game_started", properties);
}

void OstrelKit::OnGameFinished(bool levelComplete, float score, const std::string& levelNumber, Node properties) {
    SetProperty(properties, "level", levelNumber);
    SetProperty(properties, "complete", levelComplete);
    SetProperty(properties, "score", score);
    TrackCustomEventWithContext("game_finished", properties);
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
    if (Preferences::Has(RaterShownKey) || DeviceDay() <= Preferences::GetInt(FirstDayKey, DeviceDay())) return;
    Preferences::SetInt(RaterShownKey, 1);
    OpenOwnScreen("services/Review");
}

void OstrelKit::ShowGDPRSettings() { OpenOwnScreen("services/Privacy"); }
