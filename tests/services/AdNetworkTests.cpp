/*
 * Checks what the ad network's plugin is told and what becomes of its reports. RecordingPlugin
 * stands in for the Java class and keeps calls, signals and the listener, while Phone makes the
 * class lookup return it for as long as the Phone lives. Calls go from ZelmSdk to the plugin, and
 * reports come back through the listener to ZelmSdkCallbacks, most of them by way of the next
 * World frame. Events of OstrelAnalytics feed the signals, whose history in the preferences
 * outlives a Phone.
 */
#include "platform/JavaClass.h"
#include "services/sdk/adnetwork/ZelmAdsSignalsCollector.h"
#include "services/sdk/adnetwork/ZelmDebuggerScreens.h"
#include "services/sdk/adnetwork/ZelmDictionaryConverter.h"
#include "services/sdk/adnetwork/ZelmSdk.h"
#include "services/sdk/adnetwork/ZelmSdkCallbacks.h"
#include "store/Preferences.h"
#include <doctest/doctest.h>
#include <thread>

using namespace Ostrel::Zelm;
using Lines = std::vector<std::string>;

namespace {
struct RecordingPlugin : JavaClass {
    // Turns a call into one line, the method and then its arguments, so that order and values can
    // be compared at once. Signals and the listener are kept apart and leave only the method's
    // name in the line. An argument that is neither of these nor a text has to be a bool, or
    // std::get throws.
    Value CallStatic(std::string_view method, const std::vector<Value>& arguments) override {
        std::string call(method);
        for (const Value& argument : arguments) {
            if (const auto* given = std::get_if<Listener>(&argument)) listener = *given;
            else if (method == "setPublisherSignals") signals = std::get<std::string>(argument);
            else if (const auto* text = std::get_if<std::string>(&argument)) call += " " + *text;
            else call += Text(" ", std::get<bool>(argument));
        }
        calls.push_back(call);
        return true;
    }
    // Calls the listener on a thread of its own, as the real plugin may. Joining keeps the reports
    // in order and makes sure that whatever is handled at once is done on return.
    void Report(const std::string& json) const { std::thread(listener, json).join(); }
    // The key must be among the signals sent last.
    std::string Signal(std::string_view key) const { return ToJson(*ParseJson(signals, "signals").Find(key)); }

    Lines calls;
    std::string signals;
    Listener listener;
};

struct Phone {
    Phone() {
        // Any class name leads to the plugin. The lambda holds this, so the finder must be put
        // back before the Phone is gone.
        JavaClass::find = [this](std::string_view) { return plugin; };
    }
    ~Phone() { JavaClass::find = before; }
    // Members are initialised before the constructor's body runs, so this still gets the finder
    // that was there before.
    const decltype(JavaClass::find) before = JavaClass::find;
    const std::shared_ptr<RecordingPlugin> plugin = std::make_shared<RecordingPlugin>();
    Log::Capture log;
    World world;
};
}

TEST_CASE("the ad network is brought up in order, and without consent learns only a version") {
    Phone phone;
    Ostrel::Screen page;
    ZelmDebuggerScreen().SetupScreen(page);
    std::ranges::find(page.widgets, "Enable Debug Mode", &Ostrel::Screen::Widget::label)->action("");
    // Drops the calls that the button made, so that the list below holds only those of Initialize.
    phone.plugin->calls.clear();

    ZelmSdk::Initialize(ZelmSdkInitializationMode::Standalone, false);
    CHECK(phone.plugin->calls == Lines{"setPublisherSignals", "setSdkParameter enable_self_attribution_tracking true",
                                       "setSdkParameter tcf_mode 2", "setTestMode false", "setVerboseLogging true",
                                       "setSdkParameter diagnostic_sampling_percentage 100", "initialize"});
    // Without consent an ad that loads must neither add to the signals nor leave a session in the
    // preferences.
    OstrelAnalytics::Instance().OnLoaded.Raise({.impressionId = "a"});
    CHECK(phone.plugin->signals == R"({"vesper_version":"1.0.0"})");
    CHECK(!Preferences::Has("prev_ad_session_key"));
}

TEST_CASE("without the plugin no ad is ready, and nothing is logged") {
    Log::Capture log;
    World world;
    ZelmSdk::Initialize(ZelmSdkInitializationMode::Standalone, false);
    ZelmSdk::LoadRewardedAd();
    CHECK(!ZelmSdk::IsRewardedAdReady());
    CHECK(!ZelmSdk::LogSdkStateSnapshot());
    CHECK(log.lines.empty());
}

TEST_CASE("reports from the plugin's thread reach the main one in the next frame, impressions at once") {
    Phone phone;
    ZelmSdk::Initialize(ZelmSdkInitializationMode::Standalone, false);
    Lines heard;
    // Compares thread ids, so each entry tells not only what was heard but also on which thread.
    const auto hear = [&heard, main = std::this_thread::get_id()](const std::string& what) {
        heard.push_back(what + (std::this_thread::get_id() == main ? " here" : " there"));
    };
    auto& ads = ZelmSdkCallbacks::Rewarded;
    // Its exception must be logged and must not keep the handlers after it from running in the
    // same frame.
    ads.OnAdLoaded.Add("test", [](const ZelmAdInfo&) { throw std::runtime_error("cracked"); });
    ads.OnAdLoadFailed.Add("test", [&](const ZelmErrorInfo& error) { hear(error.ToString()); });
    ads.OnAdImpression.Add("test", [&](const ZelmAdInfo& ad) { hear(Text(ad.Revenue)); });
    ads.OnAdHidden.Add("test", [&](bool isDue, const ZelmAdInfo&) { hear(Text(isDue)); });
    // The reports leave fields out on purpose. A failure without details gets code -1 and an empty
    // message, and a hidden ad counts as rewarded unless rewardUser is "False". The last four are
    // no event at all: null, no name, broken JSON and an unknown name.
    for (const char* report :
         {R"({"name": "OnRewardedAdLoadedEvent"})", R"({"name": "OnRewardedAdLoadFailedEvent"})",
          R"({"name": "OnRewardedAdHiddenEvent"})", R"({"name": "OnRewardedAdHiddenEvent", "rewardUser": "False"})",
          R"({"name": "OnRewardedAdImpressionEvent", "revenue": "0.25"})", "null", "{}", "{", R"({"name": "Oops"})"})
        phone.plugin->Report(report);
    // The callbacks are static and the handlers refer to locals, so they must go before the test
    // ends. They go before the frame, yet are heard in it: a queued report keeps the handlers that
    // were there when it came.
    ads.OnAdLoaded.Remove("test");
    ads.OnAdLoadFailed.Remove("test");
    ads.OnAdImpression.Remove("test");
    ads.OnAdHidden.Remove("test");

    CHECK(heard == Lines{"0.25 there"});
    phone.world.Frame(0.02f);
    CHECK(heard == Lines{"0.25 there", "[ErrorInfo code: -1, message: ] here", "true here", "false here"});
    CHECK(phone.log.Has("[ZelmEventExecutor] Exception during event execution: cracked"));
    CHECK(phone.log.Has("[ZelmSdk] Failed to forward event due to invalid event data"));
    CHECK(phone.log.Has("[ZelmSdk] Event name is missing in the forwarded event data"));
    CHECK(phone.log.Has("[ZelmSdk] Unknown Zelm Ads event fired: Oops"));
    CHECK(std::ranges::count(phone.log.levels, Log::Level::Error) == 4);
}

TEST_CASE("the signals follow the last ads of a session and the first of an install") {
    const auto adsIn = [](const Phone& phone, const char* key) {
        return ParseJson(phone.plugin->Signal(key), key).items;
    };
    {
        // The first session. Its Phone ends with the block, and what the second one knows of it
        // comes from the preferences.
        Phone phone;
        ZelmSdk::Initialize(ZelmSdkInitializationMode::WithMediation, true, {}, {.licenseKey = "secret"});
        OstrelAnalytics& analytics = OstrelAnalytics::Instance();
        // One ad more than the 20 that are kept, so ad 0 drops out and ad 1, with revenue 1, moves
        // to the front.
        for (int i = 0; i < 21; ++i)
            analytics.OnLoaded.Raise({.isRewarded = true, .impressionId = Text(i), .revenue = i});
        analytics.OnImpression.Raise({.isRewarded = true, .revenue = 0.5});
        analytics.OnClicked.Raise({.isRewarded = true});
        // 2999 ms are reported as a duration of 2, since only whole seconds count.
        analytics.OnClosed.Raise({.isRewarded = true, .impressionId = "1", .hasRewarded = true, .milliseconds = 2999});
        analytics.OnLoadRequest.Raise({.impressionId = "next"});

        const auto ads = adsIn(phone, "last_x_session_desc");
        REQUIRE(ads.size() == 20);
        for (const auto& [key, value] :
             {std::pair{"cpm", "1"}, {"duration", "2"}, {"is_shown", "1"}, {"is_clicked", "1"}, {"is_skipped", "0"}})
            CHECK(ads[0].Find(key)->text == value);
        // 21 ads were loaded, and the request after them is the 22nd.
        CHECK(phone.plugin->Signal("rv_load_index") == "22");
        CHECK(phone.plugin->Signal("contextsdk_signals") == "{}");
        // With mediation the plugin gets no listener, unlike in the standalone mode.
        CHECK(!phone.plugin->listener);
        for (const std::string& line : phone.log.lines) CHECK(line.find("secret") == std::string::npos);
    }
    Phone phone;
    ZelmSdk::Initialize(ZelmSdkInitializationMode::WithMediation, true);
    // Revenue of the session starts again at 0, while that since the install keeps the 0.5 of the
    // one impression. The revenues of ads that were merely loaded aren't added.
    CHECK(phone.plugin->Signal("rev_gen") == R"({"fs":0,"rv":0})");
    CHECK(phone.plugin->Signal("rev_gen_since_install") == R"({"fs":0,"rv":0.5})");
    CHECK(phone.plugin->Signal("rv_click_count_since_install") == "1");
    // The last 20 ads of that session were 1 to 20, and the first 20 of the install 0 to 19, so
    // the two lists end differently.
    CHECK(adsIn(phone, "prev_x_session_desc").back().Find("cpm")->text == "20");
    CHECK(adsIn(phone, "first_x_session_desc").back().Find("cpm")->text == "19");
}

TEST_CASE("texts become the values that they read as") {
    Dictionary<std::string, std::string> texts;
    // The count is taken before the entry is added, so the keys run from 0 to 3. "7 up" stays a
    // text because a number must fill the whole of it.
    for (const char* text : {"True", "7", "0.5", "7 up"}) texts[Text(texts.Count())] = text;
    CHECK(ToJson(ZelmDictionaryConverter::ConvertValues(texts)) == R"({"0":true,"1":7,"2":0.5,"3":"7 up"})");
}
