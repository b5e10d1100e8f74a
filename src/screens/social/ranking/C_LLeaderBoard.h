#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/social/ranking/LeaderBoardScrollView.h"
#include "wiring/holders/MailHolders.h"
#include "wiring/holders/ServiceHolders.h"

namespace game {

// Where a screen asks for the player's friends in a social network. No network is connected: nobody answers.
class C_FacebookManager : public TMK_UIComponent {
    COMPONENT(C_FacebookManager, TMK_UIComponent);
    INPUTS(SocketI_FacebookManager);
    OUTPUTS(SocketO_FacebookManager);

public:
    void OnComponentDestroy() override;
};

// The best players of the defence mode, a board for each region of the map: of the world, of the player's
// country, and of friends.
class C_LLeaderBoard : public TMK_UIComponent {
    COMPONENT(C_LLeaderBoard, TMK_UIComponent);
    INPUTS(SocketI_LeaderBoard);
    OUTPUTS(SocketO_LeaderBoard);
    FIELD(scrollView, Ref<LeaderBoardScrollView>);
    FIELD(Nobody, Ref<SceneObject>);  // stands in for an empty board
    OPTIONAL_FIELD(back, Ref<Button>);
    OPTIONAL_FIELD(FacebookBtn, Ref<Button>);  // connects with the social network
    FIELD(FacebookPnl, Ref<SceneObject>);      // instead of the board, while there is none
    // ---- which board
    FIELD(WorldBtn, Ref<Toggle>);
    FIELD(ContryBtn, Ref<Toggle>);
    FIELD(FriendBtn, Ref<Toggle>);
    FIELD(mapBtns, List<Ref<Toggle>>);
    FIELD(List_Name_map, List<Ref<Label>>);
    FIELD(Name_map, Ref<Label>);
    FIELD(ListMap, Ref<SceneObject>);
    FIELD(InfoMap, Ref<SceneObject>);
    // ---- the player's own row
    FIELD(MyPlayer, Ref<SceneObject>);
    FIELD(MyRegionTxt, Ref<Label>);
    FIELD(IndexTxt, Ref<Label>);
    FIELD(NameTxt, Ref<Label>);
    FIELD(AvatarImg, Ref<Image>);
    FIELD(BorderImg, Ref<Image>);
    FIELD(RegionImg, Ref<Image>);
    FIELD(LevelTxt, Ref<Label>);
    FIELD(RankPoint, Ref<Label>);
    FIELD(GoldTxt, Ref<Label>);
    FIELD(GoldTImg, Ref<Image>);
    // ---- when the boards start anew
    FIELD(resetRankCountDownText, Ref<Label>);
    FIELD(dayText, Ref<Label>);
    FIELD(desText, Ref<Label>);
    FIELD(des2Text, Ref<Label>);
    FIELD(indexSpriteSource, List<Ref<Sprite>>);  // for the first places

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void Select_Map();  // opens and closes the list of maps
    void Info_M();      // what the boards are about

private:
    enum class Board { World, Country, Friends };
    void Connect();
    void SelectBoard(Board board);
    void SelectScore(int map);
    void LoadAnew();
    void LoadAccount();
    template <class F> void Load(Board board, F ask);
    void LoadFriends();
    void Show(Board board, const GetLeaderboardResponseData& data);
    void ShowRows(Board board, const List<Ref<PlayerInfoLeaderboard>>& players);
    void ShowMyself(Board board, const PlayerInfoLeaderboard& me);
    int GoldOf(Board board, int place, int points) const;
    void ShowProfile(Ref<PlayerInfoLeaderboard> player, Vec3 place);

    void OnFacebookID(Text id, Text email);
    void OnFriendID(List<Text> ids);

    void CountDown();
    Routine ShowClock();

    Ref<LeaderBoardScrollViewContext> context;
    Ref<GetAccountResponseData> AccountInfo;
    Response<LinkDeviceToSocialResponseData> LinkDeviceToFacebook;
    Text FacebookID, myRegion = "None";
    List<Text> FriendIDs;
    int score = 0;  // of the region whose boards show
};

}
