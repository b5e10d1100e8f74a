#pragma once
#include "config/model/Enumerations.h"
#include "config/model/GameConfig.h"
#include "config/rules/Quests.h"
#include "core/Random.h"
#include "server/Player.h"

namespace server {

class ChatHub;
class Files;
class Store;

// Thrown by a rule that refuses: the answer is only this code, and nothing has changed.
struct Refusal {
    ReturnCode code;
};
inline void require(bool holds, ReturnCode otherwise) {
    if (!holds) throw Refusal{otherwise};
}
// Follows a reference, or refuses.
template <class T> T& need(const Ref<T>& thing, ReturnCode otherwise = ReturnCode::InvalidArguments) {
    if (!thing) throw Refusal{otherwise};
    return *thing;
}

enum class TutorialLesson { FirstLevelUp, UpgradeAll, EquipTicket };

// One request while a rule answers it.
struct Call {
    const GameConfig& config;
    Store& store;
    const Files& files;
    Random& random;
    DateTime now;
    const std::string &user, &password;  // of the game itself, for data files and resets
    bool hasRivals = false;              // the server fills the leaderboards with players of its own
    bool isHurried = false;              // a play script does not wait for the clock: adverts take no time
    ChatHub* hub = nullptr;
    Text device;
    Ref<Player> who;                   // whose token came along; null for operations that need none
    ReturnCode code = ReturnCode::OK;  // of an answer with data that is still no success

    Player& player() const { return *who; }
    AccountInfo& info() const { return who->info(); }

    void requireNoBan() const;

    // ---- money. Nobody pays more than his button said: what has become dearer, as when another game plays
    // the same account, is refused.
    std::optional<int64_t> named;        // the price on the button, where the game tells it
    void pay(bool cash, int64_t price);  // quests of spending count it

    // So long an order may take: it waits for others, and may be sent twice, 15 seconds apart.
    static constexpr TimeSpan OnItsWay{TimeSpan::Minute};
    // What the player pays where the price falls with the time: what his button said. `before` is the price
    // at the earliest moment at which he can have pressed it.
    int agreed(int price, int before) const {
        return named ? int(std::clamp<int64_t>(*named, price, std::max(price, before))) : price;
    }

    // ---- quests
    void count(const QuestSteps& steps);
    // Those of reaching, owning or upgrading show how far the player has come, also before he had them.
    void countReached();
    int questsDone() const;

    // ---- rewards. Each item gets its exact quantity, is given to the player, and the quantities are
    // answered. Weapons and turrets that the player has turn into cash: their quantity is negative.
    List<int> grant(const List<Ref<RewardItem>>& rewards);
    // The same as whole items, without touching the configuration's own.
    List<Ref<RewardItem>> drawn(const List<Ref<RewardItem>>& rewards);
    void give(const RewardItem& reward);

    // ---- energy comes back by itself, a point at a time
    int energyLimit() const;
    Ref<GetEnergyResponseData> energy() const;  // as it is now

    // The next level's reward, once the experience for it is there; null before.
    Ref<LevelUpReward> levelDue() const;

    // What the tutorial teaches has been done; without a tutorial nothing happens.
    void moveTutorial(TutorialLesson lesson);

    // An advert of a unit has been watched. Too soon after the last one it is refused.
    void watched(const Text& advertUnit);
    bool isLucky(float percent) { return random.unit() * 100 < percent; }
    void requireService(const Text& sentUser, const Text& sentPassword) const {
        require(sentUser == user && sentPassword == password, ReturnCode::NotAllowed);
    }
};

}
