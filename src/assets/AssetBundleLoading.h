#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Image;
class Slider;
}

namespace game {

// How much of a package has come, on a screen that waits for it. It can listen by itself:
//     assets->AddTurretListener(id, {bar, &AssetBundleLoading::SetValue});
class AssetBundleLoading : public Component {
    COMPONENT(AssetBundleLoading, Component);
    FIELD(downloadBarImg, Ref<Slider>);
    FIELD(imageMagical, Ref<Image>);  // shines over the bar until it is full

public:
    void SetValue(float value);  // 0 to 1; shows the widget
    void HideThis();
};

}
