#pragma once
#include "game.h"

namespace game {

struct GetAccountResponseData;
struct MetaFileInfo;

// Whether a package must be fetched before a battle can use it: the manifest lists it, and it is missing or
// out of date. `downloaded` is the device's record of files, and may be null.
bool NeedsDownload(const Text& package, const List<Ref<MetaFileInfo>>& downloaded);

// The same for a map that is only being chosen. It is stricter: a missing package is due also where the
// manifest does not list it, and an old one also where the manifest would let it pass.
bool MapNeedsDownload(const Text& package, const List<Ref<MetaFileInfo>>& downloaded);

// The first that must be downloaded of a map's, of the gun's that the chosen trial lends, and of those of
// what the account has equipped; null when none.
Text PackageMissingForBattle(const Text& map, const Ref<GetAccountResponseData>& account,
                             const List<Ref<MetaFileInfo>>& downloaded);

}
