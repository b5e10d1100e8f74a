/*
 * Names the messages shown during the start, each looked up when it is called. Under AsIs the
 * English words replace a look-up that throws, while an unknown term gives null.
 */
#pragma once
#include "text/Phrase.h"

namespace game {

// What the start is doing.
namespace LoadingText {
constexpr Phrase loading1{"loading_1", Case::AsIs, "Checking latest version"};
constexpr Phrase loading2{"loading_2", Case::AsIs, "Decompressing game resource"};
constexpr Phrase loading3{"ui_authenticating_connecting", Case::AsIs, "Authenticating and connecting"};
constexpr Phrase loading4{"ui_initializing_user_information", Case::AsIs, "Initializing user information"};
// The terms follow no common scheme, so they cannot be built from the number in the name.
constexpr Phrase loading5{"ui_initializing_loading_configuration", Case::AsIs,
                          "Initializing and loading configuration"};
constexpr Phrase loading6{"loading_6", Case::AsIs, "Initializing and loading user information"};
constexpr Phrase loading7{"ui_initializing_completed", Case::AsIs, "Initalizing completed!"};
constexpr Phrase loading8{"ui_prepare_battle", Case::AsIs, "Prepare for the battle"};
}

}
