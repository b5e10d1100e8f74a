// The example of docs/how-to.md: a screen that tells the next mission and counts down to it.
#include "engine/content/TextTemplates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "framework/messaging/Connections.h"
#include "switchboard/Screen.h"
#include "tests/switchboard/MenuTest.h"
#include "text/Phrase.h"
#include "wiring/Messages.h"
#include "wiring/entities/TopBarEntities.h"

namespace game {

namespace carried {

using GetMission = Text();  // name of the next one
using StartMission = void(Text);

}

// All that the screen needs from outside goes through here: one question that someone answers, and
// two events that anyone may hear.
struct SocketO_LBriefing : Holder {
    HOLDER(SocketO_LBriefing);
    QUERIES(GetMission);
    EVENTS(StartMission, ShowPopupOk);
};
HOLDERS(SocketO_LBriefing);

// Shows the mission, counts down and then reports the start. Button and countdown both end in
// OnStart, which closes the countdown first so that the mission starts once.
class C_LBriefing : public TMK_UIComponent {
    COMPONENT(C_LBriefing, TMK_UIComponent);
    OUTPUTS(SocketO_LBriefing);
    // The label is also where the mission's name is kept: OnStart reads it back from here instead
    // of asking again.
    FIELD(missionTxt, Ref<Label>);
    FIELD(startBtn, Ref<Button>);
    FIELD_WITH(seconds, 3, int);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }
    void OnStart();
    void OnWait();

private:
    Routine CountDown();
};

namespace PopupContent {
constexpr Phrase NoMission{"no_mission", Case::Guarded, "All missions are won."};
}

REGISTER_COMPONENT(C_LBriefing, OPERATION(OnStart), OPERATION(OnWait));

void C_LBriefing::OnComponentCreate() {
    missionTxt->setText(SocketO->GetMission->Call());
    startRoutine(CountDown());
}

Routine C_LBriefing::CountDown() {
    // The field is read anew each round, so OnWait can lengthen a countdown that is already
    // running. The namespace is needed because the field has the same name as the function.
    for (; seconds > 0; --seconds) co_await engine::seconds(1);
    OnStart();
}

void C_LBriefing::OnStart() {
    // This may stop the very routine that called it, so CountDown does nothing after that call.
    stopRoutines();
    // A null answer counts as empty too, so a missing mission leads to the popup and StartMission
    // stays silent.
    if (missionTxt->text().isEmpty()) return SocketO->ShowPopupOk->Publish(PopupContent::NoMission());
    SocketO->StartMission->Publish(missionTxt->text());
}

void C_LBriefing::OnWait() { seconds += 10; }

class E_LBriefing : public E_TMK_UI_Layer {
    COMPONENT(E_LBriefing, E_TMK_UI_Layer);
    PART(C_LBriefing);
};
REGISTER_COMPONENT(E_LBriefing);

}

using namespace game;

// Only the popup is connected here. The question and the start are left to whoever uses the
// screen, as BriefingTest does.
static const Screen briefing("E_LBriefing", R"(
    C_LBriefing.SocketO -> UIManager.SocketO: ShowPopupOk
)");

namespace {

class BriefingTest : public engine::UiTest {
protected:
    engine::TextTemplates content{problems};
    // Within this fixture the name hides the Screen above, which the MenuTest case opens.
    Ref<C_LBriefing> briefing;
    std::string started;

    void SetUp() override {
        content.addFolder("content/ui");
        content.addFile("tests/docs/briefing.txt");
        auto made = w.instantiate(content.make("E_LBriefing"), screen.get());
        briefing = made->get<C_LBriefing>();
        // This comes after the screen is made but before its first frame, which is early enough
        // for OnComponentCreate to get the answer.
        briefing->SocketO->GetMission->Register([] { return Text("Harbour"); });
        briefing->SocketO->StartMission->AddListener([this](Text mission) { started = mission.str(); });
    }
};

TEST_F(BriefingTest, TheMissionStartsByItselfWhenTheTimeIsUp) {
    for (int i = 0; i < 100; ++i) frame();  // two seconds
    EXPECT_EQ(briefing->missionTxt->text(), "Harbour");
    EXPECT_EQ(started, "");
    // A frame is 0.02 seconds, so 160 of them make 3.2 seconds, just past the countdown of 3.
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_EQ(started, "Harbour");
}

TEST_F(MenuTest, TheSwitchboardOpensAndConnectsTheBriefing) {
    enterMainMenu();
    engine::TextTemplates content{problems};
    content.addFolder("content/ui");
    content.addFile("tests/docs/briefing.txt");
    layers->Remember("E_LBriefing", content.make("E_LBriefing"));
    auto layer = menus->open(briefing);
    ASSERT_TRUE(layer);
    // Published by hand, so that the popup can only appear if the connection in the Screen was
    // made.
    outputs<SocketO_LBriefing>(*layer)->ShowPopupOk->Publish("Good luck");
    EXPECT_EQ(open(), "MainMenu Briefing PopupOk");
    auto title = menus->E_Topbar()->object()->findAnywhereBelow("LayerNameTxt");
    EXPECT_EQ(title->get<Label>()->text(), "NEXT MISSION");
    // Back closes the topmost layer first, so it takes one press for the popup and another for the
    // briefing.
    pressBack();
    EXPECT_EQ(open(), "MainMenu Briefing");
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(BriefingTest, ThePlayerNeedNotWait) {
    // One frame lets the component fill its label; without it the click would find no mission.
    frame();
    click(Ref(briefing->startBtn->object()));
    EXPECT_EQ(started, "Harbour");
}

TEST_F(BriefingTest, ThePlayerMayTakeMoreTime) {
    frame();
    click(briefing->object()->find("waitBtn"));
    // The countdown is now 3 + 10 = 13 seconds. About 6 have passed after this loop and 14 after
    // the next.
    for (int i = 0; i < 300; ++i) frame();  // six seconds
    EXPECT_EQ(started, "");
    for (int i = 0; i < 400; ++i) frame();
    EXPECT_EQ(started, "Harbour");
}

TEST_F(BriefingTest, WithoutAMissionThePlayerIsTold) {
    Text told;
    briefing->SocketO->ShowPopupOk->AddListener([&](Text text) { told = text; });
    // Takes the place of the answer that SetUp registered, before anyone has asked.
    briefing->SocketO->GetMission->Register([] { return Text(); });
    frame();
    // Called directly, so the test need not sit through the countdown.
    briefing->OnStart();
    EXPECT_EQ(told, "All missions are won.");
    EXPECT_EQ(started, "");
}

}
