/*
 * Places a Header before each object and ends objects in two ways: `end` runs the destructor
 * early, `dropped` when the last reference goes.
 */
#include "core/Object.h"

namespace core {

static size_t bytesOf(const Header& header) { return sizeof(Header) + size_t(header.size) * 8; }

void* memory::allocateObject(size_t size) {
    // Rounds up to steps of 8, so 20 bytes take 24; `bytesOf` must give the same total, since
    // `release` picks the free list by it.
    auto* header = static_cast<Header*>(allocate(sizeof(Header) + (size + 7) / 8 * 8));
    ++pool.objects;
    *header = {.owners = 1, .size = uint32_t((size + 7) / 8), .gone = 0, .dead = 0, .made = 2};
    return header + 1;
}

void memory::releaseObject(void* object) {
    auto* header = static_cast<Header*>(object) - 1;
    --pool.objects;
    release(header, bytesOf(*header));
}

void Object::end(Object* object) {
    Header& header = object->header();
    if (header.dead) return;
    header.dead = 1;
    ++header.owners;  // the destructor may drop references to the object itself
    object->~Object();
    if (--header.owners == 0) memory::releaseObject(object);
}

void Object::dropped(Object* object) {
    Header& header = object->header();
    // `end` has already run the destructor, so only the memory is left.
    if (header.dead) return memory::releaseObject(object);
    header.dead = 1;
    header.owners = 1;
    object->~Object();
    if (--header.owners == 0) memory::releaseObject(object);
}

}
