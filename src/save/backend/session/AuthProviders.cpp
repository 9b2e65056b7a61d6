#include "save/backend/session/AuthProviders.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaServer.h"
#include "store/Preferences.h"

void EmailPasswordAuthProvider::SetEmailAndPassword(std::string email, std::string password) {
    _email = std::move(email);
    _password = std::move(password);
}

bool EmailPasswordAuthProvider::CheckCredentials() const {
    if (!_email.empty() && !_password.empty()) return true;
    NakamaLog::LogError("Email and password wasn't set correctly!");
    return false;
}

Task<LinkResult> EmailPasswordAuthProvider::Link() {
    if (!CheckCredentials()) co_return LinkResult::Fail;
    co_return co_await FinishLink(_nakama.Client().LinkEmailAsync({_email, _password}));
}

Task<bool> EmailPasswordAuthProvider::Unlink() {
    if (!CheckCredentials()) co_return false;
    SetUnlinked();
    co_return co_await FinishUnlink(_nakama.Client().UnlinkEmailAsync({_email, _password}));
}

Task<SharedClient> EmailPasswordAuthProvider::Authenticate() {
    const SharedClient client = _nakama.NewClient();
    return FinishSignIn(client, client->AuthenticateEmailAsync({NakamaHttp::AccountEmail{_email, _password}, false}));
}

Task<PlayGames::Status> GooglePlayAuthProvider::EnsureLogin() {
    if (PlayGames::OfDevice().IsSignedIn()) co_return PlayGames::Status::Success;
    const PlayGames::Status status = co_await PlayGames::OfDevice().SignIn();
    if (status == PlayGames::Status::Success) NakamaLog::LogInfo("Login with Google Play Games successful.");
    else
        NakamaLog::LogError("[GooglePlayAuthProvider.EnsureLogin] Failed to login with Google Play Games. -> ",
                            Printed(status));
    co_return status;
}

Task<std::string> GooglePlayAuthProvider::GetServerToken() {
    const std::string code = co_await PlayGames::OfDevice().RequestServerSideAccess();
    if (code.empty()) NakamaLog::LogError("Server token is null or empty.");
    co_return code;
}

Task<LinkResult> GooglePlayAuthProvider::Link() {
    NakamaLog::LogInfo("Linking Google Play Games");
    const PlayGames::Status status = co_await EnsureLogin();
    if (status == PlayGames::Status::Canceled) co_return LinkResult::Cancel;
    if (status != PlayGames::Status::Success) co_return LinkResult::Fail;
    const std::string code = co_await GetServerToken();
    if (code.empty()) co_return LinkResult::Fail;
    co_return co_await FinishLink(_nakama.Client().LinkGoogleWithCodeAsync({code}));
}

Task<bool> GooglePlayAuthProvider::Unlink() { return FinishUnlink(_nakama.Client().UnlinkGoogleAsync({""})); }

Task<SharedClient> GooglePlayAuthProvider::Authenticate() {
    if (co_await EnsureLogin() != PlayGames::Status::Success) co_return nullptr;
    const std::string code = co_await GetServerToken();
    if (code.empty()) co_return nullptr;
    const SharedClient client = _nakama.NewClient();
    co_return co_await FinishSignIn(client, client->AuthenticateGoogleWithCodeAsync({code, false}));
}

constexpr const char *AppleUserIdKey = "AppleUserId", *AppleTokenKey = "AppleTokenKey";

static void ForgetAppleCredential() {
    Preferences::Delete(AppleUserIdKey);
    Credentials::Delete(AppleTokenKey);
}

static bool IsAppleTokenGood(std::string_view token) {
    const Node claims = Nakama::ClaimsOf(token);
    if (claims.kind == Node::Kind::Nothing) NakamaLog::LogError("Failed to parse saved token");
    int64_t expiry = 0;
    const Node* written = claims.Find("exp");
    return written && ParseNumber(written->text, expiry) && !TrustedTime::IsExpired(expiry);
}

void AppleAuthProvider::Init() {
    if (!AppleSignIn::IsAvailable())
        return NakamaLog::LogWarning("Sign in with Apple isn't supported on this platform.");
    AppleSignIn::OfDevice().OnCredentialsRevoked.Add<&AppleAuthProvider::OnCredentialsRevoked>(this);
    UpdateEveryFrame();
}

Routine AppleAuthProvider::UpdateEveryFrame() {
    while (true) {
        AppleSignIn::OfDevice().Update();
        co_await NextFrame();
    }
}

void AppleAuthProvider::OnCredentialsRevoked(const std::string& reason) {
    NakamaLog::LogWarning("Apple credentials revoked! ", reason);
    ForgetAppleCredential();
}

Task<bool> AppleAuthProvider::CheckCredentialStatusForUserId(std::string appleUserId) {
    const AppleSignIn::Check check = co_await AppleSignIn::OfDevice().GetCredentialState(appleUserId);
    if (check.error)
        NakamaLog::LogError("Error while trying to get credential state for AppleID ", check.error->code, " ",
                            check.error->text);
    co_return !check.error && check.state == AppleSignIn::CredentialState::Authorized;
}

Task<bool> AppleAuthProvider::CheckLoginState() {
    const std::string user = Preferences::GetText(AppleUserIdKey), token = Credentials::Get(AppleTokenKey);
    if (user.empty() || token.empty()) co_return false;
    const bool isAuthorized = co_await CheckCredentialStatusForUserId(user);
    if (isAuthorized && IsAppleTokenGood(token)) co_return true;
    ForgetAppleCredential();
    co_return false;
}

auto AppleAuthProvider::SetCredential(const AppleSignIn::Credential& credential, std::string_view failure)
    -> AppleSignInStatus {
    if (credential.error) {
        NakamaLog::LogError(failure, credential.error->code, " ", credential.error->text);
        const bool isCanceled = credential.error->code == AppleSignIn::Error::Canceled;
        return isCanceled ? AppleSignInStatus::Canceled : AppleSignInStatus::Failure;
    }
    if (credential.identityToken.empty()) {
        NakamaLog::LogError("Failed to retrieve Apple id credential");
        return AppleSignInStatus::Failure;
    }
    NakamaLog::LogInfo("Apple token obtained for ", credential.user);
    Preferences::SetText(AppleUserIdKey, credential.user);
    Credentials::Set(AppleTokenKey, credential.identityToken);
    return AppleSignInStatus::Success;
}

Task<AppleAuthProvider::AppleSignInStatus> AppleAuthProvider::EnsureLogin() {
    if (!AppleSignIn::IsAvailable()) co_return AppleSignInStatus::Failure;
    if (co_await CheckLoginState()) co_return AppleSignInStatus::Success;
    const AppleSignInStatus quick =
        SetCredential(co_await AppleSignIn::OfDevice().QuickLogin(), "Quick Apple Login Failed ");
    if (quick == AppleSignInStatus::Success) co_return quick;
    co_return SetCredential(co_await AppleSignIn::OfDevice().LoginWithAppleId(), "Sign in with Apple failed ");
}

Task<LinkResult> AppleAuthProvider::Link() {
    const AppleSignInStatus status = co_await EnsureLogin();
    if (status == AppleSignInStatus::Canceled) co_return LinkResult::Cancel;
    if (status == AppleSignInStatus::Failure) co_return LinkResult::Fail;
    co_return co_await FinishLink(_nakama.Client().LinkAppleAsync({Credentials::Get(AppleTokenKey)}));
}

Task<bool> AppleAuthProvider::Unlink() { return FinishUnlink(_nakama.Client().UnlinkAppleAsync({""})); }

Task<SharedClient> AppleAuthProvider::Authenticate() {
    if (co_await EnsureLogin() != AppleSignInStatus::Success) co_return nullptr;
    const SharedClient client = _nakama.NewClient();
    const NakamaHttp::AccountApple account{Credentials::Get(AppleTokenKey)};
    co_return co_await FinishSignIn(client, client->AuthenticateAppleAsync({account, false}));
}
