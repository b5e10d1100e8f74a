#pragma once
#include "engine/sound/SoundSource.h"
#include "engine/view/ParticleSystem.h"
#include "game.h"
#include <random>

namespace game {

class LocalWeapon;

// All that moves, flashes and flies when the weapon on its object fires. It only shows: no shot depends on
// it. Clips move other parts (hands, cover, box), so the two never fight.
class WeaponRig : public Component {
    COMPONENT(WeaponRig, Component);
    using Parts = List<Ref<SceneObject>>;

    // ---- the whole weapon hangs on a spring
    FIELD(body, Ref<SceneObject>);
    FIELD_WITH(kickBack, 0.03f, float);  // metres
    FIELD_WITH(kickUp, 1, float);        // degrees, as the next one
    FIELD_WITH(shake, 0.6f, float);      // to the sides, and about the barrel
    FIELD_WITH(stiffness, 34, float);    // of the spring, in radians a second

    // ---- barrels, and a flash for each
    OPTIONAL_FIELD(slides, Parts);  // run back, and forward again
    FIELD_WITH(slideWay, 0.04f, float);
    OPTIONAL_FIELD(flashes, Parts);
    FIELD(inTurn, bool);                         // as many barrels as a shot has bullets; else all
    FIELD_WITH(flashRoll, 180, float);           // degrees by which one may be turned; a brake keeps it level
    FIELD_WITH(flashTime, 0.045f, float);        // seconds
    OPTIONAL_FIELD(smoke, Ref<ParticleSystem>);  // rises from a hot barrel at rest
    FIELD_WITH(secondsToHeat, 3, float);

    // ---- ammunition
    OPTIONAL_FIELD(belts, Parts);  // each is drawn in by one link, along its own x
    FIELD_WITH(link, 0.02f, float);
    OPTIONAL_FIELD(ports, Parts);  // throw cases out along their own x
    OPTIONAL_FIELD(casing, Ref<SceneObject>);
    OPTIONAL_FIELD(gauge, Parts);  // as many of them show as the magazine is full
    // The last round does not sound like the others: the player hears that the gun is empty.
    OPTIONAL_FIELD(lastRoundSound, Ref<SoundClip>);

public:
    void PlayHandling(Text sound);  // for clips to call: they are stretched, and sounds are not

    void onCreated() override;
    void onLateFrame() override;
    void onDeactivated() override;

private:
    // Swings back to 0 a little beyond rest; alike at any frame rate.
    struct Spring {
        Vec3 at{0}, speed{0};
        void Push(Vec3 peak, float stiffness);
        void Advance(float seconds, float stiffness);
    };
    struct Slide {
        Ref<SceneObject> part;
        Vec3 rest{0};
        float out = 0;  // 1: all the way
    };
    struct Case {
        Ref<SceneObject> object;
        Vec3 speed{0}, spin{0};
        float age = 0;
    };

    void OnFired();
    bool IsItsTurn(int barrel, int count) const;
    void SoundLastRound();
    void Flash(SceneObject& flash);
    void Eject(const SceneObject& port);
    void MoveSlides(std::vector<Slide>& parts, Vec3 way, float seconds);
    void MoveCases(float seconds);
    void ShowHeat(float seconds);
    void ShowGauge();
    void HideFlashes();
    float Chance(float from, float to);

    Ref<LocalWeapon> weapon_;
    Spring place_, turn_;
    std::vector<Slide> slides_, belts_;
    std::array<Case, 12> cases_;
    int shots_ = 0, casesThrown_ = 0;
    float sinceShot_ = 1, heat_ = 0;
    bool isFresh_ = false;     // the shot has not been drawn yet
    std::minstd_rand chance_;  // its own: looks must not change how a battle goes
};

// On what a gun shows while it is aimed. In a narrow view the player looks through a tube, and no longer over
// the gun.
class TelescopicSight : public Component {
    COMPONENT(TelescopicSight, Component);
    OPTIONAL_FIELD(body, Ref<SceneObject>);
    FIELD(tube, Ref<SceneObject>);
    FIELD_WITH(below, 27, float);  // degrees of view

public:
    void onLateFrame() override;
    void onDeactivated() override { LookThrough(false); }

private:
    void LookThrough(bool on);
};

}
