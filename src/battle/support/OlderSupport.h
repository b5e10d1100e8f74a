#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "framework/scene/Layers.h"
#include "game.h"

// Two kinds of help that no button calls: a scene that wants one places it.
namespace game {

class BotNetwork;
class HeliSTurret;

// A helicopter that wanders behind the player for good, and fires its nose gun at one enemy at a time.
class HeliSMove : public Component {
    COMPONENT(HeliSMove, Component);
    FIELD(heliBody, Ref<SceneObject>);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(heliSTurret, Ref<HeliSTurret>);
    OPTIONAL_FIELD(hitEffectSource, Ref<SceneObject>);
    OPTIONAL_FIELD(soldierHitEffectSource, Ref<SceneObject>);
    FIELD_WITH(layerGround, 1 << Layers::Default, int);
    FIELD_WITH(layerHit, 1 << Layers::Default | 1 << Layers::RemotePlayer, int);
    FIELD_WITH(attackAccuracy, 1, float);  // hundredths by which a shot is off
    // Seconds: of aiming before the first burst, before each, of each, and between its shots.
    FIELD_WITH(timeWaitToAttack, 2, float);
    FIELD_WITH(attackDelay, 1, float);
    FIELD_WITH(attackTime, 1, float);
    FIELD_WITH(attackRate, 0.3f, float);
    FIELD_WITH(minMoveSpeed, 20, float);
    FIELD_WITH(stepMoveSpeed, 0.02f, float);  // each frame
    FIELD_WITH(maxAngleSpeed, 50, float);
    FIELD_WITH(stepAngleSpeed, 0.02f, float);
    FIELD_WITH(minAngle, 120, float);  // degrees from the player's heading
    FIELD_WITH(maxAngle, 240, float);
    FIELD_WITH(ForwardTiltForce, 20, float);
    FIELD_WITH(TurnTiltForce, 30, float);

public:
    void onFirstFrame() override { ChooseTargetAndPoint(); }
    void onFrame() override;

private:
    void ChooseTargetAndPoint();
    void Wander();
    void GunStep();
    void Shoot();

    Ref<SceneObject> target_;
    Ref<BotNetwork> targetNet_;
    Vec3 randomPos_{0};
    Vec2 hTilt_{0};
    float attackRange_ = 0, moveSpeed_ = 0, angleSpeed_ = 0, attackCountTime_ = 0, oldTimeAttack_ = 0;
};

// Three fighters that cross before the player and lay a row of bombs, each time their object is shown.
class FighterDropBombGroup : public Component {
    COMPONENT(FighterDropBombGroup, Component);
    FIELD(moveObj, Ref<SceneObject>);  // carries them, from the right to the left
    FIELD(rotaBodys, List<Ref<SceneObject>>);
    FIELD(rotaCurve, Curve);  // their roll over seconds
    FIELD(startBombPos, List<Ref<SceneObject>>);
    FIELD(bombLandPos, List<Ref<SceneObject>>);  // a marker for each bomb
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);
    FIELD(HeightFighterFly, float);       // metres above the player, and before him
    FIELD_WITH(moveSpeed, 50, float);     // metres a second
    FIELD_WITH(numberBombDrop, 10, int);  // never fewer than three
    FIELD_WITH(distanceFighterDropBomb, 20, float);
    FIELD_WITH(distanceOfBombOnLand, 10, float);
    FIELD_WITH(layerMask, 1 << Layers::Default, int);

public:
    void onActivated() override;
    void onFrame() override;

private:
    void Drop(SceneObject& marker);

    float countTime_ = 0, playerHeight_ = 0;
    int countBombDrop_ = 0;
};

// ---- not used by the game

// Rolls a body by the real time.
class FighterDropBomb : public Component {
    COMPONENT(FighterDropBomb, Component);
    FIELD(rotaBody, Ref<SceneObject>);
    FIELD(rotaCurve, Curve);

public:
    void onFrame() override;
};

}
