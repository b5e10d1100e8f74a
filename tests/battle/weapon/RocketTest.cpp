/*
 * Plays out rocket launchers and thrown grenades in a simulated battle and checks what is fired,
 * shown, spent and hit. The launcher tests give the player weapons, enter the battle and then hold
 * the fire button while simulated time passes, so ownership has to be set up before entering. The
 * flight tests skip the player: they build a grenade directly, send it off and look at where it
 * ends. Others call the path and target calculations alone, without letting time pass.
 */
#include "battle/weapon/Grenade.h"
#include "battle/weapon/LocalGrenade.h"
#include "config/model/Skills.h"
#include "framework/scene/Layers.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

class RocketTest : public RangeTest {
protected:
    static int owned(const Ref<WeaponData>& weapon) { return weapon->AmmoAmount[int(AmmoType::Rocket)]; }

    // Returns an active grenade that is not flying yet; the caller sends it off with MissleFly or
    // BotMissleFly. Each one gets ammunition of its own, so a test may change its attributes
    // without touching the weapon records.
    Ref<Grenade> grenade(float speed, float range) {
        auto flying = w.create("grenade")->add<Grenade>();
        auto ammunition = make<AmmoAttribute>();
        ammunition->MaxVelocity = speed;
        ammunition->Range = range;
        flying->SetShooter(false, 1);
        flying->SetData(ammunition, nullptr);
        flying->Activate(0);
        return flying;
    }
    // Nothing but the test itself sets this back to false, so a loop must do so before each
    // flight.
    bool exploded = false;
    Action<void()> onExplosion = [this] { exploded = true; };
};

TEST_F(RocketTest, EveryLauncherFiresAllRocketsThatThePlayerOwnsAndNoMore) {
    // At this step the 90 seconds of held fire below are 1800 frames for each launcher.
    step = 0.05;
    wall({0, 0, 80}, {400, 400, 1});
    for (int id : ConfigDataHelper::GetRocketLaunchers()) {
        SCOPED_TRACE(id);
        // The player data outlives a round of the loop, and without this the launchers of earlier
        // rounds would still be owned.
        Config::PlayerData->WeaponDatas.clear();
        own(Gun);
        auto rockets = own(id, 19);
        enter();
        ASSERT_TRUE(launcher);
        auto shots = hear(launcher->Fired);
        auto reports = hear(inventory->SocketO_UpdateAmmo);
        holdFor("Fire2", 90);
        EXPECT_EQ(shots->size(), 19u);
        EXPECT_EQ(owned(rockets), 0);
        // The first report follows the first shot, when 18 of the 19 rockets are left. With a clip
        // of 4, for example, 3 are loaded and 18 - 3 = 15 are in reserve.
        int loaded = launcher->clipSize - 1;
        EXPECT_EQ(reports->front(), std::to_string(id) + " " + std::to_string(loaded) + " " +
                                        std::to_string(18 - loaded) + " 0");
        // Fire2 belongs to the launcher and must not cost the gun a bullet.
        EXPECT_EQ(gun->currentAmmo, gun->clipSize);
    }
}

TEST_F(RocketTest, RocketsPickedUpDuringAReloadAreNotLost) {
    own(Gun);
    auto rockets = own(Launcher, 2);
    enter();
    holdFor("Fire2", 1.5);
    ASSERT_TRUE(launcher->isReloading);
    // The pickup arrives while the reload is running. One of the 2 rockets has been fired, so 1 +
    // 3 = 4 must remain, both in the launcher and in the player's data.
    inventory->SocketO_PickupRockets->Call(3);
    pass(3);
    EXPECT_EQ(launcher->currentAmmo + launcher->Reserve(), 4);
    EXPECT_EQ(owned(rockets), 4);
}

TEST_F(RocketTest, ALauncherShowsARocketWheneverItCanFireOne) {
    own(Gun);
    own(Launcher, 0);
    enter();
    ASSERT_TRUE(launcher->rocket);
    EXPECT_FALSE(launcher->rocket->isActive());
    inventory->SocketO_PickupRockets->Call(2);
    // Counts the rockets left before each shot. A shot hides the model within one step, and it
    // comes back only if another rocket can follow.
    for (int left : {2, 1}) {
        pass(1.1);  // as long as a shot takes
        EXPECT_TRUE(launcher->rocket->isActive()) << left;
        holdFor("Fire2", step);
        EXPECT_FALSE(launcher->rocket->isActive()) << left;
    }
    pass(1.1);
    EXPECT_FALSE(launcher->rocket->isActive());
}

TEST_F(RocketTest, ASalvoLeavesInTenthsOfASecondAndIsAnnouncedOnce) {
    own(Gun);
    own(43, 8);  // four at a time
    enter();
    auto salvos = hear(player->PlayerShooter->SocketO_RocketLauncherFire);
    holdFor("Fire2", 1.2);
    // 1.2 seconds are enough for one salvo of four but not for a second, so 8 - 4 = 4 stay loaded.
    EXPECT_EQ(launcher->currentAmmo, 4);
    EXPECT_EQ(*salvos, Lines{"1"});
}

TEST_F(RocketTest, WithoutARecordOfItsRocketsALauncherSpendsNone) {
    own(Gun);
    auto rockets = own(Launcher, 5);
    // Levels are stored at the ammunition type less 1, while AmmoAmount is indexed by the type
    // itself. No record matches level 99.
    rockets->AccessoryLevel[int(AmmoType::Rocket) - 1] = 99;
    enter();
    inventory->SocketO_PickupRockets->Call(1);
    holdFor("Fire2", 1);
    // The pickup still counts, 5 + 1 = 6, though the held button fires nothing.
    EXPECT_EQ(owned(rockets), 6);
    EXPECT_FALSE(w.find<Grenade>());
}

TEST_F(RocketTest, AMissileStopsAtAThinWallAtAnyFrameRate) {
    wall({0, 0, 49}, {10, 10, 0.1f});
    // At 10 frames a second a missile of speed 110 moves 11 units a frame, far more than the
    // wall's 0.1, so checking only its position in each frame would miss the wall.
    for (int frames : {10, 20, 120}) {
        step = 1.0 / frames;
        exploded = false;
        auto missile = grenade(110, 500);
        missile->MissleFly(Vec3(0), Forward, 0, onExplosion);
        pass(1);
        EXPECT_TRUE(exploded) << frames;
        // Allows z from 46 to 49, which means in front of the wall's middle and never behind it.
        EXPECT_NEAR(missile->object()->position().z, 47.5f, 1.5f) << frames;
    }
}

TEST_F(RocketTest, AMissileSteersOnlyWhileGuidedAndElseFliesToTheEndOfItsReach) {
    auto target = w.create("target");
    target->setPosition({30, 10, 100});
    for (bool guided : {true, false}) {
        auto missile = grenade(60, 300);
        missile->ammoAttribute->TargetAngle = 40;
        missile->ammoAttribute->Speed = 4;
        missile->SetFollowRocket(guided);
        missile->BotMissleFly(Vec3(0), Forward, 0, nullptr, target);
        // Six seconds at speed 60 would cover 360 units, so the unguided missile ends at 300
        // because of its range and not for lack of time.
        pass(6);
        EXPECT_LT(distance(missile->object()->position(), guided ? target->position() : Vec3(0, 0, 300)), 2);
    }
}

TEST_F(RocketTest, TheTargetNearestToTheLineOfFlightIsChosen) {
    auto points = List<Ref<SceneObject>>::of(1);
    // Seen from the missile these lie about 26.6, 11.3, 11.3 and 180 degrees off its line. The
    // first is nearest in distance, but the angle decides; of the two equal ones the later is
    // expected, and a limit of 10 degrees leaves none.
    for (Vec3 at : {Vec3(10, 0, 20), Vec3(-20, 0, 100), Vec3(20, 0, 100), Vec3(0, 0, -5)}) {
        points.add(w.create("point"));
        points.last()->setPosition(at);
    }
    auto missile = w.create("missile");
    EXPECT_EQ(Grenade::FindLegalList(points, *missile, 40), points[2]);
    EXPECT_FALSE(Grenade::FindLegalList(points, *missile, 10));
}

TEST_F(RocketTest, APathPiercesOneWallButNoBody) {
    auto first = wall({0, 0, 10}, {10, 10, 0.1f});
    wall({0, 0, 20}, {10, 10, 0.1f});
    GrenadePath::Points path;
    auto end = [&](bool pierces) {
        // Calculate returns the number of points, so the last one is at that number less 1.
        return path[size_t(GrenadePath::Calculate(Vec3(0), 0, 0, 60, {0, 5, 0}, path, pierces, 0.05f) - 1)].z;
    };
    // The near face of a wall 0.1 thick at z 10 is at 9.95. With piercing, the path goes on to the
    // near face of the second wall, at 19.95.
    EXPECT_NEAR(end(false), 9.95f, 0.01f);
    EXPECT_NEAR(end(true), 19.95f, 0.01f);
    w.destroyNow(first);
    // A body takes the place of the first wall, with the same size, so only its layer can make the
    // difference.
    wall({0, 0, 10}, {10, 10, 0.1f}, Layers::RemotePlayer);
    EXPECT_NEAR(end(true), 9.95f, 0.01f);
}

TEST_F(RocketTest, AnArcComesDownOnItsTargetOrStartsAtAFixedSpeed) {
    GrenadePath::Points path;
    Vec3 target(12, 1, -16);
    GrenadePath::Calculate(Vec3(0), target, 40, path, 0.02f);
    EXPECT_TRUE(std::ranges::any_of(path, [&](Vec3 point) { return distance(point, target) < 0.4f; }));
    GrenadePath::Calculate(Vec3(0), {0, 50, 10}, 15, path, 0.02f);
    // The velocity is worked out from the path, so it needs the same 0.02 step that the path was
    // calculated with.
    EXPECT_NEAR(length(GrenadePath::LaunchVelocity(path, 0.02f)), 65, 0.01f);
}

TEST_F(RocketTest, AGrenadeLandsOnItsMarkerAlsoWhenThrownOnTheFirstFrame) {
    wall({0, -3, 0}, {500, 1, 500});
    enter();
    player->object()->setPosition({40, 0, 0});
    record(Launcher)->GunAttribute->MaxVelocity = 15;
    record(Launcher)->GunAttribute->Gravity = 10;
    auto object = w.create("thrower", inventory->gunSpring.get());
    // Inactive until all its parts are connected, so that the throw below falls on the thrower's
    // very first frame.
    object->setActive(false);
    auto thrower = object->add<LocalGrenade>();
    thrower->projectilePos = w.create("hand", object.get());
    thrower->projectile = resources().load<SceneObject>("PlayerRocket");
    thrower->ExplosionPreview = w.createTemplate("marker");
    thrower->SetCompoment(player->PlayerShooter, inventory, player->CameraRotate);
    thrower->Init(own(Launcher, 1));
    object->setActive(true);
    holdFor("Fire2", step);
    // Copied before more time passes, so that the landing is compared with the marker as it stood
    // at the throw.
    Vec3 marker = thrower->preview.marker->position();
    EXPECT_GT(marker.z, 15);
    pass(2.2);
    EXPECT_LT(distance(w.find<Grenade>()->object()->position(), marker), 0.6f);
}

TEST_F(RocketTest, APathPreviewShowsTheArcAndDropsABomb) {
    auto aimer = w.create("aimer")->add<LocalPathPreview>();
    aimer->projectilePos = w.create("mouth", aimer->object());
    aimer->projectileSecondary = resources().load<SceneObject>("PlayerRocket");
    aimer->PathPreview = w.createTemplate("line");
    aimer->PathPreview->add<PathPreview>();
    aimer->target = w.create("target");
    aimer->target->setPosition({20, 0, 0});
    aimer->Fire_Bomb();
    pass(0.2);
    // Start and target are both at height 0, so a point above 1 shows that the line is curved.
    EXPECT_GT(aimer->preview.line->get<PathPreview>()->Points[10].y, 1);
    Vec3 bomb = w.find<Grenade>()->object()->position();
    // The bomb has flown only briefly, so its position seen from the origin still gives the
    // direction of launch: 30 degrees up, and 90 degrees round to the target on the x axis.
    EXPECT_NEAR(Util::Elevation(normalized(bomb)), 30, 1);
    EXPECT_NEAR(Util::HorizontalAngle(bomb), 90, 0.1f);
}

}
