/*
 * Checks small rules behind the menus, each by itself and without a server: what a name may hold,
 * how an offer is told from others, which page dots show and how a ticket's bonus is written. Most
 * of it is tables of input and expected result, so a new case is one more row.
 */
#include "assets/TicketItem.h"
#include "config/model/Boosters.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "screens/profile/name/NicknameRules.h"
#include "tests/engine/ui/UiTest.h"
#include "widgets/offers/Offers.h"

using namespace game;

TEST(Nickname, KeepsWhatNamesMayHave) {
    // The space, the exclamation mark and the letter outside the Latin alphabet go; digits,
    // underscore, dot and hyphen stay.
    EXPECT_EQ(NicknameRules::Cleaned("Iron Magpie! ё_7.-"), "IronMagpie_7.-");
    // A name needs three characters and may begin with a digit, but not with an underscore or a
    // dot.
    struct {
        const char* name;
        bool isGood;
    } cases[]{{"abc", true}, {"7up", true}, {"ab", false}, {"_ab", false}, {".ab", false}, {"", false}};
    for (auto& c : cases) EXPECT_EQ(NicknameRules::IsGood(c.name), c.isGood) << c.name;
}

TEST(Offer, IsRememberedByWhatItOffers) {
    EventData offer;
    offer.EventType = EventType::ByMoney;
    offer.Id = 12;
    // The number of the type, 1, and then the id, 12.
    EXPECT_EQ(OfferKey(offer), "112");
    offer.Parameters = List<int>{3};
    offer.ItemEffects = List<Ref<RewardItem>>{make<RewardItem>(RewardType(4), 2, 5, 0)};
    // The parameter 3 follows, then type 4, id 2 and quantity 5 of the reward. The order matters,
    // as nothing separates the parts.
    EXPECT_EQ(OfferKey(offer), "1123425");
}

class PageDotsTest : public UiTest {};

TEST_F(PageDotsTest, ThereIsADotForEachPageAndOneIsMarked) {
    auto dot = w.createTemplate("dot");
    dot->add<Image>();
    w.createTemplate("shown", dot.get())->add<Image>();
    auto dots = screen->add<EventPanelNoti>();
    dots->cellItem = dot;
    auto look = [&] {
        std::string shown;
        for (auto& child : screen->children())
            if (child->isActive()) shown += child->find("shown")->get<Image>()->isEnabled() ? 'o' : '.';
        return shown;
    };
    // The index counts from 0, and a single page shows no dot. The counts go up and down on the
    // same object, so dots left from a longer row have to disappear.
    struct {
        int index, count;
        const char* shown;
    } cases[]{{1, 3, ".o."}, {4, 5, "....o"}, {0, 2, "o."}, {0, 1, ""}, {2, 5, "..o.."}};
    for (auto& c : cases) {
        dots->SetEventPanelNoti(c.index, c.count);
        EXPECT_EQ(look(), c.shown);
    }
}

TEST(TicketBonus, IsTheFirstThatTheTicketGives) {
    struct {
        // Names the field to fill by a pointer to member, so that one loop serves them all. Each
        // kind has its own form: 0.3 becomes "30%", 1.5 becomes "x1.5", and a scaled reward shows
        // its seconds.
        std::vector<std::pair<float TicketAttribute::*, float>> bonuses;
        int seconds;
        const char* shown;
    } cases[]{{{{&TicketAttribute::AssassinSpawnRate, 0.3f}}, 0, "30%"},
              {{{&TicketAttribute::SpecialRewardScale, 2}}, 60, "60s"},
              {{{&TicketAttribute::NapalmCall, 1}}, 0, "+1"},
              {{{&TicketAttribute::ScaleAmmoSupportGun, 1.5f}}, 0, "x1.5"},
              {{}, 0, nullptr}};
    for (auto& c : cases) {
        Ticket ticket;
        ticket.TicketAttribute = make<TicketAttribute>();
        for (auto& [member, value] : c.bonuses) (*ticket.TicketAttribute).*member = value;
        ticket.TicketAttribute->Time = c.seconds;
        EXPECT_EQ(TicketItem::BonusOf(ticket), Text(c.shown));
    }
}
