/*
 * Keeps downloaded packages open under lower-case names and hands out what is in them. A request
 * for a template either runs at once or joins _queuePrefabs, from which onFrame starts one load at
 * a time; inWork_ holds back the next until finish frees it. Unload puts closings into the same
 * queue, so they do not overtake loads asked for earlier. UnloadAsset takes a package out of
 * CurAssets and then sweeps unused assets, and ReleaseMemory also starts the count of closed
 * packages anew.
 */
#include "framework/packages/TMK_AssetBundleManager.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/TMK_FileHelper.h"

namespace game {

REGISTER_COMPONENT(TMK_AssetBundleManager);

static Ref<TMK_AssetBundleManager> instance;

Ref<TMK_AssetBundleManager> TMK_AssetBundleManager::Instance() {
    // Searched for again on each call until one is found, then kept.
    if (!instance) instance = world().find<TMK_AssetBundleManager>();
    return instance;
}

void TMK_AssetBundleManager::onCreated() { object()->root()->setSurvivesSceneChange(true); }

// ---- opening

// Missing, it is fetched again by whoever wants it next.
static void discard(const Text& key) {
    Log::error("Load AB error " + key.str());
    TMK_FileHelper::DeleteFile(key);
}

void TMK_AssetBundleManager::LoadAssetBundle(Text keyName) {
    Text key = AssetBundleName::Key(keyName);
    // An open package stays as it is, so callers may ask for it before each use.
    if (CurAssets.has(key)) return;
    if (!TMK_FileHelper::Exists(key, true))
        return Log::error(TMK_FileHelper::GetDataPath(key).str() + " not found");
    auto bytes = TMK_FileHelper::LoadBinaryFromFile(key, true);
    // A file that exists but cannot be read is treated like a broken one: open is not tried, and
    // the file is discarded.
    if (auto package = bytes ? Assets::get().open(bytes) : nullptr)
        CurAssets.set(key, package);
    else
        discard(key);
}

Routine TMK_AssetBundleManager::LoadAssetBundleASync(Text keyName, Action<void()> finishDelegate) {
    Text key = AssetBundleName::Key(keyName);
    if (!CurAssets.has(key)) {
        Text path = TMK_FileHelper::GetDataPath(key);
        if (!TMK_FileHelper::Exists(key, true)) {
            Log::error(path.str() + " not found");
            co_return;
        }
        auto loading = Assets::get().openLater(path.str());
        co_await loading->done();
        if (loading->package()) CurAssets.set(key, loading->package());
        // It may have been opened by somebody else meanwhile.
        if (!CurAssets.has(key)) {
            discard(key);
            co_return;
        }
    }
    // Callers that pass null wait for the routine instead, and then ask GetAssetBundle whether the
    // package opened.
    finishDelegate();
}

Ref<Package> TMK_AssetBundleManager::GetAssetBundle(Text keyName) {
    Text key = AssetBundleName::Key(keyName);
    auto package = CurAssets.get(key);
    if (!package) Log::info("Can not find key in dictionary asset bundle loaded : " + key.str());
    return package;
}

// ---- what is in them

template <class T> static Ref<T> find(TMK_AssetBundleManager& manager, const Text& nameAB, const Text& name) {
    manager.LoadAssetBundle(nameAB);
    // A package that did not open shows up here as null, so LoadAssetBundle needs no result of its
    // own.
    auto package = manager.GetAssetBundle(nameAB);
    return package ? package->load<T>(name.view()) : nullptr;
}
Ref<SceneObject> TMK_AssetBundleManager::GetPrefabInAssetBundle(Text nameAB, Text nameAsset) {
    return find<SceneObject>(*this, nameAB, nameAsset);
}
Ref<TextAsset> TMK_AssetBundleManager::GetTextAssetInAssetBundle(Text nameAB, Text nameAsset) {
    return find<TextAsset>(*this, nameAB, nameAsset);
}

Ref<TMK_ASPrefabQueue>
TMK_AssetBundleManager::GetPrefabInAssetBundleAsync(Text nameAB, Text nameAsset, Ref<SceneObject> objParent,
                                                    LoadGameObjectDone functionDelegate) {
    auto request = make<TMK_ASPrefabQueue>();
    request->NameAb = nameAB;
    request->NameAsset = nameAsset;
    request->ObjParent = objParent;
    request->FinishDelegate = functionDelegate;
    // onFrame picks the request up later, so even with an empty queue nothing loads within this
    // call.
    if (IsQueuePrefabAsync) {
        _queuePrefabs.add(request);
        return request;
    }
    startRoutine(GetPrefabInAssetBundleAsyncImmediate(request));
    return nullptr;
}

Routine TMK_AssetBundleManager::GetPrefabInAssetBundleAsyncImmediate(Ref<TMK_ASPrefabQueue> asPrefab) {
    co_await LoadAssetBundleASync(asPrefab->NameAb, nullptr);
    auto package = GetAssetBundle(asPrefab->NameAb);
    // Without the package there is no callback, but finish must still run: as long as inWork_ is
    // set, onFrame starts nothing else.
    if (!package) {
        finish(asPrefab);
        co_return;
    }
    auto loading = package->loadLater<SceneObject>(asPrefab->NameAsset.view());
    co_await loading->done();
    // The package is in use again, so it no longer counts among the closed ones.
    _listAssetUnloaded.remove(AssetBundleName::Key(asPrefab->NameAb));
    finish(asPrefab);  // before the callback, whose failure must not hold up the others
    // Cancel is looked at here because it may have been set during the waits above. When nothing
    // is delivered, the package is given back without force; with the queue on, that closing waits
    // behind the loads already asked for.
    if (asPrefab->ObjParent && asPrefab->FinishDelegate && !asPrefab->Cancel)
        asPrefab->FinishDelegate(loading->asset<SceneObject>());
    else
        Unload(asPrefab->NameAb, false);
}

Routine TMK_AssetBundleManager::GetTextAssetInAssetBundleAsync(Text nameAB, Text nameAsset,
                                                               LoadTextAssetDone functionDelegate) {
    // Texts go past the queue: they neither wait for inWork_ nor can be cancelled. If the package
    // does not open, the callback is not called.
    co_await LoadAssetBundleASync(nameAB, nullptr);
    auto package = GetAssetBundle(nameAB);
    if (!package) co_return;
    auto loading = package->loadLater<TextAsset>(nameAsset.view());
    co_await loading->done();
    functionDelegate(loading->asset<TextAsset>());
}

// ---- the queue

void TMK_AssetBundleManager::finish(const Ref<TMK_ASPrefabQueue>& request) {
    _queuePrefabs.remove(request);
    // Requests that ran outside the queue end here too, so the place is freed only by the one that
    // holds it.
    if (inWork_ == request) inWork_ = nullptr;
}

// onFrame asks this when a closing has reached the front, so the loads found here were asked for
// after it. With "close A, load A" waiting, the closing finds the load and leaves A open, which
// saves opening it again.
bool TMK_AssetBundleManager::isWantedLater(const TMK_ASPrefabQueue& unloading) const {
    for (auto& request : _queuePrefabs)
        if (request->IsLoad && request->NameAb == unloading.NameAb) return true;
    return false;
}

// Starts one request a frame at most.
void TMK_AssetBundleManager::onFrame() {
    if (!IsQueuePrefabAsync || inWork_ || _queuePrefabs.isEmpty()) return;
    auto request = _queuePrefabs.first();
    // Cancelled before its turn: dropped without opening the package or calling back.
    if (request->IsLoad && request->Cancel) {
        Log::warning("Cancel load " + request->NameAb.str());
        finish(request);
    } else if (request->IsLoad) {
        // The request is still first in the queue while it loads; without inWork_ the next frame
        // would start it a second time.
        inWork_ = request;
        startRoutine(GetPrefabInAssetBundleAsyncImmediate(request));
    } else {
        finish(request);
        if (!isWantedLater(*request)) UnloadAsset(request->NameAb, request->IsForce);
    }
}

// ---- closing

void TMK_AssetBundleManager::Unload(Text keyName, bool isForce) {
    if (!IsQueuePrefabAsync) return UnloadAsset(keyName, isForce);
    auto request = make<TMK_ASPrefabQueue>();
    request->IsLoad = false;
    request->NameAb = keyName;
    request->IsForce = isForce;
    _queuePrefabs.add(request);
}

void TMK_AssetBundleManager::UnloadAsset(Text keyName, bool isForce) {
    Text key = AssetBundleName::Key(keyName);
    if (!CurAssets.has(key)) return;
    UnloadAssetAvoidQueue(key, isForce);
    // A name counts once, however often its package is closed. With the default limit of 5, the
    // fifth name goes to ReleaseMemory, which empties the list, so the log line below then shows
    // 0.
    if (!_listAssetUnloaded.contains(key)) _listAssetUnloaded.add(key);
    if (_listAssetUnloaded.size() < MaxAssetUnload)
        startRoutine(UnloadAllUnusedAssets());
    else
        ReleaseMemory(nullptr);
    Log::warning("listAssetUnloaded.Count = " + std::to_string(_listAssetUnloaded.size()));
}

void TMK_AssetBundleManager::UnloadAssetAvoidQueue(Text keyName, bool isForce) {
    Text key = AssetBundleName::Key(keyName);
    auto package = CurAssets.get(key);
    // Forgotten before it is closed, so that nobody gets it from CurAssets while it unloads.
    CurAssets.remove(key);
    if (package) package->unload(isForce);
}

void TMK_AssetBundleManager::UnloadAssetBundleFromMem(Text keyName) { CurAssets.remove(keyName); }

void TMK_AssetBundleManager::UnloadAll(List<Text> ignores, bool isForce, Action<void()> finishDelegate) {
    _queuePrefabs.clear();
    if (IsQueuePrefabAsync) {
        // A stopped load does not reach finish, so inWork_ has to be cleared here; otherwise
        // onFrame would start nothing more.
        stopRoutines();
        inWork_ = nullptr;
    }
    auto names = List<Text>::empty();
    // The names are collected first, because closing removes entries from CurAssets and would
    // disturb a walk over it.
    for (auto& open : CurAssets) names.add(open.key);
    // The names in ignores are compared as they stand with the lower-case keys.
    for (auto& name : names)
        if (!ignores || !ignores.contains(name)) UnloadAssetAvoidQueue(name, isForce);
    ReleaseMemory(finishDelegate);
}

void TMK_AssetBundleManager::ReleaseMemory(Action<void()> finishDelegate) {
    _listAssetUnloaded.clear();
    startRoutine(UnloadAllUnusedAssets(finishDelegate));
}

Routine TMK_AssetBundleManager::UnloadAllUnusedAssets(Action<void()> finishDelegate) {
    // Whoever passed finishDelegate hears of it only once the sweep is done.
    co_await Assets::get().sweep()->done();
    finishDelegate();
}

void TMK_AssetBundleManager::Clean() {
    CurAssets = Map<Text, Ref<Package>>::empty();
    _queuePrefabs = List<Ref<TMK_ASPrefabQueue>>::empty();
    _listAssetUnloaded = List<Text>::empty();
}

}
