/*
 * Picks what earns a mission's third star by testing its goal fields in a fixed order, so an
 * earlier goal hides later ones.
 */
#include "config/rules/Stars.h"
#include "config/model/Missions.h"

namespace game {

// The first goal that the mission states counts.
ThirdStar thirdStarOf(const FightLevelConfig& mission) {
    if (mission.BotKilled && !mission.BotKilled.isEmpty()) return ThirdStar::Kills;
    if (mission.TimeStar2 >= 1) return ThirdStar::Time;
    if (mission.AchievementType && mission.AchievementAmount) return ThirdStar::Medals;
    return ThirdStar::NoRespawn;
}

}
