#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Sprite.h"
#include "framework/messaging/Messages.h"
#include "framework/packages/TMK_AssetBundleManager.h"

namespace engine {
class Camera;
class Image;
class SoundClip;
class Translations;
}

namespace game {

struct MetaFile;
struct RewardItem;
struct Ticket;

ENUM(TypeResource, int32_t, ResourceFolder = 0, AssetBundle = 1);

// Finds pictures and models by the ids and names that the configuration gives things. Some come with the
// game; others lie in packages (AssetBundleName.h), which a screen looks for, and downloads, before it asks
// here.
//
//     if (assets->HaveFmTurret(id))
//         show(assets->GetBundlePrefabFmTurretById(id));
//     else {
//         assets->AddTurretListener(id, {this, &C_X::OnProgress});     // 0 to 1
//         if (!assets->HaveFmTurretDownload(id)) assets->DownloadAssetBundleFmTurretById(id);
//     }
//
// What was found is kept, also that there is nothing; what a package brings counts before what came with the
// game. Everything that is not there is null. One manager lives for the whole run. What the game uses stands
// first, the other operations at the end.
//
// The sources: this name for what comes with the game, .Packages, .Downloads, and .Pictures for portraits
// from the social network and the model that the menu shows.
class AssetsManager : public Component {
    COMPONENT(AssetsManager, Component);
    FIELD(TypeResourceLoad, TypeResource);  // AssetBundle: nothing that came with the game is given
    // Where built-in things lie, and how their names begin.
    FIELD_WITH(ResourceWeaponFolder, "Sprite/Weapon", Text);
    FIELD_WITH(PrefixWeaponPrefab, "Weapon", Text);
    FIELD_WITH(ResourceFeatureArmorFolder, "Armors/FM/", Text);
    FIELD_WITH(PrefixArmorPrefab, "Armor", Text);
    FIELD_WITH(ResourceFeatureTurretFolder, "Turrets/FM/", Text);
    FIELD_WITH(PrefixTurretPrefab, "Turret", Text);
    FIELD_WITH(ResourceFlagFolder, "Flag", Text);
    FIELD_WITH(ResourceCharacterFolder, "Characters", Text);
    FIELD_WITH(ResourceItemFolder, "Sprite/Item", Text);
    FIELD(DefaultAvatar, Ref<Sprite>);         // of players without a portrait of their own
    FIELD(LoadingSources, List<Ref<Sprite>>);  // behind loading screens, by the mission reached

public:
    static Ref<AssetsManager> Instance();

    // ---- pictures of things
    Ref<Sprite> GetSpriteTicketById(int id);
    Ref<Sprite> GetSpriteArmorById(int id);
    Ref<Sprite> GetSpriteTurretById(int id);
    Ref<Sprite> GetSpriteSupporterById(int id);
    Ref<Sprite> GetSpriteBoosterById(int id);
    Ref<Sprite> GetSpriteTipById(int id);
    Ref<Sprite> GetSpriteAmmoBoxById(int weaponId, int ammoType);  // one for all
    Ref<Sprite> GetImageWeaponById(int id);
    Ref<Sprite> GetImageSymbolWeaponById(int id);
    Ref<Sprite> GetSpritePackById(int id);
    Ref<Sprite> GetSpriteCashById(int id);
    Ref<Sprite> GetSpriteGoldById(int id);
    Ref<Sprite> GetSpriteItemByName(const Text& name);
    Ref<Sprite> GetSpriteItemByRewardItem(const Ref<RewardItem>& reward);
    Ref<Sprite> GetSpriteIconBotById(int id);
    Ref<Sprite> GetMapByName(const Text& mapName);
    Ref<Sprite> GetMapInMenuByName(const Text& mapName);
    Ref<Sprite> GetSpriteFlagByName(const Text& regionName);
    Ref<Sprite> GetSpriteAvatarById(int avatarId);

    // ---- models that come with the game
    Ref<SceneObject> GetPrefabCrosshairByName(const Text& name);
    Ref<SceneObject> GetPrefabFmAmmoById(int weaponId, int ammoType);
    Ref<SceneObject> GetPrefabFmWeaponById(int id);
    Ref<SceneObject> GetPrefabFmArmorById(int id);
    Ref<SceneObject> GetPrefabFmTurretById(int id);
    Ref<SceneObject> GetPrefabFmSupporterById(int id);
    Ref<SceneObject> GetGameObjectTicketBy(const Ref<Ticket>& ticket, SceneObject* parent);  // a new one
    Ref<SceneObject> LoadBundlePrefabOfLayer(const Text& nameLayer) { return LoadPrefabOfLayer(nameLayer); }

    // ---- models in packages
    Ref<SceneObject> GetBundlePrefabFmWeaponById(int weaponId);
    void GetBundlePrefabFmWeaponByIdAsync(int weaponId, LoadGameObjectDone functionDelegate);
    Ref<SceneObject> GetBundlePrefabFmArmorById(int itemId);
    Ref<SceneObject> GetBundlePrefabFmTurretById(int itemId);
    Ref<SceneObject> GetBundlePrefabFmSupporterById(int itemId);
    Ref<SceneObject> GetBundlePrefabFmCharacterById(const Text& name);
    Ref<SceneObject> GetBundlePrefabFmScopeById(const Text& name);

    // ---- whole packages, read at the first question
    Ref<SceneObject> LoadBundleFPPrefabScope(const Text& name);
    void CleanBotCache() { prefabBotCaches.clear(); }  // which only LoadBundlePrefabOfBot fills, below

    // ---- is the package here, or on its way?
    bool HaveFmWeapon(int id);
    bool HaveFmTurret(int id);
    bool HaveFmArmor(int id);
    bool HaveFmSupporter(int id);
    bool HaveFmScope(int weaponId);
    bool HaveFmScope(int weaponId, int scopeLevel);  // whether the weapon carries one that shows
    bool HaveFmWeaponDownload(int id);
    bool HaveFmTurretDownload(int id);
    bool HaveFmArmorDownload(int id);
    bool HaveFmSupporterDownload(int id);
    bool HaveFmScopeDownload();

    // ---- fetching a package. It is fetched once, whoever asks; all who listen hear of it.
    using Progress = Action<void(float)>;  // ends with exactly 1; a failure says nothing
    void DownloadAssetBundleFmWeaponById(int id);
    void DownloadAssetBundleFmTurretById(int id);
    void DownloadAssetBundleFmArmorById(int id);
    void DownloadAssetBundleFmSupporterById(int id);
    void DownloadAssetBundleFmScope();
    void AddWeaponListener(int id, Progress listener);
    void AddTurretListener(int id, Progress listener);
    void AddArmorListener(int id, Progress listener);
    void AddSupporterListener(int id, Progress listener);
    void AddScopeListener(int id, Progress listener);
    void RemoveWeaponListener(int id, const Progress& listener);
    void RemoveTurretListener(int id, const Progress& listener);
    void RemoveArmorListener(int id, const Progress& listener);
    void RemoveSupporterListener(int id, const Progress& listener);
    void RemoveScopeListener(int id, const Progress& listener);
    const Ref<TED_VoidMessage<Ref<MetaFile>>> DownloadCompleted = make<TED_VoidMessage<Ref<MetaFile>>>();

    // ---- portraits from the social network. The image keeps what it shows when there is none.
    void GetSpriteAvatarByFacebookId(Ref<Image> imageToDisplay, Text id, bool forceGet);  // the player's own
    void GetSpriteOtherAvatarByFacebookId(Ref<Image> imageToDisplay, Text id);
    void ClearAvatar() { avatar = nullptr; }

    // ---- the model in the menu: what the camera tagged "PivotCamera" sees, as a picture
    Ref<Sprite> GetTexture();
    Ref<Sprite> ResizeTexture();  // after the quality of graphics has changed
    void ReleaseRenderTexture();

    // ---- only this class calls them
    Ref<SceneObject> LoadPrefabOfLayer(const Text& nameLayer);  // a screen
    static bool HaveAsset(const Text& assetName);
    void ProcessAsset(const Ref<MetaFile>& meta, bool useBackupUrl);  // fetches a package
    Ref<engine::Camera> Camera();                                     // with the tag "PivotCamera"

    void onActivated() override;
    void onDeactivated() override;
    void onLowMemory() override;

private:
    // What was found under a name; null for what is not there.
    template <class T> struct Cache : Map<Text, Ref<T>> {
        Cache() : Map<Text, Ref<T>>(Map<Text, Ref<T>>::empty()) {}
    };
    template <class T> Ref<T> builtIn(const Text& path) const;
    template <class T> Ref<T> builtIn(const Cache<T>& cache, const Text& key, const Text& path) const;
    Ref<SceneObject> inPackage(const Cache<SceneObject>& cache, const Text& package, const Text& name) const;
    template <class T> Ref<T> inWhole(const Cache<T>& cache, const Text& package, const Text& name) const;
    Ref<Sprite> item(const char* folder, const Text& name) const;
    static Text numbered(const Text& name, int id) { return name + std::to_string(id); }

    void SceneLoaded(Text scene);
    void SceneUnloaded(Text scene);

    bool isDownloading(const Text& package) const { return downloadQue.contains(package); }
    void startDownload(const Text& package);
    void addListener(const Text& package, Progress listener);
    void removeListener(const Text& package, const Progress& listener);
    Routine DownloadAssetBundleAsync(Text url, Ref<MetaFile> meta);
    void PushKeyDownload(const Text& key, float value);
    void RemoveKeyDownload(const Text& key, bool isFinish);

    Routine showPortrait(Ref<Image> image, Text id, bool isOwn, bool isForced);

    Cache<SceneObject> characterCache, scopeCache, weaponCache, armorCache, turretCache, supporterCache,
        prefabFMAmmoCaches, prefabLayerCaches, prefabTPWeaponCaches, prefabBotCaches, prefabFPScopeCaches;
    Cache<Sprite> mapCache, spriteIconWeaponCaches, spriteSymbolWeaponCaches, spriteIconAmmoCaches,
        spriteIconItemCaches, spriteMapCaches;
    Ref<SceneObject> parachuteObj;

    List<Text> downloadQue = List<Text>::empty();  // also those that have come
    Map<Text, List<Progress>> downloadProgress = Map<Text, List<Progress>>::empty();

    Ref<Sprite> avatar;         // the player's own portrait
    Cache<Sprite> avatarCache;  // those of others, by their ids
    Ref<engine::Camera> m_Camera;
    Ref<Sprite> texture;

public:
    // ---- not used by the game
    // Pictures that come with the game
    Ref<Sprite> GetSpriteExpById(int id);
    Ref<Sprite> GetImageLevel();
    Ref<Sprite> GetSpriteAmmoById(int weaponId, int ammoType);  // one for all
    Ref<Sprite> GetID_WeaponShop(int id);
    Ref<Sprite> GetBGSpritePackMenuById(int id);
    Ref<Sprite> GetSpritePackMenuById(int id);
    Ref<Sprite> GetMedalSymbolByType(MedalType type);
    void LoadAllMap();
    bool HaveLoadAllMap() const { return !mapCache.isEmpty(); }
    // Models that come with the game
    Ref<SceneObject> GetPrefabAIById(int Id);
    Ref<SceneObject> GetPrefabTownById(int Id);
    void GetPrefabFmWeaponByIdAsync(int id, LoadGameObjectDone functionDelegate);
    Ref<SceneObject> GetPrefabFmCharacterById(const Text& name);
    Ref<SceneObject> GetPrefabFmScopeById(const Text& name);
    Routine GetPrefabCharacterByNameAsync(Text name, LoadGameObjectDone finish);
    // Whole packages, read at the first question
    Ref<Sprite> LoadBundleSpriteIconWeapon(const Text& name);
    Ref<Sprite> LoadBundleSpriteSymbolWeapon(const Text& name);
    Ref<Sprite> LoadBundleSpriteIconAmmo(const Text& name);
    Ref<Sprite> LoadBundleSpriteIconItem(const Text& name);
    Ref<Sprite> LoadBundleSpriteIconMap(const Text& name);
    Ref<SceneObject> LoadBundlePrefabFMAmmo(const Text& name);
    Ref<SceneObject> LoadBundlePrefabOfTPWeapon(const Text& name);
    Ref<SceneObject> LoadBundlePrefabOfBot(const Text& name);
    Ref<SceneObject> LoadBundleFMPrefabScope(const Text& name);
    Routine GetBundlePrefabUIFeatureAssync();           // screens, over several frames
    Ref<SceneObject> GetDuPrefab(const Text& botName);  // the parachute: the first one found stays
    List<Ref<SoundClip>> GetAllBundleSoundTheme();      // music of battles
    Ref<Translations> GetI2();                          // newer texts
    bool HaveI2() { return HaveAsset("i2"); }
    // The package of characters
    bool HaveFmCharacter();
    bool HaveFmCharacterDownload();
    void DownloadAssetBundleFmCharacter();
    void AddCharacterListener(int id, Progress listener);
    void RemoveCharacterListener(int id, const Progress& listener);
    // All models of a package, ahead of time
    Routine LoadAllWeaponAsync(Text assetName);
    Routine LoadAllArmorAsync(Text assetName);
    Routine LoadAllTurretAsync(Text assetName);
    Routine LoadAllSupporterAsync(Text assetName);
    const Ref<TED_VoidMessage<float>> DownloadProgress = make<TED_VoidMessage<float>>();  // of these, 0 to 1

private:
    struct Preloading {  // requests still open, and in all
        int open = 0, total = 0;
    };
    Routine loadAll(Text package, List<int> ids, Text prefix, const Cache<SceneObject>& cache,
                    Preloading& amount);
    Preloading weapons_, armors_, turrets_, supporters_;
};

}
