#pragma once
#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// An SQLite file. What a transaction has committed survives the end of the process at any moment; what it has
// not never happened. One thread at a time uses it. A file that is lost, damaged or cannot be written does
// not open: the failure says what to do.
class Database {
public:
    explicit Database(const std::string& file);
    ~Database();
    Database(const Database&) = delete;

    // The rows of one statement, from the first on:
    //     for (auto row = database.query("SELECT id FROM account WHERE name = ?", name); row.next();)
    class Rows {
    public:
        explicit Rows(sqlite3_stmt* statement) : statement_(statement) {}
        ~Rows();
        Rows(const Rows&) = delete;
        bool next();
        std::string text(int column) const;
        int64_t number(int column) const;

    private:
        sqlite3_stmt* statement_;
    };
    // Each text of SQL is prepared once and then reused, so it stands in the code and holds no values.
    template <class... P> Rows query(const char* sql, const P&... parameters) {
        sqlite3_stmt* s = prepare(sql);
        int index = 0;
        (bind(s, ++index, parameters), ...);
        return Rows(s);
    }
    template <class... P> void run(const char* sql, const P&... parameters) {
        query(sql, parameters...).next();
    }
    int64_t changes() const;  // rows changed so far
    // Several statements without parameters.
    void execute(const char* sql);

    class Transaction {
    public:
        explicit Transaction(Database& database);
        ~Transaction();  // undoes what was not committed
        void commit();

    private:
        Database& database_;
        bool open_ = true;
    };

private:
    void prepareFile();
    void startEmptyingJournal();
    void close();
    sqlite3_stmt* prepare(const char* sql);
    static void bind(sqlite3_stmt* statement, int index, std::string_view value);
    static void bind(sqlite3_stmt* statement, int index, int64_t value);
    static void bind(sqlite3_stmt* statement, int index, int value) {
        bind(statement, index, int64_t(value));
    }

    sqlite3* handle_ = nullptr;
    std::unordered_map<const char*, sqlite3_stmt*> statements_;
    std::atomic_flag isBeingEmptied_;
    std::atomic<int> emptied_ = 0;  // pages of the journal that are in the file, too
    std::jthread emptier_;
};

}
