#pragma once
#include <cstdint>
#include <utility>

namespace game::api {

// The price on the button that the player has pressed. What this thread orders meanwhile costs no more, and
// just that if the server offered it so a moment ago.
class NamedPrice {
public:
    explicit NamedPrice(int64_t price) : outer_(std::exchange(now_, price)) {}
    ~NamedPrice() { now_ = outer_; }
    NamedPrice(const NamedPrice&) = delete;

    static int64_t now() { return now_; }  // 0: none was named

private:
    static inline thread_local int64_t now_ = 0;
    const int64_t outer_;
};

}
