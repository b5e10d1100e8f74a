#pragma once
#include <string>
#include <string_view>

namespace codec {

// A message behind a checksum of it. That travels as a member that no record has, so whoever does not look
// for it reads past it.
std::string withChecksum(std::string_view message);
// A message without a checksum counts as whole.
bool isWhole(std::string_view message);

}
