/*
 * Takes the type of record from the first two bytes and decodes the rest, then checks that
 * encoding is stable: the encoded bytes, decoded into a second record, must encode to the same
 * bytes again.
 */
#include "codec/Protobuf.h"
#include "tests/fuzz/RecordFuzz.h"

// Any bytes are read as any record, or refused with a Failure. What was read is written and read again.

static std::string encode(game::AnyRecord& record) {
    codec::Output output;
    codec::encode(record.type(), record.value(), output, codec::Zeros::KeptWhereTheyCount);
    return std::string(output.bytes());
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    auto* type = chosenType(data, size);
    if (!type || !type->message) return 0;
    game::AnyRecord record(*type), copy(*type);
    try {
        codec::decode(record.type(), record.value(), {reinterpret_cast<const char*>(data) + 2, size - 2});
    } catch (const codec::Failure&) {
        return 0;
    }
    std::string bytes = encode(record);
    // Outside the try block: a Failure on bytes that were just encoded here must end the run as a
    // finding.
    codec::decode(copy.type(), copy.value(), bytes);
    if (encode(copy) != bytes) std::abort();
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    return mutateRecord(data, size, most, seed, [](game::AnyRecord& record) {
        // A type without a message has no encoding, so its input is only the two type bytes.
        return record.type().record->message ? encode(record) : "";
    });
}
