#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/ListenerList.h"
#include "framework/messaging/Messages.h"
#include "game.h"

namespace engine {
struct WebAnswer;
}

namespace game {

double toldSize(const WebAnswer& answer);  // in bytes; 100 if it tells none

struct MetaFile;
struct MetaFileCollection;
struct MetaFileInfo;

// Keeps the player's downloads in step with the manifest, the list of all files with their versions.
//
// CheckLocalVersion tells what of it is here already. StartCheckVersion fetches the newest manifest from the
// fastest mirror, and OnCheckVersion tells whether every file is current; if not, StartDownload fetches what
// is due, a file at a time. A popup that needs single files takes them with ProcessAsset instead.
//
// The sources: this name for what is due, .Network for mirrors and transfers.
class TMK_AssetBundlesDownloader : public Component {
    COMPONENT(TMK_AssetBundlesDownloader, Component);
    FIELD_WITH(IsRunAwakeEvent, true, bool);  // reads what came with the game when it is made
    FIELD_WITH(UrlAndroid, "android", Text);  // folder of the packages on every mirror
    FIELD_WITH(metaIsBinary, true, bool);     // the manifest of the mirrors; else it is JSON
    FIELD_WITH(writeToByte, true, bool);      // the manifest that is kept here; else it is JSON, in:
    FIELD_WITH(FileVersionNameTxt, "meta_collection.txt", Text);
    FIELD(useDebug, bool);  // tells in the log what it does

public:
    using FileInfos = List<Ref<MetaFileInfo>>;  // which files were downloaded, and their versions then
    const Ref<TED_ReturnMessage<FileInfos>> SocketI_GetFileInfos = make<TED_ReturnMessage<FileInfos>>();
    const Ref<TED_VoidMessage<FileInfos>> SocketO_SaveFileInfos = make<TED_VoidMessage<FileInfos>>();

    ListenerList<bool> OnCheckVersion;         // a manifest is here: is every file current?
    ListenerList<> OnFinishDownload;           // of all files, or of the single one
    ListenerList<Text, Text> OnErrorDownload;  // what went wrong, and with which file
    ListenerList<> OnNetworkError;             // the device is offline

    // The newest manifest, and the one that the files here were made by: the same object once it took over.
    Ref<MetaFileCollection> ServerCollection, LocalCollection;

    // ---- what came with the game, or was kept here
    Routine CheckLocalVersion();
    bool isChecked = false;       // it is done, and these hold:
    bool metaDataLatest = false;  // the manifest here is the one that the server wants
    bool shareDataLatest = false, battleDataLatest = false;  // so are the data files that came with the game

    bool CheckAutoDownload();           // true when no file is missing that everyone needs
    bool CheckServerVerion();           // true when every file that is here is current, and there are some
    int GetAmountFileNeedDownloaded();  // from here on

    // ---- the newest manifest. `errorAction` runs after each failed attempt. After seven of them no mirror
    // is chosen any more: the manifest comes from `url`.
    void StartCheckVersion(Text url, Action<void()> errorAction);
    void Init(Text json, Action<void()> errorAction);
    void InitDone();  // ServerCollection is set

    // ---- downloads
    void InitUrlPlatform() { urlPlatform = UrlAndroid; }
    void StartDownload();  // goes on with the file at CurIndex
    void ReDownload() { CurIndex = 0; }
    void ProcessAsset(Ref<MetaFile> meta, bool processAssetDone);  // this one; then, if wanted, the next ones
    void ProcessAssetDone(Ref<MetaFile> meta);                     // the file is here, wherever it came from
    void DownloadFinish();

    // ---- what to show of them
    int CurIndex = 0;
    int amountDone = 0;
    float progressDownload = 0;  // of the present file, 0 to 1
    Text GetNameFileDownloading() const;
    Text GetCurrentProgressFileSize() const;  // 1.20 MB / 4.00 MB
    static Text ToFileSize(double value);     // of bytes

    // The same list, or a new one, with this file in it.
    static FileInfos Remembered(FileInfos infos, const MetaFile& file);

    void onCreated() override;

private:
    void readAhead(const Text& file, Bytes& buffer, bool& isRead);
    void log(const std::string& text) const;
    bool refuse(const std::string& reason) const;  // always false

    // ---- which files are due
    bool takeKeptManifest();
    bool takeManifestAhead();
    bool isWanted(const Text& file, int version, int versionAhead, const Bytes& ahead, bool mustBeListed);
    bool isLatest(const Text& file) const;
    bool isDue(const MetaFile& file, const FileInfos& infos) const;
    FileInfos fileInfos() const { return SocketI_GetFileInfos->Call(); }
    void SaveFileInfos(const MetaFile& file);
    void replaceLocalManifest();
    void SaveLocalVersionData();

    // ---- mirrors and transfers
    struct Race;
    Routine race(List<Text> addresses, float patience, Ref<Race> race);
    Routine probe(Text address, int id, Ref<Race> race);
    Routine fetchManifest();
    Routine downloadManifest(Text url);
    void downloadPatiently(Text url);
    void takeManifest(const std::string& bytes);
    void take(const Text& way, Action<Ref<MetaFileCollection>()> decode);
    void DoErrorCheckData(const Text& failure);
    Text addressOf(const MetaFile& file, int backup) const;
    Routine fetchFile(Ref<MetaFile> file, bool goesOn);
    Routine DownloadAssetBundleAsync(Ref<MetaFile> file, Text address, bool goesOn);
    void transferFailed(const MetaFile& file, std::exception_ptr failure);

    bool initMetaData = false, initShareData = false, initBattleData = false;  // read ahead, or not there
    int currentDataVersion = 0, currentBattleVersion = 0;  // of the data files that came with the game
    bool isReplaceMetaFile = false;
    Text urlPlatform, currentNameFile;
    double totalFileSize = 0;     // of the present file, as its server told
    float timeStartDownload = 0;  // of the last race of mirrors
    int bestRegion = 0;           // who won it
    int errorCount = 0;           // failed attempts to get the manifest
    Action<void()> errorAction;

public:
    // ---- not used by the game
    void RemoveUnusedFile();  // files that the newest manifest no longer lists
};

}
