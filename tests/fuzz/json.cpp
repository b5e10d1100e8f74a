#include "codec/Json.h"
#include "tests/fuzz/RecordFuzz.h"

// Any text is read as any record, or refused with a Failure. What was read is written and read again.

static std::string textOf(game::AnyRecord& record) {
    return codec::toJson(record.type(), record.value(), codec::Derived::Named);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    auto* type = chosenType(data, size);
    if (!type) return 0;
    game::AnyRecord record(*type), copy(*type);
    try {
        codec::fromJson(record.type(), record.value(), {reinterpret_cast<const char*>(data) + 2, size - 2},
                        codec::Derived::Named);
    } catch (const codec::Failure&) {
        return 0;
    }
    std::string text = textOf(record);
    codec::fromJson(copy.type(), copy.value(), text, codec::Derived::Named);
    if (textOf(copy) != text) std::abort();
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    return mutateRecord(data, size, most, seed, textOf);
}
