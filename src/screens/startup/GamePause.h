#pragma once

namespace game {

// For developers, on the screens that download: stops the game's time, or lets it go on.
void switchGameTime();

}
