/*
 * Opens the way into a battle and checks which of the player's tickets its screen shows. `own`
 * puts each ticket in two global lists, the configuration with its effect and the account's answer
 * with its amount and state, and the two are joined by `Id`. Tickets must be added before
 * `shownFor`, which opens the screen and collects the texts.
 */
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "assets/TicketItem.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "engine/ui/Label.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

class LoadingTicketsTest : public MenuTest {
protected:
    LoadingTicketsTest() {
        Config::IsPlayed = true;
        auto data = ConfigDataHelper::data = make<GameConfig>();
        data->Tickets = List<Ref<Ticket>>::empty();
        data->TicketTypeConfig = make<TicketTypeConfig>();
        // The tickets that count in this kind of battle; 9 is left out on purpose.
        data->TicketTypeConfig->Dunecrest = {1, 2, 3, 4, 5, 6, 7};
        C_DataManager::GetTicketResponseData = make<HttpResponse<GetTicketResponseData>>();
        C_DataManager::GetTicketResponseData->Data = make<GetTicketResponseData>();
        C_DataManager::GetTicketResponseData->Data->TicketInfos = List<Ref<TicketInfo>>::empty();
        // Puts the map's package among the player's files. The source must exist, as the result of
        // `readFile` is used unchecked.
        writeFile(folder() / "player/scene_dunecrest1", *readFile(folder() / "downloads/scene_dunecrest1"));
    }
    // Both are global and would otherwise reach the next test.
    ~LoadingTicketsTest() override {
        ConfigDataHelper::data = nullptr;
        C_DataManager::GetTicketResponseData = nullptr;
    }

    // A ticket that saves so many percent of the armour.
    void own(int id, int amount, int percent, TicketState state = TicketState::Equipped) {
        auto ticket = make<Ticket>();
        ticket->Id = id;
        ticket->Model = "Ticket_Armour";
        ticket->TicketAttribute = make<TicketAttribute>();
        // The cast comes before the division: 10 becomes 0.1, where whole numbers would give 0.
        ticket->TicketAttribute->ArmorBonus = float(percent) / 100;
        ConfigDataHelper::data->Tickets.add(ticket);
        auto info = make<TicketInfo>();
        info->Id = id;
        info->Amount = amount;
        info->State = state;
        C_DataManager::GetTicketResponseData->Data->TicketInfos.add(info);
    }
    // The way into a battle, and what its screen says of tickets.
    std::string shownFor(ModeType mode) {
        enter();
        w.create("Packages")->add<TMK_AssetBundleManager>();
        w.create("Assets")->add<AssetsManager>();
        Config::PlayerData->ModeType = mode;
        menus->ShowMatchMaking();
        frame();
        std::string shown;
        for (auto& ticket : layers->GetCurrentLayer()->object()->getAllBelow<TicketItem>())
            shown += ticket->myText->text().str() + " ";
        return shown;
    }
};

}

// Ticket 2 has none left, 3 is not equipped and 9 is not in the list for this mode. That leaves 1,
// 4, 5, 6 and 7, in the order they were added.
TEST_F(LoadingTicketsTest, ADefenceBattleShowsTheFirstFiveThatHelp) {
    own(1, 1, 10);
    own(2, 0, 20);  // used up
    own(3, 1, 30, TicketState::None);
    own(9, 1, 90);  // for another kind of battle
    for (int id : {4, 5, 6, 7}) own(id, 2, id * 10);
    EXPECT_EQ(shownFor(ModeType::Dunecrest), "10% 40% 50% 60% 70% ");
}

TEST_F(LoadingTicketsTest, OtherBattlesShowTips) {
    // Would be shown in the other mode, so an empty result here is due to the mode.
    own(1, 1, 10);
    EXPECT_EQ(shownFor(ModeType::Campaign), "");
    EXPECT_TRUE(layers->GetCurrentLayer()->object()->findAnywhereBelow("tipObj")->isActive());
}
