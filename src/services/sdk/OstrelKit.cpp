#include "services/sdk/OstrelKit.h"
#include "assets/Template.h"
#include "base/Date.h"
#include "base/Log.h"
#include "scene/Scenes.h"
#include "toolkit/studio/StudioHelper.h"
#include "tween/Tween.h"

constexpr float AdSeconds = 1.5f;

void OstrelKit::Initialise() {
    _isInitialised = true;
    World::AtEnd([] { _isInitialised = false; });
    _onInitFinished.Raise();
}

std::string OstrelKit::RemoteValue(RemoteConfigType key) {
    const Node values = Content::Has("services/RemoteValues") ? Content::Read("services/RemoteValues") : Node{};
    const Node* value = values.Find(ToNode(key).text);
    if (!value) return {};
    return value->kind == Node::Kind::Text ? value->text : ToJson(*value);
}

std::string OstrelKit::ServerTime() { return Text("{\"epoch_seconds\":", static_cast<long long>(Time::Utc()), "}"); }

void OstrelKit::ShowAd(const std::function<void(bool isSuccess)>& onComplete, const std::string& placement) {
    SceneObject& screen = Content::Get<TemplateFile>("services/AdScreen")->Make(Scenes::Kept());
    TrackCustomEvent("ad_shown", ToNode(placement));
    Tween::Delay(screen, AdSeconds, [&screen, onComplete] {
        Destroy(screen);
        if (onComplete) onComplete(true);
    }).InRealTime();
}

void OstrelKit::TrackCustomEvent(std::string_view eventName, const Node& properties) {
    Log::Info("[Analytics] ", eventName, " ", ToJson(properties));
}
