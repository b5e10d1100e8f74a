#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct AmmoAttribute;
struct AmmoUpgradeInfo;
struct BuyInfo;
struct RadiusDamageArea;
struct UpgradeInfo;
struct Vector3D;

// One special ammunition kind of a weapon.
struct Ammo : Record {
    MESSAGE(Ammo);
    MEMBER(1, AmmoType, game::AmmoType);
    MEMBER(2, AmmoUpgradeInfos, List<Ref<AmmoUpgradeInfo>>);  // upgrade steps, 0 to 1 first
    MEMBER(3, Name, Text);
    MEMBER(4, BuyInfo, Ref<game::BuyInfo>);  // price; Amount is the least quantity
    MEMBER(5, ScaleValue, int32_t);          // step of the purchase quantity; 0 means 10
};

// One upgrade step of an ammunition kind.
struct AmmoUpgradeInfo : Record {
    MESSAGE(AmmoUpgradeInfo);
    MEMBER(1, AmmoAttribute, Ref<game::AmmoAttribute>);  // behaviour at the level reached
    MEMBER(2, UpgradeInfo, Ref<game::UpgradeInfo>);      // price and requirements of the step
};

// Behaviour of a rocket, grenade or other explosive projectile.
struct AmmoAttribute : Record {
    MESSAGE(AmmoAttribute);
    MEMBER(1, RadiusDamageAreas, List<Ref<RadiusDamageArea>>);  // rings of damage, innermost first; the last
                                                                // gives the explosion radius
    MEMBER(2, Cooldown, float);           // enemy: seconds between throws, or delay of its rockets
    MEMBER(3, Timer, float);              // seconds of flight before a guided missile seeks a target
    MEMBER(4, PreviewTime, float);        // of the explosion marker; 0: computed from range and velocity
    MEMBER(5, TimeActiveOutside, float);  // time another shooter's projectile stays active after a hit
    MEMBER(6, Bounciness, float);
    MEMBER(7, MaxVelocity, float);  // launch velocity
    MEMBER(8, Gravity, float);      // on the projectile
    MEMBER(9, StandingOrigin, Ref<Vector3D>);
    MEMBER(10, CrouchOrigin, Ref<Vector3D>);
    MEMBER(11, Step, float);              // of the trajectory computation
    MEMBER(12, Speed, float);             // turn rate of a guided missile
    MEMBER(13, ThrowAngleOffset, float);  // angle added to the aim when throwing
    MEMBER(14, MaxThrowAngle, float);
    MEMBER(15, ExplosionPreviewScale, float);
    MEMBER(16, Range, float);       // also times the fuse; for an enemy, distance from which it throws
    MEMBER(17, ReloadTime, float);  // seconds
    MEMBER(18, ShakeCamera, bool);  // an explosion shakes the camera
    MEMBER(19, CameraShakeViolence, float);  // the less, the harder: it shakes by 1 / this
    MEMBER(20, MaxDistanceShake, float);     // distance beyond which nothing shakes
    MEMBER(21, TargetAngle, float);          // widest angle, in degrees, to a target the missile may pick
    MEMBER(22, MaxBulletPVE, int32_t);
    MEMBER(23, MaxBulletPVP, int32_t);
};

}
