/*
 * Holds the upper ends of the stat bars as a two-level tree of records. MaximumStatsConfig is the
 * root and refers to a separate scale record for each weapon class, each supporter kind and the
 * turrets. The same stat can therefore have a different full scale in each class. The records
 * carry data only; nothing here computes or checks a scale.
 */
#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// Declared ahead because MaximumStatsConfig names them in its Ref members before their definitions
// below.
struct MaximumStats;
struct SupporterMaximumStats;
struct TurretMaximumStats;

// Full scale of the stat bars.
struct MaximumStatsConfig : Record {
    MESSAGE(MaximumStatsConfig);
    // The eight weapon classes share one record type, so a row added to MaximumStats appears in
    // all of them; leave it 0 where it does not apply.
    MEMBER(1, Primaries, Ref<MaximumStats>);
    MEMBER(2, Secondaries, Ref<MaximumStats>);
    MEMBER(3, Tertiaries, Ref<MaximumStats>);
    MEMBER(4, DunecrestPrimaries, Ref<MaximumStats>);
    MEMBER(5, DunecrestSecondaries, Ref<MaximumStats>);
    MEMBER(6, SniperHunts, Ref<MaximumStats>);
    MEMBER(7, Shotguns, Ref<MaximumStats>);
    MEMBER(8, Bows, Ref<MaximumStats>);
    // A threshold rather than a full scale, unlike the other members.
    MEMBER(9, LevelRequire, int32_t);  // account level from which bullet drop is simulated
    MEMBER(10, Repair, Ref<SupporterMaximumStats>);
    MEMBER(11, AirDrop, Ref<SupporterMaximumStats>);
    MEMBER(12, Infantry, Ref<SupporterMaximumStats>);  // army support
    MEMBER(13, Helicoper, Ref<SupporterMaximumStats>);
    MEMBER(14, AirStrike, Ref<SupporterMaximumStats>);  // napalm strike
    MEMBER(15, Turret, Ref<TurretMaximumStats>);
};

// Full scale of one weapon class; 0 hides the row.
struct MaximumStats : Record {
    MESSAGE(MaximumStats);
    MEMBER(1, MaxDamage, int32_t);
    MEMBER(2, MaxDamagePVE, int32_t);
    MEMBER(3, MaxStability, int32_t);
    MEMBER(4, MaxAccuracy, int32_t);
    MEMBER(5, MaxZoomX, int32_t);
    MEMBER(6, MaxMagazineSize, int32_t);
    MEMBER(7, MaxReloadTime, int32_t);
    MEMBER(8, MaxThermalTime, int32_t);
    MEMBER(9, MaxRange, int32_t);
    MEMBER(10, MaxFiringRate, int32_t);
    MEMBER(11, MaxRadiusEffect, int32_t);
    MEMBER(12, MaxVelocity, int32_t);
    MEMBER(13, MaxBulletPVP, int32_t);
    MEMBER(14, MaxBulletPVE, int32_t);
    MEMBER(15, MaxTargetAngle, int32_t);
    MEMBER(16, MaxRMagazineSize, int32_t);
    MEMBER(17, MaxSpreadNormal, float);
    MEMBER(18, MaxSpreadAim, float);
    // Stored apart from the integer MaxFiringRate, so changing that one leaves this unchanged; it
    // can hold fractions.
    MEMBER(19, FMaxFiringRate, float);  // the firing rate in use
};

// Full scale of one supporter kind.
struct SupporterMaximumStats : Record {
    MESSAGE(SupporterMaximumStats);
    MEMBER(1, MaxQuantity, int32_t);
    MEMBER(2, MaxAmount, int32_t);
    MEMBER(3, MaxHealthRegen, int32_t);
    MEMBER(4, MaxTime, int32_t);
    MEMBER(5, MaxCooldown, int32_t);
    MEMBER(6, MaxHP, int32_t);
    MEMBER(7, MaxRange, int32_t);
    MEMBER(8, MaxRocket, int32_t);
    MEMBER(9, MaxDamage, int32_t);
};

// Full scale of turrets.
struct TurretMaximumStats : Record {
    MESSAGE(TurretMaximumStats);
    MEMBER(1, MaxReduce, int32_t);
    MEMBER(2, MaxReliability, int32_t);
    MEMBER(3, MaxHealth, int32_t);
};

}
