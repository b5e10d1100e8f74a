#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// Requests and answers about friends and leaderboards.
namespace game {

struct PlayerInfoLeaderboard;

// Asks for the player's friends.
struct GetFriendRequestData : Record {
    RECORD(GetFriendRequestData);
};

// Sends a request (Pending) or accepts one (Acept).
struct AddFriendRequestData : Record {
    RECORD(AddFriendRequestData);
    MEMBER(0, FriendID, Text);  // account id, or "AcceptAll"
    MEMBER(0, State, FriendType);
};

// Removes a friend or declines a request.
struct UnFriendRequestData : Record {
    RECORD(UnFriendRequestData);
    MEMBER(0, FriendID, Text);  // account id, or "DeclineAll"
};

// Finds players by name.
struct SearchFriendRequestData : Record {
    RECORD(SearchFriendRequestData);
    MEMBER(0, FriendName, Text);  // as typed
};

// Asks for players met in chat or a lobby.
struct FindAnonymousRequestData : Record {
    RECORD(FindAnonymousRequestData);
    MEMBER(0, AnonymousIds, List<Text>);  // account ids
};

// Asks for the leaderboard among friends.
struct GetLeaderboardFriendRequestData : Record {
    RECORD(GetLeaderboardFriendRequestData);
    MEMBER(0, FriendsFacebookID, List<Text>);  // social-network ids of the friends
};

// Asks for the defence-mode leaderboard of the world.
struct GetDCLeaderboardWorldRequestData : Record {
    RECORD(GetDCLeaderboardWorldRequestData);
    MEMBER(0, Score, int32_t);  // the player's own
};

// Asks for the defence-mode leaderboard of one country.
struct GetDCLeaderboardCountryRequestData : Record {
    RECORD(GetDCLeaderboardCountryRequestData);
    MEMBER(0, Score, int32_t);
    MEMBER(0, Region, Text);
};

// Ids of invitation links.
struct UpdateFirebaseInviteRequestData : Record {
    RECORD(UpdateFirebaseInviteRequestData);
    MEMBER(0, InvitationIDs, List<Text>);
};

// Friends and pending requests; State tells which.
struct GetFriendResponseData : Record {
    RECORD(GetFriendResponseData);
    MEMBER(0, Friends, List<Ref<PlayerInfoLeaderboard>>);
};

// The new friend, and all friends.
struct AddFriendResponseData : Record {
    RECORD(AddFriendResponseData);
    MEMBER(0, Friend, Ref<PlayerInfoLeaderboard>);         // player added or accepted
    MEMBER(0, Friends, List<Ref<PlayerInfoLeaderboard>>);  // players accepted by an accept-all
};

// The friends that are left.
struct UnFriendResponseData : Record {
    RECORD(UnFriendResponseData);
    MEMBER(0, friendIds, List<Text>);  // accounts removed or declined
};

// Players that were found.
struct SearchFriendResponseData : Record {
    RECORD(SearchFriendResponseData);
    MEMBER(0, Friends, List<Ref<PlayerInfoLeaderboard>>);
};

// Players that the game suggests.
struct FindAnonymousResponseData : Record {
    RECORD(FindAnonymousResponseData);
    MEMBER(0, Friends, List<Ref<PlayerInfoLeaderboard>>);
};

// A leaderboard and the player's own place.
struct GetLeaderboardResponseData : Record {
    MESSAGE(GetLeaderboardResponseData);
    MEMBER(1, Leaderboards, List<Ref<PlayerInfoLeaderboard>>);  // in rank order
    MEMBER(2, PlayerInfo, Ref<PlayerInfoLeaderboard>);          // the player's own row
};

// Invitations that still earn a reward.
struct UpdateFirebaseInviteResponData : Record {
    RECORD(UpdateFirebaseInviteResponData);
    MEMBER(0, Limit, bool);  // the invitation limit is reached
};

}
