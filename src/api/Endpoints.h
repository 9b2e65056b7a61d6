// The game server's endpoints. Whoever includes this file says what a row means:
//     ENDPOINT(name, method, path, query, authorisation, body, request, reply)
// The path's "{places}" and the query's words are keys of the request. A reply of Session signs the client in.
// clang-format off

ENDPOINT(AuthenticateApple, "POST", "/v2/account/authenticate/apple", "create", ServerKey, Account,
         AuthenticateAppleRequest, Session)
ENDPOINT(AuthenticateDevice, "POST", "/v2/account/authenticate/device", "create ostrel_id utc_offset install_source",
         ServerKey, Account, AuthenticateDeviceRequest, Session)
ENDPOINT(AuthenticateEmail, "POST", "/v2/account/authenticate/email", "create", ServerKey, Account,
         AuthenticateEmailRequest, Session)
ENDPOINT(AuthenticateFacebook, "POST", "/v2/account/authenticate/facebook", "create sync", ServerKey, Account,
         AuthenticateFacebookRequest, Session)
ENDPOINT(AuthenticateGoogle, "POST", "/v2/account/authenticate/google", "create", ServerKey, Account,
         AuthenticateGoogleRequest, Session)
ENDPOINT(AuthenticateGoogleWithCode, "POST", "/v2/account/authenticate/google/code", "", ServerKey, Whole,
         AuthenticateGoogleWithCodeRequest, Session)
ENDPOINT(AuthenticateEmailRequestCode, "POST", "/v2/login/email/get_code", "", ServerKey, Whole,
         AuthenticateEmailRequestCodeRequest, Empty)
ENDPOINT(AuthenticateEmailVerifyCode, "POST", "/v2/login/email/verify_code", "", ServerKey, Whole,
         AuthenticateEmailVerifyCodeRequest, Session)
ENDPOINT(SessionRefresh, "POST", "/v2/account/session/refresh", "", ServerKey, Whole, SessionRefreshRequest, Session)

ENDPOINT(ReadStorageObjects, "POST", "/v2/storage", "", Bearer, Whole, ReadStorageObjectsRequest, StorageObjects)
ENDPOINT(ReadStorageObjectsJson, "POST", "/v2/storage/json", "", Bearer, Whole, ReadStorageObjectsRequest,
         StorageObjectsJson)
ENDPOINT(WriteStorageObjects, "PUT", "/v2/storage", "", Bearer, Whole, WriteStorageObjectsRequest, StorageObjectAcks)
ENDPOINT(WriteStorageObjectsJson, "PUT", "/v2/storage/json", "", Bearer, Whole, WriteStorageObjectsJsonRequest,
         StorageObjectAcks)
ENDPOINT(DeleteStorageObjects, "PUT", "/v2/storage/delete", "", Bearer, Whole, DeleteStorageObjectsRequest, Empty)

ENDPOINT(GetAccount, "GET", "/v2/account", "", Bearer, None, Empty, Account)
ENDPOINT(UpdateAccount, "PUT", "/v2/account", "", Bearer, Whole, UpdateAccountRequest, Empty)
ENDPOINT(DeleteAccount, "POST", "/v2/account/delete", "", Bearer, Whole, DeleteAccountRequest, DeleteAccountResponse)
ENDPOINT(MergeAccount, "POST", "/v2/account/merge", "", Bearer, Whole, MergeAccountRequest, MergeAccountResponse)
ENDPOINT(AssociateOstrelId, "PUT", "/v2/account/associate_ostrel_id/{id}", "", Bearer, None, OstrelId, OstrelAccount)
ENDPOINT(UnlinkOstrelId, "DELETE", "/v2/account/unlink_ostrel_id/{id}", "", Bearer, None, OstrelId, OstrelAccount)

ENDPOINT(LinkApple, "POST", "/v2/account/link/apple", "", Bearer, Whole, AccountApple, Empty)
ENDPOINT(LinkDevice, "POST", "/v2/account/link/device", "", Bearer, Whole, AccountDevice, Empty)
ENDPOINT(LinkEmail, "POST", "/v2/account/link/email", "", Bearer, Whole, AccountEmail, Empty)
ENDPOINT(LinkGoogle, "POST", "/v2/account/link/google", "", Bearer, Whole, AccountGoogle, Empty)
ENDPOINT(LinkFacebook, "POST", "/v2/account/link/facebook", "sync", Bearer, Account, LinkFacebookRequest, Empty)
ENDPOINT(LinkGoogleWithCode, "POST", "/v2/account/link/google/code", "", Bearer, Whole, LinkGoogleWithCodeRequest,
         Empty)
ENDPOINT(LinkEmailRequestCode, "POST", "/v2/link/email/get_code", "", Bearer, Whole, LinkEmailRequestCodeRequest, Empty)
ENDPOINT(LinkEmailVerifyCode, "POST", "/v2/link/email/verify_code", "", Bearer, Whole, LinkEmailVerifyCodeRequest,
         Empty)
ENDPOINT(UnlinkApple, "POST", "/v2/account/unlink/apple", "", Bearer, Whole, AccountApple, Empty)
ENDPOINT(UnlinkDevice, "POST", "/v2/account/unlink/device", "", Bearer, Whole, AccountDevice, Empty)
ENDPOINT(UnlinkEmail, "POST", "/v2/account/unlink/email", "", Bearer, Whole, AccountEmail, Empty)
ENDPOINT(UnlinkFacebook, "POST", "/v2/account/unlink/facebook", "", Bearer, Whole, AccountFacebook, Empty)
ENDPOINT(UnlinkGoogle, "POST", "/v2/account/unlink/google", "", Bearer, Whole, AccountGoogle, Empty)

ENDPOINT(DebugCreateLeaderboard, "POST", "/v2/debug/leaderboard/create", "", Bearer, Whole, CreateLeaderboard,
         Leaderboard)
ENDPOINT(DeleteLeaderboardRecord, "DELETE", "/v2/leaderboard/{leaderboard_id}", "", Bearer, None,
         DeleteLeaderboardRecordRequest, Empty)
ENDPOINT(ListLeaderboardPlayerDataRecords, "GET", "/v2/leaderboard/player_data/{leaderboard_id}",
         "limit offset owner_ids", Bearer, None, ListLeaderboardRecordsRequest, LeaderboardPlayerDataRecordList)
ENDPOINT(ListLeaderboardPlayerDataRecordsAroundOwner, "GET",
         "/v2/leaderboard/player_data/{leaderboard_id}/owner/{owner_id}", "limit", Bearer, None,
         ListLeaderboardRecordsAroundOwnerRequest, LeaderboardPlayerDataRecordList)
ENDPOINT(ListLeaderboardRecords, "GET", "/v2/leaderboard/{leaderboard_id}", "limit offset owner_ids", Bearer, None,
         ListLeaderboardRecordsRequest, LeaderboardRecordList)
ENDPOINT(ListLeaderboardRecordsAroundOwner, "GET", "/v2/leaderboard/{leaderboard_id}/owner/{owner_id}", "limit", Bearer,
         None, ListLeaderboardRecordsAroundOwnerRequest, LeaderboardRecordList)
ENDPOINT(WriteLeaderboardRecord, "POST", "/v2/leaderboard/record/write", "", Bearer, Whole,
         WriteLeaderboardRecordRequest, LeaderboardRecord)

ENDPOINT(DebugUpdateBadge, "POST", "/v2/player_profile/badge/update", "", Bearer, Whole, UpdatePlayerProfileBadgeReq,
         UpdatePlayerProfileBadgeResp)
ENDPOINT(GetPlayerProfile, "POST", "/v2/player_profile", "", Bearer, Whole, GetPlayerProfileReq, GetPlayerProfileResp)
ENDPOINT(GetPlayerProfiles, "POST", "/v2/player_profiles", "", Bearer, Whole, GetPlayerProfilesReq,
         GetPlayerProfilesResp)
ENDPOINT(GetPlayerProfilesWithFallback, "POST", "/v2/player_profiles/fallback", "", Bearer, Whole, GetPlayerProfilesReq,
         GetPlayerProfilesResp)
ENDPOINT(UpdatePlayerProfile, "POST", "/v2/player_profile/update", "", Bearer, Whole, UpdatePlayerProfileReq,
         UpdatePlayerProfileResp)

ENDPOINT(GetFriends, "POST", "/v2/friends", "", Bearer, Whole, GetFriendsReq, GetFriendsResp)
ENDPOINT(SendFriendRequest, "POST", "/v2/friends/send", "", Bearer, Whole, SendFriendRequestReq, SendFriendRequestResp)
ENDPOINT(CancelFriendRequest, "POST", "/v2/friends/cancel", "", Bearer, Whole, CancelFriendRequestReq,
         CancelFriendRequestResp)
ENDPOINT(AcceptFriendRequest, "POST", "/v2/friends/accept", "", Bearer, Whole, AcceptFriendRequestReq,
         AcceptFriendRequestResp)
ENDPOINT(RejectFriendRequest, "POST", "/v2/friend/reject", "", Bearer, Whole, RejectFriendRequestReq,
         RejectFriendRequestResp)
ENDPOINT(RemoveFriend, "POST", "/v2/friends/remove", "", Bearer, Whole, RemoveFriendReq, RemoveFriendResp)

ENDPOINT(GetUserClientAttributes, "POST", "/v2/user/client/attributes", "", Bearer, Whole, GetUserClientAttributesReq,
         GetUserClientAttributesResp)
ENDPOINT(DeleteUserClientAttributes, "POST", "/v2/user/client/attributes/delete", "", Bearer, Whole,
         DeleteUserClientAttributesReq, DeleteUserClientAttributesResp)
ENDPOINT(GetUserLastActiveTime, "POST", "/v2/user/last_active_time", "", Bearer, Whole, GetUserLastActiveTimeReq,
         GetUserLastActiveTimeResp)
ENDPOINT(GetOstrelDialConfig, "POST", "/v2/ostreldialconfig/get", "", Bearer, Whole, GetOstrelDialConfigReq,
         GetOstrelDialConfigResp)
ENDPOINT(GetOstrelDialConfigWithFallback, "POST", "/v2/ostreldialconfig/get/fallback", "", Bearer, Whole,
         GetOstrelDialConfigReq, GetOstrelDialConfigResp)
ENDPOINT(SetOstrelDialConfigDebug, "POST", "/v2/ostreldialconfig", "", Bearer, Whole, SetOstrelDialConfigReq,
         SetOstrelDialConfigResp)

ENDPOINT(CodeGenEcho, "POST", "/v2/codegen/echo", "", Bearer, Whole, CodegenEchoMessage, CodegenEchoMessage)
ENDPOINT(Codegen, "POST", "/v2/codegen/ignore", "", Bearer, Whole, GenericRpcMessageContainer, Empty)
ENDPOINT(Echo, "GET", "/v2/echo", "", ServerKey, None, Empty, EchoResponse)
ENDPOINT(OnSessionInit, "POST", "/v2/session/init", "", Bearer, Whole, OnSessionInitReq, OnSessionInitResp)
ENDPOINT(Readiness, "GET", "/readiness", "", Bearer, None, Empty, Empty)
ENDPOINT(ServerTime, "GET", "/v2/server_time", "", Bearer, None, Empty, ServerTime)
ENDPOINT(Sleep, "GET", "/v2/debug/sleep", "duration", Bearer, None, SleepReq, Empty)
ENDPOINT(StopHammertime, "GET", "/v2/hammertime", "", Bearer, None, Empty, Empty)
ENDPOINT(Version, "GET", "/v2/version", "", ServerKey, None, Empty, StringValue)
