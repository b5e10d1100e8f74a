/*
 * Runs widgets, UI helpers and small scene components in a bare world, without a screen. Tests
 * build objects below a panel, let time pass in frames and then look at the objects and at the
 * captured log, since several helpers report a missing part there instead of throwing. The aspect
 * ratio and CSV tests at file level need no world.
 */
#include "battle/effects/BattleProps.h"
#include "engine/Log.h"
#include "engine/input/PointerEvent.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "framework/scene/Lifetime.h"
#include "framework/util/CSVReader.h"
#include "framework/widgets/SmallWidgets.h"
#include "framework/widgets/UiHelper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

class WidgetsTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    // Made from `w`, so it must be declared after it.
    Ref<SceneObject> panel = w.create("panel");

    Ref<SceneObject> child(const char* name) { return w.create(name, panel.get()); }
    void pass(double seconds) {
        // Repeated subtraction of 0.1 leaves a rounding error; the threshold keeps it from causing
        // one more frame, so pass(0.1) is a single frame.
        for (; seconds > 0.001; seconds -= 0.1) w.runFrame(0.1);
    }
};

TEST_F(WidgetsTest, HelpersShowOneChildAndReportMissingWidgets) {
    auto a = child("A"), b = child("B");
    TMK_Helper::ActiveChil(*panel, "B");
    EXPECT_FALSE(a->isActive());
    EXPECT_EQ(TMK_Helper::ChildCountActive(*panel), 1);
    auto label = b->add<Label>();
    TMK_Helper::SetText(label, "x");
    EXPECT_EQ(label->text(), "x");
    TMK_Helper::SetText(nullptr, "x");
    EXPECT_TRUE(log.has("SetText extension error !"));
    TMK_Helper::SetActive(nullptr, true);
    // The one error is that of SetText; SetActive accepts null without a word.
    EXPECT_EQ(log.errors(), 1);
    TMK_Helper::Clear(*panel);
    pass(0.1);
    EXPECT_EQ(panel->childCount(), 0);
}

TEST_F(WidgetsTest, NoButtonStandsOutsideOfItsList) {
    List<Ref<Button>> buttons{child("A")->add<Button>(), child("B")->add<Button>()};
    EXPECT_EQ(TMK_Helper::GetButton(buttons, 1), buttons[1]);
    // An index past the end or below zero gives null, not an exception.
    EXPECT_FALSE(TMK_Helper::GetButton(buttons, 2));
    EXPECT_FALSE(TMK_Helper::GetButton(buttons, -1));
}

TEST_F(WidgetsTest, AnAbilityTellsAboutItselfWhileItIsHeld) {
    auto popup = w.create("popup"), container = w.create("container");
    auto text = w.create("text", popup.get()), title = w.create("Title", text.get());
    text->add<Label>();
    title->add<Label>();
    container->setActive(false);
    auto ability = panel->add<GetMouseDownEvent>();
    ability->SetAbility(popup, "Armour", "Takes $ % less, $ in all", 2.5f, container);
    // This call is refused with a Fault, and the texts checked below show that the values of the
    // first call stay.
    EXPECT_THROW(ability->SetAbility(popup, "Armour", "", 0, container), Fault);
    ability->onPointerPress({});
    // Each $ is replaced by the value, and the title goes to the child named "Title".
    EXPECT_EQ(text->get<Label>()->text(), "Takes 2.5 % less, 2.5 in all");
    EXPECT_EQ(title->get<Label>()->text(), "Armour");
    EXPECT_TRUE(container->isActive());
    ability->onPointerRelease({});
    EXPECT_FALSE(container->isActive());
}

TEST_F(WidgetsTest, TheSideMenuUnfolds) {
    for (auto* name : {"head", "mail", "friends", "gift"}) child(name);
    auto menu = panel->add<D_UI_up_down>();
    menu->parentTransform = panel;
    // The two buttons stand outside the panel, so they do not count among its active children: one
    // while folded, all four once unfolded.
    menu->bt_down = w.create("down");
    menu->bt_up = w.create("up");
    pass(0.1);
    EXPECT_TRUE(log.has("Settup thiếu UI Left Main Menu"));
    EXPECT_EQ(TMK_Helper::ChildCountActive(*panel), 1);
    menu->Down_bt();
    EXPECT_EQ(TMK_Helper::ChildCountActive(*panel), 4);
    EXPECT_FALSE(menu->bt_down->isActive());
}

TEST_F(WidgetsTest, ATextStaysInCapitals) {
    auto caps = panel->add<D_Text_ui>();
    caps->text = panel->add<Label>();
    panel->setActive(false);
    caps->text->setText("đạn");
    // Activation converts at once, without a frame; a text set later is converted by the next
    // frame. Letters beyond ASCII must change too.
    panel->setActive(true);
    EXPECT_EQ(caps->text->text(), "ĐẠN");
    caps->text->setText("súng");
    pass(0.1);
    EXPECT_EQ(caps->text->text(), "SÚNG");
}

TEST(AspectRatioTest, InSmallNumbers) {
    // Both sides are divided by their greatest common divisor: 2960 and 1440 share 80, which gives
    // 37 to 18.
    const std::tuple<int, int, Vec2> cases[] = {{1920, 1080, {16, 9}},
                                                {1280, 720, {16, 9}},
                                                {1440, 720, {2, 1}},
                                                {2960, 1440, {37, 18}},
                                                {2340, 1080, {13, 6}}};
    for (auto& [width, height, shape] : cases) EXPECT_EQ(GetAspectRatio(width, height), shape) << width;
}

TEST_F(WidgetsTest, ObjectsLiveAsLongAsTheyAreTold) {
    auto keeper = w.create("keeper"), fleeting = w.create("fleeting");
    keeper->add<DontDestroy>();
    fleeting->add<AutoDestroy>();
    // AutoDestroy leaves its object alive at 4.9 seconds and has removed it by 5.2. A Ref to a
    // destroyed object reads as false, which is what the checks rely on.
    pass(4.9);
    EXPECT_TRUE(fleeting);
    pass(0.3);
    EXPECT_FALSE(fleeting);
    w.changeScene("next", [] {});
    EXPECT_TRUE(keeper);
    EXPECT_FALSE(panel);
}

TEST_F(WidgetsTest, ATargetFallsAtItsThirdHitAndStandsUpAgain) {
    auto target = panel->add<SimpleTarget>();
    target->animator = panel->add<Animator>();
    // One hit more than it takes to fall: HP stays at 0 instead of going below, and is back at 3
    // after 7.2 seconds.
    for (int i = 0; i < 4; ++i) target->TakeDamage(100);
    EXPECT_EQ(target->HP, 0);
    pass(7.2);
    EXPECT_EQ(target->HP, 3);
}

TEST_F(WidgetsTest, LightsHearOfPlayersOnlyWherePlayersFightEachOther) {
    // The player data is global, so it is swapped for an own record here and put back at the end.
    auto player = std::exchange(Config::PlayerData, make<ExtendedPlayerData>());
    auto triggerIn = [&](ModeType mode) {
        Config::PlayerData->ModeType = mode;
        auto trigger = w.create("house")->add<LightningTrigger>();
        pass(0.1);
        return trigger;
    };
    // In this mode the trigger is gone after its first frame, so the Ref is false.
    EXPECT_FALSE(triggerIn(ModeType::Dunecrest));
    auto trigger = triggerIn(ModeType::Campaign);
    ASSERT_TRUE(trigger);
    int entered = 0;
    trigger->Enteright->AddListener([&] { ++entered; });
    BoxCollider other;
    trigger->onTriggerEntered(other);
    EXPECT_TRUE(trigger->IsTrigger);
    trigger->onTriggerLeft(other);
    EXPECT_FALSE(trigger->IsTrigger);
    // Leaving clears IsTrigger but does not raise Enteright a second time.
    EXPECT_EQ(entered, 1);
    Config::PlayerData = player;
}

TEST_F(WidgetsTest, FindsMissingPartsAndReportsWhatIsNotThere) {
    Ref<Animator> part;
    CheckInput(part, nullptr, "Animator");
    // The panel has no Animator yet, so this logs the second error. The third call finds the part,
    // stores it in `part` and logs nothing, which keeps the count at 2.
    CheckInput(part, panel, "Animator");
    EXPECT_TRUE(log.has("Chưa có Animator"));
    EXPECT_TRUE(log.has("Không tìm thấy"));
    auto animator = panel->add<Animator>();
    CheckInput(part, panel, "Animator");
    EXPECT_EQ(part, animator);
    EXPECT_EQ(log.errors(), 2);
}

TEST(CSVReaderTest, ReadsTypedCellsByColumn) {
    using CSVReader::Cell;
    // The line ends are mixed on purpose. The blank line and the line with an empty first cell
    // give no row, so the rows begin with 1, 7 and 8. A quoted comma does not split a cell.
    auto rows = CSVReader::Read("id,name,score\r\n1,\"Smith, J\",2.5\n\r,x\r\r7,a,b,c\n8");
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(rows[0],
              (CSVReader::Row{{"id", Cell(1)}, {"name", Cell(Text("Smith, J"))}, {"score", Cell(2.5f)}}));
    // The fourth cell has no column in the header and is dropped; a short line gives only the
    // cells it has.
    EXPECT_EQ(rows[1].size(), 3u);
    EXPECT_EQ(rows[2].size(), 1u);
    EXPECT_TRUE(CSVReader::Read("id,name").empty());
}

}
