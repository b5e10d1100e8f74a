/*
 * Picks a loading picture by the player's score, schedules the change of scene, and takes the
 * cover away on request.
 */
#include "battle/hud/UILoading.h"
#include "assets/AssetsManager.h"
#include "battle/hud/Panel.h"
#include "config/rules/Find.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(UILoading);

void UILoading::onCreated() {
    auto assets = AssetsManager::Instance();
    if (!centerImage || !assets || !assets->LoadingSources) return;
    if (auto picture = at(assets->LoadingSources, player().CurrentDunecrestScore))
        centerImage->setPicture(picture);
}

void UILoading::onFirstFrame() {
    constexpr float Patience = 15;
    callLater([] { Assets::get().loadScene("scene_Feature"); }, Patience);
}

void UILoading::Disable() {
    // Both the player's death and the return call this, so a repeat must find nothing left to do.
    if (!object()->isSelfActive()) return;
    object()->setActive(false);
    if (centerImage) centerImage->setPicture(nullptr);
}

}
