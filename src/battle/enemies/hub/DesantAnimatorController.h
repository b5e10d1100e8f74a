#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
class SoundSource;
}

namespace game {

class BotNetwork;

// A troop carrier with a door: it drives to its goal, unloads, drives to a hiding place and is put away. Its
// animator has the flag IsMoving and the triggers OpenDoor and CloseDoor.
class DesantAnimatorController : public Component {
    COMPONENT(DesantAnimatorController, Component);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);  // the engine
    FIELD(animator, Ref<Animator>);
    FIELD(bot, Ref<BotNetwork>);
    FIELD_WITH(remainingDistance, 2, float);  // metres of path within which it counts as standing

public:
    void DesantStop();
    void HideBot(const Ref<BotNetwork>& botBeHide, bool isWaiting, float waitTime);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

protected:
    virtual void OnStartMove();
    virtual Routine WaitUntilReachTarget();
    virtual void OnOutOfSpawn();

    bool isSpawn = false;  // it has begun to unload
};

// One that stays and fights once its troops are out; until then its mind is switched off.
class DesantFireAnimatorController : public DesantAnimatorController {
    COMPONENT(DesantFireAnimatorController, DesantAnimatorController);

public:
    void onActivated() override;
    void onDeactivated() override;

protected:
    void OnStartMove() override;
    Routine WaitUntilReachTarget() override;
    void OnOutOfSpawn() override;

private:
    void HoldFire(bool isDead);
};

}
