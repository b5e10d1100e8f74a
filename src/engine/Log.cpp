#include "engine/Log.h"
#include <atomic>
#include <cstdio>
#include <mutex>

namespace engine {

namespace {
std::mutex lock;
std::atomic<bool> silent = false;
std::FILE* file = nullptr;
std::vector<std::vector<LogCapture::Line>> captures;  // the innermost is last
}

void Log::write(LogLevel level, std::string_view text) {
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    std::lock_guard guard(lock);
    if (!captures.empty()) {
        captures.back().push_back({level, std::string(text)});
        return;
    }
    if (silent) return;
    for (std::FILE* out : {stderr, file})
        if (out) {
            std::fprintf(out, "%s%.*s\n", names[int(level)], int(text.size()), text.data());
            std::fflush(out);
        }
}

void Log::setSilent(bool on) { silent = on; }
bool Log::isSilent() { return silent; }

void Log::setFile(const std::string& path) {
    std::lock_guard guard(lock);
    if (file) std::fclose(file);
    file = path.empty() ? nullptr : std::fopen(path.c_str(), "a");
}

LogCapture::LogCapture() {
    std::lock_guard guard(lock);
    captures.emplace_back();
}

LogCapture::~LogCapture() {
    std::lock_guard guard(lock);
    captures.pop_back();
}

std::vector<LogCapture::Line> LogCapture::lines() const {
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
    try {
        code();
        return true;
    } catch (const std::exception& e) {
        logFailure(what, e);
        return false;
    }
}

}
