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

// What the player knew when he pressed a button.
struct Press {
    std::optional<int64_t> price;  // on the button, if it named one; 0 is free
    std::shared_ptr<Unanswered> unanswered = open;

    // The list of now. Once the account has come anew, and shows what became of them, another one begins; who
    // has pressed before that keeps the old one.
    static inline auto open = std::make_shared<Unanswered>();
};

// While one lives, what this thread orders is meant as the player saw it when he pressed. It costs no more
// than the button said, and just that if the server offered it so a moment ago. If he gives an order again
// that had no answer, it is not carried out twice, though the account may have been renewed since.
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
