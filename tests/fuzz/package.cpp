// What a download brings, opened as an asset package: refused with a reason, or read within its bytes.
#include "engine/assets/PackageFile.h"
#include <cstring>

using engine::PackageFile;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // Size and checksum are made to fit, or nothing would get past them.
    std::vector<uint8_t> bytes(data, data + size);
    if (size >= 16) {
        uint32_t rest = uint32_t(size - 16), sum = PackageFile::checksumOf(std::span(bytes).subspan(16));
        std::memcpy(&bytes[8], &rest, 4);
        std::memcpy(&bytes[12], &sum, 4);
    }
    try {
        PackageFile file(bytes);
        static volatile unsigned all;  // so that the bytes are really read
        for (auto& entry : file.entries()) {
            for (uint8_t byte : entry.bytes) all = all + byte;
            for (auto text : {entry.kind, entry.name, entry.file})
                for (char c : text) all = all + unsigned(c);
        }
    } catch (const engine::BadPackage&) {
    }
    return 0;
}
