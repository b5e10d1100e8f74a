#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct BotSpawnConfig;
struct Vector2D;
struct Vector3D;

// Damage multipliers by hit zone.
struct DamageConfig : Record {
    MESSAGE(DamageConfig);
    MEMBER(1, HeadScale, float);
    MEMBER(2, BodyScale, float);
    MEMBER(3, AutopodiumScale, float);  // limbs
    MEMBER(4, EyeScale, float);
    MEMBER(5, HeartScale, float);
    MEMBER(6, BirdScale, float);
};

// Scale of the hit boxes by zone.
struct HitBoxConfig : Record {
    MESSAGE(HitBoxConfig);
    MEMBER(1, Head, float);
    MEMBER(2, Heart, float);
    MEMBER(3, Eye, float);
    MEMBER(4, Body, float);
    MEMBER(5, Autopodium, float);  // limbs
    MEMBER(6, Top, float);         // scaled boxes apply only to players ranked below this number
    MEMBER(7, Bird, float);
};

// One ring of area damage.
struct RadiusDamageArea : Record {
    MESSAGE(RadiusDamageArea);
    MEMBER(1, Damage, float);     // against players
    MEMBER(2, Radius, float);     // radius; an exploding enemy's, against bots
    MEMBER(3, PVEDamage, float);  // in environment battles
    MEMBER(4, DCRadius, float);   // an exploding enemy's radius, against the player
};

// Kill-camera framing of an enemy.
struct KillAttribute : Record {
    MESSAGE(KillAttribute);
    MEMBER(1, CameraOffset, Ref<Vector3D>);
    MEMBER(2, TargetOffset, Ref<Vector3D>);
    MEMBER(3, ChaseHeight, float);
    MEMBER(4, ChaseDistance, float);
    MEMBER(5, Correction, Ref<Vector2D>);  // offset of the target indicator
};

// One weak point of an enemy.
struct WeakPointAttribute : Record {
    MESSAGE(WeakPointAttribute);
    MEMBER(1, Name, Text);  // the collider of the enemy that it is
    MEMBER(2, MaxHealth, int32_t);
    MEMBER(3, CurrentHealth, int32_t);
    MEMBER(4, Armor, int32_t);            // subtracted from each scaled hit
    MEMBER(5, DamageScale, float);        // multiplier of a hit
    MEMBER(6, Hide, bool);                // has its own health and turns off at 0
    MEMBER(7, ArmorChange, int32_t);      // added per level
    MEMBER(8, MaxHealthChange, int32_t);  // added per level
    MEMBER(9, DamageScaleChange, float);  // subtracted per level
    MEMBER(10, NoChange, bool);           // nothing reads it
    MEMBER(11, Explosion, bool);          // the enemy's explosion depends on the live points with it
    MEMBER(12, Move, bool);               // the enemy moves only while such a point lives
    MEMBER(13, Fire, bool);               // the enemy fires only while such a point lives
    MEMBER(14, Respawn, bool);            // comes back after its destruction
    MEMBER(15, TimeRespawn, float);       // seconds until then; 0 never
    WeakPointAttribute() = default;
    WeakPointAttribute(const WeakPointAttribute&) = default;
    WeakPointAttribute(const WeakPointAttribute& statBase, int mul);  // grown by so many levels
};

// Troops that a carrier drops.
struct CarryAttribute : Record {
    MESSAGE(CarryAttribute);
    MEMBER(1, Time, float);
    MEMBER(2, BotStatConfig, List<Ref<BotSpawnConfig>>);  // what is dropped
    MEMBER(3, Amount, int32_t);                           // how many times
};

// Battle statistics of one weapon.
struct KillInfo : Record {
    MESSAGE(KillInfo);
    MEMBER(1, WeaponID, int32_t);
    MEMBER(2, Shot, int32_t);          // shots fired
    MEMBER(3, ShotOnTarget, int32_t);  // shots that hit
    MEMBER(4, HeadShot, int32_t);      // head-shot kills
    MEMBER(5, Kill, int32_t);
    MEMBER(6, KillTwo, int32_t);      // kills of that many at once
    MEMBER(7, KillThree, int32_t);    // kills of that many at once
    MEMBER(8, KillFive, int32_t);     // kills of that many at once
    MEMBER(9, WallBuster, int32_t);   // kills through walls
    MEMBER(10, Kingslayer, int32_t);  // kills of the top player
    MEMBER(11, Survival, int32_t);
    MEMBER(12, Longshot, int32_t);                                       // long-distance kills
    MEMBER(13, TotalDamage, int32_t);                                    // damage dealt
    MEMBER(14, KillLevelHeadshot, Map<int32_t, int32_t>);                // such kills by the victim's level
    MEMBER(15, KillLevelBodyshot, Map<int32_t, int32_t>);                // such kills by the victim's level
    MEMBER(16, KillLevelWallbuster, Map<int32_t, int32_t>);              // such kills by the victim's level
    MEMBER(17, KillLevelWallBusterWithHeadshot, Map<int32_t, int32_t>);  // such kills by the victim's level
    MEMBER(18, KillFriend, int32_t);                                     // kills of friends
    MEMBER(19, Damage, int32_t);                                         // of the event that made the record
    MEMBER(20, KillBotTypeWithWeapon, Map<int32_t, int32_t>);  // kills with this weapon, by bot type
    MEMBER(21, KillBotType, Map<int32_t, int32_t>);            // kills by bot type
    MEMBER(22, KillBotNotCarry, Map<int32_t, int32_t>);        // the same without carried troops
    MEMBER(23, AchievementType, Map<int32_t, int32_t>);        // count by medal kind
    MEMBER(24, UsingSuppoterType, Map<int32_t, int32_t>);      // uses by supporter type
};

}
