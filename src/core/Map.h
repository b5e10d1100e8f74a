#pragma once
#include "core/List.h"
#include "core/Text.h"

namespace core {

// Storage of a map of any types: entries in the order in which their keys came; from nine entries on, an
// index finds them. The codec fills maps through it.
struct MapBody {
    ListBody* entries = nullptr;
    Owners owners;
    uint32_t mask = 0;
    uint32_t* index = nullptr;  // position + 1 of an entry; 0 is free

    static MapBody* create() { return new (allocate(sizeof(MapBody))) MapBody; }
    void dropIndex() {
        if (index) release(index, (mask + 1) * 4);
        index = nullptr;
    }

    template <class K> static uint32_t hash(const K& key) {
        uint64_t h = std::hash<K>()(key) * 0x9E3779B97F4A7C15ULL;
        return uint32_t(h ^ h >> 32);
    }
    template <class K> void put(const K& key, uint32_t position) {
        uint32_t h = hash(key) & mask;
        while (index[h]) h = (h + 1) & mask;
        index[h] = position + 1;
    }
    template <class K> const K& keyAt(uint32_t i, size_t width) const {
        return *reinterpret_cast<const K*>(entries->data + i * width);
    }
    // The entry with this key, or null. Keys stand first in their entry.
    template <class K> char* find(const K& key, size_t width) const {
        if (!entries) return nullptr;
        if (!index) {
            for (uint32_t i = 0; i < entries->size; ++i)
                if (keyAt<K>(i, width) == key) return entries->data + i * width;
            return nullptr;
        }
        for (uint32_t h = hash(key) & mask; index[h]; h = (h + 1) & mask)
            if (keyAt<K>(index[h] - 1, width) == key) return entries->data + (index[h] - 1) * width;
        return nullptr;
    }
    // A new entry whose key is set and whose other bytes are 0.
    template <class K> char* append(const K& key, size_t width) {
        if (!entries) entries = ListBody::create(2, width);
        if (entries->size == entries->capacity) entries->grow(entries->size + 1, width);
        char* p = entries->data + entries->size * width;
        std::memset(p, 0, width);
        new (p) K(key);
        uint32_t n = ++entries->size;
        if (index && n * 2 <= mask + 1)
            put(key, n - 1);
        else if (n > 8)
            makeIndex<K>(width);
        return p;
    }
    template <class K> void makeIndex(size_t width) {
        dropIndex();
        uint32_t room = 32;
        while (room < entries->size * 4) room *= 2;
        index = static_cast<uint32_t*>(allocate(room * 4));
        std::memset(index, 0, room * 4);
        mask = room - 1;
        for (uint32_t i = 0; i < entries->size; ++i) put(keyAt<K>(i, width), i);
    }
};

// A shared map that may be null, which is not the same as empty. It keeps the order in which its keys came.
template <class K, class V> class Map {
public:
    using BytesMayMove = void;
    struct Entry {
        using BytesMayMove = void;
        using Whole = Map;
        K key;
        V value;
    };

    Map() = default;
    Map(std::nullptr_t) {}
    Map(std::initializer_list<Entry> entries) : Map(empty()) {
        for (auto& e : entries) set(e.key, e.value);
    }
    static Map empty() {
        Map m;
        m.body_ = MapBody::create();
        return m;
    }
    Map(const Map& o) : body_(o.body_) {
        if (body_) body_->owners.add();
    }
    Map(Map&& o) noexcept : body_(std::exchange(o.body_, nullptr)) {}
    ~Map() {
        if (body_ && body_->owners.drop()) destroy(body_);
    }
    Map& operator=(Map o) noexcept {
        std::swap(body_, o.body_);
        return *this;
    }

    explicit operator bool() const { return body_; }
    int size() const { return at().entries ? int(body_->entries->size) : 0; }
    bool isEmpty() const { return size() == 0; }
    bool has(const K& key) const { return find(key); }
    // The value, or null when the key is not there.
    V* find(const K& key) const {
        auto* e = reinterpret_cast<Entry*>(at().find(key, sizeof(Entry)));
        return e ? &e->value : nullptr;
    }
    V& operator[](const K& key) const {
        V* v = find(key);
        if (!v) throwKey();
        return *v;
    }
    V get(const K& key, V otherwise = V()) const {
        V* v = find(key);
        return v ? *v : otherwise;
    }
    // A key that is there keeps its place.
    void set(const K& key, V value) const {
        auto* e = reinterpret_cast<Entry*>(at().find(key, sizeof(Entry)));
        if (e)
            e->value = std::move(value);
        else
            new (&reinterpret_cast<Entry*>(at().append(key, sizeof(Entry)))->value) V(std::move(value));
    }
    bool remove(const K& key) const {
        auto* e = reinterpret_cast<Entry*>(at().find(key, sizeof(Entry)));
        if (!e) return false;
        ListBody& list = *body_->entries;
        [[maybe_unused]] Entry old = std::move(*e);  // let go only when the map is whole again
        auto* end = reinterpret_cast<Entry*>(list.data) + list.size;
        std::move(e + 1, end, e);
        (end - 1)->~Entry();
        --list.size;
        if (list.size > 8)
            body_->makeIndex<K>(sizeof(Entry));
        else
            body_->dropIndex();
        return true;
    }
    // A new map of the same entries.
    Map copy() const {
        Map m = empty();
        for (auto& e : *this) m.set(e.key, e.value);
        return m;
    }
    void clear() const {
        ListBody* old = std::exchange(at().entries, nullptr);
        body_->dropIndex();
        if (old) destroyEntries(old);
    }
    // Entries in order; access by place.
    Entry& entry(int i) const {
        if (i < 0 || i >= size()) throwRange();
        return reinterpret_cast<Entry*>(body_->entries->data)[i];
    }

    // As with lists, a walk stays sound when the map changes meanwhile.
    class Walk {
    public:
        Walk(const Map& m, int i) : map_(m), i_(i) {}
        Entry& operator*() const { return map_.entry(i_); }
        Walk& operator++() {
            ++i_;
            return *this;
        }
        bool operator!=(int end) const { return i_ != end; }

    private:
        Map map_;
        int i_;
    };
    Walk begin() const { return Walk(*this, 0); }
    int end() const { return size(); }

    friend bool operator==(const Map& a, const Map& b) { return a.body_ == b.body_; }

private:
    MapBody& at() const {
        if (!body_) throwNull();
        return *body_;
    }
    static void destroy(MapBody* b) {
        if (b->entries) destroyEntries(b->entries);
        b->dropIndex();
        release(b, sizeof(MapBody));
    }
    static void destroyEntries(ListBody* list) {
        for (auto *p = reinterpret_cast<Entry*>(list->data), *e = p + list->size; p != e; ++p) p->~Entry();
        list->free(sizeof(Entry));
    }

    MapBody* body_ = nullptr;
};

}
