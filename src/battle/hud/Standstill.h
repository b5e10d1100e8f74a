#pragma once

namespace game {

// Lets the battle stand still, and silences it. Only a pause silences the music, too.
void SetStandstill(bool on, bool music = false);

}
