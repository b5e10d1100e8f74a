/*
 * Shows one leaderboard at a time, with the player's own row beside it. Toggles, map buttons and a
 * renewed account lead to SelectBoard, which makes sure of the account, asks the server through
 * Load and hands the answer to Show. The friends' board first needs the player's id and the
 * friends' ids, which arrive as messages on the handlers set in SocketLink. These steps share
 * score, myRegion, AccountInfo and FriendIDs.
 */
#include "screens/social/ranking/C_LLeaderBoard.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/social/PlayerName.h"
#include "services/NotificationManager.h"
#include "state/Config.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Gifts.h"
#include "state/queries/Times.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_FacebookManager);
REGISTER_COMPONENT(C_LLeaderBoard, OPERATION(Select_Map), OPERATION(Info_M));

void C_FacebookManager::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- opening

void C_LLeaderBoard::SocketLink() {
    SocketO->FacebookID->Register({this, &C_LLeaderBoard::OnFacebookID});
    SocketO->FriendID->Register({this, &C_LLeaderBoard::OnFriendID});
    // LoadAnew reads toggles and changes widgets, so it is handed to the main thread instead of
    // running where the message was published.
    SocketO->OnAccountRenewed->Register(
        [this] { TimeManager::ExecuteOnMainThread({this, &C_LLeaderBoard::LoadAnew}); });
}

// The names of the maps must be written first, because Name_map copies its text from the first of
// them, which matches the starting score of 0. The world board is then asked for outright, without
// waiting for a toggle to change.
void C_LLeaderBoard::OnComponentCreate() {
    context = make<LeaderBoardScrollViewContext>();
    context->OnViewProfile = {this, &C_LLeaderBoard::ShowProfile};
    for (auto& panel : {FacebookPnl, ListMap, InfoMap, MyPlayer, Nobody}) panel->setActive(false);
    for (int i = 0; i < List_Name_map.size(); ++i)
        List_Name_map[i]->setText(ConfigDataHelper::GetDunecrestRankNameByScore(i));
    Name_map->setText(at(List_Name_map, 0) ? List_Name_map[0]->text() : Text(""));
    startRoutine(ShowClock());
    CountDown();
    Connect();
    SelectBoard(Board::World);
}

void C_LLeaderBoard::Connect() {
    if (FacebookBtn) FacebookBtn->onClick.add({SocketO->GetFriendID, &TED_VoidMessage<>::Publish});
    if (back) back->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    // The position of a button is the number of its map: the third button sets score to 2 and
    // shows the name in List_Name_map[2]. Switching off is reported too, hence the test of on.
    for (int i = 0; i < mapBtns.size(); ++i)
        mapBtns[i]->onChange.add([this, i](bool on) {
            if (on) SelectScore(i);
        });
    auto connect = [this](const Ref<Toggle>& toggle, Board board) {
        toggle->onChange.add([this, board](bool on) {
            if (on) SelectBoard(board);
        });
    };
    connect(WorldBtn, Board::World);
    connect(ContryBtn, Board::Country);
    connect(FriendBtn, Board::Friends);
}

void C_LLeaderBoard::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// The same button opens and closes: a double click only opens.
static void toggle(SceneObject& panel) {
    takeRepeats();
    panel.setActive(!panel.isSelfActive());
}
void C_LLeaderBoard::Select_Map() { toggle(*ListMap); }
void C_LLeaderBoard::Info_M() { toggle(*InfoMap); }

// ---- asking for a board

void C_LLeaderBoard::SelectScore(int map) {
    score = map;
    if (auto name = at(List_Name_map, map)) Name_map->setText(name->text());
    LoadAnew();
}

// This is done also when the account was fetched anew: so it is after midnight, and a new week may have
// begun.
void C_LLeaderBoard::LoadAnew() {
    // The friends' board is left as it is: its request carries ids and no map, so another score
    // would not change the question.
    if (WorldBtn->isOn())
        SelectBoard(Board::World);
    else if (ContryBtn->isOn())
        SelectBoard(Board::Country);
}

// LoadAccount comes first because the country request copies myRegion when its lambda is made. The
// map is copied too, so a later tap does not alter a question already on its way.
void C_LLeaderBoard::SelectBoard(Board board) {
    LoadAccount();
    if (board == Board::World)
        Load(board, [ask = SocketI->GetLeaderboardWorld, map = score] { return ask->Call(map); });
    else if (board == Board::Country)
        Load(board, [ask = SocketI->GetLeaderboardCountry, map = score, region = myRegion] {
            return ask->Call(map, region);
        });
    else
        LoadFriends();
}

// The first complete answer is kept, and later calls return at once. After a failure AccountInfo
// stays null and myRegion keeps its value, "None" at the start, so the next SelectBoard tries
// again.
void C_LLeaderBoard::LoadAccount() {
    if (AccountInfo) return;
    auto answer = SocketI->GetAccount->Call();
    if (!answer || !answer->Data || !answer->Data->AccountInfo) return;
    AccountInfo = answer->Data;
    myRegion = AccountInfo->AccountInfo->Region;
}

template <class F> void C_LLeaderBoard::Load(Board board, F ask) {
    loadFromServer(this, ask)->then(
        [this, board](Ref<GetLeaderboardResponseData> data) { Show(board, *data); });
}

// ---- friends

void C_LLeaderBoard::LoadFriends() {
    // There are three outcomes. Without an id from the account or the config, FacebookPnl replaces
    // the board; with an id but no friends' ids, those are asked for, and OnFriendID leads back
    // here; with both, the board is loaded.
    if (FacebookID.isEmpty() && AccountInfo) FacebookID = AccountInfo->AccountInfo->FacebookID;
    if (FacebookID.isEmpty()) FacebookID = Config::GetFacebookID();
    if (FacebookID.isEmpty()) {
        FacebookPnl->setActive(true);
        Nobody->setActive(false);
        scrollView->object()->setActive(false);
        MyPlayer->setActive(false);
    } else if (!FriendIDs || FriendIDs.isEmpty())
        SocketO->GetFriendID->Publish();
    else
        Load(Board::Friends,
             [ask = SocketI->GetLeaderboardFriend, ids = FriendIDs] { return ask->Call(ids); });
}

// Once an id is known, another is ignored. The answer to the linking is kept because OnFriendID
// decides by its return code.
void C_LLeaderBoard::OnFacebookID(Text id, Text email) {
    if (!FacebookID.isEmpty()) return;
    FacebookID = id;
    SocketO->ShowLoading->Publish();
    LinkDeviceToFacebook = SocketI->LinkDeviceToSocial->Call(id, email, ConnectSocialType::Facebook);
    SocketO->HideLoading->Publish();
}

void C_LLeaderBoard::OnFriendID(List<Text> ids) {
    // The copy keeps the sender's list free of the player's own id. With that id added the list is
    // not empty, so LoadFriends goes on to the request instead of asking for ids again.
    FriendIDs = ids ? ids.copy() : List<Text>::empty();
    if (!FacebookID.isEmpty()) FriendIDs.add(FacebookID);
    // If nothing was linked here, as when the id came from the account, that counts as OK.
    auto code = LinkDeviceToFacebook ? LinkDeviceToFacebook->ReturnCode : ReturnCode::OK;
    if (code == ReturnCode::AlreadyLinked)
        SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::LoadOldAccount);
    else if (code == ReturnCode::OK)
        SelectBoard(Board::Friends);
}

// ---- showing a board

void C_LLeaderBoard::Show(Board board, const GetLeaderboardResponseData& data) {
    FacebookPnl->setActive(false);
    scrollView->object()->setActive(true);
    ShowRows(board, data.Leaderboards);
    MyPlayer->setActive(bool(data.PlayerInfo || AccountInfo));
    // Rank counts from 0. The loop runs backwards without stopping, so the better place wins if a
    // name occurs twice: matches at 7 and 4 leave 4, shown as 5. Without a match the server's Rank
    // stands.
    if (auto& me = data.PlayerInfo) {
        auto players = orEmpty(data.Leaderboards);
        for (int i = players.size() - 1; i >= 0; --i)
            if (players[i]->DisplayName == me->DisplayName) me->Rank = i;
        return ShowMyself(board, *me);
    }
    if (!AccountInfo) return;
    auto& account = *AccountInfo->AccountInfo;
    PlayerInfoLeaderboard me;
    me.DisplayName = account.NickName;
    me.CountryName = account.Region;
    // No place is known for a row made from the account alone; ShowMyself writes "..." for -1.
    me.Rank = -1;
    me.Level = account.Level;
    me.AvatarId = account.AvatartId;
    me.BorderId = account.BorderId;
    ShowMyself(board, me);
}

void C_LLeaderBoard::ShowRows(Board board, const List<Ref<PlayerInfoLeaderboard>>& players) {
    auto rows = List<Ref<LeaderBoardCellDto>>::empty();
    for (auto& player : orEmpty(players)) {
        auto row = make<LeaderBoardCellDto>();
        // The size before adding is the place from 0, used for gold and sprites: the third player
        // has place 2, Index 3 and indexSpriteSource[2].
        int place = rows.size();
        row->Index = place + 1;
        row->AvatarUrl = player->AvatarURL;
        row->Name = player->DisplayName;
        row->Region = player->CountryName;
        row->RankPoint = ToText(player->RankPoint);
        row->Level = std::to_string(player->Level);
        row->AccountId = player->AccountId;
        row->Gold = GoldOf(board, place, player->RankPoint);
        row->AvatarId = player->AvatarId;
        row->BorderId = player->BorderId;
        row->indexSprite = at(indexSpriteSource, place);
        rows.add(row);
    }
    Nobody->setActive(rows.isEmpty());
    scrollView->UpdateData(rows, context);
    scrollView->UpdateSelection(0);
}

int C_LLeaderBoard::GoldOf(Board board, int place, int points) const {
    if (board == Board::Friends) return 0;
    return board == Board::World ? ConfigDataHelper::GetGoldWorldRewardByIndex(score, place, points)
                                 : ConfigDataHelper::GetGoldCountryRewardByIndex(score, place, points);
}

void C_LLeaderBoard::ShowMyself(Board board, const PlayerInfoLeaderboard& me) {
    IndexTxt->setText(me.Rank == -1 ? "..." : std::to_string(me.Rank + 1));
    ShowName(NameTxt, me.DisplayName);
    LevelTxt->setText(std::to_string(me.Level));
    RankPoint->setText(ToText(me.RankPoint));
    // An empty country leaves the region as it was; any other also becomes the region of the next
    // country request.
    if (!me.CountryName.isEmpty()) {
        myRegion = me.CountryName;
        MyRegionTxt->setText(UITextContent::GetI2(myRegion));
    }
    ShowPlayer(AvatarImg, me.AvatarId, BorderImg, me.BorderId, RegionImg, myRegion);
    int gold = GoldOf(board, me.Rank, me.RankPoint);
    GoldTxt->setText(gold ? ToText(gold) : Text(""));
    GoldTImg->setEnabled(gold != 0);
}

void C_LLeaderBoard::ShowProfile(Ref<PlayerInfoLeaderboard> player, Vec3 place) {
    SocketO->ShowPopupListButton->Publish(player, place);
}

// ---- when the boards start anew

static Text red(const Text& text) { return "<color=#C30000>" + text + "</color>"; }

// Passes itself on as the callback, so that another run works out the next date from the cron
// trigger again. Without a config or a next date the labels keep their text and no countdown
// starts.
void C_LLeaderBoard::CountDown() {
    auto rewards = ConfigDataHelper::GetTopRewardConfig();
    auto next =
        rewards ? NotificationManager::CronNextSchedule(rewards->CronTrigger, RequestResponeHandler::UtcNow())
                : std::nullopt;
    if (!next) return;
    desText->setText(Format(UITextContent::ResetRankDes(), red(MonthFirst(*next))));
    startRoutine(ConfigDataHelper::CountDown(next, dayText, resetRankCountDownText,
                                             {this, &C_LLeaderBoard::CountDown}));
}

Routine C_LLeaderBoard::ShowClock() {
    for (;;) {
        auto now = RequestResponeHandler::UtcNow();
        des2Text->setText(red(TwelveHourClock(now) + " " + MonthFirst(now)));
        // Gives control back between two updates; the loop itself has no end.
        co_await ConfigDataHelper::WaitForOneSeConds;
    }
}

}
