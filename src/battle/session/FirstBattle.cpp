/*
 * Picks the map of the tutorial battle, records it with the mode in the player's data, and loads a
 * map's scene from its package.
 */
#include "battle/session/FirstBattle.h"
#include "config/model/Modes.h"
#include "engine/assets/Assets.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"

namespace game {

Text FirstBattle::MapName() {
    Text map = ConfigDataHelper::GetTutorialConfig()->MapName;
    return map.isEmpty() ? "scene_Dunecrest1" : map;
}

void FirstBattle::Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account) {
    Config::PlayerData->ChooseModeAndMap(mode, modeIndex, MapName());
    Config::PlayerData->Convert(account);
}

Ref<engine::SceneLoading> loadMap(const Text& map) {
    auto packages = TMK_AssetBundleManager::Instance();
    if (packages) packages->LoadAssetBundle(map);
    auto package = packages ? packages->GetAssetBundle(map) : nullptr;
    auto scenes = package ? package->names("scene") : std::vector<Text>();
    // No package manager, no package and no scene in the package all end here as null.
    if (scenes.empty()) return nullptr;
    auto scene = engine::Assets::get().loadScene(scenes.front());
    // The scene loads but stays inactive until the caller allows its activation.
    scene->allowActivation(false);
    return scene;
}

}
