#pragma once
#include "core/Members.h"

namespace game {

class Names;

// Records that content writes as one word:
//
//     RewardItem      cash*500  gold*20..30  exp*40  weapon:7  ticket:2*3     kind, item, amount or its range
//     BotSpawnConfig  rifleman*6                                              enemy id, number of units
//     RangeConfig     1..20
//     Vector2D, Vector3D  -12:0:40
bool hasShortForm(const core::Type& type);
void readShortForm(core::Record& record, std::string_view text, const Names& names);

}
