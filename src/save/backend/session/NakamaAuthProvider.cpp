#include "save/backend/session/NakamaAuthProvider.h"
#include "platform/SignIn.h"
#include "save/backend/session/AuthProviders.h"
#include "save/backend/session/NakamaServer.h"
#include "store/Preferences.h"

namespace {
struct ProviderKind {
    std::string_view name;  // also the key of its link flag
    std::unique_ptr<NakamaAuthProvider> (*make)(ELoginType, NakamaServer&);
    bool (*isOffered)();
    std::string_view title, linked, refused, unlinked;  // in the log
};

template <class Provider>
std::unique_ptr<NakamaAuthProvider> MakeProvider(ELoginType type, NakamaServer& nakama) {
    return std::make_unique<Provider>(type, nakama);
}

// In the order of ELoginType.
constexpr ProviderKind providerKinds[] = {
    {"AppleAuthProvider", MakeProvider<AppleAuthProvider>, AppleSignIn::IsAvailable, "Apple",
     "Successfully linked Apple!", "Failed To link Apple. -> ", "Apple unlinked"},
    {"GooglePlayAuthProvider", MakeProvider<GooglePlayAuthProvider>, PlayGames::IsAvailable, "Google Play Games",
     "Successfully linked Google Play Games!", "Failed To link Google Play Games. -> ", "Google Play Games unlinked"},
    {"EmailPasswordAuthProvider", MakeProvider<EmailPasswordAuthProvider>, [] { return true; }, "email/password",
     "Succesfully linked with email/password!", "Failed To link with email/password. -> ", "Email unlinked"},
};

const ProviderKind& KindOf(ELoginType type) {
    const auto index = static_cast<size_t>(type);
    if (index >= std::size(providerKinds)) throw std::out_of_range("loginType");
    return providerKinds[index];
}
}

std::unique_ptr<NakamaAuthProvider> NakamaAuthProvider::Make(ELoginType type, NakamaServer& nakama) {
    return KindOf(type).make(type, nakama);
}

std::string_view NakamaAuthProvider::NameOf(ELoginType type) { return KindOf(type).name; }
bool NakamaAuthProvider::IsOffered(ELoginType type) { return KindOf(type).isOffered(); }
bool NakamaAuthProvider::IsLinked(ELoginType type) { return Preferences::GetInt(NameOf(type), -1) > 0; }
void NakamaAuthProvider::SetLinked() const { Preferences::SetInt(NameOf(_type), 1); }
void NakamaAuthProvider::SetUnlinked() const { Preferences::SetInt(NameOf(_type), -1); }

Task<LinkResult> NakamaAuthProvider::FinishLink(Task<NakamaHttp::Empty> request) {
    try {
        co_await request;
    } catch (const Nakama::ApiResponseException& refusal) {
        if (refusal.GrpcStatusCode == Nakama::GrpcStatusCode::ALREADY_EXISTS) {
            NakamaLog::LogWarning("MERGE Accounts!");
            co_return LinkResult::AnotherAccountAlreadyExists;
        }
        NakamaLog::LogError(KindOf(_type).refused, refusal.what());
        co_return LinkResult::Fail;
    } catch (const std::exception& failure) {
        if (_type == ELoginType::Google) NakamaLog::LogError("Unexpected error: ", failure.what());
        co_return LinkResult::Fail;
    }
    NakamaLog::LogInfo(KindOf(_type).linked);
    SetLinked();
    co_return LinkResult::Success;
}

Task<bool> NakamaAuthProvider::FinishUnlink(Task<NakamaHttp::Empty> request) {
    try {
        co_await request;
    } catch (const std::exception& failure) {
        NakamaLog::LogError("Failed to unlink ", KindOf(_type).title, ".\n", failure.what());
        co_return false;
    }
    NakamaLog::LogInfo(KindOf(_type).unlinked);
    SetUnlinked();
    co_return true;
}

Task<SharedClient> NakamaAuthProvider::FinishSignIn(SharedClient client, Task<NakamaHttp::Session> request) {
    try {
        co_await request;
    } catch (const std::exception& failure) {
        NakamaLog::LogError("Failed to create session with ", KindOf(_type).title, ".\n", failure.what());
        co_return nullptr;
    }
    co_return client;
}
