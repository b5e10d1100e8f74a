// Banners for bosses, and the panels that no battle's HUD holds, in templates of the test's own.
#include "HudTest.h"
#include "app/script/Seen.h"
#include "battle/gauges/Decorations.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/results/BossBanners.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/Rewards.h"
#include "engine/ui/Slider.h"
#include "engine/view/Camera.h"
#include "tests/support/battle/TrialTemplates.h"

namespace game {
namespace {

// Panels that are not in the battle's HUD are built here from short text templates and hung below
// the running one, so that real frames drive them. Each test calls begin() first, because trial()
// needs the hud to hang them on.
class BannersTest : public HudTest {
protected:
    // The text goes under a root called Trial, which is why its lines are indented by at least two
    // spaces. One frame runs so that the panel has started before a test uses it. The true also
    // finds a component on a hidden object, as in the test of the pause.
    template <class T> Ref<T> trial(const std::string& text) {
        Problems problems;
        TrialTemplates content(problems);
        for (auto folder : {"content/ui", "content/ui/menu"}) content.addFolder(folder);
        content.add("- Trial\n" + text, "trial.txt");
        auto original = content.make("Trial");
        EXPECT_EQ(problems.lines(), std::vector<std::string>());
        auto panel = instantiate(original, hud->object());
        frame();
        return panel->getBelow<T>(true);
    }
    static bool sees(const char* text) { return app::Seen().findText(text); }
    // The pointer to a member picks the one flag that is set, so a single helper makes a main
    // boss, a sub boss or a friend.
    static Ref<EnemyStats> boss(bool EnemyStats::* kind) {
        auto stats = make<EnemyStats>();
        (*stats).*kind = true;
        stats->BotName = kind == &EnemyStats::IsBoss ? "guardian_4" : "";
        return stats;
    }
    static List<Ref<RewardItem>> cash(int rewards, int amount) {
        auto all = List<Ref<RewardItem>>::empty();
        while (all.size() < rewards)
            all.add(make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), amount, amount));
        return all;
    }
};

TEST_F(BannersTest, BossesThatFallTogetherAreNamedInTurn) {
    begin();
    auto variant = trial<UIKillBossEffect>(R"(
  UIKillBossEffect bossObjs=Main,Sub iconWeaponImgs=Main,Sub
  - Main
    Object hidden
    Image
  - Sub
    Object hidden
    Image)");
    auto& fell = *BotManager::Instance()->SocketO_BossDie;
    fell.AddListener({variant, &UIKillBossEffect::OnBossDie});
    // All three deaths are told in the same frame. The friend gets no banner: 3 s later the main
    // boss is named, at 7 s the sub boss, and at 10 s nobody.
    for (auto kind : {&EnemyStats::IsFriend, &EnemyStats::IsBoss, &EnemyStats::IsSubBoss})
        fell.Publish(boss(kind));
    pass(3);
    EXPECT_TRUE(sees("Main Boss"));
    EXPECT_TRUE(variant->bossObjs[0]->isActive() && !variant->bossObjs[1]->isActive());
    pass(4);
    EXPECT_TRUE(sees("Sub Boss"));
    EXPECT_TRUE(!variant->bossObjs[0]->isActive() && variant->bossObjs[1]->isActive());
    pass(3);
    EXPECT_FALSE(sees("Boss"));
}

TEST_F(BannersTest, RewardsOfBossesWaitTheirTurnAndThoseBeyondTheCellsAreLeftOut) {
    begin();
    auto panel = world().find<UIKillBossReward>();
    // The pickup of 555 comes right after the nine rewards of 777 and has to queue behind them, so
    // it must not be seen while the first ones are flying.
    BoosterDropManager::Instance()->KillBossReward->Publish(Vec3(0), cash(9, 777), 1);
    panel->PickupCash(Vec3(0), 555);
    ASSERT_TRUE(until([&] { return panel->Effect_Item_Fly->isActive(); }));
    EXPECT_FALSE(sees("555"));
    EXPECT_TRUE(until([] { return sees("555"); }));
    // Rewards that found no cell must not turn up later: once the 555 shows, no 777 may be left.
    EXPECT_FALSE(sees("777"));
}

TEST_F(BannersTest, TheRewardStripFillsItsSlotsOneByOne) {
    begin();
    auto strip = trial<UIBossReward>(R"(
  UIBossReward slots=A,B amountTxt=A/Label iconBossImg=A ticketTransforms=B
  - A
    Image
    - Label
      Label
  - B
  - Row: RewardSlot
    Object hidden
    E_ItemReward Components=C_ItemReward)");
    // InitReward only makes the routine, and startRoutine runs it. The hidden Row serves as the
    // pattern for what is put into a slot. There are three rewards for two slots, and after 3.5 s
    // the second slot still holds a single child.
    strip->startRoutine(strip->InitReward(cash(3, 777), strip->object()->find("Row"), 1));
    pass(1.5);
    EXPECT_TRUE(strip->slots[1]->children().empty());
    pass(2);
    EXPECT_EQ(strip->slots[1]->children().size(), 1u);
    // A strip that is already full has to take new rewards, and show them within a second.
    strip->ReShow(cash(2, 555));
    EXPECT_TRUE(until([] { return sees("555"); }, 1));
}

TEST_F(BannersTest, CashFliesToTheCounterWhichThenShowsTheSum) {
    begin();
    auto effect = trial<UICashEffect>(R"(
  UICashEffect myAnimator=Bundle myCash=Counter myCash2=Counter movePoint=Counter currentPoint=Start
  - Bundle
  - Start
  - Counter
    Rectangle at=300,200
    Label)");
    // The total is set to 70 and the pickup says 5. The counter ends at 70, so it shows the
    // manager's sum and not the amount that flew in.
    UIBattleMedalManager::Instance()->AddFarmCash(70);
    effect->SocketO_PickupCash->Call(Vec3(0), 5);
    // The bundle reaches the counter by 1.2 s, and by 1.6 s the sum is written and the bundle
    // hidden.
    pass(1.2);
    EXPECT_LT(distance(effect->myAnimator->position(), effect->movePoint->position()), 0.1f);
    pass(0.4);
    EXPECT_EQ(effect->myCash->text(), "70");
    EXPECT_FALSE(effect->myAnimator->isActive());
}

TEST_F(BannersTest, DriftingNumbersTakeTheirLabelsInTurnAndFade) {
    begin();
    auto numbers = trial<UIDamageRender>(R"(
  Rectangle place=fill
  UIDamageRender DamageRenderers=A,B canvasDamage=Rectangle
  - A
    Label
  - B
    Label)");
    // Three numbers share two labels, and the second label is the first to be used: 30 goes to B,
    // 0.4 to A, and 12.5 to B over the 30. The 0.4 is raised to 1, while 12.5 keeps its fraction.
    for (float damage : {30.f, 0.4f, 12.5f})
        numbers->SocketO_DamageRender->Call(PlayerManager::myPlayer, damage);
    EXPECT_EQ(numbers->DamageRenderers[0]->text(), "1");
    EXPECT_EQ(numbers->DamageRenderers[1]->text(), "12.5");
    pass(1.1);
    EXPECT_EQ(numbers->DamageRenderers[0]->opacity(), 0);
}

TEST_F(BannersTest, ANameScrollsOnlyWhenItsFrameIsTooNarrow) {
    begin();
    auto row = trial<UIEndGameItem>(R"(
  Rectangle size=200,40
  UIEndGameItem
  - ItemCount
    Label
  - ItemIcon
    Image
  - ItemName
    Rectangle size=100,40
    Label)");
    auto& name = row->ItemName->rectangle();
    pass(1);
    // A name that fits is centred and stays there: (200 - 100) / 2 = 50.
    EXPECT_EQ(name.anchoredPosition().x, 50);
    name.setSize({300, 40});
    // At 300 wide the name is 100 too long for the row. It moves left beyond that, past -115, and
    // then starts again from 0 or more.
    ASSERT_TRUE(until([&] { return name.anchoredPosition().x < -115; }));
    EXPECT_TRUE(until([&] { return name.anchoredPosition().x >= 0; }, 1));
}

TEST_F(BannersTest, AWidgetAtAnObjectStaysOnTheScreen) {
    begin();
    auto tag = trial<UIFixedObj>("  Rectangle size=200,40\n  UIFixedObj\n");
    auto& eye = *Camera::main()->object();
    tag->obj = world().create("Thing");
    // Each pair holds how far the thing lies to the right of the eye and where the tag must be. On
    // a screen 1920 wide the left edge is at -960, and the last place where a tag 200 wide still
    // fits is 960 - 200 = 760.
    for (auto [right, across] : {std::pair{0.f, 0.f}, {500, 960 - 200}, {-500, -960}}) {
        tag->obj->setPosition(eye.position() + eye.rotation() * Vec3(right, 0, 50));
        frame();
        EXPECT_NEAR(tag->object()->localPosition().x, across, 5) << right;
    }
}

TEST_F(BannersTest, ThePausesOwnControlsShowWhatIsStoredAndStoreWhatIsSet) {
    begin();
    Config::SetSensitive(50);
    auto pause = trial<UISetting>(R"(
  Object hidden
  BattlePopups
  UISetting popups=BattlePopups sensitivity=Aim sensitivityTxt=Shown
  - Aim
    Slider maximum=100 onChange=HandleSensitivityChange
  - Shown
    Label)");
    pause->LoadControlSetting();
    // The text shows a fifth of the stored value: 50 gives 10, and 20 gives 4 below.
    EXPECT_EQ(pause->sensitivityTxt->text(), "10");
    // Moving the slider calls HandleSensitivityChange, which the template binds by its name. That
    // one call has to store the value and renew the text.
    pause->sensitivity->setValue(20);
    EXPECT_EQ(Config::GetSensitive(), 20);
    EXPECT_EQ(pause->sensitivityTxt->text(), "4");
}

TEST_F(BannersTest, ARunnerTakesItsTimeByTheLengthOfEachEdge) {
    begin();
    auto runner = trial<TrailBorder>(R"(
  Rectangle size=400,100
  - Runner
    Rectangle
    TrailBorder
    - effectObj)");
    auto place = [&] { return Rectangle::of(*runner->object())->anchoredPosition(); };
    // The places fit a steady 50 units a second: 200 to the middle of the top edge in 4 s, then
    // 200 more and 50 down the left side in 5 s. With equal time for each edge the runner would be
    // well short of the left side's middle. It keeps one unit inside the border.
    pass(4);
    EXPECT_LT(distance(place(), Vec2(0, 49)), 10);
    pass(5);
    EXPECT_LT(distance(place(), Vec2(-199, 0)), 10);
}

}
}
