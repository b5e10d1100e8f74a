#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct SkillEffect;
struct SkillExplosion;
struct SkillPoison;
struct SkillRequire;
struct SkillSlow;
struct WeaponSkillRequire;

// Skill table of one kind of battle.
struct WeaponSkillConfig : Record {
    MESSAGE(WeaponSkillConfig);
    MEMBER(1, SkillConfigs, Map<SkillType, List<Ref<WeaponSkillRequire>>>);  // tiers of each skill, 0 first
    MEMBER(2, ThermalSkills, List<SkillType>);    // give thermal vision; earning them adds no charges
    MEMBER(3, SlowSkills, List<SkillType>);       // slow the target
    MEMBER(4, PoisonSkills, List<SkillType>);     // poison the target
    MEMBER(5, ExplosionSkills, List<SkillType>);  // their shots explode
};

// One tier of a skill.
struct WeaponSkillRequire : Record {
    MESSAGE(WeaponSkillRequire);
    MEMBER(1, Amount, int32_t);                    // charges granted when the tier is reached
    MEMBER(2, Requires, Map<MedalType, int32_t>);  // medals needed, by kind
    MEMBER(3, InGames, Map<MedalType, int32_t>);   // running count of those medals, kept in the battle's copy
    MEMBER(4, SkillEffects, List<Ref<SkillEffect>>);  // applied when a charge is used
    MEMBER(5, PreEffects, List<Ref<SkillEffect>>);    // applied after them when one of them is explosive
};

// One effect of a skill tier; -1 means absent.
struct SkillEffect : Record {
    MESSAGE(SkillEffect);
    MEMBER(1, DamageBonus, int32_t);
    MEMBER(2, DamageScale, float);
    MEMBER(3, ArmorPiercing, int32_t);       // power granted for Time
    MEMBER(4, AmountScale, float);           // scale of the amount
    MEMBER_WITH(5, ArmorHead, -1, int32_t);  // armour granted for Time when above 0
    MEMBER_WITH(6, ArmorBody, -1, int32_t);  // armour granted for Time when above 0
    MEMBER(7, Time, int32_t);                // duration of the timed effects
    MEMBER(8, WallPiercing, int32_t);        // power granted for Time
    MEMBER(9, HealthBonus, int32_t);         // health granted for Time
    MEMBER(10, ThermalTime, float);          // seconds of thermal vision
    MEMBER_WITH(11, ReloadTime, -1, float);  // factor, applied for Time when between 0 and 1
    MEMBER_WITH(12, FiringRate, -1, float);  // factor, applied for Time when 0 or more
    MEMBER_WITH(13, Inaccuracy, -1, float);  // factor, applied for Time when between 0 and 1
    MEMBER(14, SkillSlow, Ref<game::SkillSlow>);
    MEMBER(15, SkillPoison, Ref<game::SkillPoison>);
    MEMBER(16, SkillExplosion, Ref<game::SkillExplosion>);
    MEMBER(17, AmmoBonus, int32_t);  // extra ammunition
    MEMBER(18, ZoomX, int32_t);      // scope magnification granted for Time
};

// Slowing of the target.
struct SkillSlow : Record {
    MESSAGE(SkillSlow);
    MEMBER(1, Down, float);  // how much
    MEMBER(2, Time, float);  // for how long
};

// Poisoning of the target, or the flame of an enemy.
struct SkillPoison : Record {
    MESSAGE(SkillPoison);
    MEMBER(1, Health, int32_t);  // health taken
    MEMBER(2, Time, float);      // duration
};

// Explosive shots.
struct SkillExplosion : Record {
    MESSAGE(SkillExplosion);
    MEMBER(1, Scale, float);   // of the explosion
    MEMBER(2, Ammo, int32_t);  // explosive shots granted
};

// The battle's running count of one skill.
struct SkillAmount : Record {
    MESSAGE(SkillAmount);
    MEMBER(1, Amount, int32_t);  // charges left
    MEMBER(2, Index, int32_t);   // highest tier reached
};

// Older skill table of a mode.
struct SkillConfig : Record {
    MESSAGE(SkillConfig);
    MEMBER(1, SkillConfigs, Map<float, Ref<SkillRequire>>);
};

// One tier of the older skill table.
struct SkillRequire : Record {
    MESSAGE(SkillRequire);
    MEMBER(1, Amount, int32_t);
    MEMBER(2, Requires, Map<MedalType, int32_t>);  // medals needed, by kind
    MEMBER(3, InGames, Map<MedalType, int32_t>);   // running count of those medals
};

}
