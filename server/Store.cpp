/*
 * Keeps what the server must remember in one SQLite database. createTables has to run first, since
 * the other methods query the tables it makes or brings up to date. An account is one JSON text in
 * player.state; save copies what searches and boards need into columns beside it. The points of a
 * week are the column week less the zero in the table week, which save, weekPoints and beginWeek
 * share. Tokens, answers, wins, chat and notes are trimmed by the methods that add to them.
 */
#include "server/Store.h"
#include "codec/Json.h"
#include "config/model/Leaderboards.h"
#include "config/rules/Find.h"
#include "server/Limits.h"
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <zlib.h>

namespace server {

static int64_t seconds(DateTime time) { return int64_t(time.unixSeconds()); }

// The points of a week count from a zero of its own, above all that anybody can have reached before: so no
// account has to change when a week begins.
constexpr int64_t AboveAll = int64_t(1) << 32;

// So many rows that are outdated go with each new one: nobody waits until all are gone.
constexpr int AFew = 20;
constexpr int64_t Month = 30 * 24 * 3600;

// ---- the tables

static void createAccounts(Database& database) {
    // A table that exists stays as it is, so a new column written here reaches only new files:
    // older ones need an ALTER TABLE, as in addWeeks. device keeps its rowid because playersOf
    // sorts by it.
    database.execute(R"(
        CREATE TABLE IF NOT EXISTS player(id TEXT PRIMARY KEY, name TEXT COLLATE NOCASE, region TEXT,
            facebook TEXT, level INT, points INT, map INT, avatar INT, border INT, state TEXT) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS playerByName ON player(name);
        CREATE INDEX IF NOT EXISTS playerByFacebook ON player(facebook);
        CREATE TABLE IF NOT EXISTS device(id TEXT, player TEXT, PRIMARY KEY(id, player));
        CREATE TABLE IF NOT EXISTS social(kind INT, id TEXT, player TEXT, PRIMARY KEY(kind, id)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS socialByPlayer ON social(player);
        CREATE TABLE IF NOT EXISTS token(digest TEXT PRIMARY KEY, player TEXT, device TEXT, time INT)
            WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS tokenByTime ON token(time);
        CREATE TABLE IF NOT EXISTS answer(player TEXT, request TEXT, answer TEXT, time INT,
            PRIMARY KEY(player, request)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS answerByTime ON answer(time);
        CREATE INDEX IF NOT EXISTS answerByPlayer ON answer(player, time);
        CREATE TABLE IF NOT EXISTS ban(id TEXT PRIMARY KEY, status INT, reason INT) WITHOUT ROWID;
    )");
}

static void createCommunity(Database& database) {
    // The expression in runByScore must read the same in runs, or SQLite cannot use the index
    // there. Round 5 in 300 gives 4999700 and beats round 5 in 400 with 4999600; while times stay
    // below a million, a higher round beats both.
    database.execute(R"(
        CREATE TABLE IF NOT EXISTS friend(player TEXT, other TEXT, state INT, PRIMARY KEY(player, other))
            WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS run(mission INT, player TEXT, round INT, time INT,
            PRIMARY KEY(mission, player)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS runByScore ON run(mission, round * 1000000 - time DESC);
        CREATE TABLE IF NOT EXISTS win(name TEXT, gold INT, prize INT, time INT);
        CREATE INDEX IF NOT EXISTS winByPrize ON win(prize);
        CREATE TABLE IF NOT EXISTS chat(channel TEXT, message TEXT);
        CREATE INDEX IF NOT EXISTS chatByChannel ON chat(channel);
        CREATE TABLE IF NOT EXISTS week(begun INT, zero INT DEFAULT 0);
        CREATE TABLE IF NOT EXISTS letter(player TEXT, id TEXT, letter TEXT, PRIMARY KEY(player, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS note(player TEXT, kind TEXT, text TEXT, time INT);
        CREATE INDEX IF NOT EXISTS noteByKind ON note(kind);
    )");
}

static bool lacks(Database& database, std::string_view table, std::string_view column) {
    return !database.query("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", table, column).next();
}

// Accounts of an older server have ranked by all their points so far, and their week ends now.
static void addWeeks(Database& database) {
    if (lacks(database, "player", "week"))
        database.execute("ALTER TABLE player ADD COLUMN week INT DEFAULT 0; UPDATE player SET week = points");
    if (lacks(database, "week", "zero")) database.execute("ALTER TABLE week ADD COLUMN zero INT DEFAULT 0");
}

// Accounts of an older server get their checksum when they are next saved. Who changes one by hand, in SQL,
// takes it away.
static void addChecksums(Database& database) {
    if (lacks(database, "player", "checksum")) database.execute("ALTER TABLE player ADD COLUMN checksum INT");
    // What the account was before its last change, for the day when that is damaged.
    if (lacks(database, "player", "earlier"))
        database.execute("ALTER TABLE player ADD COLUMN earlier TEXT;"
                         "ALTER TABLE player ADD COLUMN earlierChecksum INT");
    // save writes a checksum with each state, so the trigger is not meant for it. Its own update
    // leaves state alone and does not set it off again. Without a checksum, load takes the text
    // unchecked.
    database.execute("CREATE TRIGGER IF NOT EXISTS changedByHand AFTER UPDATE OF state ON player"
                     " WHEN new.state <> old.state AND new.checksum IS old.checksum"
                     " BEGIN UPDATE player SET checksum = NULL WHERE id = new.id; END");
}

// Accounts are large. So each index holds all that its lists of players need, unlike those of an older
// server.
static void createPlayerLists(Database& database) {
    // card, weekPoints and runs name playerCard by INDEXED BY, and fail without it. An index that
    // exists under its name is not made anew: whoever changes its columns must drop the old one or
    // choose another name.
    database.execute(R"(
        DROP INDEX IF EXISTS playerByPoints;
        DROP INDEX IF EXISTS playerByWeek;
        CREATE INDEX IF NOT EXISTS playerCard ON player(id, name, region, level, points, week, avatar, border);
        CREATE INDEX IF NOT EXISTS playersByStrength ON player(points, id, name);
        CREATE INDEX IF NOT EXISTS worldBoard ON player(week DESC, id, map, name);
        CREATE INDEX IF NOT EXISTS regionBoard ON player(region, week DESC, id, map, name);
    )");
}

// What was saved of a damaged file may lack the list of devices, and players would begin anew beside their
// accounts. Their tokens still tell which device had which. The number says that this was done.
static void restoreDevices(Database& database) {
    // Sorted by time, the rows get their rowids in the order of the tokens, and playersOf lists
    // the accounts in that order. Pairs that are already there keep their place.
    database.execute("INSERT OR IGNORE INTO device SELECT device, player FROM token"
                     " WHERE (SELECT application_id FROM pragma_application_id) = 0 ORDER BY time;"
                     "PRAGMA application_id = 1");
}

static void beginFirstWeek(Database& database) {
    constexpr int64_t Week = 7 * 24 * 3600;
    // With accounts but no week, the week began seven days ago and is over now; without accounts
    // it begins now. The zero is the highest week rounded down to a multiple of AboveAll: 0 if the
    // best has 700, AboveAll if he has AboveAll + 700.
    database.run(
        "INSERT INTO week SELECT ?1 - ?2 * EXISTS(SELECT 1 FROM player),"
        " coalesce((SELECT max(week) FROM player), 0) / ?3 * ?3 WHERE NOT EXISTS(SELECT 1 FROM week)",
        seconds(DateTime::utcNow()), Week, AboveAll);
}

void Store::createTables() {
    // The order matters: the lists index the column that addWeeks adds, and beginFirstWeek reads
    // it. One transaction holds all steps, so that no half-changed file is committed.
    Database::Transaction transaction(database);
    createAccounts(database);
    createCommunity(database);
    addWeeks(database);
    addChecksums(database);
    createPlayerLists(database);
    restoreDevices(database);
    beginFirstWeek(database);
    transaction.commit();
    // Reads what these lists need, so that the first players do not wait for the disk.
    playersNamed(" ", 1);
    ranking(std::numeric_limits<int>::max(), "", 1);
}

// ---- players

// SQLite notices when the file's pages are damaged, but not when a letter within one is.
static int64_t checksumOf(std::string_view state) {
    // A CRC-32 lies between 0 and 4294967295, so load can use -1 for a checksum that is missing.
    return crc32_z(0, reinterpret_cast<const uint8_t*>(state.data()), state.size());
}

Ref<Player> Store::load(const Text& id) {
    auto row = database.query("SELECT state, coalesce(checksum, -1), coalesce(earlier, ''),"
                              " coalesce(earlierChecksum, -1) FROM player WHERE id = ?",
                              id.view());
    if (!row.next()) return nullptr;
    // Column 0 is the account and 2 what it was before, each followed by its checksum. A text
    // without a checksum is taken as it is. If the first is empty or does not match, the second is
    // tried; if both fail, load throws, because null means that there is no such account.
    for (int record : {0, 2}) {
        std::string state = row.text(record);
        int64_t checksum = row.number(record + 1);
        if (state.empty() || (checksum >= 0 && checksum != checksumOf(state))) continue;
        if (record)
            std::fprintf(stderr, "The account %s is damaged: it is again as before its last change\n",
                         id.str().c_str());
        return codec::fromJson<Player>(state);
    }
    throw DamagedAccount("The account " + id.str() + " is damaged: nobody may play it");
}

Ref<Player> Store::loadWhole(const Text& id) {
    try {
        return load(id);
    } catch (const DamagedAccount&) {
        return nullptr;
    }
}

bool Store::save(const Ref<Player>& player) {
    auto& info = player->info();
    std::string state = codec::toJson(player);
    if (state.size() > LargestAccount) {
        // An account above the limit may still be saved if it has not grown, so that one that is
        // too large can shrink. The cast makes length count bytes, as size does, and not
        // characters. False means that nothing was saved.
        auto before = database.query("SELECT length(CAST(state AS BLOB)) FROM player WHERE id = ?",
                                     info.AccountID.view());
        if (!before.next() || int64_t(state.size()) > before.number(0)) return false;
    }
    if (!isUtf8(state)) throw std::runtime_error("an account holds a text that could not be read back");
    // On the right of SET a bare name is the old value, so earlier gets the state that is being
    // replaced. The week grows by the points won since the last save, from the zero at least: with
    // a week from before the zero, 500 points then and 530 now, it becomes zero + 30. Lost points
    // lower it, but not below the zero. An unchanged state that has its checksum is not written,
    // or earlier would become a mere copy of it.
    database.run("INSERT INTO player(id, name, region, facebook, level, points, map, avatar, border, state,"
                 " checksum, week) VALUES(?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?12 + ?6)"
                 " ON CONFLICT DO UPDATE SET earlier = state, earlierChecksum = checksum,"
                 " name = excluded.name, region = excluded.region, facebook = excluded.facebook,"
                 " level = excluded.level, week = max(?12, max(?12, week) + excluded.points - points),"
                 " points = excluded.points, map = excluded.map, avatar = excluded.avatar,"
                 " border = excluded.border, state = excluded.state, checksum = excluded.checksum"
                 " WHERE state <> excluded.state OR checksum IS NULL",
                 info.AccountID.view(), info.NickName.view(), info.Region.view(), info.FacebookID.view(),
                 info.Level, info.Rank->RankPoint, info.DunecrestScore, info.AvatartId, info.BorderId, state,
                 checksumOf(state), weekZero());
    return true;
}

bool Store::isNameTaken(const Text& name, const Text& except) {
    // The column ignores the case of ASCII letters, so Redfox is taken where redfox exists. The
    // player in except can still change the case of his own name.
    return database.query("SELECT 1 FROM player WHERE name = ? AND id <> ?", name.view(), except.view())
        .next();
}

std::vector<Text> Store::playersNamed(const Text& part, int most) {
    std::vector<Text> found;
    std::string pattern = "%";
    for (char letter : part.view()) {
        // % and _ are wildcards of LIKE, and ! escapes them: a_b is searched as %a!_b%. An empty
        // part finds everybody, up to the limit.
        if (letter == '%' || letter == '_' || letter == '!') pattern += '!';
        pattern += letter;
    }
    auto rows = database.query("SELECT id FROM player WHERE name LIKE ? ESCAPE '!'"
                               " ORDER BY points DESC, id DESC LIMIT ?",
                               pattern + "%", most);
    while (rows.next()) found.push_back(rows.text(0));
    return found;
}

std::vector<Text> Store::playersOnFacebook(const List<Text>& ids) {
    std::vector<Text> found;
    if (ids)
        for (auto& id : ids) {
            auto row =
                database.query("SELECT id FROM player WHERE facebook = ? AND facebook <> ''", id.view());
            if (row.next()) found.push_back(row.text(0));
        }
    return found;
}

Ref<PlayerInfoLeaderboard> Store::card(const Text& id) {
    // All of this is in the index playerCard, so the large state is not read, and an account whose
    // state is damaged still has its card.
    auto row = database.query("SELECT name, region, level, points, avatar, border FROM player"
                              " INDEXED BY playerCard WHERE id = ?",
                              id.view());
    if (!row.next()) return nullptr;
    auto card = make<PlayerInfoLeaderboard>();
    card->AccountId = id;
    card->DisplayName = row.text(0);
    card->CountryName = row.text(1);
    card->Level = int(row.number(2));
    card->RankPoint = int(row.number(3));
    card->AvatarId = int(row.number(4));
    card->BorderId = int(row.number(5));
    return card;
}

// ---- who may enter which account. One that was lost with a damaged page leads nowhere.

std::vector<Text> Store::playersOf(const Text& device) {
    std::vector<Text> players;
    // The rowid keeps the order in which accounts came to the device. Beyond MostAccounts the
    // latest are left out.
    auto rows = database.query("SELECT player FROM device WHERE id = ?"
                               " AND +player IN (SELECT id FROM player)"  // else it goes through all players
                               " ORDER BY rowid LIMIT ?",
                               device.view(), MostAccounts);
    while (rows.next()) players.push_back(rows.text(0));
    return players;
}

void Store::addDevice(const Text& device, const Text& player) {
    database.run("INSERT OR IGNORE INTO device VALUES(?, ?)", device.view(), player.view());
}

Text Store::playerOf(ConnectSocialType kind, const Text& socialId) {
    auto row = database.query("SELECT player FROM social WHERE kind = ? AND id = ?"
                              " AND player IN (SELECT id FROM player)",
                              int(kind), socialId.view());
    return row.next() ? Text(row.text(0)) : nullptr;
}

void Store::link(ConnectSocialType kind, const Text& socialId, const Text& player) {
    // An account has one id of each kind, and the table's key gives an id only one account. If A
    // moves from id 1 to id 2, its row for 1 goes here, and if B had 2, the REPLACE below takes it
    // from B.
    database.run("DELETE FROM social WHERE kind = ? AND player = ?", int(kind),
                 player.view());  // the one before
    database.run("REPLACE INTO social VALUES(?, ?, ?)", int(kind), socialId.view(), player.view());
}

static std::string hexadecimal(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t b : bytes) {
        text += "0123456789abcdef"[b >> 4];
        text += "0123456789abcdef"[b & 15];
    }
    return text;
}
// Only digests of tokens are stored: whoever reads the file cannot enter with them.
static std::string digest(std::string_view token) {
    uint8_t bytes[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const uint8_t*>(token.data()), token.size(), bytes);
    return hexadecimal(bytes);
}

static std::string randomText(int length) {
    // Each byte gives two letters, so length must be even: 24 letters hold 96 random bits, 48 hold
    // 192.
    std::vector<uint8_t> bytes(size_t(length) / 2);
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("no random numbers");
    return hexadecimal(bytes);
}

Text Store::newId() { return randomText(24); }

Text Store::newToken(const Entry& entry, DateTime now) {
    // The limit sits in a subquery because SQLite knows LIMIT in a DELETE only when built for it.
    // With up to 20 gone for each new token, a backlog shrinks.
    database.run("DELETE FROM token WHERE digest IN (SELECT digest FROM token WHERE time < ? LIMIT ?)",
                 seconds(now) - Month, AFew);
    std::string token = randomText(48);
    database.run("INSERT INTO token VALUES(?, ?, ?, ?)", digest(token), entry.player.view(),
                 entry.device.view(), seconds(now));
    return token;
}

Text Store::tokenIn(const std::string& authorization) {
    // Cuts behind the last blank, however many there are. Without a blank, npos + 1 wraps to 0,
    // and the text fails the test below.
    size_t start = authorization.rfind(' ') + 1;  // the game sends two blanks behind Bearer
    return authorization.starts_with("Bearer ") ? authorization.substr(start) : "";
}

std::optional<Store::Entry> Store::entryOf(const Text& token) {
    auto row = database.query("SELECT player, device FROM token WHERE digest = ?"
                              " AND player IN (SELECT id FROM player)",
                              digest(token.view()));
    if (!row.next()) return {};
    return Entry{row.text(0), row.text(1)};
}

std::pair<int, int> Store::banOf(const std::vector<Text>& ids) {
    // The first id with a ban decides, so their order matters when several have one. No ban gives
    // 0 and 0.
    for (auto& id : ids) {
        if (id.isEmpty()) continue;
        auto row = database.query("SELECT status, reason FROM ban WHERE id = ?", id.view());
        if (row.next()) return {int(row.number(0)), int(row.number(1))};
    }
    return {};
}

// ---- answers

std::optional<std::string> Store::answered(const Text& player, const Text& request) {
    auto row = database.query("SELECT answer FROM answer WHERE player = ? AND request = ?", player.view(),
                              request.view());
    if (!row.next()) return {};
    return row.text(0);
}

void Store::keepAnswer(const Text& player, const Text& request, const std::string& answer, DateTime now) {
    database.run("REPLACE INTO answer VALUES(?, ?, ?, ?)", player.view(), request.view(), answer,
                 seconds(now));
    // Passes over the player's newest AnswersKept and deletes up to 20 behind them, so a larger
    // surplus goes in several steps.
    database.run("DELETE FROM answer WHERE player = ?1 AND request IN (SELECT request FROM answer"
                 " WHERE player = ?1 ORDER BY time DESC LIMIT ?3 OFFSET ?2)",
                 player.view(), AnswersKept, AFew);
    // As long as a game may run, its player may give an unanswered order again.
    constexpr int64_t Week = 7 * 24 * 3600;
    // This takes old answers of whichever player, also of those who do not come back and so would
    // not trim their own.
    database.run("DELETE FROM answer WHERE (player, request) IN"
                 " (SELECT player, request FROM answer WHERE time < ? LIMIT ?)",
                 seconds(now) - Week, AFew);
}

// ---- friends

std::vector<std::pair<Text, FriendType>> Store::friendsOf(const Text& player) {
    // All rows are read before it returns, so a caller such as acceptFriendship may change
    // friendships while it goes through them.
    std::vector<std::pair<Text, FriendType>> friends;
    auto rows = database.query("SELECT other, state FROM friend WHERE player = ?", player.view());
    while (rows.next()) friends.push_back({rows.text(0), FriendType(rows.number(1))});
    return friends;
}

void Store::befriend(const Text& player, FriendType seen, const Text& other, FriendType seenByOther) {
    // A friendship is two rows, one as each side sees it. For a request, the one asked has Request
    // and the one who asks has Pending. What was between them before is replaced.
    database.run("REPLACE INTO friend VALUES(?, ?, ?)", player.view(), other.view(), int(seen));
    database.run("REPLACE INTO friend VALUES(?, ?, ?)", other.view(), player.view(), int(seenByOther));
}

void Store::unfriend(const Text& player, const Text& other) {
    database.run("DELETE FROM friend WHERE (player = ?1 AND other = ?2) OR (player = ?2 AND other = ?1)",
                 player.view(), other.view());
}

FriendType Store::friendship(const Text& player, const Text& other) {
    auto row = database.query("SELECT state FROM friend WHERE player = ? AND other = ?", player.view(),
                              other.view());
    return row.next() ? FriendType(row.number(0)) : FriendType::None;
}

std::vector<Text> Store::strangersNear(const Text& player, int points, int most) {
    std::vector<Text> found;
    // Takes up to most players from below and as many from above, and sorts only these by
    // distance. With 100 points and most 2, strangers at 90, 95, 104 and 130 give 104 and then 95.
    // The id in the comparison puts those with equal points on one side or the other and keeps the
    // player himself out, provided that points is what his row holds. Whoever he has a row with in
    // friend, even an open request, is no stranger.
    auto rows = database.query(
        "WITH stranger AS NOT MATERIALIZED (SELECT id, points FROM player WHERE name <> ''"
        " AND id NOT IN (SELECT other FROM friend WHERE player = ?1))"
        " SELECT id FROM"
        " (SELECT * FROM (SELECT * FROM stranger WHERE (points, id) < (?2, ?1) ORDER BY points DESC, id DESC"
        " LIMIT ?3) UNION ALL"
        " SELECT * FROM (SELECT * FROM stranger WHERE (points, id) > (?2, ?1) ORDER BY points, id LIMIT ?3))"
        " ORDER BY abs(points - ?2), id LIMIT ?3",
        player.view(), points, most);
    while (rows.next()) found.push_back(rows.text(0));
    return found;
}

// ---- leaderboards

std::vector<Text> Store::ranking(int map, const Text& region, int most) {
    std::vector<Text> players;
    // Whoever has not been saved with new points since the week began is still below the zero, and
    // comes behind all who are above it. placeOf must filter and sort in the same way, or its
    // places would not fit this list.
    auto rows = database.query(
        region.isEmpty()
            ? "SELECT id FROM player WHERE map >= ?1 AND name <> '' ORDER BY week DESC, id LIMIT ?3"
            : "SELECT id FROM player WHERE map >= ?1 AND name <> '' AND region = ?2 ORDER BY week DESC, id "
              "LIMIT ?3",
        map, region.view(), most);
    while (rows.next()) players.push_back(rows.text(0));
    return players;
}

// Of those on a board, how many are before a player: with more points, or with as many and a smaller id.
static std::string placeOn(const char* board) {
    // With a and b at 50 and c at 70, b has one above him and one equal with a smaller id, so his
    // place is 2, counted from 0. Two counts instead of one OR let each use a stretch of the
    // index.
    return std::string("WITH board AS NOT MATERIALIZED (SELECT id, week FROM player WHERE ") + board +
           ") SELECT (SELECT count(*) FROM board WHERE week > me.week)"
           " + (SELECT count(*) FROM board WHERE week = me.week AND id < ?1) FROM board me WHERE id = ?1";
}

int Store::placeOf(const Text& player, int map, const Text& region) {
    static const std::string inWorld = placeOn("map >= ?2 AND name <> ''"),
                             inRegion = placeOn("map >= ?2 AND name <> '' AND region = ?3");
    auto row =
        database.query((region.isEmpty() ? inWorld : inRegion).c_str(), player.view(), map, region.view());
    // -1 is for a player who is not on this board: unknown, without a name, not as far as map, or
    // of another region.
    return row.next() ? int(row.number(0)) : -1;
}

int Store::weekPoints(const Text& player) {
    // A week that is over lies below the zero, and max makes 0 of it.
    auto row = database.query("SELECT max(0, week - ?) FROM player INDEXED BY playerCard WHERE id = ?",
                              weekZero(), player.view());
    return row.next() ? int(row.number(0)) : 0;
}

std::vector<Text> Store::regionsOfTheWeek() {
    std::vector<Text> regions;
    auto rows =
        database.query("SELECT DISTINCT region FROM player WHERE week > ? AND region <> ''", weekZero());
    while (rows.next()) regions.push_back(rows.text(0));
    return regions;
}

int64_t Store::weekZero() {
    auto row = database.query("SELECT zero FROM week");
    return row.next() ? row.number(0) : 0;
}

DateTime Store::weekBegun() {
    auto row = database.query("SELECT begun FROM week");
    return DateTime::fromUnixSeconds(row.next() ? double(row.number(0)) : 0);
}

// Moves only the beginning; the points go on, unlike in beginWeek.
void Store::setWeekBegun(DateTime time) { database.run("UPDATE week SET begun = ?", seconds(time)); }

void Store::beginWeek(DateTime now) {
    // No player's row is touched. If the zero goes from 0 to 4294967296, somebody with 700 is far
    // below it, so weekPoints gives 0 and his next save counts from the new zero.
    database.run("UPDATE week SET begun = ?, zero = zero + ?", seconds(now), AboveAll);
}

List<Ref<MDunecrestLeaderboard>> Store::runs(int first, int last, int most) {
    // Each player appears once, with his best run: beside max() in a grouped query, SQLite takes
    // the bare columns round and time from the row with the maximum. Runs of accounts that are
    // gone are left out before the limit, so they take nobody's place.
    auto board = List<Ref<MDunecrestLeaderboard>>::empty();
    // The best of each mission are enough.
    auto rows = database.query(
        "WITH RECURSIVE number(n) AS (SELECT ?1 UNION ALL SELECT n + 1 FROM number WHERE n < ?2)"
        " SELECT name, region, max(round * 1000000 - time), round, time FROM number JOIN run ON mission = n"
        " AND player IN (SELECT player FROM run WHERE mission = n AND player IN (SELECT id FROM player)"
        " ORDER BY round * 1000000 - time DESC, player LIMIT ?3)"
        " JOIN player INDEXED BY playerCard ON player = id GROUP BY id ORDER BY 3 DESC LIMIT ?3",
        first, last, most);
    while (rows.next()) {
        auto row = make<MDunecrestLeaderboard>();
        row->Name = rows.text(0);
        row->Region = rows.text(1);
        row->Round = int(rows.number(3));
        row->Time = int(rows.number(4));
        board.add(row);
    }
    return board;
}

void Store::addRun(const Text& player, int mission, int round, int time) {
    // A run replaces the old one only if it is better: a higher round, or the same in less time,
    // for which the two times change sides. After 10 in 500, both 10 in 450 and 11 in 900 count,
    // but 10 in 600 does not.
    database.run("INSERT INTO run VALUES(?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET round = ?3, time = ?4"
                 " WHERE (?3, time) > (round, ?4)",
                 mission, player.view(), round, time);
}

// ---- letters

void Store::post(const Text& player, const Ref<MailReward>& letter) {
    database.run("REPLACE INTO letter VALUES(?, ?, ?)", player.view(), letter->MailObjectID.view(),
                 codec::toJson(letter));
}

// Null when it is damaged. Else it would shut its player out.
static Ref<MailReward> letterIn(const std::string& text, const Text& player) {
    try {
        return codec::fromJson<MailReward>(text);
    } catch (const codec::Failure& damage) {
        std::fprintf(stderr, "A letter to %s is damaged, and lost: %s\n", player.str().c_str(),
                     damage.what());
        return nullptr;
    }
}

void Store::deliver(Player& player) {
    // The letters go from the table into player, who is not saved here: the caller has to save
    // him, or they are lost.
    auto& id = player.info().AccountID;
    // Letters wait while an account is more than half full: after them it might take nothing else.
    auto rows =
        database.query("SELECT letter FROM letter WHERE player = ? AND"
                       " (SELECT length(CAST(state AS BLOB)) FROM player WHERE id = letter.player) < ?",
                       id.view(), int64_t(LargestAccount / 2));
    bool hasCome = false;
    // hasCome also turns true for letters that are damaged or already there, so that these leave
    // the table too.
    for (; rows.next(); hasCome = true) {
        auto letter = letterIn(rows.text(0), id);
        // It is there when the clock was put back meanwhile.
        if (letter && !find(player.Rewards, &MailReward::MailObjectID, letter->MailObjectID))
            player.Rewards.add(letter);
    }
    if (hasCome) database.run("DELETE FROM letter WHERE player = ?", id.view());
}

// ---- slot machine

constexpr int LatestWins = 100;  // among which the best are shown

void Store::addWin(const Text& name, int gold, int prize, DateTime now) {
    database.run("INSERT INTO win VALUES(?, ?, ?, ?)", name.view(), gold, prize, seconds(now));
    // Each prize keeps its own latest 100 wins, so that frequent ones do not push out a rare
    // jackpot.
    database.run("DELETE FROM win WHERE rowid IN"
                 " (SELECT rowid FROM win WHERE prize = ? ORDER BY rowid DESC LIMIT ? OFFSET ?)",
                 prize, AFew, LatestWins);
}

// A prize goes by its place in the table, a jackpot by its amount.
static Ref<MLeaderboardAttribute> winIn(Database::Rows& row, int jackpot) {
    int gold = int(row.number(1)), prize = int(row.number(2));
    auto win = make<MLeaderboardAttribute>();
    win->Name = row.text(0);
    win->Id = prize == jackpot ? gold : prize;
    win->DateTime = DateTime::fromUnixSeconds(double(row.number(3)));
    return win;
}

List<Ref<MLeaderboardAttribute>> Store::wins(int jackpot) {
    // Place 0 is the latest jackpot, 1 to 4 are the best of the latest other wins, and 5 is the
    // latest win of all, which may also stand in another place.
    auto board = List<Ref<MLeaderboardAttribute>>::of(6);
    if (auto row = database.query("SELECT * FROM win WHERE prize = ? ORDER BY rowid DESC LIMIT 1", jackpot);
        row.next())
        board[0] = winIn(row, jackpot);
    // A higher number counts as the better prize, and jackpot must be above the others. LIMIT 4
    // also keeps the loop from reaching place 5.
    auto rows = database.query("SELECT * FROM (SELECT * FROM win WHERE prize < ? ORDER BY rowid DESC LIMIT ?)"
                               " ORDER BY prize DESC LIMIT 4",
                               jackpot, LatestWins);
    for (int place = 1; rows.next(); ++place) board[place] = winIn(rows, jackpot);
    if (auto row = database.query("SELECT * FROM win ORDER BY rowid DESC LIMIT 1"); row.next())
        board[5] = winIn(row, jackpot);
    return board;
}

// ---- chat and notes

void Store::addChat(const Text& channel, const std::string& message, int kept) {
    database.run("INSERT INTO chat VALUES(?, ?)", channel.view(), message);
    // SQLite has no OFFSET without LIMIT, and -1 stands for no limit: everything behind the newest
    // kept messages of this channel goes at once.
    database.run("DELETE FROM chat WHERE rowid IN (SELECT rowid FROM chat WHERE channel = ? ORDER BY rowid "
                 "DESC LIMIT -1 OFFSET ?)",
                 channel.view(), kept);
}

std::vector<std::string> Store::chat(const Text& channel) {
    std::vector<std::string> messages;
    auto rows = database.query("SELECT message FROM chat WHERE channel = ? ORDER BY rowid", channel.view());
    while (rows.next()) messages.push_back(rows.text(0));
    return messages;
}

static void forgetOldSessions(Database& database, DateTime now) {
    // No index holds the time of a note. So this looks at the 20 oldest sessions and deletes those
    // among them that are older than 30 days, instead of searching the whole table.
    database.run("DELETE FROM note WHERE time < ? AND rowid IN"
                 " (SELECT rowid FROM note WHERE kind = 'session' ORDER BY rowid LIMIT ?)",
                 seconds(now) - Month, AFew);
}

void Store::note(const Text& player, const char* kind, const std::string& text, DateTime now) {
    database.run("INSERT INTO note VALUES(?, ?, ?, ?)", player.view(), std::string_view(kind), text,
                 seconds(now));
    // Counted by kind, so that a kind noted often does not push out the others.
    database.run("DELETE FROM note WHERE rowid IN (SELECT rowid FROM note WHERE kind = ? ORDER BY rowid DESC "
                 "LIMIT -1 OFFSET ?)",
                 std::string_view(kind), NotesKept);
    forgetOldSessions(database, now);
}

}
