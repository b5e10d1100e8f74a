/*
 * Builds the stats of one unit from the record of its kind and merges override records over
 * existing ones. The constructor copies a base, applies growth per level through two tables of
 * member pairs, rebuilds the weak points and then sets the boss and friend flags from its
 * arguments. Extend instead walks the record's own member table and treats each value by its kind.
 * Growth uses the change members as they stand in the base, so an override of those only counts if
 * it is merged before the unit is built. The remaining methods classify a record by its flags or
 * Type.
 */
#include "config/model/EnemyStats.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "config/model/Turrets.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(enemyStatsRecords, EnemyStats);

// Members that grow with the level, each with its growth.
template <class T> struct Growing {
    // Value and change share T, so whole numbers grow in integer arithmetic and fractions in
    // float.
    T EnemyStats::* value;
    T EnemyStats::* change;
};
constexpr Growing<float> growingFloats[] = {
    {&EnemyStats::attackDuration, &EnemyStats::attackDurationChange},
    {&EnemyStats::attackRate, &EnemyStats::attackRateChange},
    {&EnemyStats::damageMinPercent, &EnemyStats::damageMinPercentChange},
    {&EnemyStats::damageMaxPercent, &EnemyStats::damageMaxPercentChange},
    {&EnemyStats::searchDuration, &EnemyStats::searchDurationChange},
    {&EnemyStats::searchInterval, &EnemyStats::searchIntervalChange},
    {&EnemyStats::FOVHorizontal, &EnemyStats::FOVHorizontalChange},
    {&EnemyStats::FOVHorizontalCounter, &EnemyStats::FOVHorizontalCounterChange},
    {&EnemyStats::attackInaccuracy, &EnemyStats::attackInaccuracyChange},
    {&EnemyStats::attackOnBotDuration, &EnemyStats::attackOnBotDurationChange},
    {&EnemyStats::attackOnBotRate, &EnemyStats::attackOnBotRateChange},
    {&EnemyStats::attackOnBotInaccuracy, &EnemyStats::attackOnBotInaccuracyChange},
    {&EnemyStats::moveSpeed, &EnemyStats::moveSpeedChange},
    {&EnemyStats::attackTimeOut, &EnemyStats::attackTimeOutChange}};
constexpr Growing<int> growingNumbers[] = {{&EnemyStats::armorBody, &EnemyStats::armorBodyChange},
                                           {&EnemyStats::armorHead, &EnemyStats::armorHeadChange},
                                           {&EnemyStats::armorAutopodium, &EnemyStats::armorAutopodiumChange},
                                           {&EnemyStats::damageOnBot, &EnemyStats::damageOnBotChange}};

// Change members stay as they are, so growing a result again adds to it again. An armorBody of 50
// with a change of -20 gives 50 - 60 = -10 at 3 levels, which is stored as 0.
template <class T, size_t N> static void grow(EnemyStats& stats, const Growing<T> (&members)[N], int levels) {
    for (auto& member : members)
        stats.*member.value = std::max(T(0), stats.*member.value + stats.*member.change * T(levels));
}

EnemyStats::EnemyStats(const Ref<EnemyStats>& statBase, int mul, bool isBoss, bool isSubBoss, bool isBigBoss,
                       bool isOccultBoss, bool isAssassinBoss, bool isSpecialBoss, bool isFriend) {
    // Returns before the flags are set, so with a null base even isBoss = true has no effect.
    if (!statBase) return;
    *this = *statBase;
    grow(*this, growingFloats, mul);
    grow(*this, growingNumbers, mul);
    if (Weaknesses) {
        // Starts from a fresh list, because adding to the copied one would put the new points
        // behind those of the base. Entries must not be null, as each is dereferenced.
        Weaknesses = List<Ref<WeakPointAttribute>>::empty();
        for (auto& point : statBase->Weaknesses) Weaknesses.add(make<WeakPointAttribute>(*point, mul));
    }
    // These seven are overwritten even by the default false. Other flags, such as NotRespawn, keep
    // the value of the base.
    IsBoss = isBoss;
    IsSubBoss = isSubBoss;
    IsBigBoss = isBigBoss;
    IsOccultBoss = isOccultBoss;
    IsAssassinBoss = isAssassinBoss;
    IsSpecialBoss = isSpecialBoss;
    IsFriend = isFriend;
}

// With 40 here, an incoming 0 leaves 40 and an incoming 25 gives 25. An incoming -100 gives 0 with
// `replace` and stays -100 without it.
template <class T> static void extend(void* own, const void* other, bool replace) {
    constexpr T Cleared = -100;
    T& value = *static_cast<T*>(own);
    if (T set = *static_cast<const T*>(other); set != 0) value = set;
    if (replace && value == Cleared) value = 0;
}

void EnemyStats::Extend(const Ref<EnemyStats>& stat, bool replace) {
    if (!stat) return;
    for (auto& member : table.members) {
        void* own = reinterpret_cast<char*>(this) + member.offset;
        const void* other = reinterpret_cast<const char*>(stat.get()) + member.offset;
        switch (member.type->kind) {
        case Kind::Int32:
            // Type passes here too, as its kind is Int32: an override with Type 0 (Rifleman)
            // changes nothing.
            if (own != &Id && own != &spawnConfigIndex) extend<int>(own, other, replace);
            break;
        case Kind::Float:
            extend<float>(own, other, replace);
            break;
        case Kind::Text:
            if (auto& text = *static_cast<const Text*>(other); !text.isEmpty())
                *static_cast<Text*>(own) = text;
            break;
        // A set record is taken over whole; its members are not merged one by one.
        case Kind::Record:
            if (auto& record = *static_cast<const Ref<Object>*>(other))
                *static_cast<Ref<Object>*>(own) = record;
            break;
        case Kind::UInt8:
            // -100 does not fit in this type, hence the separate marker for IconType below.
            if (auto set = *static_cast<const uint8_t*>(other)) *static_cast<uint8_t*>(own) = set;
            break;
        case Kind::List:  // of records, whatever they are
            if (auto& list = *static_cast<const List<Ref<Object>>*>(other))
                *static_cast<List<Ref<Object>>*>(own) = list;
            break;
        case Kind::Array:
            if (auto& chances = *static_cast<const Array<float>*>(other))
                *static_cast<Array<float>*>(own) = chances;
            break;
        case Kind::Bool:  // flags stay
            break;
        default:
            // Members earlier in the table have already been merged when this is thrown.
            throw Fault(std::string("EnemyStats cannot take over ") + member.name);
        }
    }
    constexpr uint8_t NoIcon = 255;
    // Must follow the loop, which may have just brought in the 255.
    if (replace && IconType == NoIcon) IconType = 0;
}

// The first flag set wins: with both IsBoss and IsBigBoss the answer is Main.
BossType EnemyStats::GetBossType() const {
    return IsBoss           ? BossType::Main
           : IsSubBoss      ? BossType::Sub
           : IsBigBoss      ? BossType::Big
           : IsOccultBoss   ? BossType::Occult
           : IsAssassinBoss ? BossType::Asassin
           : IsSpecialBoss  ? BossType::Special
           : IsUncannyBoss  ? BossType::Uncanny
                            : BossType::None;
}

bool EnemyStats::DontShowBulletCam() const {
    using enum EnemyType;
    return IsOneOf({Rifleman,     GunHelicopter,  RocketHelicopter,    Boat,           Plane,      Runner,
                    Drone,        ClipHelicopter, AirLifter,           RopeHelicopter, TroopTank,  AirDrop,
                    StaticObject, Airliner,       DroppedObject,       Bomber,         RocketBoat, Gunboat,
                    Rocket,       ParachuteBomb,  TransportHelicopter, TroopHelicopter});
}

// Grenadier, Specialist and HeavyRunner are not among them.
bool EnemyStats::Bleeds() const {
    using enum EnemyType;
    return IsOneOf(
        {Rifleman, Rocketeer, Runner, Flamer, FlowFlamer, ThrowerFlamer, BallFlamer, SpecialFlamer, Heavy});
}

// A type missing from this list, such as GunHelicopter, answers false, so a new EnemyType has to
// be added here to count.
bool EnemyStats::IsLockTarget() const {
    using enum EnemyType;
    return IsOneOf({Car,
                    Tank,
                    Boat,
                    Plane,
                    GunCar,
                    Drone,
                    ClipHelicopter,
                    AirLifter,
                    TroopTank,
                    SwimmingCar,
                    Bomber,
                    RocketBoat,
                    Gunboat,
                    MissileTruck,
                    Rocket,
                    TransportHelicopter,
                    FlameTank,
                    Jeep,
                    StrikePlane,
                    TroopCarrier,
                    CarBomb,
                    TroopHelicopter,
                    HeavyCar});
}

}
