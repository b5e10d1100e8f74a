/*
 * Allocates, enlarges and frees list storage by element width alone; constructing and destroying
 * elements is left to the callers.
 */
#include "core/List.h"

namespace core {

ListBody* ListBody::create(uint32_t capacity, size_t width) {
    auto* b = new (allocate(sizeof(ListBody) + capacity * width)) ListBody;
    b->capacity = b->own = capacity;
    b->data = b->room();
    return b;
}

void ListBody::grow(uint32_t least, size_t width) {
    // At least doubles: capacity 0 becomes 4, and 4 becomes 8.
    uint32_t next = std::max({capacity * 2, least, 4u});
    char* to = static_cast<char*>(allocate(next * width));
    std::memcpy(to, data, size * width);
    // The first room is part of the body's own block and cannot be released alone.
    if (data != room()) release(data, capacity * width);
    data = to;
    capacity = next;
}

void ListBody::free(size_t width) {
    if (data != room()) release(data, capacity * width);
    // Sized by own, since capacity may describe a later block.
    release(this, sizeof(ListBody) + own * width);
}

Bytes toBytes(std::string_view data) {
    auto* body = ListBody::create(uint32_t(data.size()), 1);
    if (!data.empty()) std::memcpy(body->data, data.data(), data.size());
    body->size = uint32_t(data.size());
    return Bytes::adopt(body);
}

}
