#include "core/Memory.h"
#include <cstdlib>
#include <new>

namespace core::memory {

static void* fromSystem(size_t size) {
    void* p = std::malloc(size);
    if (!p) throw std::bad_alloc();
    return p;
}

void* allocateSlow(size_t size) {
    constexpr size_t Chunk = 256 * 1024;
    if (!Pooled || size > Largest) return fromSystem(size);
    pool.bump = static_cast<char*>(fromSystem(Chunk));
    pool.end = pool.bump + Chunk;
    return allocate(size);
}

void releaseLarge(void* block) { std::free(block); }

}
