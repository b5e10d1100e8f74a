#pragma once
#include <cstddef>
#include <cstdint>

// Small blocks for the values of the game: free lists per thread over large chunks. The game makes and
// drops thousands of records, texts and lists at a time; this takes a tenth of the time of malloc.
// What one thread makes another may drop, as requests to the server: a list that grows long goes to whoever
// needs such blocks.
namespace core {

namespace memory {
constexpr size_t Step = 16, Largest = 1024;
struct Free {
    Free* next;
    size_t length;  // of the list from here
};
struct Pool {
    Free* lists[Largest / Step + 1] = {};
    char* bump = nullptr;
    char* end = nullptr;
    int64_t objects = 0;  // made here less those dropped here
};
inline thread_local constinit Pool pool;
void* allocateSlow(size_t size);
void releaseLarge(void* block);
void shareList(size_t slot);
int64_t countObjects();  // that exist in the whole program. Other threads must be idle meanwhile.
constexpr size_t LongList = 64 * 1024 / Step;  // in steps
#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
constexpr bool Pooled = false;  // the sanitizers watch each block only when malloc gave it
#else
constexpr bool Pooled = true;
#endif
}

inline void* allocate(size_t size) {
    using namespace memory;
    if (!Pooled || size > Largest) return allocateSlow(size);
    size_t slot = (size + Step - 1) / Step;
    if (Free* f = pool.lists[slot]) {
        pool.lists[slot] = f->next;
        return f;
    }
    size_t bytes = slot * Step;
    if (size_t(pool.end - pool.bump) < bytes) return allocateSlow(size);
    void* p = pool.bump;
    pool.bump += bytes;
    return p;
}

// `size` is what was asked for.
inline void release(void* block, size_t size) {
    using namespace memory;
    if (!Pooled || size > Largest) return releaseLarge(block);
    size_t slot = (size + Step - 1) / Step;
    auto* f = static_cast<Free*>(block);
    Free* rest = pool.lists[slot];
    *f = {rest, rest ? rest->length + 1 : 1};
    pool.lists[slot] = f;
    if (f->length * slot >= LongList) shareList(slot);
}

// How many hands hold a shared value. Not atomic: only one thread at a time runs game code, and outside
// of it a thread touches only what nobody else has.
struct Owners {
    uint32_t count = 1;
    void add() { ++count; }
    bool drop() { return --count == 0; }
};

}
