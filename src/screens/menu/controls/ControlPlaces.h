#pragma once
#include "engine/ui/Rectangle.h"
#include "game.h"

// Where the player wants the battle's touch controls, how large and how clear: kept among the device's
// settings under the control's name, such as "fireControl". The editor writes it, battles read it.
namespace game {

void keepPlace(const Rectangle& control, std::string_view name);
// What was never kept stays as it is.
void restorePlace(Rectangle& control, std::string_view name);

}
