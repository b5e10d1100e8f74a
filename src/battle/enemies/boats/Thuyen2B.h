#pragma once
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/Thrust.h"
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "engine/motion/Curve.h"
#include "framework/scene/Layers.h"

namespace game {

class EnemyCarry;

// A landing craft: it runs in from the sea, lowers its ramp, sends its troops down group by group, and backs
// out again. The unit itself stands at the landing place; the hull travels, its x axis ahead. All curves run
// over the seconds of one clock, which each new step sets back.
class Thuyen2BMove : public VehicleMoveBase {
    COMPONENT(Thuyen2BMove, VehicleMoveBase);
    FIELD(enemyCarry, Ref<EnemyCarry>);
    FIELD(moveBody, Ref<SceneObject>);  // the hull
    FIELD(rotaBody, Ref<SceneObject>);  // rolls and pitches in the waves
    FIELD(deadBody, Ref<SceneObject>);  // goes under
    FIELD(rotaDoor, Ref<SceneObject>);  // the ramp
    FIELD(rotaDoorIn, Ref<SceneObject>);
    // Carries each group ashore. In its parent the walk ends over the beach, from x = 23 to 25.
    FIELD(enemyPos, Ref<SceneObject>);
    FIELD(effectIn, Ref<SceneObject>);  // wakes
    FIELD(effectOut, Ref<SceneObject>);
    FIELD_WITH(groundLayer, 1 << Layers::Default, int);
    FIELD(moveInCurve, Curve);  // metres before the landing place, unless its record has a speed
    FIELD(rotaX, Curve);        // degrees, as the next three
    FIELD(rotaZ, Curve);
    FIELD(openDoor, Curve);
    FIELD(openDoorIn, Curve);
    FIELD(enemyMoveX, Curve);
    FIELD(enemyMoveY, Curve);
    FIELD(enemyRotaX, Curve);
    FIELD(bodyDiveOnDead, Curve);
    FIELD_WITH(localPositionZ, -380, float);  // where the run starts if its house does not say

public:
    void DoorInAction();  // before each group
    void EnemyMoveOut(bool walks);
    void OnDead(bool byGun) override;

    void onActivated() override;
    void onFrame() override;

private:
    using Step = void (Thuyen2BMove::*)();

    void SetOut();
    void Begin(Step step);
    bool HasEnded(Step step, const Curve& curve);  // then the step is taken off the list
    void PlaceHull(float time);
    void PlacePlatform(float time);
    void MoveIn();
    void OpenRamp();
    void OpenInnerDoor();
    void WalkPlatform();
    void CloseRamp();
    void MoveOut();
    void Dive();
    Routine Unload();
    void FitWalkToBeach();
    void SpwamBotDone() { Begin(&Self::CloseRamp); }

    float timeCount_ = 0, swell_ = 0;
    PerLife<Thrust> thrust_{this};
};

// On the platform, which the carrier switches off and on for each group.
class Thuyen2BBotMoveOut : public Component {
    COMPONENT(Thuyen2BBotMoveOut, Component);
    FIELD(thuyen2BMove, Ref<Thuyen2BMove>);

public:
    void onActivated() override { thuyen2BMove->EnemyMoveOut(true); }
    void onDeactivated() override;
};

class Thuyen2BEffect : public AirPlaneEffectBase {
    COMPONENT(Thuyen2BEffect, AirPlaneEffectBase);
    FIELD(moveScript, Ref<Thuyen2BMove>);
    FIELD(boatLight, Ref<SceneObject>);

protected:
    void InitiBot() override { Show(boatLight, !IsDead()); }
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

}
