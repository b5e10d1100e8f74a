#pragma once
#include "core/Text.h"

namespace engine {

// A made-up name of 4 to 12 letters with a dark sound, such as "Korvath".
core::Text randomPlayerName();

}
