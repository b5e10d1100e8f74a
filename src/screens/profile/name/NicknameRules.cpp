/*
 * Filters typed nicknames down to the allowed characters and judges whether a name will do.
 */
#include "screens/profile/name/NicknameRules.h"

namespace game::NicknameRules {

static bool isLetterOrDigit(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

Text Cleaned(const Text& typed) {
    std::string name = typed.str();
    std::erase_if(name, [](char c) { return !isLetterOrDigit(c) && c != '_' && c != '.' && c != '-'; });
    return name;
}

// The length test comes first, so an empty name never has its first character read.
bool IsGood(const Text& name) { return int(name.size()) >= Shortest && isLetterOrDigit(name.view()[0]); }

}
