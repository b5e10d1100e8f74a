/*
 * Checks how rewards are drawn in their cells: the amount, the slant and size of the picture, and
 * which slots of a chest show. The cells are put together by hand from bare parts, without a
 * template. Several tests give the same cell one reward after another, because what the earlier
 * one has set must not remain.
 */
#include "config/model/GameConfig.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "tests/engine/ui/UiTest.h"
#include "widgets/rewards/RewardPanels.h"

using namespace game;

namespace {

class RewardCellsTest : public UiTest {
protected:
    // Makes an object directly below the screen and gives it a rectangle before the wanted part.
    // The parts of a cell are thus its neighbours, not its children.
    template <class T> Ref<T> child(const char* name) {
        auto object = w.create(name, screen.get());
        object->add<Rectangle>();
        return object->add<T>();
    }
    Ref<C_ItemReward> cell() {
        auto cell = child<C_ItemReward>("cell");
        cell->IconImg = child<Image>("icon");
        cell->SmallIcon = child<Image>("small");
        cell->NameTxt = child<Label>("name");
        cell->QuanlityTxt = child<Label>("quantity");
        // Empty rather than null, so that the cell can go through it.
        cell->IconWeapon = List<Ref<Image>>::empty();
        return cell;
    }
    static Ref<RewardItem> reward(RewardType type, int id, int quantity) {
        // The last number is the upper end of a range, and 0 stands for a fixed amount.
        return make<RewardItem>(type, id, quantity, 0);
    }
    static Ref<QuestPlayer> quest(int progress, bool done, bool claimed) {
        auto quest = make<QuestPlayer>();
        quest->Progress = progress;
        quest->Done = done;
        quest->AlreadyClaimRewards = claimed;
        return quest;
    }
};

TEST_F(RewardCellsTest, AmountsAreWrittenByWhatTheyAre) {
    using R = RewardType;
    // A currency takes the text given in front, experience gets a plus, and a weapon or the
    // removal of ads shows no amount. For a ticket the layout decides: "15" in layout 1, "+15" in
    // layout 3.
    struct {
        R type;
        int id, layout;
        const char* shown;
    } cases[]{{R::Currency, 1, 1, "from 15"}, {R::Currency, 1, 2, "from 15"}, {R::Weapon, 4, 1, ""},
              {R::RemoveAds, 0, 0, ""},       {R::Energy, 0, 0, "15"},        {R::Ticket, 1, 1, "15"},
              {R::Ticket, 1, 3, "+15"},       {R::Exp, 0, 0, "+15"}};
    auto shown = cell();
    for (auto& c : cases) {
        shown->IDLayer = c.layout;
        shown->SetItem(reward(c.type, c.id, 15), "from ", 0);
        EXPECT_EQ(shown->QuanlityTxt->text(), Text(c.shown)) << int(c.type) << " in layout " << c.layout;
    }
}

TEST_F(RewardCellsTest, OnlyLongWeaponsSlantAndTheNextRewardStandsStraight) {
    auto shown = cell();
    shown->IDLayer = C_ItemReward::GiftCalendar;
    // Rounded to whole degrees, as the angle may come back slightly off.
    auto slant = [&] { return std::lround(shown->IconImg->object()->localEulerAngles().z); };
    shown->SetItem(reward(RewardType::Weapon, 40, 1));
    EXPECT_EQ(slant(), 35);
    EXPECT_EQ(shown->IconImg->rectangle().size(), Vec2(400, 300));
    shown->SetItem(reward(RewardType::Weapon, 38, 1));
    EXPECT_EQ(slant(), 0);
    // Slanted and large once more, so that the currency after it has both to undo.
    shown->SetItem(reward(RewardType::Weapon, 40, 1));
    shown->SetItem(reward(RewardType::Currency, 2, 5));
    EXPECT_EQ(slant(), 0);
    EXPECT_EQ(shown->IconImg->rectangle().size(), Vec2(100));
}

TEST_F(RewardCellsTest, NothingHidesTheCellForGood) {
    auto shown = cell();
    // Links the cell to its socket first, so that it hears of the items set below.
    shown->SocketLink();
    shown->SocketO->Item->Set(nullptr);
    EXPECT_FALSE(shown->object()->isSelfActive());
    shown->SocketO->Item->Set(reward(RewardType::Energy, 0, 3));
    // A later reward does not bring the cell back once null has hidden it.
    EXPECT_FALSE(shown->object()->isSelfActive());
}

TEST_F(RewardCellsTest, AChestScrollsWhenItHoldsMoreThanThree) {
    auto chest = child<PopupChestItem>("chest");
    chest->scroll = child<ScrollPanel>("scroll");
    chest->ItemRewards = List<Ref<C_ItemReward>>::empty();
    // More slots than any list below fills, so the spare ones have to be hidden.
    for (int i = 0; i < 5; ++i) chest->ItemRewards.add(cell());
    auto look = [&] {
        std::string slots;
        for (auto& slot : chest->ItemRewards) slots += slot->object()->isSelfActive() ? 'o' : '.';
        return slots + (chest->scroll->isEnabled() ? " scrolls" : "");
    };
    auto rewards = List<Ref<RewardItem>>::empty();
    // Null counts as no rewards and hides all five slots.
    chest->SetUIReawards(nullptr);
    EXPECT_EQ(look(), ".....");
    // Lower and upper end of the amount, written as "10-20" in the cell.
    for (int i = 0; i < 3; ++i) rewards.add(make<RewardItem>(RewardType::Currency, 1, 10, 20));
    chest->SetUIReawards(rewards);
    EXPECT_EQ(look(), "ooo..");
    EXPECT_EQ(chest->ItemRewards[0]->QuanlityTxt->text(), Text("10-20"));
    // The same reward a second time still takes a slot of its own. It is the fourth, and with it
    // the scrolling is switched on.
    rewards.add(rewards[0]);
    chest->SetUIReawards(rewards);
    EXPECT_EQ(look(), "oooo. scrolls");
}

}
