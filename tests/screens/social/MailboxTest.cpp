/*
 * Opens the mailbox on letters of three kinds, news, rewards and purchases, and checks its rows,
 * its marks and what it tells the server. send() puts a letter into a response, and open() shows a
 * tab, registers the answers and settles. The responses live as long as the test and are handed
 * out again at each opening, so a letter that was read stays read. A letter sent while the box is
 * open needs an event before the screen learns of it.
 */
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "engine/device/Phone.h"
#include "screens/social/mail/C_LMailBox.h"
#include "screens/social/mail/MailRow.h"
#include "tests/screens/social/SocialScreenTest.h"
#include "widgets/rewards/C_ItemReward.h"

using namespace game;

namespace {

class MailboxTest : public SocialScreenTest {
protected:
    Response<GetMailNewsResponseData> news = answer<GetMailNewsResponseData>();
    Response<GetMailRewardResponseData> rewards = answer<GetMailRewardResponseData>();
    Response<GetMailPurchaseResponseData> purchases = answer<GetMailPurchaseResponseData>();
    Ref<C_LMailBox> box;
    std::string told;  // to the server

    // The lists start empty and not null, because send() adds to them directly.
    MailboxTest() {
        news->Data->Mails = List<Ref<MailNews>>::empty();
        rewards->Data->Mails = List<Ref<MailReward>>::empty();
        purchases->Data->Mails = List<Ref<MailRewardIAP>>::empty();
    }
    // One word serves as ID, title and message, so the IDs in `told` read like titles. Letters
    // differ in time only by the hour; the same hour means the same moment.
    template <class Mail, class Box>
    Ref<Mail> send(Box& box, const char* title, int hour, bool wasOpened = false) {
        auto mail = make<Mail>();
        mail->MailObjectID = mail->Title = mail->Message = title;
        mail->TimeReceiveUTC = DateTime::of(2026, 5, 4, hour, 0, 0, DateTime::Utc);
        mail->WasOpened = wasOpened;
        box->Data->Mails.add(mail);
        return mail;
    }
    // Tab 1 is the news and tab 3 the purchases.
    void open(int tab) {
        menus->ShowMailBox(tab);
        box = w.find<C_LMailBox>();
        auto& in = *box->SocketI;
        in.GetMailNews->Register([this] { return news; });
        in.GetMailRewards->Register([this] { return rewards; });
        in.GetMailPurchases->Register([this] { return purchases; });
        // The server always fails here, so whatever counts as read afterwards does so by the
        // client's own doing.
        in.ReadMailNews->Register([this](Text id) {
            told += id.str() + " ";
            return answer<Record>(ReturnCode::InternalServerError);
        });
        settle();
    }
    // The rows come in the order of the scene, which is the order on the screen.
    static std::vector<Ref<MailRow>> rowsOf(const Ref<SceneObject>& list) {
        std::vector<Ref<MailRow>> rows;
        for (auto& row : list->children()) rows.push_back(row->get<MailRow>());
        return rows;
    }
    // Presses the button directly, without a pointer, so quick taps are not taken for a double
    // click.
    void tap(const Ref<MailRow>& row) {
        row->ToggleBtn->click();
        settle();
    }
};

TEST_F(MailboxTest, WhatWaitsComesFirstAndThenTheNewest) {
    // Sent in neither order: the read one is newer than "old" and still has to come last.
    send<MailNews>(news, "read", 10, true);
    send<MailNews>(news, "old", 9);
    send<MailNews>(news, "new", 11);
    open(1);
    std::string titles;
    for (auto& row : rowsOf(box->MailNewScrollViewRowParent)) titles += row->TitleTxt->text().str() + " ";
    EXPECT_EQ(titles, "new old read ");
    EXPECT_TRUE(box->MailNewNtfImg->isActive());
    EXPECT_FALSE(box->MailRewardNtfImg->isActive());
}

TEST_F(MailboxTest, LettersOfOneMomentKeepTheirOrderHoweverTheyAreRead) {
    for (auto* title : {"a", "b", "c"}) send<MailNews>(news, title, 9);
    // Returns the titles as they stood before the letter was tapped, so the effect of a tap shows
    // in the next visit.
    auto visit = [&](const char* letter) {
        open(1);
        std::string titles;
        for (auto& row : rowsOf(box->MailNewScrollViewRowParent)) titles += row->TitleTxt->text().str();
        for (auto& row : rowsOf(box->MailNewScrollViewRowParent))
            if (row->TitleTxt->text() == letter) tap(row);
        menus->HideMailBox();
        settle();
        return titles;
    };
    // After "b" is read it goes behind the unread "a" and "c". After "a" is read too, "c" leads
    // and the read ones are back in their first order, "ab". When all are read, it is "abc" again.
    EXPECT_EQ(visit("b"), "abc");
    EXPECT_EQ(visit("a"), "acb");
    EXPECT_EQ(visit("c"), "cab");
    EXPECT_EQ(visit(""), "abc");
}

TEST_F(MailboxTest, AnOpenLetterClosesTheOthersAndIsToldOnce) {
    send<MailNews>(news, "b", 9);
    send<MailNews>(news, "a", 10);
    open(1);
    auto rows = rowsOf(box->MailNewScrollViewRowParent);
    auto height = [](auto& row) { return Rectangle::of(*row->object())->size().y; };
    // The newer "a" is row 0. It opens, closes when "b" opens, opens again and is closed by its
    // own second tap. 132 is the height of a closed row.
    tap(rows[0]);
    EXPECT_GT(height(rows[0]), 132);
    tap(rows[1]);
    EXPECT_EQ(height(rows[0]), 132);
    tap(rows[0]);
    tap(rows[0]);
    EXPECT_EQ(height(rows[0]), 132);
    // "a" was opened twice but told once.
    EXPECT_EQ(told, "a b ") << "although the server refused";
}

TEST_F(MailboxTest, ADoubleClickOpensALetter) {
    send<MailNews>(news, "a", 9);
    open(1);
    auto row = rowsOf(box->MailNewScrollViewRowParent)[0];
    // If each click simply switched the letter, the second would close it again.
    for (int clicks = 0; clicks < 2; ++clicks) click(Ref(row->ToggleBtn->object()));
    EXPECT_TRUE(row->Letter->isActive());
    // After a pause the next click stands alone and closes the letter.
    pause();
    click(Ref(row->ToggleBtn->object()));
    EXPECT_FALSE(row->Letter->isActive());
}

TEST_F(MailboxTest, WordsOfAServerAreNoMarkup) {
    auto mail = send<MailNews>(news, "<size=1></size>", 9);
    // The server writes a line break as a backslash and an n. That becomes a real break, while the
    // icon tag stays as plain characters.
    mail->Message = "one\\ntwo <icon=coin>";
    open(1);
    auto row = rowsOf(box->MailNewScrollViewRowParent)[0];
    // Read as markup, the title would have nothing to show and hardly any width.
    EXPECT_GT(row->TitleTxt->preferredWidth(), 100);
    EXPECT_EQ(row->ContentTxt->text(), "one\ntwo <icon=coin>");
}

TEST_F(MailboxTest, TheLetterAboutANewVersionLeadsToTheStore) {
    send<MailNews>(news, "other", 9);
    // This title is a key: the row shows a sentence with the version in its place and gets the
    // update button, which other letters do not.
    send<MailNews>(news, "mail_notifi_new_version", 10);
    open(1);
    auto rows = rowsOf(box->MailNewScrollViewRowParent);
    // The row's type is open in this lambda, so the language wants `template` before the call.
    auto button = [](auto& row) { return row.template as<C_MailNewScrollViewRow>()->updateBtn; };
    EXPECT_EQ(rows[0]->TitleTxt->text(), "Version " + Config::NextVersion + " is out");
    EXPECT_FALSE(button(rows[1])->object()->isActive());
    button(rows[0])->click();
    EXPECT_EQ(engine::phone().opened, Config::AndroidUrl);
}

TEST_F(MailboxTest, ALetterWhoseAnswerWasLostIsClaimedOnceTheAccountHasCome) {
    auto mail = send<MailReward>(rewards, "gift", 9);
    open(1);
    box->RewardsToggle->setOn(true);
    settle();
    auto row = rowsOf(box->MailRewardScrollViewRowParent)[0].as<C_MailRewardScrollViewRow>();
    ASSERT_TRUE(row->ClaimBtn->object()->isActive());
    // Stands for a claim that the server carried out without the client hearing of it. The renewed
    // account makes the box fetch its letters again.
    mail->WasOpened = true;
    menus->SocketO->OnAccountRenewed->Publish();
    settle();
    // The row was taken before the renewal, so the change has to reach the very row that is on the
    // screen.
    EXPECT_FALSE(row->ClaimBtn->object()->isActive());
    EXPECT_FALSE(box->MailRewardNtfImg->isActive());
}

TEST_F(MailboxTest, ARefusedRewardCanBeClaimedAgain) {
    auto mail = send<MailReward>(rewards, "gift", 9);
    // 5 and 9 differ from the 7 in the answer below, so the popup shows which number was used.
    mail->Reward = {make<RewardItem>(RewardType::Currency, 1, 5, 9)};
    open(1);
    box->RewardsToggle->setOn(true);
    settle();
    auto row = rowsOf(box->MailRewardScrollViewRowParent)[0].as<C_MailRewardScrollViewRow>();
    std::vector<int> shown;
    box->SocketO->ShowPopupReward->RemoveAllListener();
    box->SocketO->ShowPopupReward->AddListener(
        [&](List<Ref<RewardItem>> items) { shown.push_back(items[0]->Quantity); });
    // Each call registers a new answer before it clicks. The code is captured by value because the
    // handler stays registered after this returns.
    auto claim = [&](ReturnCode code) {
        box->SocketI->ClaimMailRewards->Register([code](Text) {
            auto reply = answer<ClaimRewardsResponseData>(code);
            reply->Data->QuantityReward = {7};
            return reply;
        });
        row->ClaimBtn->click();
        settle();
    };
    // A refusal shows no reward and leaves the button for another try.
    claim(ReturnCode::MailRewardWasClaimed);
    EXPECT_TRUE(row->ClaimBtn->object()->isActive());
    EXPECT_TRUE(shown.empty());
    claim(ReturnCode::OK);
    EXPECT_FALSE(row->ClaimBtn->object()->isActive());
    EXPECT_EQ(shown, std::vector{7});
}

TEST_F(MailboxTest, APurchaseShowsOneOfEachKindHoweverOftenItIsOpened) {
    auto mail = send<MailRewardIAP>(purchases, "pack", 9);
    auto money = [](CurrencyId kind, int amount) {
        return make<RewardItem>(RewardType::Currency, int(kind), amount, amount, amount);
    };
    // The two kinds of gold add up to one cell of 5, written "05", and cash of 0 gets no cell.
    mail->Reward = {money(CurrencyId::Gold, 2), money(CurrencyId::Gold, 3), money(CurrencyId::Cash, 0)};
    // The second opening gets the same letter object. If adding up changed the letter itself, the
    // amount would grow.
    for (int time : {1, 2}) {
        open(3);
        ASSERT_TRUE(box->PurchaseToggle->isOn());
        auto row = rowsOf(box->MailPurchaseScrollViewRowParent)[0].as<C_MailPurchaseScrollViewRow>();
        auto cells = row->ItemRewardParent->children();
        ASSERT_EQ(cells.size(), 1) << time;
        EXPECT_EQ(cells[0]->findAnywhereBelow("QuanlityTxt")->get<Label>()->text(), "05") << time;
        menus->HideMailBox();
        settle();
    }
}

// For a second gun of a kind he gets its price. Once it is claimed, the gun may be the one from this letter.
TEST_F(MailboxTest, ALetterPromisesWhatThisPlayerGets) {
    auto gun = make<Weapon>();
    gun->Id = 7;
    gun->Name = "Sunspear";
    gun->GoldPrice = 450;
    ConfigDataHelper::data->Weapons = {gun};
    auto account = make<GetAccountResponseData>();
    account->WeaponInfos = {make<WeaponInfo>()};
    C_DataManager::GetAccountResponseData = answer(account);
    // He owns gun 7 and has not claimed: gold. He owns it and has claimed: the gun. He owns only
    // gun 8: the gun again.
    for (auto [owned, wasClaimed, name] :
         {std::tuple{7, false, "Gold"}, {7, true, "Sunspear"}, {8, false, "Sunspear"}}) {
        // The stored answer holds this same account, so the change reaches the mailbox without a
        // new answer.
        account->WeaponInfos[0]->WeaponID = owned;
        purchases->Data->Mails.clear();
        auto mail = send<MailRewardIAP>(purchases, "pack", 9, wasClaimed);
        mail->Reward = {make<RewardItem>(RewardType::Weapon, 7, 1, 1)};
        open(3);
        auto row = rowsOf(box->MailPurchaseScrollViewRowParent)[0].as<C_MailPurchaseScrollViewRow>();
        auto cell = row->ItemRewardParent->children()[0]->get<C_ItemReward>();
        EXPECT_EQ(cell->NameTxt->text(), name) << owned << " " << wasClaimed;
        menus->HideMailBox();
        settle();
    }
    // This is static and would give the next test an account that it did not ask for.
    C_DataManager::GetAccountResponseData = nullptr;
}

TEST_F(MailboxTest, APurchaseComesIntoAMailboxThatIsOpen) {
    send<MailRewardIAP>(purchases, "first", 9);
    open(3);
    send<MailRewardIAP>(purchases, "second", 10);
    box->SocketO->OnMailPurchasesResponseDataChange->Call(purchases);
    // Leaving the tab and coming back must list each letter once, so there are 2 rows, with the
    // newer one on top.
    box->NewsToggle->setOn(true);
    box->PurchaseToggle->setOn(true);
    settle();
    auto rows = rowsOf(box->MailPurchaseScrollViewRowParent);
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0]->TitleTxt->text(), "second");
}

}
