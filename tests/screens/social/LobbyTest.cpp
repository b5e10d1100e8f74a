/*
 * Shows the lobby inside the real menus, with a hub client whose group the test fills by hand and
 * never connects. enterLobby() prepares configuration, group and account and then opens the
 * screen. Later changes to the group reach the screen when LobbyInfoChange is published, and
 * open() names the menus that are open, from the lowest to the topmost.
 */
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Chat.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "screens/social/lobby/C_LLobby.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"

namespace game {
namespace {

class LobbyTest : public MenuTest {
protected:
    SignalRManager hub;
    Ref<C_LLobby> lobby;

    // The first member is the host. The members are added before the lobby is shown, so it opens
    // with the full group.
    void enterLobby(const List<Text>& members) {
        Config::PlayerData->AccountID = "me";
        auto& config = *(ConfigDataHelper::data = make<GameConfig>());
        (config.FeatureConfig = make<FeatureConfig>())->MessageLimit = 3;
        ((config.BattleConfig = make<BattleConfig>())->SoloConfig = make<SoloConfig>())->BetRange = {"0",
                                                                                                     "500"};
        (config.BattleConfig->PVPConfig = make<PVPConfig>())->ModeConfigs = List<Ref<ModeConfig>>::empty();
        enterMainMenu();
        for (auto& member : members) hub.AddPlayer(member);
        // 400 is less than the bet of 500 and enough for the bet of 0.
        auto account = make<GetAccountResponseData>();
        (account->AccountInfo = make<AccountInfo>())->Cash = 400;
        // Takes the type that the field points to from the field itself.
        account->AccountInfo->Rank = make<decltype(account->AccountInfo->Rank)::Target>();
        menus->ShowLobby();
        lobby = w.find<C_LLobby>();
        lobby->SocketI->GetAccount->Register([=] { return answer(account); });
        settle();
    }
};

TEST_F(LobbyTest, OnlyTheHostChoosesAndHeWaitsForHisGuest) {
    enterLobby({"me", "guest"});
    EXPECT_EQ(lobby->startText->text(), "START");
    // The guest has not said that he is ready, so the host gets a message and no match.
    lobby->startButton->click();
    EXPECT_EQ(open(), "MainMenu Lobby PopupOk");
    menus->HidePopupOk();
    // Choosing 500 with 400 in cash opens a question, and the dropdown falls back to the bet of 0.
    lobby->BetDropdown->setValue(1);
    EXPECT_EQ(open(), "MainMenu Lobby PopupConfirm") << "he has too little cash";
    EXPECT_EQ(lobby->BetDropdown->value(), 0);

    // The same two roles the other way round: "me" comes second and is now the guest, who can only
    // get ready and cannot touch the bet.
    hub.ClearGroup();
    for (auto* member : {"other", "me"}) hub.AddPlayer(member);
    hub.LobbyInfoChange->Publish();
    EXPECT_EQ(lobby->startText->text(), "READY");
    EXPECT_FALSE(lobby->BetDropdown->isInteractable());

    menus->HidePopupConfirm();
    // A group without the player means that he is out, so the lobby closes itself.
    hub.ClearGroup();
    hub.LobbyInfoChange->Publish();
    EXPECT_EQ(open(), "MainMenu") << "he was thrown out";
}

TEST_F(LobbyTest, WhoWasInvitedHasAWhileToAnswer) {
    enterLobby({"me"});
    (ConfigDataHelper::data->BattleConfig->SoloConfig->ModeConfig = make<ModeConfig>())->Enable = true;
    hub.modeType = ModeType::SoloWithFriend;
    // Only a friend who has accepted and is online is set up here. His account ID has to equal the
    // name that joins the group below.
    auto quill = make<PlayerInfoLeaderboard>();
    quill->DisplayName = quill->AccountId = "Quill";
    quill->State = FriendType::Acept;
    quill->Online = true;
    lobby->SocketO->OnFriendChange->Call({quill}, nullptr, false);
    settle();
    lobby->openButton->click();
    settle();
    auto invite = lobby->scrollView->object()->getBelow<ChatPartnerCell>()->InviteButton;
    auto canInvite = [&] { return invite->object()->isActive(); };
    ASSERT_TRUE(canInvite());
    click(Ref(invite->object()));
    EXPECT_FALSE(canInvite());
    // No answer comes in these 800 frames, so he can be invited again.
    for (int i = 0; i < 16 * 50; ++i) frame();
    EXPECT_TRUE(canInvite());
    // This time the button goes because he is a member, and no longer because an invitation is
    // under way.
    hub.AddPlayer("Quill");
    hub.LobbyInfoChange->Publish();
    EXPECT_FALSE(canInvite()) << "he is here";
}

TEST_F(LobbyTest, ItsChatShowsWhatCameBeforeAndSlowsDownWhoWritesTooMuch) {
    ChatData earlier;
    earlier.Message = "anybody?";
    // Added before the lobby exists, so the screen has to fetch it from the hub when it opens.
    hub.AddChatLobby(earlier, false);
    enterLobby({"me"});
    // With a limit of 3 the fourth message is held back: it adds no entry and opens a popup
    // instead.
    for (int i = 0; i < 4; ++i) {
        lobby->chatInput->setText("here");
        lobby->sendButton->click();
    }
    EXPECT_EQ(lobby->messages->entries().size(), 1 + 3);
    EXPECT_EQ(open(), "MainMenu Lobby PopupOk");
}

}
}
