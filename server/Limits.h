#pragma once
#include <cstdint>
#include <string_view>

// What the server takes from outside, and how far its sums go.
namespace server {

constexpr size_t LargestBody = 256 * 1024;          // also unpacked
constexpr size_t LargestRequest = 2 * LargestBody;  // with its headers; beyond it the connection ends
constexpr size_t LongestText = 8 * 1024;            // within a request; a store's receipt is the longest
constexpr int MostItems = 1000;                     // within a request; friends are the most
constexpr int MostAccounts = 50;                    // of one device
constexpr size_t LongestId = 128;                   // of a device, a sign-in, a request, an advert
constexpr size_t LargestNote = 32 * 1024;
constexpr int NotesKept = 2000;                 // of each kind
constexpr int AnswersKept = 1000;               // of each player
constexpr int MostGivenUp = 100;                // lost orders at once
constexpr size_t LargestAccount = 1024 * 1024;  // each call reads all of it, and the others wait

bool isUtf8(std::string_view text);
inline bool isId(std::string_view text) { return text.size() <= LongestId && isUtf8(text); }
// It is UTF-8, and none of its texts is too long.
bool isSoundJson(std::string_view json);

// Totals stop short of where the game's 32-bit numbers would turn negative.
template <class Total> void addTo(Total& total, int64_t amount) {
    constexpr int64_t Most = 2'000'000'000;
    total = Total(std::min(int64_t(total) + amount, Most));
}

}
