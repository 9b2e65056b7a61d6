#pragma once
#include "base/Event.h"
#include "scene/Routine.h"

// The accounts that a device may know its player by. As they stand here they say "not available"; a platform that has
// one, or a test, derives from it. While such an heir lives, it is the device's.
template <class Service>
class PlatformService : public Tracked {
public:
    static Service& OfDevice() {
        static auto& missing = *new Service;
        return _offered ? *_offered : missing;
    }
    static bool IsAvailable() { return _offered; }

protected:
    void Offer() { _offered = static_cast<Service*>(this); }

private:
    static inline Ref<Service> _offered;
};

class PlayGames : public PlatformService<PlayGames> {
public:
    enum class Status { Success, InternalError, Canceled };

    virtual bool IsSignedIn() const { return false; }
    virtual Task<Status> SignIn() { co_return Status::InternalError; }
    virtual Task<std::string> RequestServerSideAccess() { co_return ""; }  // a fresh code, good for one use
};

class AppleSignIn : public PlatformService<AppleSignIn> {
public:
    enum class CredentialState { Revoked, Authorized, NotFound, Transferred };
    struct Error {
        static constexpr int Unknown = 1000, Canceled = 1001;
        int code = Unknown;
        std::string text = "not available";
    };
    struct Check {
        std::optional<Error> error;
        CredentialState state = CredentialState::NotFound;
    };
    struct Credential {
        std::optional<Error> error;
        std::string user;
        std::string identityToken;  // empty in a credential that is no Apple ID's
    };

    virtual void Update() {}  // once a frame
    virtual Task<Check> GetCredentialState(std::string) { co_return Check{Error{}}; }
    virtual Task<Credential> QuickLogin() { co_return Credential{Error{}}; }        // without a dialog
    virtual Task<Credential> LoginWithAppleId() { co_return Credential{Error{}}; }  // asks for the e-mail address too

    Event<const std::string&> OnCredentialsRevoked;
};
