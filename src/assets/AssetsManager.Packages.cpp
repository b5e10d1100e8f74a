// What packages hold.
#include "assets/AssetsManager.h"
#include "engine/Log.h"
#include "engine/assets/Localisation.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/SoundClip.h"
#include "framework/packages/AssetBundleName.h"
#include "state/DownloadedFiles.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"

namespace game {

static TMK_AssetBundleManager& packages() { return *TMK_AssetBundleManager::Instance(); }

// Loads the package before asking for it, and gives null after logging if it is not there, so
// callers must test the result.
static Ref<Package> opened(const Text& name) {
    packages().LoadAssetBundle(name);
    auto package = packages().GetAssetBundle(name);
    if (!package) Log::error("Không có asset bundle " + name.str());  // there is no such package
    return package;
}

// ---- single models

Ref<SceneObject> AssetsManager::inPackage(const Cache<SceneObject>& cache, const Text& package,
                                          const Text& name) const {
    // Whatever the package gives is kept, null included, so a name is asked for once until its
    // cache is cleared. The cache can be filled through a const reference because the constness
    // does not reach its contents.
    if (!cache.has(name)) cache.set(name, packages().GetPrefabInAssetBundle(package, name));
    return cache[name];
}

Ref<SceneObject> AssetsManager::GetBundlePrefabFmWeaponById(int weaponId) {
    return inPackage(weaponCache, ConfigDataHelper::GetWeaponType(weaponId),
                     numbered(AssetBundleName::Weapon, weaponId));
}
Ref<SceneObject> AssetsManager::GetBundlePrefabFmArmorById(int itemId) {
    return inPackage(armorCache, AssetBundleName::FMArmor, numbered(AssetBundleName::Armor, itemId));
}
Ref<SceneObject> AssetsManager::GetBundlePrefabFmTurretById(int itemId) {
    return inPackage(turretCache, AssetBundleName::FMTurret, numbered(AssetBundleName::Turret, itemId));
}
Ref<SceneObject> AssetsManager::GetBundlePrefabFmSupporterById(int itemId) {
    return inPackage(supporterCache, AssetBundleName::FMSupporter,
                     numbered(AssetBundleName::Supporter, itemId));
}
Ref<SceneObject> AssetsManager::GetBundlePrefabFmCharacterById(const Text& name) {
    return inPackage(characterCache, AssetBundleName::FMCharacter, name);
}
Ref<SceneObject> AssetsManager::GetBundlePrefabFmScopeById(const Text& name) {
    return inPackage(scopeCache, AssetBundleName::FMScope, name);
}

void AssetsManager::GetBundlePrefabFmWeaponByIdAsync(int weaponId, LoadGameObjectDone functionDelegate) {
    Text name = numbered(AssetBundleName::Weapon, weaponId);
    // A template that is already cached is handed over at once, before this function returns;
    // otherwise the delegate is called by the package manager. The result is not put into
    // weaponCache here.
    if (weaponCache.has(name)) return functionDelegate(weaponCache[name]);
    packages().GetPrefabInAssetBundleAsync(ConfigDataHelper::GetWeaponType(weaponId), name, Ref(object()),
                                           functionDelegate);
}

// ---- whole packages

template <class T> static void addAll(const Map<Text, Ref<T>>& cache, const List<Ref<T>>& found) {
    // Keyed by the asset's own name. An entry that is already there stays, so templates that were
    // handed out earlier are not replaced by second copies.
    for (auto& one : found)
        if (!cache.has(one->name())) cache.set(one->name(), one);
}

// Loads a whole package at the first request and answers from the cache afterwards. An empty cache
// is the sign that nothing is loaded: if the package is missing, each call tries again, but once
// the cache holds anything, a name it lacks is not looked for in the package.
template <class T>
Ref<T> AssetsManager::inWhole(const Cache<T>& cache, const Text& package, const Text& name) const {
    if (cache.isEmpty())
        if (auto all = opened(package)) addAll(cache, all->loadAll<T>());
    return cache.get(name);
}

Ref<SceneObject> AssetsManager::LoadBundleFPPrefabScope(const Text& name) {
    return inWhole(prefabFPScopeCaches, AssetBundleName::FPScope, name);
}

bool AssetsManager::HaveAsset(const Text& assetName) { return IsDownloaded(assetName); }

// ---- not used by the game

Ref<Sprite> AssetsManager::LoadBundleSpriteIconWeapon(const Text& name) {
    // The icons land in the cache that GetImageWeaponById consults before it turns to the built-in
    // ones.
    return inWhole(spriteIconWeaponCaches, AssetBundleName::WeaponIcon, name);
}
Ref<Sprite> AssetsManager::LoadBundleSpriteSymbolWeapon(const Text& name) {
    return inWhole(spriteSymbolWeaponCaches, AssetBundleName::WeaponSymbol, name);
}
Ref<Sprite> AssetsManager::LoadBundleSpriteIconAmmo(const Text& name) {
    return inWhole(spriteIconAmmoCaches, AssetBundleName::AmmoIcon, name);
}
Ref<Sprite> AssetsManager::LoadBundleSpriteIconItem(const Text& name) {
    return inWhole(spriteIconItemCaches, AssetBundleName::ItemIcon, name);
}
Ref<Sprite> AssetsManager::LoadBundleSpriteIconMap(const Text& name) {
    return inWhole(spriteMapCaches, AssetBundleName::MapIcon, name);
}
Ref<SceneObject> AssetsManager::LoadBundlePrefabFMAmmo(const Text& name) {
    return inWhole(prefabFMAmmoCaches, AssetBundleName::FMAmmo, name);
}
Ref<SceneObject> AssetsManager::LoadBundlePrefabOfTPWeapon(const Text& name) {
    return inWhole(prefabTPWeaponCaches, AssetBundleName::TPWeapon, name);
}
Ref<SceneObject> AssetsManager::LoadBundlePrefabOfBot(const Text& name) {
    return inWhole(prefabBotCaches, AssetBundleName::Bot, name);
}
Ref<SceneObject> AssetsManager::LoadBundleFMPrefabScope(const Text& name) {
    return inWhole(scopeCache, AssetBundleName::FMScope, name);
}

Routine AssetsManager::GetBundlePrefabUIFeatureAssync() {
    // Stops if the layers are in the cache already or the package has not been downloaded; the
    // state of the cache then decides which message is logged.
    if (!prefabLayerCaches.isEmpty() || !HaveAsset(AssetBundleName::UIFeature)) {
        // The text says: there is no such package, or it is loaded.
        Log::error(prefabLayerCaches.isEmpty() ? "Không có asset bundle ui_feature" : "Đã load ui_feature");
        co_return;
    }
    // The package has to be open before it can be asked for, and its assets are read over later
    // frames. If two calls overlap, addAll keeps the layers of the one that finishes first.
    co_await packages().LoadAssetBundleASync(AssetBundleName::UIFeature, nullptr);
    auto package = packages().GetAssetBundle(AssetBundleName::UIFeature);
    if (!package) co_return;
    auto loading = package->loadAllLater<SceneObject>();
    co_await loading->done();
    addAll(prefabLayerCaches, loading->assets<SceneObject>());
}

Ref<SceneObject> AssetsManager::GetDuPrefab(const Text& botName) {
    // The first name that yields a template decides it for good: later calls get the same object
    // whatever name they pass. While nothing has been found, each call looks again.
    if (!parachuteObj) parachuteObj = LoadBundlePrefabOfBot(botName);
    return parachuteObj;
}

List<Ref<SoundClip>> AssetsManager::GetAllBundleSoundTheme() {
    auto package = opened(AssetBundleName::SoundTheme);
    // Without the package the result is null and not an empty list.
    return package ? package->loadAll<SoundClip>() : nullptr;
}

Ref<Translations> AssetsManager::GetI2() {
    auto package = opened(AssetBundleName::I2);
    // Gives the first set of texts in the package, or null if the package is missing or holds
    // none.
    auto texts = package ? package->loadAll<Translations>() : nullptr;
    return texts && !texts.isEmpty() ? texts.first() : nullptr;
}

// Those that are kept already are left out. The templates come in later frames.
Routine AssetsManager::loadAll(Text package, List<int> ids, Text prefix, const Cache<SceneObject>& cache,
                               Preloading& amount) {
    // Without the package the routine ends here and no progress is published.
    if (!HaveAsset(package)) co_return;
    // Runs after loadAll has moved on, and holds the cache and the amount by reference, so both
    // must outlive the requests; locals of a caller would not do.
    auto taken = [self = Ref(this), &cache, &amount](Ref<SceneObject> found) {
        // Counted down for a template that was not found too, or the progress could not reach 1.
        // With four requests the first answer publishes 1 - 3/4 = 0.25 and the last one 1.
        --amount.open;
        if (found && !cache.has(found->name())) cache.set(found->name(), found);
        self->DownloadProgress->Publish(1 - float(amount.open) / float(amount.total));
    };
    for (int id : ids) {
        Text name = numbered(prefix, id);
        if (cache.has(name)) continue;
        // Not reset first, so requests of an earlier call that are still open stay in the count.
        // With 3 left over and 5 new ones the total becomes 8, and the progress starts again from
        // there.
        ++amount.open;
        packages().GetPrefabInAssetBundleAsync(package, name, Ref(object()), taken);
    }
    // Set after the loop, which works because the answers come in later frames. If everything was
    // cached already, nothing is requested and this call publishes no progress.
    amount.total = amount.open;
    // The routine ends a frame later, not when the templates have arrived; DownloadProgress tells
    // about those.
    co_await nextFrame();
}
// The name picks both the package and the weapons in it. All weapon types count in the same
// weapons_, so loads of two types that overlap share one progress.
Routine AssetsManager::LoadAllWeaponAsync(Text assetName) {
    return loadAll(assetName, ConfigDataHelper::GetWeaponByType(assetName), AssetBundleName::Weapon,
                   weaponCache, weapons_);
}
// Here the ids are those of the whole kind and do not depend on the name, so the caller must pass
// the package that holds armour. The same goes for turrets and supporters below.
Routine AssetsManager::LoadAllArmorAsync(Text assetName) {
    return loadAll(assetName, ConfigDataHelper::GetArmors(), AssetBundleName::Armor, armorCache, armors_);
}
Routine AssetsManager::LoadAllTurretAsync(Text assetName) {
    return loadAll(assetName, ConfigDataHelper::GetAllTurretId(), AssetBundleName::Turret, turretCache,
                   turrets_);
}
Routine AssetsManager::LoadAllSupporterAsync(Text assetName) {
    return loadAll(assetName, ConfigDataHelper::GetAllSupporterId(), AssetBundleName::Supporter,
                   supporterCache, supporters_);
}

}
