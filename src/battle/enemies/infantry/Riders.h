#pragma once
#include "battle/enemies/shared/Cargo.h"

namespace engine {
class ClipSet;
}

// What carriers do with the soldiers that they bring.
namespace game {

class HumanMoveBase;
struct CarryAttribute;

// A soldier in a carrier's care. One with a HumanMoveBase gets on and off by himself when he is told to; one
// of the state graph is posed from here, with the carrier's `clips`.
class Rider : public Carried {
public:
    explicit Rider(Ref<BotNetwork> soldier);

    Ref<HumanMoveBase> humanMove;

    bool IsWithin(float metres, Vec3 of) const;

    void SitOnBoat(const Ref<ClipSet>& clips) const;  // on the seat that is his parent
    // Answers the routine for the carrier to start; it takes about two seconds.
    static Routine JumpOutOldBot(Rider rider);
    // These two are for a soldier of the state graph: his pose, and his jump from where he is, after which he
    // goes his own way.
    void Pose(const Ref<ClipSet>& clips, const char* state) const;
    static Routine JumpDown(Rider rider, Ref<ClipSet> clips, float seconds);
    // Puts him at the carrier's exit and sees him out. `scripted` and `posed` are the seconds that this takes
    // for either kind of soldier.
    static Routine StepOut(Rider rider, Ref<BotNetwork> carrier, Ref<SceneObject> exit, int carType,
                           Ref<ClipSet> clips, float scripted, float posed);

    // Seats him in an aircraft, or hangs him under it. If he is killed there, he falls.
    void Board(const Ref<ClipSet>& clips, void (HumanMoveBase::*pose)()) const;
    void WalkOff() const;  // from the nearest ground that can be walked; without any he dies

    void Detach() const;
    void BlowOff() const;  // when his carrier explodes under him
};

// Soldiers on the seats of a vehicle or boat.
class Riders {
public:
    using Seats = List<Ref<SceneObject>>;

    std::vector<Rider> list;

    void Seat(const Cargo::Entries& entries, const Seats& seats, const Ref<ClipSet>& clips);  // at random
    void JumpOut(Component& carrier);
    bool AnyAlive() const;
    void BlowOffNear(Vec3 position) const;

    static void KillOn(const Seats& seats);  // and takes them off, with those already dead
    static void PutAwayFrom(const Seats& seats);
};

}
