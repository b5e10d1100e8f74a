/*
 * Decides whether a package must be fetched: not if the manifest doesn't know it, surely if its
 * file is missing, and otherwise only if it is marked UnlockDownload and its recorded version is
 * absent or different.
 */
#include "assets/PackageCheck.h"
#include "assets/C_UserInfo.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/queries/Loading.h"

namespace game {

bool NeedsDownload(const Text& package, const List<Ref<MetaFileInfo>>& downloaded) {
    auto wanted = package.isEmpty() ? nullptr : ConfigDataHelper::GetMetaFile(package);
    if (!wanted) return false;
    if (!TMK_FileHelper::Exists(package, true)) return true;
    auto here = find(downloaded, &MetaFileInfo::Name, package);
    return wanted->UnlockDownload && !(here && here->Version == wanted->Version);
}

}
