/*
 * Decides whether map, weapon and turret packages have to be fetched, by comparing the manifest
 * with what is on the device. The battle check gathers package names and puts each through the
 * first of the two tests; the test for a map being chosen stands apart.
 */
#include "state/PackageCheck.h"
#include "config/model/Account.h"
#include "config/model/Versions.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "framework/packages/MetaFileInfo.h"
#include "state/DownloadedFiles.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Loading.h"
#include "text/Casing.h"
#include "text/Format.h"

namespace game {

bool NeedsDownload(const Text& package, const List<Ref<MetaFileInfo>>& downloaded) {
    auto wanted = package.isEmpty() ? nullptr : ConfigDataHelper::GetMetaFile(package);
    if (!wanted) return false;
    // Absence is settled before versions: a listed package that is not on the device is due
    // whatever UnlockDownload says.
    if (!IsDownloaded(package)) return true;
    auto here = find(downloaded, &MetaFileInfo::Name, package);
    // A present package is due only if UnlockDownload is set and its recorded version is unknown
    // or different; a differing version counts even if it is higher.
    return wanted->UnlockDownload && !(here && here->Version == wanted->Version);
}

bool MapNeedsDownload(const Text& package, const List<Ref<MetaFileInfo>>& downloaded) {
    if (package.isEmpty()) return false;
    if (!IsDownloaded(package)) return true;
    auto wanted = ConfigDataHelper::GetMetaFile(package);
    auto here = find(downloaded, &MetaFileInfo::Name, package);
    return wanted && !(here && here->Version == wanted->Version);
}

Text PackageMissingForBattle(const Text& map, const Ref<GetAccountResponseData>& account,
                             const List<Ref<MetaFileInfo>>& downloaded) {
    // The order decides which name is returned: map, trial weapon, equipped weapons, equipped
    // turrets.
    std::vector<Text> packages = {toLower(map)};
    auto addWeapon = [&](int id) { packages.push_back(Format("fp_weapon{0}", id)); };
    if (player().IsDunecrestTryWeaponMode() && player().TryWeaponId) addWeapon(player().TryWeaponId);
    for (auto& weapon : orEmpty(account ? account->WeaponInfos : nullptr))
        if (weapon->WeaponState == WeaponState::Equipped) addWeapon(weapon->WeaponID);
    for (auto& turret : orEmpty(account ? account->TurretInfos : nullptr))
        if (turret->TurretState == TurretState::Equipped)
            packages.push_back(Format("fp_turret{0}", turret->TurretID));
    for (auto& package : packages)
        if (NeedsDownload(package, downloaded)) return package;
    return nullptr;
}

}
