/*
 * Moves widgets after something else: a point seen by a camera, an item in a scrolled list, or the
 * width of a text. TargetIndicator needs SetTargetIndicatorData first and then follows its object
 * frame by frame; until then onFrame does nothing. ScrollRectEnsureVisible acts once for each
 * call.
 */
#include "widgets/Followers.h"
#include "engine/motion/Tween.h"
#include "engine/ui/ScrollPanel.h"
#include "engine/view/Camera.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(TargetIndicator);
REGISTER_COMPONENT(ScrollRectEnsureVisible);
REGISTER_COMPONENT(SetOnlineFriendToCenter);
REGISTER_COMPONENT(SetOnlineStatusImg);

void TargetIndicator::SetTargetIndicatorData(Ref<SceneObject> followed, Ref<Rectangle> canvas,
                                             Ref<Camera> camera) {
    if (canvas) targetCanvas = canvas;
    objectToFollow = followed;
    mainCamera = camera;
    // Placed before it is shown, so that it doesn't appear at its old spot first.
    onFrame();
    object()->setActive(true);
}

void TargetIndicator::onFrame() {
    if (!mainCamera || !objectToFollow) return;
    Vec3 seen = mainCamera->toView(objectToFollow->position());
    // The point is not in front of the camera, so its projection means nothing and the last place
    // is kept.
    if (seen.z <= 0) return;
    // A view coordinate of 0.5 is the canvas's middle: 0.75 on a canvas 1000 wide gives 250, plus
    // the correction.
    Vec2 place = positionCorrection + (Vec2(seen) - 0.5f) * targetCanvas->size();
    auto& own = *Rectangle::of(*object());
    own.setAnchoredPosition({place.x, own.anchoredPosition().y});
    if (node2) node2->setAnchoredPosition(place);
}

void TargetIndicator::SetPos(float y) {
    auto& own = *Rectangle::of(*object());
    // 0 stands for "leave the height alone".
    if (y != 0) own.setAnchoredPosition({own.anchoredPosition().x, y});
}

void TargetIndicator::SetNode(bool isTop) {
    if (!isTop) node1->setAnchoredPosition(node1->anchoredPosition() * Vec2(1, -1));
}

SceneObject& ScrollRectEnsureVisible::Content() const {
    return *object()->get<ScrollPanel>()->content()->object();
}

void ScrollRectEnsureVisible::CenterOnItem(const SceneObject& item) {
    auto& content = Content();
    auto& window = _MaskTransform ? *_MaskTransform : *Rectangle::of(*object());
    Vec3 scale = content.localScale();
    // World positions depend on the content's scale, so the way is measured at defaultScale. A
    // snap leaves that scale in place; the animated way puts the former one back first.
    content.setLocalScale(defaultScale);
    Vec3 way = window.object()->toWorld({window.area().middle(), 0}) - item.position();
    Vec3 goal = content.position() + Vec3(way.x, way.y, 0);
    if (_Snap) return content.setPosition(goal);
    content.setLocalScale(scale);
    Tween::position(content, goal, _AnimTime);
}

void SetOnlineFriendToCenter::onLateFrame() {
    constexpr float GapsLeft = 5 - 20, GapsRight = 31;
    float left = onlineStatusImg->size().x + onlineLable->preferredWidth() + GapsLeft;
    // Half the difference between the two sides: with left at 100 and a text 49 wide, (100 - 49 -
    // 31) / 2 shifts the line by 10.
    rectTrans->setAnchoredPosition({(left - friendOninleText->preferredWidth() - GapsRight) / 2, 0});
}

}
