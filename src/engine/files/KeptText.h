#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Texts that nobody could give back to the player: whose device this is, what he has set, what he has bought.
// Each has its checksum as the last line, and a copy beside it.

// Throws DiskFull or FileFault.
void writeKept(const std::filesystem::path& file, std::string_view text);
// A damaged file takes its text from the copy, and the other way round. One without a checksum, old or
// changed by hand, counts as it stands. Nothing when neither is there.
std::optional<std::string> readKept(const std::filesystem::path& file);
void removeKept(const std::filesystem::path& file);  // with its copy, which would else bring it back

// What such a file holds, for who writes it by himself.
std::string withChecksumLine(std::string_view text);

}
