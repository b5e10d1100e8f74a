/*
 * Opens the backpack page on a made-up account and checks which requests and popups come from
 * equipping tickets, pressing a free slot and turning pages. The handlers set up in show() add
 * what they are asked to the string happened, and after() returns the part that one action caused.
 * The tests share the account and ticket records with the page, so they can change them before
 * show() or while the page is open.
 */
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Supplies.h"
#include "screens/loadout/C_LBackpack.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/server/TestServer.h"
#include "tests/switchboard/MenuTest.h"
#include "text/PopupTexts.h"

using namespace game;

namespace {

// A player of level 1 with one of each of the twelve tickets of the defence mode.
class BackpackTest : public MenuTest {
protected:
    ShippedConfiguration shipped;
    Ref<GetAccountResponseData> account = make<GetAccountResponseData>();
    Ref<GetTicketResponseData> tickets = make<GetTicketResponseData>();
    Ref<C_LBackpack> pack;
    ReturnCode code = ReturnCode::OK;
    std::string happened;

    void SetUp() override {
        // The configuration and the player have to be in place before show() enters the menu.
        ConfigDataHelper::data = testConfig();
        Config::PlayerData = make<ExtendedPlayerData>();
        (account->AccountInfo = make<AccountInfo>())->Level = Config::PlayerData->AccountLevel = 1;
        tickets->TicketInfos = List<Ref<TicketInfo>>::empty();
        for (int id = 1; id <= 12; ++id) {
            auto ticket = make<TicketInfo>();
            ticket->Id = id;
            ticket->Amount = 1;
            ticket->State = TicketState::None;
            tickets->TicketInfos.add(ticket);
        }
    }
    void show() {
        enterMainMenu();
        settle();
        if (!AssetsManager::Instance()) w.create("assets")->add<AssetsManager>();
        menus->ShowBackpack();
        pack = w.find<C_LBackpack>();
        // The fakes are hooked in before settle() lets frames run, so that requests made in those
        // frames reach them.
        pack->SocketI->GetAccount->Register([this] { return answer(account); });
        pack->SocketI->GetTicket->Register([this] { return answer(tickets); });
        pack->SocketI->EquipTicket->Register([this](Ref<EquipTicketRequestData> request) {
            happened += "asks for " + std::to_string(request->TicketID);
            // code is read when the request comes, so a test can make later requests fail without
            // opening the page again.
            return answer<EquipTicketResponseData>(code);
        });
        auto& out = *pack->SocketO;
        // The menu's own listeners go first; otherwise a popup or the arsenal would really open
        // over the page.
        out.ShowPopupOk->RemoveAllListener();
        out.ShowArsenalWithTab->RemoveAllListener();
        out.ShowPopupOk->AddListener([this](Text text) { happened += text.str(); });
        out.ShowArsenalWithTab->AddListener([this](int, ArsenalTab) { happened += "arsenal"; });
        out.EquipTicket->AddListener([this] { happened += ", packed"; });
        settle();
        pack->ticketTgl->setOn(true);
        settle();
    }
    std::string after(const std::function<void()>& act) {
        for (int i = 0; i < 30; ++i) frame();  // requests are half a second apart
        // Cleared after the wait, so that late effects of an earlier action are not counted with
        // this one.
        happened.clear();
        act();
        settle();
        return happened;
    }
    std::string equip(int place) {
        return after([&] {
            // Places count from 0 and ticket ids from 1, so place 0 asks for ticket 1. Its second
            // OnEquip must not add another request.
            pack->BackpackItems[place]->myTgl->setOn(true);
            pack->OnEquip();
            if (place == 0) pack->OnEquip();  // a double click
        });
    }
};

TEST_F(BackpackTest, ATicketIsPackedOnceAndOnlyWhereItCanGoAlong) {
    show();
    EXPECT_EQ(equip(0), "asks for 1, packed");
    EXPECT_NE(equip(9).find("level"), std::string::npos) << "it calls a supporter that is still locked";
    // The request still goes out, but a refused one does not report the ticket as packed.
    code = ReturnCode::NotFound;
    EXPECT_EQ(equip(1), "asks for 2");
    // Five equipped tickets fill the bar, so the sixth brings the popup and no request.
    for (int i = 0; i < 5; ++i) tickets->TicketInfos[i]->State = TicketState::Equipped;
    EXPECT_EQ(equip(5), PopupContent::TicketFull().str());
}

TEST_F(BackpackTest, AFreeSlotTakesTheFirstSpareTicketOrLeadsToTheArsenal) {
    tickets->TicketInfos[0]->State = TicketState::Equipped;
    tickets->TicketInfos[1]->Amount = 0;
    show();
    EXPECT_EQ(tickets->TicketInfos.size(), 11) << "what is used up leaves the account's list";
    auto pressFreeSlot = [&] { pack->TicketItems[4]->myTgl->setOn(true); };
    // Ticket 1 is already equipped and ticket 2 used up, so 3 is the first to spare. The loop then
    // leaves ticket 1 alone in the list, and with nothing to spare the slot leads to the arsenal.
    EXPECT_EQ(after(pressFreeSlot), "asks for 3, packed");
    while (tickets->TicketInfos.size() > 1) tickets->TicketInfos.removeAt(1);
    EXPECT_EQ(after(pressFreeSlot), "arsenal");
}

TEST_F(BackpackTest, AFullPageHasAnEmptyOneBehindIt) {
    show();
    // Twelve tickets fill the first page exactly. The first turn reaches the empty page and the
    // second stays there, which is why a single step back shows the twelfth ticket again.
    for (int by : {1, 1}) {
        pack->TurnPage(by);
        EXPECT_EQ(pack->pageTxt->text(), "12/12");
        EXPECT_FALSE(pack->BackpackItems[0]->object()->isActive());
    }
    pack->TurnPage(-1);
    EXPECT_TRUE(pack->BackpackItems[11]->object()->isActive());
}

TEST_F(BackpackTest, TheOtherSetsFillTheBarInTheirOwnOrder) {
    account->BoosterInfos = List<Ref<BoosterInfo>>::empty();
    for (auto type : {BoosterType::HealthKit, BoosterType::HBandage, BoosterType::HFinder}) {
        auto booster = make<BoosterInfo>();
        booster->BoosterType = type;
        booster->Amount = 1;
        booster->BoosterState = BoosterState::Equipped;
        account->BoosterInfos.add(booster);
    }
    show();
    // An empty slot reads as BoosterType{}, which lets it be compared like a filled one.
    auto inSlot = [&](int slot) {
        auto booster = pack->BoosterItems[slot]->boosterInfo;
        return booster ? booster->BoosterType : BoosterType{};
    };
    pack->huntingTgl->setOn(true);
    EXPECT_TRUE(inSlot(3) == BoosterType::HBandage && inSlot(1) == BoosterType::HFinder &&
                inSlot(0) == BoosterType{});
    pack->sniperTgl->setOn(true);
    // The slot follows the type and not the order of the list: HealthKit takes slot 0. Swap
    // appears in slot 3 although the account's list has none.
    EXPECT_TRUE(inSlot(0) == BoosterType::HealthKit && inSlot(3) == BoosterType::Swap);
    settle();
}

}
