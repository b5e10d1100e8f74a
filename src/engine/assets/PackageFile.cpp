/*
 * Reads and writes the bytes of a package. Reading cuts pieces from the front of one span and
 * throws BadPackage when too little is left; writing appends the same pieces in the same order to
 * a vector. The constructor checks header and checksum before it parses the body, and the name and
 * entries it keeps are views into bytes_, not copies.
 */
#include "engine/assets/PackageFile.h"
#include <cstring>
#include <zlib.h>

namespace engine {

// Numbers are copied byte for byte between memory and file, so a big-endian machine would get them
// the wrong way round.
static_assert(std::endian::native == std::endian::little);

namespace {

constexpr char Mark[] = {'S', 'P', 'A', 'K'};
constexpr uint32_t Version = 1;
// The mark and three numbers of four bytes: 4 + 3 * 4.
constexpr size_t HeaderSize = 16;

struct Reader {
    std::span<const uint8_t> rest;

    std::span<const uint8_t> bytes(size_t size) {
        if (size > rest.size()) throw BadPackage("the package ends too early");
        auto taken = rest.first(size);
        rest = rest.subspan(size);
        return taken;
    }
    template <class N> N number() {
        N n;
        // Copied rather than cast, since a number after a text can start at any address.
        std::memcpy(&n, bytes(sizeof n).data(), sizeof n);
        return n;
    }
    std::string_view text() {
        auto t = bytes(number<uint16_t>());
        return {reinterpret_cast<const char*>(t.data()), t.size()};
    }
};

struct Writer {
    std::vector<uint8_t> out;

    void bytes(const void* data, size_t size) {
        auto* from = static_cast<const uint8_t*>(data);
        out.insert(out.end(), from, from + size);
    }
    template <class N> void number(N n) { bytes(&n, sizeof n); }
    void text(std::string_view t) {
        if (t.size() > UINT16_MAX) throw BadPackage("a name is too long for a package");
        number(uint16_t(t.size()));
        bytes(t.data(), t.size());
    }
};

}

uint32_t PackageFile::checksumOf(std::span<const uint8_t> bytes) {
    return uint32_t(crc32_z(0, bytes.data(), bytes.size()));
}

PackageFile::PackageFile(std::vector<uint8_t> bytes) : bytes_(std::move(bytes)) {
    Reader in{bytes_};
    if (bytes_.size() < HeaderSize || std::memcmp(in.bytes(sizeof Mark).data(), Mark, sizeof Mark))
        throw BadPackage("this is no package");
    if (auto version = in.number<uint32_t>(); version != Version)
        throw BadPackage("the package has the unknown version " + std::to_string(version));
    if (in.number<uint32_t>() != bytes_.size() - HeaderSize)
        throw BadPackage("the package is cut or too long");
    checksum_ = in.number<uint32_t>();
    // The four reads above took the 16 bytes of the header, so what is left is just what the
    // checksum covers.
    if (checksumOf(in.rest) != checksum_) throw BadPackage("the package is damaged");

    name_ = in.text();
    auto count = in.number<uint32_t>();
    constexpr size_t least = 3 * sizeof(uint16_t) + 2 * sizeof(uint32_t);  // bytes of an entry's row
    // A row takes at least 3 * 2 + 2 * 4 = 14 bytes: with 140 left, a count of 10 passes and 11
    // throws, before the vectors grow.
    if (count > in.rest.size() / least) throw BadPackage("the package ends too early");
    std::vector<uint32_t> sizes;
    for (uint32_t i = 0; i < count; ++i) {
        auto kind = in.text(), name = in.text(), file = in.text();
        // Braces evaluate from left to right, so the line is read before the size that follows it
        // in the row.
        entries_.push_back({kind, name, file, in.number<uint32_t>(), {}});
        sizes.push_back(in.number<uint32_t>());
    }
    // The contents begin after the last row, so the sizes had to be collected first.
    for (uint32_t i = 0; i < count; ++i) entries_[i].bytes = in.bytes(sizes[i]);
}

std::vector<uint8_t> PackageFile::write(std::string_view name, std::span<const PackageEntry> entries) {
    Writer body;
    body.text(name);
    body.number(uint32_t(entries.size()));
    for (auto& e : entries) {
        body.text(e.kind);
        body.text(e.name);
        body.text(e.file);
        body.number(e.line);
        body.number(uint32_t(e.bytes.size()));
    }
    for (auto& e : entries) body.bytes(e.bytes.data(), e.bytes.size());
    // This also covers the counts and sizes cast to four bytes above: none of them can exceed the
    // size of the whole body.
    if (body.out.size() > UINT32_MAX) throw BadPackage("the package is too large");

    Writer file;
    file.bytes(Mark, sizeof Mark);
    file.number(Version);
    file.number(uint32_t(body.out.size()));
    file.number(checksumOf(body.out));
    file.bytes(body.out.data(), body.out.size());
    return std::move(file.out);
}

}
