#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/view/Camera.h"
#include "game.h"

// Small components that turn or place their object by another one, each frame. Scenes put them on.
namespace game {

class LootAtObj : public Component {
    COMPONENT(LootAtObj, Component);
    FIELD(lootAtTarget, Ref<SceneObject>);

public:
    void onFrame() override;
};

// ---- not used by the game

// Stays some way behind its target, along a heading that follows that of the target softly.
class SmoothDampAngle : public Component {
    COMPONENT(SmoothDampAngle, Component);
    FIELD(target, Ref<SceneObject>);
    FIELD_WITH(smooth, 0.3f, float);  // about the seconds that it takes to catch up
    FIELD_WITH(distance, 5, float);

public:
    void onFrame() override;

private:
    float yVelocity_ = 0;
};

// Whether a point lies in the box around a target.
class LookAtOnPlaneTest : public Component {
    COMPONENT(LookAtOnPlaneTest, Component);
    FIELD(target, Ref<SceneObject>);
    FIELD(point, Ref<SceneObject>);

public:
    bool isColliderContainsPoint = false;
    void onFrame() override;
};

// Looks at its target once, or always. Without a target it takes the player.
class LootAtTarget : public Component {
    COMPONENT(LootAtTarget, Component);
    FIELD(target, Ref<SceneObject>);
    FIELD(lootAtType, LootAtType);

public:
    static Ref<SceneObject> Player;  // only a test says who it is
    void onActivated() override { looks_ = true; }
    void onFrame() override;

private:
    bool looks_ = false;
};

// A widget over an object of the world.
class FollowWorldObj : public Component {
    COMPONENT(FollowWorldObj, Component);
    FIELD(worldPos, Ref<SceneObject>);
    FIELD(rectTrans, Ref<Rectangle>);
    FIELD(offset, Vec2);  // pixels

public:
    void onFrame() override;
};

// The same within a canvas. The widget stays where it was while the object is behind the camera.
class UI_FollowObj : public Component {
    COMPONENT(UI_FollowObj, Component);
    FIELD(image, Ref<Rectangle>);
    FIELD(obj, Ref<SceneObject>);
    FIELD(ui_Canvas, Ref<Canvas>);

public:
    void onFrame() override;
};

// Points one of its axes at a target.
class AimCube : public Component {
    COMPONENT(AimCube, Component);
    FIELD(target, Ref<SceneObject>);
    FIELD(follow, FollowType);

public:
    void onFrame() override;
};

}
