#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "framework/scene/Layers.h"

namespace engine {
class Animator;
class ClipSet;
}

namespace game {

// A soldier who fires from a helicopter while that tells him to, hits once each time, and falls out when he
// dies. His animator has the flag Fire and the triggers StartDrop and DropDone.
class DoorRider : public UnitPart {
    COMPONENT(DoorRider, UnitPart);
    FIELD(weapon, Ref<SceneObject>);  // turns to the player
    FIELD(Ator, Ref<Animator>);
    FIELD(muzzle, Ref<SceneObject>);
    FIELD_WITH(GroundLayer, 1 << Layers::Default | 1 << Layers::Water, int);
    FIELD_WITH(dropSpeed, 16, float);  // metres a second

public:
    virtual void SetBotAttack(bool isAttack, float AttackTime = 0);

    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;

protected:
    bool levelsInFall = false;

private:
    struct Turn {
        float seconds = 0;
        bool hasHit = false;
    };

    void OnDead(bool dead);
    Routine Drop();
    void Landed();

    Turn turn_;
    Quat restRotation_ = NoRotation;
};

// A gunner who sits on a helicopter's skid.
class BotOnBellOH : public DoorRider {
    COMPONENT(BotOnBellOH, DoorRider);

public:
    BotOnBellOH() { levelsInFall = true; }
    void SetAtorController(const Ref<ClipSet>& clips);  // null: his own
};

// A gunner in a door. When he stops firing he steps back inside and is put away.
class BotOnSeaHawk : public DoorRider {
    COMPONENT(BotOnSeaHawk, DoorRider);

public:
    void SetBotAttack(bool isAttack, float AttackTime = 0) override;

private:
    void StepInside();
};

}
