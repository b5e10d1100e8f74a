/*
 * Fills the fonts, styles, models and effects from the shipped folder, one parsed file after
 * another, and collects what is wrong with them in the caller's `problems`.
 */
#include "app/Looks.h"
#include "core/Outline.h"
#include "engine/files/Files.h"
#include <set>

namespace app {

using namespace engine;

// Calls `take` with the nodes of each file, in the order of the names.
template <class F>
static void eachFile(const std::filesystem::path& folder, core::Problems& problems, F&& take) {
    // A directory comes in no fixed order; the set sorts the paths, so files are added alike on
    // every machine.
    std::set<std::filesystem::path> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(folder, none)) files.insert(entry.path());
    for (auto& file : files) {
        // A file that cannot be read is parsed as an empty one.
        auto bytes = readFile(file).value_or(std::vector<uint8_t>());
        // Folder and file only, as in "styles/a.txt".
        auto name = (folder.filename() / file.filename()).string();
        take(core::parseOutline({reinterpret_cast<char*>(bytes.data()), bytes.size()}, name, problems), name);
    }
}

Looks::Looks(const std::filesystem::path& shipped, core::Problems& problems) :
    fonts(shipped / "fonts", problems) {
    eachFile(shipped / "styles", problems,
             [&](auto nodes, auto& file) { styles.add(nodes, file, problems); });
    eachFile(shipped / "models", problems,
             [&](auto nodes, auto& file) { models.add(std::move(nodes), file); });
    eachFile(shipped / "effects", problems,
             [&](auto nodes, auto& file) { effects.add(nodes, file, problems); });
}

}
