#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

// What makes a helicopter look alive.
namespace game {

// Leans a body forward while it is in a hurry, and levels it again.
struct Hover {
    float oldRotaZ = 0;              // its heading at first
    float speedMovetitle = 0.4f;     // above 0 it leans, at 0 it levels out
    Vec2 hTilt{0}, subtracHover{0};  // degrees, and the smoothed demand from -1 to 1

    void HoverX(SceneObject& heliBody, float TurnForwardSpeed, float TurnForwardForce);  // each frame
};

struct WingValue {
    VALUE(WingValue);
    MEMBER(0, wingTrans, Ref<SceneObject>);
    MEMBER(0, rotaAxi, Vec3);  // degrees each step, about its own axes
};

// Spins rotors and propellers, equally fast at any frame rate.
class RotaWing : public Component {
    COMPONENT(RotaWing, Component);
    FIELD(wingValues, List<WingValue>);
    FIELD_WITH(rotaRate, 0.05f, float);  // seconds a step

public:
    void onActivated() override;
    void onDeactivated() override { cancelCalls(); }

private:
    void RotaWingProcess();
};

// Sways the object of a hovering aircraft along three curves (metres over seconds; they should repeat),
// growing from nothing after it is enabled.
class BellUHFloatBody : public Component {
    COMPONENT(BellUHFloatBody, Component);
    FIELD(curveX, Curve);
    FIELD(curveY, Curve);
    FIELD(curveZ, Curve);
    FIELD(rotaBody, Ref<SceneObject>);  // pitches and rolls with the sway
    FIELD_WITH(mutiRotaZ, 10, float);   // degrees of roll for a metre along z
    FIELD_WITH(mutiRotaX, 4, float);    // twice those of pitch for one along x
    FIELD_WITH(maxPower, 1, float);
    FIELD_WITH(timeToMaxPower, 2, float);  // seconds for a strength of 1

public:
    void StopFloat() { stop_ = true; }  // at its next rest, within five seconds

    void onCreated() override { offsetY_ = object()->localPosition().y; }
    void onActivated() override;
    void onFrame() override;

private:
    float countTime_ = 0, power_ = 0, offsetY_ = 0;
    bool stop_ = false;
};

// Lets a body bob to a random side and back, again and again.
class HeliSFloatBody : public Component {
    COMPONENT(HeliSFloatBody, Component);
    FIELD_WITH(rotaRange, 0.5f, float);  // half the metres of a bob
    FIELD_WITH(speed, 1, float);         // a quarter of its seconds
    FIELD_WITH(rotaPow, 2, float);       // degrees of roll for a metre along z
    FIELD_WITH(restHeight, -3.2f, float);

public:
    bool stopFloat = false;  // it comes to rest and disables itself

    void onActivated() override;
    void onFrame() override;

private:
    Vec3 floatPos_{0};
    float t_ = 0;
    int count_ = 0;
};

}
