/*
 * Answers questions about the device's record and writes it back whenever a part changes.
 * OnComponentAwake loads the record first, since the handlers that SocketLink registers read and
 * write it without asking whether it is there. The savers change one field and then store the
 * whole record. Finished packages arrive as a message from the AssetsManager and end up in the
 * same record, as a name with its version, until SocketUnlink stops listening.
 */
#include "assets/C_UserInfo.h"
#include "assets/AssetsManager.h"
#include "codec/Json.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "core/RecordTables.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/files/Files.h"
#include "engine/files/KeptText.h"
#include "state/Config.h"

namespace game {

RECORDS(deviceRecords, MetaFileInfo, DeviceRecord);
REGISTER_COMPONENT(C_UserInfo);

void C_UserInfo::OnComponentAwake() {
    record_ = make<DeviceRecord>();
    file_ = Folders::writable() / "UserInfo.dat";
    load();
}

// One that is damaged like its copy leaves the record empty, and the next change writes a good one.
void C_UserInfo::load() {
    auto text = readKept(file_);
    if (!text) {
        record_->GameVersion = phone().version;
        record_->DataVersion = "0";
        record_->FileInfos = List<Ref<MetaFileInfo>>::empty();
        return save();
    }
    try {
        // Text without this key counts as damaged even if it would parse. The throw lands in the
        // catch below, so record_ stays the empty one from OnComponentAwake and the file is left
        // as it is.
        if (text->find("\"GameVersion\"") == text->npos)
            throw codec::Failure("This is no record of the game");
        record_ = codec::fromJson<DeviceRecord>(*text);
    } catch (const codec::Failure& failure) {
        Log::error(file_.string() + ": " + failure.what());
    }
}

// On a full disk the game goes on: a file that is not on record is only fetched once more.
void C_UserInfo::save() {
    guarded("the device's record", [&] { writeKept(file_, codec::toJson(record_)); });
}

void C_UserInfo::SocketLink() {
    auto& out = *SocketO;
    out.GetGameVersion->Register([this] { return record_->GameVersion; });
    out.GetDataVersion->Register([this] { return record_->DataVersion; });
    out.GetPreviousServer->Register([this] { return record_->PreviousServer; });
    out.GetRate->Register([this] { return record_->Rated; });
    out.GetFileInfos->Register({this, &C_UserInfo::GetFileInfos});
    // Makes one handler per field: the member pointer says which field takes the value, and the
    // record is saved right after.
    auto saves = [this](auto& message, auto DeviceRecord::* member) {
        message->Register([this, member](auto value) {
            (*record_).*member = value;
            save();
        });
    };
    saves(out.SaveDataVersion, &DeviceRecord::DataVersion);
    saves(out.SaveCurrentServer, &DeviceRecord::PreviousServer);
    saves(out.SaveRate, &DeviceRecord::Rated);
    saves(out.SaveFileInfos, &DeviceRecord::FileInfos);
    if (auto assets = AssetsManager::Instance())
        assets->DownloadCompleted->AddListener({this, &C_UserInfo::DownloadCompleted});
}

void C_UserInfo::SocketUnlink() {
    if (auto assets = AssetsManager::Instance())
        assets->DownloadCompleted->RemoveListener({this, &C_UserInfo::DownloadCompleted});
    SocketO->UnRegisterHandlers();
}
void C_UserInfo::OnComponentDestroy() { SocketO->Dispose(); }

List<Ref<MetaFileInfo>> C_UserInfo::GetFileInfos() {
    // A record that could not be read has no list. The new one is put into the record, so that
    // entries added by a caller are not lost.
    if (!record_->FileInfos) record_->FileInfos = List<Ref<MetaFileInfo>>::empty();
    return record_->FileInfos;
}

void C_UserInfo::SaveFileInfos(List<Ref<MetaFileInfo>> files) {
    record_->FileInfos = files;
    save();
}

// The server's version check knows the data files better than the manifest does.
static int versionOf(const MetaFile& file, bool isKnown) {
    // A version of 0 in Config means that none is known. If the manifest says 3 and Config says 5,
    // a file already on record gets 5, but one recorded for the first time gets 3.
    if (isKnown && Config::DataVersion && file.Name == Config::NameFileSharedData) return Config::DataVersion;
    if (isKnown && Config::BattleVersion && file.Name == Config::NameFileBattleData)
        return Config::BattleVersion;
    return file.Version;
}

void C_UserInfo::DownloadCompleted(Ref<MetaFile> file) {
    // Only files with this mark are compared by version in NeedsDownload, so the others need no
    // entry.
    if (!file->UnlockDownload) return;
    auto files = GetFileInfos();
    auto info = find(files, &MetaFileInfo::Name, file->Name);
    // Has to come before the new entry is made below, because afterwards info would be set for
    // every file.
    int version = versionOf(*file, bool(info));
    if (!info) {
        info = make<MetaFileInfo>();
        info->Name = file->Name;
        files.add(info);
    }
    info->Version = version;
    SaveFileInfos(files);
}

}
