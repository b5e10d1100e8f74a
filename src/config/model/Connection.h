#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct AvatarItem;
struct RegionItem;
struct ServerItem;

// Where the servers are and what profiles may choose.
struct ConnectionConfig : Record {
    MESSAGE(ConnectionConfig);
    MEMBER(1, APIAddress, Text);  // base address of the game server unless a chosen server names another
    MEMBER(2, PhotonAddress, Text);
    MEMBER(3, PhotonPort, int32_t);
    MEMBER(4, ListServer, List<Ref<ServerItem>>);  // servers that the player can choose
    MEMBER(5, ListRegion, List<Ref<RegionItem>>);  // regions that the name screens offer
    MEMBER(6, MaxPlayers, int32_t);
    MEMBER(7, MaxBots, int32_t);
    MEMBER(8, SharedAPIAddress, Text);  // base address of the shared API and hub; empty: APIAddress
    MEMBER(9, AvatarItems, List<Ref<AvatarItem>>);  // avatars and avatar borders
};

// One selectable game server.
struct ServerItem : Record {
    MESSAGE(ServerItem);
    MEMBER(1, Name, Text);  // label, and the key stored as the player's choice
    MEMBER(2, Url, Text);   // API base address; empty keeps the default
    MEMBER(3, Photon, Text);
    MEMBER(4, Port, int32_t);
    MEMBER(5, SharedUrl, Text);  // shared API address; empty keeps the default
};

// One selectable player region.
struct RegionItem : Record {
    MESSAGE(RegionItem);
    MEMBER(1, Name, Text);  // label
    MEMBER(2, Code, Text);  // region code stored in the account
};

// An avatar or an avatar border.
struct AvatarItem : Record {
    MESSAGE(AvatarItem);
    MEMBER(1, Id, int32_t);           // shared by avatars and borders
    MEMBER(2, LevelUnlock, int32_t);  // account level required; 0 none
    MEMBER(3, Score, int32_t);
    MEMBER(4, WeaponId, int32_t);  // weapon that must be owned; 0 none
    MEMBER(5, Name, Text);
    MEMBER(6, Description, Text);
    MEMBER(7, Gold, int32_t);              // price; above 0 it must be bought
    MEMBER(8, Model, Text);                // picture name
    MEMBER(9, Top, int32_t);               // defence-leaderboard place that the player must hold; 0 none
    MEMBER(10, Type, int32_t);             // 0 avatar, 1 border
    MEMBER(11, WeaponIds, List<int32_t>);  // at least one of these weapons must be owned
    MEMBER(12, Lock, bool);                // usable only once owned
    MEMBER(13, Hide, bool);                // listed only when owned
};

// Asks whether this device or one of its ids is banned.
struct APICheckBanRequestData : Record {
    MESSAGE(APICheckBanRequestData);
    MEMBER(1, DeviceID, Text);
    MEMBER(2, IP, Text);  // always sent empty
    MEMBER(3, GoogleID, Text);
    MEMBER(4, GameCenterID, Text);
    MEMBER(5, FacebookID, Text);
};

// Answer of the ban check.
struct APICheckBanResponseData : Record {
    MESSAGE(APICheckBanResponseData);
    MEMBER(1, AccountStatusCode, uint8_t);  // an AccountStatusCode value
    MEMBER(2, BanReason, int32_t);          // set of bits; bit n stands for BanReasonCode n
};

// Asks for bot names (a developer's mock-up call).
struct APIGetBotNameRequestData : Record {
    MESSAGE(APIGetBotNameRequestData);
    MEMBER(1, Rank, int32_t);
    MEMBER(2, Count, int32_t);  // how many names
};

// The bot names.
struct APIGetBotNameResponseData : Record {
    MESSAGE(APIGetBotNameResponseData);
    MEMBER(1, Names, Array<Text>);
};

// One logged server request.
struct ApiLog : Record {
    RECORD(ApiLog);
    MEMBER(0, Host, Text);
    MEMBER(0, Headers, Text);
    MEMBER(0, StatusCode, Text);
    MEMBER(0, RequestBody, Text);
    MEMBER(0, RequestedMethod, Text);
    MEMBER(0, UserHostAddress, Text);
    MEMBER(0, Useragent, Text);
    MEMBER(0, AbsoluteUri, Text);
    MEMBER(0, RequestType, Text);
};

// One logged server error.
struct ApiError : Record {
    RECORD(ApiError);
    MEMBER(0, Message, Text);
    MEMBER(0, RequestMethod, Text);
    MEMBER(0, RequestUri, Text);
    MEMBER(0, TimeUtc, DateTime);
};

}
