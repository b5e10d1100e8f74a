// The game keeps what it knows of the account, and changes it along with every order that the server carries
// out. So whatever the player does, that must be what a new start of the game would fetch.
//
// Most tests here play at random and compare after every order. SEED and STEPS choose the games; PRINT=1
// lists what was compared and each kind of difference once, also those that are known.
#include "account/BattleReports.h"
#include "config/model/Adverts.h"
#include "config/model/Armor.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Connection.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Quests.h"
#include "engine/files/Files.h"
#include "engine/thread/Future.h"
#include "engine/thread/Workers.h"
#include "state/queries/Adverts.h"
#include "state/queries/Gifts.h"
#include "state/queries/Quests.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"
#include "widgets/GrantedRewards.h"
#include "widgets/rewards/Prizes.h"
#include <iostream>
#include <nlohmann/json.hpp>
#include <random>
#include <regex>

using namespace game;
using Json = nlohmann::json;
using D = C_DataManager;

namespace {

// ------------------------------------------------------------------ comparing two accounts field by field

struct Difference {
    // The path to the value, such as account.WeaponInfos[7].AmmoAmount, and both values as JSON
    // text, cut to 160 characters.
    std::string field, kept, fresh;
};

// Null, empty and 0 are the same to the data format.
bool isBlank(const Json& value) {
    // For nlohmann, empty() is true for null and for lists and objects without content, but false
    // for numbers and booleans, so 0 and false are compared by themselves. A text is blank when it
    // is empty or names the first day of the year 1.
    if (!value.is_string()) return value == Json(0) || value == Json(false) || value.empty();
    return value == "" || value.get<std::string>().starts_with("0001-01-01");
}

// The game notes some moments itself, and hears the server's clock in whole seconds.
bool isSameMoment(const Json& a, const Json& b) {
    // The pattern is matched against the dumped value, with its quotation marks, so numbers, lists
    // and other texts fail here and are never parsed as a time. Moments less than 3 seconds apart
    // are equal: 12:00:00 and 12:00:02 match, 12:00:03 does not.
    static const std::regex time(R"("\d{4}-\d\d-\d\dT.*")");
    if (!std::regex_match(a.dump(), time) || !std::regex_match(b.dump(), time)) return false;
    auto moment = [](const Json& value) { return codec::fromJson<DateTime>(value.dump()); };
    return std::abs((moment(a) - moment(b)).totalSeconds()) < 3;
}

// What differs without meaning: the packed answer leaves transactions out; the server fills up the slots of a
// weapon that never waited, and notes a supporter whose upgrade failed, perhaps before others, whose order no
// screen goes by; a letter shows what it brought once it is claimed; screens work out how much free gold has
// come back, and ask for energy as soon as a point is due; the profile notes when it was asked for.
bool isMeant(const Difference& d, bool isKeptBlank, bool isFreshBlank) {
    // The first pattern excuses a field whatever it holds, the second only where the game's side
    // is blank, and the third only where the fresh side is. So two upgrade times that are both set
    // and differ are still reported. The whole path has to match, hence the wildcards in front.
    static const std::regex always(
        R"(.*\.TransactionID|.*\.IsNew|.*\.FreeAdGoldRemain|energy\.LastTimeGetEnergy|friends.*order)"
        R"(|profile\.LastActivity|account\.SupporterInfos in order)"),
        filled(R"(.*WeaponInfos.*\.Upgrade(Time|Rate)|account\.SupporterInfos.*)"),
        shown(R"(.*Mails.*\.Reward.*\.Quantity)");
    return std::regex_match(d.field, always) || (isKeptBlank && std::regex_match(d.field, filled)) ||
           (isFreshBlank && std::regex_match(d.field, shown));
}

// Differences that nobody meets: the step of the tutorial is read from the player model; the first name is
// chosen before any board is looked at; and only testers reset missions.
bool isHarmless(const std::string& order, const std::string& field) {
    // The first pattern is for the order, the second for the field, and both have to match: a
    // difference on the board after any other order still fails the test. Orders can carry a
    // prefix or be part of a longer story, so two of the patterns allow text around the name.
    static const std::pair<std::regex, std::regex> all[] = {
        {std::regex("tutorial.*"), std::regex(".*TutStep")},
        {std::regex(".*(UpdateNickNameAndRegion|UpdateRegion).*"), std::regex("(home )?board.*")},
        {std::regex(".*UpdateProcessAccount.*"), std::regex("main quests.*")}};
    return std::ranges::any_of(all, [&](auto& known) {
        return std::regex_match(order, known.first) && std::regex_match(field, known.second);
    });
}

// Walks through two JSON values side by side and collects the innermost places where they differ.
// Objects are compared by member, lists of records by id and other lists by index. It calls itself
// for each part with a longer path, so one object can be used for a whole comparison.
class Comparison {
public:
    std::vector<Difference> differences;

    void operator()(const Json& kept, const Json& fresh, const std::string& field = "") {
        // Comes before everything else: a blank on both sides ends the walk, so a missing member
        // equals a 0, an empty text or an empty list.
        if (kept == fresh || (isBlank(kept) && isBlank(fresh)) || isSameMoment(kept, fresh)) return;
        if (kept.is_object() && fresh.is_object()) {
            // After update this has the member names of both sides, so a member that only one of
            // them has is visited too. The other side gives null for it, which counts as blank.
            Json names = kept;
            names.update(fresh);
            for (auto& [name, value] : names.items())
                (*this)(kept.value(name, Json()), fresh.value(name, Json()),
                        field.empty() ? name : field + "." + name);
            return;
        }
        if (kept.is_array() && fresh.is_array()) {
            // Goes by id when each record of the fresh list can be told apart. An empty kept list
            // is allowed, so that the records it lacks are reported one by one. An empty fresh
            // list has no such name, and a filled kept list against it ends below as a single
            // difference.
            if (const char* name = nameIn(fresh); name && (kept.empty() || nameIn(kept)))
                return compareRecords(kept, fresh, field, name);
            if (kept.size() == fresh.size()) {
                for (size_t i = 0; i < kept.size(); ++i)
                    (*this)(kept[i], fresh[i], field + "[" + std::to_string(i) + "]");
                return;
            }
        }
        // Reached by plain values, by values of different kinds and by lists that can be matched
        // neither by id nor by index. Only here is it asked whether the difference is meant, with
        // the full path.
        Difference found{field, kept.dump().substr(0, 160), fresh.dump().substr(0, 160)};
        if (!isMeant(found, isBlank(kept), isBlank(fresh))) differences.push_back(found);
    }

private:
    // The member that tells the records of a list apart; null where none does.
    static const char* nameIn(const Json& list) {
        for (const char* name : {"WeaponID", "ArmorID", "TurretID", "BoosterType", "MailObjectID",
                                 "AccountId", "AccountID", "Id", "ID"}) {
            // The set is as large as the list only if every record has the member and no value
            // comes twice. For two records that both have Id 1 it holds one entry, so Id is passed
            // over and the next name is tried.
            std::set<Json> names;
            for (auto& record : list)
                if (record.is_object() && record.contains(name)) names.insert(record[name]);
            if (!names.empty() && names.size() == list.size()) return name;
        }
        return nullptr;
    }
    void compareRecords(const Json& kept, const Json& fresh, const std::string& field, const char* name) {
        // Pairs the records by id. One that is missing on a side leaves null there, and is
        // reported unless its partner is blank.
        std::map<Json, std::pair<Json, Json>> records;
        for (auto& record : kept) records[record[name]].first = record;
        for (auto& record : fresh) records[record[name]].second = record;
        for (auto& [id, record] : records)
            (*this)(record.first, record.second, field + "[" + id.dump() + "]");
        // The order is looked at only when the fresh list brought no id that the kept one lacks.
        // Only the first place that differs is reported: 1, 2, 3 against 1, 3, 2 gives a single
        // entry, 2 against 3.
        for (size_t i = 0; records.size() == kept.size() && i < std::min(kept.size(), fresh.size()); ++i)
            if (kept[i][name] != fresh[i][name])
                return (*this)(kept[i][name], fresh[i][name], field + " in order");
    }
};

// ------------------------------------------------------------------ requests and answers

template <class T> Json json(const T& value) { return Json::parse(codec::toJson(value)); }
// No answer and an answer without data both become null, so an operation that gives nothing on
// either side makes no difference.
template <class T> Json dataOf(const Response<T>& answer) {
    return answer && answer->Data ? json(answer->Data) : Json();
}
// Without an answer this is the same value as NotOffered, so play() does not compare after it.
template <class T> ReturnCode code(const Response<T>& answer) {
    return answer ? answer->ReturnCode : ReturnCode();
}
// The screens do not offer it now.
constexpr ReturnCode NotOffered{};

// A request record of any kind, by its members.
struct Request {
    // Starts as an object, so a request without members is sent as {} and not as null.
    Json members = Json::object();
    Request(std::initializer_list<std::pair<const char*, Json>> list) {
        for (auto& [name, value] : list) members[name] = value;
    }
    // The compiler finds T from the parameter that the request is passed to, and the members go
    // through JSON text into a new record. So the same braces serve for every operation, and the
    // type need not be named in the tables below.
    template <class T> operator Ref<T>() const { return codec::fromJson<T>(members.dump()); }
};
Json text(const Text& value) { return value.str(); }

// One thing a player can do. give carries it out and returns the server's code, or NotOffered if
// there was nothing to order. The weight is relative: an order with 3 is drawn three times as
// often as one with 1.
struct Order {
    const char* name;
    std::function<ReturnCode()> give;
    double weight = 1;
};
using Orders = std::vector<Order>;
Orders operator+(Orders a, const Orders& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// atoi gives 0 for a text that is no number, so a mistyped STEPS leaves the loops without a single
// step.
int numberFrom(const char* variable, int otherwise) {
    const char* value = std::getenv(variable);
    return value ? std::atoi(value) : otherwise;
}

// ------------------------------------------------------------------ a game that can be started anew

class SameAsFresh : ShippedConfiguration, public AccountSession {
protected:
    SameAsFresh() {
        engine::Folders::set(server.folder(), server.folder());
        // Two generators from one seed: dice chooses what is played, line what goes wrong on the
        // way. An order can so be repeated with the same dice while the line goes on to another
        // trouble.
        dice.seed(unsigned(numberFrom("SEED", 1)));
        line.seed(unsigned(numberFrom("SEED", 1)));
    }

    // What outlives the menu's scene.
    static auto kept() {
        // References to the static answers, not copies. check() copies them out through this and
        // later writes them back through it. An answer left out here would stay the one of the
        // fresh start while all the others return to the old game.
        return std::tie(D::GetAccountsResponseData, D::GetAccountResponseData, D::GetMailNewsResponseData,
                        D::GetMailRewardsResponseData, D::GetMailPurchaseResponseData,
                        D::GetEnergyResponseData, D::GetDailyGiftResponseData, D::GetChestResponseData,
                        D::GetTicketResponseData, D::GetDunecrestProcessResponseData);
    }
    void openMenu() {
        account = world.create("account")->add<D>();
        // Connects each socket through which the menu asks with the one of the same name on the
        // server's side. A socket without a partner there stays as it is.
        for (auto& socket : account->SocketI->type().sockets)
            if (auto served = api->SocketO->find(socket.name))
                account->SocketI->find(socket.name)->connect(served->operation());
        account->SocketLink();
        isMenuOpen = true;
    }
    // The static answers and the player model are left alone, so the next openMenu() goes on with
    // them. That is the difference from restart(), which drops both.
    void closeMenu() {
        isMenuOpen = false;
        account->SocketUnlink();
        account->OnComponentDestroy();
    }
    bool isMenuOpen = true;
    // The old menu is unlinked before its data goes, so it no longer hears what the new one does.
    // It is not destroyed, because check() may bring it back.
    void restart() {
        account->SocketUnlink();
        D::ClearStaticData();
        Config::PlayerData = make<ExtendedPlayerData>();
        openMenu();
    }

    // All that screens can ask of the account, as they ask it. The open menu has renewed it where that was
    // due.
    Json shown() {
        // Runs for the kept and for the fresh state alike, so whatever is added here is compared
        // after every order. It also has effects: it may renew the account, and it moves the
        // clocks by two seconds.
        account->RenewIfDue();
        letMainQuestsBeAsked();
        auto& game = *account;
        Json all;
        all["accounts"] = dataOf(game.GetAccounts(Request{{"DeviceId", text(Config::DeviceID)}}));
        all["account"] = dataOf(game.GetAccount());
        all["free gold"] = ConfigDataHelper::GetFreeGoldLeft(info());
        all["energy"] = dataOf(game.GetEnergy(false));
        all["tickets"] = dataOf(game.GetTicket());
        all["chests"] = dataOf(game.GetChest());
        all["news"] = dataOf(game.GetMailNews());
        all["mail"] = dataOf(game.GetMailRewards());
        all["purchases"] = dataOf(game.GetMailPurchases());
        all["profile"] = dataOf(game.GetProfile());
        all["friends"] = dataOf(game.GetFriend(nullptr));
        all["process"] = dataOf(game.GetDunecrestProcess());
        all["gift"] = dataOf(game.GetDailyGift());
        all["main quests"] = dataOf(game.GetMainQuest());
        all["daily quests"] = dataOf(game.GetDailyQuest());
        // Only the player's own entry is compared, here and for the home region, not the list of
        // the others. Without data the index gives null again.
        all["board"] = dataOf(game.GetLeaderboardWorld(0))["PlayerInfo"];
        all["home board"] = dataOf(game.GetLeaderboardCountry(0, info().Region))["PlayerInfo"];
        // Called for its effect, before the four lists of events are read. Of each event only the
        // ids and the start are compared.
        game.GetPlayerOffer();
        for (auto& [kind, events] : std::initializer_list<std::pair<const char*, List<Ref<EventData>>>>{
                 {"gold", game.GetGoldEvents()},
                 {"weapon", game.GetWeaponEvents()},
                 {"special", game.GetSpecialEvents()},
                 {"trial", game.GetTryWeaponEvents()}})
            for (int i = 0; events && i < events.size(); ++i)
                all["offers"][kind].push_back(
                    {events[i]->ParentId, events[i]->Id, json(events[i]->TimeStart)});

        auto& model = *Config::PlayerData;  // menus read some of it, too
        all["model"] = {{"AccountName", text(model.AccountName)},
                        {"Region", text(model.Region)},
                        {"AvatarId", model.AvatarId},
                        {"BorderId", model.BorderId},
                        {"AccountLevel", model.AccountLevel},
                        {"TutStep", model.TutStep},
                        {"Energy", model.Energy},
                        {"DunecrestScore", model.DunecrestScore},
                        {"HavePurchase", model.HavePurchase},
                        {"DunecrestStart", model.DunecrestStart},
                        {"FirstPlay", model.FirstPlay},
                        {"BestTimeEnd", json(model.BestTimeEnd)},
                        {"CashKillScale", model.CashKillScale},
                        {"ExpScale", model.ExpScale},
                        {"MoreEnery", model.MoreEnery},
                        {"IsUnlimitEnery", model.IsUnlimitEnery},
                        {"TimePlayed", model.TimePlayed},
                        {"SupporterDatas", json(model.SupporterDatas)}};
        return all;
    }
    static void letMainQuestsBeAsked() {  // once a second
        // Both clocks move by two seconds, past the one second within which a second question for
        // main quests gets null.
        RequestResponeHandler::CurrentTime += 2;
        RequestResponeHandler::ApiGetTime += 2;
    }

    void settle() {
        int calm = 0;
        // Ends after three quiet frames in a row; a busy one sets the count back to 0. One quiet
        // frame would not do, since its callbacks may start the next request.
        framesUntil([&] { return (calm = engine::FutureBase::isBusy() ? 0 : calm + 1) > 2; });
    }

    // Compares with a new start. Where both differ, the game goes on as after it: each difference shows once.
    void check(const std::string& order) {
        // Nothing may still be on its way when the two states are taken, or a late answer would
        // change one of them.
        settle();
        // Has to be taken before restart(), which clears the answers it is read from.
        Json mine = shown();
        // make_tuple turns the references into copies. With references alone, restart() would
        // empty what is to be put back later.
        auto answers = std::apply([](auto&... answer) { return std::make_tuple(answer...); }, kept());
        auto menu = account;
        auto model = Config::PlayerData;
        restart();
        Comparison compare;
        compare(mine, shown());

        // The first number counts the comparisons after this order, the second those without any
        // difference, also a harmless one.
        auto& [compared, equal] = tally[order];
        ++compared;
        equal += compare.differences.empty();
        for (auto& [field, old, fresh] : compare.differences) {
            // Leaves out the ids, so that WeaponInfos[7] and WeaponInfos[26] are one kind.
            // try_emplace keeps the first example of each kind and ignores later ones.
            auto kind = std::regex_replace(field, std::regex(R"(\[[^\]]*\])"), "[]");
            found.try_emplace({kind, order}, Difference{field, old, fresh});
            // A harmless difference does not fail the test, but it is noted above and makes the
            // game go on from the fresh state like any other.
            if (!isHarmless(order, field))
                ADD_FAILURE() << "after " << order << ": " << field << " is kept as " << old
                              << ", fetched as " << fresh;
        }
        // Without a difference the old menu, its answers and its model come back below. The game
        // so runs on for many orders without being fetched, and small errors can add up until they
        // show.
        if (!compare.differences.empty()) return;
        account->SocketUnlink();
        // Assigning to the tuple of references writes the static answers themselves. This happens
        // while neither menu is linked, and the old one is linked again only after its model is
        // back.
        kept() = answers;
        Config::PlayerData = model;
        account = menu;
        account->SocketLink();
    }
    // Static, so both maps gather over all tests of the suite and are printed once at its end.
    static inline std::map<std::string, std::pair<int, int>> tally;
    static inline std::map<std::pair<std::string, std::string>, Difference> found;

    static void TearDownTestSuite() {
        if (!std::getenv("PRINT")) return;
        for (auto& [order, counts] : tally)
            std::cout << "TALLY\t" << order << "\t" << counts.first << "\t" << counts.second << "\n";
        for (auto& [what, first] : found)
            std::cout << "DIFFERS\t" << what.first << "\t" << what.second << "\t1\t" << first.field
                      << "\tkept " << first.kept << "\tfresh " << first.fresh << "\n";
    }

    // ------------------------------------------------------------------ playing at random

    std::mt19937 dice;
    // Both ends can come up: any(0, 4) has five results.
    int any(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }
    // A share of 0.3 is met by the 300 numbers from 0 to 299 out of 1000.
    bool chance(double share) { return any(0, 999) < share * 1000; }
    bool coin() { return chance(0.5); }
    template <class T> T any(const List<T>& list) {
        // For a missing or empty list this gives null or 0, depending on T. Callers that use the
        // result at once need a list with something in it.
        return list && !list.isEmpty() ? list[any(0, list.size() - 1)] : T();
    }
    // Mostly one that the player has, sometimes any that there is.
    template <class T, class C>
    int item(const List<Ref<T>>& owned, int T::* id, const List<Ref<C>>& configured) {
        // Null when the player owns nothing of the kind, and then a configured one is taken, as in
        // three of ten other cases. That one may happen to be owned as well. The id is passed as a
        // pointer to a member because it has another name in each record.
        auto mine = any(owned);
        return mine && chance(0.7) ? (*mine).*id : any(configured)->Id;
    }
    int weapon() {
        // The account must hold at least one weapon, since the result is used without a check.
        auto owned = any(mine().WeaponInfos);
        auto& classes = *config().WeaponTypeConfig;
        return chance(0.7) ? owned->WeaponID
                           : any(coin() ? classes.DunecrestPrimaries : classes.DunecrestSecondaries);
    }
    int armor() { return item(mine().ArmorInfos, &ArmorInfo::ArmorID, config().Armors); }
    int turret() { return item(mine().TurretInfos, &TurretInfo::TurretID, config().Turrets); }
    int supporter() { return any(config().Supporters)->Id; }
    int ticket() {
        return item(D::GetTicketResponseData->Data->TicketInfos, &TicketInfo::Id, config().Tickets);
    }

    static const GameConfig& config() { return *ConfigDataHelper::data; }
    static GetAccountResponseData& mine() { return *D::GetAccountData(); }

    // As the popups do it. The account may be fetched anew while one is open.
    void collect(const List<Ref<RewardItem>>& rewards) {
        auto received = Received(rewards);
        // Comes between building the rewards and adding them, so the new account may contain them
        // already. AddItemProcess then must not count them a second time.
        if (chance(0.1)) renew();
        account->AddItemProcess(received);
    }
    void collect(const List<Ref<RewardItem>>& rewards, const List<int>& quantities) {
        // The configuration says what is given and the server's answer how much of it. If either
        // is missing there is nothing to collect.
        if (rewards && quantities) collect(WithAmounts(rewards, quantities));
    }
    void collect(CurrencyId currency, int amount) {
        if (amount) collect({make<RewardItem>(RewardType::Currency, int(currency), 0, 0, amount)});
    }

    Orders arsenal(), supplies(), rewards(), person();
    Orders battles() {
        return {{"a battle", [this] { return fight(false); }, 8},
                {"a late report", [this] { return fight(true); }, 2}};
    }
    ReturnCode spin(bool forAdvert), buyInStore(int product), claimSomeQuest(QuestBook book),
        claimQuest(QuestBook book, const Ref<QuestPlayer>& quest), claimGift(), openCrate(int kind),
        levelUp();
    ReturnCode fight(bool isReportLate);
    void report(const Ref<BattleReport>& report, bool isLate);

    // The open menu tells when there is another one.
    void claimGiftAndWatch() {
        EXPECT_EQ(claimGift(), ReturnCode::OK);
        account->OnComponentCreate();
        // Added after the claim, so only a later event can set the flag. An event about a gift
        // that is claimed sets it back to false.
        account->SocketO->OnDailyGiftChanged->AddListener(
            [this](Ref<GetDailyGiftResponseData> gift) { isGiftThere = !gift->Claim; });
    }
    bool isGiftThere = false;

    void doQuestsOfToday() {
        // Asked for first, so that the server has today's quests before they are marked as done in
        // its store. The locked ones stay undone. The game learns of it all through renew() at the
        // end.
        account->GetDailyQuest();
        server->between([&](server::Store& store, auto&) {
            auto player = store.load(info().AccountID);
            for (auto& quest : player->DailyQuests) quest->Done = !quest->Locked;
            player->info().Rank->RankPoint += 40;
            store.save(player);
        });
        renew();
    }

    const Order& any(const Orders& orders) {
        // An order is drawn with its weight divided by the sum of all weights. The list must not
        // be empty, because the distribution would then give index 0.
        std::vector<double> weights;
        for (auto& order : orders) weights.push_back(order.weight);
        return orders[std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice)];
    }
    // Gives STEPS orders and compares with a new start after each. Up to twice the given minutes
    // pass in between. One step in ten also gives an order whose answer gets lost, and one in
    // twenty goes on to midnight and gives one there.
    void play(const Orders& orders, int minutes) {
        auto give = [&](const char* when) {
            auto& order = any(orders);
            // The first letter of the text tells the cases apart: g for an order given again, j
            // for one just after midnight. An empty text begins with its closing zero and is
            // neither, so the wording of the callers matters.
            bool isLost = *when == 'g';
            // A lost order runs twice, first with answers cut after the server did its work and
            // then on a good line. The others run only the second time.
            for (int time = isLost ? 0 : 1; time < 2; ++time) {
                // give() draws its request from the dice. Putting this copy back makes the second
                // attempt the same request, and not one for another weapon or amount.
                auto same = dice;
                if (time == 0) server->troubles.set("*", {server::Trouble::CutAfter, 0, 0, 2});
                ReturnCode code = orElse(NotOffered, order.give);
                server->troubles.clear();
                if (time == 0) {
                    dice = same;
                    continue;
                }
                if (*when == 'j') account->RenewIfDue();  // a screen notices
                // NotOffered means that nothing was ordered, so there is nothing new to compare.
                // Otherwise the name and the code form the label, such as "BuyWeapon: OK", and
                // successes and refusals are counted apart.
                if (code != NotOffered)
                    check(when + std::string(order.name) + ": " +
                          std::string(namesOf(code)->nameOf(int(code))));
            }
        };
        for (int step = 0; step < numberFrom("STEPS", 40); ++step) {
            give("");
            pass(any(0, 2 * minutes));
            if (chance(0.1)) give("given again after a lost answer, ");
            if (!chance(0.05)) continue;
            later(minutesToMidnight());
            give("just after midnight, ");
        }
    }

    // Answers get lost before or after the server did its work, or come too late. The player tries again,
    // goes on, chooses his account anew, or closes the game and opens it again.
    void playOnABadLine(const Orders& orders) {
        // Names all orders since the last comparison. On a bad line the game need not agree with
        // the server after each of them, only after recover(), so a failure can belong to any
        // order in the story.
        std::string story;
        for (int step = 0; step < numberFrom("STEPS", 40); ++step) {
            auto& order = any(orders);
            // The same order is sent one to three times. The dice are put back before each
            // repetition but not after the last, so the next step draws something new.
            for (int sendings = any(1, 3); sendings > 0; --sendings) {
                auto same = dice;
                spoilLine();
                orElse(NotOffered, order.give);
                mendLine();
                // A battle that fails half-way leaves the menu closed, and the next order needs an
                // open one.
                if (!isMenuOpen) openMenu();
                story += order.name + std::string(", ");
                if (sendings > 1) dice = same;
            }
            // Happens in one step of five, and one of five such pauses lasts until midnight. The
            // others take any(1, 90) / 60 minutes, that is 1 to 90 seconds.
            if (chance(0.2)) pause(chance(0.2) ? minutesToMidnight() : any(1, 90) / 60.);
            if (chance(0.1)) {
                settle();  // nothing of the old game goes on
                restart();
                // Choosing the account anew keeps the program's memory of lost orders. In half of
                // the cases the program itself starts again, and then that memory is replaced by
                // an empty one.
                const bool isNewRun = line() % 2;  // of the program, which knows of no lost orders
                if (isNewRun) api::lostOrders = std::make_shared<api::LostOrders>();
                shown();
                story += isNewRun ? "a new start, " : "the account chosen anew, ";
            }
            // Only three steps in ten lead to a comparison, so troubles can pile up before the
            // game has to agree again.
            if (chance(0.7)) continue;
            recover();
            check(std::exchange(story, ""));
        }
    }
    static constexpr int TooLate = 40;  // milliseconds
    void spoilLine() {
        using enum server::Trouble::Kind;
        auto kind = std::array{None, CutBefore, CutAfter, Slow}[line() % 4];
        // 40 / 2000 is 0.02 seconds, half of the 40 ms that the server takes. So the game gives up
        // while the server still carries the order out.
        if (kind == Slow) api::patience = TooLate / 2000.;
        server->troubles.set("*", {kind, TooLate, 0, 1 + int(line() % 4)});
    }
    void mendLine() {
        server->troubles.clear();
        constexpr double Usual = 15;
        // exchange returns the patience that was set. If it was the 0.02 of a slow line, the
        // server may still be at work on something that the game gave up. The mark stays until
        // pause() deals with it.
        isServerBehind |= std::exchange(api::patience, Usual) < Usual;
    }
    // The server is late by seconds, not by minutes.
    void pause(double minutes) {
        if (std::exchange(isServerBehind, false)) {
            // 200 real milliseconds let the server finish before the clock is moved. Otherwise an
            // order would be carried out minutes after it was sent. The game lock is given up
            // meanwhile.
            engine::GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(5 * TooLate));
        }
        later(minutes);
    }
    // The menu stays open for some minutes, and goes on telling of battles.
    void recover() {
        // After these steps the game has to agree with the server, whatever was lost before. A
        // comparison on a bad line therefore comes only after this.
        pause(3);
        account->GetEnergy(true);
        // The report was kept when sending it failed, and is sent again here. The account is
        // renewed afterwards, since the one that the game holds does not know what that battle
        // earned.
        if (std::exchange(isReportOverdue, false)) {
            BattleReports::SendLeftOver(info().AccountID);
            renew();
        }
        settle();
        account->RenewIfDue();
    }
    std::mt19937 line;
    bool isReportOverdue = false, isServerBehind = false;

    static double minutesToMidnight() {
        // The added minute lands behind midnight and not on it: at 23:50 this gives 10 + 1 = 11.
        return (now_.startOfDay().addDays(1) - now_).totalSeconds() / 60 + 1;
    }
    // On both clocks.
    static void later(double minutes) {
        wait(minutes);
        // wait() takes minutes, while the game's own clock counts seconds.
        RequestResponeHandler::CurrentTime += float(minutes * 60);
        // The game gives the server's clock some seconds for a new day, and for a subscription that ends.
        auto isJustOver = [](DateTime moment) {
            double passed = (now_ - moment).totalSeconds();
            return 0 <= passed && passed < 10;
        };
        // Compares with the start of the day just reached, so it holds in the first ten seconds
        // after a midnight.
        bool isEarly = isJustOver(now_.startOfDay());
        if (!D::AccountDataNull() && mine().AccountInfo->SubAmount)
            for (auto& [product, periods] : mine().AccountInfo->SubAmount)
                for (auto& period : periods)
                    isEarly |= isJustOver(DateTime::fromUnixSeconds(double(period->Time) / 1000));
        // 0.2 minutes are 12 seconds, enough to leave the ten behind: 3 seconds after midnight
        // become 15. The call checks again, as the new moment may lie just behind the end of
        // another period.
        if (isEarly) later(0.2);
    }
    // The top bar asks for energy when its countdown ends, and screens notice a new day.
    void pass(double minutes) {
        // Taken before the clock moves, so that the label can tell whether a midnight was crossed.
        auto day = now_.startOfDay();
        later(minutes);
        account->GetEnergy(true);
        // What a renewal does not hear is asked for once more when it is looked at.
        if (coin())
            for (auto* silent : {"GetDailyGift", "GetChest", "GetMailReward", "GetMailPurchase"})
                if (coin()) server->troubles.set(silent, {server::Trouble::CutBefore, 0, 0, -1});
        account->RenewIfDue();
        server->troubles.clear();
        check(day == now_.startOfDay() ? "time passes" : "midnight passes");
    }

    // An account that has come this far.
    void begin(int level, int region, int64_t gold, int64_t cash) {
        server->between([&](server::Store& store, auto&) {
            auto player = store.load(info().AccountID);
            auto& mine = player->info();
            mine.Level = level;
            mine.DunecrestScore = region;
            // The regions already behind the player get progress 9: with region 3 these are 0, 1
            // and 2.
            for (int i = 0; i < region; ++i) mine.Progress.set(i, 9);
            mine.Gold = gold;
            mine.Cash = cash;
            store.save(player);
        });
        // The store was changed without the game, so it has to start anew. shown() then asks for
        // everything once, so that there are kept lists for the orders to change.
        restart();
        shown();
    }
};

// ------------------------------------------------------------------ what a player can do

#define GIVE(...) [this] { return code(account->__VA_ARGS__); }

// The arguments of GIVE stand inside the function it makes, so weapon(), coin() and the others
// draw anew each time the order is given, not once when the table is built. Many of the requests
// make no sense, such as upgrades of weapons that are not owned. A refusal has to leave game and
// server equal, too.
Orders SameAsFresh::arsenal() {
    static constexpr int Full = int(AccessoryType::Full);
    return {
        {"BuyWeapon",
         [this] {
             // Drawn once, because the check and the purchase have to be about the same weapon.
             int id = weapon();
             if (D::CheckExistWeapon(id)) return NotOffered;
             return code(account->BuyWeapon(Request{{"WeaponID", id}, {"CashBy", coin()}}));
         },
         3},
        {"EquipWeapon", GIVE(EquipWeapon(weapon()))},
        {"EquipScope", GIVE(EquipScope(weapon(), any(0, 3)))},
        {"BuyAmmo",
         GIVE(BuyAmmo(Request{
             {"WeaponID", weapon()}, {"AccessoryType", 9}, {"Scale", any(1, 20)}, {"CashBy", coin()}}))},
        {"UpgradeWeapon",
         GIVE(UpgradeWeapon(
             Request{{"WeaponID", weapon()}, {"AccessoryType", any(1, 12)}, {"CashBy", coin()}})),
         3},
        {"AdUpgradeRateWeapon",
         GIVE(AdUpgradeRateWeapon(Request{{"WeaponID", weapon()}, {"AccessoryType", any(1, 12)}}))},
        {"UnlockUpgradeWeapon",
         GIVE(UnlockUpgradeWeapon(Request{{"WeaponID", weapon()},
                                          {"AccessoryType", any(1, 12)},
                                          {"CashBy", coin()},
                                          {"AdmobBy", chance(0.3)}})),
         2},
        {"UnlockUpgradeWeapon (full)",
         GIVE(UnlockUpgradeWeapon(Request{{"WeaponID", weapon()}, {"AccessoryType", Full}})), 0.5},

        {"BuyArmor", GIVE(BuyArmor(armor(), coin()))},
        {"EquipArmor", GIVE(EquipArmor(armor()))},
        {"AdUpgradeRateArmor", GIVE(AdUpgradeRateArmor(Request{{"ArmorID", armor()}}))},
        {"UpgradeArmor", GIVE(UpgradeArmor(Request{{"ArmorID", armor()}, {"CashBy", coin()}}))},
        {"UpgradeAllArmor", GIVE(UpgradeAllArmor(Request{{"ArmorID", armor()}})), 0.5},
        {"UnlockUpgradeArmor", GIVE(UnlockUpgradeArmor(Request{
                                   {"ItemID", armor()}, {"CashBy", coin()}, {"AdmobBy", chance(0.3)}}))},

        {"BuyTurret", GIVE(BuyTurret(turret(), coin()))},
        {"EquipTurret", GIVE(EquipTurret(turret()))},
        {"AdUpgradeRateTurret", GIVE(AdUpgradeRateTurret(Request{{"ItemID", turret()}}))},
        {"UpgradeTurret", GIVE(UpgradeTurret(Request{{"ItemID", turret()}, {"CashBy", coin()}})), 2},
        {"UpgradeAllTurret", GIVE(UpgradeAllTurret(Request{{"ItemID", turret()}})), 0.5},
        {"UnlockUpgradeTurret", GIVE(UnlockUpgradeTurret(Request{
                                    {"ItemID", turret()}, {"CashBy", coin()}, {"AdmobBy", chance(0.3)}}))},

        {"AdUpgradeRateSupporter", GIVE(AdUpgradeRateSupporter(Request{{"ItemID", supporter()}}))},
        {"UpgradeSupporter", GIVE(UpgradeSupporter(Request{{"ItemID", supporter()}, {"CashBy", coin()}})), 2},
        {"UpgradeAllSupporter", GIVE(UpgradeAllSupporter(Request{{"ItemID", supporter()}})), 0.5}};
}

ReturnCode SameAsFresh::spin(bool forAdvert) {
    if (forAdvert && info().FreeAdSpinRemain < 1) return NotOffered;
    auto answer = account->Spin(Request{{"BetIndex", forAdvert ? 0 : any(0, 3)}, {"Admob", forAdvert}});
    // Counted down here whatever the answer was. The check at the top goes by this number and
    // refuses once it is used up.
    if (forAdvert) --info().FreeAdSpinRemain;
    if (isOk(answer)) collect(CurrencyId::Gold, answer->Data->Gold);
    return code(answer);
}

// As C_Purchaser does it.
ReturnCode SameAsFresh::buyInStore(int product) {
    // Static, so transactions are numbered through all tests and none comes twice. The letter with
    // the goods is found by this number.
    static int transactions = 0;
    Text transaction = "t" + std::to_string(++transactions);
    mendLine();  // the store tells again until it has got through
    auto sold = find(config().IAPProductConfig->Config, &IAPProduct::ID, product);
    Ref<OrvanePurchaseEventArgs> bought =
        Request{{"purchasedProduct",
                 {{"transactionID", text(transaction)}, {"definition", {{"id", text(sold->ProductID)}}}}}};
    C_ApiManager::LogIAP(bought);
    auto mailbox = api::call(api::GetMailPurchases);
    // The server answers a purchase with a letter that has the transaction as its id. Without one
    // the purchase did not get through, and nothing is changed in the game.
    auto mail = find(mailbox->Data->Mails, &MailRewardIAP::MailObjectID, transaction);
    if (!mail) return ReturnCode::NotFound;
    // AddNewMailRewardIAP adds the letter further down. If this mailbox becomes the game's own on
    // the next line, it would otherwise hold the letter twice.
    mailbox->Data->Mails.remove(mail);
    if (!D::GetMailPurchaseResponseData) D::GetMailPurchaseResponseData = mailbox;
    account->UpdateLastTimePaymentAsync();
    account->UpdateMainQuest(questsOfSpending(CurrencyId::Money, 1));
    // Holds the menu itself and not the fixture, so it keeps working on this one even if account
    // is replaced before it runs. Callers that read the offers have to settle() first.
    startFuture([menu = account] { menu->RenewOffers(); });
    account->UpdateGoldEvent(sold->ID);
    if (sold->ProductType == IAPProductType::StartPack) account->UpdateStartPack(sold->ID);
    account->AddNewMailRewardIAP(mail);
    // The periods of the subscription are taken from the server's account, not worked out here.
    if (sold->ProductType == IAPProductType::SubscriptionPack)
        account->AddSubscription(api::call(api::GetAccount)->Data->AccountInfo->SubAmount, sold->ProductID);
    return ReturnCode::OK;
}

Orders SameAsFresh::supplies() {
    return {{"BuyBooster",
             GIVE(BuyBooster(Request{
                 {"BoosterID", any(config().Boosters)->Id}, {"Amount", any(1, 3)}, {"CashBy", coin()}}))},
            {"EquipBooster",
             GIVE(EquipBooster(Request{{"BoosterType", int(any(config().Boosters)->BoosterType)}}))},
            {"BuyTicket",
             [this] {
                 // The request also carries the level of the supporter that belongs to the ticket,
                 // or 0 if the player has none.
                 int id = ticket(),
                     helper = find(config().Tickets, &Ticket::Id, id)->GetSupporterIdByTicket();
                 auto owned = find(mine().SupporterInfos, &SupporterInfo::Id, helper);
                 return code(account->BuyTicket(Request{{"TicketID", id},
                                                        {"Amount", any(1, 3)},
                                                        {"CashBy", coin()},
                                                        {"SupporterLevel", owned ? owned->Level : 0}}));
             },
             2},
            {"EquipTicket", GIVE(EquipTicket(Request{{"TicketID", ticket()}})), 2},
            {"BuyEnergy", GIVE(BuyEnergy(Request{}))},
            {"AdRewardFreeEnergy", GIVE(AdRewardFreeEnergy("energy"))},
            {"UpdateCash",
             [this] {
                 // The answer only names the cash. It is added to the game's account by collect(),
                 // as a popup does it, and not by the call.
                 auto answer = account->UpdateCash(any(config().CurrencyExchangeConfig->Config)->ID);
                 if (isOk(answer)) collect(CurrencyId::Cash, answer->Data->CashReward);
                 return code(answer);
             }},
            {"Spin", [this] { return spin(false); }},
            {"Spin (advert)", [this] { return spin(true); }},
            {"purchase in the store",
             [this] { return buyInStore(any(config().IAPProductConfig->Config)->ID); }, 0.7},
            {"GetSubscription", [this] {
                 auto answer = account->GetSubscription(Request{});
                 if (isOk(answer)) collect(answer->Data->Rewards);
                 return code(answer);
             }}};
}

Json nameOf(const QuestPlayer& quest) {
    return {{"ID", quest.ID},
            {"InfoID", quest.QuestInfoID},
            {"AttributeID", quest.QuestAttributeID},
            {"AdUnitID", "quest"}};
}
Request requestFor(const QuestPlayer& quest) {
    // The constructor takes a list of pairs only, so the request starts empty and is then given
    // the finished object.
    Request request{};
    request.members = nameOf(quest);
    return request;
}

// Mostly one that is done.
ReturnCode SameAsFresh::claimSomeQuest(QuestBook book) {
    // Without this GetMainQuest could answer null, and its data is used at once.
    letMainQuestsBeAsked();
    auto quests =
        (book == QuestBook::Daily ? account->GetDailyQuest() : account->GetMainQuest())->Data->Quests;
    auto chosen = any(quests);
    // Each quest that can be claimed replaces the choice in seven of ten cases, so the last one
    // has the best chance. With two of them the second is taken with 0.7 and the first with 0.3 *
    // 0.7 = 0.21. In the remaining 0.09 the random choice stays, which may be one that gets
    // refused.
    for (auto& quest : quests)
        if (quest->Done && !quest->AlreadyClaimRewards && chance(0.7)) chosen = quest;
    return claimQuest(book, chosen);
}

ReturnCode SameAsFresh::claimQuest(QuestBook book, const Ref<QuestPlayer>& quest) {
    // Looked up before the claim, while the quest is still the one that the player saw; a claimed
    // quest leaves the list.
    auto rewards = factsOf(config(), book, quest).attribute->Rewards;
    auto request = requestFor(*quest);
    auto answer =
        book == QuestBook::Daily ? account->ClaimDailyQuest(request) : account->ClaimMainQuest(request);
    if (isOk(answer)) collect(rewards, answer->Data->QuantityReward);
    return code(answer);
}

ReturnCode SameAsFresh::claimGift() {
    auto gift = account->GetDailyGift()->Data;
    if (gift->Claim) return NotOffered;
    // The reward follows from the day of the calendar that is shown before the claim. The server's
    // answer adds only the amounts.
    auto rewards = ConfigDataHelper::GetDailyGiftRewardByIndex(gift->Current, gift->Max, true);
    auto answer = account->ClaimDailyGift();
    if (isOk(answer)) collect(rewards, answer->Data->QuantityReward);
    return code(answer);
}

ReturnCode SameAsFresh::openCrate(int kind) {
    // The answer names the kind of crate and the place of the prize in it. What the prize is comes
    // from the configuration.
    auto answer = account->OpenChest(Request{{"Id", kind}});
    if (isOk(answer))
        collect(find(config().ChestConfig->ChestItems, &ChestItem::Id, answer->Data->Id)
                    ->Rewards.get(answer->Data->Index),
                answer->Data->QuantityReward);
    return code(answer);
}

ReturnCode SameAsFresh::levelUp() {
    auto answer = account->LevelUpReward();
    if (isOk(answer)) collect(answer->Data->QuantityReward);
    return code(answer);
}

Orders SameAsFresh::rewards() {
    // Serves both mailboxes: read and claim are pointers to members of the data manager. The box
    // is passed by reference to the static answer, so the mails are those of the current one.
    // Three letters in ten are only read, the others claimed and collected.
    auto letter = [this](auto read, auto claim, auto& box) {
        auto mail = any(box->Data->Mails);
        if (!mail) return NotOffered;
        if (chance(0.3)) return code((account.get()->*read)(mail->MailObjectID));
        auto answer = (account.get()->*claim)(mail->MailObjectID);
        if (isOk(answer)) collect(mail->Reward);  // it holds the quantities now
        return code(answer);
    };
    // Any quest of the day, whether done, locked or neither, so refusals are played as well.
    auto today = [this] { return requestFor(*any(account->GetDailyQuest()->Data->Quests)); };
    return {
        {"ClaimMainQuest", [this] { return claimSomeQuest(QuestBook::Main); }, 3},
        {"ClaimDailyQuest", [this] { return claimSomeQuest(QuestBook::Daily); }, 3},
        {"ClaimBigQuest",
         [this] {
             auto answer = account->ClaimBigQuest(Request{});
             if (isOk(answer)) collect(answer->Data->Rewards);
             return code(answer);
         },
         2},
        {"UnlockDailyQuest", [=, this] { return code(account->UnlockDailyQuest(today())); }},
        {"ChangeDailyQuest", [=, this] { return code(account->ChangeDailyQuest(today())); }},
        {"ClaimDailyGift", [this] { return claimGift(); }},
        {"OpenChest", [this] { return openCrate(any(account->GetChest()->Data->Chests)->Id); }, 2},
        {"AdRewardFreeCrate",
         [this] {
             auto answer = account->AdRewardFreeCrate("crate");
             if (isOk(answer))
                 collect(config().AdMobConfig->RewardFreeCrate->Rewards.get(0), answer->Data->QuantityReward);
             return code(answer);
         }},
        {"AdRewardFreeGold",
         [this] {
             auto answer = account->AdRewardFreeGold("gold");
             if (isOk(answer))
                 collect(config().AdMobConfig->RewardFreeGold->Reward, answer->Data->QuantityReward);
             return code(answer);
         }},
        {"AdRewardNewMap", GIVE(AdRewardNewMap("map"))},
        {"LevelUpReward", [this] { return levelUp(); }},
        {"mail of rewards",
         [=] { return letter(&D::ReadMailRewards, &D::ClaimMailRewards, D::GetMailRewardsResponseData); }},
        {"mail of purchases",
         [=, this] {
             // The static answer for purchases can still be null before this, and the letter is
             // drawn from it.
             account->GetMailPurchases();
             return letter(&D::ReadMailPurchases, &D::ClaimMailPurchases, D::GetMailPurchaseResponseData);
         },
         2},
        {"ReadMailNews", GIVE(ReadMailNews(any(D::GetMailNewsResponseData->Data->Mails)->MailObjectID))}};
}

Orders SameAsFresh::person() {
    auto rename = [this] {
        // One request changes either the picture or the border, and the other one goes as -1. Name
        // and region are each left empty in half of the cases, so requests that change very little
        // occur, too.
        auto picture = any(config().ConnectionConfig->AvatarItems);
        bool isBorder = picture->Type == 1;
        return Request{{"Nickname", coin() ? "Wren" + std::to_string(any(1, 99)) : ""},
                       {"Region", coin() ? text(any(config().ConnectionConfig->ListRegion)->Name) : Json("")},
                       {"AvatarId", isBorder ? -1 : picture->Id},
                       {"BorderId", isBorder ? picture->Id : -1}};
    };
    auto somebody = [this](const char* all) {
        // Six times in ten somebody from the list of friends, otherwise somebody from a search. If
        // nobody is found, and in one of five other cases, the word of the caller goes in place of
        // an id: AcceptAll or DeclineAll.
        auto known = account->GetFriend(nullptr)->Data->Friends;
        auto chosen = chance(0.6)
                          ? any(known)
                          : any(api::call(api::SearchFriend, make<SearchFriendRequestData>())->Data->Friends);
        return chosen && chance(0.8) ? text(chosen->AccountId) : Json(all);
    };
    return {{"UpdateNickNameAndRegion",
             [this] {
                 // Possible only while the account has no name. The large weight of 9 makes it
                 // likely to come early in a game.
                 if (!info().NickName.isEmpty()) return NotOffered;
                 Text name = "Lark" + std::to_string(any(1, 99)),
                      region = any(config().ConnectionConfig->ListRegion)->Name;
                 auto answer = account->UpdateNickNameAndRegion(name, region, 1);
                 if (!isOk(answer)) return code(answer);
                 info().NickName = name;  // as C_CreateNameRegion does
                 info().Region = region;
                 info().AvatartId = Config::PlayerData->AvatarId = 1;
                 return code(answer);
             },
             9},
            {"UpdateNickNameAndRegionWithGold",
             [=, this] { return code(account->UpdateNickNameAndRegionWithGold(rename())); }, 2},
            {"UpdateRegion",
             [this] { return info().Region.isEmpty() ? code(account->UpdateRegion()) : NotOffered; }, 3},
            {"BuyAvatar", GIVE(BuyAvatar(any(config().ConnectionConfig->AvatarItems)->Id)), 2},
            {"UpdateWeaponEquipped", GIVE(UpdateWeaponEquipped(Request{{"ItemId", weapon()}}))},
            {"LinkDeviceToSocial",
             GIVE(LinkDeviceToSocial("id" + std::to_string(any(1, 3)), "", ConnectSocialType(any(1, 3))))},
            {"GetInfoCurrency", GIVE(GetInfoCurrency())},
            {"UpdateRemoveAd", GIVE(SocketO->UpdateRemoveAd->Call())},
            {"AddFriend",
             [=, this] {
                 return code(account->AddFriend(
                     Request{{"FriendID", somebody("AcceptAll")},
                             {"State", int(coin() ? FriendType::Pending : FriendType::Acept)}}));
             },
             3},
            {"UnFriend",
             [=, this] { return code(account->UnFriend(Request{{"FriendID", somebody("DeclineAll")}})); }},
            {"UpdateProcessAccount",
             GIVE(UpdateProcessAccount(Request{{"User", TestServer::user},
                                               {"Pass", TestServer::password},
                                               {"NickName", text(info().NickName)}})),
             0.3}};
}

// With a silent server the player is back in the menu, and busy, before the report gets through.
void SameAsFresh::report(const Ref<BattleReport>& report, bool isLate) {
    // Kept before it is sent, so a report that does not get through can be sent again by
    // recover().
    BattleReports::Keep(report);
    if (isLate) {
        // The menu opens and three orders are carried out on an account that lacks the battle. The
        // codes of these orders are ignored. The renewal at the end brings what the report has
        // changed.
        openMenu();
        shown();
        auto orders = supplies() + arsenal();
        for (int i = 0; i < 3; ++i) orders[size_t(any(0, int(orders.size()) - 1))].give();
    }
    // Remembers a failed sending until recover() takes care of it; a later report that succeeds
    // does not clear the mark.
    isReportOverdue |= !BattleReports::Send(report);
    if (isLate) renew();
}

// A whole battle, as its scene does it.
ReturnCode SameAsFresh::fight(bool isReportLate) {
    auto& p = *Config::PlayerData;
    auto& modes = *config().BattleConfig->PVEConfig;
    // The first kind stands there twice, so two of five battles are ordinary missions.
    const std::pair<ModeType, List<Ref<ModeDunecrestConfig>>> kinds[] = {
        {ModeType::Dunecrest, modes.DunecrestConfigs},
        {ModeType::Dunecrest, modes.DunecrestConfigs},
        {ModeType::RankDunecrestSolo, modes.RankDunecrestConfigs},
        {ModeType::WeaponDunecrest, modes.WeaponDunecrestConfigs},
        {ModeType::BossDunecrest, modes.BossDunecrestConfigs}};
    auto& [mode, regions] = kinds[any(0, 4)];
    // Bounded by the region that the player has reached and by the last one that this mode has:
    // with 6 reached and four regions, a 6 becomes 3. The progress within the region is bounded in
    // the same way below.
    int region = std::min(any(0, info().DunecrestScore), regions.size() - 1);
    auto& fight = *regions[region]->FightConfig;
    p.ModeType = mode;
    // All four are set, since the model keeps a score for each variant and reads the one that
    // belongs to the mode.
    p.CurrentDunecrestScore = p.CurrentRankDunecrestScore = p.CurrentDunecrestTryWeaponScore =
        p.CurrentDunecrestBossScore = fight.Score;
    p.CurrentDunecrestProgress =
        std::min(any(0, D::GetCampaignProcess(region)), fight.FightLevels.size() - 1);
    // Mode and mission have to be set before this, as Convert chooses the weapons by them. The
    // menu closes only afterwards.
    p.Convert(D::GetAccountData());
    p.PvEWin = chance(0.7);
    closeMenu();

    // Makes room for the battle, which the report lets begin four minutes before now.
    pause(5);
    // What is found and fired in battle changes the account through static functions, because no
    // menu is open at this point.
    if (chance(0.3)) D::AddTicket(any(config().Tickets)->Id, 1, true);
    for (auto& held : p.WeaponDatas)
        if (chance(0.3)) D::UseAmmo(held->WeaponId, int(AmmoType::Rocket));
    bool isRanked = mode == ModeType::RankDunecrestSolo, isBoss = mode == ModeType::BossDunecrest;
    auto battle = make<BattleReport>();
    battle->Result =
        Request{{"StartTimeUTC", json(now_.addMinutes(-4))},
                {"EndTimeUTC", json(now_)},
                {"Cash", any(0, 900)},
                {"Exp", any(0, 400)},
                {"FarmCashEarnt", any(0, 300)},
                {"IsLastManStanding", p.PvEWin},
                {"ModeType", int(mode)},
                {"BetIndex", p.GetCurrentScoreByMode()},
                {"CurrentProgress", p.CurrentDunecrestProgress},
                {"RankPoint", isRanked ? any(0, 9) : 0},
                {"Score", any(0, 100)},
                {"GoldRepawn", any(0, 1)},
                {"KillInfos", {{{"WeaponID", 26}, {"Kill", any(0, 30)}, {"TotalDamage", any(0, 9000)}}}}};
    // Only a victory in an ordinary or a boss mission is reported as a run. Its id holds the
    // place: region 2 with progress 3 gives 2 * 10 + 3 + 1 = 24, and the boss of region 2 gives
    // 3000.
    if (p.PvEWin && (isBoss || mode == ModeType::Dunecrest))
        battle->Run = Request{
            {"Name", text(p.AccountName)},
            {"Region", text(p.Region)},
            {"Round", 3},
            {"Time", any(60, 300)},
            {"Star", any(1, 3)},
            {"DunecrestId", isBoss ? (region + 1) * 1000 : region * 10 + p.CurrentDunecrestProgress + 1}};
    report(battle, isReportLate);
    // With a late report the menu is open already, so the extras of the result screen below are
    // left out.
    if (isReportLate) return ReturnCode::OK;

    auto& earned = *battle->Result;
    auto& rules = *config().BattleConfig;
    // The part that an advert adds on top, rounded up: a scale of 1.5 and 101 cash would give
    // 50.5, and so 51.
    int extra = int(std::ceil((rules.PVEAdScaleReward - 1) * float(earned.FarmCashEarnt)));
    Ref<AdRewardEndGameRequestData> more = Request{{"AdUnitID", "end"},
                                                   {"Exp", earned.Exp},
                                                   {"Cash", earned.Cash},
                                                   {"CashDrop", extra},
                                                   {"IsPVE", true}};
    // The result asks for the new level at once, and its popup may have to wait for an advert.
    auto up = std::exchange(p.LevelNtf, false) ? D::StaticLevelUpReward() : nullptr;
    // Both offers are drawn apart, so one battle can take neither, one or both. The promotion was
    // asked for before them, but its rewards are added after them.
    if (chance(0.2)) D::DoubleForAdvert(more);
    if (chance(0.2)) D::DoubleForGold(more, more->Exp * int(rules.PVEGoldScaleReward - 1));
    if (up && up->Data) D::StaticAddItemProcess(Received(up->Data->QuantityReward));
    openMenu();
    account->RenewIfDue();
    return ReturnCode::OK;
}

}

// ------------------------------------------------------------------ any order, in any situation

TEST_F(SameAsFresh, ForARecruit) {
    // Little money, so many orders are refused for want of it.
    begin(1, 0, 60, 1500);
    play(arsenal() + supplies() + rewards() + person(), 5);
}
TEST_F(SameAsFresh, InTheArsenal) {
    // Money for almost anything, so the upgrades can go far.
    begin(60, 6, 100'000, 10'000'000);
    play(arsenal() + supplies(), 5);
}
TEST_F(SameAsFresh, WithRewards) {
    begin(30, 3, 10'000, 1'000'000);
    // Up to two hours between orders, so that countdowns run out and midnights come more often.
    play(rewards() + supplies() + arsenal(), 60);
}
TEST_F(SameAsFresh, BetweenBattles) {
    begin(5, 1, 1000, 10'000);
    play(battles() + supplies() + rewards(), 20);
}
TEST_F(SameAsFresh, AmongOthers) {
    std::vector<std::unique_ptr<Caller>> others;
    // Five other players on the same server. The first three ask for friendship, so there are
    // requests to accept or decline, and the other two can only be met through the search.
    for (int i = 0; i < 5; ++i) {
        auto& other =
            *others.emplace_back(std::make_unique<Caller>(server, "deviceID=other" + std::to_string(i)));
        other(api::UpdateNicknameAndRegion,
              Ref<UpdateNicknameAndRegionRequestData>(
                  Request{{"Nickname", "Other" + std::to_string(i)}, {"AvatarId", -1}}));
        if (i < 3)
            other(api::AddFriend, Ref<AddFriendRequestData>(Request{{"FriendID", text(info().AccountID)},
                                                                    {"State", int(FriendType::Pending)}}));
    }
    begin(30, 3, 10'000, 1'000'000);
    play(person(), 1);
}

TEST_F(SameAsFresh, OnABadLine) {
    // Drawn from the dice as well, so SEED also chooses how far the account has come.
    begin(any(1, 60), any(0, 6), any(0, 100'000), any(0, 10'000'000));
    playOnABadLine(arsenal() + supplies() + rewards() + person() + battles());
}

TEST_F(SameAsFresh, WhileTheAccountIsFetchedAgainAndAgain) {
    begin(30, 3, 10'000, 1'000'000);
    bool goesOn = true;
    // Fetches the account again, a millisecond after the last time, whenever it is in doubt. So
    // nearly every order meets a fetch that is under way.
    startFuture([&] {
        while (goesOn) {
            api::settleDoubts([] {});
            engine::Workers::sleep(0.001);
        }
    });
    const auto orders = rewards() + supplies() + arsenal();
    for (int step = 0; step < 3 * numberFrom("STEPS", 40); ++step) {
        auto& order = any(orders);
        engine::Workers::sleep(any(0, 30) / 1000.);
        orElse(NotOffered, order.give);
        // While the account is in doubt another fetch is still to come, and the balances may
        // differ until then. check() is not used here, because it would start the game anew; the
        // money alone is compared.
        if (api::isAccountInDoubt()) continue;
        auto held = player();
        EXPECT_EQ(std::pair(info().Gold, info().Cash), std::pair(held->info().Gold, held->info().Cash))
            << "after " << order.name;
    }
    // The background loop refers to this local, so it has to end before the test returns. settle()
    // waits for that.
    goesOn = false;
    settle();
}

TEST_F(SameAsFresh, DuringTheTutorial) {
    // The switch exists twice, in the server's configuration and in the game's, and both have to
    // allow the tutorial before the new device signs in.
    server->between([](auto&, GameConfig& config) { config.FeatureConfig->NotUseTutorial = false; });
    ConfigDataHelper::data->FeatureConfig->NotUseTutorial = false;
    // A device that the server does not know yet gets a new account, which stands at the start of
    // the tutorial. The token has to be fetched for it before the restart, or the game would go on
    // with the old account.
    Config::DeviceID = "recruit";
    C_ApiManager::accessToken = C_ApiManager::GetAccessToken(false);
    restart();
    int lessons = config().BattleConfig->TutorialConfig->DunecrestConfigs[0]->FightConfig->FightLevels.size();
    for (int lesson = 0; lesson < lessons; ++lesson) {
        auto& p = *Config::PlayerData;
        p.ModeType = ModeType::Tutorial;
        p.CurrentDunecrestScore = 0;
        p.CurrentDunecrestProgress = lesson;
        p.Convert(D::GetAccountData());
        closeMenu();
        later(5);
        // Raised by hand, since no battle scene runs here that could do it.
        ++p.TutStep;
        auto battle = make<BattleReport>();
        battle->Result = Request{{"StartTimeUTC", json(now_)},
                                 {"EndTimeUTC", json(now_)},
                                 {"Exp", 150},
                                 {"IsLastManStanding", true},
                                 {"ModeType", int(ModeType::Tutorial)},
                                 {"CurrentProgress", lesson}};
        report(battle, false);
        openMenu();
        // Each lesson is compared twice: after its report, and again when all promotions have been
        // collected. The loop in between ends with the first answer that is not OK.
        check("tutorial: lesson " + std::to_string(lesson));
        while (levelUp() == ReturnCode::OK) continue;
        check("tutorial: LevelUpReward after lesson " + std::to_string(lesson));
    }
}

// ------------------------------------------------------------------ day by day

// What a screen promises for later comes then: the next gift and prize of the calendars, the end of a crate's
// countdown, what comes back tomorrow, the length of a subscription, the gold of a place on the board. The
// game stays open over every other night.
TEST_F(SameAsFresh, TwoWeeksKeepWhatEachDayPromised) {
    account->UpdateNickNameAndRegion("Wren", "Vietnam", 1);
    begin(1, 0, 60, 1500);
    auto& crates = *config().ChestConfig;
    auto rewardOf = [](const List<Ref<RewardItem>>& rewards) { return rewards ? json(rewards[0]) : Json(); };
    Json nextGift;
    DateTime subscribedUntil;
    for (int day = 1; day <= 14; ++day) {
        SCOPED_TRACE("day " + std::to_string(day));
        auto gift = account->GetDailyGift()->Data;
        auto giftOf = [&](int day) {
            return rewardOf(ConfigDataHelper::GetDailyGiftRewardByIndex(day, gift->Max, true));
        };
        if (!nextGift.is_null()) EXPECT_EQ(giftOf(gift->Current), nextGift);
        EXPECT_EQ(claimGift(), ReturnCode::OK);
        EXPECT_EQ(claimGift(), NotOffered);
        // Up to the sixth gift, counted from 0, the next one is noted and has to be the gift of
        // the following day. After that nothing is promised, and null makes the next day skip the
        // comparison.
        nextGift = gift->Current < 6 ? giftOf(gift->Current + 1) : Json();

        for (int i = 0; i < config().SlotConfig->SpinAdmob; ++i, later(1))
            EXPECT_EQ(spin(true), ReturnCode::OK);
        // This refusal comes from the count that the game keeps, not from the server. So the count
        // has to be full again each morning and used up here.
        EXPECT_EQ(spin(true), NotOffered);

        doQuestsOfToday();
        auto quests = account->GetDailyQuest()->Data->Quests;
        // Claims all of them, the locked ones too. Those were not marked as done, so the server
        // has to refuse them.
        for (auto& quest : quests)
            EXPECT_EQ(claimQuest(QuestBook::Daily, quest),
                      quest->Locked ? ReturnCode::UnfinishedQuest : ReturnCode::OK);
        // Looked up before the claim, which may move the cycle on to the next prize.
        auto prize = rewardOf(
            ConfigDataHelper::GetBigQuestRewardByIndex(info().BigQuestCycleIndex, info().Level)->Rewards);
        auto won = account->ClaimBigQuest(Request{});
        ASSERT_TRUE(isOk(won));
        EXPECT_EQ(won->Data->Rewards[0]->ItemId, prize.value("ItemId", 0));
        collect(won->Data->Rewards);

        if (day == 3) {
            constexpr int Week = 11;
            EXPECT_EQ(buyInStore(Week), ReturnCode::OK);
            // Until the third day this is an unset moment that lies far in the past, so no extra
            // energy is expected. From the purchase on it has to be there for seven days, and be
            // gone afterwards.
            subscribedUntil = now_.addDays(7);
        }

        // Whoever waits for each countdown opens a crate then, until they all end tomorrow.
        DateTime midnight = now_.startOfDay().addDays(1);
        for (;;) {
            auto endOf = [&](auto& crate) {
                auto kind = find(crates.ChestItems, &ChestItem::Id, crate->Id);
                // A countdown that has ended counts as ending now, so later() never gets a
                // negative time. The field LifeTimeHour is added as seconds.
                return std::max(crate->DateTime.addSeconds(kind->LifeTimeHour), now_);
            };
            auto held = account->GetChest()->Data->Chests;
            // Compares the crates by the end of their countdowns and takes the earliest. If even
            // that one ends at midnight or later, the day's crates are done.
            auto next = std::ranges::min(held.span(), {}, endOf);
            if (endOf(next) >= midnight) break;
            later((endOf(next) - now_).totalSeconds() / 60);
            ASSERT_EQ(openCrate(next->Id), ReturnCode::OK) << "crate " << next->Id << " at " << json(now_);
        }
        auto ranks = account->GetLeaderboardWorld(0)->Data->Leaderboards;
        auto me = find(ranks, &PlayerInfoLeaderboard::AccountId, info().AccountID);
        ASSERT_TRUE(me);
        // The place is the index in the list as it stands in the evening. The letter that comes
        // after midnight is compared with this gold.
        int goldOfPlace = ConfigDataHelper::GetGoldWorldRewardByIndex(0, ranks.indexOf(me), me->RankPoint);
        account->GetEnergy(true);  // as the top bar when a point is due
        check("day " + std::to_string(day));

        // 12 seconds past midnight, beyond the seconds that the game allows the server's clock.
        later((midnight - now_).totalSeconds() / 60 + 0.2);
        if (day % 2) restart();
        shown();
        // The letter about the place comes only on this day of the week, as the last one in the
        // mailbox.
        if (now_.dayOfWeek() == 1) {
            auto letter = account->GetMailRewards()->Data->Mails.last();
            EXPECT_EQ(letter->Title, Text("mail_place"));
            EXPECT_EQ(letter->Reward[0]->QuantityMin, goldOfPlace);
        }
        later(9 * 60);
        account->GetEnergy(true);
        EXPECT_EQ(Config::PlayerData->MoreEnery > 0, now_ < subscribedUntil);
    }
}

TEST_F(SameAsFresh, WhoHoldsTwoEqualCratesOfAnEarlierServerOpensBoth) {
    begin(1, 0, 0, 0);
    server->between([&](server::Store& store, auto&) {
        auto player = store.load(info().AccountID);
        player->Chests[0]->Id = player->Chests[1]->Id;
        store.save(player);
    });
    // The new id was written to the store only, so the game has to start anew to see it. Six hours
    // let the countdowns run out first.
    later(6 * 60);
    restart();
    // The list is read again for each place, so the second crate is looked up after the first one
    // was opened under the same id.
    for (int place : {0, 1})
        EXPECT_EQ(openCrate(account->GetChest()->Data->Chests[place]->Id), ReturnCode::OK) << place;
    check("OpenChest");
}

// ------------------------------------------------------------------ a renewal while the menu is open

// A lost answer, a late report, a picture that is owned already and midnight bring it.

TEST_F(SameAsFresh, ARenewalKeepsTheBoardsOfTheWorldAndOfHomeApart) {
    Caller other(server, "deviceID=other");
    other(api::UpdateNicknameAndRegion, Ref<UpdateNicknameAndRegionRequestData>(Request{
                                            {"Nickname", "Other"}, {"Region", "Norway"}, {"AvatarId", -1}}));
    account->UpdateNickNameAndRegion("Wren", "Vietnam", 1);
    restart();
    account->GetAccount();
    // One player lives in Norway and one in Vietnam, so the world has two and Vietnam one. The
    // second turn comes after a renewal: if that put one board in the place of the other, both
    // sizes would be the same.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(account->GetLeaderboardWorld(0)->Data->Leaderboards.size(), 2);
        EXPECT_EQ(account->GetLeaderboardCountry(0, "Vietnam")->Data->Leaderboards.size(), 1)
            << time << " renewals";
        renew();
    }
}

TEST_F(SameAsFresh, ARenewalOnANewDayLeavesItsGiftToBeClaimed) {
    begin(30, 3, 10'000, 1'000'000);
    for (int day = 0; day < 2; ++day) {
        EXPECT_EQ(claimGift(), ReturnCode::OK);
        check("ClaimDailyGift on day " + std::to_string(day));
        // Goes on to the same hour of the next day. If the renewal took the new gift for claimed,
        // the second turn would get NotOffered.
        later(24 * 60);
        account->GetEnergy(true);
        renew();
    }
}

TEST_F(SameAsFresh, WhoHasUsedUpTheCashOfADayFindsSomeAgainAfterMidnight) {
    restart();
    shown();
    // Refers to a field of the present model. restart() would put a new model in its place, so it
    // may not be called below this line.
    auto& left = Config::PlayerData->FarmCashRemainPVE;
    const int allowed = left;
    EXPECT_GT(allowed, 0);
    // Earns all that is left for the day in one battle, which brings the rest to 0.
    C_DataManager::UpdateBattleResult(0, left, 0, 0, 0, 0, 0, 0, 0);
    EXPECT_EQ(left, 0);
    later(24 * 60);
    account->RenewIfDue();
    EXPECT_EQ(left, allowed);
}

TEST_F(SameAsFresh, AMenuThatIsLeftOpenShowsTheGiftOfTheNewDay) {
    begin(30, 3, 0, 0);
    claimGiftAndWatch();
    // Nothing is asked for here. The frames of the open menu alone have to notice the new day and
    // fetch its gift.
    later(24 * 60);
    framesUntil([&] { return isGiftThere; });
    EXPECT_TRUE(isGiftThere);
}

TEST_F(SameAsFresh, WhoWakesHisComputerFindsTheGiftOfTheNewDay) {
    begin(30, 3, 0, 0);
    claimGiftAndWatch();
    // Lets earlier requests end first, so that the gift can only come because the menu notices the
    // jump of the clock.
    settle();
    wait(24 * 60);  // the game's own clock stands still meanwhile
    EXPECT_TRUE(framesUntil([&] { return isGiftThere; }));
}

TEST_F(SameAsFresh, TheGiftOfTheNewDayShowsAlsoWhenItCouldNotBeFetchedAtMidnight) {
    begin(30, 3, 0, 0);
    claimGiftAndWatch();
    server->troubles.set("GetDailyGift", {server::Trouble::Status, 503, 0, -1});
    later(24 * 60);
    // As long as the server answers 503 no gift may show, and the wait is short because it is
    // meant to run out. Afterwards the menu has to ask again of its own accord.
    EXPECT_FALSE(framesUntil([&] { return isGiftThere; }, 1));
    server->troubles.clear();
    framesUntil([&] { return isGiftThere; });
    EXPECT_TRUE(isGiftThere);
}

TEST_F(SameAsFresh, TheNextStageOfAQuestShowsAlsoWhenItCouldNotBeFetchedAtOnce) {
    begin(30, 3, 0, 0);
    letMainQuestsBeAsked();
    auto quests = account->GetMainQuest()->Data->Quests;
    // A number and not the list, since the claim changes the list that the game holds.
    const int all = quests.size();
    auto done = find(quests, &QuestPlayer::Done, true);
    ASSERT_TRUE(done);
    // Fails the fetch that follows the claim. The claimed quest is gone by then, so the full
    // number is reached again only when the menu asks once more and gets the next stage.
    server->troubles.set("GetMainQuests", {server::Trouble::Status, 503});
    ASSERT_TRUE(isOk(account->ClaimMainQuest(requestFor(*done))));
    account->OnComponentCreate();
    int shown = 0;
    account->SocketO->OnMainQuestChange->AddListener([&](auto known) { shown = known->Data->Quests.size(); });
    EXPECT_TRUE(framesUntil([&] { return shown == all; }));
}

// Whoever hears of offers or of the account shows lists from their beginning again.
TEST_F(SameAsFresh, ARenewalTellsTheEnergyAndOnlyWhatIsNew) {
    restart();
    shown();
    // All listeners write to one text, so it shows which events came, how often and in what order.
    // Friends are noted only when the event carries its mark.
    std::string told;
    auto& news = *account->SocketO;
    news.OnGoldEventDataChange->AddListener([&](auto) { told += "offers "; });
    news.OnAccountDataChange->AddListener([&](auto) { told += "account "; });
    news.OnAccountLevelChange->AddListener([&] { told += "level "; });
    news.OnAccountRenewed->AddListener([&] { told += "renewed "; });
    news.OnEnergyChanged->AddListener([&](auto) { told += "energy "; });
    news.OnMailRewardsResponseDataChange->AddListener([&](auto) { told += "mail "; });
    news.OnFriendChange->AddListener([&](auto, auto, bool marks) { told += marks ? "friends " : ""; });
    renew();
    EXPECT_EQ(std::exchange(told, ""), "energy renewed ");
    // Name, level and mailbox change behind the game's back. The renewal has to tell of these
    // three besides the energy, but not of the offers, which are the same as before.
    server->between([&](server::Store& store, auto&) {
        auto player = store.load(info().AccountID);
        player->info().NickName = "Wren";
        ++player->info().Level;
        auto letter = make<MailReward>();
        letter->MailObjectID = "prize";
        player->Rewards.add(letter);
        store.save(player);
    });
    renew();
    EXPECT_EQ(told, "level energy mail account renewed ");
}

TEST_F(SameAsFresh, AllLevelsOfAnExperiencePackAreOnePromotion) {
    begin(1, 0, 0, 0);
    constexpr int Largest = 23;
    ASSERT_EQ(buyInStore(Largest), ReturnCode::OK);
    auto letter = D::GetMailPurchaseResponseData->Data->Mails.last();
    ASSERT_TRUE(isOk(account->ClaimMailPurchases(letter->MailObjectID)));
    collect(letter->Reward);
    // The first call covers every level that the pack was worth, so the second finds nothing left
    // to reward. LevelBefore still says 1, the level from which the whole promotion started.
    EXPECT_EQ(levelUp(), ReturnCode::OK);
    EXPECT_GT(info().Level, 10);
    EXPECT_EQ(D::LevelBefore, 1);
    EXPECT_EQ(levelUp(), ReturnCode::UnsatisfyCondition);
    check("a promotion");
}

// The first purchase of a player changes which offers are for him.
TEST_F(SameAsFresh, APurchaseBringsWhatTheOfferPromises) {
    begin(30, 3, 0, 0);
    passFirstDay();
    // Takes out the events with id 0, which would leave a day without an offer. The loop walks
    // over a copy, because it removes from the list itself.
    server->between([](auto&, GameConfig& config) {  // an offer every day
        for (auto& group : config.EventConfig->DailyEvent)
            for (auto& event : group->Events.copy())
                if (!event->Id) group->Events.remove(event);
    });
    account->GetPlayerOffer();
    // Buys what the first gold offer names, and compares the letter with what the product holds by
    // itself. The difference in their counts is what the offer added.
    auto extra = [&] {
        auto offer = account->GetGoldEvents()[0];
        int product = offer->Parameters[1];
        EXPECT_EQ(buyInStore(product), ReturnCode::OK);
        auto& sold = *find(config().IAPProductConfig->Config, &IAPProduct::ID, product);
        auto mail = D::GetMailPurchaseResponseData->Data->Mails.last();
        return std::pair(count(mail->Reward) - count(sold.Rewards), offer->ItemEffects[0]->QuantityMin);
    };
    constexpr int Largest = 7;
    EXPECT_EQ(buyInStore(Largest), ReturnCode::OK);
    // The purchase renews the offers in the background. Without waiting, extra() could still read
    // the offer that was valid before the first purchase.
    settle();
    auto [extras, promised] = extra();
    EXPECT_EQ(extras, 1) << "promised " << promised << " gold more";
}
