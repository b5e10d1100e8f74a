#pragma once
#include "game.h"
#include <map>
#include <memory>
#include <optional>

// What the player orders happens once and costs what he saw, also when an answer is lost. What came of it,
// the account tells when it is fetched anew.
namespace game::api {

// Somebody has found that the game's copy of the account may be wrong. The menu fetches it anew in the
// background, after a battle as soon as it opens.
void doubtAccount();
// Until it has come; also from a minute after a change got no answer. By then the server has carried it out,
// or never will.
bool isAccountInDoubt();
// Fetches the account at once, for who cannot go on without it: past all that is kept, and screens are told.
// Says whether it came.
bool renewAccount();
extern Action<bool()> fetchAccount;  // how; the account cache sets it

// Orders that got no answer:
// - If the player gives one again, it keeps its id, and the server does not carry it out twice.
// - Before he orders anything else, all are given up: the account shows what came of them, and the server
//   refuses those that arrive later.
// - After a minute the account shows what came of them by itself.
// Then another list begins, and the same order is a new one.
struct LostOrders {
    std::map<std::string, std::string> ids;  // by path and request
    DateTime latest;
};
inline auto lostOrders = std::make_shared<LostOrders>();

// What the player knew when he pressed a button.
struct Press {
    std::optional<int64_t> price;  // on the button, if it named one; 0 is free
    std::shared_ptr<LostOrders> lostOrders = api::lostOrders;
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
