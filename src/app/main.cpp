#include "app/Program.h"
#include "engine/files/Files.h"
#include <SDL.h>
#include <cstdio>
#include <cstdlib>
#include <unistd.h>
#include <vector>

namespace {

std::string variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// The game's files lie beside the program, its settings and downloads where the desktop keeps those of its
// programs.
void findFolders() {
    namespace fs = std::filesystem;
    auto built = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
    fs::path data = variable("XDG_DATA_HOME");
    if (data.empty()) data = fs::path(variable("HOME")) / ".local" / "share";
    engine::Folders::set(built / "shipped", data / "stonepike");
}

// Without it nothing could be downloaded or remembered.
void needWritableFolder() {
    auto folder = engine::Folders::writable();
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    if (access(folder.c_str(), W_OK | X_OK))
        throw core::Fault("it may not write to " + folder.string() +
                          " (XDG_DATA_HOME chooses another folder)");
}

bool hasDisplay() { return !variable("DISPLAY").empty() || !variable("WAYLAND_DISPLAY").empty(); }

// Without a window the game plays by itself and leaves pictures.
void playAlone(app::Options& options) {
    options.headless = true;
    if (!options.script.empty()) return;
    std::string scene = options.scene.empty() ? "scene_Start" : options.scene;
    options.script = engine::Folders::shipped() / "scripts" / (scene + ".play");
    std::printf("Without a window the game plays by itself, and leaves its pictures in %s.\n",
                options.pictures.c_str());
}

// As when the player closes the game and opens it again: only what was saved is left.
void beginAnew(char** arguments, int count, size_t nextCommand) {
    std::string from = "--from", next = std::to_string(nextCommand);
    std::vector<char*> all(arguments, arguments + count);
    all.insert(all.end(), {from.data(), next.data(), nullptr});
    execv("/proc/self/exe", all.data());
    throw core::Fault("it does not start again");
}

}

int main(int count, char** arguments) {
    app::Options options;
    try {
        options = app::Options::read({arguments + 1, size_t(count - 1)});
    } catch (const core::Fault& fault) {
        std::fprintf(stderr, "%s\n%s", fault.what(), app::Options::usage().c_str());
        return 2;
    }
    if (options.help) {
        std::fputs(app::Options::usage().c_str(), stdout);
        return 0;
    }
    findFolders();
    if (options.headless || !hasDisplay()) playAlone(options);
    try {
        needWritableFolder();
        std::optional<size_t> next;
        {
            app::Program program(options);
            int result = program.run();
            next = program.restartsAt();
            if (!next) return result;
        }
        beginAnew(arguments, count, *next);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The game cannot start: %s\n", failure.what());
        return 1;
    }
}
