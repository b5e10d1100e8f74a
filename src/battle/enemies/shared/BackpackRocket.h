#pragma once
#include "battle/enemies/shared/RocketMove.h"

namespace game {

struct AmmoAttribute;
struct BotSpawnConfig;

// A rocket that is a unit, and can be shot down. Its launcher spawns it at the start of a curve and hands
// that over; it explodes at the curve's end.
class BackpackRocket : public HpRocketBase {
    COMPONENT(BackpackRocket, HpRocketBase);
    FIELD(bodyRota, Ref<SceneObject>);    // points along its flight
    FIELD(rocketBody, Ref<SceneObject>);  // hidden when it explodes
    FIELD_WITH(moveSpeed, 22, float);     // metres a second

public:
    // A speed of -1 keeps its own.
    void Setup(const List<Vec3>& listPos, const Ref<AmmoAttribute>& ammoAttribute, float inPutMoveSpeed,
               int shooterID);
    // Spawns one at the start of the curve, with the launcher's ammunition.
    static void Launch(const Ref<BotSpawnConfig>& entry, const List<Vec3>& curve, const BotNetwork& launcher,
                       float speed);
    void Explosion() override;
    void OnDead(bool isDead) override;

    void onActivated() override;

private:
    void MoveAction();

    List<Vec3> curve_;
    Ref<AmmoAttribute> ammunition_;
    float flown_ = 0, flightTime_ = 0;  // seconds
    int shooterID_ = 1;
};

}
