#pragma once
#include "platform/SignIn.h"
#include "save/backend/session/NakamaAuthProvider.h"

// An address and a password, which are held in memory only.
class EmailPasswordAuthProvider : public NakamaAuthProvider {
public:
    using NakamaAuthProvider::NakamaAuthProvider;
    void SetEmailAndPassword(std::string email, std::string password);

    Task<LinkResult> Link() override;
    Task<bool> Unlink() override;
    Task<SharedClient> Authenticate() override;

private:
    bool CheckCredentials() const;
    std::string _email, _password;
};

// Google Play Games, which gives a code for each request to the server.
class GooglePlayAuthProvider : public NakamaAuthProvider {
public:
    using NakamaAuthProvider::NakamaAuthProvider;

    Task<LinkResult> Link() override;
    Task<bool> Unlink() override;
    Task<SharedClient> Authenticate() override;

private:
    Task<PlayGames::Status> EnsureLogin();
    Task<std::string> GetServerToken();
};

// Sign in with Apple. The last identity token serves for as long as it is good; then the silent login is tried before
// the dialog.
class AppleAuthProvider : public NakamaAuthProvider {
public:
    using NakamaAuthProvider::NakamaAuthProvider;

    void Init() override;
    Task<LinkResult> Link() override;
    Task<bool> Unlink() override;
    Task<SharedClient> Authenticate() override;

private:
    enum class AppleSignInStatus { Success, Failure, Canceled };

    Routine UpdateEveryFrame();
    void OnCredentialsRevoked(const std::string& reason);
    Task<AppleSignInStatus> EnsureLogin();
    Task<bool> CheckLoginState();
    Task<bool> CheckCredentialStatusForUserId(std::string appleUserId);
    static AppleSignInStatus SetCredential(const AppleSignIn::Credential& credential, std::string_view failure);
};
