/*
 * Puts players of the server's own on the leaderboards and lets them ask for friendship and accept
 * it. bringRivals makes those that a region still lacks, saves each through the store, and then
 * has letRivalsPlay set their points of the week. askForFriendship calls it first, since its
 * requests come from these accounts. Only the prefix of their ids tells them from other players,
 * and the SQL in letRivalsPlay repeats it as a literal: change both together.
 */
#include "server/Rivals.h"
#include "config/model/Connection.h"
#include "config/model/Leaderboards.h"
#include "server/Call.h"
#include "server/Store.h"
#include "server/Week.h"
#include <cmath>

namespace server {

constexpr int FromEachRegion = 2, Neighbours = 12;
constexpr std::string_view Prefix = "rival-";

static Text idOf(const RegionItem& region, int number) {
    return std::string(Prefix) + region.Code.str() + "-" + std::to_string(number);
}

static Text newName(Call& call) {
    static constexpr const char* first[] = {"Sand", "Dust",  "Iron",  "Night", "Copper", "Salt",
                                            "Red",  "Quick", "Quiet", "Stone", "Amber",  "Grey"};
    static constexpr const char* second[] = {"fox",   "hawk",  "viper", "wolf",   "heron", "lynx",  "scout",
                                             "smith", "miner", "pilot", "gunner", "nomad", "raven", "badger"};
    // Ends only with a free name. Each rival has to be saved before the next is named, or two
    // could get the same.
    for (;;) {
        std::string name = first[call.random.range(0, int(std::size(first)))];
        name += second[call.random.range(0, int(std::size(second)))];
        if (call.random.range(0, 2)) name += std::to_string(call.random.range(2, 99));
        if (!call.store.isNameTaken(name, "")) return name;
    }
}

// What their profiles tell fits their points.
static void giveCareer(Call& call, Player& rival, int points) {
    constexpr int Missions = 9, SecondsForAPoint = 90, LongestStand = 900;
    // The key is the region times ten plus the mission, so mission 3 of region 2 is 23.
    // DunecrestScore must be set before, as it says how many regions get stars.
    for (int region = 0; region < rival.info().DunecrestScore; ++region)
        for (int mission = 1; mission <= Missions; ++mission)
            rival.Defence->Star.set(region * 10 + mission, call.random.range(1, 4));
    auto& profile = *rival.Profile;
    profile.HighestRankPoint = points;
    profile.TimePlayed = points * SecondsForAPoint;
    profile.BestTimeEnd.set(0, float(std::min(150 + points / 2, LongestStand)));
    profile.LastActivity = call.now.addMinutes(-call.random.range(20, 2000));
}

static Ref<Player> newRival(Call& call, const Text& id, const Text& region, double points) {
    constexpr int FreeAvatars = 4, PointsForARegion = 250, LastRegion = 11;
    auto rival = newPlayer(call.config, id, "", call.now);
    auto& info = rival->info();
    info.NickName = newName(call);
    info.Region = region;
    info.AvatartId = call.random.range(0, FreeAvatars);
    info.Rank->RankPoint = int(points);
    info.Level = 1 + int(std::sqrt(points));
    info.DunecrestScore = std::min(int(points) / PointsForARegion, LastRegion);
    giveCareer(call, *rival, info.Rank->RankPoint);
    return rival;
}

void bringRivals(Call& call) {
    auto& connection = call.config.ConnectionConfig;
    if (!connection || !connection->ListRegion) return;
    bool hasCome = false;
    for (auto& region : connection->ListRegion) {
        bool isNear = region->Name == call.info().Region;
        int wanted = isNear ? FromEachRegion + Neighbours : FromEachRegion;
        auto id = [&](int i) { return idOf(*region, i); };
        // They are saved in ascending order, so where the last is there, all are. A region that
        // was far for an earlier player has its first two already and gets only the neighbours.
        if (call.store.card(id(wanted - 1))) continue;
        for (int i = 0; i < wanted; ++i) {
            if (call.store.card(id(i))) continue;
            // The first two lie anywhere from 30 to about 3300 points. The neighbours climb by a
            // factor of 1.6, from 4 to about 704.
            double points = i < FromEachRegion ? 30 * std::exp(call.random.range(0.f, 4.7f))
                                               : 4 * std::pow(1.6, i - FromEachRegion);
            call.store.save(newRival(call, id(i), region->Name, points * call.random.range(.8f, 1.2f)));
        }
        hasCome = true;
    }
    // save counts all points of a new account as won this week, so they must be cut to the right
    // share at once.
    if (hasCome) letRivalsPlay(call.store, call.config, call.now);
}

bool isRival(const Text& player) { return player.view().starts_with(Prefix); }

void letRivalsPlay(Store& store, const GameConfig& config, DateTime now) {
    constexpr double AtOnce = .2;  // so that the first morning finds none of them at 0
    auto ends = endOfWeek(config);
    auto end = ends ? ends->next(now) : std::nullopt, following = end ? ends->next(*end) : std::nullopt;
    if (!following) return;
    // The week after this one gives the length. With half of it left the factor is 600
    // thousandths, and a rival with 500 points has won 300.
    double left = (*end - now).totalSeconds() / (*following - *end).totalSeconds();
    store.database.run("UPDATE player SET week = ?1 + max(1, points * ?2 / 1000)"
                       " WHERE id GLOB 'rival-*' AND week <> ?1 + max(1, points * ?2 / 1000)",
                       store.weekZero(), int(1000 * (1 - (1 - AtOnce) * left)));
}

void askForFriendship(Call& call) {
    constexpr int Asking = 3;
    bringRivals(call);
    auto& connection = call.config.ConnectionConfig;
    auto region = connection ? find(connection->ListRegion, &RegionItem::Name, call.info().Region) : nullptr;
    for (int i = 0; region && i < Asking; ++i)
        call.store.befriend(call.info().AccountID, FriendType::Request, idOf(*region, FromEachRegion + i),
                            FriendType::Pending);
}

void acceptFriendship(Call& call) {
    auto& me = call.info().AccountID;
    // Pending on the player's side means that he has asked. Requests that rivals made to him stay
    // for him to answer.
    for (auto& [id, state] : call.store.friendsOf(me))
        if (state == FriendType::Pending && isRival(id))
            call.store.befriend(me, FriendType::Acept, id, FriendType::Acept);
}

}
