#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace game::api {

// The ids of orders that got no answer, by path and request.
using Unanswered = std::map<std::string, std::string>;

// What the player knew when he pressed.
struct Press {
    std::optional<int64_t> price;  // on the button, if it named one; 0 is free
    std::shared_ptr<Unanswered> unanswered = open;

    static inline auto open = std::make_shared<Unanswered>();  // another one once he sees what became of them
};

// What this thread orders meanwhile costs no more than the button said, and just that if the server offered
// it so a moment ago. An order that had no answer is still the same one, though the account shows by now what
// became of it.
class Pressed {
public:
    explicit Pressed(const Press& press) : press_(press), outer_(std::exchange(current_, &press_)) {}
    ~Pressed() { current_ = outer_; }
    Pressed(const Pressed&) = delete;

    static Press now() { return current_ ? *current_ : Press(); }

private:
    static inline thread_local const Press* current_ = nullptr;
    const Press press_, *const outer_;
};

}
