#include "Devices.h"
#include "app/Game.h"
#include "core/EventDispatcher.h"
#include "net/Http.h"
#include "platform/Device.h"
#include "save/backend/session/NakamaEnvironment.h"
#include "scene/Background.h"
#include "store/DataFolder.h"
#include <filesystem>

constexpr float DeviceFrameSeconds = 0.02f;

Devices::Devices() : _home(DataFolder::Path()), _folders(_home + "-devices") {
    RegisterGame();
    EventDispatcher::Of<AccountChoiceWantedEvent>().Add<&Devices::OnChoiceWanted>(this);
    EventDispatcher::Of<RestartWantedEvent>().Add<&Devices::OnRestartWanted>(this);
}

Devices::~Devices() {
    _world.reset();
    Device::network = Device::Network::Local;
    DataFolder::Open(_home);
    std::filesystem::remove_all(_folders);
}

void Devices::Open(std::string_view device) {
    _world.reset();
    DataFolder::Open(Text(_folders, "/", device));
}

void Devices::Start(std::string_view device) {
    Open(device);
    Content::Open({});
    Content::Put(NakamaServerSettings::File, settings);
    Content::Put("Account.json", R"({"NakamaManager": {"settings": "save/Servers",
        "androidSupportedProviders": ["Google", "Email"], "iOSSupportedProviders": ["Apple", "Email"],
        "debugSupportedProviders": ["Google", "Email"]}})");
    _now += 5;
    _world.emplace();
    Time::SetUtc(_now + clockError);
    server.Data()->clock = _now;
    Content::Get<TemplateFile>("Account")->Make(_world->Root());
    Reload();
}

void Devices::Reload() {
    Backend().StartServer(CloudDataManager::Instance(), {});
    RunUntil([] { return Backend().DatasLoaded(); });
}

void Devices::Frame(float seconds) {
    _now += seconds;
    server.Data()->clock = _now;
    _world->Frame(seconds);
}

void Devices::RunUntil(const std::function<bool()>& hasCome) {
    for (int frames = 0; !hasCome(); Frame(0)) {
        REQUIRE(++frames < 60'000);
        std::this_thread::sleep_for(std::chrono::microseconds(300));
    }
}

// Replies are parsed in the background, and handed over in the frame after that.
void Devices::Settle() {
    WaitForWorker();
    Frame(0);
    while (Http::UnderWay() > 0) {
        RunUntil([] { return Http::UnderWay() == 0; });
        WaitForWorker();
        Frame(0);
    }
}

void Devices::Run(float seconds) {
    Settle();  // a reply that came within the first frame would leave no request to wait for, and yet be unparsed
    for (const double end = _now + seconds; _now < end; Settle()) Frame(DeviceFrameSeconds);
}

bool Devices::Answer(Task<bool> task) {
    RunUntil([&] { return !task.IsRunning(); });
    Settle();
    REQUIRE(task.Answer());
    return *task.Answer();
}

bool Devices::SignInByEmail(std::string password) {
    Backend().SetEmailCredentials(Address, std::move(password));
    return Answer(Backend().LogIn(ELoginType::Email));
}

void Devices::OnChoiceWanted(const AccountChoiceWantedEvent& wanted) {
    const auto* other = FirstOf<CloudChapterData>(wanted.otherData);
    offeredChapter = other ? other->ChapterIndex : -1;
    wanted.closeCallback(choice);
}

std::string Devices::OnServer(const std::string& document) {
    const auto data = server.Data();
    const auto& storage = data->players.at(Backend().UserId()).storage;
    return storage.contains({"PlayerData", document}) ? storage.at({"PlayerData", document}).value : "none";
}

void Devices::WriteAsAnotherDevice(std::string json, const std::string& document) {
    server.Data()->Write(Backend().UserId(), "PlayerData", document, std::move(json));
}

size_t Devices::Writes(std::string_view document) const {
    const auto isOfIt = [&](const ServerRequest& request) { return request.body.find(document) != std::string::npos; };
    return static_cast<size_t>(std::ranges::count_if(server.Requests("PUT /v2/storage"), isOfIt));
}

size_t Devices::Errors(std::string_view words) const {
    size_t count = 0;
    for (size_t i = 0; i < log.lines.size(); ++i)
        count += log.levels[i] == Log::Level::Error && log.lines[i].find(words) != std::string::npos;
    return count;
}
