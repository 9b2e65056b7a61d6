#pragma once
#include "api/messages/Values.h"

// Players as others see them. A field that ends in Unix holds seconds since 1970.
namespace NakamaHttp {

struct Badge {
    int BestPosition = 0, Counter = 0;
    String CampaignId;
    int Tier = 0;
};
struct NameOverride {
    List<std::string> Values;
};
struct FrameOverride {
    List<std::string> Values;
};
struct GuildData {
    std::optional<NakamaHttp::NameOverride> NameOverride;
    std::optional<NakamaHttp::FrameOverride> FrameOverride;
    String Id, Name, Logo;
};
struct PlayerData {
    std::optional<NakamaHttp::Badge> Badge;
    std::optional<GuildData> Guild;
    List<std::string> BadgeIds;
    String UserId, DisplayName, AvatarUrl, AvatarId;
    int Points = 0, PositionInRanking = 0;
    String CountryCode, FrameId;
    bool Online = false;
    int LastActiveUnix = 0;
};

enum class UpdatePlayerProfileResult { SUCCESS, INVALID_DISPLAY_NAME, INVALID_COUNTRY_CODE };

struct GetPlayerProfileReq {};
struct GetPlayerProfileResp {
    std::optional<PlayerData> PlayerProfile;
};
struct GetPlayerProfilesReq {
    List<std::string> UserIds;
};
struct GetPlayerProfilesResp {
    Map<PlayerData> PlayerProfiles;  // by user id
};
struct UpdatePlayerProfileReq {
    List<std::string> BadgeIds;
    String DisplayName, AvatarId, AvatarUrl, CountryCode, FrameId;
};
struct UpdatePlayerProfileResp {
    std::optional<PlayerData> PlayerProfile;
    UpdatePlayerProfileResult Result{};
};
struct UpdatePlayerProfileBadgeReq {
    String UserId;
    int BestPosition = 0;
    String CampaignId;
    int Tier = 0;
};
struct UpdatePlayerProfileBadgeResp {};

// The server knows these too; no endpoint of this client carries them.

enum class LobbyState { OPEN, CLOSED };

struct TimingData {
    int StartDeltaSeconds = 0, EndDeltaSeconds = 0;
};
struct EventData {
    std::optional<NakamaHttp::TimingData> TimingData;
    String InstanceId;
};
struct LobbyData {
    std::optional<PlayerData> Creator;
    List<PlayerData> JoinedMembers;
    String Id, InstanceId, FeatureId;
    int CreatedUnix = 0, ExpiresUnix = 0;
    bool Joined = false;
    LobbyState State{};
};
struct MatchMakingData {
    int SecsUntilAutofill = 0;
};
struct RankedTeam {
    std::optional<PlayerData> Player;
    List<PlayerData> Players;
    String TeamId;
};
struct RewardItems {
    Map<int> RewardToCount;
};
struct UserId {
    String UserId_;
};

}
