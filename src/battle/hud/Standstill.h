#pragma once

namespace game {

// Who lets the battle stand still. It goes on once nobody does: what a lesson waits for, it still waits for
// after a pause.
enum class Standstill { Pause, Lesson };
void SetStandstill(Standstill by, bool on);
bool IsStandstill(Standstill by);

}
