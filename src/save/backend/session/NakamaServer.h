#pragma once
#include "api/NakamaHttpClient.h"
#include "save/backend/IDataConfigurator.h"
#include "save/backend/session/NakamaAuthProvider.h"
#include "save/backend/session/NakamaEnvironment.h"

// Lets the player choose between his account and the one that a sign-in has led to.
class INakamaAccountMergeHandler : public Tracked {
public:
    virtual Task<AccountMergeOption> MergeAccounts(SharedClient newClient) = 0;
};

// The install's one session with the game's server. It signs in by the device's id, and again whenever the session ends
// or is refused: one sign-in at a time, with growing pauses after failures. Nobody waits for more than the first.
class NakamaServer : public Tracked, public Nakama::INakamaCallbacks {
public:
    NakamaServer(NakamaEnvironmentDefinition environment, std::string ostrelId,
                 const std::vector<ELoginType>& loginTypes);

    Routine StartServer();  // ends with the first attempt, signed in or not
    void StopServer();
    void ReAuthenticate() override;
    void ClearUserData();                 // the next start is a new player's
    static void DEBUG_ClearUserTokens();  // the next start signs in anew, as whoever has progress on this device

    // Answers whether the account is linked to the provider's now, directly or by a merge.
    Task<bool> LinkProvider(ELoginType type, Ref<INakamaAccountMergeHandler> mergeHandler);
    Task<bool> UnlinkProvider(ELoginType type);
    NakamaAuthProvider* GetAuthProvider(ELoginType type) const;
    SharedClient NewClient() const;  // for another account; a refusal of it says nothing about this session

    NakamaHttp::NakamaHttpClient& Client() const;  // throws once it has stopped
    std::string UserId() const { return _client && _client->Session ? _client->Session->UserId : ""; }
    bool IsUserAuthenticated() const { return _isUserAuthenticated; }

    Event<AccountMergeOption> OnAccountMerged;
    Event<> OnUserAuthenticated;

private:
    SharedClient NewClient(INakamaCallbacks* callbacks) const;
    Routine Authenticate();
    void SessionCreated();
    void OnSignInFailed(std::string_view reason);
    void SignInAfter(double seconds);
    Routine WaitAndSignIn(float seconds);

    enum class Linking { Done, GivenUp, ToBeUndone };
    Task<Linking> Link(Ref<NakamaAuthProvider> provider, Ref<INakamaAccountMergeHandler> mergeHandler);
    Task<bool> Merge(SharedClient other, AccountMergeOption decision);

    NakamaEnvironmentDefinition _environment;
    std::string _ostrelId;
    std::vector<std::unique_ptr<NakamaAuthProvider>> _authProviders;
    SharedClient _client;
    Routine _signIn, _nextSignIn;
    bool _isUserAuthenticated = false;
    int _authenticationAttempts = 0;  // failed in a row, with a network
    double _freshUntil = 0;           // real time
};
