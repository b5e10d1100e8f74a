/*
 * Keeps one phrase without a fallback: an unknown term gives null.
 */
#pragma once
#include "text/Phrase.h"

namespace game::FriendContent {

constexpr Phrase Outdated{"ui_friends_changed"};

}
