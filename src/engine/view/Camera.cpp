/*
 * Keeps the running cameras in the shared Scenery, finds them by tag or name, and converts between
 * the world and the view. The conversions build a new View from the object's place and the fields,
 * so a change counts at once.
 */
#include "engine/view/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/View.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Camera);

void Camera::onActivated() { Scenery::get().cameras.add(*this); }
void Camera::onDeactivated() { Scenery::get().cameras.remove(*this); }

std::vector<Ref<Camera>> Camera::all() {
    std::vector<Ref<Camera>> all;
    Scenery::get().cameras.each([&](Camera& c) {
        auto higher = [](int depth, const Ref<Camera>& other) { return depth < other->depth; };
        // upper_bound goes behind equal depths: into 0, 1, 1, 2 another 1 is put fourth, so equals
        // keep the order of each().
        all.insert(std::upper_bound(all.begin(), all.end(), c.depth, higher), Ref(&c));
    });
    return all;
}
Ref<Camera> Camera::withTag(std::string_view tag) {
    for (auto& c : all())
        if (c->object()->tag().view() == tag) return c;
    return nullptr;
}
Ref<Camera> Camera::named(std::string_view name) {
    for (auto& c : all())
        if (c->object()->name().view() == name) return c;
    return nullptr;
}

void Camera::drawInto(Target t) {
    drawInto(make<Sprite>(std::make_shared<Picture>(Picture::Target{t.width, t.height, t.depth, t.samples})));
}

// Needs a picture. With an interval of 3, a yes sets rests_ to 2: the next two calls say no, and
// the one after asks again whether the picture was wanted.
bool Camera::wantsDrawing(int interval) {
    if (rests_ > 0) {
        --rests_;
        return false;
    }
    if (!picture_->picture()->wasWanted()) return false;
    rests_ = interval - 1;
    return true;
}

Vec2 Camera::size() const { return picture_ ? picture_->size() : Scenery::get().screen; }

static float aspect(Vec2 size) { return size.y > 0 ? size.x / size.y : 1; }

View Camera::view() const {
    View v;
    v.eye = object()->position();
    v.turn = object()->rotation();
    v.fieldOfView = fieldOfView;
    v.nearest = nearest;
    v.farthest = farthest;
    v.flatHeight = flatHeight;
    v.layers = uint32_t(layers);
    // Points into this camera's own array, so a View must not outlive its camera.
    v.layerReach = layerReach_.data();
    v.focus = focus;
    v.softness = softness;
    v.thermal = thermal;
    v.rush = rush;
    v.rushFrom = rushFrom;
    v.flash = flash;
    return v;
}

Vec3 Camera::toView(Vec3 world) const { return view().onScreen(world, aspect(size())); }
Vec3 Camera::fromView(Vec3 point) const { return view().inWorld(point, aspect(size())); }
Ray Camera::rayThrough(Vec2 pixel) const {
    View v = view();
    // The ray starts on the near plane, not at the eye.
    return {v.inWorld({pixel / size(), nearest}, aspect(size())),
            v.rayThrough(pixel / size(), aspect(size()))};
}

}
