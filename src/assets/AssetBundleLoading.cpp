#include "assets/AssetBundleLoading.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"

namespace game {

REGISTER_COMPONENT(AssetBundleLoading);

// Downloads go on when their screen has closed; what they tell then is for nobody.

void AssetBundleLoading::SetValue(float value) {
    Ref<SceneObject> widget(object());
    if (!widget) return;
    widget->setActive(true);
    if (!downloadBarImg) return;
    downloadBarImg->setValue(value);
    if (downloadBarImg->value() >= 0.999f && imageMagical) imageMagical->object()->setActive(false);
}

void AssetBundleLoading::HideThis() {
    if (Ref<SceneObject> widget(object()); widget) widget->setActive(false);
}

}
