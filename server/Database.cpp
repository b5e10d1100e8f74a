#include "server/Database.h"
#include <algorithm>
#include <cctype>
#include <cstring>
#include <filesystem>
#include <sqlite3.h>
#include <stdexcept>

namespace server {

[[noreturn]] static void fail(sqlite3* database) {
    throw std::runtime_error(std::string(sqlite3_db_filename(database, "main")) + ": " +
                             sqlite3_errmsg(database));
}

static void replaceAll(std::string& text, std::string_view old, std::string_view by) {
    for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += by.size())
        text.replace(at, old.size(), by);
}

// For the shell: folders may have blanks in their names.
static std::string quoted(std::string text) {
    if (std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || strchr("/._-", c); }))
        return text;
    replaceAll(text, "'", R"('\'')");
    return '\'' + text + '\'';
}

// What the operator is told to do about the accounts in FOLDER/FILE. Each command has a line of its own.
static constexpr std::string_view TakeCopy = R"(
Go to its folder:
  cd FOLDER
Take a copy, with its name for COPY:
  cp COPY FILE.new)";

// Debian's sqlite3 has no `.recover`. A `.dump` that meets damage ends with ROLLBACK, and leaves out accounts
// that can be read, so these are then fetched one by one: by a search, which finds those between two damaged
// pages, and what is still missing by going through all, which finds those left in a file that was cut off.
// Such a file opens only with a writable schema. Their ids come from several indexes, since each can be read
// only up to its first damaged page.
static constexpr std::string_view OrWhatCanBeRead =
    "\nOr take what can be read:"
    "\n  (umask 077; rm -f FILE.new; HEAD"
    "sqlite3 FILE .dump | sed 's/^ROLLBACK.*/COMMIT;/' | sqlite3 FILE.new; "
    "for way in 'WHERE id=&' 'NOT INDEXED WHERE +id=&'; do (echo 'BEGIN;'; "
    "(printf 'SELECT quote(id) FROM player INDEXED BY player%s;\\n' ByName ByFacebook Card sByStrength | "
    "sqlite3 FILE -cmd 'PRAGMA writable_schema=ON' | sort -u; "
    "sqlite3 FILE.new 'SELECT quote(id) FROM player') | "
    "sort | uniq -u | sed \"s/.*/SELECT * FROM player $way;/\" | "
    "sqlite3 FILE -cmd 'PRAGMA writable_schema=ON' -cmd '.mode insert player'; "
    "echo 'COMMIT;') | sqlite3 FILE.new; done) 2>/dev/null";

// Without its first 100 bytes nothing of a file can be read. This is what SQLite needs of them.
static constexpr std::string_view WriteHead =
    "(printf 'SQLite format 3\\0\\20\\0\\2\\2\\0@  '; head -c 23 /dev/zero; printf '\\4'; head -c 52 "
    "/dev/zero) | dd of=FILE conv=notrunc; ";

// The old file goes with its journal, which may hold most accounts, and would be played into the new one.
static constexpr std::string_view PutInPlace =
    "\nThen put that in place. You see how many players it has; if you see no number, nothing has changed:"
    "\n  sqlite3 FILE.new \"SELECT count(*) FROM player WHERE id NOT LIKE 'rival-%'\" | grep -v ^0 && "
    "{ mv FILE FILE-wal FILE-shm $(mktemp -d old.XXX) 2>/dev/null; mv -n FILE.new FILE; }"
    "\nOr begin anew, without any account:"
    "\n  mv FILE FILE-wal FILE-shm $(mktemp -d old.XXX) 2>/dev/null"
    "\nEither way the old file is then in a folder old.*";

static std::string advice(const std::filesystem::path& file, std::string_view otherSource = "") {
    std::string text = std::string(TakeCopy).append(otherSource).append(PutInPlace);
    replaceAll(text, "FILE", quoted(file.filename()));
    replaceAll(text, "FOLDER", quoted(file.parent_path()));
    return text;
}

// SQLite would begin anew in place of a lost file, and throw away the journal that still has its accounts.
static void requireNothingLost(const std::filesystem::path& file) {
    std::error_code none;
    std::filesystem::path path = std::filesystem::absolute(file);
    std::string name = path, journal = name + "-wal";
    bool isHere = std::filesystem::exists(file, none);
    auto isEmpty = [&] {
        return std::filesystem::is_regular_file(file) && !std::filesystem::file_size(file);
    };
    for (int tries = 0; tries < 10 && isEmpty(); ++tries)
        sqlite3_sleep(50);  // another server may be making it
    if (isEmpty()) throw std::runtime_error(name + " is empty" + advice(path));
    if (!isHere && std::filesystem::exists(journal, none))
        throw std::runtime_error(name + " is missing, but its journal " + journal +
                                 " is there: put the file itself back if you can" + advice(path));
}

// Accounts hold the ids that open them.
static void closeToOthers(const std::filesystem::path& file) {
    using std::filesystem::perms;
    std::error_code none;                    // the file of somebody else, or none at all
    for (auto* part : {"", "-wal", "-shm"})  // new ones take after the first
        std::filesystem::permissions(file.string() + part, perms::group_all | perms::others_all,
                                     std::filesystem::perm_options::remove, none);
}

Database::Database(const std::string& file) {
    requireNothingLost(file);
    if (sqlite3_open(file.c_str(), &handle_) != SQLITE_OK) {
        std::string reason = sqlite3_errmsg(handle_);
        sqlite3_close(handle_);
        throw std::runtime_error(file + ": " + reason);
    }
    closeToOthers(file);
    try {
        prepareFile();
        startEmptyingJournal();
    } catch (...) {
        close();
        throw;
    }
}

// Of its own accord SQLite moves the journal's pages into the file with one commit of many. Whoever calls
// then waits for the disk, and everybody else for him. So another thread does it.
void Database::startEmptyingJournal() {
    constexpr int Full = 1000, FarTooFull = 50'000;  // pages of 4 KB
    sqlite3_wal_hook(
        handle_,
        [](void* self, sqlite3* handle, const char* name, int pages) {
            auto& isBeingEmptied = static_cast<Database*>(self)->isBeingEmptied_;
            const int left = pages - static_cast<Database*>(self)->emptied_;
            if (pages < Full || isBeingEmptied.test_and_set()) return SQLITE_OK;
            // During a backup nothing of it can be moved. What has gathered then is still the thread's work.
            // But on a slow disk as much comes while it works, and the journal must not grow without end.
            if (pages < FarTooFull || left > pages / 50)
                isBeingEmptied.notify_one();
            else {  // it begins anew only if nobody writes while the last of it is moved
                sqlite3_wal_checkpoint(handle, name);
                isBeingEmptied.clear();
            }
            return SQLITE_OK;
        },
        this);
    emptier_ = std::jthread([this](std::stop_token isOver) {
        auto note = [](void* self, int, char** row, char**) {  // whether busy, pages, those that are moved
            static_cast<Database*>(self)->emptied_ = std::atoi(row[2]);
            return 0;
        };
        sqlite3* own = nullptr;
        sqlite3_open(sqlite3_db_filename(handle_, "main"), &own);
        while (!isOver.stop_requested()) {
            isBeingEmptied_.wait(false);
            if (!isOver.stop_requested()) sqlite3_exec(own, "PRAGMA wal_checkpoint", note, this, nullptr);
            isBeingEmptied_.clear();
        }
        sqlite3_close(own);
    });
}

void Database::prepareFile() {
    // With the write-ahead log a killed process loses nothing that was committed; only a power cut might
    // take the last moments.
    sqlite3_busy_timeout(handle_, 5000);
    // Of two servers that switch to it at once, one is turned away without that wait.
    for (int tries = 0; tries < 100 && sqlite3_exec(handle_, "PRAGMA journal_mode = WAL", nullptr, nullptr,
                                                    nullptr) == SQLITE_BUSY;
         ++tries)
        sqlite3_sleep(50);
    // What is wrong is said now, not when somebody's account lies on the damaged page.
    std::string found = "ok";
    bool isDamaged = true;
    try {
        execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
                "PRAGMA cache_size = -262144");  // KB: what lists of 100,000 players need stays in memory
        if (auto row = query("PRAGMA quick_check(1)"); row.next()) found = row.text(0);
        execute("PRAGMA user_version = 1");  // writes, whatever stood there
    } catch (const std::runtime_error&) {
        int error = sqlite3_errcode(handle_);
        isDamaged = error == SQLITE_CORRUPT || error == SQLITE_NOTADB;
        found = sqlite3_errmsg(handle_);
    }
    if (found == "ok") return;
    std::filesystem::path file = sqlite3_db_filename(handle_, "main");
    if (!isDamaged)
        throw std::runtime_error(
            file.string() + ": " + found +
            "\nThe server must be able to write it and its folder, and the disk needs room");
    found.erase(0, found.find('\n') + 1);  // a heading
    constexpr int Page = 4096;             // a file of another size never was a database
    bool lacksHead =
        sqlite3_errcode(handle_) == SQLITE_NOTADB && std::filesystem::file_size(file) % Page == 0;
    std::string orRead(OrWhatCanBeRead);
    replaceAll(orRead, "HEAD", lacksHead ? WriteHead : "");
    throw std::runtime_error(file.string() + " is damaged: " + found + advice(file, orRead));
}

Database::~Database() { close(); }

void Database::close() {
    emptier_.request_stop();
    isBeingEmptied_.test_and_set();
    isBeingEmptied_.notify_one();
    if (emptier_.joinable()) emptier_.join();
    for (auto& [sql, statement] : statements_) sqlite3_finalize(statement);
    sqlite3_close(handle_);
}

void Database::execute(const char* sql) {
    if (sqlite3_exec(handle_, sql, nullptr, nullptr, nullptr) != SQLITE_OK) fail(handle_);
}

int64_t Database::changes() const { return sqlite3_total_changes64(handle_); }

sqlite3_stmt* Database::prepare(const char* sql) {
    sqlite3_stmt*& statement = statements_[sql];
    if (!statement && sqlite3_prepare_v3(handle_, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr))
        fail(handle_);
    return statement;
}

void Database::bind(sqlite3_stmt* statement, int index, std::string_view value) {
    sqlite3_bind_text(statement, index, value.data(), int(value.size()), SQLITE_TRANSIENT);
}
void Database::bind(sqlite3_stmt* statement, int index, int64_t value) {
    sqlite3_bind_int64(statement, index, value);
}

Database::Rows::~Rows() {
    sqlite3_reset(statement_);
    sqlite3_clear_bindings(statement_);
}

bool Database::Rows::next() {
    int result = sqlite3_step(statement_);
    if (result != SQLITE_ROW && result != SQLITE_DONE) fail(sqlite3_db_handle(statement_));
    return result == SQLITE_ROW;
}

std::string Database::Rows::text(int column) const {
    auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
    return bytes ? std::string(bytes, size_t(sqlite3_column_bytes(statement_, column))) : std::string();
}
int64_t Database::Rows::number(int column) const { return sqlite3_column_int64(statement_, column); }

Database::Transaction::Transaction(Database& database) : database_(database) {
    database_.run("BEGIN IMMEDIATE");
}
Database::Transaction::~Transaction() {
    if (open_) sqlite3_exec(database_.handle_, "ROLLBACK", nullptr, nullptr, nullptr);
}
void Database::Transaction::commit() {
    database_.run("COMMIT");
    open_ = false;
}

}
