/*
 * Decides whether a camera's picture has to be drawn again, and draws it if so. StillShot compares
 * a hash of where things stand, CutOut the outline of its figure in pixels; both also remember the
 * picture they drew into, as a new one has to be filled even if nothing moved. The drawing itself
 * goes through drawWith, which needs a Camera with a picture on the same object.
 */
#include "engine/view/Shot.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Stage.h"
#include "engine/draw/StageRenderer.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Camera.h"
#include "engine/view/Light.h"
#include "engine/view/Renderer.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Shot);
REGISTER_COMPONENT(StillShot);
REGISTER_COMPONENT(CutOut);

void Shot::drawWith(StageRenderer& renderer, Stage& stage, const Quality& quality, bool sky) {
    auto& camera = *object()->get<Camera>();
    auto own = object()->getAbove<SceneAir>();
    Air outside = stage.air;
    if (own) stage.air = own->air();
    stage.air.sky = sky;
    renderer.draw(stage, camera.view(), quality, *camera.picture()->picture());
    // The stage goes on to other cameras, which must not get this air or its sky setting.
    stage.air = outside;
}

// ---- still

// A number that changes with what the picture would show.
size_t StillShot::arrangement() const {
    // Addresses, positions and rotations go in, so a renderer that comes or goes changes the sum
    // as well as one that moves. Colours and other material values do not count.
    size_t sum = 0;
    auto mix = [&](const auto& value) {
        sum = sum * 31 + std::hash<std::string_view>()({reinterpret_cast<const char*>(&value), sizeof value});
    };
    auto add = [&](const Component& thing) {
        mix(&thing);
        mix(thing.object()->position());
        mix(thing.object()->rotation());
    };
    auto& camera = *object()->get<Camera>();
    add(camera);
    Scenery::get().renderers.each([&](Renderer& thing) {
        // Layers are bits: a mask of 100 shifted right by layer 2 leaves 1, so that layer is seen.
        if (camera.layers >> thing.object()->layer() & 1) add(thing);
    });
    return sum;
}

void StillShot::draw(StageRenderer& renderer, Stage& stage, const Quality& quality) {
    constexpr int Fine = 2;
    size_t now = arrangement();
    auto& picture = object()->get<Camera>()->picture();
    bool moves = drawn_ != now || picture_ != picture;
    drawn_ = now;
    picture_ = picture;
    // After a move the first call draws in the given quality, the next one at rest draws finely,
    // and later ones end here. A quality with focus already counts as fine, so then one drawing is
    // enough.
    if (!moves && isFine_) return;
    isFine_ = !moves || quality.focus;
    drawWith(renderer, stage, moves || quality.focus ? quality : Quality::level(Fine), true);
}

// ---- cut out

void CutOut::onLateFrame() {
    if (!subject || !object()->parent()) return;
    // The lowest set bit is the first layer: a mask of 1000 gives 3. The camera needs at least one
    // layer.
    int layer = std::countr_zero(uint32_t(object()->get<Camera>()->layers));
    // Repeated in each late frame, so that things the subject picks up later come onto the layer
    // too.
    for (auto& body : subject->getAllBelow<Renderer>()) body->object()->setLayer(layer);
    Vec3 at = object()->parent()->toLocal(subject->position());
    // The angle is taken from the parent's origin and leaves height out: a subject at x 1, z 1
    // gives 45 degrees.
    object()->setLocalRotation(euler(0, glm::degrees(std::atan2(at.x, at.z)), 0));
}

static float farthestMove(const Stage::Outline& a, const Stage::Outline& b) {
    // Outlines that cannot be compared corner by corner count as moved far beyond what is noticed.
    if (a.look != b.look || a.corners.size() != b.corners.size()) return 1e9f;
    float farthest = 0;
    for (size_t i = 0; i < a.corners.size(); ++i)
        farthest = std::max(farthest, distance(a.corners[i], b.corners[i]));
    return farthest;
}

void CutOut::draw(StageRenderer& renderer, Stage& stage, const Quality& quality) {
    constexpr float Noticed = 1.5f;  // pixels, of what moves farthest: the muzzle of a long rifle
    auto& camera = *object()->get<Camera>();
    auto outline = stage.outline(camera.view(), camera.size());
    bool isNew = std::exchange(picture_, camera.picture()) != picture_;
    // The comparison is with the outline last drawn, not last seen, so slow movement adds up: at
    // half a pixel per call, the third call reaches 1.5 and draws.
    if (!isNew && farthestMove(outline, drawn_) < Noticed) return;
    // The box starts inside out, so the first corner sets both its ends, and without corners it
    // stays empty. Each corner is widened to whole pixels and one more: 10.4 becomes 9 to 12.
    PixelBox box{camera.size(), {0, 0}}, whole{{0, 0}, camera.size()};
    for (auto corner : outline.corners) box = box.with({glm::floor(corner) - 1.f, glm::ceil(corner) + 1.f});
    camera.picture()->picture()->setFilled(box.isEmpty() ? PixelBox{} : box.within(whole));
    drawn_ = std::move(outline);
    Quality sharp = quality;
    sharp.resolution = 1;
    sharp.focus = sharp.glow = false;
    if (quality.plain)
        sharp.samples = 4;  // on so few edges they cost less than a pass that smooths
    else
        sharp.detail = std::max(quality.detail, 1.f);
    drawWith(renderer, stage, sharp, false);
}

}
