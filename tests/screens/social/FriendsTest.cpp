/*
 * Opens the friends screen and the popup of actions for one player, with handlers that answer as
 * the server would. The answers in friends and found are set before a request is made; the tests
 * then read the rows, the visible buttons and the marks on the tabs. What other players are told
 * goes through the hub, which writes it down in sent. PlayerActionsTest builds on the same fixture
 * for the popup, and a last test covers how names are made fit for a text.
 */
#include "config/model/api/Friends.h"
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "engine/device/Phone.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/friends/C_LFriend.h"
#include "screens/social/friends/C_LPopupListButton.h"
#include "state/ExtendedPlayerData.h"
#include "tests/screens/social/SocialScreenTest.h"

using namespace game;

namespace {

struct Hub : SignalRManager {
    std::string sent;
    void Connect() override {}
    List<Text> GetUserInLobby() override { return nullptr; }
    void LeaveLobby() override {}
    void UpdateRegion() override {}
    // Notes receiver and type, as in "a:0 ", and leaves out the text.
    void SendPrivateMessage(Text receiver, MessageType type, Text) override {
        sent += receiver.str() + ":" + std::to_string(int(type)) + " ";
    }
};

// The name is also the account id, so rows, requests and messages can be checked by the same word.
Ref<PlayerInfoLeaderboard> player(const char* name, FriendType state, bool online = false) {
    auto info = make<PlayerInfoLeaderboard>();
    info->DisplayName = info->AccountId = name;
    info->State = state;
    info->Online = online;
    return info;
}

class FriendsTest : public SocialScreenTest {
protected:
    Hub hub;
    // Shared with the handlers, which return these very objects; a change is seen by the next
    // request.
    Response<GetFriendResponseData> friends = answer<GetFriendResponseData>();
    Response<SearchFriendResponseData> found = answer<SearchFriendResponseData>();
    Ref<C_LFriend> screen;
    std::string asked;

    FriendsTest() {
        // Empty lists, not null, so that a test can add to them at once.
        friends->Data->Friends = List<Ref<PlayerInfoLeaderboard>>::empty();
        found->Data->Friends = List<Ref<PlayerInfoLeaderboard>>::empty();
    }
    // The screen's socket is there only after ShowFriend, so the handlers come next and settle()
    // last. A list meant for the first view must be in friends before this call.
    void open() {
        menus->ShowFriend();
        screen = w.find<C_LFriend>();
        auto& in = *screen->SocketI;
        in.GetFriend->Register([this](auto) { return friends; });
        in.SearchFriend->Register([this](Ref<SearchFriendRequestData> request, int tab) {
            // Name and number of the tab run together: "Some1 " is a search for "Some" in tab 1.
            asked += request->FriendName.str() + std::to_string(tab) + " ";
            return found;
        });
        settle();
    }
    void choose(const Ref<Toggle>& tab) {
        tab->setOn(true);
        settle();
    }
    // Reads the records behind the list, not its cells, so rows outside the view count too.
    std::string rows() {
        std::string names;
        for (auto& row : screen->scrollView->records())
            names += row.as<LeaderBoardCellDto>()->Name.str() + " ";
        return names;
    }
    Ref<FriendScrollViewCell> firstRow() {
        return Ref<CarouselCell>(screen->scrollView->cells().at(0)).as<FriendScrollViewCell>();
    }
    // What of a row or popup can be pressed.
    static std::string shown(std::initializer_list<std::pair<const char*, Ref<SceneObject>>> things) {
        std::string names;
        for (auto& [name, thing] : things)
            if (thing->isActive()) names += std::string(names.empty() ? "" : " ") + name;
        return names;
    }
};

TEST_F(FriendsTest, ThoseWhoAreThereStandFirstAndAreCounted) {
    for (auto* name : {"dan", "Abe", "cleo"}) friends->Data->Friends.add(player(name, FriendType::Acept));
    friends->Data->Friends.add(player("zoe", FriendType::Acept, true));
    friends->Data->Friends.add(player("stranger", FriendType::Request));
    open();
    // The one online comes first although her name is last, then the others by name. The stranger
    // has only asked, so he is missing here and in 1/4, and is counted as the one request.
    EXPECT_EQ(rows(), "zoe Abe cleo dan ");
    EXPECT_EQ(screen->friendOnlineTxt->text(), "1/4");
    EXPECT_EQ(screen->totalRequestTxt->text(), "1");
    EXPECT_TRUE(screen->FriendRequestNtfImg->isActive());

    choose(screen->FriendRequestBtn);
    EXPECT_EQ(rows(), "stranger ");
    EXPECT_FALSE(screen->declineAllBtn->object()->isActive()) << "one is answered in its row";
}

TEST_F(FriendsTest, ARowOffersWhatSuitsItsPlayerAndTab) {
    using enum FriendType;
    open();
    struct {
        Ref<Toggle> tab;
        FriendType state;
        bool online;
        const char* offers;
    } cases[]{{screen->AllBtn, Acept, true, "chat"},
              {screen->AllBtn, Acept, false, ""},
              {screen->InGameBtn, Acept, true, ""},
              {screen->FriendRequestBtn, Request, true, "answers"},
              {screen->AddFriendBtn, None, true, "add"},
              {screen->AddFriendBtn, Request, false, "add"},
              {screen->AddFriendBtn, Pending, false, "asked"},
              {screen->AddFriendBtn, Acept, true, ""}};
    // One player at a time, in each state that matters to the tab. The tab is chosen first, as
    // changing it could replace the list.
    for (auto& c : cases) {
        List<Ref<PlayerInfoLeaderboard>> list = {player("p", c.state, c.online)};
        choose(c.tab);
        // The tabs don't all draw from the same event: the friends come with one and the players
        // found with the other. Sending the list to both serves every case.
        screen->SocketO->OnFriendChange->Call(list, nullptr, false);
        screen->SocketO->OnSearchFriendChange->Call(list, nullptr);
        settle();
        auto row = firstRow();
        EXPECT_EQ(shown({{"chat", Ref(row->ChatButton->object())},
                         {"answers", row->RightButton},
                         {"add", Ref(row->AddFriendButton->object())},
                         {"asked", row->WaittingButton}}),
                  c.offers)
            << int(c.state) << c.online;
    }
}

TEST_F(FriendsTest, AcceptingAllTellsEachOfThem) {
    friends->Data->Friends = {player("a", FriendType::Request), player("b", FriendType::Request)};
    open();
    screen->SocketI->AddFriend->Register([this](Ref<AddFriendRequestData> request) {
        auto reply = answer<AddFriendResponseData>();
        // The server names those it has accepted, and each of them gets a message of type 0.
        if (request->FriendID == "AcceptAll") reply->Data->Friends = friends->Data->Friends;
        return reply;
    });
    choose(screen->FriendRequestBtn);
    click(Ref(screen->acceptAllBtn->object()));
    settle();
    EXPECT_EQ(hub.sent, "a:0 b:0 ");

    hub.sent.clear();
    // Now the answer names nobody, although the screen may still list both. Messages must follow
    // the answer, not the rows.
    screen->SocketI->AddFriend->Register([](auto) { return answer<AddFriendResponseData>(); });
    screen->SocketI->UnFriend->Register([](auto) { return answer<UnFriendResponseData>(); });
    for (auto& all : {screen->acceptAllBtn, screen->declineAllBtn}) {
        all->click();
        settle();
    }
    EXPECT_EQ(hub.sent, "") << "nobody was waiting any more";
}

TEST_F(FriendsTest, ThePlayersOwnRowOpensNothing) {
    friends->Data->Friends = {player("me", FriendType::Acept)};
    open();
    // The player's own row comes first, because the popup opened by the other would still be found
    // afterwards.
    for (auto [own, opens] : {std::pair{"me", false}, {"another", true}}) {
        // The row stays that of "me"; what changes is who is playing. The account id is shared by
        // all screens, so it is put back below.
        Text before = std::exchange(Config::PlayerData->AccountID, own);
        click(Ref(firstRow()->NameTxt->object()));
        settle();
        EXPECT_EQ(bool(w.find<C_LPopupListButton>()), opens);
        Config::PlayerData->AccountID = before;
    }
}

TEST_F(FriendsTest, ASearchLooksWhereThePlayerIs) {
    open();
    found->Data->Friends = {player("somebody", FriendType::None)};
    // The search goes to the tab that is open, and the request carries its number: 1, 2 and 0 in
    // this order. In each, the result replaces the rows.
    for (auto& tab : {screen->AllBtn, screen->FriendRequestBtn, screen->AddFriendBtn}) {
        choose(tab);
        screen->SearchInput->setText("Some");
        screen->SearchBtn->click();
        settle();
        EXPECT_EQ(rows(), "somebody ");
    }
    EXPECT_EQ(asked, "Some1 Some2 Some0 ");
    EXPECT_EQ(screen->totalRequestTxt->text(), "0") << "what was found is no request";

    screen->SearchBtn->click();
    // The answer belongs to the tab just left. It must not fill the list of friends, which is
    // empty here.
    screen->AllBtn->setOn(true);  // before the answer
    settle();
    EXPECT_EQ(rows(), "");
}

TEST_F(FriendsTest, NewsOfFriendsMarkTheListWhileItIsNotOpen) {
    open();
    // Tells the screen of a new friend and returns whether the tab of friends is marked. With that
    // tab open the row itself is the news; in another tab the mark has to stay until the player
    // goes back.
    auto news = [&] {
        screen->SocketO->OnFriendChange->Call({player("new", FriendType::Acept)}, nullptr, true);
        settle();
        return screen->FriendAllNtfImg->isActive();
    };
    EXPECT_FALSE(news());
    EXPECT_EQ(rows(), "new ");
    choose(screen->AddFriendBtn);
    EXPECT_TRUE(news());
    choose(screen->AllBtn);
    EXPECT_FALSE(screen->FriendAllNtfImg->isActive());
}

class PlayerActionsTest : public FriendsTest {
protected:
    Ref<C_LPopupListButton> popup;

    void SetUp() override {
        FriendsTest::SetUp();
        // The base class goes first, as the features are put into the config that exists after it.
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        ConfigDataHelper::data->FeatureConfig->E_LFriend = true;
    }
    // The place is a share of the screen, {0, 0} being the lower left corner and the default its
    // middle.
    void show(Ref<PlayerInfoLeaderboard> player, Vec3 place = {.5f, .5f, 0}) {
        menus->ShowPopupListButton(player, place);
        popup = w.find<C_LPopupListButton>();
        settle();
    }
};

TEST_F(PlayerActionsTest, DependOnWhoItIs) {
    using enum FriendType;
    struct {
        FriendType state;
        bool online;
        const char* offers;
    } cases[]{{None, false, "profile chat add"},       {Pending, false, "profile chat"},
              {Request, false, "profile chat answer"}, {Acept, true, "profile chat remove"},
              {Acept, false, "profile remove"},        {Facebook, true, "profile remove"}};
    // Friends can be written to only while online, whereas the other players can be at any time.
    // "accept" is in no case: it appears after a press on "answer".
    for (auto& c : cases) {
        show(player("p", c.state, c.online));
        EXPECT_EQ(shown({{"profile", Ref(popup->ProfileButton->object())},
                         {"chat", Ref(popup->ChatButton->object())},
                         {"add", Ref(popup->AddFriendButton->object())},
                         {"answer", Ref(popup->WaitingFriendConfirm->object())},
                         {"accept", Ref(popup->AceptButton->object())},
                         {"remove", Ref(popup->UnFriendButton->object())}}),
                  c.offers)
            << int(c.state) << c.online;
    }
}

TEST_F(PlayerActionsTest, StayOnTheScreenAndWithTheirPlayer) {
    // At the very corner the panel would reach out of the screen. It has to be moved until its own
    // lower left corner lies at (-960, -540), half of 1920 by 1080 from the centre.
    show(player("Quill", FriendType::Request), {0, 0, 0});
    click(Ref(popup->WaitingFriendConfirm->object()));
    auto panel = popup->ContentHolder->areaIn(*popup->object());
    EXPECT_NEAR(panel.x, -960, 1);
    EXPECT_NEAR(panel.y, -540, 1);

    Text removed;
    popup->SocketI->UnFriend->Register([&](Ref<UnFriendRequestData> request) {
        removed = request->FriendID;
        return answer<UnFriendResponseData>();
    });
    // News of another player while the popup is open. The press on cancel must still concern
    // Quill, in the request as well as in the message of type 1.
    popup->SocketO->OnFriendChange->Call(nullptr, player("Sorrel", FriendType::Acept), false);
    pause();
    click(Ref(popup->CancelButton->object()));
    settle();
    EXPECT_EQ(removed, "Quill");
    EXPECT_EQ(hub.sent, "Quill:1 ");
    EXPECT_FALSE(w.find<C_LPopupListButton>());
}

// As when he has accepted, or is gone, since the list was fetched.
TEST_F(PlayerActionsTest, ARefusedRequestSaysSo) {
    // Takes any request, so the popup and the row of the list can share it; both ways have to end
    // in the same message.
    auto refuse = [](auto) { return answer<AddFriendResponseData>(ReturnCode::AlreadyAddFriend); };
    show(player("Quill", FriendType::None));
    popup->SocketI->AddFriend->Register(refuse);
    click(Ref(popup->AddFriendButton->object()));
    settle();
    EXPECT_EQ(MenuTest::open(), "MainMenu PopupOk");
    // Would otherwise lie above the list that is opened next.
    menus->HidePopupOk();

    friends->Data->Friends = {player("Sorrel", FriendType::Request)};
    open();
    screen->SocketI->AddFriend->Register(refuse);
    choose(screen->FriendRequestBtn);
    click(Ref(firstRow()->AceptButton->object()));
    settle();
    EXPECT_EQ(MenuTest::open(), "MainMenu Friend PopupOk");
}

// Both players need level 5, and their rank points may differ by the range at most: 100 of 100 is
// near enough, 101 is not. A range of 0 sets no limit, so even 900 passes. With duo switched off
// nobody is invited.
TEST_F(PlayerActionsTest, InviteToALobbyWhoIsNearEnoughInLevelAndRank) {
    auto battle = ConfigDataHelper::data->BattleConfig = make<BattleConfig>();
    auto duo = battle->DuoConfig = make<DuoConfig>();
    duo->LevelRequire = 5;
    auto me = answer<GetAccountResponseData>();
    auto host = me->Data->AccountInfo = make<AccountInfo>();
    host->Rank = make<Rank>();
    struct {
        bool isOpen;
        int myLevel, level, apart, range;
        bool isSent;
    } cases[]{{true, 5, 5, 100, 100, true}, {true, 5, 5, 101, 100, false}, {true, 5, 5, 900, 0, true},
              {true, 4, 5, 0, 100, false},  {true, 5, 4, 0, 100, false},   {false, 5, 5, 0, 100, false}};
    for (auto& c : cases) {
        duo->Enable = c.isOpen;
        duo->RankpointRange = c.range;
        host->Level = c.myLevel;
        auto guest = player("p", FriendType::Acept, true);
        guest->Level = c.level;
        // The host has a new Rank without points set, so the guest's points are the distance
        // between them.
        guest->RankPoint = c.apart;
        show(guest);
        popup->SocketI->GetAccount->Register([me] { return me; });
        // Init comes again after the handler is registered, so that the popup takes the host's
        // level and rank from this case.
        popup->SocketO->Init->Call(guest, Vec3(0));
        hub.sent.clear();
        popup->InviteToLobby();
        settle();
        EXPECT_EQ(hub.sent, c.isSent ? "p:7 " : "") << &c - cases;
        EXPECT_EQ(MenuTest::open().ends_with("PopupOk"), !c.isSent) << &c - cases;
        // A popup left open would be taken for the refusal of the next case.
        if (!c.isSent) menus->HidePopupOk();
    }
}

TEST(PlayerName, IsPlainWordsOnOneLine) {
    // The bracket becomes a similar sign, so the name can't open a tag. Line breaks and the
    // character that turns the writing direction are dropped, and a name of 300 letters is cut to
    // 20 and an ellipsis.
    EXPECT_EQ(NameInText("<size=300>Quill"), "‹size=300>Quill");
    EXPECT_EQ(NameInText("Qu\nill\u202e"), "Quill");
    EXPECT_EQ(NameInText(std::string(300, 'W')), std::string(20, 'W') + "…");
}

}
