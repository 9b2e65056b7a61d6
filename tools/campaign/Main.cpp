// Prints the campaign as a table, or what one of these words asks for.
#include "app/Game.h"
#include "config/ConfigManager.h"
#include "trial/CampaignReports.h"
#include <cstdio>
#include <string_view>

int main(int count, char** arguments) {
    constexpr std::pair<std::string_view, std::string (*)()> reports[] = {
        {"table", CampaignTable},           {"outline", CampaignOutline}, {"waves", LevelDataJson::ToJson},
        {"stages", RewardJsonData::ToJson}, {"earnings", WaveEarnings},   {"enemies", EnemyCensus}};
    // Without an argument the table is printed; words after the first are ignored.
    const std::string_view wanted = count > 1 ? arguments[1] : "table";
    for (const auto& [name, report] : reports) {
        // The content is loaded only once a name has matched, so an unknown word ends with the
        // usage line and exit code 1 without touching it.
        if (name != wanted) continue;
        RegisterGame();
        OpenContent();
        ConfigManager::LoadAll();
        std::puts(report().c_str());
        return 0;
    }
    std::fputs("campaign [table | outline | waves | stages | earnings | enemies]\n", stderr);
    return 1;
}
