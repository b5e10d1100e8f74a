#pragma once
#include "config/model/Enumerations.h"
#include "game.h"
#include <functional>

namespace game {

// Tells the session telemetry how a step of the start-up ended. Names are those of its reports: the class, an
// underscore, the operation. Most steps count only while results are sent as they happen; a few, which tell
// why players never arrived, are kept in any case.
enum class Keep : bool { WhileRealtime, Always };
void recordStep(const Text& name, bool passed, Keep keep = Keep::WhileRealtime);
void recordBegin(const Text& name);  // of a step whose end others tell

// Set by the telemetry while it runs.
inline std::function<void(const Text& name, FuncResult result, Keep keep)> stepRecorder;

}
