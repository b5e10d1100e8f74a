/*
 * Moves a flying unit with a steering component in place of the mesh agent. SetDestination,
 * MovingTo and SetPath all lead to SetMoveDestination, which accepts a target only after the last
 * one is reached. A request made on the way is dropped, not queued.
 */
#include "battle/enemies/hub/EnemyFly.h"
#include "engine/navigation/FreeSteering.h"

namespace game {

REGISTER_COMPONENT(EnemyFly);

void EnemyFly::Setup(const Ref<StateController>& owner) {
    controller = owner;
    if (!steering) steering = object()->get<FreeSteering>();
}

void EnemyFly::StopAgent() {
    if (steering) steering->canMove = false;
}

void EnemyFly::ResumeAgent(bool forceResume) {
    if (steering) steering->canMove = true;
}

bool EnemyFly::IsStop() { return steering && !steering->canMove; }

bool EnemyFly::CanStopByDistance() { return steering && steering->hasArrived(); }

void EnemyFly::SetAgentActive(bool active) {
    if (steering) steering->setEnabled(active);
}

void EnemyFly::SetMoveSpeed(float speed, bool isRun) {
    currentSpeed = speed;
    if (steering) steering->speed = speed;
}

void EnemyFly::SetDestination(Vec3 position, bool forceMove) {
    // Unlike on the mesh, forceMove does not override IsMove here.
    if (IsMove) SetPath(position);
}

void EnemyFly::SetMoveDestination(Vec3 position, bool setAgentActive, bool forceMove) {
    // This is also false without a steering component, so the lines below need no check of their
    // own.
    if (!CanStopByDistance()) return;
    steering->setEnabled(true);
    steering->canMove = true;  // its last life ended at a stop
    steering->setTarget(position);
}

void EnemyFly::FindABush(bool forceFind) {
    if (controller->hidePointList.isEmpty()) return;
    CurrentHidePoint = controller->hidePointList.first();
    // Points 1000 or more away never win; the first in the list then stays chosen.
    float nearest = 1000;
    for (auto& point : controller->hidePointList)
        if (float away = distance(point->Hide, object()->position()); away < nearest) {
            nearest = away;
            CurrentHidePoint = point;
        }
}

}
