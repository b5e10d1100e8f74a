#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace core {

// The bytes as one complete gzip member.
std::string gzip(std::string_view bytes);

// Unpacks gzip data; nothing gives nothing. Throws Fault when the data is something else, is cut short, or
// would unpack to more than `most` bytes.
std::string gunzip(std::string_view packed, size_t most = 256 * 1024 * 1024);

}
