#pragma once
#include "core/Members.h"
#include "core/Random.h"

// Fills values of any type with made-up data, for tests and measurements that need every kind of record.
class Samples {
public:
    explicit Samples(uint32_t seed, int longestList = 4) : random_(seed), longestList_(longestList) {}
    // Records nest up to `levels` deep.
    void fill(const core::Type& type, void* value, int levels);
    template <class T> core::Ref<T> make(int levels) {
        core::Ref<T> record = core::make<T>();
        fill(core::typeOf<core::Ref<T>>, &record, levels);
        return record;
    }

private:
    bool chance(int percent) { return random_.range(0, 100) < percent; }
    int whole();
    core::Text text();
    void members(const core::RecordType& type, void* record, int levels);

    core::Random random_;
    int longestList_;
};
