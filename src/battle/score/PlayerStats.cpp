/*
 * Counts what the player does in a battle and keeps its clock. Kills are merged into one record
 * for each weapon, while medals and supporters are counted in OtherInfo. The time runs from the
 * server's start time by the local real clock, until EndTimeUTC takes over when the battle is over
 * or reported.
 */
#include "battle/score/PlayerStats.h"
#include "config/model/Damage.h"
#include "config/model/api/Battle.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/util/Extensions.h"

namespace game {

PlayerStats::PlayerStats() :
    KillInfos(List<Ref<KillInfo>>::empty()), OtherInfo(make<KillInfo>()),
    StartTimeUTC(RequestResponeHandler::UtcNow()), startedAt_(world().realTime()) {}
PlayerStats::~PlayerStats() = default;

void PlayerStats::AddShotTarget(bool onTarget) {
    ++TotalShot;
    TotalShotOnTarget += onTarget;
}

void PlayerStats::AddBullet(bool onTarget) {
    ++BulletsFired;
    BulletsOnTarget += onTarget;
}

void PlayerStats::AddDamage(int effective, int output) {
    EffectiveDamage += effective;
    OutputDamage += output;
}

static void countOne(Map<int, int>& counts, int kind) {
    if (!counts) counts = Map<int, int>::empty();
    counts.set(kind, counts.get(kind) + 1);
}
void PlayerStats::AddAchievement(MedalType medal) { countOne(OtherInfo->AchievementType, int(medal)); }
void PlayerStats::AddSupporter(UsingSupporterType supporter) {
    countOne(OtherInfo->UsingSuppoterType, int(supporter));
}

void PlayerStats::AddKill(Ref<KillInfo> kill) {
    auto all = KillInfos.span();
    auto known = std::ranges::find(all, kill->WeaponID, [](auto& record) { return record->WeaponID; });
    if (known == all.end()) return KillInfos.add(std::move(kill));

    KillInfo& weapon = **known;
    weapon.Shot += kill->Shot;
    weapon.ShotOnTarget += kill->ShotOnTarget;
    weapon.Kill += kill->Kill;
    // Damage of the new record is added to the total, while the weapon's own Damage keeps the
    // highest: a total of 40 and a highest of 40, followed by 25, become 65 and 40.
    weapon.TotalDamage += kill->Damage;
    weapon.Damage = std::max(weapon.Damage, kill->Damage);
    for (auto byType : {&KillInfo::KillBotTypeWithWeapon, &KillInfo::KillBotType})
        if ((*kill).*byType) weapon.*byType = Merge(weapon.*byType, (*kill).*byType);
}

bool PlayerStats::PassAchievemntStar(int grade, int required) const {
    if (!OtherInfo->AchievementType) return false;
    int marks = 0;
    // Grades run from Perfect upwards in number and downwards in worth. One Perfect and two of the
    // next grade make three marks for that next grade.
    for (int better = int(MedalType::Perfect); better <= grade; ++better)
        marks += OtherInfo->AchievementType.get(better);
    return marks >= required;
}

// Counted from the start, since every answer of the server may set the clock anew.
DateTime PlayerStats::ActiveNow() const {
    // After 100 real seconds, 10 of them inactive, this is the start plus 90.
    return StartTimeUTC.addSeconds(world().realTime() - startedAt_ - timeInactive);
}

int PlayerStats::GetTimePlayed() const {
    // Once the battle is over the result no longer grows. Fractions are dropped, so 89.9 seconds
    // count as 89.
    return int(((isOver_ || haveSend ? EndTimeUTC : ActiveNow()) - StartTimeUTC).totalSeconds());
}

}
