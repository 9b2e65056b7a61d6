#pragma once
#include "toolkit/studio/StudioHelper.h"

// Brings tables from a spreadsheet's web app to a developer: tools/sheets. A player's game never asks there, and
// nothing but HTTPS is asked at all.

struct SheetDataResponse {
    static void Describe(Description& response);
    int status = 0;
    std::vector<std::vector<std::string>> data;  // rows of cells
    std::string error;
};

// A request that fails has no answer.
struct CustomRestClient {
    static Task<std::optional<std::string>> GetOnlyJsonData(std::string url, std::string gid);
    static Task<std::optional<SheetDataResponse>> GetData(std::string baseUrl, std::string sheetURL, std::string gid);
};

// Where the text of one remote key is kept.
struct SheetSource {
    static void Describe(Description& source);
    RemoteConfigType key{};
    std::string URL, GID;
    std::string DefaultJson;  // stands for an empty reply
};

// Fetches and applies one after another, and stops at the first that fails or is kept in no sheet. Answers with the
// good texts by their keys, as content/services/RemoteValues.json holds them.
Task<Dictionary<RemoteConfigType, std::string>> EditorFetchAll(std::vector<SheetSource> sources);
