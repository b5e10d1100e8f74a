/*
 * Gathers the skill records, from tiers and effects to running counts, into one table.
 */
#include "config/model/Skills.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(skillsRecords, WeaponSkillConfig, WeaponSkillRequire, SkillEffect, SkillSlow, SkillPoison,
        SkillExplosion, SkillAmount, SkillConfig, SkillRequire);

}
