#pragma once
#include "core/Fault.h"
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

struct FileFault : core::Fault {
    using core::Fault::Fault;
};
struct DiskFull : FileFault {
    using FileFault::FileFault;
};

// Where the program keeps its files.
struct Folders {
    static const std::filesystem::path& shipped();   // came with the program, read only
    static const std::filesystem::path& writable();  // settings, downloads
    // The folder for what can be made again and is the same for all players. It lies beside the shipped
    // files; empty: there is none.
    static std::filesystem::path cache();
    static void set(std::filesystem::path shipped, std::filesystem::path writable);
};

// Nothing when the file cannot be read.
std::optional<std::vector<uint8_t>> readFile(const std::filesystem::path& file);

// Writes beside the old file, then renames: whoever reads, whenever the program ends, finds the old file or
// the new one, complete. Makes the folder if need be. Throws DiskFull or FileFault.
enum class Sync : bool {
    Later,  // a power cut may damage the file: for what is written while frames must not wait
    Now     // it survives that, too; takes some 10 ms
};
void writeFile(const std::filesystem::path& file, std::span<const uint8_t> bytes, Sync sync = Sync::Now);
void writeFile(const std::filesystem::path& file, std::string_view text, Sync sync = Sync::Now);

void pretendDiskIsFull(bool full);  // from now on writing throws DiskFull; to try it out

}
