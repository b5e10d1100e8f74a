#include "engine/device/Phone.h"
#include "engine/Log.h"
#include "engine/ui/Ui.h"

namespace engine {

// Addresses come from the server, too: none of them may open a file or start a program of the player's.
static bool isSafe(std::string_view address) {
    for (std::string_view start : {"https://", "http://", "mailto:", "market://"})
        if (address.starts_with(start)) return true;
    return false;
}

void Phone::open(const Text& address) {
    if (!isSafe(address.view())) return Log::warning("not opened: " + address.str());
    takeRepeats();  // or a double click on a link would open two windows
    opened = address;
    show(address.str());
}

}
