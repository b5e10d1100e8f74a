// Questions about the units of a battle, and what is told to all of them. Each is one walk over the roster.
#include "battle/session/BotManager.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/roster/KnownEnemies.h"
#include "battle/player/LocalPlayer.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"

namespace game {

using S = EnemyStats;
using Unit = Ref<BotNetwork>;
using Units = BotManager::Units;
using Houses = BotManager::Houses;
using Nodes = BotManager::Nodes;
using enum EnemyType;

// The tests below build on one another: isValid asks for a state and a record, isAlive adds that
// the unit is not Dead, isPresent that it is running, and isFoe and isTarget narrow that further.
// statsOf follows its pointers without a check, so call it only after a test that includes isValid
// has passed.
static bool isValid(const Unit& unit) { return unit && unit->state && unit->state->enemyStats; }
static bool isAlive(const Unit& unit) { return isValid(unit) && !unit->Dead; }
static bool isPresent(const Unit& unit) { return isAlive(unit) && unit->isRunning(); }
// This one does not go through isValid, so a unit that passes may lack a state or a record.
// Callers that go on to read statsOf have to ask isValid as well.
static bool isSwitchedOn(const Unit& unit) { return unit && !unit->Dead && unit->object()->isSelfActive(); }
static const S& statsOf(const Unit& unit) { return *unit->state->enemyStats; }
static bool isFoe(const Unit& unit) { return isPresent(unit) && !statsOf(unit).IsFriend; }
static bool isTarget(const Unit& unit) { return isFoe(unit) && unit->CanBeFound(); }
static bool isFriend(const Unit& unit) { return isAlive(unit) && statsOf(unit).IsFriend; }

// Walks the roster in order and calls take only on units that keep let through, so take may rely
// on whatever keep has checked. With no match the result is an empty list, not null. The element
// type is decayed, so a take that returns a reference still gives a list of values.
template <class Keep, class Take> static auto collect(const Units& units, Keep keep, Take take) {
    auto kept = List<std::decay_t<std::invoke_result_t<Take, const Unit&>>>::empty();
    for (auto& unit : units.span())
        if (keep(unit)) kept.add(std::invoke(take, unit));
    return kept;
}
template <class Keep> static Units all(const Units& units, Keep keep) {
    return collect(units, keep, std::identity());
}
// A unit whose legal is set is aimed at there, and any other at its own object, so each kept unit
// gives exactly one entry.
template <class Keep> static Nodes aimPoints(const Units& units, Keep keep) {
    return collect(units, keep, [](auto& unit) { return unit->legal ? unit->legal : Ref(unit->object()); });
}
// Roster order decides between several matches, and null means that nobody passed.
template <class Keep> static Unit first(const Units& units, Keep keep) {
    auto found = std::ranges::find_if(units.span(), keep);
    return found == units.span().end() ? nullptr : *found;
}
template <class Keep> static int howMany(const Units& units, Keep keep) {
    return int(std::ranges::count_if(units.span(), keep));
}

// ---- single units, and counts

Unit BotManager::GetBotNetwork(int botID) const {
    // Flame is a cause of death and not the id of one unit, so it is answered with a living flame
    // unit before any id is compared.
    if (botID == KilledBy::Flame) return GetBotFlame();
    // Only a Profile and the id are asked for, so dead units are found too. A unit that is still
    // being made has no Profile yet and is passed over.
    return first(Bots, [&](auto& unit) { return unit && unit->Profile && unit->Id() == botID; });
}
Unit BotManager::GetBotNetworkById(int botID) const {
    // Goes by the record's Id, which several units may share. The first of them in the roster is
    // returned, dead or alive.
    return first(Bots, [&](auto& unit) { return isValid(unit) && statsOf(unit).Id == botID; });
}
Unit BotManager::GetBotFlame() const {
    return first(Bots, [](auto& unit) {
        return isAlive(unit) &&
               statsOf(unit).IsOneOf({Flamer, FlowFlamer, ThrowerFlamer, BallFlamer, SpecialFlamer});
    });
}
Unit BotManager::GetRandomBot() const {
    // No chance is involved: the first fitting unit in roster order is taken, so two calls on an
    // unchanged roster give the same one.
    return first(Bots, [](auto& unit) { return isTarget(unit) && !statsOf(unit).DontShowBulletCam(); });
}
Units BotManager::GetSoldier() const {
    return all(Bots, [](auto& unit) { return isFoe(unit) && statsOf(unit).IsSoldier(); });
}
Units BotManager::FindClosestEnemySlow(Vec3 position, float bestDistSqr) const {
    // The limit is a squared distance and is itself excluded. For a reach of 20 pass 400: a unit
    // 12 away on one axis and 16 on another gives 144 + 256 = 400 and is left out. Friends are
    // included, and the result is in roster order, not sorted by distance.
    return all(Bots, [&](auto& unit) {
        if (!isSwitchedOn(unit)) return false;
        Vec3 way = unit->object()->position() - position;
        return glm::dot(way, way) < bestDistSqr;
    });
}

bool BotManager::HaveBot() const { return bool(first(Bots, isSwitchedOn)); }
// The record is not read here, so friends that are switched on are counted as well.
int BotManager::EnemyAmount() const { return howMany(Bots, isSwitchedOn); }
int BotManager::EnemyAmount(EnemyType type) const {
    return howMany(Bots,
                   [&](auto& unit) { return isSwitchedOn(unit) && isValid(unit) && statsOf(unit).Is(type); });
}
int BotManager::VehicleAmount() const {
    return howMany(
        Bots, [](auto& unit) { return isSwitchedOn(unit) && isValid(unit) && statsOf(unit).IsVehicle(); });
}
// Counts living friends even while their object is switched off, so this number can be higher than
// the friends within EnemyAmount.
int BotManager::GetFriendAmount() const { return howMany(Bots, isFriend); }

// ---- where the units of a kind are going, and which houses they hold

using Counts = bool (*)(const Unit&);

// Gives one entry per unit, so a way point that three units head for appears three times. counts
// is asked before kind, because kind reads the record.
template <class Kind> static List<int> wayPoints(const Units& units, Kind kind, Counts counts) {
    return collect(
        units, [&](auto& unit) { return counts(unit) && std::invoke(kind, statsOf(unit)); },
        [](auto& unit) { return unit->state->nextWayPoint; });
}

// An empty moveType accepts every MoveType. Each unit that passes adds its House as it stands, so
// a house shared by two units is listed twice and a unit without one adds a null entry.
template <class Kind>
static Houses houses(const Units& units, Kind kind, Counts counts, std::optional<int> moveType = {}) {
    auto holds = [&](auto& unit) {
        // std::invoke lets kind be a method such as &S::IsTank, a flag field such as &S::IsFriend
        // or a plain function such as isSuicide.
        return counts(unit) && std::invoke(kind, statsOf(unit)) &&
               (!moveType || statsOf(unit).MoveType == *moveType);
    };
    return collect(units, holds, [](auto& unit) { return unit->House; });
}

static bool isSuicide(const S& stats) { return stats.IsSuicideAttack() || stats.IsCarSuicide(); }
static bool isAnyAircraft(const S& stats) { return stats.IsAircraft() || stats.IsAircraft2(); }

List<int> BotManager::GetTankWayPoints() const { return wayPoints(Bots, &S::IsTank, isValid); }  // wrecks too
List<int> BotManager::GetVehicleNoTankWayPoints() const {
    return wayPoints(Bots, &S::IsVehicleNoTank, isAlive);
}
List<int> BotManager::GetHelicopterWayPoints() const { return wayPoints(Bots, &S::IsHelicopter, isAlive); }
List<int> BotManager::GetDroneWayPoints() const { return wayPoints(Bots, &S::IsDrone, isAlive); }
// Aircraft and airplanes must also be running to count here, while helicopters and drones need
// only be alive.
List<int> BotManager::GetAircraftWayPoints() const { return wayPoints(Bots, &S::IsAircraft, isPresent); }
List<int> BotManager::GetAirplanetWayPoints() const { return wayPoints(Bots, &S::IsAirplane, isPresent); }
List<int> BotManager::GetSwimmingCarWayPoints() const { return wayPoints(Bots, &S::IsSwimmingCar, isAlive); }

// move arrives in houses as a filled optional, so 0 selects the units whose MoveType is 0 and does
// not mean any MoveType. The same holds for the other getters that take a move.
Houses BotManager::GetTankHouses(int move) const { return houses(Bots, &S::IsTank, isAlive, move); }
Houses BotManager::GetVehicleHouses(int move) const { return houses(Bots, &S::IsVehicle, isAlive, move); }
Houses BotManager::GetBoatHouses(int move) const { return houses(Bots, &S::IsBoat, isPresent, move); }
Houses BotManager::GetTankDesantHouses(int move) const {
    return houses(Bots, &S::IsTankDesant, isPresent, move);
}
Houses BotManager::GetFlameHouses(int move) const { return houses(Bots, &S::IsFlamer, isAlive, move); }
Houses BotManager::GetFlowFlameHouses(int move) const {
    return houses(Bots, &S::IsFlowFlamer, isAlive, move);
}
Houses BotManager::GetThrowerFlameHouses(int move) const {
    return houses(Bots, &S::IsThrowerFlamer, isAlive, move);
}
Houses BotManager::GetBallFlameHouses(int move) const {
    return houses(Bots, &S::IsBallFlamer, isAlive, move);
}
Houses BotManager::GetSpecialFlameHouses(int move) const {
    return houses(Bots, &S::IsSpecialFlamer, isAlive, move);
}
Houses BotManager::GetHeavyHouses(int move) const { return houses(Bots, &S::IsHeavy, isAlive, move); }
Houses BotManager::GetArmorRocketHouses(int move) const {
    return houses(Bots, &S::IsArmorRocket, isAlive, move);
}
Houses BotManager::GetJeepCarHouses(int move) const { return houses(Bots, &S::IsJeepCar, isAlive, move); }
Houses BotManager::GetBTRHouses(int move) const { return houses(Bots, &S::IsBTRP, isAlive, move); }
Houses BotManager::GetStuGIVPHouses(int move) const { return houses(Bots, &S::IsStuGIVP, isAlive, move); }
Houses BotManager::GetSuicideHouses(int move) const { return houses(Bots, isSuicide, isAlive, move); }
Houses BotManager::GetSwimmingCarHouses(int move) const {
    return houses(Bots, &S::IsSwimmingCar, isAlive, move);
}
Houses BotManager::GetSoldierHouses(int move) const { return houses(Bots, &S::IsSoldier, isAlive, move); }

Houses BotManager::GetSoldierHouses() const { return houses(Bots, &S::IsSoldier, isAlive); }
// Takes in both aircraft kinds, whereas GetAircraftWayPoints looks at IsAircraft alone.
Houses BotManager::GetAircraftHouses() const { return houses(Bots, isAnyAircraft, isPresent); }
Houses BotManager::GetAirplaneHouses() const { return houses(Bots, &S::IsAirplane, isPresent); }
Houses BotManager::GetBoeingCarryAnimatorHouses() const {
    return houses(Bots, &S::IsBoeingCarryAnimator, isPresent);
}
Houses BotManager::GetStaticHouses() const { return houses(Bots, &S::IsStaticObject, isAlive); }
Houses BotManager::GetHe111Houses() const { return houses(Bots, &S::IsHe111, isAlive); }
Houses BotManager::GetBattleShipHouses() const { return houses(Bots, &S::IsBattleShip, isAlive); }
Houses BotManager::GetHeliTransportHouses() const { return houses(Bots, &S::IsHeliTransport, isAlive); }
Houses BotManager::GetFlameTankHouses() const { return houses(Bots, &S::IsFlameTank, isAlive); }
Houses BotManager::GetStaticDropHouses() const { return houses(Bots, &S::IsStaticDropObject, isAlive); }
Houses BotManager::GetFriendHouses() const { return houses(Bots, &S::IsFriend, isAlive); }

// ---- targets

Nodes BotManager::GetFriendTargets() const {
    // One entry per living friend, so a target that two friends chase is listed twice.
    return collect(Bots, isFriend, [](auto& unit) { return unit->state->chaseTarget; });
}

bool BotManager::ConditionBotNotFriend(const Unit& x) {
    constexpr float Reach = 150;  // metres from the player
    auto& player = PlayerManager::myPlayer;
    // isTarget comes first because the tests after it read the record and the object.
    // KnownEnemies::RocketHelicopter is compared with the record's Id and not its type, so other
    // records of that type still pass. Without a player nobody passes, and a unit at exactly 150
    // still does.
    return isTarget(x) && statsOf(x).Id != KnownEnemies::RocketHelicopter &&
           !statsOf(x).IsOneOf({Boat, Plane, AirDrop, StaticObject, Airliner, DroppedObject, Rocket}) &&
           player && glm::distance(x->object()->position(), player->position()) <= Reach;
}
// This list and the one below use the same condition and order, so on an unchanged roster entry i
// of both belongs to the same unit.
Nodes BotManager::GetBotNotFriend() const { return aimPoints(Bots, ConditionBotNotFriend); }
Units BotManager::GetBotNetNotFriend() const { return all(Bots, ConditionBotNotFriend); }

// Works by exclusion and without a limit on distance: a kind that is not named here is a target as
// soon as isTarget accepts it.
Nodes BotManager::HeliSupportTarget() const {
    return aimPoints(Bots, [](auto& unit) {
        return isTarget(unit) &&
               !statsOf(unit).IsOneOf({Boat, Plane, ClipHelicopter, AirLifter, StaticObject, Airliner,
                                       DroppedObject, Bomber, Rocket, TransportHelicopter});
    });
}
Nodes BotManager::HeliSupportVehicleTarget(const Units& among) const {
    // A null list means the whole roster, here and in the two methods below. The kinds are named
    // one by one, so a new kind of vehicle is no target until it is added.
    return aimPoints(among ? among : Bots, [](auto& unit) {
        return isTarget(unit) &&
               statsOf(unit).IsOneOf({Car, Tank, GunCar, TroopTank, SwimmingCar, MissileTruck, FlameTank,
                                      Jeep, TroopCarrier, CarBomb, HeavyCar});
    });
}
Nodes BotManager::HeliSupportSoldierTarget(const Units& among) const {
    constexpr float InTheAir = 10;  // metres above the player
    auto& player = PlayerManager::myPlayer;
    // The height is measured from the player, so with him at 3 a unit at 12.9 passes and one at 13
    // does not. Without a player the result is empty.
    return aimPoints(among ? among : Bots, [&](auto& unit) {
        return isTarget(unit) && statsOf(unit).Bleeds() && player &&
               unit->object()->position().y < player->position().y + InTheAir;
    });
}
Nodes BotManager::HeliSupportFlyTarget(const Units& among) const {
    return aimPoints(among ? among : Bots, [](auto& unit) {
        return isTarget(unit) &&
               statsOf(unit).IsOneOf({Drone, ClipHelicopter, Bomber, TransportHelicopter, TroopHelicopter});
    });
}

Nodes BotManager::GetBotLockTarget(const Ref<SceneObject>& currentPosition) const {
    // The point is worked out by each unit for the given currentPosition, so unlike aimPoints the
    // result depends on who asks, and it is added without a further test.
    return collect(
        Bots, [](auto& unit) { return isTarget(unit) && statsOf(unit).IsLockTarget(); },
        [&](auto& unit) { return unit->FindLegal(currentPosition); });
}

// ---- telling units and the screen

bool BotManager::ConditionShowWarning(const Unit& unit, bool forShow) {
    // forShow waives the test that the object is active. Announce asks that way for a unit it
    // brings in, and ShowWarning asks without it for units already in the roster. Friends are not
    // ruled out in either case.
    return isAlive(unit) && (forShow || unit->object()->isActive()) &&
           !statsOf(unit).IsOneOf({Boat, Plane, AirLifter, TroopTank, AirDrop, StaticObject, Airliner,
                                   DroppedObject, Rocket, ParachuteBomb, TroopHelicopter, Uncounted});
}

void BotManager::ShowWarning() {
    // Uses the same socket as Announce, so listeners may be told of one unit several times.
    for (auto unit : Bots)
        if (ConditionShowWarning(unit, false)) SocketO_BotSpawn->Publish(Ref(unit->object()));
}

void BotManager::ThreatenBot(const Ref<SceneObject>& shootFrom, Vec3 shootPoint) {
    auto config = BotConfig();
    // The player is looked for above the gun and not at its root: he hangs on his turret.
    if (!shootFrom || !config || !shootFrom->getAbove<LocalPlayer>()) return;
    Vec3 from = shootFrom->position();
    for (auto& unit : Bots.span()) {
        // Friends are threatened too, since isPresent does not look at the side. A unit without a
        // Muzzle has no point to measure to and is skipped.
        if (!isPresent(unit) || !unit->state->Shooter || !unit->state->Shooter->Muzzle) continue;
        Vec3 toUnit = unit->state->Shooter->Muzzle->position() - from;
        // Closer than 1 the direction to the unit says little, so such a unit is left out. The
        // setting is the full width of the cone, hence the half: at 30 a unit 14 off the line of
        // fire is threatened and one 15 off is not.
        if (glm::dot(toUnit, toUnit) < 1 ||
            angleBetween(toUnit, shootPoint - from) >= config->ThreatenAngleShot / 2)
            continue;
        // A later shot overwrites all three values. TakeHidden clears isSurprising when the unit
        // is used again.
        unit->state->isSurprising = true;
        unit->state->threatenFrom = from;
        unit->state->threatenBy = shootFrom;
    }
}

void BotManager::ToggleThermal(bool on) {
    // Asks isValid and not isAlive, so dead units are switched along with the living.
    for (auto& unit : Bots.span())
        if (isValid(unit) && unit->state->Shooter) unit->state->Shooter->ToggleThermal(on);
}

}
