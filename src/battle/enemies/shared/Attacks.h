#pragma once
#include "battle/enemies/shared/RocketMove.h"
#include "engine/physics/Physics.h"

// The three ways in which units fire at the player. A unit keeps the numbers of its attack in one of these,
// fills in what its template gives, and awaits or starts the routine:
//
//     co_await Burst{.lead = .3f, .tail = 1, .muzzle = muzzle, .impact = bulletHitEffect}.Fire(botNet);
//     startRoutine(Salvo{.rocket = rocketSource, .points = tubes, .gap = .2f}.Fire(botNet));
//
// The routines work on copies, and a unit that dies meanwhile fires no more.
namespace game {

class BotNetwork;

// Gunfire that always hits: the flash shows, and after `lead` the hits land `gap` apart.
struct Burst {
    float lead = 0;  // seconds
    int hits = 1;
    float gap = 0;            // seconds before each hit
    float tail = 0;           // seconds that the flash stays after the last
    float multiplier = 1;     // of the unit's damage
    Ref<SceneObject> muzzle;  // shown from first to last, so it also tells that a burst is under way
    Ref<SceneObject> impact;  // pooled effect, shown in front of the player at each hit
    float impactHeight = -1;  // metres above the player
    Action<bool()> mayHit;    // asked before each hit, if given

    Routine Fire(Ref<BotNetwork> unit) const { return Run(*this, std::move(unit)); }
    void Hit(const Ref<BotNetwork>& unit) const;  // a single one, now

private:
    static Routine Run(Burst burst, Ref<BotNetwork> unit);
};

// One bullet as a ray. It hurts the player, or a unit of the other side, through a weak point if it meets
// one.
struct RayShot {
    enum class Victim { None, Player, Unit };

    int layers = physics::DefaultLayers;
    bool sparesBosses = false;

    // What the last shot did.
    physics::Hit hit;
    Vec3 end{0};  // where it struck, or far away
    Victim victim = Victim::None;
    Ref<BotNetwork> struckUnit;

    // The target's place, off by the unit's inaccuracy.
    static Vec3 AimPoint(const BotNetwork& unit, Vec3 target);
    bool Cast(Vec3 from, Vec3 direction);          // only looks; true if it struck anything
    void Strike(const Ref<BotNetwork>& unit);      // deals the damage of the last cast
    void StrikeUnit(const Ref<BotNetwork>& unit);  // the same, but never on the player
    void Fire(const Ref<BotNetwork>& unit, Vec3 from, Vec3 target);
};

// Rockets from launch points, one after the other.
struct Salvo {
    Ref<SceneObject> rocket;  // template with a RocketMove
    List<Ref<SceneObject>> points;
    int count = 0;   // 0: one from each point; more than there are points go round
    float lead = 0;  // seconds before the first
    float gap = 0;   // seconds after each
    RocketMove::ObjectType kind = RocketMove::ObjectType::Rocket;
    float speed = 60;  // metres a second
    bool homing = true;
    float turnSpeed = -1;  // degrees a second; -1 here and below: the rocket's own
    float lifetime = -1;   // seconds
    float multiplier = 1;
    Vec3 offset{0};            // from the point, in the world
    float tilt = 0;            // degrees about the point's x axis
    bool facesTarget = false;  // turned to the target once it is launched
    bool hidesPoint = false;   // the points are the visible rockets
    Ref<SceneObject> target;   // null: the player
    bool byPlayer = false;     // the kills are his
    // What the rocket does in place of what the unit's ammunition says.
    struct Blast {
        int damage = 0, radius = 0;
    };
    std::optional<Blast> blast;
    Action<void(int index, const Ref<SceneObject>& rocket)> launched;  // for recoil, sound, a curve's points

    Routine Fire(Ref<BotNetwork> unit) const { return Run(*this, std::move(unit)); }
    // A single one, now; may be null. With a Blast it needs no unit.
    Ref<SceneObject> Launch(const Ref<BotNetwork>& unit, int index) const;

private:
    static Routine Run(Salvo salvo, Ref<BotNetwork> unit);
};

}
