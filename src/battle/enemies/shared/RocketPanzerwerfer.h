#pragma once
#include "battle/enemies/shared/CalculMoveSpeed.h"
#include "battle/enemies/shared/UnitPart.h"
#include "framework/scene/Layers.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

struct AmmoAttribute;

// An artillery rocket that is a unit of its own: it climbs, slows, noses over, and dives onto the ground near
// its target. Its launcher spawns it, sets it up and turns it, all in one frame.
class RocketPanzerwerfer : public UnitPart {
    COMPONENT(RocketPanzerwerfer, UnitPart);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(fireEf, Ref<SceneObject>);  // shown in the dive
    OPTIONAL_FIELD(explosionObj, Ref<SceneObject>);
    FIELD_WITH(hitLayer, 1 << Layers::Default, int);  // the ground
    FIELD(rocketCollider, Ref<Collider>);
    FIELD(body, Ref<SceneObject>);
    OPTIONAL_FIELD(startSound, Ref<SoundClip>);
    OPTIONAL_FIELD(moveSound, Ref<SoundClip>);
    FIELD_WITH(speed, Vec2(38, 40), Vec2);      // range of the launch speed, metres a second
    FIELD_WITH(maxHeigh, 40, float);            // metres of climb
    FIELD_WITH(startInscreatSpeed, 12, float);  // below this speed the climb ends
    FIELD_WITH(rotaSpeed, 40, float);           // degrees a second
    FIELD_WITH(timeStartCollier, 0.3f, float);  // seconds before it can be hit
    // Each frame, of the downward and the forward part of its way: lost as it noses over, won back in the
    // dive.
    FIELD_WITH(dropSetting, Vec2(0.01f, 0.01f), Vec2);
    FIELD_WITH(increatSpeedSetting, Vec2(0.01f, 0.02f), Vec2);
    FIELD_WITH(dropValue, 0.85f, float);  // the downward part at which the dive begins

public:
    // It comes down between the two distances from the target; `randomDamage` adds to the ammunition's.
    void SetupRocket(float minDistance, float maxDistance, const Ref<SceneObject>& inputTarget,
                     const Ref<AmmoAttribute>& ammoAttribute, float randomDamage, bool isPlayerShootIP,
                     int shooterID);
    void OnDead(bool isdead);
    void Explosion();

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    enum class Phase { Launched, Climbing, NosingOver, Diving, Dead };
    struct Flight {
        Phase phase = Phase::Launched;
        float launchSpeed = 0, speed = 0;
        Vec3 way = Forward;  // in its own axes
        Vec3 aim{0};
        float diveHeight = 0;  // at which the dive began
        std::optional<CalculMoveSpeed> climb;
        Ref<AmmoAttribute> ammunition;
        float extraDamage = 0;
        bool isPlayerShoot = false;
        int shooterID = 1;
    };

    Routine Launch();
    void Climb();
    void NoseOver();
    void Dive();

    PerLife<Flight> flight_{this};
};

}
