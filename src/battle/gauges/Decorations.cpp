/*
 * Projects places of the scene onto a canvas, runs a light round a frame and turns objects towards
 * the camera. PlaceOverScene both moves a widget and answers its scale, so a caller can hide what
 * the answer 0 marks as not ahead. The light is a chain of tweens: the end of one edge starts the
 * next, until deactivation cancels it.
 */
#include "battle/gauges/Decorations.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "engine/view/Camera.h"

namespace game {

REGISTER_COMPONENT(TrailBorder);
REGISTER_COMPONENT(BillboardHelper);
REGISTER_COMPONENT(PlateOverScene);

float PlaceOverScene(Rectangle& widget, const Camera& camera, Vec3 place) {
    Vec3 seen = camera.toView(place);
    Vec2 canvas = widget.parent()->size();
    // The middle of the view is 0.5, so a place seen at 0.75 on a canvas 800 wide lands at x =
    // 200.
    widget.setAnchoredPosition((Vec2(seen) - 0.5f) * canvas);
    // The divisor is the height in view at that depth: at 90 degrees, depth 10 and a canvas 1000
    // high, 1000 / 20 = 50. Depths up to 1 answer 0, which also avoids dividing by zero.
    return seen.z > 1 ? canvas.y / (2 * seen.z * std::tan(camera.fieldOfView / 2 * DegreesToRadians)) : 0;
}

void PlateOverScene::onLateFrame() {
    auto camera = Camera::main();
    bool isAhead = camera && PlaceOverScene(*plate, *camera, object()->position()) > 0;
    plate->object()->setLocalScale(Vec3(isAhead));
}

// ---- not used by the game

void TrailBorder::onActivated() {
    if (!imageBorderRectTrans) imageBorderRectTrans = Ref(Rectangle::of(*object())->parent());
    if (trail) trail->setEnabled(false);
    effectObj->setActive(false);
    startRoutine(DelayStart());
}

void TrailBorder::onDeactivated() {
    if (effectObj) effectObj->setActive(false);
    Tween::cancelAll(*object());
}

Routine TrailBorder::DelayStart() {
    co_await endOfFrame();  // the frame has its size by then
    SetMove(moveState);
    effectObj->setActive(true);
}

void TrailBorder::SetMove(MoveState edge) {
    static constexpr Vec2 corners[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};  // where each edge begins
    if (trail) trail->setEnabled(false);
    size_t now = size_t(edge), next = (now + 1) % 4;
    if (now >= 4) return;
    Vec2 size = imageBorderRectTrans->size(), half = (size - reducePix) * 0.5f;
    Vec2 from = corners[now] * half, to = corners[next] * half;
    // Level edges get time in proportion, to keep the pace about even: 200 by 100 with 2 seconds
    // takes 4.
    float seconds = from.y == to.y && size.y > 0 ? size.x / size.y * timeToEndEged : timeToEndEged;
    auto* runner = Rectangle::of(*object());
    runner->setAnchoredPosition(from);
    Tween::number(*object(), 0, 1, seconds, [=](float part) {
        runner->setAnchoredPosition(glm::mix(from, to, part));
    }).whenDone([this, next] { SetMove(MoveState(next)); });
}

void BillboardHelper::onFrame() {
    if (world().frameCount() % 3) return;
    if (!CurrentCamera) CurrentCamera = Camera::main();
    if (!CurrentCamera) return;
    Vec3 eye = CurrentCamera->object()->position();
    object()->lookAt({eye.x, object()->position().y, eye.z});
}

}
