#pragma once

#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "engine/motion/Curve.h"

namespace game {

class EnemyCarry;

// A craft that comes from the attack point of its house, delivers its cargo and leaves the way it came. The
// unit itself stands at the landing place all the time; only its body travels.
class Transport : public VehicleMoveBase {
    COMPONENT(Transport, VehicleMoveBase);
    FIELD(moveBody, Ref<SceneObject>);
    // Over the run in, from 0 to 1: the shares of the way and of the height that are left, and degrees of
    // pitch.
    FIELD(moveInZ, Curve);
    FIELD(moveInY, Curve);
    FIELD(moveInRota, Curve);
    FIELD(stopsAt, Vec3);    // of the body, from the landing place
    FIELD(turnTime, float);  // seconds that it takes to come about before it leaves; 0: it backs out
    OPTIONAL_FIELD(wake, Ref<SceneObject>);

public:
    void onActivated() override;
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;
    virtual Routine Deliver() = 0;
    virtual bool TurnsBackEarly() const { return false; }
    virtual void GoDown();  // each frame after its death

private:
    Routine Run();
    void Place(float progress);

    struct Life {
        Vec3 start{0, 0, -380};
        float heading = 0, fallSpeed = 0;
    };
    PerLife<Life> life_{this};
};

// A plane that lands, and whose soldiers leave by its ramp.
class BoeingCarryMove : public Transport {
    COMPONENT(BoeingCarryMove, Transport);
    FIELD(enemyCarry, Ref<EnemyCarry>);
    FIELD(door, Ref<SceneObject>);
    FIELD(doorCurve, Curve);  // degrees of pitch over the seconds of opening

protected:
    Routine Deliver() override;

private:
    void SpwamBotDone() { isEmpty_ = true; }
    Routine SetDoor(bool isOpen);

    bool isEmpty_ = false;
};

// A landing craft: the same with a bow ramp, and it sinks.
class Thuyen2BMove : public BoeingCarryMove {
    COMPONENT(Thuyen2BMove, BoeingCarryMove);

protected:
    void GoDown() override;
};

// A helicopter that sets down one unit from a rope. If the load is shot it turns back; if it is shot itself
// the load falls, and survives a short fall.
class BoeingRopeMove : public Transport {
    COMPONENT(BoeingRopeMove, Transport);
    FIELD(SpawmBotPos, Ref<SceneObject>);  // the hook
    FIELD(rope, Ref<SceneObject>);
    FIELD_WITH(dropSpeed, 30, float);
    FIELD_WITH(dropHeightDead, 20, float);

public:
    void onDeactivated() override;
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;
    Routine Deliver() override;
    bool TurnsBackEarly() const override;

private:
    Routine DropLoad();
    void ReleaseBot();

    Ref<BotNetwork> load_;
};

class TransportEffect : public AirPlaneEffectBase {
    COMPONENT(TransportEffect, AirPlaneEffectBase);
    FIELD(moveScript, Ref<Transport>);

protected:
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

}
