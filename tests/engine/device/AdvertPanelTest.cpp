/*
 * Shows the panel of a rewarded advert in a test screen and plays the user who watches it, closes
 * it or presses Back. The fixture loads the panel from its template and gives it to the advert
 * service; show() then loads and shows an advert whose reports are collected in heard. A button
 * underneath counts the clicks that get through the panel.
 */
#include "engine/device/AdvertPanel.h"
#include "engine/content/TextTemplates.h"
#include "engine/device/StandInAdverts.h"
#include "tests/engine/ui/UiTest.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

class AdvertPanelTest : public UiTest {
protected:
    GameLock::Hold hold;
    StandInAdverts service;
    std::string heard;
    Ref<Button> below = widget<Button>("Buy", {0, 0}, {1900, 1000});
    int bought = 0;

    AdvertPanelTest() {
        loadStyles();
        TextTemplates templates(problems);
        templates.addFile("content/ui/advert.txt");
        service.panel = templates.make("AdvertPanel");
        // A mistake in the panel's text fails the test here, with its line, before anything is
        // clicked.
        for (auto& line : problems.lines()) ADD_FAILURE() << line;
        below->onClick.add(Action<void()>([this] { ++bought; }));
        // No waiting and no second thread, so the single frame() in show() is enough for the load
        // to be answered.
        service.seconds = 0;
        service.onMainThread = true;
    }
    ~AdvertPanelTest() override { w.destroyNow(service.panel); }  // its parts refer to each other
    Ref<Advert> show() {
        auto advert = adverts().create(Advert::Rewarded, "unit");
        advert->earned = [this] { heard += "earned "; };
        advert->closed = [this] { heard += "closed "; };
        advert->load();
        frame();
        advert->show();
        return advert;
    }
};

}

TEST_F(AdvertPanelTest, ThePlayerWatchesOrClosesItAndTouchesNothingBelow) {
    show();
    frame();
    auto panel = w.find<AdvertPanel>();
    ASSERT_TRUE(panel);
    // The countdown still shows 5 here, so closing now is closing early: "closed " comes without
    // "earned ".
    EXPECT_EQ(panel->time->text(), "5");
    click(Ref<SceneObject>(below->object()));
    EXPECT_EQ(bought, 0);
    click(Ref<SceneObject>(panel->closeBtn->object()));
    EXPECT_EQ(std::exchange(heard, ""), "closed ");
    EXPECT_FALSE(w.find<AdvertPanel>());
    frame();
    click(Ref<SceneObject>(below->object()));
    EXPECT_EQ(bought, 1) << "the game goes on";

    show();
    // Back is used twice, before and after the reward, and must do nothing the first time.
    auto escape = [this] {
        Input::get().press(Key::Back);
        frame();
        frame();
    };
    escape();
    EXPECT_EQ(heard, "") << "nobody is to lose the reward by Escape";
    // These frames outlast the countdown. The reward is reported as soon as it is earned, while
    // the panel is still open with a full bar; only then does Back close it.
    for (int i = 0; i < 300; ++i) frame();
    EXPECT_EQ(heard, "earned ");
    EXPECT_EQ(w.find<AdvertPanel>()->bar->fill(), 1);
    escape();
    EXPECT_EQ(heard, "earned closed ");
}
