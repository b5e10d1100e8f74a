/*
 * Packs and unpacks gzip data in memory with zlib. Each thread keeps one stream per direction and
 * resets it before use, so a call that ended in a fault leaves nothing behind for the next.
 */
#include "core/Gzip.h"
#include "core/Fault.h"
#include <algorithm>
#include <new>
#include <zlib.h>

namespace core {

namespace {

constexpr int GzipFormat = 15 + 16;

// One stream a thread: making a new one takes a hundred times as long as packing a usual request.
struct Packer {
    z_stream stream{};
    Packer() {
        if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) !=
            Z_OK)
            throw std::bad_alloc();
    }
    ~Packer() { deflateEnd(&stream); }
};
struct Unpacker {
    z_stream stream{};
    Unpacker() {
        if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::bad_alloc();
    }
    ~Unpacker() { inflateEnd(&stream); }
};

// zlib takes a pointer to non-const bytes and a 32-bit count, so callers check the size first.
void feed(z_stream& stream, std::string_view bytes) {
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
}

}

std::string gzip(std::string_view bytes) {
    if (bytes.size() > UINT32_MAX / 2) throw Fault("too much to pack at once");
    thread_local Packer packer;
    z_stream& stream = packer.stream;
    deflateReset(&stream);
    // deflateBound gives the most that the packed data can take, so a single call with Z_FINISH
    // must reach the end of the stream.
    std::string packed(deflateBound(&stream, bytes.size()), 0);
    feed(stream, bytes);
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw Fault("packing failed");
    packed.resize(stream.total_out);
    return packed;
}

std::string gunzip(std::string_view packed, size_t most) {
    if (packed.empty()) return {};
    if (packed.size() > UINT32_MAX / 2) throw Fault("too much to unpack at once");
    thread_local Unpacker unpacker;
    z_stream& stream = unpacker.stream;
    inflateReset(&stream);
    feed(stream, packed);
    std::string bytes;
    size_t done = 0;
    for (;;) {
        if (done == bytes.size()) {
            if (done >= most) throw Fault("gzip data unpacks to too much");
            // For 300 packed bytes the room starts at 1200 and doubles to 2400, never beyond the
            // limit.
            bytes.resize(std::min(most, std::max({size_t(1024), packed.size() * 4, done * 2})));
        }
        // Set anew in each round, because resizing may have moved the buffer.
        stream.next_out = reinterpret_cast<Bytef*>(bytes.data() + done);
        stream.avail_out = uInt(std::min(bytes.size() - done, size_t(1) << 30));
        int result = inflate(&stream, Z_NO_FLUSH);
        done = size_t(reinterpret_cast<char*>(stream.next_out) - bytes.data());
        if (result == Z_STREAM_END) {
            // Input left after the end of a member starts another one; its output is appended to
            // what is there.
            if (!stream.avail_in) break;
            inflateReset(&stream);  // another member follows
        } else if (result != Z_OK || (!stream.avail_in && stream.avail_out)) {
            throw Fault(result == Z_DATA_ERROR ? "not gzip data" : "gzip data is cut short");
        }
    }
    bytes.resize(done);
    return bytes;
}

}
