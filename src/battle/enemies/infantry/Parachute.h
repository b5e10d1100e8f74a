#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/physics/Physics.h"

namespace game {

class BotAnimatorController;

// A canopy and the place where its load hangs. It turns to the player when it is shown.
class Parachute : public Component {
    COMPONENT(Parachute, Component);
    FIELD(botParent, Ref<SceneObject>);
    FIELD(model, Ref<SceneObject>);

public:
    void onActivated() override;
};

// Lets a soldier glide from where he is shown to the ground below, and then hands him to his navigation.
class EnemyParachute : public Component {
    COMPONENT(EnemyParachute, Component);
    FIELD_WITH(parachuteModelScale, 1, float);
    FIELD_WITH(minTime, 10, float);  // seconds of the descent
    FIELD_WITH(maxTime, 15, float);

public:
    enum class MoveType { Time, Speed };

    void SetJump() { isJump = true; }  // for the next time that he is shown
    bool IsGrounded();                 // there is ground below
    void SetParentNull() { object()->setParent(nullptr); }
    virtual Ref<SceneObject> ParachuteObj();  // made at its first use; null without a template

    void onActivated() override;
    void onDeactivated() override;
    void onDestroyed() override;

protected:
    virtual Ref<SceneObject> GetDuPrefab();
    // `value` is seconds, or metres a second.
    virtual Routine Translation(Ref<SceneObject> moved, Vec3 start, Vec3 end, float value, MoveType moveType);
    void Hang();                         // under the canopy, with his agent off
    Routine Land(float crouchTime = 1);  // he crouches, and then walks off; off the mesh he dies
    Ref<BotNetwork> Hub() const;

    bool isJump = true;
    physics::Hit m_GroundHit;
    Ref<Parachute> parachute;
};

// A bomb that is a unit: it explodes where it dies, shot or set down by its parachute.
class ParachuteBombMove : public UnitPart {
    COMPONENT(ParachuteBombMove, UnitPart);
    OPTIONAL_FIELD(explosionObj, Ref<SceneObject>);

public:
    virtual void OnDead(bool deadState);

    void onActivated() override;
};

}
