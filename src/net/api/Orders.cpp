#include "net/api/Orders.h"
#include "config/model/Rewards.h"
#include "engine/thread/Workers.h"
#include "net/api/ServerCall.h"
#include <random>

game::Action<bool()> game::api::onRenewAccount;

namespace game::api {

// ---- one after the other

static int underWay = 0, begun = 0;
static thread_local int ownTurns = 0;  // of this thread, one in the other
static int64_t rewardsMade = 0;

OrderUnderWay::OrderUnderWay() { ++underWay, ++begun; }
OrderUnderWay::~OrderUnderWay() { --underWay; }

static GameMutex& oneAtATime() {
    static GameMutex mutex;
    return mutex;
}

Turn::Turn() : lock_(oneAtATime()) {
    if (ownTurns++) return;
    rewardsMade = RewardItem::made;
    // The screen of another order may still enter what this one's answers hold by now.
    if (underWay > 1) doubtAccount();
}
Turn::~Turn() { --ownTurns; }
int64_t Turn::rewardsBefore() { return rewardsMade; }

bool mayWaitForOrders() { return !ownTurns && std::this_thread::get_id() != mainThread; }

void detail::betweenOrders(const std::function<void()>& ask) {
    if (!mayWaitForOrders()) return ask();
    for (int known = -1; known != begun;) {
        while (underWay && !engine::Workers::leaving().stop_requested()) engine::Workers::sleep(0.02);
        known = begun;
        ask();
    }
}

// ---- doubts about the account

// How often somebody has found that the copy may be wrong, and how many of these a renewal has followed.
static int doubts = 0, settledDoubts = 0;
static DateTime latestLoss;  // of an answer to any change; none once the account has shown what came of it

// By now the server has carried it out, or never will. Until then the player may give an order again.
static bool isDecided(DateTime loss) {
    constexpr double Seconds = 60;
    double passed = (DateTime::utcNow() - loss).totalSeconds();
    return loss.ticks() && (passed < 0 || passed >= Seconds);
}

void doubtAccount() { ++doubts; }

bool isAccountInDoubt() {
    return doubts > settledDoubts || isDecided(latestLoss) || isDecided(lostOrders->latest);
}

// Lost orders are over once the account shows what came of them, which is certain after a minute, or for
// those that the server refuses from now on.
static bool renewOutcomes(bool areGivenUp) {
    const bool areAllDecided = isDecided(latestLoss), areOrdersDecided = isDecided(lostOrders->latest);
    const int known = doubts;
    if (onRenewAccount && !orElse(false, onRenewAccount)) {
        doubtAccount();
        return false;
    }
    if (doubts > known) return true;  // a part is missing, perhaps what was bought
    // Unless more were lost meanwhile:
    if (areAllDecided && isDecided(latestLoss)) latestLoss = DateTime();
    if (areGivenUp || (areOrdersDecided && isDecided(lostOrders->latest)))
        lostOrders = std::make_shared<LostOrders>();
    return true;
}

void settleDoubts(const Action<void()>& renewRest) {
    const int known = doubts;  // the answers may lack the cause of later ones
    if (!renewOutcomes(false)) return;
    renewRest();
    settledDoubts = known;
}

bool renewAccount() {
    const Turn turn;
    const Errand errand;
    return renewOutcomes(false);
}

// ---- orders that got no answer

static bool giveUpLostOrders() {
    const Turn turn;  // whoever has it may lose another one
    std::string ids;
    for (auto& [order, id] : lostOrders->ids) ids += id + " ";
    const Errand errand(ids);
    return renewOutcomes(true);
}

static void noteLoss(Deal deal, const std::string& order, const std::string& id) {
    latestLoss = DateTime::utcNow();
    if (deal != Deal::Order) return doubtAccount();  // it is not given again: only the account tells of it
    lostOrders->latest = latestLoss;
    lostOrders->ids.emplace(order, id);
}

// The server does not carry out twice what comes with the same id.
static std::string newRequestId() {
    static const uint64_t run = std::random_device()() * 0x100000000ull + std::random_device()();
    static std::atomic<uint64_t> number = 0;
    return std::to_string(run) + "-" + std::to_string(++number);
}

bool detail::carryOut(const Row& row, const std::string& text, const ReadReply& read) {
    if (row.deal == Deal::None) return exchange(row, text, read, newRequestId());
    static std::string latestBattle;  // its report
    const std::string order = row.path + text + (row.isOfBattle ? latestBattle : "");
    const auto lost = Pressed::now().lostOrders;
    const auto before = lost->ids.find(order);
    const bool isGivenAgain = before != lost->ids.end();
    if (!isGivenAgain && row.deal != Deal::Change && !lostOrders->ids.empty() && !giveUpLostOrders())
        return false;
    const std::string id = isGivenAgain ? before->second : newRequestId();
    bool isAnswered = false;
    try {
        isAnswered = exchange(row, text, read, id);
    } catch (...) {
        noteLoss(row.deal, order, id);
        throw;
    }
    if (!isAnswered) {
        noteLoss(row.deal, order, id);
        return false;
    }
    if (std::string_view(row.path) == BattleResult.path) latestBattle = text;
    lost->ids.erase(order);
    if (isGivenAgain) doubtAccount();  // if the copy held the outcome already, it now counts it twice
    return true;
}

}
