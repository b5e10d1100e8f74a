#pragma once
#include "game.h"

namespace game {

struct ModeDunecrestConfig;
enum class ModeType : int32_t;

// Whether battles of this kind follow each other within a region.
bool IsNumbered(ModeType kind);

// "AMBER FORD 3"
Text MissionTitle(const ModeDunecrestConfig& mission, int index, ModeType kind);
Text MissionTitle(const Text& region, int index);

}
