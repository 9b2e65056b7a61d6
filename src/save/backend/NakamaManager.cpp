#include "save/backend/NakamaManager.h"
#include "platform/Device.h"
#include "render/Display.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/AuthProviders.h"
#include "save/backend/sync/DataManager.h"
#include "save/backend/sync/NakamaAccountMergeHandler.h"
#include "services/sdk/OstrelKit.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr int FramesBetweenTicks = 120;
constexpr int FramesBetweenWrites = FramesBetweenTicks / 2;  // the disk takes its time, and a kill may lose only a tick
constexpr const char* OstrelIdKey = "OstrelID";

void NakamaManager::Describe(Description& manager) {
    manager.Fields<&NakamaManager::_settings, &NakamaManager::_androidSupportedProviders,
                   &NakamaManager::_iOSSupportedProviders, &NakamaManager::_debugSupportedProviders>();
}

NakamaManager::NakamaManager() : _dataManager(std::make_unique<DataManager>()) {}
NakamaManager::~NakamaManager() = default;

void NakamaManager::OnWake() {
    if (_instance) return Destroy(Object());
    _instance = this;
    DataFolder::OnCommit.Add<&NakamaManager::WriteToLocal>(this);
    Display::OnAwayEvent.Add<&NakamaManager::OnAway>(this);
}

// A game in the background may never come back, and the player's other device may be next.
void NakamaManager::OnAway(bool isAway) {
    if (isAway) SendPending();
}

void NakamaManager::OnFrame() {
    if (Time::Frame() % FramesBetweenTicks == 0) _dataManager->Tick();
    else if (Time::Frame() % FramesBetweenWrites == 0) _dataManager->WriteToLocal();
}

void NakamaManager::OnDestroy() { DataFolder::Commit(); }

// Whatever else is saved in a frame, the changed documents go with it: no mark of a reward comes before the reward.
void NakamaManager::WriteToLocal() {
    _dataManager->WriteToLocal();
    Preferences::Flush();
}

void NakamaManager::SavePendingData() { DataFolder::CommitSoon(); }

Task<bool> NakamaManager::SendPending() { return _dataManager->SendPending(); }

void NakamaManager::SaveNow(ServerBaseData& data) {
    data.Save();
    if (_instance) _instance->SavePendingData();
}

void NakamaManager::CreateData(DocumentType type) { _dataManager->AddDataToSystem(type); }
bool NakamaManager::DatasLoaded() const { return _dataManager->IsLoaded(); }

ServerBaseData& NakamaManager::Document(const Description& type) {
    if (ServerBaseData* data = _instance ? _instance->_dataManager->GetData(type) : nullptr) return *data;
    if (_instance && !_instance->_dataManager->Documents().empty())
        throw std::logic_error(Text("[Nakama] Data of type ", type.name, " not installed."));
    throw std::logic_error(Text("[Nakama] Nakama not initialized when asking data of type ", type.name, "."));
}

void NakamaManager::StartServer(IDataConfigurator& dataConfigurator, const Callback<>& onInitComplete) {
    _loading.Stop();
    _dataManager->WriteToLocal();
    _dataConfigurator = &dataConfigurator;
    _dataManager = std::make_unique<DataManager>();
    _dataManager->OnDataReplaced.Add<&NakamaManager::TellOfReplacedData>(this);
    _mergeHandler = std::make_unique<NakamaAccountMergeHandler>(*_dataManager, dataConfigurator);
    dataConfigurator.InstallData(*this);
    OpenSession();
    _loading = SignInAndLoad(onInitComplete);
}

std::vector<ELoginType> NakamaManager::LoginTypesOfDevice() const {
    std::vector<ELoginType> types = PlayGames::IsAvailable()     ? _androidSupportedProviders
                                    : AppleSignIn::IsAvailable() ? _iOSSupportedProviders
                                                                 : _debugSupportedProviders;
    std::erase_if(types, [](ELoginType type) { return !NakamaAuthProvider::IsOffered(type); });
    return types;
}

void NakamaManager::OpenSession() {
    _nakamaServer.reset();
    NakamaLog::level = _settings ? _settings->logLevel : NakamaLog::LogLevel::Warning;
    const NakamaEnvironmentDefinition* environment = _settings ? _settings->GetCurrentEnvironment() : nullptr;
    if (!environment) return;

    TrustedTime& clock = GetOrAdd<TrustedTime>();
    if (clock.ServerEndpoint.empty()) {
        clock.ServerEndpoint = environment->TimeAddress();
        TrustedTime::ResetTime();
    }
    _nakamaServer = std::make_unique<NakamaServer>(*environment, OstrelID(), LoginTypesOfDevice());
    _nakamaServer->OnAccountMerged.Add<&NakamaManager::OnAccountsMerged>(this);
}

Routine NakamaManager::SignInAndLoad(Callback<> onFinish) {
    co_await _dataManager->LoadAll(_nakamaServer.get(), _nakamaServer ? _nakamaServer->StartServer() : Routine());
    onFinish();
    _dataConfigurator->OnDataLoaded(std::exchange(_isReloadingGame, false));
}

Routine NakamaManager::WaitForDataInstallationAndDo(Callback<> onFinish) {
    while (!_dataConfigurator) co_await NextFrame();
    onFinish();
}

Routine NakamaManager::LoadData(Callback<> onFinish) {
    while (!DatasLoaded()) co_await NextFrame();  // one load at a time
    co_await _dataManager->LoadAll(_nakamaServer.get());
    onFinish();
}

std::string NakamaManager::UserId() const { return _nakamaServer ? _nakamaServer->UserId() : ""; }

std::string NakamaManager::OstrelID() {
    if (Preferences::GetText(OstrelIdKey).empty()) Preferences::SetText(OstrelIdKey, Device::NewId());
    return Preferences::GetText(OstrelIdKey);
}

std::vector<ELoginType> NakamaManager::GetSupportedPlatformLoginTypes() const {
    return HasServer() ? LoginTypesOfDevice() : std::vector<ELoginType>{};
}

bool NakamaManager::IsLoggedIn() {
    return _instance && std::ranges::any_of(_instance->GetSupportedPlatformLoginTypes(), NakamaAuthProvider::IsLinked);
}

void NakamaManager::SetEmailCredentials(std::string email, std::string pass) {
    if (NakamaAuthProvider* provider = _nakamaServer ? _nakamaServer->GetAuthProvider(ELoginType::Email) : nullptr)
        static_cast<EmailPasswordAuthProvider*>(provider)->SetEmailAndPassword(std::move(email), std::move(pass));
}

Task<bool> NakamaManager::LogIn(ELoginType type) {
    if (!HasServer() || !DatasLoaded() || _linking.IsRunning()) co_return false;
    if (type < ELoginType::Apple || type > ELoginType::Email) co_return false;
    _linking = _nakamaServer->LinkProvider(type, *_mergeHandler);
    const bool isLinked = co_await _linking;
    SetEmailCredentials("", "");
    if (!isLinked) co_return false;
    OstrelKit::TrackCustomEventWithContext("log_in");
    SendPending();
    co_return true;
}

void NakamaManager::OnAccountsMerged(AccountMergeOption option) {
    if (option != AccountMergeOption::KeepOther) return;
    _dataManager->ClearOldDataAndWriteNewOne(_mergeHandler->OtherStorage());
    ReloadGame();
}

Task<bool> NakamaManager::LogOut() {
    if (!co_await SendPending()) co_return false;
    LogOutAndLoseUnsent();
    co_return true;
}

void NakamaManager::LogOutAndLoseUnsent() {
    if (!HasServer()) return;
    _dataManager->ClearData();
    _nakamaServer->StopServer();
    _nakamaServer->ClearUserData();
    ReloadGame();
}

Routine NakamaManager::DeleteAccountAndRestart(Callback<int, std::string> onResponseError,
                                               Callback<std::string> onGenericError) {
    try {
        co_await Client().DeleteAccountAsync();
    } catch (const Nakama::ApiResponseException& refusal) {
        co_return onResponseError(refusal.HttpStatusCode, refusal.what());
    } catch (const std::exception& failure) {
        co_return onGenericError(failure.what());
    }
    LogOutAndLoseUnsent();
}

void NakamaManager::ReloadGame() {
    _isReloadingGame = true;
    _dataConfigurator->ReloadGame();
}

NakamaHttp::NakamaHttpClient& NakamaManager::Client() const {
    if (!HasServer()) throw std::runtime_error("the game has no server");
    return _nakamaServer->Client();
}

static std::string FullTextOf(const std::exception& error) {
    const auto* refusal = dynamic_cast<const Nakama::ApiResponseException*>(&error);
    return refusal ? refusal->ToString() : error.what();
}

// What `use` throws is no failure of the request.
template <class Request, class Use>
Routine NakamaManager::Ask(Request request, Use use, const char* failure, Callback<> fail, bool tellsReason) {
    decltype(request()) asked;
    try {
        asked = request();
        co_await asked;
    } catch (const std::exception& error) {
        Log::Error(failure, tellsReason ? " " + FullTextOf(error) : "");
        co_return fail();
    }
    use(*asked.Answer());
}

Routine NakamaManager::GetLeaderboardTop(std::string leaderboardID, int userCount, OnRecords success, Callback<> fail) {
    const NakamaHttp::ListLeaderboardRecordsRequest page{{UserId()}, leaderboardID, userCount, 0};
    const auto request = [this, page] { return Client().ListLeaderboardPlayerDataRecordsAsync(page); };
    return Ask(request, success, "Failed to retrieve TOP leaderboard", fail);
}

Routine NakamaManager::GetLeaderboardAroundUser(std::string leaderboardID, int userCount, OnRecords success,
                                                Callback<> fail) {
    const NakamaHttp::ListLeaderboardRecordsAroundOwnerRequest page{leaderboardID, userCount, UserId()};
    const auto request = [this, page] { return Client().ListLeaderboardPlayerDataRecordsAroundOwnerAsync(page); };
    return Ask(request, success, "Failed to retrieve TOP leaderboard", fail);
}

Routine NakamaManager::SetPersonalLeaderboardRecord(int score, std::string leaderboardID, Callback<> success,
                                                    Callback<> fail) {
    const NakamaHttp::WriteLeaderboardRecordRequest record{leaderboardID, std::max(score, 1)};
    const auto request = [this, record] { return Client().WriteLeaderboardRecordAsync(record); };
    return Ask(request, [success](const auto&) { success(); }, "Failed to share player Record", fail, false);
}

Routine NakamaManager::UpdatePlayerProfile(std::string name, Callback<> success, Callback<> fail) {
    static constexpr const char* failure = "Failed to share player profile";
    const auto request = [this, name] { return Client().UpdatePlayerProfileAsync({.DisplayName = name}); };
    const auto use = [success, fail](const NakamaHttp::UpdatePlayerProfileResp& reply) {
        if (reply.Result == NakamaHttp::UpdatePlayerProfileResult::SUCCESS) return success();
        Log::Error(failure);
        fail();
    };
    return Ask(request, use, failure, fail, false);
}

Routine NakamaManager::GetPlayerProfile(Callback<const NakamaHttp::PlayerData*> success, Callback<> fail) {
    const auto request = [this] { return Client().GetPlayerProfileAsync(); };
    const auto use = [success](const NakamaHttp::GetPlayerProfileResp& reply) {
        success(reply.PlayerProfile ? &*reply.PlayerProfile : nullptr);
    };
    return Ask(request, use, "Failed to retrieve player profile", fail);
}
