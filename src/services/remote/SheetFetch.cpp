#include "services/remote/SheetFetch.h"
#include "net/Http.h"
#include "services/remote/RemoteConfigManager.h"
#include "services/sdk/Properties.h"

void SheetDataResponse::Describe(Description& response) {
    response.Fields<&SheetDataResponse::status, &SheetDataResponse::data, &SheetDataResponse::error>();
}

void SheetSource::Describe(Description& source) {
    source.Fields<&SheetSource::key, &SheetSource::URL, &SheetSource::GID, &SheetSource::DefaultJson>();
}

static Task<std::optional<std::string>> AskSheet(HttpRequest request, std::string gid) {
    if (!request.address.starts_with("https://")) {
        Log::Error("the address of the sheet ", gid, " is no HTTPS address");
        co_return std::nullopt;
    }
    const HttpReply reply = co_await Http::Send(request);
    if (reply.status == 0 || reply.status >= 400) co_return std::nullopt;
    Log::Info(reply.status == 200 ? "<color=yellow>Successfully got data" : "<color=red>Error while getting data",
              " of Gid: ", gid, "</color>");
    co_return reply.body;
}

Task<std::optional<std::string>> CustomRestClient::GetOnlyJsonData(std::string url, std::string gid) {
    return AskSheet({.address = Text(url, "?gid=", gid)}, gid);
}

Task<std::optional<SheetDataResponse>> CustomRestClient::GetData(std::string baseUrl, std::string sheetURL,
                                                                 std::string gid) {
    Node body;
    SetProperty(body, "gid", gid);
    SetProperty(body, "sheetUrl", sheetURL);
    const HttpRequest request{.method = "POST",
                              .address = baseUrl,
                              .headers = {{"Content-Type", "application/json"}},
                              .body = ToJson(body, JsonForm::Indented)};
    const std::optional<std::string> reply = co_await AskSheet(request, gid);
    SheetDataResponse response;
    if (!reply || !ReadJson(response, *reply, gid)) co_return std::nullopt;
    Log::Info(*reply);
    co_return response;
}

Task<Dictionary<RemoteConfigType, std::string>> EditorFetchAll(std::vector<SheetSource> sources) {
    Dictionary<RemoteConfigType, std::string> texts;
    using enum RemoteConfigType;
    constexpr RemoteConfigType keptInSheets[] = {WinReward, APSAndRequiredPower, Common, WaveEarning};
    for (const SheetSource& source : sources) {
        if (!std::ranges::count(keptInSheets, source.key) || source.URL.empty()) co_return texts;
        const std::optional<std::string> reply = co_await CustomRestClient::GetOnlyJsonData(source.URL, source.GID);
        if (!reply) co_return texts;
        const std::string& json = reply->empty() ? source.DefaultJson : *reply;
        if (!RemoteConfigManager::Apply(source.key, json)) co_return texts;
        texts[source.key] = json;
    }
    Log::Info("All Done");
    co_return texts;
}
