#pragma once
#include "core/Fault.h"
#include "core/Memory.h"
#include <algorithm>
#include <cstring>
#include <initializer_list>
#include <new>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

namespace core {

// Storage of a list of any element type. Elements are moved by copying their bytes, which all values of
// `core` allow; the codec fills lists through it without knowing their type.
struct ListBody {
    Owners owners;
    uint32_t size = 0, capacity = 0;
    uint32_t own = 0;      // capacity of the room right behind this
    char* data = nullptr;  // that room, or a larger block once it was outgrown

    char* room() { return reinterpret_cast<char*>(this + 1); }
    static ListBody* create(uint32_t capacity, size_t width);
    void grow(uint32_t least, size_t width);
    // A new last element, all of whose bytes are 0: the start value of every type.
    char* add(size_t width) {
        if (size == capacity) grow(size + 1, width);
        char* element = data + size++ * width;
        std::memset(element, 0, width);
        return element;
    }
    void free(size_t width);
};

// True for types whose bytes may be copied to another place instead of moving the value.
template <class T>
inline constexpr bool Movable = std::is_trivially_copyable_v<T> || requires { typename T::BytesMayMove; };

// A shared list that may be null, which is not the same as empty. Copies are the same list. Access is
// checked.
template <class T> class List {
public:
    using BytesMayMove = void;
    using Element = T;

    List() = default;
    List(std::nullptr_t) {}
    List(std::initializer_list<T> values) : List(empty(int(values.size()))) {
        for (auto& v : values) add(v);
    }
    List(const List& o) : body_(o.body_) {
        if (body_) body_->owners.add();
    }
    List(List&& o) noexcept : body_(std::exchange(o.body_, nullptr)) {}
    ~List() {
        if (body_ && body_->owners.drop()) destroy(body_);
    }
    List& operator=(List o) noexcept {
        std::swap(body_, o.body_);
        return *this;
    }
    static List empty(int capacity = 0) {
        List l;
        l.body_ = ListBody::create(uint32_t(capacity), sizeof(T));
        return l;
    }
    // `count` elements with the value of T().
    static List of(int count, const T& value = T()) {
        List l = empty(count);
        for (int i = 0; i < count; ++i) l.add(value);
        return l;
    }
    // Takes over a body that is already counted.
    static List adopt(ListBody* body) {
        List l;
        l.body_ = body;
        return l;
    }
    template <class R> static List from(R&& range) {
        List l = empty();
        for (auto&& v : range) l.add(T(v));
        return l;
    }

    explicit operator bool() const { return body_; }
    int size() const { return int(at().size); }
    bool isEmpty() const { return at().size == 0; }
    T& operator[](int i) const {
        if (uint32_t(i) >= at().size) throwRange();
        return items()[i];
    }
    T& first() const { return (*this)[0]; }
    T& last() const { return (*this)[size() - 1]; }

    void add(T v) const {
        ListBody& b = at();
        if (b.size == b.capacity) b.grow(b.size + 1, sizeof(T));
        new (b.data + b.size * sizeof(T)) T(std::move(v));
        ++b.size;
    }
    void addAll(const List& more) const {
        for (int i = 0, n = more.size(); i < n; ++i) add(more[i]);
    }
    void insert(int i, T v) const {
        if (uint32_t(i) > at().size) throwRange();
        add(std::move(v));
        std::rotate(items() + i, items() + size() - 1, items() + size());
    }
    void removeAt(int i) const {
        [[maybe_unused]] T old = std::move((*this)[i]);
        std::move(items() + i + 1, items() + size(), items() + i);
        items()[--at().size].~T();
    }
    // The first equal element; says whether there was one.
    bool remove(const T& v) const {
        int i = indexOf(v);
        if (i >= 0) removeAt(i);
        return i >= 0;
    }
    void clear() const {
        while (at().size) {
            [[maybe_unused]] T old = std::move(items()[size() - 1]);
            items()[--at().size].~T();
        }
    }
    int indexOf(const T& v) const {
        for (int i = 0; i < size(); ++i)
            if (items()[i] == v) return i;
        return -1;
    }
    bool contains(const T& v) const { return indexOf(v) >= 0; }
    // Whether somebody else refers to it too.
    bool isShared() const { return at().owners.count > 1; }
    // A new list of the same elements.
    List copy() const {
        List l = empty(size());
        l.addAll(*this);
        return l;
    }

    // For algorithms; valid until the list grows.
    std::span<T> span() const { return {items(), size_t(size())}; }

    // A walk stays sound when the list changes meanwhile: it ends at the size the list had, and an element
    // that is no longer there is out of range.
    class Walk {
    public:
        Walk(const List& l, uint32_t i) : list_(l), i_(i) {}
        T& operator*() const { return list_[int(i_)]; }
        Walk& operator++() {
            ++i_;
            return *this;
        }
        bool operator!=(uint32_t end) const { return i_ != end; }

    private:
        List list_;
        uint32_t i_;
    };
    Walk begin() const { return Walk(*this, 0); }
    uint32_t end() const { return at().size; }

    // The same list, not only equal elements.
    friend bool operator==(const List& a, const List& b) { return a.body_ == b.body_; }

private:
    static_assert(Movable<T>);
    ListBody& at() const {
        if (!body_) throwNull();
        return *body_;
    }
    T* items() const { return reinterpret_cast<T*>(at().data); }
    static void destroy(ListBody* b) {
        if constexpr (!std::is_trivially_destructible_v<T>)
            for (auto *p = reinterpret_cast<T*>(b->data), *e = p + b->size; p != e; ++p) p->~T();
        b->free(sizeof(T));
    }

    ListBody* body_ = nullptr;
};

// A list that the data format treats as an array.
template <class T> class Array : public List<T> {
public:
    using List<T>::List;
    Array(List<T> list) : List<T>(std::move(list)) {}
};
using Bytes = Array<uint8_t>;
Bytes toBytes(std::string_view data);
// Valid as long as the bytes stay unchanged; null throws.
inline std::string_view viewOf(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.span().data()), size_t(bytes.size())};
}

}
