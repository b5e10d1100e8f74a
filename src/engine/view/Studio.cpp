/*
 * Places a camera so that the models of a thing fill its picture, and draws that picture in
 * portrait light. lookAt measures the models, sets up the camera and leaves the middle and radius
 * for draw, which takes the light from them. It also sets isDue, which draw clears.
 */
#include "engine/view/Studio.h"
#include "engine/draw/Model.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Portraits.h"
#include "engine/draw/Stage.h"
#include "engine/draw/StageRenderer.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Camera.h"
#include "engine/view/ModelRenderer.h"

namespace engine {

REGISTER_COMPONENT(Studio);

void Studio::lookAt(const SceneObject& thing, Vec3 turn, float zoom) {
    constexpr int Coarsest = 2;
    std::vector<Vec3> points;  // from the thing, which may stand far from the origin
    // The bounds start inside out, so the first point sets both.
    Vec3 origin = thing.position(), low(1e9f), high(-1e9f);
    for (auto& body : thing.getAllBelow<ModelRenderer>())
        for (Vec3 corner : body->shape() ? body->shape()->triangles(Coarsest) : std::vector<Vec3>()) {
            points.push_back(body->object()->toWorld(corner) - origin);
            low = glm::min(low, points.back());
            high = glm::max(high, points.back());
        }
    // Set before the early return: a thing without models still gets its picture drawn, from where
    // the camera already stands.
    isDue = true;
    if (points.empty()) return;
    middle_ = origin + (low + high) * .5f;
    // Half the diagonal of the box: one of 2 by 2 by 1 has a diagonal of 3 and a radius of 1.5.
    radius_ = glm::length(high - low) * .5f;

    auto& camera = *object()->get<Camera>();
    View view =
        Portraits::fitting(points, euler(turn.y, -turn.x, turn.z), camera.size().x / camera.size().y, zoom);
    // The eye is measured from the thing, as the points are, so its position is added back.
    object()->setPosition(origin + view.eye);
    object()->setRotation(view.turn);
    camera.fieldOfView = view.fieldOfView;
    camera.nearest = view.nearest;
    camera.farthest = view.farthest;
}

void Studio::draw(StageRenderer& renderer, Stage& stage, const Quality& quality) {
    auto& camera = *object()->get<Camera>();
    View view = camera.view();
    // Grows with the thing: a radius of 1.5 gives 0.135.
    view.creaseReach = radius_ * .09f;
    Air outside = std::exchange(stage.air, Portraits::light(view.turn, middle_, radius_));
    renderer.draw(stage, view, quality, *camera.picture()->picture());
    stage.air = outside;
    isDue = false;
}

}
