/*
 * Finds the pictures and models that come with the game by building a resource path from an id or
 * a name. Most requests end in builtIn, which for some kinds first looks in a cache that the
 * package functions of the same class fill, so the keys here must match the asset names there.
 * When TypeResourceLoad is AssetBundle, builtIn gives null and callers have to cope with that.
 * Rewards are mapped onto the same getters, by kind or by picture name. The manager also listens
 * to scenes: loading a defence map empties several caches, and unloading a scene decides whether
 * the player returns to the campaign.
 */
#include "assets/AssetsManager.h"
#include "assets/TicketItem.h"
#include "config/model/Boosters.h"
#include "config/model/Rewards.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "framework/pool/ObjectPool.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(AssetsManager);

static Ref<AssetsManager> instance;

Ref<AssetsManager> AssetsManager::Instance() {
    // Looks for a manager in the world and does not create one, so one must be there before the
    // first use. The search is repeated while none is held.
    if (!instance) instance = world().find<AssetsManager>();
    return instance;
}

// ---- scenes come and go

void AssetsManager::onActivated() {
    // These entries hold a plain pointer to the manager, so onDeactivated has to take them out
    // again. It finds them by equality and must therefore build the same pairs of object and
    // method.
    world().loaded.push_back({this, &AssetsManager::SceneLoaded});
    world().unloaded.push_back({this, &AssetsManager::SceneUnloaded});
}
void AssetsManager::onDeactivated() {
    std::erase(world().loaded, Action<void(Text)>{this, &AssetsManager::SceneLoaded});
    std::erase(world().unloaded, Action<void(Text)>{this, &AssetsManager::SceneUnloaded});
}

static bool isDefenceMap(const Text& scene) {
    // Matches a part of the name, so scene_Dunecrest with something before or after it counts as
    // well.
    return scene.view().find("scene_Dunecrest") != std::string::npos;
}

void AssetsManager::SceneLoaded(Text scene) {
    // Done for every scene, before the test below, which limits the clearing of the caches to
    // defence maps.
    if (auto pool = ObjectPool::Instance()) pool->ReleasePool();
    if (!isDefenceMap(scene)) return;
    // Drops the models that the menus gathered before the battle begins; supporters are not among
    // them. mapCache is cleared apart because it holds sprites, and this list needs caches of one
    // type.
    for (auto* cache : {&weaponCache, &armorCache, &turretCache}) cache->clear();
    mapCache.clear();
}

// Where the player goes next: back to the campaign, or to the main menu.
void AssetsManager::SceneUnloaded(Text scene) {
    // Written at each unload, so leaving any other scene sets it to false. It becomes true on
    // leaving a defence map once the tutorial is at its last step and LastStep is not set.
    Config::IsBattle = isDefenceMap(scene) && ConfigDataHelper::IsMaxTutorialStep() && !player().LastStep;
    if (isDefenceMap(scene)) player().FirstPlay = false;
}

void AssetsManager::onLowMemory() { Assets::get().sweep(); }

// ---- what comes with the game

template <class T> Ref<T> AssetsManager::builtIn(const Text& path) const {
    // With packages as the source the built-in resources are not even looked at.
    return TypeResourceLoad == TypeResource::AssetBundle ? nullptr : resources().load<T>(path.view());
}
// What a package has brought under this name counts before it.
template <class T>
Ref<T> AssetsManager::builtIn(const Cache<T>& cache, const Text& key, const Text& path) const {
    // find gives a pointer, which tells a missing entry from one that holds null: the first falls
    // back to the path, the second is returned as null. What is loaded from the path is not added
    // to the cache.
    auto* known = TypeResourceLoad == TypeResource::AssetBundle ? nullptr : cache.find(key);
    return known ? *known : builtIn<T>(path);
}

Ref<Sprite> AssetsManager::GetSpriteTicketById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Ticket/Ticket", id));
}
Ref<Sprite> AssetsManager::GetSpriteArmorById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Armor/Armor", id));
}
Ref<Sprite> AssetsManager::GetSpriteTurretById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Turret/Turret", id));
}
Ref<Sprite> AssetsManager::GetSpriteSupporterById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Supporter/Supporter", id));
}
Ref<Sprite> AssetsManager::GetSpriteBoosterById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Booster/Booster", id));
}
Ref<Sprite> AssetsManager::GetSpriteTipById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Tip/Tip", id));
}

Ref<Sprite> AssetsManager::GetSpriteAmmoBoxById(int, int) {
    // One picture serves every weapon and ammo type, so both numbers are ignored.
    return builtIn(spriteIconAmmoCaches, "AmmoBox", "Sprite/Ammo/AmmoBox");
}

Ref<Sprite> AssetsManager::GetImageWeaponById(int id) {
    // The key and the file are named differently: the key has to be the sprite's name in the icon
    // package, since that is how addAll files it.
    return builtIn(spriteIconWeaponCaches, numbered("Weapon", id),
                   ResourceWeaponFolder + "/Icon/" + numbered(PrefixWeaponPrefab, id));
}
Ref<Sprite> AssetsManager::GetImageSymbolWeaponById(int id) {
    return builtIn<Sprite>(ResourceWeaponFolder + "/Symbol/" + numbered(PrefixWeaponPrefab, id));
}

// Finds a picture in a folder of built-in ones. Packages bring more of the same names.
Ref<Sprite> AssetsManager::item(const char* folder, const Text& name) const {
    // The key is the bare name without its folder, so a name that occurs in two folders shares one
    // entry in the cache.
    return builtIn(spriteIconItemCaches, name, folder + name);
}
Ref<Sprite> AssetsManager::GetSpritePackById(int id) { return item("Sprite/Pack/", numbered("Pack", id)); }
Ref<Sprite> AssetsManager::GetSpriteCashById(int id) { return item("Sprite/Item/", numbered("Cash", id)); }
Ref<Sprite> AssetsManager::GetSpriteGoldById(int id) { return item("Sprite/Item/", numbered("Gold", id)); }
Ref<Sprite> AssetsManager::GetSpriteIconBotById(int id) {
    return item("Sprite/IconBot/", "ID_" + Digits(id, 2));
}
Ref<Sprite> AssetsManager::GetSpriteItemByName(const Text& name) {
    return builtIn(spriteIconItemCaches, name, ResourceItemFolder + "/" + name);
}

Ref<Sprite> AssetsManager::GetMapByName(const Text& mapName) {
    // mapCache is filled by LoadAllMap and emptied when a defence map loads; after that a map is
    // loaded by its path again.
    return builtIn(mapCache, mapName, "Sprite/Map/" + mapName);
}
Ref<Sprite> AssetsManager::GetMapInMenuByName(const Text& mapName) { return GetMapByName(mapName + "_Menu"); }

Ref<Sprite> AssetsManager::GetSpriteFlagByName(const Text& regionName) {
    // A player without a region gets the picture called None.
    return builtIn<Sprite>(ResourceFlagFolder + "/" + (regionName.isEmpty() ? "None" : regionName));
}
Ref<Sprite> AssetsManager::GetSpriteAvatarById(int avatarId) {
    Text model = ConfigDataHelper::GetAvatartModelById(avatarId);
    // An avatar without a model name in the config falls back to a picture found by its number.
    return builtIn<Sprite>("Sprite/Avatar/" + (model.isEmpty() ? numbered("Avatar", avatarId) : model));
}

// ---- rewards

// The picture grows with the amount: the second for the smallest, up to the seventh, then the plain one.
static Text heapOf(const Text& name, int amount, std::initializer_list<int> limits) {
    // The limits must rise, and each includes its own value. For gold, 100 gives Gold2, 101 gives
    // Gold3, 4600 gives Gold7, and 4601 passes all six limits and gives plain Gold. Zero or less
    // gives Gold2 too.
    int size = 2;
    for (int limit : limits) {
        if (amount <= limit) return name + std::to_string(size);
        ++size;
    }
    return name;
}

// Gives the name of a picture, or a null text if the reward has none, which the caller must test.
// What ItemId means depends on RewardType: a currency in one case, a kind of multiplier in
// another.
static Text pictureOf(const RewardItem& reward) {
    switch (reward.RewardType) {
    case RewardType::Currency:
        // The lower end of the reward's range picks the heap. For cash, 22000 gives Cash3 and
        // 22001 gives Cash4.
        if (CurrencyId(reward.ItemId) == CurrencyId::Gold)
            return heapOf("Gold", reward.QuantityMin, {100, 220, 660, 1500, 2500, 4600});
        if (CurrencyId(reward.ItemId) == CurrencyId::Cash)
            return heapOf("Cash", reward.QuantityMin, {10000, 22000, 60000, 100000, 200000, 500000});
        return nullptr;
    case RewardType::Scale:
        // Multipliers show the plain picture whatever their size, and CashKill shares the one for
        // cash.
        switch (ScaleType(reward.ItemId)) {
        case ScaleType::Gold:
            return "Gold";
        case ScaleType::Cash:
        case ScaleType::CashKill:
            return "Cash";
        case ScaleType::Exp:
            return "Exp";
        case ScaleType::Energy:
            return "Energy";
        default:
            return nullptr;
        }
    case RewardType::Exp:
        return "Exp";
    case RewardType::Level:
        return "Level";
    case RewardType::Energy:
        return "Energy";
    case RewardType::RemoveAds:
        // A fixed picture of its own: heapOf stops at Gold7 and cannot arrive at this name.
        return "Gold10";
    default:
        return nullptr;
    }
}

// The reward must not be null. Kinds with a getter of their own are handled here by their id; the
// rest go through pictureOf and are looked up by name.
Ref<Sprite> AssetsManager::GetSpriteItemByRewardItem(const Ref<RewardItem>& reward) {
    switch (reward->RewardType) {
    case RewardType::Weapon:
        return GetImageWeaponById(reward->ItemId);
    case RewardType::Equipment:
        return GetSpriteArmorById(reward->ItemId);
    case RewardType::Booster:
        return GetSpriteBoosterById(reward->ItemId);
    case RewardType::Ammo:
        return GetSpriteAmmoBoxById(0, 0);
    case RewardType::Ticket:
        return GetSpriteTicketById(reward->ItemId);
    case RewardType::Turret:
        return GetSpriteTurretById(reward->ItemId);
    case RewardType::Avatar:
        return GetSpriteAvatarById(reward->ItemId);
    default:
        Text picture = pictureOf(*reward);
        // A null name ends here, so that no path is built from it.
        return picture ? GetSpriteItemByName(picture) : nullptr;
    }
}

// ---- models

Ref<SceneObject> AssetsManager::GetPrefabCrosshairByName(const Text& name) {
    return builtIn<SceneObject>("Crosshairs/" + name);
}
Ref<SceneObject> AssetsManager::GetPrefabFmAmmoById(int weaponId, int ammoType) {
    // Both numbers go into the name, the weapon's first and then the ammo type, with an underscore
    // between them.
    return builtIn<SceneObject>(numbered(numbered("Ammos/FM/Ammo", weaponId) + "_", ammoType));
}

Ref<SceneObject> AssetsManager::GetPrefabFmWeaponById(int id) {
    // The same text serves as cache key and file name. A model from a package is found here if
    // this prefix and number give the name under which the package functions cached it.
    Text key = numbered(PrefixWeaponPrefab, id);
    return builtIn(weaponCache, key, ConfigDataHelper::GetResourceFeatureWeaponFolder(id) + key);
}
Ref<SceneObject> AssetsManager::GetPrefabFmArmorById(int id) {
    Text key = numbered(PrefixArmorPrefab, id);
    return builtIn(armorCache, key, ResourceFeatureArmorFolder + key);
}
Ref<SceneObject> AssetsManager::GetPrefabFmTurretById(int id) {
    Text key = numbered(PrefixTurretPrefab, id);
    return builtIn(turretCache, key, ResourceFeatureTurretFolder + key);
}
Ref<SceneObject> AssetsManager::GetPrefabFmSupporterById(int id) {
    Text key = numbered("Supporter", id);
    return builtIn(supporterCache, key, "Supporters/FM/" + key);
}

Ref<SceneObject> AssetsManager::GetGameObjectTicketBy(const Ref<Ticket>& ticket, SceneObject* parent) {
    // A missing ticket and a ticket whose model is not found end alike: null is returned and
    // nothing is added to the parent.
    auto model = ticket ? builtIn<SceneObject>("Ticket/" + ticket->Model) : nullptr;
    if (!model) return nullptr;
    auto shown = instantiate(model, parent);
    // Puts the copy at the origin of its parent, whatever position the template was saved with.
    shown->setLocalPosition(Vec3(0));
    if (auto label = shown->getBelow<TicketItem>()) label->SetInfo(ticket);
    return shown;
}

Ref<SceneObject> AssetsManager::LoadPrefabOfLayer(const Text& nameLayer) {
    // Goes to the resources directly and not through builtIn, so layers load even when
    // TypeResourceLoad is AssetBundle.
    return resources().load<SceneObject>(("UI/Layers/" + nameLayer).view());
}

// ---- not used by the game

Ref<Sprite> AssetsManager::GetSpriteExpById(int id) {
    return builtIn<Sprite>(numbered("Sprite/Item/Exp", id));
}

Ref<Sprite> AssetsManager::GetImageLevel() { return builtIn<Sprite>("Sprite/Level/Level"); }

Ref<Sprite> AssetsManager::GetSpriteAmmoById(int, int) {
    return builtIn(spriteIconAmmoCaches, "Ammo", "Sprite/Ammo/Ammo");
}

Ref<Sprite> AssetsManager::GetID_WeaponShop(int id) {
    return builtIn(spriteIconWeaponCaches, numbered("ic_Weapon", id),
                   ResourceWeaponFolder + "/Icon_Weapon/ic_" + numbered(PrefixWeaponPrefab, id));
}

Ref<Sprite> AssetsManager::GetBGSpritePackMenuById(int id) {
    return item("Sprite/Pack/", numbered("BGPackMenu", id));
}
Ref<Sprite> AssetsManager::GetSpritePackMenuById(int id) {
    return item("Sprite/PackMenu/", numbered("PackMenu", id));
}

void AssetsManager::LoadAllMap() {
    // Cleared first, so that no map from an earlier load remains. The key is the sprite's name,
    // the same that GetMapByName asks for.
    mapCache.clear();
    for (auto& map : resources().loadAll<Sprite>("Sprite/Map/")) mapCache.set(map->name(), map);
}

Ref<Sprite> AssetsManager::GetMedalSymbolByType(MedalType type) {
    // The file must be called what namesOf gives for the value, so changing that name means
    // renaming the picture too.
    return builtIn<Sprite>("Sprite/Medal/" + Text(namesOf(type)->nameOf(int(type))));
}

Ref<SceneObject> AssetsManager::GetPrefabAIById(int Id) {
    return builtIn<SceneObject>(numbered("AI/AI", Id));
}
Ref<SceneObject> AssetsManager::GetPrefabTownById(int Id) {
    return builtIn<SceneObject>(numbered("Town/Town", Id));
}

void AssetsManager::GetPrefabFmWeaponByIdAsync(int id, LoadGameObjectDone functionDelegate) {
    // Calls back before it returns, unlike a real load in the background, so the caller must be
    // ready by then. The model passed may be null.
    functionDelegate(GetPrefabFmWeaponById(id));
}

Ref<SceneObject> AssetsManager::GetPrefabFmCharacterById(const Text& name) {
    return builtIn(characterCache, name, "Characters/FM/" + name);
}
Ref<SceneObject> AssetsManager::GetPrefabFmScopeById(const Text& name) {
    return builtIn(scopeCache, name, "Scopes/FM/" + name);
}
// The name and the callback are taken by value because the routine outlives the call. The result
// goes straight to the callback and into no cache, so each call loads again.
Routine AssetsManager::GetPrefabCharacterByNameAsync(Text name, LoadGameObjectDone finish) {
    auto loading = resources().loadLater<SceneObject>((ResourceCharacterFolder + "/" + name).view());
    co_await loading->done();
    finish(loading->asset<SceneObject>());
}

}
