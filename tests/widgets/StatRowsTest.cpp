/*
 * Checks how a stat row and a line of level pips present the numbers given to them. The widgets
 * are put together from bare boxes, set through their own methods, and read back as text, fill and
 * active state.
 */
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "tests/engine/ui/UiTest.h"
#include "widgets/AccessoryLevel.h"
#include "widgets/WeaponAbility.h"

using namespace game;

namespace {

class StatRowTest : public UiTest {
protected:
    Ref<WeaponAbility> row = box("row", {}, {100, 40})->add<WeaponAbility>();

    StatRowTest() {
        row->currentValue = box("value", {}, {100, 40})->add<Label>();
        row->progressBar = box("bar", {}, {100, 10})->add<Image>();
        row->progressBarUpgrade = box("gain", {}, {100, 10})->add<Image>();
        row->borderObj = box("border", {}, {100, 40});
    }
    // Counts game time in whole frames and may overshoot by part of one, hence the tolerance where
    // a fill is read in mid-growth.
    void wait(float seconds) {
        for (float end = w.time() + seconds; w.time() < end;) frame();
    }
};

TEST_F(StatRowTest, ItShowsTheValueAgainstTheBestOfItsClass) {
    struct Case {
        float value, most, scale;
        bool lessIsBetter;
        const char* text;
        float fill;
    };
    // The text shows most, while the bar is measured by scale: 0.125 / 5 = 0.025 or, when less is
    // better, 10 / 40 = 0.25. A value of 0 where less is better leaves the bar empty, and a scale
    // of 0 fills it.
    for (Case c : {Case{0.125f, 3, 5, false, "0.12/3", 0.025f},
                   {40, 30, 10, true, "40/30", 0.25f},
                   {0, 10, 100, true, "0/10", 0},
                   {40, 60, 0, false, "40/60", 1}}) {
        row->SetInfo(c.value, c.most, c.scale, false, c.lessIsBetter);
        EXPECT_EQ(row->currentValue->text(), c.text);
        EXPECT_FLOAT_EQ(row->progressBar->fill(), c.fill) << c.text;
    }
}

TEST_F(StatRowTest, APreviewGrowsAndCanBeTakenAwayWhileItDoes) {
    row->SetInfo(20, 60, 100, false, false);
    row->SetInfoUpgrade(0, false);
    row->SetInfoUpgrade(30, false);
    EXPECT_EQ(row->currentValue->text(), "20 <color=#1EFF00FF>+30</color>/60");
    EXPECT_TRUE(row->borderObj->isActive());
    wait(0.5f);
    EXPECT_NEAR(row->progressBarUpgrade->fill(), 0.125f, 0.02f);

    row->SetInfoUpgrade(0, false);
    // A growth that still went on would show as a fill above 0 after this second.
    wait(1);
    EXPECT_EQ(row->currentValue->text(), "20/60");
    EXPECT_FALSE(row->borderObj->isActive());
    EXPECT_EQ(row->progressBarUpgrade->fill(), 0);
}

TEST_F(StatRowTest, TheNextLevelBlinksOnlyWhileItIsChosenAndOpen) {
    auto level = box("level", {}, {100, 20})->add<AccessoryLevel>();
    level->Checkmark = box("chosen", {}, {10, 10});
    level->levels = List<Ref<Image>>::empty();
    for (int i = 0; i < 4; ++i) {
        auto pip = box("pip", {}, {10, 10}, box("holder", {}, {10, 10}));
        pip->add<Animator>()->setEnabled(false);
        level->levels.add(pip->add<Image>());
    }
    auto pips = [&] {
        std::string shown;
        // A blank is a hidden pip, * a blinking one, O a lit one and . a dark one. The animator is
        // asked before the image, so a blinking pip reads * whatever its image does at that
        // moment.
        for (auto& pip : level->levels)
            shown += !pip->object()->isActive()                    ? ' '
                     : pip->object()->get<Animator>()->isEnabled() ? '*'
                     : pip->isEnabled()                            ? 'O'
                                                                   : '.';
        return shown;
    };
    // There are four pips and a maximum of 3, so the last one is hidden and the expected strings
    // end in a blank.
    level->SetMaxLevel(3);
    level->EnableLevel(1, false, false);
    EXPECT_EQ(pips(), "O*. ");
    level->EnableEffect(false);
    EXPECT_EQ(pips(), "O.. ");
    level->EnableLevel(2, true, true);
    EXPECT_EQ(pips(), "OO. ");
}

}
