/*
 * Builds a name from a random start, middle and end, each drawn on its own through oneOf(). The
 * parts are joined as they stand, so only the starts have a capital letter.
 */
#include "engine/device/PlayerNames.h"
#include "core/Random.h"
#include <array>

namespace engine {

// Chosen so that no joint of two makes a rude word.
static constexpr std::array Starts = {"Az",  "Bal", "Bel", "Dra", "Dur", "Gar", "Gor", "Ith", "Kal",
                                      "Kor", "Mal", "Mor", "Nar", "Nex", "Or",  "Rag", "Sar", "Tar",
                                      "Ul",  "Var", "Vor", "Xar", "Yor", "Zar", "Zul"};
// Two of the 14 entries are empty, so some names go straight from start to end, as "Kor" and
// "vath" do.
static constexpr std::array Middles = {"",   "",   "a",  "e",  "i",  "o",  "ga",
                                       "do", "mi", "ra", "ro", "va", "vi", "za"};
static constexpr std::array Ends = {"thor", "dris", "goth", "gul",  "kar",  "lath", "mon", "moth", "nak",
                                    "rax",  "roth", "thar", "thas", "vath", "vok",  "xis", "zar",  "zeth"};

template <size_t N> static const char* oneOf(const std::array<const char*, N>& parts) {
    return parts[size_t(core::random().range(0, int(N)))];
}

core::Text randomPlayerName() {
    std::string name = oneOf(Starts);
    name += oneOf(Middles);
    return name += oneOf(Ends);
}

}
