// Packages that screens ask for while the player is in the menus.
#include "assets/AssetsManager.h"
#include "config/model/Versions.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/net/Http.h"
#include "framework/packages/AssetBundleName.h"
#include "state/DownloadedFiles.h"
#include "state/queries/Loading.h"
#include "state/queries/Weapons.h"

namespace game {

using Names = AssetBundleName;

// The package of a weapon is named by its type, so two weapons of one type share a download and
// its listeners. Turrets, armour, supporters and scopes have one package for the whole kind, which
// is why most of their functions below ignore the id.
static Text packageOfWeapon(int id) { return ConfigDataHelper::GetWeaponType(id); }

// ---- the same for each kind of thing

bool AssetsManager::HaveFmWeapon(int id) {
    // Asked first, so that a weapon that comes with the game counts as present with no package
    // stored.
    return Names::ComesWithGame(id) || HaveAsset(packageOfWeapon(id));
}
// Turret 1 needs no package; the others wait for the shared one.
bool AssetsManager::HaveFmTurret(int id) { return id == 1 || HaveAsset(Names::FMTurret); }
bool AssetsManager::HaveFmArmor(int) { return HaveAsset(Names::FMArmor); }
bool AssetsManager::HaveFmSupporter(int) { return HaveAsset(Names::FMSupporter); }
bool AssetsManager::HaveFmScope(int weaponId) {
    return Names::ComesWithGame(weaponId) || HaveAsset(Names::FMScope);
}
// Looks at no package: (18, 1) gives true, while (18, 0) and (17, 1) give false.
bool AssetsManager::HaveFmScope(int weaponId, int scopeLevel) { return weaponId == 18 && scopeLevel > 0; }

bool AssetsManager::HaveFmWeaponDownload(int id) { return isDownloading(packageOfWeapon(id)); }
bool AssetsManager::HaveFmTurretDownload(int) { return isDownloading(Names::FMTurret); }
bool AssetsManager::HaveFmArmorDownload(int) { return isDownloading(Names::FMArmor); }
bool AssetsManager::HaveFmSupporterDownload(int) { return isDownloading(Names::FMSupporter); }
bool AssetsManager::HaveFmScopeDownload() { return isDownloading(Names::FMScope); }

void AssetsManager::DownloadAssetBundleFmWeaponById(int id) { startDownload(packageOfWeapon(id)); }
void AssetsManager::DownloadAssetBundleFmTurretById(int) { startDownload(Names::FMTurret); }
void AssetsManager::DownloadAssetBundleFmArmorById(int) { startDownload(Names::FMArmor); }
void AssetsManager::DownloadAssetBundleFmSupporterById(int) { startDownload(Names::FMSupporter); }
void AssetsManager::DownloadAssetBundleFmScope() { startDownload(Names::FMScope); }

void AssetsManager::AddWeaponListener(int id, Progress l) { addListener(packageOfWeapon(id), std::move(l)); }
void AssetsManager::AddTurretListener(int, Progress l) { addListener(Names::FMTurret, std::move(l)); }
void AssetsManager::AddArmorListener(int, Progress l) { addListener(Names::FMArmor, std::move(l)); }
void AssetsManager::AddSupporterListener(int, Progress l) { addListener(Names::FMSupporter, std::move(l)); }
void AssetsManager::AddScopeListener(int, Progress l) { addListener(Names::FMScope, std::move(l)); }

void AssetsManager::RemoveWeaponListener(int id, const Progress& l) {
    removeListener(packageOfWeapon(id), l);
}
void AssetsManager::RemoveTurretListener(int, const Progress& l) { removeListener(Names::FMTurret, l); }
void AssetsManager::RemoveArmorListener(int, const Progress& l) { removeListener(Names::FMArmor, l); }
void AssetsManager::RemoveSupporterListener(int, const Progress& l) { removeListener(Names::FMSupporter, l); }
void AssetsManager::RemoveScopeListener(int, const Progress& l) { removeListener(Names::FMScope, l); }

// ---- who hears of it

void AssetsManager::addListener(const Text& package, Progress listener) {
    // The first listener makes the list. RemoveKeyDownload drops the whole list when a download
    // ends, so the next download of the package starts with a new one.
    if (!downloadProgress.has(package)) downloadProgress.set(package, List<Progress>::empty());
    downloadProgress[package].add(std::move(listener));
}
// The last equal one.
void AssetsManager::removeListener(const Text& package, const Progress& listener) {
    // A package without listeners gives no list; the index then starts at -1 and the loop is
    // skipped. One call takes off one entry, so a listener that was added twice must be removed
    // twice.
    auto listeners = downloadProgress.get(package);
    for (int i = listeners ? listeners.size() - 1 : -1; i >= 0; --i)
        if (listeners[i] == listener) return listeners.removeAt(i);
}
void AssetsManager::PushKeyDownload(const Text& key, float value) {
    // The calls run over a copy, because a listener may add or remove listeners while it is being
    // called. One that is removed midway is still called in this round.
    auto listeners = downloadProgress.get(key);
    guarded(key.view(), [&] {
        for (auto& listener : listeners ? listeners.copy() : List<Progress>::empty()) listener(value);
    });
}
void AssetsManager::RemoveKeyDownload(const Text& key, bool isFinish) {
    // The final 1 has to go out before the list is dropped. After a failure the listeners are
    // dropped without a last value, and a screen must add its listener again to follow another
    // attempt.
    if (isFinish) PushKeyDownload(key, 1);
    downloadProgress.remove(key);
}

// ---- downloads

void AssetsManager::startDownload(const Text& package) {
    // A package without a meta file is passed over silently: nothing is fetched and no listener is
    // told.
    if (auto meta = ConfigDataHelper::GetMetaFile(package)) ProcessAsset(meta, false);
}

// One that has come stays in the queue, so that it is not fetched again in this run.
void AssetsManager::ProcessAsset(const Ref<MetaFile>& meta, bool useBackupUrl) {
    // Keeps a second request from starting a second transfer. The name is queued before the
    // routine starts, so a request later in the same frame finds it there.
    if (isDownloading(meta->Name)) return;
    downloadQue.add(meta->Name);
    // The backup address is used if it is both asked for and filled in; otherwise the main one
    // serves.
    Text base = useBackupUrl && !meta->UrlBackup.isEmpty() ? meta->UrlBackup : meta->Url;
    startRoutine(DownloadAssetBundleAsync(
        ServiceSettings::get().moved(base.str()) + "/android/" + meta->Name.str(), meta));
}

// Takes its arguments by value, since it runs on over many frames after its caller has returned.
Routine AssetsManager::DownloadAssetBundleAsync(Text url, Ref<MetaFile> meta) {
    auto transfer = Http::start({.address = url.str(), .seconds = 0});
    while (!transfer->isDone()) {
        float part = transfer->progress();  // asked again, it may be 1, before the package is stored
        if (part < 1) PushKeyDownload(meta->Name, part);
        co_await nextFrame();
    }
    auto& answer = transfer->answer();
    // The tests run in this order, so a bad or empty answer is never stored. The package is kept
    // before DownloadCompleted goes out, so that those who hear of it can already open it.
    bool isStored = answer.isGood() && !answer.body.empty() && guarded(meta->Name.view(), [&] {
                        KeepDownload(meta->Name, toBytes(answer.body));
                        DownloadCompleted->Publish(meta);
                    });
    // Comes after the storing, so a listener that gets 1 can count on the package. The loop above
    // sends values below 1 and leaves the last step to this call.
    RemoveKeyDownload(meta->Name, isStored);
    // A failed package leaves the queue, which lets a later request try it again.
    if (!isStored) downloadQue.remove(meta->Name);
}

// ---- not used by the game

bool AssetsManager::HaveFmCharacter() { return HaveAsset(Names::FMCharacter); }
bool AssetsManager::HaveFmCharacterDownload() { return isDownloading(Names::FMCharacter); }
void AssetsManager::DownloadAssetBundleFmCharacter() { startDownload(Names::FMCharacter); }
void AssetsManager::AddCharacterListener(int, Progress l) { addListener(Names::FMCharacter, std::move(l)); }
void AssetsManager::RemoveCharacterListener(int, const Progress& l) { removeListener(Names::FMCharacter, l); }

}
