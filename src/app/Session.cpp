#include "app/Session.h"
#include "app/Game.h"
#include "base/Random.h"
#include "config/tables/UnitTables.h"
#include "core/SceneLoader.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "net/Http.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/session/NakamaEnvironment.h"
#include "save/backend/sync/NakamaStorage.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "scene/Background.h"
#include "skills/screens/CommanderUnlockRoot.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"
#include <filesystem>
#include <thread>

// Those whom the player's level has brought. The game hasn't loaded its tables yet.
static std::string SettledCommanders(const Opening& opening) {
    CloudPlayerLevelData player;
    if (const auto saved = opening.save.find("CloudPlayerLevelData"); saved != opening.save.end())
        ReadJson(player, saved->second, saved->first);
    OpenContent();
    CommanderConfigTable table;
    if (std::string text; Content::ReadFile(table.File(), text)) table.ParseConfigure(text);

    CloudCommanderData commanders;
    for (const CommanderConfig& row : table.Rows())
        commanders.CommanderList[row.Id] = {.Level = row.StartingLevel, .IsUnlock = row.UnlockLevel <= player.Level};
    return WriteJson(commanders);
}

static void SettleIn(Opening& opening) {
    opening.save.emplace("CloudCommanderData", SettledCommanders(opening));
    for (const char* feature : {"Fund", "Offline", "Artifact", "ChestPity", "BattlePass", "NewbieSevenDay"})
        opening.preferences.emplace(Text("ui lock id", feature), 1);
    for (const int commander : {1, 2, 3})
        opening.preferences.emplace(CommanderUnlockRoot::GetCommanderAnnouncementShownKey(commander), 1);
    opening.preferences.emplace("commander_onboarding", 1);
    opening.preferences.emplace("qj_last_saved_chapter", opening.chapter);
    opening.preferences.emplace("starter_pack_popup", 1);
    opening.save.emplace("CloudOfferPackData", R"({"cloudOfferPackData": {"vip_monthly": true, "vip_yearly": true,
                                                                          "vip_monthlyProNew": true}})");
    opening.save.emplace("CloudTutorialData", R"({"tutorial_d": {"1": true, "2": true, "3": true, "4": true, "5": true,
                                                                 "6": true, "7": true, "8": true}})");
}

Session::Session(Opening opening) : _opening(std::move(opening)) {
    if (_opening.chapter > 0 && !_opening.isNewcomer) SettleIn(_opening);
    if (_opening.chapter > 0 || _opening.stage > 0)
        _opening.save.emplace("CloudChapterData",
                              Text(R"({"ch_d_ci":)", _opening.chapter, R"(,"ch_d_si":)", _opening.stage, "}"));
    for (const auto& [document, json] : _opening.save) NakamaStorage::WriteToLocal(document, json);
    for (const auto& [key, value] : _opening.preferences) Preferences::SetInt(key, value);
    for (const auto& [key, json] : _opening.stored) DataFolder::Save(SaveStore::FileOf(key), json);
    Random::Seed(_opening.seed);
    Start();
}

void Session::Start() {
    OpenContent();  // anew: what a run changes in its assets ends with it
    if (!_opening.remote.empty()) {
        Node values{.kind = Node::Kind::Record};
        for (const auto& [key, json] : _opening.remote) WriteValue(json, values.Add(key), {});
        Content::Put("services/RemoteValues.json", ToJson(values));
    }
    if (!_opening.servers.empty()) Content::Put(NakamaServerSettings::File, _opening.servers);
    _world.emplace();
    Time::SetUtc(_opening.clock.ToUnix());
    if (!_opening.language.empty()) SettingLanguageMenu::Choose(_opening.language);
    SettingLanguageMenu::ApplyChoice();
    if (const auto scene = Scenes::Load(_opening.scene); scene.HasFailed()) throw std::runtime_error(scene.Error());
}

bool Session::IsLoading() {
    const SceneLoader* loader = SceneLoader::Instance();
    return loader && !loader->IsOutOfTheWay();
}

void Session::Pass(double seconds) {
    Time::Skip(seconds);
    Time::SetUtc(Time::Utc() + seconds);
}

void Session::LetOthersCatchUp(float frameSeconds) {
    WaitForWorker();
    if (Http::UnderWay() > 0) std::this_thread::sleep_for(std::chrono::duration<float>(frameSeconds));
}

// In frames that take no time: for the game it is over.
void Session::SendLast() {
    constexpr auto Pause = std::chrono::milliseconds(5), Patience = std::chrono::milliseconds(3000);
    if (!_world || !NakamaManager::Instance()) return;
    const Task<bool> sending = NakamaManager::Instance()->SendPending();
    for (auto waited = Pause; sending.IsRunning() && waited < Patience; waited += Pause) {
        std::this_thread::sleep_for(Pause);
        _world->Frame(0);
    }
}

void Session::Restart(double secondsAway) {
    SendLast();
    _opening.clock = Date::FromUnix(Time::Utc() + secondsAway);
    _world.reset();
    Start();
}

void Session::Kill(double secondsAway) {
    _opening.clock = Date::FromUnix(Time::Utc() + secondsAway);
    const std::string folder = DataFolder::Path(), remains = folder + ".killed";
    DataFolder::Flush();
    std::filesystem::copy(folder, remains, std::filesystem::copy_options::recursive);
    _world.reset();
    DataFolder::Flush();
    DataFolder::Open(remains);  // lets go of the other
    std::filesystem::remove_all(folder);
    std::filesystem::copy(remains, folder, std::filesystem::copy_options::recursive);
    DataFolder::Open(folder);
    std::filesystem::remove_all(remains);
    Start();
}
