#pragma once
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class Animator;
}

namespace game {

// An aircraft whose flight is a clip, told from its house's attack point. The clip's events drop its soldiers
// or supplies, and take it away.
class AirCraftAnimatorController : public UnitPart {
    COMPONENT(AirCraftAnimatorController, UnitPart);
    FIELD(animator, Ref<Animator>);
    FIELD(courseAngle, float);  // degrees by which the clip's forward misses the player

public:
    void SpawnBot();
    void OnOutOfSpawn();

    void onActivated() override;

private:
    void SetCourse();
    void SetIsDead(bool dead);
    Routine PlayDeath();
};

}
