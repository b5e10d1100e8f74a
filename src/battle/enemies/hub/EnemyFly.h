#pragma once
#include "battle/enemies/hub/EnemyNavMesh.h"

namespace engine {
class FreeSteering;
}

namespace game {

// The navigation of a unit that flies: it steers straight through the air, and takes no new destination until
// it has reached the last.
class EnemyFly : public EnemyNavMesh {
    COMPONENT(EnemyFly, EnemyNavMesh);
    OPTIONAL_FIELD(steering, Ref<FreeSteering>);  // else that of its object

public:
    using EnemyNavMesh::SetMoveDestination;

    void Setup(const Ref<StateController>& owner) override;
    void StopAgent() override;
    void ResetPath() override {}
    void ResumeAgent(bool forceResume) override;
    void SetDestination(Vec3 position, bool forceMove) override;
    void SetMoveDestination(Vec3 position, bool setAgentActive, bool forceMove) override;
    void MovingTo(Vec3 position, bool forceMove) override { SetPath(position); }
    void SetPath(Vec3 target) override { SetMoveDestination(target, true, false); }
    bool PathDone() override { return true; }
    bool PathComplete() override { return false; }
    bool CanStopByDistance() override;
    bool IsStop() override;
    void SetAgentActive(bool active) override;
    void FindABush(bool forceFind) override;
    void SetMoveSpeed(float speed, bool isRun) override;
    bool IsFly() override { return true; }
};

}
