#pragma once
#include "api/messages/Players.h"

namespace NakamaHttp {

enum class FriendStatus { NOT_FRIEND, FRIEND, INCOMING_REQUEST, OUTGOING_REQUEST };
enum class FriendActionStatus { FRIEND_ACTION_STATUS_SUCCESS, FRIEND_ACTION_STATUS_FAILURE };
enum class SendFriendRequestStatus {
    SUCCESS,
    FAILURE,
    REQUESTER_HAS_TOO_MANY_FRIENDS,
    REQUESTEE_HAS_TOO_MANY_FRIENDS,
    REQUESTER_SENT_TOO_MANY_REQUESTS,
};
enum class FriendRequestStatus {
    CANT_REQUEST,
    CAN_REQUEST,
    REQUESTER_HAS_TOO_MANY_FRIENDS,
    REQUESTEE_HAS_TOO_MANY_FRIENDS,
    ALREADY_CONNECTED,
};

struct Friend {
    std::optional<PlayerData> Player;
    int CreatedAtUnix = 0;
    FriendStatus Status{};
};
struct FriendData {
    List<Friend> Friends;
};
struct FriendStatusData {
    NakamaHttp::FriendStatus FriendStatus{};
    int FriendSinceUnix = 0;
    NakamaHttp::FriendRequestStatus FriendRequestStatus{};
};

struct GetFriendsReq {};
struct GetFriendsResp {
    std::optional<FriendData> Data;
};

struct FriendActionReq {
    String UserId;  // of the other player
};
template <class Outcome>
struct FriendActionResp {
    std::optional<FriendData> Data;
    Outcome Status{};
};
using SendFriendRequestReq = FriendActionReq;
using SendFriendRequestResp = FriendActionResp<SendFriendRequestStatus>;
using CancelFriendRequestReq = FriendActionReq;
using CancelFriendRequestResp = FriendActionResp<FriendActionStatus>;
using AcceptFriendRequestReq = FriendActionReq;
using AcceptFriendRequestResp = FriendActionResp<FriendActionStatus>;
using RejectFriendRequestReq = FriendActionReq;
using RejectFriendRequestResp = FriendActionResp<FriendActionStatus>;
using RemoveFriendReq = FriendActionReq;
using RemoveFriendResp = FriendActionResp<FriendActionStatus>;

}
