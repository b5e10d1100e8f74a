#pragma once
#include "battle/enemies/aircraft/HelicopterMoveBase.h"
#include "battle/enemies/shared/Cargo.h"

namespace game {

// What helicopters share that set soldiers down at their house's attack point, climb away, and may then stay
// to fight.
class TroopHelicopter : public HelicopterMoveBase {
    COMPONENT(TroopHelicopter, HelicopterMoveBase);
    FIELD_WITH(attackIdleTime, 1, float);  // seconds of the nose gun
    // A draw below x is a pass with a door gun, one up to y the nose gun, any other rockets. Three weights in
    // its record's FireStyle replace it.
    FIELD_WITH(AttackTypeRate, Vec2(0.33f, 0.66f), Vec2);

protected:
    std::optional<Vec3> HouseGoal() const;
    Vec3 BesideTarget(float height) const;  // for one whose house has no goal

    // Straight up by so many metres, then ever more forward.
    void StartClimb(float metres);
    bool HasClimbed() const { return object()->position().y > climb_->flyUpHight; }
    void ClimbForward();

    bool SpawmBotOnly() const;  // its record has no damage: it delivers and leaves
    Vec2 AttackRates() const;
    static float Draw() { return random().range(0.f, 1.f); }

    // Coming at the player it halves its speed, and then nearly stops.
    struct Braking {
        float slowsWithin, brakesWithin;  // metres
        float seconds;                    // of the second step
        float firesBelow;                 // a part of its full speed
    };
    void StartHeadOn();
    bool Brake(const Braking& braking);  // at each decision; true once it is slow enough to fire
    // The nose gun, whose flash may stay some seconds longer, or the rockets.
    Routine FireAhead(float currentAttackType, float flashStays = 0);
    Routine FireDoorGun(Ref<SceneObject> flash);  // and it speeds up again

private:
    struct Climb {
        float flyUpHight = 0;
        float flyUpValue = 1;  // the share of its speed that still goes upwards
    };
    struct HeadOn {
        bool isSlowed = false, isBraked = false;
    };
    PerLife<Climb> climb_{this};
    PerLife<HeadOn> headOn_{this};
};

}
