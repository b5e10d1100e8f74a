#pragma once
#include "engine/ui/Rectangle.h"
#include "game.h"

namespace game {

// Dims and blocks the screen but for one control, which it follows wherever the layout puts it.
class GuideMask : public Component {
    COMPONENT(GuideMask, Component);
    FIELD(bands, List<Ref<Rectangle>>);  // below, above, left and right of the hole
    FIELD(TargetArena, Ref<Rectangle>);  // lies on the hole, with the frame and the hand
    FIELD(hand, Ref<Rectangle>);
    FIELD(hint, Ref<Rectangle>);  // is kept near the hole, and off it
    // Controls with others beside them, parted by blanks: there the hint stands above or below.
    FIELD(hintsAbove, Text);
    FIELD(hintsBelow, Text);

public:
    // `target` is "Screen/Control". While no such control shows, nothing is blocked: the player is never left
    // with nothing to press. The empty text blocks everything. What is to be enjoyed is not dimmed.
    void Play(const Text& target, bool dims = true);
    void Close() { object()->setActive(false); }
    void onLateFrame() override;

private:
    Ref<SceneObject> FindTarget() const;
    float WhereUpright() const;  // 1 above, -1 below, 0 beside
    void PlaceHintAndHand(const Area& hole, const Area& whole);

    Text path_;
    Ref<SceneObject> target_;
};

}
