#pragma once
#include "config/model/AllRecords.h"
#include "config/model/AnyRecord.h"
#include "tests/codec/Samples.h"

// What fuzz targets of records share: two bytes of the input choose the type of record, the rest is its data.

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

// The record that the input is about; null when the input is too short.
inline core::RecordType* chosenType(const uint8_t* data, size_t size) {
    static const auto types = game::allRecords();
    return size < 2 ? nullptr : types[(data[0] + data[1] * 256u) % types.size()];
}

// Now and then an input starts anew as a sound record; else it changes as usual. `write` gives a record's
// data.
template <class F> size_t mutateRecord(uint8_t* data, size_t size, size_t most, unsigned seed, F&& write) {
    if (seed % 16 || most < 2) return LLVMFuzzerMutate(data, size, most);
    data[0] = uint8_t(seed >> 8);
    data[1] = uint8_t(seed >> 16);
    game::AnyRecord record(*chosenType(data, 2));
    Samples(seed, 3).fill(record.type(), record.value(), 3);
    std::string text = write(record).substr(0, most - 2);
    std::memcpy(data + 2, text.data(), text.size());
    return text.size() + 2;
}
