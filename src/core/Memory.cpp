#include "core/Memory.h"
#include <cstdlib>
#include <mutex>
#include <new>
#include <tuple>
#include <utility>
#include <vector>

namespace core::memory {

static void* fromSystem(size_t size) {
    void* p = std::malloc(size);
    if (!p) throw std::bad_alloc();
    return p;
}

// What threads leave to others.
struct Shared {
    std::mutex lock;
    std::vector<Free*> lists[Largest / Step + 1];
    std::vector<std::pair<char*, char*>> chunks;  // partly used
    std::vector<const Pool*> pools;
    int64_t objects = 0;  // of threads that have ended
};
static Shared& shared() {
    static auto& shared = *new Shared;  // objects are dropped until the very end
    return shared;
}

void shareList(size_t slot) {
    std::lock_guard lock(shared().lock);
    shared().lists[slot].push_back(std::exchange(pool.lists[slot], nullptr));
}

static bool takeList(size_t slot) {
    std::lock_guard lock(shared().lock);
    auto& lists = shared().lists[slot];
    if (lists.empty()) return false;
    pool.lists[slot] = lists.back();
    lists.pop_back();
    return true;
}

static void takeChunk() {
    constexpr size_t Chunk = 16 * 1024;  // small: what others left is used again before there is more
    std::lock_guard lock(shared().lock);
    auto& chunks = shared().chunks;
    if (chunks.empty()) {
        auto* chunk = static_cast<char*>(fromSystem(Chunk));
        chunks.emplace_back(chunk, chunk + Chunk);
    }
    std::tie(pool.bump, pool.end) = chunks.back();
    chunks.pop_back();
}

// Lists a thread's pool with the others, and hands on what the pool still holds when the thread ends.
struct Membership {
    Membership() {
        std::lock_guard lock(shared().lock);
        shared().pools.push_back(&pool);
    }
    ~Membership() {
        for (size_t slot = 0; slot < std::size(pool.lists); ++slot)
            if (pool.lists[slot]) shareList(slot);
        std::lock_guard lock(shared().lock);
        if (size_t(pool.end - pool.bump) >= Largest) shared().chunks.emplace_back(pool.bump, pool.end);
        pool.bump = pool.end;
        std::erase(shared().pools, &pool);
        shared().objects += std::exchange(pool.objects, 0);
    }
};

int64_t countObjects() {
    std::lock_guard lock(shared().lock);
    int64_t count = shared().objects;
    for (auto* pool : shared().pools) count += pool->objects;
    return count;
}

void* allocateSlow(size_t size) {
    if (!Pooled || size > Largest) return fromSystem(size);
    static thread_local Membership membership;
    if (!takeList((size + Step - 1) / Step)) takeChunk();
    return allocate(size);
}

void releaseLarge(void* block) { std::free(block); }

}
