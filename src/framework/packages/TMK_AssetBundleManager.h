#pragma once
#include "engine/assets/Package.h"
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

using LoadGameObjectDone = Action<void(Ref<SceneObject>)>;  // null when there is no such template
using LoadTextAssetDone = Action<void(Ref<TextAsset>)>;

// Something asked of the packages: a template, or that a package be closed.
struct TMK_ASPrefabQueue : Object {
    bool Cancel = false;   // whoever asked for a template may drop it
    bool IsLoad = true;    // false: close the package
    bool IsForce = false;  // and destroy what was loaded from it
    Text NameAb, NameAsset;
    Ref<SceneObject> ObjParent;  // who asked; nothing is delivered once it is gone
    LoadGameObjectDone FinishDelegate;
};

// The packages that are open, by their names in lower case; a name in other letters finds them too. They are
// opened from the player's data folder, where downloads put them, and stay open until somebody closes them.
// One manager lives for the whole run.
class TMK_AssetBundleManager : public Component {
    COMPONENT(TMK_AssetBundleManager, Component);
    // Templates are loaded and packages closed one at a time, in the order in which they were asked for. Else
    // all at once, and results come as they are ready.
    FIELD(IsQueuePrefabAsync, bool);
    FIELD_WITH(MaxAssetUnload, 5, int);  // closed packages after which memory is cleared

public:
    static Ref<TMK_AssetBundleManager> Instance();

    Map<Text, Ref<Package>> CurAssets = Map<Text, Ref<Package>>::empty();

    // ---- packages. One that is missing or broken is logged and does not open;
    // the broken file is deleted.
    void LoadAssetBundle(Text keyName);                                         // within the call
    Routine LoadAssetBundleASync(Text keyName, Action<void()> finishDelegate);  // called only when it is open
    Ref<Package> GetAssetBundle(Text keyName);                                  // null when it is not open

    // ---- what is in them. These open the package first.
    Ref<SceneObject> GetPrefabInAssetBundle(Text nameAB, Text nameAsset);
    // The request, which can be cancelled while it waits; null when nothing waits.
    Ref<TMK_ASPrefabQueue> GetPrefabInAssetBundleAsync(Text nameAB, Text nameAsset,
                                                       Ref<SceneObject> objParent,
                                                       LoadGameObjectDone functionDelegate);
    Routine GetPrefabInAssetBundleAsyncImmediate(Ref<TMK_ASPrefabQueue> asPrefab);

    // ---- closing. With `isForce`, what was loaded from the package is destroyed too.
    void Unload(Text keyName, bool isForce);  // in turn
    void UnloadAsset(Text keyName, bool isForce);
    void UnloadAssetAvoidQueue(Text keyName, bool isForce);  // without clearing memory
    void ReleaseMemory(Action<void()> finishDelegate);
    Routine UnloadAllUnusedAssets(Action<void()> finishDelegate = nullptr);
    void Clean();  // forgets everything and closes nothing

    void onCreated() override;
    void onFrame() override;

private:
    void finish(const Ref<TMK_ASPrefabQueue>& request);
    bool isWantedLater(const TMK_ASPrefabQueue& unloading) const;

    List<Ref<TMK_ASPrefabQueue>> _queuePrefabs = List<Ref<TMK_ASPrefabQueue>>::empty();
    Ref<TMK_ASPrefabQueue> inWork_;                       // from the queue, where it stays until it is done
    List<Text> _listAssetUnloaded = List<Text>::empty();  // since memory was last cleared

public:
    // ---- not used by the game
    Ref<TextAsset> GetTextAssetInAssetBundle(Text nameAB, Text nameAsset);
    Routine GetTextAssetInAssetBundleAsync(Text nameAB, Text nameAsset, LoadTextAssetDone functionDelegate);
    void UnloadAssetBundleFromMem(Text keyName);  // only forgets it, under exactly this name
    void UnloadAll(List<Text> ignores, bool isForce, Action<void()> finishDelegate);
};

}
