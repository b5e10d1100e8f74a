#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct ChestItem;
struct ChestLevel;
struct RangeConfig;
struct RewardItem;

// Chest section.
struct ChestConfig : Record {
    MESSAGE(ChestConfig);
    MEMBER(1, ChestItems, List<Ref<ChestItem>>);
    MEMBER(2, DefaultChest, List<int32_t>);  // default chests, which NextChest replaces once opened
    MEMBER(3, NextChest, List<int32_t>);     // by slot position: the chest that comes next
    MEMBER(4, PlatinumChest, List<int32_t>);
    MEMBER(5, DefaultPlatinumChest, int32_t);  // chest that counts as holding a platinum chest
};

// One kind of chest.
struct ChestItem : Record {
    MESSAGE(ChestItem);
    MEMBER(1, Id, int32_t);
    MEMBER(2, ChestType, game::ChestType);
    MEMBER(3, LifeTimeHour, float);                           // waiting time, in seconds despite its name
    MEMBER(4, Rewards, Map<int32_t, List<Ref<RewardItem>>>);  // contents by reward level
    MEMBER(5, Name, Text);
    MEMBER(6, ChestLevels, List<Ref<ChestLevel>>);
    // ---- not used by the game
    MEMBER(7, UIRewards, List<Ref<RewardItem>>);  // the popup lists what this player can get
};

// Level range with its reward ids.
struct ChestLevel : Record {
    MESSAGE(ChestLevel);
    MEMBER(1, Range, Ref<RangeConfig>);
    MEMBER(2, RewardIds, List<int32_t>);
};

// Slot machine.
struct SlotConfig : Record {
    MESSAGE(SlotConfig);
    MEMBER(1, SpinGold, int32_t);  // gold per spin at bet 1
    MEMBER(2, DefaultGold, int32_t);
    MEMBER(3, RequireGold, int32_t);
    MEMBER(4, WinRates, Array<float>);
    MEMBER(5, Rewards, Array<int32_t>);  // prize table, times the bet
    MEMBER(6, Bets, Array<int32_t>);     // bet multipliers
    MEMBER(7, SpinAdmob, int32_t);
    MEMBER(8, Jackpot, float);
    MEMBER(9, RewardAvatarId, int32_t);  // avatar won by spin result 8
};

}
