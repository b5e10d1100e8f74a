/*
 * Renders a small stage of models into a picture and hands that to the Image on the same object.
 * Root builds the stage on first use, and the caller puts its models below it. Redraw only marks
 * the picture as stale; onLateFrame then compares the models and the size, and aims the camera
 * again if either differs or a swing is running. The stage is no child of this object, so it is
 * switched on and off and destroyed along with it by hand.
 */
#include "widgets/items/ItemPreview.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "engine/view/Camera.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/Scenery.h"
#include "engine/view/Studio.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(ItemPreview);

// The stages stand in a square far below the menu's scene, so far apart that no camera sees a neighbour's.
static Vec3 nextPlace() {
    // Places run along x first: number 0 is at (-1000, -800, -1000) and number 9 at (-750, -800,
    // -750). Number 64 starts over at the first place.
    constexpr int Side = 8;
    constexpr float Apart = 250;
    static int made = 0;
    int place = made++ % (Side * Side);
    return {float(place % Side - Side / 2) * Apart, -800, float(place / Side - Side / 2) * Apart};
}

const Ref<SceneObject>& ItemPreview::Root() {
    constexpr int Layer = 22;
    if (root_) return root_;
    stage_ = world().create("PreviewStage");
    stage_->setPosition(nextPlace());
    stage_->setActive(isRunning());
    root_ = world().create("Root", stage_.get());
    root_->setLayer(Layer);
    eye_ = world().create("Eye", stage_.get())->add<Camera>();
    eye_->needsPicture = true;
    // The camera draws this one layer, so whatever is put below the root must be on the root's
    // layer to be seen.
    eye_->layers = 1 << Layer;
    eye_->object()->add<Studio>();
    return root_;
}

void ItemPreview::Swing() {
    if (!Scenery::get().isSlow) swing_ = 0;
}

void ItemPreview::onActivated() {
    if (stage_) stage_->setActive(true);
    Redraw();
}

void ItemPreview::onDeactivated() {
    if (stage_) stage_->setActive(false);
}

void ItemPreview::onDestroyed() {
    if (stage_) destroy(stage_);
}

bool ItemPreview::FitPicture() {
    Vec2 pixels = followsQuality ? Vec2(float(Config::GetRenderTextureSizeAmmo()))
                                 : glm::round(Rectangle::of(*object())->size() * Ui::current()->scale());
    // At least one pixel each way, since a rectangle without a size would otherwise ask for an
    // empty picture.
    pixels = glm::max(pixels, Vec2(1));
    if (eye_->picture() && eye_->size() == pixels) return false;
    eye_->drawInto(Camera::Target{.width = int(pixels.x),
                                  .height = int(pixels.y),
                                  .samples = followsQuality ? Config::GetAntiAliasing() : 1});
    object()->get<Image>()->setPicture(eye_->picture());
    return true;
}

bool ItemPreview::FindModels() {
    auto models = root_->getAllBelow<ModelRenderer>();
    if (shown_ && std::ranges::equal(models.span(), shown_.span())) return false;
    shown_ = models;
    return true;
}

void ItemPreview::onLateFrame() {
    constexpr float SwingSeconds = 0.7f, SwingDegrees = 20;
    if (!stage_) return;
    // The mark is cleared before the models are compared, so the list below the root is walked
    // once per Redraw and not in every frame.
    bool hasOtherModels = std::exchange(isStale_, false) && FindModels();
    // FitPicture stands first so that it runs in every frame and notices a new size even while a
    // swing is under way.
    if (!FitPicture() && !hasOtherModels && swing_ == 1) return;
    swing_ = std::min(swing_ + world().realFrameTime() / SwingSeconds, 1.f);
    // The sine is 0 at both ends, so the model comes back to where it began. The factor swing * (2
    // - swing) makes it leave fast and return slowly: the full 20 degrees come at about 0.29 of
    // the time, and half-way through it is still about 14 degrees away.
    float away = std::sin(glm::pi<float>() * swing_ * (2 - swing_));
    eye_->object()->get<Studio>()->lookAt(*root_, turn + Vec3(away * SwingDegrees, 0, 0), zoom);
}

}
