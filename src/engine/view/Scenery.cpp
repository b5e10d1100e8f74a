/*
 * Picks the cameras that are to draw, gathers the air and all active renderers into one stage, and
 * passes that stage to each camera's Studio, its Shot or the stage renderer, with the window drawn
 * last. The stage is shared by all of them, so whoever changes its air for one picture has to put
 * it back. Apart from drawing, tellSeen runs in the world's Draw phase and calls the listeners of
 * renderers that have come into view.
 */
#include "engine/view/Scenery.h"
#include "engine/draw/Picture.h"
#include "engine/draw/StageRenderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Camera.h"
#include "engine/view/Light.h"
#include "engine/view/Renderer.h"
#include "engine/view/SceneCover.h"
#include "engine/view/Shot.h"
#include "engine/view/Studio.h"

namespace engine {

Scenery::Scenery(World& world) : renderers(world), cameras(world), airs(world), covers(world), world_(world) {
    world.addToPhase(Phase::Draw, [this] { tellSeen(); });
}

Scenery& Scenery::get() { return World::get().part<Scenery>(); }

bool Scenery::showsInWindow() {
    bool isCovered = false;
    covers.each([&](SceneCover&) { isCovered = true; });
    auto all = Camera::all();
    // A camera that still needs a picture but has none must not fall back to the window, so it
    // does not count here, nor below in draw.
    return !isCovered &&
           std::any_of(all.begin(), all.end(), [](auto& c) { return !c->picture() && !c->needsPicture; });
}

void Scenery::draw(StageRenderer& renderer, bool all) {
    bool isSeen = showsInWindow();
    auto cameras = Camera::all();
    // On a slow machine one studio is drawn per call, as a single one may take long.
    int studiosLeft = isSlow && !all ? 1 : int(cameras.size());  // the others stay due
    std::erase_if(cameras, [&](auto& c) {
        // The count goes down last, so studios that are not due or have no picture use up nothing.
        // With three due and one allowed, the first brings the count to 0 and stays; the others
        // bring it to -1 and -2 and are dropped, with isDue still set for a later call. Asking for
        // all lifts this limit but does not draw studios that are not due.
        if (auto studio = c->object()->template get<Studio>())
            return !studio->isDue || !c->picture() || --studiosLeft < 0;
        if (c->picture()) return !all && !c->wantsDrawing(quality.pictureInterval);
        return !isSeen || c->needsPicture;
    });
    if (cameras.empty()) return;
    stage_.clear();
    stage_.time = world_.time();
    stage_.air = Air();
    // With several airs, the last one visited wins.
    airs.each([&](SceneAir& a) { stage_.air = a.air(); });
    if (!fog) stage_.air.fog = 0;
    renderers.each([&](Renderer& r) { r.show(stage_); });
    Camera *shown = nullptr, *overlay = nullptr;  // each camera in the window hides those below it
    for (auto& camera : cameras)
        if (auto studio = camera->object()->get<Studio>())
            studio->draw(renderer, stage_, isSlow ? Quality::quickStill() : Quality::level(4));
        else if (auto& target = camera->picture()) {
            if (auto shot = camera->object()->get<Shot>())
                shot->draw(renderer, stage_, quality);
            else {
                // Pictures show scenes of their own, whichever of these came last.
                Air outside = stage_.air;
                if (auto own = camera->object()->getAbove<SceneAir>()) stage_.air = own->air();
                renderer.draw(stage_, camera->view(), quality, *target->picture());
                stage_.air = outside;
            }
            target->picture()->wasWanted();  // drawing is not looking
        } else if (camera->overlay && shown)
            overlay = camera.get();
        else {
            // A full camera also drops the overlay found before it. The order A, overlay B, C
            // shows C alone; A, C, overlay B shows C with B on it. An overlay with no camera
            // before it is taken as a full one.
            shown = camera.get();
            overlay = nullptr;
        }
    if (shown) drawWindow(renderer, *shown, overlay);
}

void Scenery::drawWindow(StageRenderer& renderer, const Camera& camera, const Camera* overlay) {
    View view = camera.view(), over;
    if (overlay) {
        over = overlay->view();
        // Points to a local, so it holds only until this function returns.
        view.overlay = &over;
        // What the overlay draws is taken out of the main view: layers 0111 under an overlay of
        // 0100 leave 0011.
        view.layers &= ~over.layers;
        view.thermal |= over.thermal;
        view.flash = std::max(view.flash, over.flash);
        if (over.rush > view.rush) std::tie(view.rush, view.rushFrom) = std::tie(over.rush, over.rushFrom);
    }
    Quality now = quality;
    now.resolution *= windowShare;
    // The exchange clears the wish, so this happens once, with the very view and quality that are
    // drawn next.
    if (std::exchange(warmsUp, false)) renderer.warmUp(stage_, view, now);
    renderer.draw(stage_, view, now);
}

static bool sees(const Camera& camera, Renderer::Ball ball) {
    Vec3 away = ball.middle - camera.object()->position();
    // With the camera inside the ball, the direction it looks in does not matter.
    if (lengthSquared(away) < ball.radius * ball.radius) return true;
    Vec3 at = camera.toView(ball.middle);
    if (at.z < -ball.radius || at.z > camera.farthest) return false;
    // The ball's size in the view, as seen at the distance of its middle.
    Vec3 up = camera.toView(ball.middle + camera.object()->up() * ball.radius);
    // View coordinates run from 0 to 1 across the picture, so a margin of 0.1 accepts middles from
    // -0.1 to 1.1.
    float margin = std::abs(up.y - at.y);
    return at.z > 0 && at.x > -margin && at.x < 1 + margin && at.y > -margin && at.y < 1 + margin;
}

void Scenery::tellSeen() {
    std::vector<Ref<Camera>> cameras;
    renderers.each([&](Renderer& r) {
        if (r.cameIntoView.empty()) return;
        if (cameras.empty()) cameras = Camera::all();
        bool seen =
            std::any_of(cameras.begin(), cameras.end(), [&](auto& c) { return sees(*c, r.bounds()); });
        // The new state is stored before the listeners run, and they run only on a change from
        // unseen to seen. The loop goes over a copy, since a listener may add or remove others.
        if (std::exchange(r.inView_, seen) || !seen) return;
        for (auto listeners = r.cameIntoView; auto& listener : listeners) listener();
    });
}

}
