#pragma once
#include "engine/Log.h"
#include <filesystem>
#include <fstream>
#include <mutex>

namespace app {

// The log of a run that plays by itself: it writes every line into a file, and notices errors that nobody
// has announced.
class PlayLog {
public:
    PlayLog(const std::filesystem::path& file, bool goesOn);

    void allow(std::string part);  // errors that hold this text are expected from now on
    int errors() const;            // unexpected ones
    std::string firstError() const;

private:
    void hear(engine::LogLevel level, std::string_view text);

    mutable std::mutex lock_;  // workers log too
    std::ofstream file_;
    std::vector<std::string> allowed_;
    int errors_ = 0;
    std::string firstError_;
    engine::LogListener listener_;
};

}
