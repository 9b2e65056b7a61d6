#include "services/sdk/adnetwork/ZelmSdkCallbacks.h"
#include "base/Numbers.h"
#include "scene/Scenes.h"
#include "services/sdk/adnetwork/ZelmLogger.h"

namespace Ostrel::Zelm {

namespace {
constexpr const char* ExecutorName = "ZelmEventExecutor";
constexpr size_t MostSubscribers = 5;

std::mutex queueMutex;
std::vector<std::function<void()>> eventQueue;
std::atomic<bool> isQueueEmpty = true;  // so that a frame without news takes no lock

// A value of a report, whether it came as itself or as a text.
template <class Value> Value ValueOf(const Node& report, std::string_view key, Value otherwise) {
    const Node* value = report.Find(key);
    if (!value || !value->IsValue()) return otherwise;
    if constexpr (std::same_as<Value, std::string>) {
        return value->text;
    } else if constexpr (std::same_as<Value, bool>) {
        const std::string word = LowerCase(value->text);
        return word == "true" || (word != "false" && otherwise);
    } else {
        std::string digits = value->text;
        std::erase(digits, ' ');
        ParseNumber(digits, otherwise);
        return otherwise;
    }
}

template <class... Args>
void InvokeEvent(const ZelmEvent<Args...>& event, const std::string& eventName, const Args&... arguments) {
    const auto handlers = event.Snapshot();
    if (handlers.IsEmpty()) return;
    if (handlers.Count() > MostSubscribers)
        ZelmLogger::LogWarning(Text("Event ", std::prev(handlers.end())->first, " has too many subscribers (>5)"));
    if constexpr (sizeof...(Args) == 2) {
        const auto [first, second] = std::tie(arguments...);
        ZelmLogger::LogDebug(Text("Invoking event: ", eventName, ". Params: ", first, ", ", second.ToString()));
    }
    const auto call = [handlers, arguments...] {
        for (const auto& [name, handler] : handlers) handler(arguments...);
    };
    if (!eventName.ends_with("ImpressionEvent")) return ZelmEventExecutor::ExecuteOnMainThread(call);
    try {
        call();
    } catch (const std::exception& error) {
        ZelmLogger::LogError(Text("Error in event: ", eventName, ", ", error.what()));
    }
}

// Answers whether the report is one about this kind of ads.
template <class... Hidden>
bool ForwardAdEvent(const ZelmSdkCallbacks::Ads<Hidden...>& ads, std::string_view kind, const Node& report,
                    Hidden... hidden) {
    const auto text = [&](std::string_view key) { return ValueOf(report, key, std::string()); };
    const ZelmAdInfo ad{text("name"), text("id"), text("adFormat"), ValueOf(report, "revenue", 0.0),
                        text("creativeId")};
    const auto is = [&](std::string_view what) { return ad.Name == Text("On", kind, what, "Event"); };
    if (is("Loaded")) InvokeEvent(ads.OnAdLoaded, ad.Name, ad);
    else if (is("LoadFailed"))
        InvokeEvent(ads.OnAdLoadFailed, ad.Name,
                    ZelmErrorInfo{ToInt(ValueOf(report, "errorCode", -1.0)), text("errorMessage")});
    else if (is("Displayed")) InvokeEvent(ads.OnAdDisplayed, ad.Name, ad);
    else if (is("Clicked")) InvokeEvent(ads.OnAdClicked, ad.Name, ad);
    else if (is("Impression")) InvokeEvent(ads.OnAdImpression, ad.Name, ad);
    else if (is("Hidden")) InvokeEvent(ads.OnAdHidden, ad.Name, hidden..., ad);
    else return false;
    return true;
}
}

std::string ZelmAdInfo::ToString() const {
    return Text("[ZelmAdInfo: name=", Name, ", id=", Id, ", adFormat=", AdFormat, ", revenue=", Revenue,
                ", creativeId=", CreativeId, "]");
}

std::string ZelmErrorInfo::ToString() const { return Text("[ErrorInfo code: ", Code, ", message: ", Message, "]"); }

void ZelmSdkCallbacks::ForwardEvent(const std::string& eventPropsStr) {
    Mistakes mistakes;
    const Node report = ParseJson(eventPropsStr, "an event of the ad network");
    if (!mistakes.all.empty()) throw std::runtime_error(mistakes.all[0]);
    if (report.kind != Node::Kind::Record)
        return ZelmLogger::LogError("Failed to forward event due to invalid event data");
    const std::string name = ValueOf(report, "name", std::string());
    if (name.empty()) return ZelmLogger::LogError("Event name is missing in the forwarded event data");

    if (name == "OnSdkInitializedEvent")
        return InvokeEvent(OnSdkInitialized, name, ValueOf(report, "isSuccessfullyInitialized", false));
    if (ForwardAdEvent(Interstitial, "Interstitial", report)) return;
    if (ForwardAdEvent(Rewarded, "RewardedAd", report, ValueOf(report, "rewardUser", true))) return;
    ZelmLogger::LogWarning("Unknown Zelm Ads event fired: " + name);
}

void ZelmEventExecutor::InitializeIfNeeded() {
    if (!_instance && World::IsPlaying()) _instance = Scenes::Kept().AddChild(ExecutorName).Add<ZelmEventExecutor>();
}

void ZelmEventExecutor::ExecuteOnMainThread(std::function<void()> callback) {
    if (!callback) return;
    const std::lock_guard lock(queueMutex);
    eventQueue.push_back(std::move(callback));
    isQueueEmpty = false;
}

void ZelmEventExecutor::OnFrame() {
    if (isQueueEmpty) return;
    std::vector<std::function<void()>> due;
    {
        const std::lock_guard lock(queueMutex);
        due.swap(eventQueue);
        isQueueEmpty = true;
    }
    for (const auto& callback : due) {
        try {
            callback();
        } catch (const std::exception& error) {
            Log::Error("[", ExecutorName, "] Exception during event execution: ", error.what());
        }
    }
}

}
