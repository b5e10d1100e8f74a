/*
 * Cleans names before they are shown: both functions drop control and format characters and
 * shorten what is too long. ShowName then turns tags off in the label, while NameInText replaces
 * the sign that opens a tag, since the text around it needs its own tags.
 */
#include "screens/social/PlayerName.h"
#include "engine/ui/Label.h"
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace game {

// Without line ends and marks that turn the direction of what follows. Nicknames have up to 14 letters.
static std::string tidy(std::string_view name) {
    constexpr int MostLetters = 20;
    std::string tidied;
    int letters = 0;
    for (int32_t i = 0, size = int32_t(name.size()); i < size;) {
        UChar32 letter;
        U8_NEXT_OR_FFFD(name.data(), i, size, letter);
        if (u_iscntrl(letter) || u_charType(letter) == U_FORMAT_CHAR) continue;
        // Only letters that are kept count: the 21st ends the name, leaving 20 and the ellipsis.
        if (++letters > MostLetters) return tidied + "…";
        char bytes[U8_MAX_LENGTH];
        int32_t count = 0;
        U8_APPEND_UNSAFE(bytes, count, letter);
        tidied.append(bytes, size_t(count));
    }
    return tidied;
}

void ShowName(const Ref<Label>& label, const Text& name) {
    label->setUnderstandsTags(false);
    label->setText(tidy(name.view()));
}

Text NameInText(const Text& name) {
    auto plain = tidy(name.view());
    for (size_t i = 0; (i = plain.find('<', i)) != plain.npos;) plain.replace(i, 1, "‹");
    return plain;
}

}
