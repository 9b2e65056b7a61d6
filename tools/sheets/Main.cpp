// Prints remote values, ready for content/services/RemoteValues.json.
#include "app/Game.h"
#include "services/remote/RemoteRecords.h"
#include "services/remote/SheetFetch.h"
#include <cstdio>
#include <fstream>
#include <thread>

constexpr const char* Usage =
    R"(sheets SOURCES   fetches them from a spreadsheet: [{"key": "WinReward", "URL": "https://...", "GID": "42"}, ...]
sheets shop      the text of MainShop for what the shop asks and gives today
)";

int main(int count, char** words) {
    if (count != 2) {
        std::fputs(Usage, stderr);
        return 2;
    }
    RegisterGame();
    OpenContent();
    Log::ShowFrom(Log::Level::Info);
    World world;
    if (std::string_view(words[1]) == "shop") return std::puts(MainShopAsRemoteText().c_str()) < 0;

    std::ifstream file(words[1]);
    std::vector<SheetSource> sources;
    if (!ReadJson(sources, std::string(std::istreambuf_iterator<char>(file), {}), words[1])) return 1;
    const auto fetch = EditorFetchAll(sources);
    for (; fetch.IsRunning(); world.Frame(0.01f)) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    if (!fetch.Answer()) return 1;
    std::puts(WriteJson(*fetch.Answer(), JsonForm::Indented).c_str());
    if (fetch.Answer()->Count() == sources.size()) return 0;
    std::fputs("Not all of them could be fetched.\n", stderr);
    return 1;
}
