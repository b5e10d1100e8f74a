/*
 * Works out which packages the device still needs by comparing a local manifest, the newest one
 * and a remembered list of downloaded files with their versions. Reads started at creation fill
 * shared buffers and raise flags; CheckLocalVersion waits on those flags, settles on a local
 * manifest and marks which of the files at hand are the wanted ones. The due checks use these
 * marks, so they belong after it. When the newest manifest takes over, it is written to disk for a
 * later local check to find.
 */
#include "assets/TMK_AssetBundlesDownloader.h"
#include "assets/C_UserInfo.h"
#include "codec/Json.h"
#include "config/content/DataFiles.h"
#include "config/model/Versions.h"
#include "engine/Log.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/Config.h"
#include "state/DownloadedFiles.h"
#include "state/queries/Loading.h"

namespace game {

using ConfigDataHelper::GetMetaFile;

REGISTER_COMPONENT(TMK_AssetBundlesDownloader);

void TMK_AssetBundlesDownloader::log(const std::string& text) const {
    if (useDebug) Log::info("AssetBundlesDownloader: " + text);
}

// ---- what came with the game

void TMK_AssetBundlesDownloader::onCreated() {
    if (!IsRunAwakeEvent) return;
    readAhead(Config::NameFileMetaData, ConfigDataHelper::metaCollectionData, initMetaData);
    readAhead(Config::NameFileSharedData, ConfigDataHelper::sharedData, initShareData);
    readAhead(Config::NameFileBattleData, ConfigDataHelper::battleData, initBattleData);
}

// Returns at once; the routine fills the buffer later. The completion handler ignores its
// exception, so a failed read also raises isRead and ends the wait, with the buffer left null.
// Both references are captured and must outlive the routine, so a caller's locals would not do.
void TMK_AssetBundlesDownloader::readAhead(const Text& file, Bytes& buffer, bool& isRead) {
    buffer = nullptr;
    startRoutine(TMK_FileHelper::LoadFromStreamingAsset([&buffer](Bytes bytes) { buffer = bytes; }, file),
                 [&isRead](std::exception_ptr) { isRead = true; });
}

// ---- the manifest that is here already

static const char* const localCheck = "TMK_AssetBundlesDownloader_CheckLocalVersion";

bool TMK_AssetBundlesDownloader::refuse(const std::string& reason) const {
    log(reason);
    recordStep(localCheck, false);
    return false;
}

Routine TMK_AssetBundlesDownloader::CheckLocalVersion() {
    co_await until([this] { return !writeToByte || initMetaData; });
    metaDataLatest = false;
    // The order matters: takeManifestAhead sets the LocalCollection that takeKeptManifest
    // compares. When either returns false, the data files are not looked at and their flags keep
    // their earlier values.
    if ((!writeToByte || takeManifestAhead()) && takeKeptManifest()) {
        co_await until([this] { return initShareData && initBattleData; });
        shareDataLatest = isWanted(Config::NameFileSharedData, Config::DataVersion, currentDataVersion,
                                   ConfigDataHelper::sharedData, true);
        // Battle data may be missing from the manifest and still count as wanted; shared data may
        // not.
        battleDataLatest = isWanted(Config::NameFileBattleData, Config::BattleVersion, currentBattleVersion,
                                    ConfigDataHelper::battleData, false);
        recordStep(localCheck, true);
    }
    // Set after a refusal too, so it says only that the check has ended; the latest flags carry
    // the result.
    isChecked = true;
}

// The manifest that came with the game, else the one kept from the last download. False when neither is good.
bool TMK_AssetBundlesDownloader::takeManifestAhead() {
    // A reference, so a manifest loaded from the kept file also lands in the shared buffer.
    auto& bytes = ConfigDataHelper::metaCollectionData;
    bool cameWithGame = bool(bytes);
    if (!cameWithGame) bytes = TMK_FileHelper::LoadBinaryFromFile(Config::NameFileMetaData, true);
    if (!bytes) return refuse("there is no manifest yet");
    try {
        LocalCollection = ConfigDataHelper::ReadManifest(bytes);
    } catch (const Fault& failure) {
        return refuse(std::string("the manifest cannot be read: ") + failure.what());
    }
    if (!LocalCollection->MetaFiles || LocalCollection->MetaFiles.isEmpty())
        return refuse("it lists nothing");
    // Only a manifest that came with the game describes the data files that came with it. After a
    // kept one the two versions stay as they were, 0 at first, and 0 never matches in isWanted.
    if (!cameWithGame) return true;
    auto versionOf = [&](const Text& name) {
        auto file = GetMetaFile(name, LocalCollection);
        return file ? file->Version : 0;
    };
    currentDataVersion = versionOf(Config::NameFileSharedData);
    currentBattleVersion = versionOf(Config::NameFileBattleData);
    return true;
}

// Is it the one that the server wants? If not, perhaps the last download was. False when neither is: all that
// comes next hangs on the newest manifest.
bool TMK_AssetBundlesDownloader::takeKeptManifest() {
    if (Config::MetaVersion.isEmpty()) return refuse("the wanted version is not known");
    metaDataLatest = LocalCollection && LocalCollection->Version == Config::MetaVersion;
    if (metaDataLatest) return true;
    auto kept = TMK_FileHelper::LoadBinaryFromFile(Config::NameFileMetaData, true);
    if (!kept) return refuse("the manifest is old, and none was kept");
    try {
        LocalCollection = ConfigDataHelper::ReadManifest(kept);
    } catch (const Fault& failure) {
        refuse(std::string("the manifest that was kept cannot be read: ") + failure.what());
        return true;
    }
    // LocalCollection is now the kept manifest, even if that is old too. With 5 shipped, 6 wanted
    // and 6 kept, this turns true and the shared buffer follows; with 5 kept it stays false and
    // the buffer is left alone.
    metaDataLatest = LocalCollection->Version == Config::MetaVersion;
    if (metaDataLatest) ConfigDataHelper::metaCollectionData = kept;
    return metaDataLatest;
}

// Whether the data file that came with the game is the one that the server wants.
bool TMK_AssetBundlesDownloader::isWanted(const Text& file, int version, int versionAhead, const Bytes& ahead,
                                          bool mustBeListed) {
    auto listed = GetMetaFile(file, LocalCollection);
    // Version 0 counts as not known. These two cases record a failed step; a mismatch found below
    // only returns false.
    if (!version || (listed && listed->Version != version)) {
        recordStep(localCheck, false);
        return false;
    }
    // With 12 wanted and listed, a copy at version 12 passes if IsWhole agrees, and one at 11 does
    // not.
    return ahead && versionAhead == version && (listed || !mustBeListed) && IsWhole(file, ahead);
}

// ---- which files are due

static Ref<MetaFileInfo> find(const List<Ref<MetaFileInfo>>& infos, const Text& name) {
    if (infos)
        for (auto& info : infos)
            if (info->Name == name) return info;
    return nullptr;
}
static bool isHere(const MetaFile& file) { return IsDownloaded(file.Name); }

// The translations that came with the game are never downloaded over.
static bool isBuiltIn(const MetaFile& file) {
    // Holds only at the built-in version: translations listed at another version are treated like
    // any other file.
    return file.Name == Config::NameFileI2 && file.Version == Config::I2Version;
}

// Whether the manifest or data file of this name needs no download: the copy at hand is the wanted one.
bool TMK_AssetBundlesDownloader::isLatest(const Text& file) const {
    return (file == Config::NameFileMetaData && metaDataLatest) ||
           (file == Config::NameFileSharedData && shareDataLatest) ||
           (file == Config::NameFileBattleData && battleDataLatest);
}
static bool isDataFile(const Text& file) {
    return file == Config::NameFileMetaData || file == Config::NameFileSharedData ||
           file == Config::NameFileBattleData;
}

// What only some players need waits until a screen asks for it; from then on it is kept current.
bool TMK_AssetBundlesDownloader::isDue(const MetaFile& file, const FileInfos& infos) const {
    if (isBuiltIn(file) || (GetMetaFile(file.Name, LocalCollection) && isLatest(file.Name))) return false;
    // A remembered file is due when its version differs, say 3 remembered and 4 listed, or when it
    // is gone from disk.
    if (auto info = find(infos, file.Name)) return info->Version != file.Version || !isHere(file);
    // Without a record, the version of a copy on disk is unknown, so it is fetched again.
    return isHere(file) || !file.UnlockDownload;
}

bool TMK_AssetBundlesDownloader::CheckServerVerion() {
    if (!ServerCollection || !ServerCollection->MetaFiles) return false;
    auto infos = fileInfos();
    bool someAreHere = false;
    for (auto& file : ServerCollection->MetaFiles) {
        if (isBuiltIn(*file)) continue;
        auto info = find(infos, file->Name);
        bool here = isHere(*file);
        // An optional file that was never fetched does not make the player out of date.
        if (!here && !info && file->UnlockDownload) continue;
        if (here && (!info || (isDataFile(file->Name) && !isLatest(file->Name)))) return false;
        // A file that is here has an info by now, since the line above returned otherwise; a
        // missing one stops at the first test, before info is read.
        if (!here || info->Version != file->Version) {
            recordStep("TMK_AssetBundlesDownloader_CheckServerVersion", false);
            return false;
        }
        someAreHere = true;
    }
    // Still false when the list was empty or every file in it was skipped.
    return someAreHere;
}

bool TMK_AssetBundlesDownloader::CheckAutoDownload() {
    recordStep("TMK_AssetBundlesDownloader_CheckAutoDownload", true);
    if (!LocalCollection || !LocalCollection->MetaFiles) return true;
    for (auto& file : LocalCollection->MetaFiles) {
        bool isData = file->Name == Config::NameFileSharedData || file->Name == Config::NameFileBattleData;
        // Asks only whether files are present, not whether their versions are current, and goes by
        // the local manifest rather than the newest.
        if (!isData && !isBuiltIn(*file) && !file->UnlockDownload && !isHere(*file)) return false;
    }
    return true;
}

int TMK_AssetBundlesDownloader::GetAmountFileNeedDownloaded() {
    if (!ServerCollection || !ServerCollection->MetaFiles) return 0;
    auto infos = fileInfos();
    int amount = 0;
    // Each test adds 0 or 1; a null entry adds nothing.
    for (auto& file : ServerCollection->MetaFiles) amount += file && isDue(*file, infos);
    return amount;
}

void TMK_AssetBundlesDownloader::RemoveUnusedFile() {
    // Needs both manifests, and must run before replaceLocalManifest: after that both names mean
    // one object, so each file would find itself and nothing would be deleted.
    for (auto& file : LocalCollection->MetaFiles)
        if (!GetMetaFile(file->Name, ServerCollection)) TMK_FileHelper::DeleteFile(file->Name);
}

// ---- what is remembered of downloads

void TMK_AssetBundlesDownloader::SaveFileInfos(const MetaFile& file) {
    // Nothing is stored here: the list is asked for, updated and published, and the listeners have
    // to keep it.
    SocketO_SaveFileInfos->Publish(Remembered(fileInfos(), file));
}

List<Ref<MetaFileInfo>> TMK_AssetBundlesDownloader::Remembered(FileInfos infos, const MetaFile& file) {
    if (!infos) infos = List<Ref<MetaFileInfo>>::empty();
    auto info = find(infos, file.Name);
    if (!info) {
        info = make<MetaFileInfo>();
        info->Name = file.Name;
        infos.add(info);
    }
    // An entry that was found is changed in place, so a file keeps a single entry however often it
    // is downloaded.
    info->Version = file.Version;
    return infos;
}

// The newest manifest becomes the one that is kept, once.
void TMK_AssetBundlesDownloader::replaceLocalManifest() {
    if (metaDataLatest || isReplaceMetaFile) return;
    // Must come before the save, which writes whatever LocalCollection holds.
    LocalCollection = ServerCollection;
    SaveLocalVersionData();
    isReplaceMetaFile = true;
}

void TMK_AssetBundlesDownloader::SaveLocalVersionData() {
    // The stamp is what takeKeptManifest compares with the wanted version next time. After
    // replaceLocalManifest it shows in ServerCollection too, as they are the same object.
    if (!Config::MetaVersion.isEmpty()) LocalCollection->Version = Config::MetaVersion;
    if (writeToByte)
        TMK_FileHelper::WriteBinaryToFile(Config::NameFileMetaData, toBytes(encodeManifest(LocalCollection)));
    else
        TMK_FileHelper::WriteTextToFile(FileVersionNameTxt, codec::toJson(LocalCollection));
}

}
