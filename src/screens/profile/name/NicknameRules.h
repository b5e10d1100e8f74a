#pragma once
#include "game.h"

// What a nickname may be, on both name screens.
namespace game::NicknameRules {

constexpr int Longest = 14, Shortest = 3;  // letters

// Without the characters that no name may have: only a to z, A to Z, digits and _ . - stay.
Text Cleaned(const Text& typed);
// Long enough, and the first character a letter or digit.
bool IsGood(const Text& name);

}
