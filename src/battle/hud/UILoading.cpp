#include "battle/hud/UILoading.h"
#include "battle/hud/Panel.h"
#include "battle/session/LoadingPicture.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(UILoading);

void UILoading::onCreated() {
    if (auto picture = centerImage ? loadingPicture() : nullptr) centerImage->setPicture(picture);
}

void UILoading::onFirstFrame() {
    constexpr float Patience = 15;
    callLater([] { Assets::get().loadScene("scene_Feature"); }, Patience);
}

void UILoading::Disable() {
    if (!object()->isSelfActive()) return;
    object()->setActive(false);
    if (centerImage) centerImage->setPicture(nullptr);
}

}
