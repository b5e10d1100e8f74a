/*
 * Walks the scene objects of the world and the loaded assets and has the models of their
 * renderers, and the sound clips, prepare themselves ahead of use.
 */
#include "engine/assets/WarmUp.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Model.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"
#include "engine/view/ModelRenderer.h"

namespace engine {

static void warmUp(SceneObject& tree) {
    for (auto& renderer : tree.getAllBelow<ModelRenderer>(true))
        if (auto* model = renderer->shape()) model->warmUp();
}

void warmUpLoadedAssets() {
    for (auto& root : world().roots())
        if (root) warmUp(*root);
    Assets::get().eachLoaded([](Object& asset) {
        if (auto* tree = dynamic_cast<SceneObject*>(&asset)) warmUp(*tree);
        // The answer is dropped; the call itself is what matters here, and it is left out while no
        // Speaker exists.
        if (auto* clip = dynamic_cast<SoundClip*>(&asset); clip && Speaker::exists()) clip->isReady();
    });
}

}
