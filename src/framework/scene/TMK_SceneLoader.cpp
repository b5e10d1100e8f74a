/*
 * Carries a scene change across the load of "Loader" in static fields, which outlive the
 * component. PrepareChangeScene fills them, StartChangeScene loads "Loader", and there Change runs
 * as a routine: it unloads old packages, sweeps, opens the new ones one after another and goes on
 * to NextScene. Either onFirstFrame starts it or, with IsAutoStart off, ManualStart does.
 */
#include "framework/scene/TMK_SceneLoader.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "text/Casing.h"

namespace game {

REGISTER_COMPONENT(TMK_SceneLoader);

Text TMK_SceneLoader::NextScene, TMK_SceneLoader::NameAbOfScene;
List<Text> TMK_SceneLoader::AssetBundles, TMK_SceneLoader::PrevAssetBundles;

void TMK_SceneLoader::PrepareChangeScene(const Text& nameScene, const List<Text>& assetBundles,
                                         const Text& nameAbOfScene) {
    NextScene = nameScene;
    AssetBundles = assetBundles;
    NameAbOfScene = nameAbOfScene;
}

void TMK_SceneLoader::StartChangeScene() {
    if (!NameAbOfScene.isEmpty()) {
        if (!AssetBundles) AssetBundles = List<Text>::empty();
        // Goes last in the list, so the scene's package is opened after the others.
        AssetBundles.add(NameAbOfScene);
    }
    world().setTimeScale(1);
    Assets::get().loadScene("Loader");
}

void TMK_SceneLoader::onFirstFrame() {
    if (IsAutoStart) startRoutine(Change());
}
void TMK_SceneLoader::ManualStart(const List<Text>& ignores, Action<void()> finishDelegate) {
    ignores_ = ignores;
    finishDelegate_ = std::move(finishDelegate);
    startRoutine(Change());
}
void TMK_SceneLoader::ManualFinish() { Assets::get().loadScene(NextScene); }

// Packages go by their names in small letters.
static void unload(const List<Text>& names, bool named) {
    auto packages = Assets::get().openPackages();
    for (auto& package : packages)
        if ((names && names.contains(toLower(package->name()))) == named) package->unload(true);
}

Routine TMK_SceneLoader::Change() {
    if (PrevAssetBundles) {
        auto previous = List<Text>::empty();
        for (auto& name : PrevAssetBundles) previous.add(toLower(name));
        unload(previous, true);
    }
    // Without ignores_ the test is false for each package, so whatever is still open goes. Package
    // names are compared in small letters, so those in ignores_ must be written that way.
    unload(ignores_, false);
    co_await Assets::get().sweep()->done();
    for (int i = 0; AssetBundles && i < AssetBundles.size(); ++i) {
        Text name = AssetBundles[i];
        auto loading = Assets::get().openLater(Folders::writable() / toLower(name).str());
        co_await loading->done();
        if (loading->package() && name == NameAbOfScene)
            co_await loading->package()->loadAllLater<SceneObject>()->done();
    }
    // A copy, since AssetBundles may be the caller's own list and change before the next run reads
    // this.
    PrevAssetBundles = AssetBundles ? AssetBundles.copy() : nullptr;
    std::exchange(finishDelegate_, nullptr)();
    if (IsAutoFinish) ManualFinish();
}

}
