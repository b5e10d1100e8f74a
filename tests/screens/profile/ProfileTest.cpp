/*
 * Tests of the profile, the editor for name and pictures, and the choice of account, each opened
 * through the menus and fed by handlers the test controls. The base fixture sets up one account
 * and a small configuration. The profile and editor fixtures add a show() that opens the screen,
 * registers its handlers and then lets the requests run with settle(). Account and connection
 * settings are shared objects, so a change made in a test reaches the screens without being
 * registered again. What a screen should meet on opening has to be set before show().
 */
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "net/api/Orders.h"
#include "screens/menu/dialogs/C_LPopupOk.h"
#include "screens/profile/C_AvatarList.h"
#include "screens/profile/C_LProfile.h"
#include "screens/profile/C_LSelectAccount.h"
#include "screens/profile/C_UpdateNameRegion.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include <thread>

using namespace game;

namespace {

// The profile screens, with a server that answers as the test says.
class ProfileTest : public MenuTest {
protected:
    Ref<GetAccountResponseData> own = make<GetAccountResponseData>();
    // Points into own and does not keep the object alive, so own->AccountInfo must not be replaced
    // after SetUp().
    AccountInfo* account = nullptr;
    Ref<ConnectionConfig> connection = make<ConnectionConfig>();

    void SetUp() override {
        own->AccountInfo = make<AccountInfo>();
        account = own->AccountInfo.get();
        account->NickName = "Magpie";
        account->Region = "Vietnam";
        account->Level = 2;
        account->Exp = 30;
        auto& data = ConfigDataHelper::data = make<GameConfig>();
        data->ConnectionConfig = connection;
        data->FeatureConfig = make<FeatureConfig>();
        // The prices for a change of name and of region, in this order.
        data->FeatureConfig->E_LUpdateNameRegion = {100, 50};
        auto levels = List<Ref<LevelUpReward>>::empty();
        // Level 2 takes 40 experience and level 3 takes 60. No entry follows, which makes 3 the
        // highest level.
        for (int level : {2, 3}) {
            auto reward = make<LevelUpReward>();
            reward->Level = level;
            reward->Exp = level * 20;
            levels.add(reward);
        }
        data->LevelUpRewards = levels;
        enterMainMenu();
    }
    auto ownAccount() {
        // Reads own when the request comes, not when the handler is registered, so later changes
        // to the account are answered too.
        return [this] { return answer(own); };
    }
};

// ---- the profile

class ProfileScreenTest : public ProfileTest {
protected:
    Ref<C_LProfile> profile;
    Ref<GetOtherProfileResponseData> other = make<GetOtherProfileResponseData>();

    // An empty id stands for the player's own profile, any other for somebody else's.
    void show(const char* id) {
        menus->ShowOtherProfile(id);
        profile = w.find<C_LProfile>();
        auto& server = *profile->SocketI;
        server.GetAccount->Register(ownAccount());
        server.GetProfile->Register([] { return answer(make<GetProfileResponseData>()); });
        server.GetOtherProfile->Register([this](Ref<GetOtherProfileRequestData>) { return answer(other); });
        // Answers without data, which the screen has to cope with.
        server.GetDunecrestProcess->Register(
            [] { return Response<GetDunecrestProcessResponseData>(nullptr); });
        settle();
    }
};

TEST_F(ProfileScreenTest, ShowsWhomItIsAskedFor) {
    other->DisplayName = "Rook";
    other->Level = 3;
    // The longest time counts, not the sum: 120 seconds are shown as 0H 2M.
    other->BestTimeEnd = {{1, 90.5f}, {2, 120}};
    // The total takes 3 + 2 = 5 and leaves out the entry under 1000, which would make it 10.
    other->Star = {{1, 3}, {2, 2}, {1000, 5}};
    show("");
    EXPECT_EQ(profile->DisplayNameTxt->text(), "Magpie");
    // The goal is that of the next level: a player of level 2 is measured against the 60 of level
    // 3.
    EXPECT_EQ(profile->ExpTxt->text(), "30/60");
    EXPECT_EQ(profile->HighestRankTimeTxt->text(), "0");
    EXPECT_TRUE(profile->EditProfileGO->isActive());

    show("rook");
    EXPECT_EQ(profile->DisplayNameTxt->text(), "Rook");
    EXPECT_EQ(profile->ExpTxt->text(), "60/60");  // there is no higher level
    EXPECT_EQ(profile->ExpImg->fill(), 1);
    EXPECT_EQ(profile->HighestRankTimeTxt->text(), "0H 2M");
    EXPECT_EQ(profile->TotalStarTxt->text(), "5");
    EXPECT_FALSE(profile->EditProfileGO->isActive());
    profile->SocketO->OnAccountDataChange->Call(answer(own));  // one's own, while somebody else shows
    settle();
    EXPECT_EQ(profile->DisplayNameTxt->text(), "Rook");

    show("");
    EXPECT_EQ(profile->DisplayNameTxt->text(), "Magpie");
}

// ---- the editor

class EditorTest : public ProfileTest {
protected:
    Ref<C_UpdateNameRegion> editor;
    // What the server says to the check of a name and to the update itself. They are apart so that
    // a test can let the first pass and the second fail.
    ReturnCode check = ReturnCode::OK, update = ReturnCode::OK;
    // Stays null until an update reaches the server, so it also tells that none was sent.
    Ref<UpdateNicknameAndRegionRequestData> sent;
    std::optional<int64_t> price;  // that went along
    std::string question;

    void SetUp() override {
        // First, since it creates the account and the configuration. The connection settings
        // filled below are already part of that configuration.
        ProfileTest::SetUp();
        auto regions = List<Ref<RegionItem>>::empty();
        for (const char* name : {"Vietnam", "Norway"}) {
            auto region = make<RegionItem>();
            region->Name = name;
            regions.add(region);
        }
        connection->ListRegion = regions;
        // Two avatars and one border; type 1 marks a border.
        connection->AvatarItems = {item(0), item(1), item(32, 1)};
    }
    // Static, because the test of the conditions calls it from a lambda that captures nothing.
    static Ref<AvatarItem> item(int id, int type = 0) {
        auto item = make<AvatarItem>();
        item->Id = id;
        item->Type = type;
        // The tests find the cell in the list by this name, which keeps the first id even if a
        // test changes Id afterwards.
        item->Model = "Avatar" + std::to_string(id);
        return item;
    }
    void show() {
        menus->ShowUpdateNameRegion();
        editor = w.find<C_UpdateNameRegion>();
        editor->SocketI->GetAccount->Register(ownAccount());
        editor->SocketI->CheckNickname->Register([this](Text) { return answer<Record>(check); });
        editor->SocketI->UpdateNickNameAndRegionWithGold->Register(
            [this](Ref<UpdateNicknameAndRegionRequestData> request) {
                sent = request;
                // The price belongs to the press that is being handled, so it is read here, inside
                // the handler, and kept for the test.
                price = api::Pressed::now().price;
                // Saves the avatar as a server would, but only if the update succeeds. A negative
                // id means that the avatar is not to change. The border is not saved here.
                if (update == ReturnCode::OK && request->AvatarId >= 0)
                    account->AvatartId = request->AvatarId;
                return answer<Record>(update);
            });
        // Instead of opening the dialog, the question is kept and answered with yes at once, so a
        // click runs straight through to the server.
        editor->SocketO->ShowPopupConfirmContentAction->RemoveAllListener();
        editor->SocketO->ShowPopupConfirmContentAction->AddListener(
            [this](Text text, Action<void()> yes, Action<void()>) {
                question = text.str();
                yes();
            });
        settle();
    }
    // The avatars and the borders are two lists of the same type, told apart by isAvatar. Gives
    // null if neither fits.
    Ref<C_AvatarList> list(bool avatars) {
        for (auto& list : w.findAll<C_AvatarList>(true))
            if (list->isAvatar == avatars) return list;
        return nullptr;
    }
    std::string top() { return layers->GetCurrentLayer()->object()->name().str(); }
};

TEST_F(EditorTest, ANameIsFreeOrPaidAndMayBeRefused) {
    // One free change of the name and none of the region, hence the prices 0 and 50 below.
    account->UpdateNameRegion = {1, 0};
    show();
    EXPECT_EQ(editor->goldChnageName->text(), "0");
    EXPECT_EQ(editor->goldChangeRegion->text(), "50");
    editor->ChangeNameButton->click();  // nothing new
    settle();
    EXPECT_FALSE(sent);
    EXPECT_EQ(top(), "E_LPopupOk");
    menus->HidePopupOk();

    auto change = [&](ReturnCode checked, ReturnCode updated) {
        // Forgets the last request, so that one left from an earlier call cannot pass for a new
        // one.
        check = checked, update = updated, sent = nullptr;
        editor->Nickname->setText("Rook");
        editor->ChangeNameButton->click();
        settle();
        return top();
    };
    // A taken name stops after the check: a popup and a hint appear, and no update goes out.
    EXPECT_EQ(change(ReturnCode::AlreadyExisted, ReturnCode::OK), "E_LPopupOk");
    EXPECT_EQ(question, "The first change of your name is free, each later one costs 100 gold. Change it?");
    EXPECT_FALSE(sent);
    EXPECT_EQ(editor->Hint->text(), "This name is taken.");
    menus->HidePopupOk();
    // The name passes the check, but the update is refused for lack of gold, which leads to a
    // dialog with a choice instead of a plain message.
    EXPECT_EQ(change(ReturnCode::OK, ReturnCode::NotEnoughGold), "E_LPopupConfirm");
    menus->HidePopupConfirm();
    EXPECT_EQ(change(ReturnCode::OK, ReturnCode::OK), "E_LUpdateNameRegion");
    EXPECT_EQ(sent->Nickname, "Rook");
    EXPECT_EQ(sent->Region, "");
    EXPECT_EQ(price, 0) << "as the question said";

    // The free change is used up. The signal below brings no account along, and the editor still
    // has to arrive at the full price of 100.
    account->UpdateNameRegion = {0, 0};  // as an order without an answer may have done
    editor->SocketO->OnAccountDataChange->Call(nullptr);
    settle();
    EXPECT_EQ(editor->goldChnageName->text(), "100");
}

TEST_F(EditorTest, PicturesAreWornAtOnceAndThoseThatWereNotSavedCanBeTriedAgain) {
    show();
    auto avatars = list(true);
    // The update fails, so the handler leaves the account as it is and the new avatar remains
    // unsaved.
    update = ReturnCode::InternalServerError;
    avatars->Container->object()->find("Avatar1")->get<Button>()->click();
    avatars->EquipButton->click();
    settle();
    EXPECT_EQ(sent->AvatarId, 1);
    // The border was not touched, and -1 says so.
    EXPECT_EQ(sent->BorderId, -1);
    menus->HidePopupOk();
    update = ReturnCode::OK;
    // The second try needs no new choice in the list: the editor still holds avatar 1 and sends it
    // again.
    editor->ChangeAvatarButton->click();
    settle();
    EXPECT_EQ(sent->AvatarId, 1);
    EXPECT_FALSE(editor->ChangeAvatarButton->object()->isActive()) << "nothing is left to save";
}

TEST_F(EditorTest, PicturesHaveConditions) {
    auto with = [](auto change) {
        auto picture = item(1);
        change(*picture);
        return picture;
    };
    // Each case puts one picture next to the plain avatar 0 and compares its lock text. An empty
    // text means that it can be worn, which is different from null.
    struct {
        Ref<AvatarItem> item;
        const char* lock;  // null: it is not in the list
    } cases[]{{item(1), ""},
              {with([](auto& i) { i.LevelUnlock = 2; }), ""},
              {with([](auto& i) { i.LevelUnlock = 5, i.Gold = 10; }), "Reach level 5 or higher"},
              {with([](auto& i) { i.Gold = 10; }), "Buy with gold"},
              {with([](auto& i) { i.Id = 7, i.Gold = 10; }), ""},  // bought
              {with([](auto& i) { i.WeaponIds = {44, 45}; }), "Own a Night Heron or a Mountain"},
              {with([](auto& i) { i.Top = 3; }), ""},
              {with([](auto& i) { i.Top = 1; }), "Stay in the top 1 of the leaderboard"},
              {with([](auto& i) { i.Lock = true; }), "Win a jackpot at the slot machine"},
              {with([](auto& i) { i.Hide = true; }), nullptr},
              {with([](auto& i) { i.Id = 7, i.Hide = true; }), ""}};
    // Picture 7 is owned. That lifts the price in one case and brings a hidden picture back into
    // the list in another.
    account->AvatarAndBorder = {7};
    for (auto& c : cases) {
        connection->AvatarItems = {item(0), c.item};
        show();
        auto avatars = list(true);
        // This handler is registered after show() has settled, so the ranks are asked for
        // explicitly below. With the ranks 3 and 10, a picture for the top 3 is open and one for
        // the top 1 is not.
        avatars->SocketI->GetTopDCLeaderBoard->Register([] {
            auto held = answer<GetTopDCLeaderboardResponseData>();
            held->Data->Tops = List<int32_t>{3, 10};
            return held;
        });
        avatars->GetTopDCLeaderboard();
        settle();
        auto cell = avatars->Container->object()->find("Avatar1");
        // Compares only whether there is a text at all; an empty one is a pointer too and counts
        // as listed.
        EXPECT_EQ(bool(cell), bool(c.lock));
        if (cell) {
            cell->get<Button>()->click();
            EXPECT_EQ(avatars->SelectAvatar->LockTxt->text(), c.lock);
            // Buying is offered if the picture is locked and has a price. The picture for level 5
            // and 10 gold thus names the level and can still be bought.
            EXPECT_EQ(avatars->BuyButton->object()->isActive(), *c.lock && c.item->Gold);
        }
        // Closed before the next round, so that show() builds the lists from the next case.
        menus->HideUpdateNameRegion();
        frame();
    }
}

TEST_F(EditorTest, APictureThatIsNoLongerAllowedGoes) {
    auto veteran = item(6);
    veteran->LevelUnlock = 30;
    connection->AvatarItems = {item(0), veteran};
    // Worn although it needs level 30 and the player has level 2. Opening the editor is enough to
    // send avatar 0, without a click.
    account->AvatartId = 6;
    show();
    EXPECT_EQ(sent->AvatarId, 0);

    auto ribbon = item(7, 1);
    ribbon->LevelUnlock = 30;
    connection->AvatarItems = {item(0), item(32, 1), ribbon};
    account->AvatartId = 0;
    account->BorderId = 7;
    menus->HideUpdateNameRegion();
    frame();
    show();
    // The same for a border. There is no border with id 0 in the list, so 32, the one that remains
    // allowed, has to show as selected.
    EXPECT_EQ(sent->BorderId, 0);
    EXPECT_TRUE(list(false)
                    ->Container->object()
                    ->find("Avatar32")
                    ->get<C_AvatarListItem>()
                    ->SelectObject->isSelfActive());
}

// ---- which account

TEST_F(ProfileTest, TheStartAsksOnlyWhoHasSeveralAccounts) {
    // None, one, and more accounts than the screen has entries for.
    for (int amount : {0, 1, 6}) {
        auto accounts = make<GetAccountsResponseData>();
        accounts->UserInfos = List<Ref<UserInfo>>::empty();
        for (int i = 0; i < amount; ++i) {
            accounts->UserInfos.add(make<UserInfo>());
            accounts->UserInfos[i]->AccountID = std::to_string(i);
        }
        menus->ShowSelectAccount();
        auto screen = w.find<C_LSelectAccount>();
        Text selected;
        screen->SocketI->GetAccounts->Register([&](Ref<GetAccountRequestData>) { return answer(accounts); });
        screen->SocketI->SelectAccount->Register([&](Ref<SelectAccountRequestData> request) {
            selected = request->AccountId;
            // Refuses the account and sends no data, so the path after a failed choice is tested.
            return answer(Ref<SelectAccountResponseData>(), ReturnCode::AccountIsInvalid);
        });
        settle();
        EXPECT_EQ(open(), amount > 1 ? "MainMenu SelectAccount" : "MainMenu") << amount;
        // With no account or a single one the screen has closed by itself, and there is nothing to
        // click.
        if (amount < 2) continue;
        // Six accounts, but five entries.
        EXPECT_EQ(w.findAll<AccNumberItem>().size(), 5);
        // The third entry, which carries the id 2 because the ids above count from 0.
        screen->users[2]->object()->get<Button>()->click();
        settle();
        EXPECT_EQ(selected, "2");
        EXPECT_EQ(open(), "MainMenu SelectAccount PopupOk") << "that it is damaged";
        w.find<C_LPopupOk>()->btn_Ok->click();
        settle();
        // Confirming the message closes the choice of account along with it.
        EXPECT_EQ(open(), "MainMenu");
    }
}

}
