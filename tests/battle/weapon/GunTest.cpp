/*
 * Fires, reloads and aims guns in the player's hands and checks ammunition, timing, view and
 * sound. Owned weapons and changed records must be in place before enter, which builds the player
 * from them; after that a test calls the inventory's messages or holds a button while frames run.
 * The frame length is the fixture's step, which the rate-of-fire test varies. The last two tests
 * hang guns of other classes under the inventory's spring and work them directly.
 */
#include "battle/player/CameraRotate.h"
#include "battle/weapon/Guns.h"
#include "battle/weapon/WeaponRig.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

using GunTest = RangeTest;

TEST_F(GunTest, EveryGunFiresTheBulletsOfItsRecordAndReloads) {
    wall({0, 0, 60}, {400, 400, 1});
    for (int id : ConfigDataHelper::GetMachineGuns()) {
        SCOPED_TRACE(id);
        Config::PlayerData->WeaponDatas.clear();
        own(id);
        enter();
        ASSERT_TRUE(gun);
        auto& numbers = *record(id)->GunAttribute;
        EXPECT_EQ(gun->projectileCount, numbers.ProjectileCount);
        auto shots = hear(gun->Fired);
        holdFor("Fire", 1.5);
        EXPECT_GE(shots->size(), numbers.FiringRate);
        // Every shot takes as many rounds as it has projectiles: 20 shots of two from a magazine
        // of 80 would leave 40.
        EXPECT_EQ(gun->currentAmmo, numbers.MagazineSize - int(shots->size()) * gun->projectileCount);
        pass(0.5);
        inventory->SocketO_Aim->Call(true);
        inventory->SocketO_Reload->Call();
        pass(numbers.ReloadTime + 0.1);
        EXPECT_EQ(gun->currentAmmo, numbers.MagazineSize);
        EXPECT_FALSE(gun->isReloading);
    }
}

TEST_F(GunTest, TheRateOfFireDoesNotDependOnTheFrameRate) {
    for (auto [id, shotsASecond] : {std::pair{27, 13}, {47, 30}}) {
        Config::PlayerData->WeaponDatas.clear();
        own(id);
        for (int frames : {20, 30, 60, 120}) {
            step = 1.0 / frames;
            enter();
            axes().hold("Fire");
            pass(1);  // a rotor must spin up
            // Counted only after the first second, so the run-up does not lower the rate.
            const int before = gun->currentAmmo;
            pass(5);
            axes().release("Fire");
            // At 30 shots a second and 20 frames, five seconds ask for 150 rounds in 100 frames,
            // so some frames have to fire twice.
            EXPECT_NEAR(before - gun->currentAmmo, 5 * shotsASecond, 1) << id << " at " << frames;
        }
    }
}

TEST_F(GunTest, RecoilLiftsTheAimAlikeAtEveryFrameRate) {
    enter();
    for (int frames : {8, 20, 60, 120}) {
        w.runFrame(1. / frames);
        // The aim goes back to zero so that the lifts of earlier rounds do not add up.
        player->CameraRotate->rotationY = 0;
        player->CameraRotate->DoRecoil(1);
        EXPECT_NEAR(player->CameraRotate->rotationY, 1 / 3.f, 0.001f) << frames;
    }
}

TEST_F(GunTest, AnEmptyMagazineIsFullAgainHalfWayThroughTheReload) {
    own(Gun);
    enter();
    auto reloads = hear(inventory->SocketO_MachineGunReload);
    auto reports = hear(inventory->SocketO_UpdateAmmo);
    inventory->SocketO_Reload->Call();
    EXPECT_FALSE(gun->isReloading);
    inventory->SocketO_PickupReloadTimeWithTime->Call(0.5f, 0);
    gun->currentAmmo = 2;
    holdFor("Fire", 0.8);
    EXPECT_EQ(*reloads, Lines{"1.3"});
    EXPECT_EQ(*reports, (Lines{"26 1 800 0", "26 0 800 0"}));
    EXPECT_FALSE(inventory->SocketO_ConditionAim->Call());
    holdFor("Fire", 0.6);
    // 1.4 seconds have passed with the button held. The magazine is already full, but the reload
    // of 1.3 seconds began after the two shots and still blocks the trigger.
    EXPECT_EQ(reports->back(), "26 80 800 0");
    holdFor("Fire", 0.24);
    EXPECT_EQ(gun->currentAmmo, 79);
}

TEST_F(GunTest, TheLockHoldsAgainstEveryTrigger) {
    own(Gun);
    enter();
    for (auto& trigger :
         {inventory->SocketO_AutoFire, inventory->SocketO_FireAssist, inventory->SocketO_TutorialFire}) {
        // Read anew each round, since the shots of the last trigger are gone from the magazine.
        int before = gun->currentAmmo;
        inventory->SocketO_LockFire->Call(true);
        trigger->Call(true);
        holdFor("fireAndMove", 0.3);
        EXPECT_EQ(gun->currentAmmo, before);
        inventory->SocketO_LockFire->Call(false);
        pass(0.3);
        EXPECT_EQ(gun->currentAmmo, before - 3);
        trigger->Call(false);
    }
}

TEST_F(GunTest, AccessoriesAndTicketsRaiseItsNumbers) {
    auto levels = own(Gun)->AccessoryLevel;
    levels[int(AccessoryType::Muzzle) - 1] = 1;
    levels[int(AccessoryType::Magazine) - 1] = 99;  // counts as the last
    auto& accessories = record(Gun)->AccessoryInfos;
    record(Gun)->GunAttribute->PVEDamage = 26;
    auto& muzzle = *accessories[0]->AccessoryUpgradeInfos.first()->GunAttribute;
    muzzle.PVEDamage = 4;
    muzzle.PiercingArmorPower = 3;
    accessories[3]->AccessoryUpgradeInfos.last()->GunAttribute->MagazineSize = 45;
    Config::PlayerData->dunecrestTicketAttribute->MachineGunPowerup = 0.25f;
    enter();
    // (26 + 4) * 1.25 is 37.5, cut to 37. The magazine grows from 80 by 45.
    EXPECT_EQ(player->PlayerShooter->damage, 37);
    EXPECT_EQ(gun->clipSize, 125);
    EXPECT_EQ(player->PlayerShooter->PiercingArmorPower, 23);
}

TEST_F(GunTest, AimingNarrowsTheViewButNeverBelowTheLimit) {
    own(Gun);
    record(Gun)->GunAttribute->AimFOV = 45;
    enter();
    auto body = gun->object()->find("Kick");
    // From 45 degrees a slider of 25 leaves 20, and a pickup of 60 on top of it runs into the
    // limit of 2. The gun is hidden in those two views but still shown at 30.
    struct {
        float slider;
        int pickup;
        float view;
        bool showsGun;
    } cases[] = {{0, 0, 45, true}, {0, 20, 30, true}, {25, 0, 20, false}, {25, 60, 2, false}};
    inventory->SocketO_Aim->Call(true);
    for (auto& c : cases) {
        inventory->SocketO_AimSetting->Call(c.slider);
        inventory->SocketO_PickupZoomXWithTime->Call(c.pickup, 0);
        pass(1.5);
        EXPECT_NEAR(Camera::main()->fieldOfView, c.view, 0.01);
        EXPECT_EQ(body->isActive(), c.showsGun);
    }
    EXPECT_EQ(gun->inaccuracy, record(Gun)->GunAttribute->SpreadAim);
    inventory->SocketO_Aim->Call(false);
    pass(1.5);
    EXPECT_NEAR(Camera::main()->fieldOfView, 55, 0.01);
    EXPECT_TRUE(body->isActive());
}

TEST_F(GunTest, ARotorMustSpinUpUnlessItStillTurns) {
    own(31);
    enter();
    // Too short for the rotor, so all 300 rounds are still there.
    holdFor("Fire", 0.18);
    EXPECT_EQ(gun->currentAmmo, 300);
    holdFor("Fire", 2);
    EXPECT_TRUE(gun->fireAudioSource->loop);
    int left = gun->currentAmmo;
    pass(0.3);
    EXPECT_EQ(gun->currentAmmo, left);
    EXPECT_FALSE(gun->fireAudioSource->loop);
    // Two frames are enough now, because the rotor has not stopped since the last burst.
    holdFor("Fire", 0.04);
    EXPECT_LT(gun->currentAmmo, left);
    EXPECT_TRUE(gun->fireAudioSource->loop);  // although the end of the last burst still sounded
}

TEST_F(GunTest, ABurstSoundsOnWhoeverFires) {
    own(31);
    for (bool sticks : {false, true}) {
        Config::ToggleMoveableJoystick = sticks;
        enter();
        auto soundsOn = [&] {
            bool always = true;
            for (int i = 0; i < 50; ++i) {
                pass(step);
                always = always && gun->fireAudioSource->loop && gun->fireAudioSource->isPlaying();
            }
            return always;
        };
        inventory->SocketO_FireAssist->Call(true);
        pass(1);
        EXPECT_TRUE(soundsOn());
        // Pressed before the assist lets go, so that the fire passes from one to the other without
        // a gap; the sound must not break either.
        axes().hold("Fire");
        inventory->SocketO_FireAssist->Call(false);
        EXPECT_TRUE(soundsOn());
        axes().release("Fire");
        pass(0.1);
        EXPECT_FALSE(gun->fireAudioSource->loop);
    }
}

// Guns that no loadout has: they are put into the player's hands here.
class OtherGunTest : public RangeTest {
protected:
    template <class T> Ref<T> take(int inMagazine, int reserve) {
        enter();
        auto object = w.create("gun", inventory->gunSpring.get());
        // Off until the references and numbers are set, so that the gun does not wake without
        // them.
        object->setActive(false);
        auto taken = object->add<T>();
        taken->SetCompoment(player->PlayerShooter, inventory, player->CameraRotate);
        taken->currentAmmo = 6;
        taken->reloadTime = 1;
        taken->autoReloading = false;
        object->setActive(true);
        pass(step);
        // Set after the first frame, so that what the gun does on starting cannot overwrite the
        // wanted counts.
        taken->currentAmmo = inMagazine;
        taken->ammo = reserve;
        return taken;
    }
};

TEST_F(OtherGunTest, AShotgunIsLoadedShellByShell) {
    auto shotgun = take<LocalShotgun>(2, 3);
    shotgun->ReloadClick();
    pass(1.5);
    // Two of the three shells are in after 1.5 seconds. The last follows within two more, and the
    // reload ends by itself with none left in reserve.
    EXPECT_EQ(shotgun->currentAmmo, 4);
    pass(2);
    EXPECT_EQ(shotgun->currentAmmo, 5);
    EXPECT_EQ(shotgun->ammo, 0);
    EXPECT_FALSE(shotgun->isReloading);
}

TEST_F(OtherGunTest, ARifleThatRanDryLoadsWhatComesLater) {
    auto rifle = take<LocalRifle>(2, 0);
    holdFor("Fire", 2);
    EXPECT_TRUE(rifle->IsOutOfAmmo());
    // No button is pressed again: the new rounds alone start the reload. Six go in and two of the
    // eight stay in reserve.
    rifle->AddAmmo(8);
    pass(1.2);
    EXPECT_EQ(rifle->currentAmmo, 6);
    EXPECT_EQ(rifle->ammo, 2);
}

}
