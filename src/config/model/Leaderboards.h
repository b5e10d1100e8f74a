#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct PlayerLeaderboard;
struct RandomRewardType;
struct RangeConfig;

// A player in leaderboards, friend lists and lobbies.
struct PlayerInfoLeaderboard : Record {
    MESSAGE(PlayerInfoLeaderboard);
    MEMBER(1, DisplayName, Text);
    MEMBER(2, AvatarURL, Text);
    MEMBER(3, CountryName, Text);
    MEMBER(4, RankPoint, int32_t);
    MEMBER(5, Rank, int32_t);  // place in the leaderboard
    MEMBER(6, Level, int32_t);
    MEMBER(7, AccountId, Text);
    MEMBER(8, State, FriendType);  // relation to the local player
    MEMBER(9, Online, bool);       // connected to the hub
    MEMBER(10, AvatarId, int32_t);
    MEMBER(11, BorderId, int32_t);
};

// A leaderboard group sent by the hub.
struct LeaderboardRoom : Record {
    MESSAGE(LeaderboardRoom);
    MEMBER(1, Users, List<Ref<PlayerLeaderboard>>);
    MEMBER(2, Level, int32_t);
    MEMBER(3, GroupName, Text);
};

// One member of a leaderboard group.
struct PlayerLeaderboard : Record {
    MESSAGE(PlayerLeaderboard);
    MEMBER(1, PlayerID, int32_t);
    MEMBER(2, Region, Text);
    MEMBER(3, Name, Text);
    MEMBER(4, WantedValue, int32_t);  // battle score
    MEMBER(5, IsPlayer, bool);
    MEMBER(6, Elo, int32_t);
    MEMBER(7, UserId, Text);
};

// Rules of leaderboard groups.
struct LeaderboardConfig : Record {
    MESSAGE(LeaderboardConfig);
    MEMBER(1, RequirePlayer, int32_t);
    MEMBER(2, MaxPlayer, int32_t);
    MEMBER(3, RequireTime, int32_t);
    MEMBER(4, RequireIndex, int32_t);
    MEMBER(5, Ranges, List<Ref<RangeConfig>>);
    MEMBER(6, RandomRewardTypes, List<Ref<RandomRewardType>>);
};

}
