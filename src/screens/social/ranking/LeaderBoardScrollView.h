#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game.h"

// A list of players, as the leaderboards, the friends and the lobby show it.
namespace game {

struct AddFriendRequestData;
struct PlayerInfoLeaderboard;
struct UnFriendRequestData;

struct LeaderBoardCellDto : Object {
    int Index = 0;  // place, from 1
    Text AvatarUrl, Name, Region, Level, RankPoint, AccountId;
    FriendType State{};
    bool Ntf = false;
    int Gold = 0;  // that the place earns
    bool IsOnline = false;
    int AvatarId = 0, BorderId = 0;  // 0: no border
    int Tab = 0;
    bool CanBeInvited = false;  // into the lobby
    Ref<Sprite> indexSprite;    // of the first places; null below them
};

Ref<LeaderBoardCellDto> RowOf(const PlayerInfoLeaderboard& player, int place);
void SortByPresence(const List<Ref<PlayerInfoLeaderboard>>& players);  // who is online first, then by name
Vec3 PointerInView();  // 0 to 1: where the popup about a player opens

// Through it, the rows tell what the player does; screens set what they care for.
struct LeaderBoardScrollViewContext : Object {
    Action<void(Ref<AddFriendRequestData>)> OnInviteFriend, OnAddFriend;
    Action<void(Ref<UnFriendRequestData>)> OnUnFriend;
    Action<void(Text)> OnChatWithFriend;                           // account id
    Action<void(Ref<PlayerInfoLeaderboard>, Vec3)> OnViewProfile;  // and where on the screen, 0 to 1
    int SelectedIndex = 0;
};

class LeaderBoardScrollView : public Carousel {
    COMPONENT(LeaderBoardScrollView, Carousel);

public:
    void UpdateData(const List<Ref<LeaderBoardCellDto>>& rows, Ref<LeaderBoardScrollViewContext> context);
    void UpdateSelection(int index);
};

// Portrait, frame and flag of a player. Widgets may be missing.
void ShowPlayer(const Ref<Image>& avatar, int avatarId, const Ref<Image>& border, int borderId,
                const Ref<Image>& flag, const Text& region);

// A row of a leaderboard. A tap asks what to do with its player.
class LeaderBoardCell : public CarouselCell {
    COMPONENT(LeaderBoardCell, CarouselCell);
    OPTIONAL_FIELD(IndexTxt, Ref<Label>);
    OPTIONAL_FIELD(IndexImg, Ref<Image>);
    FIELD(AvatarImg, Ref<Image>);
    FIELD(BorderImg, Ref<Image>);
    FIELD(RegionImg, Ref<Image>);
    FIELD(NameTxt, Ref<Label>);
    FIELD(LevelTxt, Ref<Label>);
    FIELD(RankPointTxt, Ref<Label>);
    OPTIONAL_FIELD(GoldTxt, Ref<Label>);
    OPTIONAL_FIELD(Gold, Ref<SceneObject>);

public:
    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;
    void onPointerClick(const PointerEvent& event) override;

protected:
    Ref<LeaderBoardScrollViewContext> context_;
    Ref<LeaderBoardCellDto> player_;
};

}
