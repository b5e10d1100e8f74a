/*
 * Passes a logged line to the innermost capture if there is one, else to the listeners, the list
 * of errors and standard error. One mutex guards all three lists. Errors are counted by their
 * text, so a repeated one is not printed again but gets its count in the file.
 */
#include "engine/Log.h"
#include <algorithm>
#include <atomic>
#include <bit>
#include <cstdio>
#include <deque>
#include <mutex>

namespace engine {

namespace {

// A hook that fails in every frame must neither flood the terminal nor fill the disk.
class Errors {
public:
    // How often it has come now.
    uint64_t add(std::string_view text) {
        // Texts that agree in their first 1000 bytes count as one error.
        text = text.substr(0, longest);
        auto known = std::ranges::find(kept_, text, &Error::text);
        if (known == kept_.end()) {
            // The text that was added first goes, however often it came since. If it returns, it
            // counts from 1 and is printed again.
            if (kept_.size() == mostKept) kept_.pop_front();
            known = kept_.insert(kept_.end(), {std::string(text), 0});
        }
        // The file is written anew when a count reaches 1, 2, 4, 8 and so on, so after 7 times it
        // may still say 4.
        if (std::has_single_bit(++known->count)) save();
        return known->count;
    }

    void setFile(const std::string& path) {
        // Brings the counts in the old file up to date before the list is emptied.
        save();
        kept_.clear();
        path_ = path;
        begun_ = false;
    }

private:
    static constexpr size_t mostKept = 200, longest = 1000;
    struct Error {
        std::string text;
        uint64_t count;
    };

    void save() {
        if (path_.empty() || kept_.empty()) return;
        // The old file moves at the first write, so a run without errors leaves it in place.
        if (!std::exchange(begun_, true)) std::rename(path_.c_str(), (path_ + ".old").c_str());
        std::FILE* file = std::fopen(path_.c_str(), "w");
        if (!file) return;
        for (auto& [text, count] : kept_) {
            std::string times = count > 1 ? " (" + std::to_string(count) + " times)" : "";
            std::fprintf(file, "%s%s\n", text.c_str(), times.c_str());
        }
        std::fclose(file);
    }

    std::deque<Error> kept_;
    std::string path_;
    bool begun_ = false;
};

std::mutex lock;
std::atomic<bool> silent = false;
Errors errors;
std::vector<const std::function<void(LogLevel, std::string_view)>*> listeners;
std::vector<std::vector<LogCapture::Line>> captures;  // the innermost is last

}

const char* logPrefix(LogLevel level) {
    static constexpr const char* prefixes[] = {"", "warning: ", "error: "};
    return prefixes[int(level)];
}

void Log::write(LogLevel level, std::string_view text) {
    std::lock_guard guard(lock);
    if (!captures.empty()) {
        captures.back().push_back({level, std::string(text)});
        return;
    }
    // The lock is held here and is not recursive, so a listener must not log, nor make or destroy
    // a listener.
    for (auto* hear : listeners) (*hear)(level, text);
    if (level == LogLevel::Error ? errors.add(text) > 1 : silent.load()) return;
    std::fprintf(stderr, "%s%.*s\n", logPrefix(level), int(text.size()), text.data());
}

void Log::setSilent(bool on) { silent = on; }
bool Log::isSilent() { return silent; }

void Log::setErrorFile(const std::string& path) {
    std::lock_guard guard(lock);
    errors.setFile(path);
}

LogListener::LogListener(std::function<void(LogLevel, std::string_view)> hear) : hear_(std::move(hear)) {
    std::lock_guard guard(lock);
    listeners.push_back(&hear_);
}

LogListener::~LogListener() {
    std::lock_guard guard(lock);
    std::erase(listeners, &hear_);
}

LogCapture::LogCapture() {
    std::lock_guard guard(lock);
    captures.emplace_back();
}

LogCapture::~LogCapture() {
    std::lock_guard guard(lock);
    // This takes the last one, so captures must end in the reverse order of their making.
    captures.pop_back();
}

std::vector<LogCapture::Line> LogCapture::lines() const {
    // The copy is made under the lock, so errors() and has() can walk it while other threads log.
    std::lock_guard guard(lock);
    return captures.back();
}

int LogCapture::errors() const {
    int n = 0;
    for (auto& line : lines()) n += line.level == LogLevel::Error;
    return n;
}

bool LogCapture::has(std::string_view part) const {
    for (auto& line : lines())
        if (line.text.find(part) != std::string::npos) return true;
    return false;
}

void logFailure(std::string_view what, const std::exception& failure) {
    Log::error(std::string(what) + ": " + failure.what());
}

bool guarded(std::string_view what, const std::function<void()>& code) {
    // Exceptions that do not derive from std::exception pass on to the caller.
    try {
        code();
        return true;
    } catch (const std::exception& e) {
        logFailure(what, e);
        return false;
    }
}

}
