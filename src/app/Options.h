#pragma once
#include <filesystem>
#include <optional>
#include <span>
#include <string>

namespace app {

// What the command line asks for.
struct Options {
    bool help = false;
    bool headless = false;         // no window, no sound device
    bool fast = false;             // frames follow each other without waiting for the clock
    bool inStep = false;           // but each waits for the server, whose answers then take no game time
    std::filesystem::path script;  // a play script to run
    size_t firstCommand = 0;       // of the script, when it goes on after a restart
    std::filesystem::path pictures = "out";  // where a script's pictures go
    std::filesystem::path sound;             // a WAV file that gets all that would be heard
    std::optional<uint64_t> seed;            // of the random numbers
    double step = 0;                         // seconds that each frame takes; 0 follows the clock
    std::string scene;                       // the scene to start with

    // Throws core::Fault with one line that says what is wrong.
    static Options read(std::span<const char* const> arguments);
    static std::string usage();
};

}
