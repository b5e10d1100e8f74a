#pragma once

namespace game {

struct FightLevelConfig;

// What a mission's third star is for. Its panel tells it, and the battle's end decides by it.
enum class ThirdStar { Kills, Time, Medals, NoRespawn };
ThirdStar thirdStarOf(const FightLevelConfig& mission);

}
