/*
 * Registers the request and response records for friends, leaderboards and invitations.
 */
#include "config/model/api/Friends.h"
#include "config/model/Leaderboards.h"
#include "core/RecordTables.h"

namespace game {

// Requests come first, then responses. The three leaderboard requests have no response types of
// their own beside them, only the common GetLeaderboardResponseData.
RECORDS(apiFriendsRecords, GetFriendRequestData, AddFriendRequestData, UnFriendRequestData,
        SearchFriendRequestData, FindAnonymousRequestData, GetLeaderboardFriendRequestData,
        GetDCLeaderboardWorldRequestData, GetDCLeaderboardCountryRequestData, UpdateFirebaseInviteRequestData,
        GetFriendResponseData, AddFriendResponseData, UnFriendResponseData, SearchFriendResponseData,
        FindAnonymousResponseData, GetLeaderboardResponseData, UpdateFirebaseInviteResponData);

}
