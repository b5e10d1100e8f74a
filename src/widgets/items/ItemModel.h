#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ListenerList.h"
#include "game.h"

namespace game {

class AssetBundleLoading;

// Corners of all that a model shows, in the world; with what is hidden now, too.
std::vector<Vec3> CornersOf(const SceneObject& model, bool withHidden = false);

// The menu model of a weapon, a turret, an armour or a supporter: there at once where its package is, else
// when that has been downloaded. Turrets carry the player's own machine gun: none is sold with them. Screens
// that show one hear `onReady`, which may come inside `Load`.
class ItemModel : public Component {
    COMPONENT(ItemModel, Component);
    OPTIONAL_FIELD(assetBundleLoading, Ref<AssetBundleLoading>);  // shows while the package comes

public:
    ListenerList<> onReady;

    // A copy under `parent`, on its layer, in place of the last one. Of the same item the model stays.
    void Load(CollectItemType kind, int id, const Ref<SceneObject>& parent);
    void Clear();
    const Ref<SceneObject>& Model() const { return model_; }  // null until it is ready

    void onDestroyed() override { Clear(); }

private:
    void DownloadProgress(float progress);

    CollectItemType kind_{};
    int id_ = -1, gun_ = 0;
    Ref<SceneObject> parent_, model_;
};

}
