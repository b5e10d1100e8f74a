#pragma once
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {
class BotNetwork;
class UIDunecrest;
}

namespace app {

// Moves the mouse so that the view turns by these degrees, to the right and up, in the next frame.
void turnView(engine::Vec2 degrees);
// The degrees by which the view would have to turn to a point.
engine::Vec2 wayTo(engine::Vec3 point);

// Plays a battle as an ordinary player does: with mouse and keys only, a little late and a little off, at
// what it can see. It never pays for anything.
class Gunner {
public:
    static constexpr float ReactionTime = 0.3f;  // seconds
    static constexpr float FastestTurn = 180;    // degrees a second
    static constexpr float AimError = 1;         // degrees, on average

    // An idle one touches nothing, but declines what it is offered.
    Gunner(uint64_t seed, bool idle) : chance_(seed), idle_(idle) {}

    void step();  // after each frame
    void letGo() { holdTrigger(false); }
    bool hasTarget() const { return target_ && target_->unit; }  // an enemy that it can shoot

private:
    struct Target {
        core::Ref<engine::SceneObject> thing;  // the unit, or a pickup
        core::Ref<game::BotNetwork> unit;
        core::Ref<engine::SceneObject> part;  // that can be seen
        engine::Vec3 offset{0};               // within the part
        engine::Vec3 point() const { return part->toWorld(offset); }
        bool isThere() const;
        bool isFallenGuardian() const;
    };

    void decline();
    void obeyLesson();
    void lookAround();
    std::optional<Target> visiblePart(const core::Ref<engine::SceneObject>& thing,
                                      const core::Ref<game::BotNetwork>& unit) const;
    float effort(const Target& target) const;
    float aim(float passed);
    void useRockets(float offAim);
    void callSupport();
    void holdTrigger(bool down);

    core::Random chance_;
    bool idle_, firing_ = false;
    std::optional<Target> target_;
    core::Ref<game::UIDunecrest> bar_;
    int foes_ = 0;
    engine::Vec2 error_{0}, nextError_{0};  // degrees
    // Its own clock, which runs on while the game stands still, and when it next does what.
    double now_ = 0, reactsAt_ = 0, nextLook_ = 0, nextWobble_ = 0, nextRocket_ = 0, nextCall_ = 0,
           nextAnswer_ = 0;
};

}
