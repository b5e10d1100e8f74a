#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Changes scenes by way of a small one, "Loader", in which this component lets go of the old scene's packages
// before it loads those of the next:
//
//     TMK_SceneLoader::PrepareChangeScene("Harbour", {"weapons", "harbour_props"}, "harbour");
//     TMK_SceneLoader::StartChangeScene();
class TMK_SceneLoader : public Component {
    COMPONENT(TMK_SceneLoader, Component);
    FIELD_WITH(IsAutoStart, true, bool);
    FIELD_WITH(IsAutoFinish, true, bool);

public:
    static Text NextScene, NameAbOfScene;
    static List<Text> AssetBundles;      // to load, in order
    static List<Text> PrevAssetBundles;  // of the last change

    void ManualFinish();

    void onFirstFrame() override;

private:
    Routine Change();

    List<Text> ignores_;
    Action<void()> finishDelegate_;

public:
    // ---- not used by the game
    // The list is kept, not copied; the scene's own package is added to it.
    static void PrepareChangeScene(const Text& nameScene, const List<Text>& assetBundles,
                                   const Text& nameAbOfScene);
    static void StartChangeScene();
    // The packages in `ignores` stay loaded.
    void ManualStart(const List<Text>& ignores, Action<void()> finishDelegate = nullptr);
};

}
