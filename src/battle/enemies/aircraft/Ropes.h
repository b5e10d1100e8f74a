#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

struct RopeSection {
    Vec3 pos{0}, oldPos{0};
};

// A rope that hangs and swings from its object, drawn by the LineRenderer there.
class RopeController : public Component {
    COMPONENT(RopeController, Component);
    FIELD_WITH(numberPart, 15, int);

public:
    std::vector<RopeSection> allRopeSections;

    void DropRope(float endLength, float time);  // metres of each part
    void ShrinkRope(float time);                 // and hides it
    float Parts() const { return float(numberPart - 1); }
    Vec3 PointAt(float share) const;  // 0 is its top, 1 its end

    void onActivated() override;
    void onLateFrame() override;

private:
    void Swing();
    void Tighten();

    float lengthPerPart_ = 0;
};

// Lets soldiers slide down the rope beside it.
class RopeFastSlide : public Component {
    COMPONENT(RopeFastSlide, Component);
    FIELD(rope, Ref<RopeController>);

public:
    // Ends early when he is no longer its child. He turns to the player on the way.
    Routine SetMovePosStart(Ref<SceneObject> soldier, float timeSlideDown);
};

}
