/*
 * Judges downloads by parsing them. lookThrough throws a Fault when the content is wrong, IsWhole
 * turns that into a logged false, and both other functions rest on it: KeepDownload before
 * writing, IsDownloaded on what already lies on disk.
 */
#include "state/DownloadedFiles.h"
#include "engine/Log.h"
#include "engine/assets/PackageFile.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/Config.h"
#include "state/queries/Loading.h"
#include "text/PopupTexts.h"

namespace game {

// A name that is not one of the three data files must open as a package and carry that same name
// inside, so a good package stored under a wrong name fails too.
static void lookThrough(const Text& name, const Bytes& bytes) {
    if (!bytes) throw Fault("it cannot be read");
    if (name == Config::NameFileSharedData)
        ConfigDataHelper::ReadSharedData(bytes);
    else if (name == Config::NameFileBattleData)
        ConfigDataHelper::ReadBattleData(bytes);
    else if (name == Config::NameFileMetaData)
        ConfigDataHelper::ReadManifest(bytes);
    else if (engine::PackageFile file({bytes.span().begin(), bytes.span().end()}); file.name() != name.view())
        throw Fault("it is the package " + std::string(file.name()));
}

bool IsWhole(const Text& name, const Bytes& bytes) {
    try {
        lookThrough(name, bytes);
        return true;
    } catch (const Fault& failure) {
        Log::warning(name.str() + " is of no use: " + failure.what());
        return false;
    }
}

bool IsDownloaded(const Text& name) {
    // Screens ask for every card that they show, so a file that has not changed is not read again.
    struct State {
        std::filesystem::file_time_type written;
        uintmax_t size;
        bool operator==(const State&) const = default;
    };
    // Keyed by full path, and entered only after a file has passed.
    static std::map<std::string, State> whole;
    if (!TMK_FileHelper::Exists(name, true)) return false;
    std::string path = TMK_FileHelper::GetDataPath(name).str();
    std::error_code ignored;
    // With an error code these calls report failure by a marker value instead of throwing.
    State state{std::filesystem::last_write_time(path, ignored), std::filesystem::file_size(path, ignored)};
    if (auto known = whole.find(path); known != whole.end() && known->second == state) return true;
    if (!IsWhole(name, TMK_FileHelper::LoadBinaryFromFile(name, true))) {
        TMK_FileHelper::DeleteFile(name);
        return false;
    }
    // This state was taken before reading, so a file rewritten during the check differs next time
    // and is read again.
    whole[path] = state;
    return true;
}

void KeepDownload(const Text& name, const Bytes& bytes) {
    if (!IsWhole(name, bytes)) throw Fault(PopupContent::DownloadDamaged().str());
    TMK_FileHelper::WriteBinaryToFile(name, bytes);
}

}
