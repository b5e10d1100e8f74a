/*
 * Builds a mission's title in capitals from its translated name, and adds a number for the kinds
 * of battle that IsNumbered accepts.
 */
#include "widgets/MissionTitle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Enumerations.h"
#include "config/model/Missions.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/Phrase.h"

namespace game {

bool IsNumbered(ModeType kind) { return kind == ModeType::Dunecrest || kind == ModeType::Tutorial; }

Text MissionTitle(const ModeDunecrestConfig& mission, int index, ModeType kind) {
    Text name = mission.FightConfig ? translate(mission.FightConfig->Name) : nullptr;
    if (!name) return "";
    return IsNumbered(kind) ? MissionTitle(name, index) : toUpper(name);
}

// The index counts from 0: index 2 in Amber Ford gives "AMBER FORD 3".
Text MissionTitle(const Text& region, int index) { return Format("{0} {1}", toUpper(region), index + 1); }

}
