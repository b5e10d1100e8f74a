/*
 * Copies each log line it hears into a file and counts the errors that no allowed text covers.
 * Lines may come from several threads, so the listener's hear and the methods that read or change
 * the results share one lock.
 */
#include "app/script/PlayLog.h"

namespace app {

using engine::LogLevel;

static std::ofstream open(const std::filesystem::path& file, bool goesOn) {
    std::error_code ignored;  // without a file the errors still count
    std::filesystem::create_directories(file.parent_path(), ignored);
    return std::ofstream(file, goesOn ? std::ios::app : std::ios::trunc);
}

PlayLog::PlayLog(const std::filesystem::path& file, bool goesOn) :
    file_(open(file, goesOn)),
    listener_([this](LogLevel level, std::string_view text) { hear(level, text); }) {}

void PlayLog::hear(LogLevel level, std::string_view text) {
    std::lock_guard guard(lock_);
    // endl flushes, so what was logged before a crash is already in the file.
    file_ << engine::logPrefix(level) << text << std::endl;
    if (level != LogLevel::Error) return;
    if (std::ranges::any_of(allowed_, [&](auto& part) { return text.find(part) != text.npos; })) return;
    // Later errors only raise the count.
    if (errors_++ == 0) firstError_ = text;
}

void PlayLog::allow(std::string part) {
    std::lock_guard guard(lock_);
    allowed_.push_back(std::move(part));
}

int PlayLog::errors() const {
    std::lock_guard guard(lock_);
    return errors_;
}

std::string PlayLog::firstError() const {
    std::lock_guard guard(lock_);
    return firstError_;
}

}
