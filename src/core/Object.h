#pragma once
#include "core/Fault.h"
#include "core/Memory.h"
#include <functional>
#include <new>
#include <type_traits>
#include <utility>

namespace core {

// Stands in memory right before every shared object, and outlives it while somebody still refers to it.
struct Header {
    uint32_t owners;
    uint32_t size : 28;  // of the object, in steps of 8 bytes
    uint32_t gone : 1;   // a scene object or component that was destroyed: references read null
    uint32_t dead : 1;   // its destructor has run
    uint32_t made : 2;   // always 2: tells an object made by `make` from one on the stack
};

// Base of all that a Ref can point to: records, messages, scene objects, components. Made by `make` only.
// It must be the first base, and never a virtual one.
class Object {
public:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object() = default;

    Header& header() const { return const_cast<Header*>(reinterpret_cast<const Header*>(this))[-1]; }
    bool isGone() const { return header().gone; }
    // From now on every reference to it reads null.
    void setGone() { header().gone = 1; }
    // Runs the destructor while references remain; the memory itself goes with the last of them.
    static void end(Object* object);

    static void dropped(Object* object);  // the last reference went
};

// A reference that may be null. Following a null one throws NullReference. What it points to lives as long
// as someone refers to it, but a destroyed scene object or component reads as null everywhere at once.
// T may be incomplete where a Ref is only declared, copied or kept.
template <class T> class Ref {
public:
    using Target = T;
    using BytesMayMove = void;

    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(T* object) : object_(object) {
        if (!object_) return;
        if (object_->header().made != 2) throw Fault("a reference needs an object made by core::make");
        ++object_->header().owners;
    }
    Ref(const Ref& o) : object_(o.object_) { keep(); }
    Ref(Ref&& o) noexcept : object_(std::exchange(o.object_, nullptr)) {}
    template <class U>
        requires(!std::is_same_v<T, U> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& o) : object_(o.identity()) {
        keep();
    }
    ~Ref() { drop(); }
    Ref& operator=(const Ref& o) {
        Ref copy(o);
        std::swap(object_, copy.object_);
        return *this;
    }
    Ref& operator=(Ref&& o) noexcept {
        if (this != &o) {
            Ref old(std::move(*this));
            object_ = std::exchange(o.object_, nullptr);
        }
        return *this;
    }

    T* operator->() const {
        if (!object_ || object_->header().gone) throwNull();
        return static_cast<T*>(object_);
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return object_ && !object_->header().gone ? static_cast<T*>(object_) : nullptr; }
    explicit operator bool() const { return object_ && !object_->header().gone; }

    // The same object as another type, or null.
    template <class U> Ref<U> as() const { return Ref<U>(dynamic_cast<U*>(get())); }
    // Also finds a destroyed object until its memory is reclaimed: an entity still calls its destroyed
    // components.
    T* evenIfGone() const { return object_ && !object_->header().dead ? static_cast<T*>(object_) : nullptr; }
    // Tells two destroyed objects apart, which both compare equal to null.
    Object* identity() const { return object_; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.alive() == b.alive(); }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.alive(); }

    // Takes over a reference that is already counted, and gives it away again.
    static Ref adopt(Object* object) {
        Ref r;
        r.object_ = object;
        return r;
    }
    Object* release() { return std::exchange(object_, nullptr); }

private:
    void keep() {
        if (object_) ++object_->header().owners;
    }
    void drop() {
        if (object_ && --object_->header().owners == 0) Object::dropped(object_);
    }
    Object* alive() const { return object_ && !object_->header().gone ? object_ : nullptr; }

    Object* object_ = nullptr;
};

namespace memory {
void* allocateObject(size_t size);
void releaseObject(void* object);
}

template <class T, class... A> Ref<T> make(A&&... arguments) {
    static_assert(alignof(T) <= 8 && std::is_base_of_v<Object, T>);
    void* room = memory::allocateObject(sizeof(T));
    try {
        return Ref<T>::adopt(new (room) T(std::forward<A>(arguments)...));
    } catch (...) {
        memory::releaseObject(room);
        throw;
    }
}

}

template <class T> struct std::hash<core::Ref<T>> {
    size_t operator()(const core::Ref<T>& r) const { return std::hash<const void*>()(r.identity()); }
};
