/*
 * Tests of the player's life: damage, protection, healing, burning, death and revival. Damage
 * enters through InfoExtensions, the flame call or the shooter's HandleHit, and the outcome is
 * read from the health value, the messages sent on the way or the death camera. Health starts at
 * 100, so the expected numbers can be summed by hand.
 */
#include "battle/player/CameraDeath.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerHealth.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/weapon/BaseTurret.h"
#include "engine/view/Camera.h"
#include "state/ExtendedPlayerData.h"
#include "tests/battle/player/PlayerTest.h"

namespace game {
namespace {

using HealthTest = PlayerTest;
using testing::ElementsAre;

TEST_F(HealthTest, ADeathIsToldOnceAndInOrder) {
    auto other = dummy(30), foe = dummy(30);  // the first unit has the id of the player
    auto& health = *player().PlayerHealth;
    auto hub = world().find<PlayerManager>();
    std::vector<std::string> told;
    health.SocketO_KilledBy->AddListener(
        [&](int id) { told.push_back(id == foe->Id() ? "by foe" : "by other"); });
    health.SocketO_Dead->AddListener([&](bool dead) { told.push_back(dead ? "dead" : "alive"); });
    // All listeners write into one list, so the test checks the order across different senders as
    // well as the count.
    health.SocketO_HealthChange->AddListener([&](int left) { told.push_back(std::to_string(left)); });
    hub->SocketO_BattleActivity2->AddListener([&](BattleActivity) { told.push_back("feed"); });
    hub->SocketO_PlayerBeShot->AddListener([&](Ref<SceneObject>, Ref<SceneObject> from) {
        told.push_back(from.get() == foe->object() ? "from foe" : "from other");
    });

    InfoExtensions::TakeDamage(foe->Id(), 40, DamageSlot::Body);
    InfoExtensions::TakeDamage(foe->Id(), -5, DamageSlot::Body);
    InfoExtensions::TakeDamage(foe->Id(), 60, DamageSlot::Body);
    InfoExtensions::TakeDamage(other->Id(), 10, DamageSlot::Body);
    InfoExtensions::Respawn(0.35f);
    // 100 - 40 leaves 60. The hit of -5 changes nothing and is not told. The hit of 60 kills, with
    // the killer named before the death and the 0, and the shooter's direction is not told again.
    // The 10 after death is ignored, and reviving with 0.35 gives 35.
    EXPECT_THAT(told, ElementsAre("60", "from foe", "by foe", "dead", "0", "feed", "alive", "35"));
}

TEST_F(HealthTest, ProtectionEndsOnTimeAndHealingAtTheFull) {
    InfoExtensions::SetProtect(2);
    pass(1.9);
    InfoExtensions::TakeDamage(7, 50, DamageSlot::Body);
    EXPECT_EQ(InfoExtensions::GetHealth(), 100);
    // Now 2.1 seconds have passed and the protection of 2 has run out.
    pass(0.2);
    InfoExtensions::TakeDamage(7, 50, DamageSlot::Body);
    // Healing drops the fraction: 50 + 10 = 60. The 70 that follow would make 130 and are capped
    // at 100.
    InfoExtensions::HealthRegen(10.9f);
    EXPECT_EQ(player().PlayerHealth->currentHealth, 60);
    InfoExtensions::HealthRegen(70);
    EXPECT_EQ(player().PlayerHealth->currentHealth, 100);
}

TEST_F(HealthTest, ABurnTicksEachSecondAndEndsWithTheLife) {
    // Three ticks of 5 fall into 2.5 seconds, so 100 becomes 85.
    player().PlayerHealth->OnTakeDamageFlame(KilledBy::Flame, 5, 2.5f);
    pass(5);
    EXPECT_EQ(InfoExtensions::GetHealth(), 85);

    player().PlayerHealth->OnTakeDamageFlame(KilledBy::Flame, 85, 10);
    ASSERT_TRUE(until(InfoExtensions::IsDead, 2));
    InfoExtensions::Respawn(1);
    // The second burn was meant for 10 seconds; a tick of 85 surviving the revival would show
    // within these three.
    pass(3);
    EXPECT_EQ(InfoExtensions::GetHealth(), 100);
}

TEST_F(HealthTest, TheCameraLeavesTheFallenAndComesBackWithTheRevived) {
    SceneObject* camera = player().CameraDeath->object();
    const Vec3 eye = camera->position();
    InfoExtensions::TakeDamage(7, 100, DamageSlot::Body);
    pass(1);
    EXPECT_GT(distance(camera->position(), eye), 3);
    EXPECT_LT(angleBetween(camera->forward(), eye - camera->position()), 1);
    auto wreck = world().find<TurretBrokenObject>();
    ASSERT_TRUE(wreck);
    EXPECT_LT(distance(wreck->object()->position(), eye), 3) << "it burns where the turret stood";
    EXPECT_FALSE(range.booked().reported) << "the player may still revive";

    InfoExtensions::Respawn(1);
    // No frame has run since the revival, so the camera has to be put back at once.
    EXPECT_LT(distance(camera->position(), eye), 0.01f);
    // Ten metres ahead and ten up is about 45 degrees, a forward.y near 0.71: the view obeys the
    // player again.
    aimAt(ahead(10) + Up * 10.f);
    EXPECT_GT(camera->forward().y, 0.6f);
}

TEST_F(HealthTest, TheOwnBlastHurtsButKillsNobodyInALesson) {
    ShotHit blast{.dam = 60, .m_TargetCollider = PlayerManager::myPlayer->get<Collider>(), .killLocal = true};
    Config::PlayerData->ModeType = ModeType::Tutorial;
    shooter().HandleHit(blast);
    // The first blast leaves 40. This one would kill and therefore takes nothing in a lesson; the
    // same blast in the other mode does kill.
    shooter().HandleHit(blast);
    EXPECT_EQ(InfoExtensions::GetHealth(), 40);
    Config::PlayerData->ModeType = ModeType::Dunecrest;
    shooter().HandleHit(blast);
    EXPECT_TRUE(blast.killed && blast.isKillMySelf && InfoExtensions::IsDead());
}

}
}
