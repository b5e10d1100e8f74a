/*
 * Plays battles without enemy rounds to check the help that the player can call: infantry, a
 * helicopter, napalm, supplies and a repair kit, with the aircraft that bring some of it. Each
 * test calls begin first, which starts the battle and finds the bar, then brings its own enemies
 * and presses the bar's click handlers or drives an aircraft directly. The outcome is read from
 * the living friends, the kills by type, the damage to the player and the bar's own texts. Game
 * time mostly passes through wait and within, which heal the player after each frame and add what
 * he lost to damageTaken.
 */
#include "config/model/Supporters.h"
#include "UnitTest.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UITargetIndicator.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/support/NapalmStrike.h"
#include "battle/support/OlderSupport.h"
#include "engine/assets/Assets.h"
#include "engine/navigation/NavAgent.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"

namespace game {
namespace {

constexpr int Rifleman = 1, GunCar = 17, Ally = 63, Radar = 69;

class SupportersTest : public UnitTest {
protected:
    Ref<UIDunecrest> bar;

    // The default level leaves the helicopter open, which is still locked at 7. The repair kit is
    // not among those given an amount, so its test compares with what it finds.
    void begin(int level = 20) {
        startWithout();
        bar = world().find<UIDunecrest>();
        Config::PlayerData->AccountLevel = level;
        for (auto& supporter : {bar->airDrop, bar->armySupport, bar->helicopterSupport, bar->napalmStrike})
            supporter->SetAmount(2);
    }
    // The 12 seconds let the riflemen come on before help is called; the player does not shoot at
    // them meanwhile.
    void bringRiflemen(int count) {
        for (int i = 0; i < count; ++i) spawn(Rifleman);
        wait(12);
    }
    // The time passes whether or not pictures are taken, pictures times gap seconds in all, so
    // tests use this as their clock and run alike in both cases.
    void film(const std::string& name, int pictures, double gap) {
        for (int i = 0; i < pictures; ++i) {
            wait(gap);
            if (takesPictures()) picture(name + std::to_string(i) + ".png");
        }
    }
    static int friends() {
        return int(std::ranges::count_if(living(), [](auto& unit) { return unit->Stats()->IsFriend; }));
    }
};

TEST_F(SupportersTest, ACallIsUsedUpAndCoolsDownAndBuyingHalvesTheWait) {
    begin();
    auto& infantry = *bar->armySupport;
    const float coolDown = float(infantry.Attribute()->Cooldown);
    bar->ArmySupportClicked();
    // Counted with no frame in between: the soldiers have to be there as soon as the click
    // returns.
    int called = friends();
    EXPECT_EQ(called, infantry.Attribute()->Quantity);
    wait(coolDown * 0.4);
    // Only 40 percent of the wait is over, so this click must bring nobody and cost nothing: of
    // the two calls one is left.
    bar->ArmySupportClicked();
    EXPECT_EQ(friends(), called);
    EXPECT_EQ(infantry.countText->text(), "1");

    bar->SocketO_MoreSuppoter->Call(2, BoosterType::ArmySupport);
    EXPECT_EQ(infantry.countText->text(), "3");
    // 60 percent of the wait was left, and buying halves it to 30. The next line allows 31 percent
    // of the full time for it to run out.
    EXPECT_NEAR(infantry.cover->fill(), 0.3f, 0.01f);
    EXPECT_TRUE(within(coolDown * 0.31, [&] { return infantry.IsReady(); }));
}

TEST_F(SupportersTest, EachLevelBringsTheUnitsThatTheArsenalShows) {
    begin();
    for (auto [supporter, call] : {std::pair{bar->armySupport, &UIDunecrest::ArmySupportClicked},
                                   {bar->helicopterSupport, &UIDunecrest::HelicopterSupporClicked}}) {
        auto owned = find(Config::PlayerData->SupporterDatas, &SupporterData::Id, supporter->supporterId);
        const int levels = ConfigDataHelper::GetSupporterById(supporter->supporterId)->UpgradeInfos.size();
        // The level is written straight into the player's own record, and Attribute is asked again
        // after each step, so both the call and the promise must follow it.
        for (owned->Level = 0; owned->Level < levels; ++owned->Level) {
            // Friends of the earlier levels are still on the field, so only the difference belongs
            // to this call.
            const int before = friends();
            supporter->SetAmount(1);
            // No time passes between the levels, so the supporter has to be made ready again by
            // hand.
            supporter->Set(false, false);
            ((*bar).*call)();
            auto promised = supporter->Attribute();
            EXPECT_EQ(friends() - before, promised->Quantity) << owned->Id << ", level " << owned->Level;
            auto isAsShown = [&](auto& unit) {
                return unit->Stats()->IsFriend && unit->Health == promised->HP &&
                       unit->Stats()->damageOnBot == promised->Damage;
            };
            EXPECT_TRUE(std::ranges::any_of(living(), isAsShown)) << owned->Id << ", level " << owned->Level;
        }
    }
}

TEST_F(SupportersTest, OneThatIsLockedOrUsedUpCannotBeCalled) {
    // One level below the 8 that the label must name.
    begin(7);
    EXPECT_EQ(bar->helicopterSupport->unlockLvText->text(), "Lv: 8");
    bar->HelicopterSupporClicked();
    bar->armySupport->SetAmount(0);
    bar->ArmySupportClicked();
    EXPECT_EQ(friends(), 0);
    // A refused call must not use up anything.
    EXPECT_EQ(bar->helicopterSupport->Amount(), 2);
}

TEST_F(SupportersTest, TheRepairKitMendsTheTurret) {
    begin();
    int kits = bar->repairKit->Amount();
    InfoExtensions::TakeDamage(5, InfoExtensions::maxHealth / 2, DamageSlot::Body);
    // Read back after the hit instead of being worked out, so the test does not depend on how much
    // of the damage gets through.
    int hurt = InfoExtensions::GetHealth();
    frame();
    bar->RepairKitClicked();
    // Not wait, which heals the player after each frame and would raise his health without any
    // kit.
    pass(3);
    EXPECT_GT(InfoExtensions::GetHealth(), hurt);
    EXPECT_EQ(bar->repairKit->Amount(), kits - 1);
    EXPECT_TRUE(bar->SocketO_HealthKitCoolDown->Call());
}

TEST_F(SupportersTest, InfantryFightsForThePlayer) {
    begin();
    bringRiflemen(4);
    bar->ArmySupportClicked();
    film("infantry", 3, 3);
    // The player's fire assist is off, so these kills are left to the infantry.
    EXPECT_TRUE(within(50, [&] { return kills[0] >= 2; }));
}

TEST_F(SupportersTest, TheHelicopterKillsAndLeavesOnTime) {
    begin();
    spawn(GunCar);
    bringRiflemen(5);
    bar->HelicopterSupporClicked();
    const float time = bar->helicopterSupport->Attribute()->Time;
    // Six gaps of a sixth of time - 1 end one second before the helicopter is due to leave. It
    // must still be there then, and be gone after two more seconds.
    film("helicopter", 6, (time - 1) / 6);
    EXPECT_GE(kills[0], 3);
    EXPECT_EQ(friends(), 1);
    wait(2);
    EXPECT_EQ(friends(), 0);
}

TEST_F(SupportersTest, NapalmFallsWhereTheEnemiesStandAndSparesThePlayer) {
    begin();
    bringRiflemen(6);
    bar->NapalmStrikeClicked();
    film("napalm", 6, 1.2);
    EXPECT_GE(kills[0], 4);

    // Whoever outlived the strike is removed, and shots under way get 5 seconds to land. Damage
    // counted from then on can come only from the second strike.
    for (auto& unit : living()) blast(*unit);
    wait(5);
    damageTaken = 0;
    bar->napalmStrike->Set(false, false);
    bar->NapalmStrikeClicked();
    wait(10);
    EXPECT_EQ(damageTaken, 0);
}

TEST_F(SupportersTest, NapalmIsMarkedAndSparesThePlayersOwnSoldiers) {
    begin();
    auto pinned = [&](int kind, float metres) {
        auto soldier = spawn(kind, ahead(metres));
        // Without its agent a soldier stays where he was put, so the distances below still hold
        // when the napalm falls.
        soldier->Navigation()->navMeshAgent->setEnabled(false);
        return soldier;
    };
    auto foe = pinned(Rifleman, 45);
    std::vector<Ref<BotNetwork>> friends;
    // Two allies stand within 2 metres of the foe on either side, so they are spared for being
    // friends and not for being far away; three more stand well behind.
    for (float metres : {43.f, 46.f, 70.f, 71.f, 72.f}) friends.push_back(pinned(Ally, metres));
    bar->NapalmStrikeClicked();
    wait(0.5);
    int marked = 0;
    for (auto& marker : world().findAll<UITargetIndicator>())
        marked += marker->objectToFollow && marker->objectToFollow->name() == "Jet1";
    EXPECT_EQ(marked, 1);
    wait(8);
    EXPECT_TRUE(foe->Dead);
    for (auto& soldier : friends) EXPECT_FALSE(soldier->Dead);
}

TEST_F(SupportersTest, ASecondCallDoesNotSpeedTheJetsUp) {
    begin();
    auto rig = world().find<NapalmStrike>();
    rig->Fire();
    rig->Fire();
    wait(1);
    // After one second a jet must be as many metres from its start as its speed says; if the two
    // calls added up, it would be about twice as far.
    EXPECT_NEAR(distance(rig->jetsTrans[0]->position(), rig->startJetPos->position()), rig->JetMoveSpeed, 2);
}

TEST_F(SupportersTest, ThePlaneDropsSuppliesFromTheAirAndIsPutAway) {
    begin();
    // The second round shows that the plane can be called again after it was put away.
    for (int call = 0; call < 2; ++call) {
        int before = world().findAll<ObjectPool_Pickup>().size();
        bar->airDrop->Set(false, false);
        bar->AirDropClicked();
        film("drop", 4, 1.6);
        auto pickups = world().findAll<ObjectPool_Pickup>();
        ASSERT_GT(pickups.size(), before);
        // After 4 times 1.6 seconds the newest pickup must still hang more than 5 metres above the
        // ground at the player's place.
        EXPECT_GT(pickups.last()->EffectPoint->position().y, ahead(0).y + 5);
        film("drop-falls", 2, 3);
        // onField also counts the dead while their objects are active, so this waits until the
        // objects are really put away.
        EXPECT_TRUE(within(20, [] { return onField().empty(); }));
    }
}

TEST_F(SupportersTest, TheWanderingHelicopterKillsOneEnemyAfterTheOther) {
    begin();
    bringRiflemen(3);
    auto helicopter = world().instantiate(resources().load<SceneObject>("WanderingHelicopter"), nullptr,
                                          {ahead(-20) + Up * 14.f, NoRotation});
    film("wanderer", 2, 4);
    EXPECT_TRUE(within(90, [&] { return kills[0] >= 2; }));
}

TEST_F(SupportersTest, TheBombingRunHitsItsLineEachTimeItIsShown) {
    begin();
    auto run = instantiate(resources().load<SceneObject>("BombingRun"));
    auto marker = run->get<FighterDropBombGroup>()->bombLandPos[4];
    for (int pass = 0; pass < 2; ++pass) {
        // The run switches itself off when it is through, which the wait below relies on;
        // switching it on again must start it afresh.
        run->setActive(true);
        auto target = spawn(Radar, *TUtilities::GroundBelow(marker->position(), 100, 1));
        film("bombing", 3, 2.2);
        ASSERT_TRUE(within(60, [&] { return !run->isActive(); }));
        EXPECT_LT(target->Health, target->Stats()->health);
        blast(*target);
    }
    EXPECT_EQ(damageTaken, 0);
}

TEST_F(SupportersTest, AStrikePlaneRollsOnWhileTheGameStands) {
    begin();
    auto jet = world().create("Jet");
    auto roll = jet->add<FighterDropBomb>();
    roll->rotaBody = jet;
    const float now = float(world().realTime());
    // The keys are in real time, since game time is about to stop: no roll now, 30 degrees a
    // second later.
    roll->rotaCurve = Curve{{now, 0}, {now + 1, 30}};
    world().setTimeScale(0);
    // wait would return at once, because within gives up when the time scale is 0. The extra tenth
    // of a second carries the roll past its last key.
    pass(1.1);
    EXPECT_NEAR(jet->localEulerAngles().z, 30, 0.1);
}

TEST_F(SupportersTest, TheRepairHintComesEachTimeHealthFallsLow) {
    begin();
    int hints = 0;
    bar->SocketO_ShowWarning->AddListener([&](Text, int) { ++hints; });
    // Each pair is a health and the sum of hints so far. The fall to 0.25 gives the first, 0.2
    // adds none as health was low already, and only after 0.35 does 0.25 count as a new fall.
    for (auto [health, sum] : {std::pair{0.8f, 0}, {0.25f, 1}, {0.2f, 1}, {0.35f, 1}, {0.25f, 2}}) {
        bar->SocketO_HealthVal->Call(health);
        EXPECT_EQ(hints, sum) << health;
    }
    bar->SocketO_HealthVal->Call(0.35f);
    bar->repairKit->CoolDown(10);
    bar->SocketO_HealthVal->Call(0.25f);
    EXPECT_EQ(hints, 3) << "also while the kit cools down";
    bar->SocketO_HealthVal->Call(0.35f);
    bar->repairKit->SetAmount(0);
    bar->SocketO_HealthVal->Call(0.25f);
    EXPECT_EQ(hints, 3) << "there is no kit";
}

}
}
