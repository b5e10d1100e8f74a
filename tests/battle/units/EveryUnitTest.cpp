// What holds for every enemy. A unit takes part as soon as it has a template in content/units and the
// configuration names its model; only one that is an exception needs a row below.
//
//     build/bin/battle_units_tests --gtest_filter='*/Car_Jeep'
//     UNIT_PICTURES=1 build/bin/battle_units_tests --gtest_filter='*/Car_Jeep'      a strip, in
//     out/Car_Jeep-*.png
#include "EveryUnit.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/content/Rounds.h"
#include "config/model/Damage.h"
#include "core/Erased.h"
#include "engine/physics/Physics.h"
#include "framework/scene/Layers.h"
#include "state/queries/Bots.h"

namespace game {
namespace {

// Each value is a bit of its own, so a row can join several: Stands | Harmless is 3, and a single
// trait is tested with &.
enum Trait {
    Stands = 1,      // it does not move
    Harmless = 2,    // neither it nor its cargo hurts an idle player
    Bodiless = 4,    // a leader: it cannot be hit, and ends with its members
    Anywhere = 8,    // its type does not tell whether it belongs on land, water or in the air
    Changes = 16,    // it may rightly begin its second life with other parts showing
    FromWreck = 32,  // it comes only when its carrier is dead
    Revived = 64,    // its squad brings it back for as long as one of them fights
};

// ---- The exceptions, by model or variant, in the order of the alphabet.
const std::map<std::string, int> Traits = {
    {"Animal_Goat", Harmless},
    {"Armour_WheeledGun-158", Revived},
    {"Boss_Swarmlord", Bodiless},
    {"Car_Courier", Harmless},
    {"Flight_Float", Bodiless},
    {"Flight_Pincer", Bodiless | Stands},
    {"Flight_Swarm", Bodiless},
    {"Flight_Torpedo", Bodiless},
    {"Flight_Wings", Bodiless | Stands},
    {"Place_AmmoDump", Stands | Harmless},
    {"Place_Drums", Harmless | Anywhere},
    {"Place_FuelTank", Stands | Harmless},
    {"Place_LessonDrums", Stands | Harmless},
    {"Place_Radar", Stands | Harmless},
    {"Place_Shield", Stands | Harmless | FromWreck},
    {"Plane_Drums", Harmless},
    {"Soldier_DoorGunner", Stands},
    {"Soldier_DoorRocket", Anywhere},
    {"Soldier_RoofGunner", Stands},
    {"Soldier_RoofRocketeer", Stands},
    {"Soldier_ShieldRider", Stands | FromWreck},
    {"Squad_Dragoons", Stands | Bodiless},
    {"Squad_Missiles", Stands | Bodiless},
    {"Squad_WheeledGuns", Stands | Bodiless},
};

constexpr double Patience = 120;  // seconds in which a unit must have hurt the player

class EveryUnit : public UnitTest, public testing::WithParamInterface<std::string> {
protected:
    const std::string model = modelOf(GetParam());
    // Kept for the whole test: send() spawns from it again for each life, and killBy() works out
    // the expected kills from it.
    Ref<BotSpawnConfig> entry;  // the unit, or its carrier
    Ref<BotNetwork> unit;
    // The Id the unit had when it was found. Objects are used again, so a different Id means that
    // this life is over, even if the object is active.
    int life = 0, pictures = 0;

    static bool has(const std::string& model, Trait trait) {
        return Traits.contains(model) && Traits.at(model) & trait;
    }
    // A row may name a model or a single variant. Armour_WheeledGun-158 is Revived by its full
    // name, while other variants of that model are not.
    bool is(Trait trait) const { return has(model, trait) || has(GetParam(), trait); }
    bool lives() const { return unit->Id() == life && unit->object()->isActive() && !unit->Dead; }
    void look(const std::string& what) {
        // Skipped when this life has ended, as the object may by then be another unit. Numbers
        // start at 10, so that the pictures sort in the order they were taken.
        if (unit->Id() == life && unit->object()->isActive())
            UnitTest::look(model + "-" + std::to_string(10 + pictures++) + "-" + what, placeOf(*unit),
                           unit->Stats()->IsSoldier() ? 6 : 16);
    }

    void send() {
        // Spawned from a copy, since the delay is set to zero here and entry has to stay as the
        // configuration has it.
        auto copy = deepCopy(entry);
        copy->BotExtend->TimeSpawn = 0;
        BotManager::Instance()->SpawnBot(copy, BotManager::NoPlace, SpawnType::None, nullptr);
    }
    // Sends the entry and waits for a unit of the wanted model, which may be the entry itself or
    // something it carries. It fails by ASSERT, which leaves only this method, so callers wrap it
    // in ASSERT_NO_FATAL_FAILURE.
    void bring() {
        kills.clear();
        damageTaken = 0;
        send();
        ASSERT_TRUE(within(Patience, [&] {
            for (auto& bot : living())
                if (bot->object()->name() == model) return bool(unit = bot);
            // What rises from a wreck needs its carrier dead, so the carrier is blown up as soon
            // as it is alone on the field.
            if (auto others = living(); is(FromWreck) && others.size() == 1) blast(*others[0]);
            return false;
        })) << "it never comes";
        life = unit->Id();
    }

    // Names of all parts switched on, for comparing one life with the next. It does not go below a
    // hidden part, nor into other units riding along. Sorting makes the order of the children
    // irrelevant.
    std::vector<std::string> partsShown() const {
        std::vector<std::string> names;
        // The lambda is handed itself as an argument, because it has no name by which to call
        // itself.
        auto walk = [&](auto& self, const SceneObject& parent) -> void {
            for (auto& part : parent.children())
                if (part->isSelfActive() && !part->get<BotNetwork>()) {
                    names.push_back(part->name().str());
                    self(self, *part);
                }
        };
        walk(walk, *unit->object());
        std::ranges::sort(names);
        return names;
    }

    void expectWhereItBelongs() {
        // A unit with a parent rides on something else, so its own type does not tell where it
        // should be.
        if (is(Anywhere) || is(Bodiless) || unit->object()->parent()) return;
        auto& kind = *unit->Stats();
        Vec3 place = placeOf(*unit);
        // Looks down from three metres above the unit, so that one sunk slightly into the ground
        // still finds it. Where there is none the height is -99, which reads as water below.
        float land =
            TUtilities::GroundBelow(place + Up * 3.f, 500, 1 << Layers::Default).value_or(Vec3(-99)).y;
        using enum EnemyType;
        if (kind.IsOneOf({GunHelicopter, RocketHelicopter, Plane, Drone, ClipHelicopter, AirLifter,
                          RopeHelicopter, Airliner, Bomber, Rocket, ParachuteBomb, TransportHelicopter,
                          StrikePlane, TroopHelicopter})) {
            // Over the sea the water at height 0 counts and not its bed: above a bed at -20 an
            // aircraft must still be higher than 2.
            EXPECT_GT(place.y, std::max(land, 0.f) + 2) << "it is not in the air";
        } else if (kind.IsBoat() || kind.IsBattleShip()) {
            EXPECT_LT(land, 0) << "it is not in the water";
            EXPECT_NEAR(place.y, 1, 4);
        } else {
            EXPECT_NEAR(place.y, land + 1, 3) << "it is not on the ground";
        }
    }

    // Both bullets and the checks here rely on colliders: one that belongs to the unit and bears a
    // tag must lie within 1.5 metres of its aim point, and each weak point of the stats needs a
    // collider of the same name.
    void expectThatItCanBeHit() {
        if (is(Bodiless)) return;
        Ref<Collider> near[64];
        int count = physics::overlapSphere(placeOf(*unit), 1.5f, near, 1 << Layers::RemotePlayer);
        EXPECT_TRUE(std::any_of(near, near + count, [&](auto& zone) {
            return zone->object()->template getAbove<BotNetwork>() == unit &&
                   !zone->object()->tag().isEmpty();
        })) << "no tagged collider of layer 9 lies at its aim point";
        if (auto weaknesses = unit->Stats()->Weaknesses)
            for (auto& weakPoint : weaknesses) {
                auto named = [&](auto& zone) { return zone && zone->object()->name() == weakPoint->Name; };
                EXPECT_TRUE(unit->health && std::ranges::any_of(unit->health->GetWeaknesses().span(), named))
                    << "its EnemyHealth lacks the weak point " << weakPoint->Name.str();
            }
    }

    void expectThatItMovesAndAttacks(bool filmed) {
        const Vec3 first = placeOf(*unit);
        // One that stands counts as moved from the start, so the wait below is for damage alone.
        bool moved = is(Stands);
        double nextLook = world().exactTime();
        // The result is dropped, since the two expectations below say which half failed. The wait
        // ends with the first damage, which leaves the unit in the middle of its attack for the
        // kill that follows.
        within(Patience, [&] {
            // Once true it stays true, even if the unit returns to its place. A new Id does not
            // count, as another life may begin elsewhere.
            moved |= unit->Id() == life && distance(placeOf(*unit), first) > 3;
            // A picture every 2.5 seconds until twelve are taken, so a long approach does not fill
            // the folder.
            if (filmed && world().exactTime() >= nextLook && pictures < 12) {
                look("comes");
                nextLook += 2.5;
            }
            return moved && (damageTaken || is(Harmless));
        });
        EXPECT_TRUE(moved) << "it does not move";
        EXPECT_TRUE(damageTaken || is(Harmless)) << "it does not hurt an idle player";
    }

    // Then all others; every kill that a round would wait for must have come exactly once.
    void killBy(void (*weapon)(BotNetwork&), bool filmed = false) {
        if (filmed) look("attacks");
        // The weapon is used again at every check until this life is over. Leaders without a body
        // and units that are brought back skip this and fall in the sweep below.
        EXPECT_TRUE(is(Bodiless) || is(Revived) ||
                    within(20, [&] { return !lives() || (weapon(*unit), false); }))
            << "it cannot be killed";
        for (int i = 0; filmed && i < 3; ++i) {
            wait(0.3 + i * 0.6);
            look("dies");
        }
        double emptySince = world().exactTime();
        EXPECT_TRUE(within(Patience,
                           [&] {
                               // Repeated at every check, because cargo and squad members may
                               // appear only after their carrier is dead. Bodiless leaders are
                               // left out, as they must end by themselves with their members.
                               for (auto& other : living())
                                   if (!has(other->object()->name().str(), Bodiless)) blast(*other);
                               // The clock starts over while anything is on the field; only two
                               // empty seconds in a row end the wait, so a late arrival is not
                               // missed.
                               if (!onField().empty()) emptySince = world().exactTime();
                               return world().exactTime() > emptySince + 2;
                           }))
            << onField().front()->object()->name().str() << " is never put away";

        // Builds a round from this one entry and lets the game's own rule work out how many kills
        // of each type it would wait for. Too few would leave such a round without an end, too
        // many mean that something was counted twice.
        FightRoundConfig round;
        round.BotStatConfig = {entry};
        fillQuota(round, ConfigDataHelper::GetBotStats());
        for (auto& [type, wanted] : round.BotKilled)
            EXPECT_EQ(kills[type], wanted) << "kills of type " << type;
    }
};

// One battle for all its lives: loading takes longer than they do.
TEST_P(EveryUnit, LivesAndDies) {
    entry = startWithout("unit-" + GetParam());
    if (takesPictures()) program->setScreen({640, 400});
    std::vector<std::string> atFirst;
    {
        SCOPED_TRACE("first life, shot in the middle of an attack");
        ASSERT_NO_FATAL_FAILURE(bring());
        atFirst = partsShown();
        wait(0.6);
        expectWhereItBelongs();
        expectThatItCanBeHit();
        expectThatItMovesAndAttacks(true);
        killBy(shoot, true);
    }
    {
        SCOPED_TRACE("second life, hit by a rocket in the middle of an attack");
        ASSERT_NO_FATAL_FAILURE(bring());
        EXPECT_TRUE(unit->Health >= unit->Stats()->health || is(Bodiless));
        // The second life must show the same parts as the first, which reveals damage that was not
        // put back. Units that may differ are marked Changes.
        if (!is(Changes)) EXPECT_EQ(partsShown(), atFirst);
        wait(0.6);
        expectWhereItBelongs();
        expectThatItCanBeHit();
        expectThatItMovesAndAttacks(false);
        killBy(blast);
    }
    // Deaths at awkward moments: at once, before any further time has passed, then after 0.2 and
    // 1.5 seconds, when an arrival may still be under way.
    for (auto [weapon, age] : {std::pair{&blast, 0.0}, {&shoot, 0.2}, {&shoot, 1.5}}) {
        SCOPED_TRACE("killed " + std::to_string(age) + " s after its arrival");
        ASSERT_NO_FATAL_FAILURE(bring());
        wait(age);
        killBy(weapon);
    }
    // Only carriers get this last life. The stats are read from the unit of the life before, which
    // is still held.
    if (auto cargo = unit->Stats()->CarryAttributes; cargo && !cargo.isEmpty()) {
        SCOPED_TRACE("killed while it unloads");
        ASSERT_NO_FATAL_FAILURE(bring());
        // Cargo still on board has the carrier above it as a parent; what has none has got out.
        auto isOut = [&](auto& other) { return other != unit && !other->object()->parent(); };
        within(Patience, [&] { return !lives() || std::ranges::any_of(living(), isOut); });
        look("unloads");
        killBy(blast);
    }
}

// Each comes with its launcher, which goes on firing more of them.
class EveryRocket : public EveryUnit {
protected:
    // One that has just left its launcher. Some launchers fire once only, others rise from a wreck.
    void awaitNext() {
        // Those already in flight are remembered by Id and not by object, since an object that is
        // used again is a new rocket.
        std::set<int> earlier;
        auto isFree = [&](auto& bot) { return bot->object()->name() == model && !bot->object()->parent(); };
        for (auto& bot : living())
            if (isFree(bot)) earlier.insert(bot->Id());
        auto isLaunched = [&] {
            for (auto& bot : living())
                if (isFree(bot) && !earlier.contains(bot->Id())) return bool(unit = bot);
            return false;
        };
        // Waits 10 seconds, then up to three times 60. After each failure everything alive is
        // blown up and a new launcher is sent, except after the second: then nothing new comes,
        // which leaves time for launchers that rise from a wreck.
        for (int attempt = 0; !within(attempt ? Patience / 2 : 10, isLaunched); ++attempt) {
            ASSERT_LT(attempt, 3) << "none is launched";
            for (auto& bot : living()) blast(*bot);
            if (attempt != 1) send();
        }
        life = unit->Id();
    }
    float metresToPlayer() const { return distance(placeOf(*unit), PlayerManager::myPlayer->position()); }
    void expectThatItIsPutAway() {
        // Either the object has been switched off or it already serves another life; both mean
        // that this rocket is gone.
        EXPECT_TRUE(within(10, [&] { return unit->Id() != life || !unit->object()->isActive(); }));
    }
};

TEST_P(EveryRocket, StrikesUnlessItIsShotDown) {
    entry = startWithout("unit-" + GetParam());
    if (takesPictures()) program->setScreen({640, 400});
    for (auto [weapon, age] : {std::pair{&shoot, 0.5}, {&blast, 0.0}}) {
        {
            SCOPED_TRACE("shot down after " + std::to_string(age) + " s");
            ASSERT_NO_FATAL_FAILURE(awaitNext());
            wait(age);
            ASSERT_TRUE(lives());
            // Skipped at age 0, when the rocket is still at its launcher and need not yet be in
            // the air.
            if (age > 0) expectWhereItBelongs(), expectThatItCanBeHit();
            look("flies");
            weapon(*unit);
            ASSERT_TRUE(unit->Dead);
            wait(0.2);
            // Its place is noted 0.2 seconds after the hit and must be exactly the same a second
            // later.
            const Vec3 end = unit->object()->position();
            wait(1);
            EXPECT_EQ(unit->object()->position(), end) << "it flies on";
            EXPECT_FALSE(unit->legal->isActive()) << "it still shows";
            expectThatItIsPutAway();
        }
        SCOPED_TRACE("left alone");
        ASSERT_NO_FATAL_FAILURE(awaitNext());
        // Keeps the smallest distance of the whole flight, because a rocket that has struck can no
        // longer be measured.
        float nearest = metresToPlayer();
        EXPECT_TRUE(
            within(30, [&] { return !lives() || (nearest = std::min(nearest, metresToPlayer()), false); }));
        EXPECT_LT(nearest, 20) << "it does not come down at the turret";
        expectThatItIsPutAway();
    }
    // Over all four flights, whether shot down or not, a rocket must not count as a kill.
    EXPECT_EQ(kills[unit->Stats()->Type], 0);
}

// The names are read from the content folder before the first test runs, by a relative path, so
// the program has to be started where that folder lies.
INSTANTIATE_TEST_SUITE_P(, EveryUnit, testing::ValuesIn(every(Sort::Units)), nameOfCase);
INSTANTIATE_TEST_SUITE_P(, EveryRocket, testing::ValuesIn(every(Sort::Rockets)), nameOfCase);

}
}
