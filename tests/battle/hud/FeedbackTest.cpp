/*
 * What the HUD tells the player during a fight is checked here: damage arcs and numbers, markers,
 * boss bars, quests, hints, adverts for ammunition and the kill score. A test mostly calls a
 * panel's socket as the battle would, lets time pass and looks at the panel or at what is seen on
 * the screen. Many of these signs are timed or reused, so the checks stand shortly before and
 * after a change. Configuration that a panel reads at its start is changed first, and its
 * onFirstFrame() is then called again.
 */
#include "HudTest.h"
#include "app/script/Seen.h"
#include "battle/gauges/HPSliderController.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/hud/MapSetup.h"
#include "battle/hud/UITargetIndicator.h"
#include "battle/hud/UIWarningManager.h"
#include "battle/player/LastKill.h"
#include "battle/session/CameraManager.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Damage.h"
#include "config/model/GameConfig.h"
#include "config/model/Quests.h"
#include "engine/view/Camera.h"
#include "services/AdmobManager.h"
#include "state/ConfigDataHelper.h"
#include "state/queries/Quests.h"

namespace game {

constexpr int Rifleman = 1, Jeep = 15;

TEST_F(HudTest, TheArcPointsAtWhoeverShotFromTheFirstLessonOn) {
    begin("tutorial-2");
    // Both directions are taken before the player turns. Read inside the loop, they would turn
    // with him.
    const Vec3 ahead = player().object()->forward(), right = player().object()->right();
    auto shooter = spawn(Rifleman, this->ahead(30));
    pass(0.5);
    auto& feedback = *hud->UIDamageEffect;
    // The shooter stays in the first direction and the view turns. Looking to the right puts him
    // on the left, which is a turn of 90 degrees against the clock.
    const std::pair<Vec3, float> views[] = {{ahead, 0}, {right, 90}, {-ahead, 180}, {-right, 270}};
    for (auto [view, degrees] : views) {
        const Vec3 eye = player().object()->position();
        aimAt(eye + view * 100.f);
        pass(0.5);
        // He is put back before each hit, because half a second has passed in which he may have
        // moved.
        shooter->object()->setPosition(eye + ahead * 30.f);
        InfoExtensions::TakeDamage(shooter->Id(), 1, DamageSlot::Body);
        // The difference is taken around the circle, so that 359 counts as close to 0.
        EXPECT_NEAR(deltaAngle(feedback.Direction->localEulerAngles().z, degrees), 0, 5) << degrees;
    }
    EXPECT_TRUE(feedback.ImageDamageEffects[0]->isEnabled());
    EXPECT_TRUE(app::Seen().find("Direction/Arc"));
    CameraManager::Instance()->SocketO_HideUI->Publish(true);
    EXPECT_FALSE(app::Seen().find("Direction/Arc")) << "it lies over the bullet camera's picture";
    pass(1);
    EXPECT_FALSE(feedback.ImageDamageEffects[0]->isEnabled());
}

TEST_F(HudTest, EachHitShowsItsOwnDamage) {
    begin();
    auto target = world().create("Target");
    // Two equal hits stay two numbers, a hit of 0 is shown as 1, and the 1000 leaves no number at
    // all.
    for (int damage : {12, 12, 0, 1000, 7}) {
        hud->UIHPDrop->SocketO_DamageRender->Call(target, damage, false);
        pass(0.1);
    }
    std::vector<std::string> shown;
    // Labels that are not in use have empty text and are passed over.
    for (auto& number : hud->UIHPDrop->object()->getAllBelow<Label>(true))
        if (!number->text().isEmpty()) shown.push_back(number->text().str());
    EXPECT_EQ(shown, (std::vector<std::string>{"12", "12", "1", "7"}));
}

TEST_F(HudTest, ASecondDoseTakesTheOtherIconAndDeathClearsBoth) {
    begin();
    auto& effect = *hud->UIDamageEffect;
    // Two poisonings light two icons, 2 and 5, and the death puts out both.
    effect.SocketO_TakePoison->Call(0, 0, 20);
    effect.SocketO_TakePoison->Call(0, 0, 20);
    effect.SocketO_PickupHealthWithTime->Call(5, 2);
    pass(1.5);
    effect.SocketO_PickupHealthWithTime->Call(5, 2);
    EXPECT_TRUE(effect.uiTakeSkillInfos[2]->IsShowing() && effect.uiTakeSkillInfos[5]->IsShowing());
    die();
    pass(1);
    EXPECT_FALSE(effect.uiTakeSkillInfos[2]->IsShowing() || effect.uiTakeSkillInfos[5]->IsShowing());
    // The healing was renewed at 1.5 s and outlasts the death. Unlike the poison, it stays in its
    // first icon and does not take a second.
    EXPECT_TRUE(effect.uiGetSkillInfos[0]->IsShowing());
    EXPECT_FALSE(effect.uiGetSkillInfos[1]->IsShowing());
}

TEST_F(HudTest, MarkersWaitAtTheEdgeNearestToWhatIsOutOfViewAndAreUsedAgain) {
    begin();
    auto& eye = *Camera::main()->object();
    // From the eye: right, up, ahead. Then across the screen, from its middle.
    const std::pair<Vec3, float> places[] = {
        {{0, 0, 50}, 0}, {{500, 0, 50}, 0.49f}, {{-10, 0, -50}, -0.49f}, {{10, 0, -50}, 0.49f}};
    // Half the screen is 960 units, so 0.49 * 1920 = 941 is just inside its edge. For things
    // behind the eye a plain projection swaps left and right, yet the marker must wait on the side
    // where the thing really is.
    for (auto [way, across] : places) {
        auto crate = world().create("Crate");
        crate->setPosition(eye.position() + eye.rotation() * way);
        hud->UITarget->SocketO_AirDropSpawn->Call(crate, nullptr);
        frame();
        auto markers = hud->UITarget->object()->getAllBelow<UITargetIndicator>(true);
        // Hidden markers are counted as well. That there is still only one in the fourth round
        // shows that the marker of a crate that is gone is used again.
        ASSERT_EQ(markers.size(), 1);
        EXPECT_NEAR(Rectangle::of(*markers[0]->object())->anchoredPosition().x, across * 1920, 8) << way.x;
        destroy(crate);
        pass(0.1);
        EXPECT_FALSE(IsShown(markers[0]));
    }
}

TEST_F(HudTest, AUnitThatIsToldOfTwiceIsMarkedOnce) {
    begin();
    auto jeep = spawn(Jeep, ahead(60));
    for (int i = 0; i < 2; ++i) hud->UITarget->SocketO_RemoteSpawn->Call(Ref(jeep->object()));
    frame();
    // Without the true only visible markers are counted.
    EXPECT_EQ(hud->UITarget->object()->getAllBelow<UITargetIndicator>().size(), 1);
}

TEST_F(HudTest, TheBossBarFollowsItsHealthAndNeverShowsForOneThatDiedDuringTheWarning) {
    begin();
    auto& warning = *hud->UIBossWarning;
    // The unit that dies early comes first, so that no bar from the other one can be left on the
    // screen.
    for (bool diesEarly : {true, false}) {
        auto unit = spawn(Rifleman);
        unit->Stats()->IsSpecialBoss = true;
        unit->Health = 5000;
        warning.SocketO_BossSpawn->Call(Ref(unit->object()));
        pass(1);
        EXPECT_TRUE(warning.BossWarningIconObj->isActive());
        // The health changes while the warning still runs and nobody is told of it, so the panel
        // has to look at it when the warning ends.
        unit->Health = diesEarly ? 0 : 2500;
        pass(5.5);
        EXPECT_FALSE(warning.BossWarningIconObj->isActive());
        ASSERT_EQ(warning.BossHealthBarObj->isActive(), !diesEarly);
        if (diesEarly) continue;
        // 2500 of the 5000 that it had when it was announced make half a bar.
        EXPECT_NEAR(warning.HPSliderController->m_MainImage->object()->localScale().x, 0.5, 0.01);
        unit->SocketO_HealthChanged->Publish(0);
        EXPECT_FALSE(warning.BossHealthBarObj->isActive());
    }
}

TEST_F(HudTest, AKillCountsOnceForAQuestAlthoughItsRecordGrowsMeanwhile) {
    begin();
    // An open quest is put together from configured parts, which are then bent to a plain task:
    // kill three people.
    auto open = make<QuestPlayer>();
    auto family = ConfigDataHelper::data->MainQuests[0];
    open->ID = family->Id;
    open->QuestInfoID = family->ListQuest[0];
    open->QuestAttributeID = ConfigDataHelper::GetQuestInfoById(open->QuestInfoID)->MainAttributes[0];
    Config::PlayerData->MainQuestInGame = {open};
    ConfigDataHelper::GetMainQuestById(open->ID)->Type = QuestType::Kill;
    ConfigDataHelper::GetQuestInfoById(open->QuestInfoID)->Type = int(KillsType::KillPeople);
    ConfigDataHelper::GetMainQuestAttributeById(open->QuestAttributeID)->Parameters = {3};

    ConfigDataHelper::GetQuestConfig()->TimeShowQuest = 2;
    // The panel is started again by hand so that it takes up the quest and the times set above.
    hud->UIQuest->onFirstFrame();

    auto kill = make<KillInfo>();
    kill->Kill = 1;
    Config::OnKillInfoAdd.run(kill);
    // The battle goes on writing to the same record after it was reported. The panel must keep the
    // 1 that it was told, or it would show 5 here.
    kill->Kill = 5;
    pass(1.9);
    EXPECT_TRUE(app::Seen().findText("1 (1/3)"));
    // At 2.0 s the kill's own line gives way to the quest's title, with the progress kept.
    pass(0.2);
    EXPECT_EQ(hud->UIQuest->questTxt->text(),
              Translated(ConfigDataHelper::GetQuestInfoById(open->QuestInfoID)->Title) + " (1/3)");
    // The record now says 5, which is more than the task asks for, so the progress stops at 3.
    Config::OnKillInfoAdd.run(kill);
    pass(1.9);
    EXPECT_TRUE(app::Seen().findText("5 (3/3)"));
    EXPECT_EQ(open->Progress, 0) << "who leaves early has done nothing for it";
    open->Done = true;

    // Hints stay for the configured time, also when no quest is open any more.
    ConfigDataHelper::GetQuestConfig()->TimeHideQuest = 2;
    hud->UIQuest->onFirstFrame();
    // The hint is still there at 1.8 s and gone at 2.2 s, on either side of the 2 s set above.
    hud->UIQuest->SocketO_ShowWarning->Call("A hint", 0);
    pass(1.8);
    EXPECT_TRUE(hud->UIQuest->uiQuestObj->isActive());
    pass(0.4);
    EXPECT_FALSE(hud->UIQuest->uiQuestObj->isActive());
}

TEST_F(HudTest, ABannerClosedByHandKeepsQuietForFiveSeconds) {
    begin();
    auto& banner = *hud->UIWarning;
    banner.SocketO_HideWarning->Call();
    // The warnings come 3 s and 6 s after the closing, on either side of the five seconds.
    for (bool shows : {false, true}) {
        pass(3);
        banner.SocketO_Warning->Call("Look out");
        EXPECT_EQ(banner.uiWarningObj->isActive(), shows);
    }
}

TEST_F(HudTest, AnEmptyLauncherIsRefilledTwiceByItsOwnAdvertOnly) {
    begin();
    auto adverts = AdmobManager::Instance();
    int refills = 0;
    hud->UIMoreBzk->SocketO_MoreSuppoter->AddListener(
        [&](int amount, BoosterType) { refills += amount > 0; });
    using enum RewardedVideoType;
    // Each pair holds what the advert was for and the refills granted so far. The one for EndGame
    // gives none, the next two give one each, and the last gives nothing more.
    for (auto [purpose, granted] : {std::pair{EndGame, 0}, {MoreBzk, 1}, {MoreBzk, 2}, {MoreBzk, 2}}) {
        adverts->rewardedVideoType = purpose;
        adverts->HandleRewardBasedVideoRewarded();
        pass(0.1);
        EXPECT_EQ(refills, granted);
    }
}

TEST_F(HudTest, AnUnloadedLauncherHasARefillWithAKeyOfItsOwn) {
    begin();
    auto& launcher = *player().PlayerInventory->secondWeapon;
    auto isOffered = [&] { return hud->UIMoreBzk->watchAdBtn->object()->isActive(); };
    EXPECT_FALSE(isOffered());
    // Space fires the launcher, and that empties it.
    press(Key::Space);
    ASSERT_EQ(launcher.currentAmmo, 0);
    EXPECT_TRUE(isOffered());
    // The key must do the same as the offer's button, which starts an advert. The long limit
    // leaves time to watch it through.
    press(Key::Digit6);
    EXPECT_TRUE(until([] { return app::Seen().findText("Watched to the end: it counts!"); }, 60));
}

// Without a kit there is nothing to advise.
TEST_F(HudTest, ABadlyHitTurretIsToldOfItsRepairKitWhileOneIsLeft) {
    begin();
    int told = 0;
    hud->UIDunecrest->SocketO_ShowWarning->AddListener([&](Text, int) { ++told; });
    const struct {
        int kits;
        float health;
        int told;  // by then
    } course[] = {{0, 0.2f, 0}, {1, 1, 0}, {1, 0.2f, 1}, {1, 0.1f, 1}, {0, 0.5f, 1}, {1, 0.2f, 2}};
    // The advice comes when health is low and a kit is there, at the third step. It is not
    // repeated at the fourth, where the health is lower still. The fifth step, with no kit and
    // half the health, lets it come once more at the sixth.
    for (auto& moment : course) {
        hud->UIDunecrest->SocketO_UpdateRepairKit->Call(moment.kits);
        hud->UIDunecrest->SocketO_HealthVal->Call(moment.health);
        EXPECT_EQ(told, moment.told) << moment.kits << " kits, " << moment.health;
    }
}

TEST_F(HudTest, AWarningArrowTurnsToItsTargetAndTheOldestIsTakenOver) {
    begin();
    auto& arrows = *UIWarningManager::Instance();
    auto& eye = *Camera::main()->object();
    auto warn = [&](float right) {
        auto target = world().create("Target");
        target->setPosition(eye.position() + eye.rotation() * Vec3(right, 0, 0));
        EXPECT_TRUE(arrows.ShowDCWarning(target, 3, WarningType::Shoot));
        return target;
    };
    auto first = arrows.IconPoolGroup->child(0);
    // Four warnings use up the arrows, so the fifth takes over the first one. That arrow turns
    // from 270, which is to the right, to 90, which is to the left.
    for (int i = 0; i < 4; ++i) warn(500);
    EXPECT_NEAR(first->localEulerAngles().z, 270, 1);
    auto newest = warn(-500);
    EXPECT_NEAR(first->localEulerAngles().z, 90, 1);
    EXPECT_GT(first->get<OpacityGroup>()->opacity(), 0.9f);
    // The arrow goes as soon as its target does, although its 3 s are not over.
    newest->setActive(false);
    frame();
    EXPECT_EQ(first->get<OpacityGroup>()->opacity(), 0);
}

TEST_F(HudTest, OnlyThePlayersOwnKillCountsItsScoreUp) {
    begin();
    auto& panel = *hud->UIBattleActivity;
    // The score waits in shared state. Another's kill must leave it unused, so that the player's
    // own kill below can still show it.
    LastKill::KillScore = 105;
    LastKill::CanShowKillScore = true;
    panel.ShowMyKill({.shooter = "Another", .victim = "Rifleman"});
    pass(0.5);
    EXPECT_FALSE(panel.killScore->isEnabled());
    panel.ShowMyKill({.shooter = LocalPlayerLabel(), .victim = "Rifleman"});
    // Within 2 s the number has reached the full 105, and 4 s later it is hidden again.
    pass(2);
    EXPECT_TRUE(panel.killScore->isEnabled());
    EXPECT_EQ(panel.killScore->text(), "+105");
    pass(4);
    EXPECT_FALSE(panel.killScore->isEnabled());
}

TEST_F(HudTest, SettingUpAMapGivesTheLessonsTheirControls) {
    begin("tutorial-2");
    // The links are cut but the objects are kept, so that the setup must find the very same ones
    // again.
    auto lessons = std::exchange(hud->UITutorial, nullptr);
    auto aim = std::exchange(lessons->aimObj, nullptr),
         rocket = std::exchange(lessons->fireRocketObj, nullptr);
    world().create("Setup")->add<MapSetup>()->SetupMapDunecrest();
    EXPECT_EQ(hud->UITutorial, lessons);
    // Without the check of aim itself, two empty references would pass as equal.
    EXPECT_TRUE(aim && lessons->aimObj == aim && lessons->fireRocketObj == rocket);
}

}
