#pragma once
#include "save/backend/ELoginType.h"

class NakamaServer;
namespace NakamaHttp {
class NakamaHttpClient;
struct Empty;
struct Session;
}
using SharedClient = std::shared_ptr<NakamaHttp::NakamaHttpClient>;

enum class LinkResult { Success, Fail, Cancel, AnotherAccountAlreadyExists };

// One kind of account by which a player finds his progress on another device. Its operations report their own failures,
// and none of them changes the session.
class NakamaAuthProvider : public Tracked {
public:
    static std::unique_ptr<NakamaAuthProvider> Make(ELoginType type, NakamaServer& nakama);
    static std::string_view NameOf(ELoginType type);
    static bool IsOffered(ELoginType type);  // on this device
    static bool IsLinked(ELoginType type);   // as far as this device knows

    NakamaAuthProvider(ELoginType type, NakamaServer& nakama) : _nakama(nakama), _type(type) {}
    ELoginType Type() const { return _type; }
    void SetLinked() const;
    void SetUnlinked() const;

    virtual void Init() {}
    virtual Task<LinkResult> Link() = 0;  // to the session's account
    virtual Task<bool> Unlink() = 0;
    // A client that is signed in to the account which the provider's belongs to; empty after any failure.
    virtual Task<SharedClient> Authenticate() = 0;

protected:
    // What the answers to the three requests mean.
    Task<LinkResult> FinishLink(Task<NakamaHttp::Empty> request);
    Task<bool> FinishUnlink(Task<NakamaHttp::Empty> request);
    Task<SharedClient> FinishSignIn(SharedClient client, Task<NakamaHttp::Session> request);

    NakamaServer& _nakama;

private:
    ELoginType _type;
};
