/*
 * Opens the package of a map and starts loading the first scene in it, or gives null when manager,
 * package or scene is missing.
 */
#include "framework/packages/MapScene.h"
#include "engine/assets/Assets.h"
#include "framework/packages/TMK_AssetBundleManager.h"

namespace game {

Ref<engine::SceneLoading> loadMap(const Text& map) {
    auto packages = TMK_AssetBundleManager::Instance();
    if (packages) packages->LoadAssetBundle(map);
    auto package = packages ? packages->GetAssetBundle(map) : nullptr;
    auto scenes = package ? package->names("scene") : std::vector<Text>();
    if (scenes.empty()) return nullptr;
    auto scene = engine::Assets::get().loadScene(scenes.front());
    // Held back here, so that the caller decides when it begins.
    scene->allowActivation(false);
    return scene;
}

}
