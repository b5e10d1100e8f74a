/*
 * Fills a list of players and reports taps on its rows. A screen passes rows and a context to
 * UpdateData; each cell keeps both, draws its row, and on a tap turns it back into a
 * PlayerInfoLeaderboard for the context's OnViewProfile. The free functions build, sort and draw
 * players for screens that share this look.
 */
#include "screens/social/ranking/LeaderBoardScrollView.h"
#include "assets/AssetsManager.h"
#include "config/model/Leaderboards.h"
#include "engine/device/Phone.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "screens/social/PlayerName.h"
#include "state/ExtendedPlayerData.h"
#include "text/Casing.h"
#include "text/Format.h"
#include <unicode/coll.h>

namespace game {

REGISTER_COMPONENT(LeaderBoardScrollView);
REGISTER_COMPONENT(LeaderBoardCell);

// The place is taken over unchanged as Index. Gold and indexSprite keep their defaults, 0 and
// null, so a cell shows neither a prize nor a sprite for such a row.
Ref<LeaderBoardCellDto> RowOf(const PlayerInfoLeaderboard& player, int place) {
    auto row = make<LeaderBoardCellDto>();
    row->Index = place;
    row->AvatarUrl = player.AvatarURL;
    row->Name = player.DisplayName;
    row->Region = player.CountryName;
    row->RankPoint = ToText(player.RankPoint);
    row->Level = ToText(player.Level);
    row->AccountId = player.AccountId;
    row->State = player.State;
    row->IsOnline = player.Online;
    row->AvatarId = player.AvatarId;
    row->BorderId = player.BorderId;
    return row;
}

// Names are compared by the rules of the phone's language. Equal names fall back to the account
// id, which keeps the order definite; without a collator, names count as equal and the id decides
// among players of the same presence.
void SortByPresence(const List<Ref<PlayerInfoLeaderboard>>& players) {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> alphabet(
        icu::Collator::createInstance(phone().language.str().c_str(), error));
    std::ranges::sort(players.span(), [&](auto& one, auto& other) {
        if (one->Online != other->Online) return one->Online;
        auto order = alphabet
                         ? alphabet->compareUTF8(one->DisplayName.view(), other->DisplayName.view(), error)
                         : UCOL_EQUAL;
        return order == UCOL_EQUAL ? one->AccountId.view() < other->AccountId.view() : order == UCOL_LESS;
    });
}

// On a screen of 1000 by 500, a pointer at (250, 250) gives (0.25, 0.5, 0).
Vec3 PointerInView() {
    return {Input::get().pointer() / Vec2(float(phone().screen.width), float(phone().screen.height)), 0};
}

void LeaderBoardScrollView::UpdateData(const List<Ref<LeaderBoardCellDto>>& rows,
                                       Ref<LeaderBoardScrollViewContext> context) {
    setContext(context);
    setRecords(rows);
}

// The index counts from 0 in the rows last given to UpdateData, whereas Index in a leaderboard row
// counts from 1.
void LeaderBoardScrollView::UpdateSelection(int index) {
    scroller()->scrollTo(index, 0.4f);
    refresh();
}

void ShowPlayer(const Ref<Image>& avatar, int avatarId, const Ref<Image>& border, int borderId,
                const Ref<Image>& flag, const Text& region) {
    auto assets = AssetsManager::Instance();
    if (!assets) return;
    if (avatar) avatar->setPicture(assets->GetSpriteAvatarById(avatarId));
    if (flag) flag->setPicture(assets->GetSpriteFlagByName(region));
    if (!border) return;
    // Enabled is set both ways, so a border hidden for id 0 comes back when the same widget gets a
    // player who has one. Border pictures come from the same lookup as avatars.
    border->setEnabled(borderId != 0);
    if (borderId) border->setPicture(assets->GetSpriteAvatarById(borderId));
}

void LeaderBoardCell::onContext(const Ref<Object>& context) {
    context_ = context.as<LeaderBoardScrollViewContext>();
}

// Optional parts are switched off as well as on, so that a cell given another record keeps no
// sprite or gold from the one before.
void LeaderBoardCell::onRecord(const Ref<Object>& record) {
    player_ = record.as<LeaderBoardCellDto>();
    auto& player = *player_;
    ShowName(NameTxt, player.Name);
    LevelTxt->setText(player.Level);
    RankPointTxt->setText(player.RankPoint);
    ShowPlayer(AvatarImg, player.AvatarId, BorderImg, player.BorderId, RegionImg, player.Region);
    object()->get<Image>()->setStyle(player.Index % 2 ? "row-odd" : "row-even");
    if (IndexTxt) {
        IndexTxt->setText(std::to_string(player.Index));
        IndexTxt->setColor(player.indexSprite ? Color(0, 0, 0) : Color());  // on gold, silver and bronze
    }
    if (IndexImg) {
        IndexImg->object()->setActive(bool(player.indexSprite));
        IndexImg->setPicture(player.indexSprite);
    }
    if (GoldTxt) GoldTxt->setText(ToText(player.Gold));
    if (Gold) Gold->setActive(player.Gold > 0);
}

void LeaderBoardCell::onPointerClick(const PointerEvent& event) {
    // The player's own row does not react. The null tests must come first, since a tap needs both
    // a record and a context.
    if (!player_ || !context_ || player_->AccountId == player().AccountID) return;
    auto info = make<PlayerInfoLeaderboard>();
    info->DisplayName = player_->Name;
    info->AvatarURL = player_->AvatarUrl;
    info->CountryName = player_->Region;
    info->RankPoint = std::atoi(player_->RankPoint.str().c_str());
    info->Rank = player_->Index;
    info->Level = std::atoi(player_->Level.str().c_str());
    info->AccountId = player_->AccountId;
    info->State = player_->State;
    info->Online = player_->IsOnline;
    info->AvatarId = player_->AvatarId;
    info->BorderId = player_->BorderId;
    auto& screen = phone().screen;
    Vec2 place = event.position / Vec2(float(screen.width), float(screen.height));
    // A tap at 0.2 opens at 0.5 and one at 0.565 at 0.865, while one at 0.6 stays where it is.
    if (place.x <= 0.565f) place.x += 0.3f;  // what opens there hangs to the left of it: not over the name
    context_->OnViewProfile(info, {place, 0});
}

}
