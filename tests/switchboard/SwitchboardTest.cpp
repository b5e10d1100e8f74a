/*
 * Drives the menus through C_UIManager and checks the stack of layers, the messages told about it,
 * and at the end the memory that is left in use. SetUp brings the scene to the main menu and then
 * listens to the manager's layer messages, which are gathered in told. Tests compare that text, or
 * the stack as open() writes it. Where a test must see what a screen is given, atEachLayer puts a
 * hook into the making of layers, so that handlers are registered on a layer before the manager
 * fills it. The last test runs through a table of screens again and again.
 */
#include "assets/C_UserInfo.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/dispatch/EventManager.h"
#include "framework/dispatch/TimeManager.h"
#include "net/SignalRManager.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "tests/support/Frames.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/ServerRequest.h"
#include "wiring/entities/TopBarEntities.h"
#include "wiring/holders/AccountHolders.h"
#include "wiring/holders/ArsenalHolders.h"
#include "wiring/holders/CampaignHolders.h"
#include "wiring/holders/DialogHolders.h"
#include "wiring/holders/LoadoutHolders.h"
#include "wiring/holders/MainMenuHolders.h"
#include "wiring/holders/ProfileHolders.h"
#include "wiring/holders/SocialHolders.h"
#include "wiring/holders/TopBarHolders.h"
#include <malloc.h>
#include <set>

using namespace game;

namespace {

// Stands in for the hub without a network. A test chooses who is in the lobby through players and
// reads from left how often the lobby was left. With "me" alone nobody needs to be asked before
// leaving; a second name brings up the question.
struct Hub : SignalRManager {
    List<Text> players = {"me"};
    int left = 0;
    void Connect() override {}
    List<Text> GetUserInLobby() override { return players; }
    void LeaveLobby() override { ++left; }
    void UpdateRegion() override {}
};

class SwitchboardTest : public MenuTest {
protected:
    // What the others hear, and what is done to the layer stack: "front Friend, again Friend".
    std::string told;

    // The configuration and IsPlayed must be set before enter(), which loads the scene and runs
    // frames. The listeners are added after it, so what the opening of the main menu tells does
    // not stand in told when a test begins.
    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        enter();
        auto listen = [&](const char* what, auto& message) {
            // The pointer what is copied, since the listener outlives this call; the literals it
            // points to stay.
            message->AddListener([this, what](Ref<E_TMK_UI_Layer> layer) { tell(what, layer); });
        };
        listen("opened ", menus->SocketO->LayerCreate);
        listen("again ", menus->SocketO->LayerReCreate);
        listen("closed ", menus->SocketO->LayerDestroy);
        listen("front ", menus->SocketO->SetAsLastSibling);
        // This message carries a bool as well, so the shared lambda above does not fit it.
        menus->SocketO->HideLayerT->AddListener(
            [this](Ref<E_TMK_UI_Layer> layer, bool) { tell("gone ", layer); });
    }
    // TearDown calls this after the workers have finished, so no late answer meets the
    // configuration already gone. The flags are static and would otherwise carry over into the
    // next test.
    void cleanUp() override {
        Config::IsPlayed = Config::IsBattle = false;
        ConfigDataHelper::data = nullptr;
    }
    // Three characters are cut off the object's name: E_LLoading becomes "Loading". Entries are
    // parted by commas, as in "closed Friend, gone Friend".
    void tell(std::string what, const Ref<E_TMK_UI_Layer>& layer) {
        told += (told.empty() ? "" : ", ") + what + layer->object()->name().str().substr(3);
    }
    // Empties the record as it hands it out, so a check sees just what was told since the one
    // before.
    std::string whatIsTold() { return std::exchange(told, ""); }

    // Looks at each new layer before it is filled.
    void atEachLayer(std::function<void(const E_TMK_UI_Layer&)> look) {
        // The hook still lets the layer manager make the layer and passes its result on, null
        // included; look merely comes in between. It is captured by value because the hook
        // outlives this call, but what look itself captures by reference must live as long as
        // layers are opened.
        menus->SocketI->ShowLayer->Register([this, look](Text name) {
            auto layer = layers->ShowLayer(name);
            if (layer) look(*layer);
            return layer;
        });
    }
};

// ---- first screens

TEST_F(SwitchboardTest, AfterABattleThePlayerComesBackToWhereItWasChosen) {
    EXPECT_EQ(open(), "MainMenu");
    // Set once for both rounds: what differs between them is E_LCampaign alone, which decides
    // whether the player lands in the main menu or in the campaign.
    Config::IsBattle = true;
    menus->HideMainMenu();
    menus->OnComponentCreate();  // without the campaign in use
    EXPECT_EQ(open(), "MainMenu");
    ConfigDataHelper::data->FeatureConfig->E_LCampaign = true;
    menus->HideMainMenu();
    menus->OnComponentCreate();
    EXPECT_EQ(open(), "Campaign");
    // As the top bar does with what has waited for the bare menu.
    const Action<void(Ref<E_TMK_UI_Layer>)> tell([this](Ref<E_TMK_UI_Layer>) { menus->ShowPopupOk("News"); });
    // The popup is opened in the midst of HideCampaign, while the campaign's end is being told.
    // The main menu has to be in the stack below it all the same. The action has a name so that
    // the same one can be removed again.
    menus->SocketO->LayerDestroy->AddListener(tell);
    menus->HideCampaign();
    menus->SocketO->LayerDestroy->RemoveListener(tell);
    EXPECT_EQ(open(), "MainMenu PopupOk") << "and not below the menu, where nobody could answer it";
}

TEST_F(SwitchboardTest, AColdStartBeginsWithTheDownload) {
    menus->HideMainMenu();
    // SetUp has already gone to the main menu, so the start is played a second time: menu away,
    // flag turned, OnComponentCreate called by hand.
    Config::IsPlayed = false;
    menus->OnComponentCreate();
    EXPECT_EQ(open(), "BgCenter DownloadData");
}

TEST_F(SwitchboardTest, TheManagersServeEachOther) {
    // The managers are joined by their sockets: what goes in at one's SocketI comes out at
    // another's SocketO. Comparing the answer by identity shows that the very object is passed
    // through and not a new one.
    auto answer = make<HttpResponse<GetInfoCurrencyResponseData>>();
    outputs<SocketO_ApiManager>(*root)->GetInfoCurrency->Register([&] { return answer; });
    EXPECT_EQ(menus->SocketI->GetInfoCurrency->Call(), answer);
    int heard = 0;
    // The names differ on the two sides: the data manager's OnWeaponChanged arrives here as
    // OnWeaponChange.
    menus->SocketO->OnWeaponChange->AddListener([&](auto&&) { ++heard; });
    outputs<SocketO_DataManager>(*root)->OnWeaponChanged->Publish(nullptr);
    EXPECT_EQ(heard, 1);
    outputs<SocketO_ApiManager>(*root)->ShowPopupResult->Publish("No");
    EXPECT_EQ(open(), "MainMenu PopupOk");
}

TEST_F(SwitchboardTest, WorkSentToTheMainThreadIsDoneThere) {
    int done = 0;
    MainThreadEvent work;
    work.Action = [&] { ++done; };
    auto events = EventManager::Instance();
    events->Raise(work);
    // An event without an action must be passed over, so done stays at 1.
    events->Raise(MainThreadEvent());
    EXPECT_EQ(done, 1);
    // The event manager goes with the root object, and Instance() must then give nothing rather
    // than what was destroyed.
    w.destroyNow(Ref<SceneObject>(root->object()));
    EXPECT_FALSE(EventManager::Instance());
}

TEST_F(SwitchboardTest, TheNextMenuTakesOverFromTheLast) {
    // The hub exists before the scene is loaded again, so that the new menu finds it when it links
    // itself.
    Hub hub;
    // enter() runs its loop only while root is empty; left set, it would keep the menu that was
    // there.
    root = nullptr;
    enter();
    // Keeping this reference does not keep the old menu in the scene. Once the next scene has
    // replaced it, the reference tests as false.
    auto last = root;
    auto file = make<MetaFileInfo>();
    outputs<SocketO_UserInfo>(*root)->GetFileInfos->Register([&] { return List<Ref<MetaFileInfo>>{file}; });
    EXPECT_EQ(hub.GetFileInfos->Call().first(), file);
    root = nullptr;
    enter();
    EXPECT_FALSE(last);
    outputs<SocketO_UserInfo>(*root)->GetFileInfos->Register([&] { return List<Ref<MetaFileInfo>>{file}; });
    EXPECT_EQ(hub.GetFileInfos->Call().first(), file);
    hub.ShowLobby->Publish();
    EXPECT_EQ(open(), "MainMenu Lobby");
    // The hub has lived through two menus. A count of 2 would mean that the first one is still
    // listening.
    EXPECT_EQ(hub.ShowLobby->Count(), 1) << "the last menu has left nothing behind";
}

// ---- opening and closing

TEST_F(SwitchboardTest, OthersHearOfAScreenInItsOwnOrder) {
    // For one screen, what is told when it is shown, when it is shown while already open, and when
    // it is hidden. An empty text means that nothing may be told. The order within a text counts:
    // Friend is closed and then gone, Arsenal gone and then closed.
    struct {
        std::function<void(C_UIManager&)> show, hide;
        const char *first, *again, *end;
    } screens[]{
        {[](auto& m) { m.ShowFriend(); }, &C_UIManager::HideFriend, "opened Friend", "",
         "closed Friend, gone Friend"},
        {[](auto& m) { m.ShowArsenal(1); }, &C_UIManager::HideArsenal, "opened Arsenal",
         "front Arsenal, again Arsenal", "gone Arsenal, closed Arsenal"},
        {[](auto& m) { m.ShowCampaign(); }, &C_UIManager::HideCampaign, "opened Campaign",
         "front Campaign, opened Campaign", "closed Campaign, gone Campaign"},
        {[](auto& m) { m.ShowPopupOffer(); }, &C_UIManager::HidePopupOffer, "opened PopupOffer", "",
         "gone PopupOffer"},
        {[](auto& m) { m.ShowEnergy(); }, &C_UIManager::HideEnergy, "", "", "gone PopupEnergy"},
    };
    for (auto& screen : screens) {
        screen.show(*menus);
        EXPECT_EQ(whatIsTold(), screen.first);
        screen.show(*menus);
        EXPECT_EQ(whatIsTold(), screen.again) << screen.first;
        screen.hide(*menus);
        EXPECT_EQ(whatIsTold(), screen.end);
        // Hiding what is not open must neither tell anything nor touch the stack.
        screen.hide(*menus);
        EXPECT_EQ(whatIsTold(), "");
        EXPECT_EQ(open(), "MainMenu");
    }
}

TEST_F(SwitchboardTest, AScreenIsConnectedOnlyWhileItIsOpen) {
    menus->ShowFriend();
    // The reference outlives the screen on purpose: after HideThis its messages can still be
    // published, and the test shows that they no longer reach anyone.
    auto friends = top<SocketO_LFriend>();
    friends->ShowChat->Publish("someone", 3);
    EXPECT_EQ(open(), "MainMenu Friend UIChat");
    int heard = 0;
    friends->OnFriendChange->Register([&](auto&&...) { ++heard; });
    menus->SocketO->OnFriendChange->Publish(nullptr, nullptr, false);
    friends->HideThis->Publish();
    EXPECT_EQ(open(), "MainMenu UIChat");
    menus->SocketO->OnFriendChange->Publish(nullptr, nullptr, false);
    friends->ShowInviteReward->Publish();
    // Two changes were published, one while the screen was open and one after it closed; only the
    // first counts. ShowInviteReward from the closed screen opens nothing either.
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(open(), "MainMenu UIChat");
}

TEST_F(SwitchboardTest, AScreenCanAskAndTellWhileItIsFilled) {
    atEachLayer([&](auto& layer) {
        // The hook sees the confirmation popup as well, for which outputs gives null here. The
        // handler publishes at once, while ShowPopupUpgrade is still filling its layer, so the
        // layer's messages must be connected before it is filled.
        if (auto popup = outputs<SocketO_LPopupUpgrade>(layer))
            popup->SetItemInfo->Register(
                [popup](auto&&...) { popup->ShowPopupConfirm->Publish(PopupConfirmEnum::MoreGold); });
    });
    menus->ShowPopupUpgrade(1, AccessoryType{}, CollectItemType::Weapon);
    EXPECT_EQ(open(), "MainMenu PopupUpgrade PopupConfirm");
}

TEST_F(SwitchboardTest, AProfileHearsOfItsOwnOpeningButNotOfItsEnd) {
    std::string heard;
    atEachLayer([&](auto& layer) {
        if (auto profile = outputs<SocketO_LProfile>(layer)) {
            // The handlers append in the order in which they are called, so the text also proves
            // that the player is set before the profile hears of its layer.
            profile->ShowOtherProfile->Register([&](Text player) { heard += "shows " + player.str(); });
            profile->LayerCreate->Register([&](auto&&) { heard += ", created"; });
            profile->LayerReCreate->Register([&](auto&&) { heard += ", again"; });
            profile->LayerDestroy->Register([&](auto&&) { heard += ", destroyed"; });
        }
    });
    menus->ShowOtherProfile("A");
    EXPECT_EQ(std::exchange(heard, ""), "shows A, created");
    menus->ShowOtherProfile("B");
    EXPECT_EQ(std::exchange(heard, ""), "shows B, again");
    // A handler for LayerDestroy is registered, yet the profile's own closing must not reach it.
    menus->HideProfile();
    EXPECT_EQ(heard, "");
}

TEST_F(SwitchboardTest, ThePanelOfTheMainMenuHearsOfOtherScreensOnly) {
    int heard = 0;
    atEachLayer([&](auto& layer) {
        if (auto panel = outputs<SocketO_LCampaign_RightPanel>(layer))
            panel->LayerCreate->Register([&](auto&&) { ++heard; });
    });
    // The main menu of SetUp was made before the hook was in place. It is closed and opened again
    // so that its panel gets the handler.
    menus->HideMainMenu();
    menus->ShowMainMenu();
    EXPECT_EQ(heard, 0);
    menus->ShowQuest();
    EXPECT_EQ(heard, 1);
}

TEST_F(SwitchboardTest, TheArsenalOpensOnAnItemOfTheRightKind) {
    std::string shown;
    atEachLayer([&](auto& layer) {
        auto arsenal = outputs<SocketO_LArsenal>(layer);
        arsenal->SetWeaponId->Register(nullptr, [&](int id) { shown += " weapon" + std::to_string(id); });
        arsenal->SetArmorId->Register(nullptr, [&](int id) { shown += " armour" + std::to_string(id); });
        arsenal->SetTurretId->Register(nullptr, [&](int id) { shown += " turret" + std::to_string(id); });
        // This one assigns where the others append. It wipes out an id that came too early, so "1
        // weapon7" proves that the tab is set before the item.
        arsenal->SetTab->Register(nullptr, [&](ArsenalTab tab) { shown = std::to_string(int(tab)); });
    });
    // Hides the fixture's open() within this test. Neither the 8 nor the tab of the second call
    // may show in the result: for VipItems it stays "16 weapon7".
    auto open = [&](ArsenalTab tab) {
        menus->ShowArsenalWithTab(7, tab);
        menus->ShowArsenalWithTab(8, ArsenalTab::Sniper);  // an open one keeps its tab
        menus->HideArsenal();
        return std::exchange(shown, "");
    };
    EXPECT_EQ(open(ArsenalTab::Sniper), "1 weapon7");
    EXPECT_EQ(open(ArsenalTab::VipItems), "16 weapon7");
    EXPECT_EQ(open(ArsenalTab::Armor), "4 armour7");
    EXPECT_EQ(open(ArsenalTab::Turret), "7 turret7");
    // Here, as for a number outside the enum, the tab is set but no weapon, armour or turret is
    // chosen.
    EXPECT_EQ(open(ArsenalTab::Supporter), "10");
    EXPECT_EQ(open(ArsenalTab(99)), "99");
}

TEST_F(SwitchboardTest, AnOpenWeaponScreenTurnsToTheNextWeapon) {
    auto weapon = make<Weapon>();
    weapon->Id = 26;
    ConfigDataHelper::data->Weapons = {weapon};
    Ref<Weapon> shown;
    atEachLayer([&](auto& layer) {
        outputs<SocketO_LArsenalAccessory>(layer)->SetWeapon->Register(nullptr,
                                                                       [&](Ref<Weapon> w) { shown = w; });
    });
    // An id is looked up in the configuration, which holds just weapon 26. With 27 no layer may be
    // opened at all.
    menus->ShowArsenalAccessory(27);  // there is none
    EXPECT_EQ(open(), "MainMenu");
    menus->ShowArsenalAccessory(26);
    EXPECT_EQ(shown, weapon);
    // This weapon is not in the configuration: given as an object, it is shown without being
    // looked up. The open screen takes it over, so the stack still has one ArsenalAccessory.
    auto other = make<Weapon>();
    menus->ShowArsenalAccessory(other);
    EXPECT_EQ(shown, other);
    EXPECT_EQ(open(), "MainMenu ArsenalAccessory");
}

TEST_F(SwitchboardTest, PurchasesAndUpgradesRefreshTheWeaponScreenBelow) {
    menus->ShowArsenalAccessory(Ref<Weapon>());
    int changes = 0;
    // The handlers must be registered before a popup opens, since top() asks whatever layer is
    // uppermost.
    top<SocketO_LArsenalAccessory>()->OnWeaponChange->Register([&](auto&&) { ++changes; });
    // Adds 10 where the other adds 1, so the sum tells them apart: 1 from the ammo popup, then 11
    // with the upgrade. What the two publish after they are closed must add nothing.
    top<SocketO_LArsenalAccessory>()->OnWeaponChange2->Register([&](auto&&, bool) { changes += 10; });
    menus->ShowPopupBuyAmmo(nullptr);
    auto ammo = top<SocketO_LArsenalAccessoryAmmo>();
    ammo->OnWeaponChange->Publish(nullptr);
    menus->HidePopupBuyAmmo();
    ammo->OnWeaponChange->Publish(nullptr);
    EXPECT_EQ(changes, 1);
    menus->ShowPopupUpgrade(1, AccessoryType{}, CollectItemType::Weapon);
    auto upgrade = top<SocketO_LPopupUpgrade>();
    upgrade->OnWeaponChange2->Publish(nullptr, true);
    menus->HidePopupUpgrade();
    upgrade->OnWeaponChange2->Publish(nullptr, true);
    EXPECT_EQ(changes, 11);
}

// ---- messages and questions

TEST_F(SwitchboardTest, BattlesTellTheirMessagesInTheMenus) {
    // The client comes into the scene after the menus were linked, so its first message has no
    // listener. Linking anew finds it, and the second message opens the popup.
    auto& battles = *w.create("client")->add<GameClient>();
    battles.ShowPopupOk->Publish("too early");
    menus->SocketUnlink();
    menus->SocketLink();
    battles.ShowPopupOk->Publish("now");
    EXPECT_EQ(open(), "MainMenu PopupOk");
}

TEST_F(SwitchboardTest, MessagesWaitForEachOther) {
    std::string shown;
    atEachLayer([&](auto& layer) {
        outputs<SocketO_LPopupOk>(layer)->Content->Register(nullptr, [&](Text text) { shown += text.str(); });
    });
    // A is shown at once, B and the second A wait, and the last B is dropped because an equal text
    // is waiting. That the open popup also says A does not matter, so three are seen: A, B, A.
    for (auto* text : {"A", "B", "A", "B"}) menus->ShowPopupOk(text);  // the last one waits already
    EXPECT_EQ(shown, "A");
    top<SocketO_LPopupOk>()->HideThis->Publish();
    pressBack();
    EXPECT_EQ(shown, "ABA");
    EXPECT_EQ(open(), "MainMenu PopupOk");
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(SwitchboardTest, EveryQuestionReachesThePopupThatKnowsIt) {
    // The handlers write here which of the popup's entries was used and with what, so a question
    // that goes to the wrong one shows up as a different text.
    std::string asked;
    atEachLayer([&](auto& layer) {
        auto popup = outputs<SocketO_LPopupConfirm>(layer);
        popup->QuitGame->Register([&] { asked = "quit"; });
        popup->ShowArsenalPopup->Register(
            [&](PopupConfirmEnum kind) { asked = "gear" + std::to_string(int(kind)); });
        popup->RequestLoadAccount->Register([&](ConnectSocialType network, Action<void()> ok) {
            // The action runs first and sets asked to "done"; the rest is appended. So "done
            // account2" proves that the caller's action has come through along with the network.
            ok();
            asked += " account" + std::to_string(int(network));
        });
        popup->SomneError->Register([&](Text text, Action<void()>) { asked = text.str(); });
        popup->UpdateContentAction->Register(
            [&](Text text, Action<void()> ok, Action<void()>) { asked = text.str() + (ok ? "+ok" : ""); });
        popup->UpdateContentIsAction->Register(
            [&](Text text, Action<void(bool)>, Action<void(bool)>) { asked = text.str() + "?"; });
    });
    auto answer = [&] { return std::exchange(asked, ""); };
    Action<void()> ok = [&] { asked = "done"; };
    Action<void(bool)> decide = [](bool) {};
    using enum PopupConfirmEnum;
    menus->ShowPopupConfirm(QuitGame);
    EXPECT_EQ(answer(), "quit");
    // The open popup is asked each new question.
    menus->ShowPopupConfirm(GearShop_Armor);
    EXPECT_EQ(answer(), "gear24");
    menus->ShowPopupConfirmWithAction(LoadOldAccountGG, ok);
    EXPECT_EQ(answer(), "done account2");
    menus->ShowPopupOkWithContentAction("Oh", ok);
    EXPECT_EQ(answer(), "Oh");
    menus->ShowPopupConfirmWithContentAction("Go?", ok, nullptr);
    EXPECT_EQ(answer(), "Go?+ok");
    menus->ShowPopupConfirmWithContentIsAction("Stay", decide, nullptr);
    EXPECT_EQ(answer(), "Stay?");
    // These kinds, and a number that the enum does not have, reach none of the handlers above. The
    // popup stays open nevertheless.
    for (auto kind : {None, ChangeQuest, WeaponShop, PopupConfirmEnum(77)}) menus->ShowPopupConfirm(kind);
    EXPECT_EQ(answer(), "");
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
}

TEST_F(SwitchboardTest, AQuestionLeadsToTheMailBoxThatIsOpen) {
    menus->ShowMailBox(1);
    menus->ShowPopupConfirm(PopupConfirmEnum::GoToMail);
    // The mail box lies below the question at this point. It must come out on top, and once, not
    // as a second layer.
    top<SocketO_LPopupConfirm>()->ShowMail->Publish(3);
    EXPECT_EQ(open(), "MainMenu PopupConfirm MailBox");
    menus->ShowPopupOk("");
    menus->ShowMailBox(1);  // the covered one gives way
    EXPECT_EQ(open(), "MainMenu PopupConfirm PopupOk MailBox");
}

// ---- top bar and back key

TEST_F(SwitchboardTest, TheTopBarClosesTheNewestScreenFirst) {
    auto bar = outputs<SocketO_Topbar>(*menus->E_Topbar());
    menus->ShowMailBox(1);
    // As screens that are built do it.
    menus->TopbarHideLayerName("A", {menus, &C_UIManager::HideMailBox});
    // A Show method is given in place of a Hide, so that the stack reveals when this entry is
    // used. Naming A again afterwards moves it to the newest place without adding it twice: the
    // calls below run A, then B, then nothing.
    menus->TopbarHideLayerName("B", {menus, &C_UIManager::ShowDailyQuest});
    menus->TopbarHideLayerName("A", {menus, &C_UIManager::HideMailBox});
    bar->HideLayerName->Publish();
    EXPECT_EQ(open(), "MainMenu");
    bar->HideLayerName->Publish();
    EXPECT_EQ(open(), "MainMenu PopupDailyQuest");
    bar->HideLayerName->Publish();
    EXPECT_EQ(open(), "MainMenu PopupDailyQuest");
}

TEST_F(SwitchboardTest, ADoubleClickLeavesOneScreenAndAnswersOneMessage) {
    auto doubleClick = [&](const char* button) {
        pause();
        // The place is found once, before the first click. The second click then lands on the same
        // spot, whatever has come up there meanwhile.
        Vec2 at = middleOf(w.findObject(button));
        for (int clicks = 0; clicks < 2; ++clicks) {
            press(at);
            release(at);
        }
    };
    menus->ShowMailBox(1);
    menus->ShowSetting();
    doubleClick("CloseBtn");
    EXPECT_EQ(open(), "MainMenu MailBox");
    // B waits behind A. The double click answers A, B takes its place, and the second half of the
    // click must not answer B too.
    for (auto* text : {"A", "B"}) menus->ShowPopupOk(text);
    doubleClick("btn_Ok");
    EXPECT_EQ(open(), "MainMenu MailBox PopupOk");
    doubleClick("btn_Ok");
    doubleClick("CloseBtn");
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(SwitchboardTest, TheTopBarIsDeadAfterABattleBeginsAndLivesAgainInTheMenu) {
    auto bar = outputs<SocketO_Topbar>(*menus->E_Topbar());
    // Tries the bar through its own message and looks whether the settings came up. Closing them
    // afterwards does no harm if they did not, so both outcomes leave the stack as it was.
    auto openSettings = [&] {
        bar->ShowSetting->Publish();
        bool opened = open().ends_with("Setting");
        menus->HideSetting();
        return opened;
    };
    EXPECT_TRUE(openSettings());
    menus->HideMainMenu();
    menus->HideTopBar();
    EXPECT_FALSE(openSettings());
    EXPECT_FALSE(menus->E_Topbar()->object()->isActive());
    menus->ShowMatchMaking();  // the map cannot be loaded: back
    menus->SocketO->ShowMainMenu->Call();
    menus->HideMatchMaking();
    EXPECT_TRUE(openSettings());
    // The second round leaves the main menu open. The bar must wake up even though ShowMainMenu
    // finds its screen already there.
    menus->HideTopBar();
    menus->ShowMatchMaking();  // with the menu still below
    menus->SocketO->ShowMainMenu->Call();
    menus->HideMatchMaking();
    EXPECT_TRUE(openSettings());
}

TEST_F(SwitchboardTest, WithoutATopBarScreensOpenAllTheSame) {
    // The bar keeps the list of what the back key closes. Without it the key has no effect, but
    // the Hide methods still close their screens directly.
    w.destroyNow(Ref<SceneObject>(menus->E_Topbar()->object()));
    menus->ShowShopCash(ShopTab::Tabs::Gold, 0);
    menus->ShowSetting();
    frame();
    menus->HideLoading();  // the shop waits for the store
    pressBack();           // nothing knows what to close
    EXPECT_EQ(open(), "MainMenu ShopCash Setting");
    menus->HideSetting();
    menus->HideShopCash();
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(SwitchboardTest, TheBackKeyLeadsOutScreenByScreen) {
    menus->ShowArsenalShield(Ref<Armor>());
    menus->ShowChat("", 1);
    pressBack();
    EXPECT_EQ(open(), "MainMenu ArsenalShield");
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
    // The bar is asked directly because the key, pressed on the bare menu, would bring up the
    // question about quitting.
    outputs<SocketO_Topbar>(*menus->E_Topbar())->HideLayerName->Publish();  // nothing is left to close
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(SwitchboardTest, TheBackKeyAsksBeforeItQuits) {
    bool closed = false;
    atEachLayer([&](auto& layer) {
        if (auto question = outputs<SocketO_LPopupConfirm>(layer))
            question->Close->Register([&] { closed = true; });
    });
    menus->HideMainMenu();
    menus->ShowMainMenu();
    pressBack();
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
    pressBack();
    EXPECT_TRUE(closed);
    // The handler merely notes that it was asked to close, so the popup is still in the stack.
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
}

TEST_F(SwitchboardTest, TheTutorialOpensWhereItIsUsedAndHoldsTheBackKey) {
    ConfigDataHelper::data->FeatureConfig->NotUseTutorial = true;
    menus->ShowTutorial();
    EXPECT_EQ(open(), "MainMenu");
    ConfigDataHelper::data->FeatureConfig->NotUseTutorial = false;
    menus->ShowTutorial();
    menus->ShowPopupOk("");
    // The tutorial is already open below the message. It must neither open twice nor rise above
    // it.
    menus->ShowTutorial();
    menus->ShowLoading();
    EXPECT_EQ(open(), "MainMenu Tutorial PopupOk Loading");
    pressBack();
    EXPECT_EQ(open(), "MainMenu Tutorial PopupOk Loading");
}

TEST_F(SwitchboardTest, TheTutorialComesBackWhenABattleCannotBeLoaded) {
    auto& data = *ConfigDataHelper::data;
    data.FeatureConfig->NotUseTutorial = false;
    data.PlayerDefaultConfig = make<PlayerDefaultConfig>();
    // A step of 7 brings the tutorial back after the failed loading, 0 does not. HideTutorial at
    // the end of a round keeps the first result out of the second.
    for (int lastStep : {7, 0}) {
        data.PlayerDefaultConfig->TutStep = lastStep;
        menus->ShowMatchMaking();
        menus->HideMatchMaking();
        EXPECT_EQ(open(), lastStep ? "MainMenu Tutorial" : "MainMenu");
        menus->HideTutorial();
    }
}

// Else the answered question would stay, and do a second time what it asks for.
TEST_F(SwitchboardTest, TheQuestionThatIsAnsweredGoesAndNotOneBelow) {
    menus->ShowPopupConfirm(PopupConfirmEnum::MoreGold);
    // Both questions have the same name in the stack, so the text of open() cannot tell which one
    // has gone. The layer itself is kept for comparison; at Layers[1] it stands right above the
    // main menu.
    auto first = layers->GetCurrentLayer();
    menus->ShowPopupOk("a message");
    int agreed = 0;
    menus->ShowPopupConfirmWithContentAction("Sure?", [&] { ++agreed; }, nullptr);
    auto second = layers->GetCurrentLayer();
    EXPECT_EQ(open(), "MainMenu PopupConfirm PopupOk PopupConfirm");
    frame();
    // The button is looked for below the second question, since the first has one of the same
    // name.
    second->object()->findAnywhereBelow("btn_Ok")->get<Button>()->click();
    EXPECT_EQ(agreed, 1);
    EXPECT_EQ(open(), "MainMenu PopupConfirm PopupOk");
    EXPECT_EQ(layers->Layers[1], first);
    pressBack();
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
}

TEST_F(SwitchboardTest, AScreenThatLoadsCanBeUsedAndLeftButNoneThatOrders) {
    w.create("dispatcher")->add<TimeManager>();
    // The wait keeps the answer away long enough for the checks below to run while the requests
    // are still open.
    auto server = [] {
        Workers::sleep(0.3);
        return answer<Record>();
    };
    auto overlayCatches = [&] { return w.findObject("E_LLoading")->get<OpacityGroup>()->catchesPointer(); };
    menus->ShowSetting();
    // A request that only loads leaves the screen usable: the overlay does not catch the pointer.
    // With askServer it does, until the answer has come.
    loadFromServer(menus.get(), server);
    frame();
    EXPECT_FALSE(overlayCatches());
    askServer(menus.get(), server);
    menus->ShowPopupOk("");  // what comes up meanwhile may order something, too
    // Asked again after the message has opened, so that the overlay must end up above it.
    askServer(menus.get(), server);
    frame();
    EXPECT_TRUE(overlayCatches());
    // Neither this nor the back key may take away the overlay while an order is under way; it goes
    // when settle() has let the answers in.
    menus->HideLoading();  // as a screen that has waited for something else
    pressBack();
    EXPECT_EQ(open(), "MainMenu Setting PopupOk Loading");
    settle();
    EXPECT_EQ(open(), "MainMenu Setting PopupOk");
    pressBack();
    loadFromServer(menus.get(), server);
    // The settings are left while their data is still loading, and the answer comes to a screen
    // that is gone.
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
    settle();
}

// ---- lobby

TEST_F(SwitchboardTest, LeavingOthersInALobbyIsAskedFirst) {
    Hub hub;
    // The hub was made after SetUp had linked the menus, so they are linked anew to find it.
    menus->SocketUnlink();
    menus->SocketLink();
    hub.ShowLobby->Publish();
    EXPECT_EQ(open(), "MainMenu Lobby");
    menus->HideLobbyConfirm();
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(hub.left, 1);

    hub.players.add("you");
    menus->ShowLobby();
    // Holds the popup's yes until the test gives it. As it is called directly and not through the
    // button, the lobby closes but the question stays in the stack.
    Action<void()> leave;
    atEachLayer([&](auto& layer) {
        outputs<SocketO_LPopupConfirm>(layer)->UpdateContentAction->Register(
            [&](Text, Action<void()> ok, Action<void()>) { leave = ok; });
    });
    menus->HideLobbyConfirm();
    EXPECT_EQ(open(), "MainMenu Lobby PopupConfirm");
    leave();
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
    EXPECT_EQ(hub.left, 2);

    // No lobby is open any more, so the count must stay at 2.
    menus->HideAndLeaveLobby(true);  // it is not on the screen: the match goes on
    EXPECT_EQ(hub.left, 2);
}

// ---- all of them

using Operation = void (C_UIManager::*)();
// One screen with its way in and out. The Hide methods used here take no arguments, so a pointer
// to a member is enough; the Show methods differ in theirs and are wrapped in a function.
struct Pair {
    const char* name;
    std::function<void(C_UIManager&)> show;
    Operation hide;
};
// The text of show is pasted behind "m." with its arguments, so ShowMailBox(1) becomes the call
// m.ShowMailBox(1). Commas inside its parentheses do not split the macro's arguments.
#define PAIR(name, show, hide) {name, [](C_UIManager& m) { m.show; }, &C_UIManager::hide}
// The name is the one that open() gives, not always that of the methods: ShowSelectMode opens
// "Battle", ShowMatchMaking "LoadingMap". A new entry must leave just its own layer above the main
// menu. Many are opened with null or empty data, which they have to bear.
const Pair everyScreen[]{
    PAIR("Loading", ShowLoading(), HideLoading),
    PAIR("BgCenter", ShowBgCenter(), HideBgCenter),
    PAIR("DownloadData", ShowDownloadData(false), HideDownloadData),
    PAIR("VersionCheck", ShowVersionChecker(), HideVersionChecker),
    PAIR("SelectAccount", ShowSelectAccount(), HideSelectAccount),
    PAIR("SelectServer", ShowSelectServer(), HideSelectServer),
    PAIR("AutoLogin", ShowAutoLogin(), HideAutoLogin),
    PAIR("DownloadAssetBundle", ShowDownloadAssetBundle("none", nullptr), HideDownloadAssetBundle),
    PAIR("CreateNameRegion", ShowCreateNameRegion(), HideCreateNameRegion),
    PAIR("UpdateNameRegion", ShowUpdateNameRegion(), HideUpdateNameRegion),
    PAIR("Profile", ShowProfile(), HideProfile),
    PAIR("Setting", ShowSetting(), HideSetting),
    PAIR("CustomControl", ShowCustomControl(), HideCustomControl),
    PAIR("PopupOk", ShowPopupOk("text"), HidePopupOk),
    PAIR("PopupConfirm", ShowPopupConfirm(PopupConfirmEnum::MoreGold), HidePopupConfirm),
    PAIR("PopupReward", ShowPopupReward(nullptr), HidePopupReward),
    PAIR("PopupLevel", ShowPopupLevelUp(nullptr, 2), HidePopupLevelUp),
    PAIR("Feature", ShowPopupFeature(0), HidePopupFeature),
    PAIR("PopupWatchAds", ShowPopupWatchAds(nullptr), HidePopupWatchAds),
    PAIR("PopupChest", ShowPopupChest(nullptr, "", ChestType::Wood), HidePopupChest),
    PAIR("PopupDailyGift", ShowDailyGift(), HideDailyGift),
    PAIR("PopupEnergy", ShowMoreEnergy(), HideEnergy),
    PAIR("SlotMachine", ShowSlotMachine(), HideSlotMachine),
    PAIR("Quest", ShowQuest(), HideQuest),
    PAIR("PopupDailyQuest", ShowDailyQuest(), HideDailyQuest),
    PAIR("PopupChangeQuest", ShowPopupChangeQuest(), HidePopupChangeQuest),
    PAIR("Tutorial", ShowTutorial(), HideTutorial),
    PAIR("Campaign", ShowCampaign(), HideCampaign),
    PAIR("Battle", ShowSelectMode(), HideSelectMode),
    PAIR("LoadingMap", ShowMatchMaking(), HideMatchMaking),
    PAIR("SelectMap", ShowSelectMap(), HideSelectMap),
    PAIR("PopupTrialMap", ShowPopupTrialMap(nullptr, ModeType{}), HidePopupTrialMap),
    PAIR("Arsenal", ShowArsenal(0), HideArsenal),
    PAIR("ArsenalAccessory", ShowArsenalAccessory(Ref<Weapon>()), HideArsenalAccessory),
    PAIR("ArsenalShield", ShowArsenalShield(Ref<Armor>()), HideArsenalShield),
    PAIR("ArsenalTurret", ShowArsenalTurret(Ref<Turret>()), HideArsenalTurret),
    PAIR("ArsenalSupporter", ShowArsenalSupporter(Ref<Supporter>()), HideArsenalSupporter),
    PAIR("Backpack", ShowBackpack(), HideBackpack),
    PAIR("PopupUpgrade", ShowPopupUpgrade(0, AccessoryType{}, CollectItemType{}), HidePopupUpgrade),
    PAIR("PopupRecommended", ShowPopupRecommended(nullptr, false), HidePopupRecommended),
    PAIR("ShopCash", ShowShopCash(ShopTab::Tabs::Gold, 0), HideShopCash),
    PAIR("PopupOffer", ShowPopupOffer(), HidePopupOffer),
    PAIR("PopupNewFeed", ShowPopupNewFeed(), HidePopupNewFeed),
    PAIR("PromotionPackage", ShowPromotionPackage(nullptr), HidePromotionPackage),
    PAIR("PopupBuyAmmo", ShowPopupBuyAmmo(nullptr), HidePopupBuyAmmo),
    PAIR("PopupBuyBooster", ShowPopupBuyBooster(nullptr), HidePopupBuyBooster),
    PAIR("Friend", ShowFriend(), HideFriend),
    PAIR("UIChat", ShowChat("", 1), HideChat),
    PAIR("Lobby", ShowLobby(), HideLobby),
    PAIR("PopupListButton", ShowPopupListButton(nullptr, Vec3()), HidePopupListButton),
    PAIR("MailBox", ShowMailBox(1), HideMailBox),
    PAIR("LeaderBoard", ShowLeaderboard(), HideLeaderBoard),
    PAIR("InviteReward", ShowInviteReward(), HideInviteReward),
};

TEST_F(SwitchboardTest, AHundredVisitsToEveryScreenLeaveNothingBehind) {
    w.create("dispatcher")->add<TimeManager>();  // else what screens leave for the main thread piles up
    // A failed ASSERT leaves this lambda but not the test, which is why the long loop below asks
    // HasFailure() before each round.
    auto visitAll = [&] {
        for (auto& screen : everyScreen) {
            menus->HidePopupOk();  // no server answers, which is told whenever a request gives up
            screen.show(*menus);
            ASSERT_EQ(open(), std::string("MainMenu ") + screen.name);
            frame();
            (*menus.*screen.hide)();
            menus->HideLoading();  // it may have asked the server
            menus->HidePopupOk();
            ASSERT_EQ(open(), "MainMenu") << screen.name;
            do frame();
            while (FutureBase::isBusy());  // a hundred waiting screens would need their memory all at once
            // The listeners of SetUp go on writing; without this the text would grow and count as
            // memory left behind.
            told.clear();
        }
        while (FutureBase::isBusy()) frame();  // requests keep the memory of their screens
    };
    // The first rounds make what is made once and then kept. They come before the measuring, so
    // that this does not look like a loss.
    visitAll();
    visitAll();
    // What screens have begun may go on for a while: requests, and waits for their answers.
    auto settle = [&] {
        // Runs a fixed number of frames, unlike the fixture's settle(), which stops as soon as no
        // request is busy and would miss waits of other kinds.
        for (int i = 0; i < 5000; ++i) frame();
    };
    settle();
    // The starting point for both comparisons below. An object lost once a round makes a
    // difference of 100, far above the 20 allowed.
    int64_t objects = core::memory::countObjects();  // of all kinds: messages, records, actions
    size_t bytes = mallinfo2().uordblks;
    for (int i = 0; i < 100 && !HasFailure(); ++i) visitAll();
    settle();
    // Answers that come late on a busy machine still hold some.
    EXPECT_TRUE(framesUntil([&] { return std::abs(core::memory::countObjects() - objects) <= 20; }))
        << core::memory::countObjects() - objects << ": one that stays behind does so a hundred times";
    // Spread over a hundred rounds, the allowance comes to 50,000 bytes a round.
    EXPECT_LT(mallinfo2().uordblks, bytes + 5'000'000);  // each new thread has some in store
    EXPECT_FALSE(log.has("to connect"));
    // A set, so a fault that comes back in round after round is reported once. Comparing it with
    // an empty one prints the lines themselves when the test fails.
    std::set<std::string> faults;
    for (auto& line : log.lines())
        if (line.text.find("null reference") != line.text.npos) faults.insert(line.text);
    EXPECT_EQ(faults, std::set<std::string>());
}

}
