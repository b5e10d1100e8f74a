#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/aircraft/BoeingCarry.h"
#include "battle/enemies/infantry/Riders.h"

namespace engine {
class LineRenderer;
}

namespace game {

class BellUHFloatBody;
class BoeingRopeMove;

// The rope under a helicopter; it stands on the hook. Its lower end swings behind, and four slings lead from
// there to the load.
class RopeControl : public Component {
    COMPONENT(RopeControl, Component);
    FIELD(EndRope, Ref<SceneObject>);   // faces the hook
    FIELD(SpawmPos, Ref<SceneObject>);  // below it; where the load hangs
    FIELD(ropeAnim, Ref<SceneObject>);  // the slings without a load
    FIELD(boeingRope, Ref<BoeingRopeMove>);
    FIELD(line, Ref<LineRenderer>);
    FIELD(subRope, List<Ref<LineRenderer>>);  // in the space of EndRope: front right and left, back likewise
    FIELD_WITH(ropeLength, 10, float);        // metres
    FIELD_WITH(LerpSpeed, 5, float);
    FIELD_WITH(vehicalLayer, 1 << Layers::RemotePlayer, int);
    FIELD_WITH(GroundLayer, 1 << Layers::Default, int);
    FIELD_WITH(dropSpeed, 30, float);       // metres a second
    FIELD_WITH(dropHeightDead, 20, float);  // a load survives a shorter fall

public:
    void OnDropOnAirPlaneDead(std::optional<Rider> load);
    void ScaleRopeLength(float ScaleTime);  // it is pulled in
    void TurnOffSubRope();
    void SetEndRopeTrans(Ref<SceneObject> parentTrans, float delayTime = 0);

    void onActivated() override;
    void onLateFrame() override;

private:
    Routine LetSwing();
    void SetSubRopePos();
    Routine Fall(Rider load);
    Vec3 RestingEnd() const { return object()->position() - Up * tempRopeLength_; }

    float tempRopeLength_ = 0;
    bool swings_ = false;
};

// A helicopter that flies in along curves with one unit on its rope, sets it down and leaves. If the load is
// shot it leaves at once; if it is shot itself the load falls. Curves are metres and degrees over seconds.
class BoeingRopeMove : public AirPlaneMoveBase {
    COMPONENT(BoeingRopeMove, AirPlaneMoveBase);
    FIELD(MoveInYCuverList, List<BoeingMoveInHeight>);
    FIELD(moveInZ, Curve);
    FIELD(moveInRota, Curve);
    FIELD(moveOutY, Curve);
    FIELD(moveOutZ, Curve);
    FIELD(moveOutRota, Curve);
    FIELD(SpawmBotPos, Ref<SceneObject>);  // where the load hangs
    FIELD(StartRope, Ref<SceneObject>);
    FIELD(DropHeight, float);  // at which it hovers when the load touches the ground
    FIELD(floatBody, Ref<BellUHFloatBody>);
    FIELD(ropeControl, Ref<RopeControl>);

public:
    void ReleaseBotOnAirPlaneDead();  // the load is on the ground, and goes its own way
    void OnDead(bool byGun) override;

    void onActivated() override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    void SpawmBot();
    void ReleaseBot();
    void MoveOut();
    void OnVehicalDead(bool isDead);
    Curve& MoveInY();

    struct Life {
        BoeingState currentState = BoeingState::MoveIn;
        std::optional<Rider> load;
        float timeCount = 0;
        bool hasSetOut = false, isVehicalDead = false;
    };
    PerLife<Life> life_{this};

public:
    // ---- not used by the game
    void SetCurveByMoveSpeed();
};

class BoeingRopeEffect : public AirPlaneEffectBase {
    COMPONENT(BoeingRopeEffect, AirPlaneEffectBase);
    FIELD(moveScript, Ref<BoeingRopeMove>);
    FIELD(moveBody, Ref<SceneObject>);

protected:
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

}
