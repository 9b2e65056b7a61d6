#include "save/backend/session/NakamaServer.h"
#include "platform/Device.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaLoginState.h"
#include "store/Preferences.h"

constexpr const char* TokenKey = "nakama.token";
constexpr int RequestSeconds = 15;
constexpr double InitialSecondsToWait = 2, MaxSecondsToWait = 120;
constexpr double FreshSessionSeconds = 120;  // a wrong clock or a server that refuses all tokens causes no storm

NakamaServer::NakamaServer(NakamaEnvironmentDefinition environment, std::string ostrelId,
                           const std::vector<ELoginType>& loginTypes)
    : _environment(std::move(environment)), _ostrelId(std::move(ostrelId)) {
    for (const ELoginType type : loginTypes) _authProviders.push_back(NakamaAuthProvider::Make(type, *this));
}

SharedClient NakamaServer::NewClient() const { return NewClient(nullptr); }

SharedClient NakamaServer::NewClient(INakamaCallbacks* callbacks) const {
    return std::make_shared<NakamaHttp::NakamaHttpClient>(_environment.scheme, _environment.host, _environment.port,
                                                          _environment.serverKey, callbacks, RequestSeconds);
}

NakamaHttp::NakamaHttpClient& NakamaServer::Client() const {
    if (!_client) throw std::runtime_error("the session has stopped");
    return *_client;
}

Routine NakamaServer::StartServer() {
    _client = NewClient(this);
    for (const auto& provider : _authProviders) provider->Init();
    _client->Session = Nakama::UserSession::Restore(Credentials::Get(TokenKey));
    if (_client->Session && !_client->Session->IsExpired()) co_return SessionCreated();
    _signIn = Authenticate();
    co_await _signIn;
}

void NakamaServer::StopServer() {
    _signIn.Stop();
    _nextSignIn.Stop();
    _client.reset();
    _isUserAuthenticated = false;
}

void NakamaServer::ClearUserData() {
    for (const auto& provider : _authProviders) provider->SetUnlinked();
    Credentials::Delete(TokenKey);
    NakamaLoginState::CreateNew();
}

void NakamaServer::DEBUG_ClearUserTokens() {
    Credentials::Delete(TokenKey);
    Credentials::Delete(NakamaLoginState::Key);
}

Routine NakamaServer::Authenticate() {
    _isUserAuthenticated = false;
    if (Device::network == Device::Network::None) co_return OnSignInFailed("no network");
    try {
        co_await _client->AuthenticateDeviceAsync({.Account = NakamaHttp::AccountDevice{NakamaLoginState::DeviceID()},
                                                   .OstrelId = _ostrelId,
                                                   .UtcOffset = Device::UtcOffsetSeconds() / 3600});
    } catch (const std::exception& failure) {
        co_return OnSignInFailed(failure.what());
    }
    if (_client->Session->Created)  // the account that they were linked to is gone
        for (const auto& provider : _authProviders) provider->SetUnlinked();
    _freshUntil = Time::Real() + FreshSessionSeconds;
    SessionCreated();
}

void NakamaServer::SessionCreated() {
    const Nakama::UserSession& session = *_client->Session;
    Credentials::Set(TokenKey, session.AuthToken);
    _isUserAuthenticated = true;
    _authenticationAttempts = 0;
    const double secondsLeft = static_cast<double>(session.ExpireTime) - static_cast<double>(TrustedTime::Timestamp());
    SignInAfter(std::max(secondsLeft, _freshUntil - Time::Real()));
    NakamaLog::LogInfo("Session expires in ", secondsLeft, " seconds, at ", session.ExpireTime);
    NakamaLog::LogInfo("Logged in with id. ", session.UserId);
    OnUserAuthenticated.Raise();
}

void NakamaServer::OnSignInFailed(std::string_view reason) {
    const bool hasNetwork = Device::network != Device::Network::None;
    _authenticationAttempts = hasNetwork ? _authenticationAttempts + 1 : 0;
    if (hasNetwork) NakamaLog::LogError("Failed to log in. \n", reason);
    SignInAfter(std::min(std::ldexp(InitialSecondsToWait, _authenticationAttempts), MaxSecondsToWait));
}

void NakamaServer::ReAuthenticate() {
    if (!std::exchange(_isUserAuthenticated, false)) return;  // a sign-in is under way, or has its time
    SignInAfter(_freshUntil - Time::Real());
}

void NakamaServer::SignInAfter(double seconds) {
    _nextSignIn.Stop();
    _nextSignIn = WaitAndSignIn(static_cast<float>(seconds));
}

Routine NakamaServer::WaitAndSignIn(float seconds) {
    co_await RealSeconds(seconds);
    _signIn = Authenticate();
}

NakamaAuthProvider* NakamaServer::GetAuthProvider(ELoginType type) const {
    for (const auto& provider : _authProviders)
        if (provider->Type() == type) return provider.get();
    return nullptr;
}

static bool NotFound(ELoginType type) {
    NakamaLog::LogError("Auth Provider not found: ", NakamaAuthProvider::NameOf(type));
    return false;
}

Task<bool> NakamaServer::UnlinkProvider(ELoginType type) {
    NakamaAuthProvider* provider = GetAuthProvider(type);
    if (!provider) co_return NotFound(type);
    try {
        co_return co_await provider->Unlink();
    } catch (const std::exception& failure) {
        NakamaLog::LogError("Failed to unlink with ", NakamaAuthProvider::NameOf(type), "\n: ", failure.what());
    }
    co_return false;
}

Task<bool> NakamaServer::LinkProvider(ELoginType type, Ref<INakamaAccountMergeHandler> mergeHandler) {
    NakamaAuthProvider* provider = GetAuthProvider(type);
    if (!provider) co_return NotFound(type);
    Linking outcome = Linking::ToBeUndone;
    try {
        outcome = co_await Link(provider, mergeHandler);
    } catch (const std::exception& failure) {
        NakamaLog::LogError("Failed to link with ", NakamaAuthProvider::NameOf(type), "\n: ", failure.what());
    }
    if (outcome == Linking::ToBeUndone) co_await UnlinkProvider(type);
    co_return outcome == Linking::Done;
}

Task<NakamaServer::Linking> NakamaServer::Link(Ref<NakamaAuthProvider> provider,
                                               Ref<INakamaAccountMergeHandler> mergeHandler) {
    const LinkResult result = co_await provider->Link();
    Log::Info("NakamaServer Link Result: ", Printed(result));
    if (result == LinkResult::Success) co_return Linking::Done;
    if (result == LinkResult::Fail) co_return Linking::ToBeUndone;
    if (result == LinkResult::Cancel) co_return Linking::GivenUp;

    const SharedClient other = co_await provider->Authenticate();
    if (!other) co_return Linking::GivenUp;
    const AccountMergeOption decision = co_await mergeHandler->MergeAccounts(other);
    if (decision == AccountMergeOption::Cancel) co_return Linking::ToBeUndone;
    if (!co_await Merge(other, decision)) co_return Linking::ToBeUndone;
    provider->SetLinked();
    OnAccountMerged.Raise(decision);
    co_return Linking::Done;
}

Task<bool> NakamaServer::Merge(SharedClient other, AccountMergeOption decision) {
    const bool keepsOther = decision == AccountMergeOption::KeepOther;
    const SharedClient kept = keepsOther ? other : _client, absorbed = keepsOther ? _client : other;
    try {
        co_await kept->MergeAccountAsync({absorbed->Session.value().AuthToken});
    } catch (const std::exception& failure) {
        NakamaLog::LogError("Can't merge accounts. Decision was ", Printed(decision), " Error: ", failure.what());
        co_return false;
    }
    if (!keepsOther) co_return true;
    _signIn.Stop();
    _client = NewClient(this);
    _client->AssignSession(*other->Session);
    SessionCreated();
    co_return true;
}
