#pragma once
#include "server/Database.h"
#include "server/Player.h"
#include <optional>
#include <stdexcept>

namespace game {
struct MDunecrestLeaderboard;
struct PlayerInfoLeaderboard;
}

namespace server {

struct DamagedAccount : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Everything that outlives the server: players, the devices and sign-ins that lead to them, tokens, answers
// that may be asked for again, friendships and leaderboards.
class Store {
public:
    explicit Store(const std::string& file) : database(file) { createTables(); }

    // ---- players
    Ref<Player> load(const Text& id);       // null when there is none
    Ref<Player> loadWhole(const Text& id);  // null also for a damaged one
    // Touches nothing when nothing has changed. False, and nothing is saved, when the account grows too
    // large.
    bool save(const Ref<Player>& player);
    bool isNameTaken(const Text& name, const Text& except);
    std::vector<Text> playersNamed(const Text& part, int most);
    std::vector<Text> playersOnFacebook(const List<Text>& ids);
    // What others see of a player; null when there is none.
    Ref<PlayerInfoLeaderboard> card(const Text& id);

    static Text newId();

    // ---- who may enter which account
    std::vector<Text> playersOf(const Text& device);  // oldest first
    void addDevice(const Text& device, const Text& player);
    Text playerOf(ConnectSocialType kind, const Text& socialId);  // null when it is not linked
    void link(ConnectSocialType kind, const Text& socialId, const Text& player);
    struct Entry {
        Text player, device;
    };
    Text newToken(const Entry& entry, DateTime now);
    static Text tokenIn(const std::string& authorization);  // the header
    std::optional<Entry> entryOf(const Text& token);        // none for an unknown token
    // Status and reason of a ban of any of these ids.
    std::pair<int, int> banOf(const std::vector<Text>& ids);

    // ---- answers of requests that changed something: the same request again gets the same answer
    std::optional<std::string> answered(const Text& player, const Text& request);
    void keepAnswer(const Text& player, const Text& request, const std::string& answer, DateTime now);

    // ---- friends. Each side sees the friendship in its own way: one has asked, the other was asked.
    std::vector<std::pair<Text, FriendType>> friendsOf(const Text& player);
    FriendType friendship(const Text& player, const Text& other);
    void befriend(const Text& player, FriendType seen, const Text& other, FriendType seenByOther);
    void unfriend(const Text& player, const Text& other);
    // Whom the player neither is friends with nor has asked; those of about so many rank points first.
    std::vector<Text> strangersNear(const Text& player, int points, int most);

    // ---- leaderboards, best first
    // Players who have reached a map of the defence mode, by the rank points of the week; of all regions when
    // it is empty.
    std::vector<Text> ranking(int map, const Text& region, int most);
    int placeOf(const Text& player, int map, const Text& region);  // from 0; -1 when not among them
    int weekPoints(const Text& player);
    std::vector<Text> regionsOfTheWeek();  // where somebody has won points in it
    int64_t weekZero();                    // from which the points of the week count
    DateTime weekBegun();
    void setWeekBegun(DateTime time);
    void beginWeek(DateTime now);  // with 0 points for everybody
    // Best runs of the missions from the first to the last number.
    List<Ref<MDunecrestLeaderboard>> runs(int first, int last, int most);
    void addRun(const Text& player, int mission, int round, int time);  // keeps the better one

    // ---- letters wait until their player calls: thousands get one when a week ends
    void post(const Text& player, const Ref<MailReward>& letter);
    void deliver(Player& player);

    // ---- slot machine
    void addWin(const Text& name, int gold, int prize, DateTime now);
    // The latest jackpot, the four best prizes of late, and the latest win. Places may be empty.
    List<Ref<MLeaderboardAttribute>> wins(int jackpot);

    // The latest messages of a channel of the chat, oldest first.
    void addChat(const Text& channel, const std::string& message, int kept);
    std::vector<std::string> chat(const Text& channel);

    // Facts that nothing reads back: purchases, devices, versions, sessions.
    void note(const Text& player, const char* kind, const std::string& text, DateTime now);

    Database database;

private:
    void createTables();
};

}
