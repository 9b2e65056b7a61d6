#pragma once
#include "api/messages/Values.h"

// Accounts, and the ways to sign in to them.
namespace NakamaHttp {

struct AccountApple {
    String Token;
};
struct AccountDevice {
    String Id;
};
struct AccountEmail {
    String Email, Password;
};
struct AccountFacebook {
    String Token;
};
struct AccountGoogle {
    String Token;
};
struct AccountRefresh {
    String Token;
};

struct User {
    List<std::string> BadgeIds, DeviceIds, OstrelIds;
    String Id, DisplayName, CountryCode, AvatarId, AvatarUrl, FrameId, FacebookId, GoogleId, CreateTime, UpdateTime;
    String AppleId;
};
struct Account {
    std::optional<NakamaHttp::User> User;
    List<AccountDevice> Devices;
    String Email, DisableTime;
};
struct OstrelId {  // the publisher's id of an install
    String Id;
};
struct OstrelAccount {
    std::optional<NakamaHttp::Account> Account;
    List<OstrelId> OstrelIds;
};

struct UpdateAccountRequest {
    String DisplayName, AvatarUrl;
};
struct DeleteAccountRequest {};
struct DeleteAccountResponse {};
struct MergeAccountRequest {
    String FromAccountSessionToken;  // of the account that is merged away; the bearer's survives
};
struct MergeAccountResponse {
    std::optional<NakamaHttp::Account> Account;
};

struct AuthenticateAppleRequest {
    std::optional<AccountApple> Account;
    std::optional<bool> Create;
};
struct AuthenticateDeviceRequest {
    std::optional<AccountDevice> Account;
    std::optional<bool> Create;
    String OstrelId;
    int UtcOffset = 0;  // whole hours
    String InstallSource;
};
struct AuthenticateEmailRequest {
    std::optional<AccountEmail> Account;
    std::optional<bool> Create;
};
struct AuthenticateEmailRequestCodeRequest {
    String Email;
    bool Create = false;
};
struct AuthenticateEmailVerifyCodeRequest {
    String Email, Code;
    bool Create = false;
};
struct AuthenticateFacebookRequest {
    std::optional<AccountFacebook> Account;
    std::optional<bool> Create, Sync;
};
struct AuthenticateGoogleRequest {
    std::optional<AccountGoogle> Account;
    std::optional<bool> Create;
};
struct AuthenticateGoogleWithCodeRequest {
    String Code;
    std::optional<bool> Create;
};
struct SessionRefreshRequest {
    String Token;
};
struct Session {
    bool Created = false;
    String Token, RefreshToken, UserId;
};

struct LinkEmailRequestCodeRequest {
    String Email;
};
struct LinkEmailVerifyCodeRequest {
    String Email, Code;
};
struct LinkFacebookRequest {
    std::optional<AccountFacebook> Account;
    std::optional<bool> Sync;
};
struct LinkGoogleWithCodeRequest {
    String Code;
};

}
