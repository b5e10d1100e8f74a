#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// One row of the medal table.
struct D_Medal : Record {
    MESSAGE(D_Medal);
    MEMBER(1, Id, uint8_t);  // a MedalType value
    MEMBER(2, IconName, Text);
    MEMBER(3, BonusBattleScore, int32_t);  // score that the medal adds
    MEMBER(4, BonusCash, int32_t);
    MEMBER(5, BonusGoldDust, int32_t);
    MEMBER(6, BonusEXP, int32_t);
    MEMBER(7, Count, int32_t);  // counted when the score is added
};

// The medal tables.
struct MedalConfig : Record {
    MESSAGE(MedalConfig);
    MEMBER(1, medalConfig, List<Ref<D_Medal>>);  // the table in use
    MEMBER(2, medalPVPConfig, List<Ref<D_Medal>>);
};

}
