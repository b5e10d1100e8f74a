#pragma once
#include "core/Fault.h"
#include "core/Memory.h"
#include <cstring>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

namespace core {

// A text (UTF-8) that may be null, which is not the same as empty. It never changes; copies are cheap.
// Up to 14 bytes lie in the value itself.
class Text {
public:
    using BytesMayMove = void;

    Text() = default;
    Text(std::nullptr_t) {}
    Text(const char* s) {
        if (s) assign(s, std::strlen(s));
    }
    Text(std::string_view s) { assign(s.data(), s.size()); }
    Text(const std::string& s) { assign(s.data(), s.size()); }
    Text(const Text& o) : words_{o.words_[0], o.words_[1]} {
        if (tag() == Far) body()->owners.add();
    }
    Text(Text&& o) noexcept : words_{std::exchange(o.words_[0], 0), std::exchange(o.words_[1], 0)} {}
    ~Text() { clear(); }
    Text& operator=(Text o) noexcept {
        std::swap(words_, o.words_);
        return *this;
    }

    bool isNull() const { return tag() == 0; }
    bool isEmpty() const { return size() == 0; }  // also true for null
    explicit operator bool() const { return !isNull(); }
    size_t size() const { return view().size(); }
    // The characters; none for null.
    std::string_view view() const {
        uint8_t t = tag();
        if (t == Far) return {body()->bytes, uint32_t(words_[1])};
        return {reinterpret_cast<const char*>(words_), size_t(t ? t - 1 : 0)};
    }
    std::string str() const { return std::string(view()); }

    // Both null, or both the same characters.
    friend bool operator==(const Text& a, const Text& b) {
        return a.isNull() == b.isNull() && a.view() == b.view();
    }
    friend bool operator==(const Text& a, const char* b) { return a == Text(b); }
    friend bool operator<(const Text& a, const Text& b) { return a.view() < b.view(); }
    // A null part counts as empty.
    friend Text operator+(const Text& a, const Text& b) { return a.str().append(b.view()); }

    void assign(const char* s, size_t n) {
        clear();
        if (n <= 14) {
            if (n) std::memcpy(words_, s, n);
            words_[1] |= uint64_t(n + 1) << 56;
        } else {
            if (n > UINT32_MAX) throw Fault("text too long");
            auto* b = static_cast<Body*>(allocate(sizeof(Owners) + n));
            b->owners = Owners{};
            std::memcpy(b->bytes, s, n);
            words_[0] = reinterpret_cast<uint64_t>(b);
            words_[1] = uint64_t(n) | uint64_t(Far) << 56;
        }
    }
    void clear() {
        if (tag() == Far && body()->owners.drop()) release(body(), sizeof(Owners) + uint32_t(words_[1]));
        words_[0] = words_[1] = 0;
    }

private:
    struct Body {
        Owners owners;
        char bytes[1];
    };
    static constexpr uint8_t Far = 255;
    uint8_t tag() const { return uint8_t(words_[1] >> 56); }
    Body* body() const { return reinterpret_cast<Body*>(words_[0]); }

    uint64_t words_[2] = {0, 0};  // characters and their number + 1 in the last byte, or body, size and Far
};

}

template <> struct std::hash<core::Text> {
    size_t operator()(const core::Text& t) const { return std::hash<std::string_view>()(t.view()); }
};
