#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/ListenerList.h"
#include "game.h"

namespace game {

// ---- not used by the game

// Shows by how much the battle's rewards are multiplied.
class UIScaleReward : public Component {
    COMPONENT(UIScaleReward, Component);
    FIELD(myText, Ref<Label>);

public:
    void onFirstFrame() override;
};

// Gives an object its size back when a clip that pulses it is cut short.
class UIScaleTransform : public Component {
    COMPONENT(UIScaleTransform, Component);
    FIELD(myTransform, Ref<SceneObject>);
    FIELD_WITH(myScale, 1, Vec3);

public:
    void onDeactivated() override;
};

// Tells how the finger that last came down on it moves.
class UISimpleTouchPad : public Component {
    COMPONENT(UISimpleTouchPad, Component);
    FIELD_WITH(Sensitive, 0.5f, float);
    FIELD(OnFingerDrag, ListenerList<Vec2>);
    FIELD(OnFingerUp, ListenerList<>);  // after a tap
    FIELD(OnDragEnd, ListenerList<>);

public:
    Vec2 InputTouch{0};  // the last movement

    void onPointerPress(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;

private:
    int pointer_ = -1;
    bool isDrag_ = false;
    Vec2 last_{0};
};

}
