#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// The engine's log: standard error, a file of errors, and whoever listens.
namespace engine {

enum class LogLevel { Info, Warning, Error };

class Log {
public:
    static void info(std::string_view text) { write(LogLevel::Info, text); }
    static void warning(std::string_view text) { write(LogLevel::Warning, text); }
    static void error(std::string_view text) { write(LogLevel::Error, text); }
    static void write(LogLevel level, std::string_view text);

    // Silent: information and warnings reach listeners only. Errors are never silenced.
    static void setSilent(bool silent);
    // Keeps the newest errors of this run there, each once with its count; those of the run before move to
    // PATH.old. The empty path ends it.
    static void setErrorFile(const std::string& path);

    // ---- not used by the game
    static bool isSilent();
};

// Hears every line while it lives, on the thread that logs it; also when the log is silent. It must not log.
class LogListener {
public:
    explicit LogListener(std::function<void(LogLevel, std::string_view)> hear);
    LogListener(const LogListener&) = delete;
    ~LogListener();

private:
    std::function<void(LogLevel, std::string_view)> hear_;
};

const char* logPrefix(LogLevel level);  // "error: "

// Collects what is logged while it lives, instead of printing it; also when the log is silent. For tests.
class LogCapture {
public:
    struct Line {
        LogLevel level;
        std::string text;
    };
    LogCapture();
    ~LogCapture();
    std::vector<Line> lines() const;
    int errors() const;
    bool has(std::string_view part) const;
};

// Runs a piece of game code; a failure is logged under `what` and ends only this piece.
bool guarded(std::string_view what, const std::function<void()>& code);
void logFailure(std::string_view what, const std::exception& failure);

}
