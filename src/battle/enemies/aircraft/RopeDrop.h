#pragma once
#include "battle/enemies/aircraft/Ropes.h"
#include "battle/enemies/infantry/Riders.h"

namespace engine {
class Animator;
}

namespace game {

// Sends a hovering helicopter's soldiers down its rope, one after the other.
class RopeDrop : public UnitPart {
    COMPONENT(RopeDrop, UnitPart);
    FIELD(rope, Ref<RopeController>);
    FIELD(ropeFastSlide, Ref<RopeFastSlide>);
    FIELD(ropeAtor, Ref<Animator>);
    FIELD(SpawmPos, Ref<SceneObject>);      // in the door
    FIELD(slideRopePos, Ref<SceneObject>);  // the animator lowers it, on the slow rope
    OPTIONAL_FIELD(atorBellUHOverride, Ref<ClipSet>);
    FIELD_WITH(fastSpawmBot, true, bool);  // else each waits until the one before him is down
    FIELD_WITH(spawnDelay, 1, float);      // seconds from one's sliding off to the next in the door

public:
    bool Load(Cargo::Entries soldiers);  // false: there are none
    Routine Unload();                    // until the rope is in again, or the helicopter dead
    // Those on the rope die, and those inside count as the player's kills.
    void Abandon();

    void onActivated() override;

private:
    void StillRope();
    std::optional<Rider> SpawmAndGetBotValue();
    Routine SlideFast(Rider rider);
    Routine SlideSlowly(Rider rider);
    Routine ReSetRope(bool isLast);
    Routine LetGo(Rider rider, float jumpTime);

    struct Life {
        Cargo::Entries listBotID;  // still inside; null before it is loaded
        std::vector<Rider> CurrentBotOnRope;
        bool shakes = false;
        std::optional<float> dropSlideAnimPercen;
    };
    PerLife<Life> life_{this};
};

}
