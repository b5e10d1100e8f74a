#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game.h"

namespace engine {
class Camera;
}

// Widgets that take their place from something that moves or changes its size.
namespace game {

// ---- not used by the game

// A label that keeps its height but stands above or below a point of a model; `node2` lies on that point.
class TargetIndicator : public Component {
    COMPONENT(TargetIndicator, Component);
    FIELD_WITH(positionCorrection, (Vec2(0, 10)), Vec2);
    OPTIONAL_FIELD(targetCanvas, Ref<Rectangle>);  // shows what the camera sees
    OPTIONAL_FIELD(node1, Ref<Rectangle>);
    OPTIONAL_FIELD(node2, Ref<Rectangle>);

public:
    void SetTargetIndicatorData(Ref<SceneObject> followed, Ref<Rectangle> canvas, Ref<Camera> camera);
    void SetPos(float y);
    void SetNode(bool isTop);  // else `node1` changes sides
    void onFrame() override;

private:
    Ref<SceneObject> objectToFollow;
    Ref<Camera> mainCamera;
};

// Beside a ScrollPanel: brings something to the middle of its window.
class ScrollRectEnsureVisible : public Component {
    COMPONENT(ScrollRectEnsureVisible, Component);
    FIELD_WITH(_AnimTime, 0.15f, float);             // seconds
    FIELD(_Snap, bool);                              // it jumps
    OPTIONAL_FIELD(_MaskTransform, Ref<Rectangle>);  // else its own
    FIELD_WITH(defaultScale, 1.5f, Vec3);            // of the content, at which the way is measured

public:
    void CenterOnItem(const SceneObject& item);

private:
    SceneObject& Content() const;
};

// Centres a friend's "online" line, whose texts differ in length.
class SetOnlineFriendToCenter : public Component {
    COMPONENT(SetOnlineFriendToCenter, Component);
    FIELD(friendOninleText, Ref<Label>);
    FIELD(onlineLable, Ref<Label>);
    FIELD(onlineStatusImg, Ref<Rectangle>);
    FIELD(rectTrans, Ref<Rectangle>);

public:
    void onLateFrame() override;
};

// Keeps a sign to the left of a text.
class SetOnlineStatusImg : public Component {
    COMPONENT(SetOnlineStatusImg, Component);
    FIELD(textChange, Ref<Label>);
    FIELD(StatusImg, Ref<Rectangle>);

public:
    void onLateFrame() override { StatusImg->setAnchoredPosition({-textChange->preferredWidth(), 0}); }
};

}
