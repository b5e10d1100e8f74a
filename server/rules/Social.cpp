// Friends, leaderboards and the progress of the defence mode.
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Leaderboards.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "server/ChatHub.h"
#include "server/Rivals.h"
#include "server/Rules.h"
#include "server/Store.h"

namespace server {

// Serves friend lists, player searches and ranking boards from the store, and records runs and
// stars of the defence mode. cardOf reads one player's card and adds presence from the chat hub;
// cards and friends build lists with it, and marked, board and showWeek then overwrite single
// fields of those cards for the reply. Friendship changes go to the store, whereas addRun changes
// both the store and the player held by the call. Fields must be written before anything is
// ordered by them. MostRows bounds name searches, rankings and lists of anonymous ids.
constexpr int MostRows = 100;

// ---- friends

static Ref<PlayerInfoLeaderboard> cardOf(Call& call, const Text& id) {
    // The store may have no card for an id, so callers test the result before using it.
    auto card = call.store.card(id);
    if (card) card->Online = call.hub->isOnline(id);
    return card;
}

// Keeps the order of the ids and drops those without a card, so the result can be shorter than the
// input.
static List<Ref<PlayerInfoLeaderboard>> cards(Call& call, const std::vector<Text>& players) {
    auto rows = List<Ref<PlayerInfoLeaderboard>>::empty();
    for (auto& id : players)
        if (auto card = cardOf(call, id)) rows.add(card);
    return rows;
}

// State is the caller's view of the other player: Request means that the other one has asked,
// Pending that the caller has. Open requests are therefore in this list next to accepted friends.
static List<Ref<PlayerInfoLeaderboard>> friends(Call& call) {
    auto rows = List<Ref<PlayerInfoLeaderboard>>::empty();
    for (auto& [id, state] : call.store.friendsOf(call.info().AccountID))
        if (auto card = cardOf(call, id)) {
            card->State = state;
            rows.add(card);
        }
    return rows;
}

// Those that the player knows show how.
static List<Ref<PlayerInfoLeaderboard>> marked(Call& call, const List<Ref<PlayerInfoLeaderboard>>& rows) {
    // Changes the cards in place. Lists made by cards need this step, since only friends fills
    // State by itself.
    for (auto& row : rows) row->State = call.store.friendship(call.info().AccountID, row->AccountId);
    return rows;
}

// Accepting needs a request; whoever asks a player who has asked already accepts.
static Ref<PlayerInfoLeaderboard> addFriend(Call& call, const Text& id, FriendType state) {
    auto& me = call.info().AccountID;
    auto card = cardOf(call, id);
    // Asking oneself or an id without a card ends here, before the store changes and before card
    // is dereferenced.
    require(id != me && card, ReturnCode::AccountIsInvalid);
    // For two strangers, the first call stores Pending for the one who asks and Request for the
    // other. When the other one then calls, known is Request and both sides become Acept.
    const auto known = call.store.friendship(me, id);
    const bool wasAsked = known == FriendType::Request;
    require(known != FriendType::Acept, ReturnCode::AlreadyAddFriend);
    // Any state but Pending is an attempt to accept, which fails when no request is there to be
    // accepted.
    require(wasAsked || state == FriendType::Pending, ReturnCode::AlreadyUnFriend);
    card->State = wasAsked ? FriendType::Acept : FriendType::Pending;
    // Both views are written together: first the caller's, then the other player's.
    call.store.befriend(me, card->State, id, wasAsked ? FriendType::Acept : FriendType::Request);
    return card;
}

static Ref<AddFriendResponseData> addFriends(Call& call, AddFriendRequestData& request) {
    auto reply = make<AddFriendResponseData>();
    // The id field doubles as a command. A single player is answered in Friend, a mass acceptance
    // in Friends.
    if (request.FriendID != "AcceptAll") {
        reply->Friend = addFriend(call, request.FriendID, request.State);
        return reply;
    }
    reply->Friends = List<Ref<PlayerInfoLeaderboard>>::empty();
    // Built on friends, so a request from a player without a card is skipped and stays open.
    for (auto& card : friends(call))
        if (card->State == FriendType::Request) {
            card->State = FriendType::Acept;
            call.store.befriend(call.info().AccountID, card->State, card->AccountId, card->State);
            reply->Friends.add(card);
        }
    return reply;
}

static Ref<UnFriendResponseData> unFriend(Call& call, UnFriendRequestData& request) {
    auto reply = make<UnFriendResponseData>();
    reply->friendIds = List<Text>::empty();
    // Declining all removes received requests only; friends and the caller's own open requests
    // stay. A single id is removed in whatever state it is, and an unknown one gives an empty list
    // instead of an error.
    bool all = request.FriendID == "DeclineAll";
    auto& me = call.info().AccountID;
    for (auto& [id, state] : call.store.friendsOf(me))
        if (all ? state == FriendType::Request : id == request.FriendID) {
            call.store.unfriend(me, id);
            reply->friendIds.add(id);
        }
    return reply;
}

// Without a name it suggests players of the same strength whom the player does not know.
static Ref<SearchFriendResponseData> searchFriend(Call& call, SearchFriendRequestData& request) {
    constexpr int MostSuggestions = 12;
    if (call.hasRivals) bringRivals(call);
    auto reply = make<SearchFriendResponseData>();
    auto& me = call.info();
    // Players found by name may be known already, so their State is looked up. Suggestions are
    // strangers by the query itself and go out without that step.
    if (!request.FriendName.isEmpty()) {
        auto ids = call.store.playersNamed(request.FriendName, MostRows);
        // The limit has been applied before this, so a full result of 100 that includes the caller
        // shrinks to 99.
        std::erase(ids, me.AccountID);
        reply->Friends = marked(call, cards(call, ids));
    } else
        reply->Friends =
            cards(call, call.store.strangersNear(me.AccountID, me.Rank->RankPoint, MostSuggestions));
    return reply;
}

// ---- leaderboards

// Boards show the points by which they rank.
static void showWeek(Call& call, GetLeaderboardResponseData& board) {
    for (auto& row : board.Leaderboards) row->RankPoint = call.store.weekPoints(row->AccountId);
    // The caller gets a separate card because he need not be among the rows. It stays null when
    // the store has none.
    board.PlayerInfo = call.store.card(call.info().AccountID);
    if (board.PlayerInfo) board.PlayerInfo->RankPoint = call.store.weekPoints(call.info().AccountID);
}

static Ref<GetLeaderboardResponseData> board(Call& call, int map, const Text& region) {
    if (call.hasRivals) bringRivals(call);
    auto reply = make<GetLeaderboardResponseData>();
    auto& me = call.info().AccountID;
    auto ranking = call.store.ranking(map, region, MostRows);
    reply->Leaderboards = cards(call, ranking);
    // Ranks count from 0, so the first row has Rank 0.
    for (int i = 0; i < reply->Leaderboards.size(); ++i) reply->Leaderboards[i]->Rank = i;
    showWeek(call, *reply);
    // Within the fetched ranking the caller's place is his index, 2 for the third id; beyond it
    // the store is asked. This follows showWeek, which creates PlayerInfo.
    auto place = std::ranges::find(ranking, me);
    if (reply->PlayerInfo)
        reply->PlayerInfo->Rank =
            place != ranking.end() ? int(place - ranking.begin()) : call.store.placeOf(me, map, region);
    return reply;
}

// Both ends belong to the range: one mission passes its id twice, stage 3 passes 30 and 39.
static Ref<GetLeaderBoardDunecrestResponseData> runs(Call& call, int first, int last) {
    constexpr int Shown = 5;
    auto reply = make<GetLeaderBoardDunecrestResponseData>();
    reply->Leaderboards = call.store.runs(first, last, Shown);
    return reply;
}

// ---- defence mode

// A region's missions count from its number times 10, plus 1; its guardian has 1000 times the next number.
static bool isMission(const GameConfig& config, int id) {
    auto& modes = need(need(config.BattleConfig).PVEConfig);
    // Mission 32 belongs to the region with Score 3 and needs a fight level at index 1. Guardian
    // 4000 gives 4000 / 1000 - 1 = 3, the same region number, and needs no level. An id such as 30
    // gives index -1 and is no mission.
    bool isGuardian = id % 1000 == 0;
    for (auto& region : orEmpty(isGuardian ? modes.BossDunecrestConfigs : modes.DunecrestConfigs))
        if (region->FightConfig->Score == (isGuardian ? id / 1000 - 1 : id / 10))
            return isGuardian || at(region->FightConfig->FightLevels, id % 10 - 1);
    return false;
}

static Ref<UpdateLeaderBoardDunecrestResponseData> addRun(Call& call,
                                                          UpdateLeaderBoardDunecrestRequestData& run) {
    constexpr int Stars = 3;
    require(run.Round >= 0 && run.Time >= 0 && count(run.StarPos) <= Stars, ReturnCode::AmountOutOfBounds);
    auto reply = make<UpdateLeaderBoardDunecrestResponseData>();
    // An unknown mission gets the ordinary empty reply, but neither its run nor its stars are
    // kept.
    if (!isMission(call.config, run.DunecrestId)) return reply;
    call.store.addRun(call.info().AccountID, run.DunecrestId, run.Round, run.Time);
    auto& defence = *call.player().Defence;
    // The run above is stored even without stars. Here a worse result changes nothing, while an
    // equal one still replaces the star positions. A claim of 5 stars is stored as 3.
    if (run.Star > 0 && run.Star >= defence.Star.get(run.DunecrestId)) {
        defence.Star.set(run.DunecrestId, std::min(run.Star, Stars));
        defence.StarPos.set(run.DunecrestId, run.StarPos);
        // Maps open with the stars of all missions.
        call.info().DunecrestStart = 0;
        // Summed afresh, so repeating a mission does not count twice: going from 2 to 3 stars
        // raises the total by 1.
        for (auto& [mission, stars] : defence.Star) call.info().DunecrestStart += stars;
    }
    return reply;
}

static void resetProgress(Call& call, UpdateProcessAccountRequestData& request) {
    call.requireService(request.User, request.Pass);
    auto& info = call.info();
    // The nickname must match the account of the call, or nothing is cleared.
    require(request.NickName == info.NickName, ReturnCode::NotAllowed);
    // Score and Progress are cleared; the stars in Defence and their total stay.
    info.DunecrestScore = 0;
    info.Progress = Map<int, int>::empty();
}

void addSocialRules(Rules& rules) {
    rules.add(api::GetFriend, [](Call& call) {
        // Runs before the list is read, so that the reply shows its effect.
        acceptFriendship(call);
        auto reply = make<GetFriendResponseData>();
        reply->Friends = friends(call);
        return reply;
    });
    rules.add(api::AddFriend, addFriends);
    rules.add(api::UnFriend, unFriend);
    rules.add(api::SearchFriend, searchFriend);
    rules.add(api::FindAnonymous, [](Call& call, FindAnonymousRequestData& request) {
        std::vector<Text> ids;
        // Ids beyond the first 100 are dropped without an error, and a missing list counts as
        // empty.
        for (auto& id : orEmpty(request.AnonymousIds))
            if (int(ids.size()) < MostRows) ids.push_back(id);
        auto reply = make<FindAnonymousResponseData>();
        reply->Friends = marked(call, cards(call, ids));
        return reply;
    });

    rules.add(api::GetLeaderboardWorld, [](Call& call, GetDCLeaderboardWorldRequestData& request) {
        // The request's Score is what board takes as the map.
        return board(call, request.Score, "");
    });
    rules.add(api::GetLeaderboardCountry, [](Call& call, GetDCLeaderboardCountryRequestData& request) {
        return board(call, request.Score, request.Region);
    });
    rules.add(api::GetLeaderboardFriend, [](Call& call, GetLeaderboardFriendRequestData& request) {
        auto reply = make<GetLeaderboardResponseData>();
        reply->Leaderboards = cards(call, call.store.playersOnFacebook(request.FriendsFacebookID));
        // Has to come before the sort, which reads the RankPoint written here. The order is
        // highest first, and Rank is not set on this board.
        showWeek(call, *reply);
        std::ranges::sort(reply->Leaderboards.span(), std::greater(),
                          [](auto& row) { return row->RankPoint; });
        return reply;
    });

    rules.add(api::GetDunecrestProcess, [](Call& call) { return call.player().Defence; });
    rules.add(api::UpdateProcessAccount, resetProgress);
    rules.add(api::GetLeaderboardDunecrest, [](Call& call, GetLeaderBoardDunecrestRequestData& request) {
        return runs(call, request.DunecrestId, request.DunecrestId);
    });
    // A stage's missions are numbered from ten times its number on.
    rules.add(api::GetLeaderboardDunecrestRank, [](Call& call, GetDCLeaderboardRankRequestData& request) {
        // The bounds keep the multiplication small: the last id asked for is at most 10009.
        int stage = std::clamp(request.Score, 0, 1000);
        return runs(call, stage * 10, stage * 10 + 9);
    });
    rules.add(api::UpdateLeaderBoardDunecrest, addRun);
    rules.accept({api::GetTopDCLeaderBoard});
}

}
