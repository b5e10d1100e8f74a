#pragma once
#include "engine/thread/GameLock.h"
#include "game.h"
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>

// What the player orders happens once, waits for nothing but itself, and costs what he saw, also when an
// answer is lost. What came of it, the account tells when it is fetched anew.
namespace game::api {

// ---- one after the other

// While one lives, the server may have changed what the game's copy of the account does not show yet. So an
// order has one in its turn, and keeps one until the screen that gave it has heard the answer.
class OrderUnderWay {
public:
    OrderUnderWay();
    ~OrderUnderWay();
    OrderUnderWay(const OrderUnderWay&) = delete;
};

// While one lives, this thread carries out an order, or something else that changes the account. Others wait:
// answers may carry whole balances, which would undo what happened in between.
class Turn {
public:
    Turn();
    ~Turn();
    static int64_t rewardsBefore();  // how many had been made when the latest turn began

private:
    const OrderUnderWay order_;
    std::unique_lock<engine::GameMutex> lock_;
};

// Neither the main thread may, which brings their end about, nor one that carries out an order itself.
bool mayWaitForOrders();

namespace detail {
void betweenOrders(const std::function<void()>& ask);
}
// Whatever fetches a part of the account to keep asks by this: it waits until no order is under way, and asks
// again if one has begun meanwhile, since the answer may show its outcome or not. No order waits for it. What
// an order fetches itself, in its turn, it gets at once.
template <class F> auto betweenOrders(F ask) {
    std::invoke_result_t<F&> answer;
    detail::betweenOrders([&] { answer = ask(); });
    return answer;
}

// ---- doubts about the account

// Somebody has found that the game's copy of the account may be wrong. The menu fetches it anew in the
// background, after a battle as soon as it opens.
void doubtAccount();
// Until all of it has come; also from a minute after a change got no answer. By then the server has carried
// it out, or never will.
bool isAccountInDoubt();
// How the menu does so: first what orders change, by onRenewAccount, then the rest.
void settleDoubts(const Action<void()>& renewRest);
// Fetches the former at once, for an order that cannot go on without it. Says whether the account has come.
bool renewAccount();
extern Action<bool()> onRenewAccount;  // how the account cache does it

// ---- orders that got no answer

// - If the player gives one again, it keeps its id, and the server does not carry it out twice.
// - Before he orders anything else, all are given up: the account shows what came of them, and the server
//   refuses those that arrive later.
// - After a minute the account shows what came of them by itself.
// Then another list begins, and the same order is a new one.
struct LostOrders {
    std::map<std::string, std::string> ids;  // by path and request
    DateTime latest;                         // when the last of them was lost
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
