#pragma once
#include "game.h"

namespace engine {
class Label;
}

// Names of other players come from outside: whatever is in them, they stay plain words on one line.
namespace game {

void ShowName(const Ref<Label>& label, const Text& name);
// For a text that understands <b> and its like.
Text NameInText(const Text& name);

}
