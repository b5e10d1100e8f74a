/*
 * Puts a CRC-32 in front of a message and later compares it with one worked out anew from the
 * rest.
 */
#include "codec/Checksum.h"
#include <cstdint>
#include <cstring>
#include <zlib.h>

namespace codec {

// The header of member 16000 with four bytes behind it.
static constexpr std::string_view Header = "\x85\xe8\x07";

static std::string checksumOf(std::string_view bytes) {
    auto sum = uint32_t(crc32_z(0, reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()));
    // The four bytes are in the machine's own order, so writer and reader must agree on it.
    return {reinterpret_cast<const char*>(&sum), sizeof sum};
}

std::string withChecksum(std::string_view message) {
    return std::string(Header) + checksumOf(message) + std::string(message);
}

bool isWhole(std::string_view message) {
    if (!message.starts_with(Header)) return true;
    constexpr size_t size = Header.size() + sizeof(uint32_t);
    // The size is tested first, as substr throws when it starts beyond the end.
    return message.size() >= size && message.substr(Header.size(), 4) == checksumOf(message.substr(size));
}

}
