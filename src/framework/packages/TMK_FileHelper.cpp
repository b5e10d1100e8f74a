/*
 * Turns plain file names into paths in the player's data folder or among the files that came with
 * the game, and reads, writes and deletes there. Names go through pathOf, which answers an empty
 * path for one that leads elsewhere: reading, Exists and DeleteFile then find no file, while
 * target throws before anything is written. PathExists and LoadTextFromPath take a whole path and
 * do without this check.
 */
#include "framework/packages/TMK_FileHelper.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "framework/dispatch/Steps.h"

namespace game {

namespace fs = std::filesystem;

// Compares whole parts of the path: "a..b" passes, while "maps/../x" is refused although it would
// end inside the folder.
static bool staysInFolder(const fs::path& name) {
    return !name.empty() && name.is_relative() && std::find(name.begin(), name.end(), "..") == name.end();
}

static Text in(const fs::path& folder, const Text& name) { return folder.string() + "/" + name.str(); }
Text TMK_FileHelper::GetDataPath(const Text& fileName) { return in(Folders::writable(), fileName); }
Text TMK_FileHelper::GetAssetsPath(const Text& fileName) { return in(Folders::shipped(), fileName); }

// Empty for a name that leads elsewhere.
static fs::path pathOf(const Text& name, bool dataPath) {
    if (!staysInFolder(name.view())) return {};
    return (dataPath ? TMK_FileHelper::GetDataPath(name) : TMK_FileHelper::GetAssetsPath(name)).str();
}

static bool isFile(const fs::path& path) {
    // With an error code the call does not throw, so a path that cannot be examined counts as no
    // file.
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}
bool TMK_FileHelper::Exists(const Text& fileName, bool dataPath) {
    return isFile(pathOf(fileName, dataPath));
}
bool TMK_FileHelper::PathExists(const Text& pathName) { return isFile(pathName.str()); }

void TMK_FileHelper::DeleteFile(const Text& fileName) {
    std::error_code ignored;
    fs::remove(pathOf(fileName, true), ignored);
}

// ---- reading

static std::optional<std::vector<uint8_t>> read(const fs::path& path, const char* kind) {
    // Cleared so that the log does not show the error of some earlier call. A file that is merely
    // missing is not logged.
    errno = 0;
    auto bytes = readFile(path);
    if (!bytes && isFile(path))
        Log::error("Error when read " + std::string(kind) + " file from " + path.string() +
                   " with exception : " + std::strerror(errno));
    return bytes;
}

Bytes TMK_FileHelper::LoadBinaryFromFile(const Text& fileName, bool dataPath) {
    auto bytes = read(pathOf(fileName, dataPath), "binary");
    if (!bytes) return nullptr;
    return toBytes({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
}

static Text readText(const fs::path& path, const Text& name) {
    Log::info("Load Text File From : " + name.str());
    auto bytes = read(path, "text");
    if (!bytes) return nullptr;
    return std::string_view(reinterpret_cast<const char*>(bytes->data()), bytes->size());
}
Text TMK_FileHelper::LoadTextFromFile(const Text& fileName) {
    return readText(pathOf(fileName, true), fileName);
}
Text TMK_FileHelper::LoadTextFromPath(const Text& path) { return readText(path.str(), path); }

// ---- writing

static fs::path target(const Text& name) {
    auto path = pathOf(name, true);
    if (path.empty()) throw FileFault("'" + name.str() + "' is no name for a file");
    return path;
}

void TMK_FileHelper::WriteBinaryToFile(const Text& fileName, const Bytes& newData) {
    writeFile(target(fileName), viewOf(newData));
}
void TMK_FileHelper::WriteTextToFile(const Text& fileName, const Text& newData) {
    auto path = target(fileName);
    // Text goes only into a folder that exists: "notes/a.txt" without a folder "notes" throws
    // here, where WriteBinaryToFile makes the folder.
    if (!fs::is_directory(path.parent_path())) throw FileFault(path.string() + ": there is no such folder");
    writeFile(path, newData.view());
}

// ---- what came with the game

Routine TMK_FileHelper::LoadFromStreamingAsset(Action<void(Bytes)> loaded, Text fileName) {
    // fileName is taken by value because it is still read after the wait, when the caller's own
    // may be gone.
    auto bytes = LoadBinaryFromFile(fileName, false);
    if (bytes)
        loaded(bytes);
    else
        Log::error("TMK_FileHelper: File data it's null after download");
    co_await nextFrame();
    // Recorded for failure as well as success, one frame after the file was handed over.
    recordStep("TMK_FileHelper_LoadFromStreamingAsset_" + fileName, bool(bytes));
}

}
