#pragma once
#include "api/messages/Players.h"

namespace NakamaHttp {

enum class Operator { NO_OVERRIDE, BEST, SET, INCREMENT, DECREMENT };  // how a new score meets the old one

struct ListLeaderboardRecordsRequest {
    List<std::string> OwnerIds;  // whose records are wanted besides the page
    String LeaderboardId;
    int Limit = 0, Offset = 0;
};
struct ListLeaderboardRecordsAroundOwnerRequest {
    String LeaderboardId;
    std::optional<int> Limit;
    String OwnerId;
};
struct WriteLeaderboardRecordRequest {
    String LeaderboardId;
    int Score = 0;
};
struct DeleteLeaderboardRecordRequest {
    String LeaderboardId;
};
struct CreateLeaderboard {
    String Id, Operator, Title;
};

struct LeaderboardRecord {
    String LeaderboardId, OwnerId;
    int Score = 0, Rank = 0;
};
struct LeaderboardRecordList {
    List<LeaderboardRecord> Records, OwnerRecords;
    int Total = 0;
};
struct LeaderboardPlayerDataRecord {
    std::optional<NakamaHttp::PlayerData> PlayerData;  // its points are the score
    String LeaderboardId;
};
struct LeaderboardPlayerDataRecordList {
    List<LeaderboardPlayerDataRecord> Records, OwnerRecords;
    int Total = 0;
};
struct Leaderboard {
    String Id;
    NakamaHttp::Operator Operator{};
    String Title;
};
struct LeaderboardList {
    List<Leaderboard> Leaderboards;
    String Cursor;
};

}
