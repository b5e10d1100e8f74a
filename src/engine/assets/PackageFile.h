#pragma once
#include "core/Fault.h"
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The file of an asset package. Numbers are little-endian; a text is its length in two bytes and its bytes.
//
//     "SPAK"            4 bytes
//     version           4 bytes: 1
//     size of the rest  4 bytes
//     CRC-32 of it      4 bytes
//     name              text
//     entries           4 bytes: how many
//     of each entry     kind, name, file: texts; line, size: 4 bytes each
//     the entries' bytes, one behind the other
//
// Downloads bring these files, so everything is checked before it is believed.
struct PackageEntry {
    std::string_view kind, name;
    std::string_view file;  // where its source stands, for messages
    uint32_t line;
    std::span<const uint8_t> bytes;
};

struct BadPackage : core::Fault {
    using core::Fault::Fault;
};

class PackageFile {
public:
    // Throws BadPackage, which says what is wrong with the bytes.
    explicit PackageFile(std::vector<uint8_t> bytes);
    PackageFile(const PackageFile&) = delete;

    std::string_view name() const { return name_; }
    uint32_t checksum() const { return checksum_; }
    const std::vector<PackageEntry>& entries() const { return entries_; }  // in the order of the file

    static uint32_t checksumOf(std::span<const uint8_t> bytes);
    static std::vector<uint8_t> write(std::string_view name, std::span<const PackageEntry> entries);

private:
    std::vector<uint8_t> bytes_;
    std::string_view name_;
    uint32_t checksum_ = 0;
    std::vector<PackageEntry> entries_;  // views into the bytes
};

}
