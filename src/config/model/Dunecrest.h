#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct FightConfig;
struct RewardItem;

// One stage of the turret defence mode.
struct ModeDunecrestConfig : Record {
    MESSAGE(ModeDunecrestConfig);
    MEMBER(1, FightConfig, Ref<game::FightConfig>);  // the fight; its Score is the stage's number
    MEMBER(2, WeaponRequires, List<int32_t>);        // recommended; empty: the current level's list
    MEMBER(3, TurretRequires, List<int32_t>);        // recommended; empty: the current level's list
    MEMBER(4, Rewards, List<Ref<RewardItem>>);       // the first cash and the first experience item count
    MEMBER(5, EnemyTypes, List<int32_t>);
    MEMBER(6, IconType, int32_t);
    MEMBER(7, Energy, int32_t);  // cost of one battle
    MEMBER(8, Small, bool);
    MEMBER(9, Index, int32_t);           // position by which the mode screens find it
    MEMBER(10, MainMenuIndex, int32_t);  // menu position; boss stage: progress that shows its node
    MEMBER(11, BotStart, int32_t);
    MEMBER(12, TimeStart, int32_t);
    MEMBER(13, Time2Start, int32_t);
    MEMBER(14, MinStar, int32_t);  // boss stage: stars needed
};

// Score and reward rules of the defence mode.
struct DunecrestRoleConfig : Record {
    MESSAGE(DunecrestRoleConfig);
    MEMBER(1, AddScoreIds, List<int32_t>);
    MEMBER(2, ClearIds, List<int32_t>);
    MEMBER(3, NtfTime, int32_t);
    MEMBER(4, NextTime, int32_t);
    MEMBER(5, ScaleReward, int32_t);
};

}
