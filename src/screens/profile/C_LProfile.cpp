/*
 * Shows the profile of the player or of somebody else: name, pictures, level, gear, records and
 * stars. ShowOtherProfile() is the way in, and an empty id means the player himself. His data come
 * from separate requests, and account and profile are kept for the next showing. Another player's
 * single answer is reshaped by TakeOther() into the same AccountInfo and ProfileInfo, so both
 * kinds pass through the same display methods. Since answers may arrive after the screen has
 * changed over, IsOwn() is asked again before they are used.
 */
#include "screens/profile/C_LProfile.h"
#include "assets/AssetBundleLoading.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Rewards.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "widgets/ServerRequest.h"
#include "widgets/items/Render3D.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LProfile);

void C_LProfile::SocketLink() {
    auto& o = *SocketO;
    using C = C_LProfile;
    o.ShowOtherProfile->Register({this, &C::ShowOtherProfile});
    o.OnAccountDataChange->Register({this, &C::OnAccountDataChange});
    o.OnWeaponChange->Register({this, &C::OnWeaponChange});
    o.ViewArsenalAccessoryWithWeaponInfo->Register({this, &C::ViewArsenalAccessoryWithWeaponInfo});
    o.ViewArsenalShieldWithArmorInfo->Register({this, &C::ViewArsenalShieldWithArmorInfo});
    o.ViewArsenalTurretWithTurretInfo->Register({this, &C::ViewArsenalTurretWithTurretInfo});
}

void C_LProfile::OnComponentCreate() {
    using C = C_LProfile;
    EditProfileButton->onClick.add({SocketO->ShowUpdateNameAndRegion, &TED_VoidMessage<>::Publish});
    if (arsenalBtn) arsenalBtn->onClick.add({this, &C::ArsenalClicked});
    if (arsenalBtn2) arsenalBtn2->onClick.add({this, &C::Arsenal2Clicked});
    if (arsenalBtn3) arsenalBtn3->onClick.add({this, &C::Arsenal3Clicked});
    // A click on a preview ends in the same methods as the socket's messages, so the rule for own
    // and foreign gear stands in one place.
    for (auto& preview : orEmpty(gearPreviews)) {
        preview->SocketO_ShowArsenalAccessoryWithWeaponInfo->AddListener(
            {this, &C::ViewArsenalAccessoryWithWeaponInfo});
        preview->SocketO_ShowArsenalTurretWithTurretInfo->AddListener(
            {this, &C::ViewArsenalTurretWithTurretInfo});
    }
}

void C_LProfile::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- whose profile

void C_LProfile::ShowOtherProfile(Text accountId) {
    bool isOwn = accountId.isEmpty();
    // Going from one's own profile to one's own keeps both, and ShowOwnProfile() can draw them at
    // once. From one stranger to the next they also stay, until TakeOther() replaces them.
    if (isOwn != IsOwn()) AccountInfo = nullptr, ProfileInfo = nullptr;  // they are somebody else's
    EditProfileGO->setActive(isOwn);
    if (DimFxObj) DimFxObj->setActive(!isOwn);
    if (auto assets = AssetsManager::Instance()) CharacterImage->setPicture(assets->GetTexture());
    if (isOwn)
        ShowOwnProfile();
    else
        HandleGetOtherProfile(accountId);
}

// Asks the server on a worker; `take` gets what it says, while the screen still shows the player himself.
template <class M, class Take> static void fetch(C_LProfile* screen, const Ref<M>& request, Take take) {
    // The callers' `take` holds the screen as a plain pointer, so `self` has to be tested before
    // it is called. An answer without data is dropped, and the screen stays as it is.
    startFuture([request] { return ask(request); })->onSuccess([self = Ref(screen), take](auto answer) {
        if (self && answer && answer->Data) take(answer->Data);
    });
}

void C_LProfile::ShowOwnProfile() {
    // Wraps a display step so that IsOwn() is tested when the answer arrives, not when it is asked
    // for. Otherwise a late answer about the player would overwrite the profile of somebody he has
    // opened meanwhile.
    auto ifOwn = [this](auto show) {
        return [this, show](auto& data) {
            if (IsOwn()) show(data);
        };
    };
    // Kept data are drawn without a new request. OnAccountDataChange() and OnWeaponChange() keep
    // the account up to date in between.
    if (AccountInfo)
        ShowAccountHUD();
    else
        fetch(this, SocketI->GetAccount, ifOwn([this](const Ref<GetAccountResponseData>& account) {
                  AccountInfo = account;
                  ShowAccountHUD();
              }));
    if (ProfileInfo)
        ShowProfileHUD();
    else
        fetch(this, SocketI->GetProfile, ifOwn([this](const Ref<GetProfileResponseData>& profile) {
                  ProfileInfo = profile;
                  ShowProfileHUD();
              }));
    // The stars are not kept, so they are asked for at each showing.
    fetch(this, SocketI->GetDunecrestProcess,
          ifOwn([this](const Ref<GetDunecrestProcessResponseData>& process) { ShowStar(process->Star); }));
}

void C_LProfile::HandleGetOtherProfile(const Text& accountId) {
    auto request = make<GetOtherProfileRequestData>();
    request->AccountId = accountId;
    loadFromServer(this, SocketI->GetOtherProfile, request)
        ->then([this](Ref<GetOtherProfileResponseData> other) {
            // The player may have gone back to his own profile while this was loading, and the
            // answer must not replace it.
            if (!IsOwn()) TakeOther(other);
        });
}

void C_LProfile::TakeOther(const Ref<GetOtherProfileResponseData>& other) {
    PreviewGear(*other);
    // The answer is flat, while the display methods and the equipment queries expect an account
    // inside a GetAccountResponseData. Names differ in places: DisplayName becomes NickName, and
    // AvatarId becomes AvatartId. A field that ShowAccountHUD() starts to use must be copied here
    // too, or it stays at its default for other players.
    auto account = make<game::AccountInfo>();
    account->NickName = other->DisplayName;
    account->Level = other->Level;
    account->Exp = other->Exp;
    account->Rank = other->Rank;
    account->Region = other->Region;
    account->FacebookID = other->FacebookID;
    account->AvatartId = other->AvatarId;
    account->BorderId = other->BorderId;
    AccountInfo = make<GetAccountResponseData>();
    AccountInfo->AccountInfo = account;
    AccountInfo->WeaponInfos = other->WeaponInfos;
    AccountInfo->ArmorInfos = other->ArmorInfos;
    AccountInfo->TurretInfos = other->TurretInfos;
    // The answer itself serves as the profile, so nothing has to be copied for ShowProfileHUD().
    ProfileInfo = other;
    ShowAccountHUD();
    ShowProfileHUD();
    ShowStar(other->Star);
}

// The menu's turret shows what the other player fights with.
void C_LProfile::PreviewGear(const GetOtherProfileResponseData& other) {
    // Gives the first weapon that is both equipped and among `ids`, or null. Several weapons can
    // be equipped at once, one gun and one launcher for example, so the state alone does not tell
    // which is meant.
    auto equipped = [&](const List<int>& ids) -> Ref<WeaponInfo> {
        for (auto& weapon : orEmpty(other.WeaponInfos))
            if (weapon->WeaponState == WeaponState::Equipped && ids && ids.contains(weapon->WeaponID))
                return weapon;
        return nullptr;
    };
    // A WeaponEquipped other than 0 names the primary weapon directly. With 0 the equipped machine
    // gun stands in.
    auto primary = other.WeaponEquipped ? find(other.WeaponInfos, &WeaponInfo::WeaponID, other.WeaponEquipped)
                                        : equipped(ConfigDataHelper::GetMachineGuns());
    // Without an equipped turret nothing is published. The weapons may be null in the message, so
    // its receivers must expect that.
    if (auto turret = find(other.TurretInfos, &TurretInfo::TurretState, TurretState::Equipped))
        SocketO->ShowTurretInfos->Publish(turret, primary, equipped(ConfigDataHelper::GetRocketLaunchers()));
    auto assets = AssetsManager::Instance();
    // Progress is followed only for a primary weapon that HaveFmWeapon() does not report as there.
    if (primary && assets && !assets->HaveFmWeapon(primary->WeaponID))
        assets->AddWeaponListener(primary->WeaponID, {this, &C_LProfile::DonwloadProgress});
}

void C_LProfile::DonwloadProgress(float value) {
    AssetBundleLoading->SetValue(value);
    // Compares with exactly 1, so the bar stays at 0.99 and goes only with the final report.
    if (value == 1) AssetBundleLoading->HideThis();
}

// ---- the account

void C_LProfile::ShowAccountHUD() {
    // OnAccountDataChange() stores the data of an answer untested, so null can get here. The
    // screen then keeps what it showed.
    if (!AccountInfo || !AccountInfo->AccountInfo) return;
    auto& account = *AccountInfo->AccountInfo;
    ShowPictures(account);
    DisplayNameTxt->setText(account.NickName);
    // An account without a rank clears the text, so that the points of the player shown before do
    // not remain.
    if (RankPointTxt) RankPointTxt->setText(account.Rank ? ToText(account.Rank->RankPoint) : "");
    if (RegionTxt) {
        RegionTxt->setUnderstandsTags(false);  // another player's comes from outside
        RegionTxt->setText(account.Region);
    }
    LevelTxt->setText(ToText(account.Level));
    ShowExp(account);
    ShowGear();
}

void C_LProfile::ShowPictures(const game::AccountInfo& account) {
    auto assets = AssetsManager::Instance();
    if (!assets) return;
    RegionImg->setPicture(assets->GetSpriteFlagByName(account.Region));
    // Border 0 is none. Setting null removes the border of the player shown before.
    BorderImg->setPicture(account.BorderId ? assets->GetSpriteAvatarById(account.BorderId) : nullptr);
    // A Facebook picture goes before the chosen avatar. Without one, avatar 0 is a valid choice,
    // and only a negative id leaves the picture unchanged.
    if (account.FacebookID.isEmpty()) {
        if (account.AvatartId >= 0) AvatarImg->setPicture(assets->GetSpriteAvatarById(account.AvatartId));
    } else if (IsOwn()) {
        assets->GetSpriteAvatarByFacebookId(AvatarImg, account.FacebookID, false);
    } else {
        assets->GetSpriteOtherAvatarByFacebookId(AvatarImg, account.FacebookID);
    }
}

void C_LProfile::ShowExp(const game::AccountInfo& account) {
    // The goal stands in the entry of the level to be reached. At level 7 with 150 points and an
    // entry of 200 for level 8, the bar is filled to 0.75 and the text is 150/200. At the highest
    // level there is no next entry, so that level's own goal is shown as reached, such as 900/900.
    auto next = ConfigDataHelper::GetLevelUpRewardByLevel(account.Level + 1);
    auto goal = next ? next : ConfigDataHelper::GetLevelUpRewardByLevel(account.Level);
    // With an entry for neither level there is nothing to measure against, and the bar and its
    // text stay as they are.
    if (!goal) return;
    int have = next ? account.Exp : goal->Exp;  // full at the highest level
    // A goal of 0 counts as reached, which also avoids dividing by zero.
    ExpImg->setFill(goal->Exp ? float(have) / float(goal->Exp) : 1);
    ExpTxt->setText(Format("{0}/{1}", have, goal->Exp));
}

void C_LProfile::ShowGear() {
    // The places are fixed: machine gun, rocket launcher, turret. With fewer than three previews
    // none is updated, as the indexes below would run past the end.
    if (count(gearPreviews) < 3) return;
    UpdateWeaponRender3D(ConfigDataHelper::GetMachineGuns(), *gearPreviews[0]);
    UpdateWeaponRender3D(ConfigDataHelper::GetRocketLaunchers(), *gearPreviews[1]);
    UpdateTurretRender3D(*gearPreviews[2]);
}

void C_LProfile::UpdateWeaponRender3D(const List<int>& ids, Render3D& preview) {
    auto owned = ExtendedPlayerData::GetEquippedDunecrestWeapon(AccountInfo, ids);
    auto weapon = owned ? ConfigDataHelper::GetWeaponById(owned->WeaponID) : nullptr;
    // The preview is switched off when nothing is equipped or the configuration does not know the
    // weapon. Otherwise the gear of the profile shown before would stay in it.
    weapon ? preview.InitWeaponFromPool(weapon, owned) : preview.ActiveRender(false);
}

void C_LProfile::UpdateTurretRender3D(Render3D& preview) {
    auto owned = ExtendedPlayerData::GetEquippedDunecrestTurret2(AccountInfo);
    auto turret = owned ? ConfigDataHelper::GetTurretById(owned->TurretID) : nullptr;
    turret ? preview.InitTurretFromPool(turret, owned) : preview.ActiveRender(false);
}

// ---- what he has achieved

void C_LProfile::ShowProfileHUD() {
    // The account and the profile arrive separately, so this part can still be empty while the
    // account is already on screen.
    if (!ProfileInfo) return;
    auto& profile = *ProfileInfo;
    LastOnlineTxt->setText(TMK_Helper::TimeAgo2(profile.LastActivity));
    TimePlayedTxt->setText(TMK_Helper::GetTimeFormat(float(profile.TimePlayed)));
    HighestRankPointTxt->setText(ToText(profile.HighestRankPoint));
    float longest = 0;  // each round lasts as long as the player does
    for (auto& [level, time] : profile.BestTimeEnd ? profile.BestTimeEnd : Map<int, float>::empty())
        longest = std::max(longest, time);
    // With no rounds, or only rounds of length 0, a plain 0 is shown instead of a formatted time.
    // Rounds of 40 and 95.5 give the format of 95.5.
    HighestRankTimeTxt->setText(longest > 0 ? TMK_Helper::GetTimeFormat(longest) : Text("0"));
}

void C_LProfile::ShowStar(const Map<int, int>& stars) {
    constexpr int FirstOther = 1000;  // levels from here on do not count
    // Without a map the old number stays, while an empty map shows 0.
    if (!stars) return;
    // Levels 1, 2 and 1000 with 3, 2 and 3 stars give 5, since level 1000 is left out.
    int sum = 0;
    for (auto& [level, amount] : stars)
        if (level < FirstOther) sum += amount;
    TotalStarTxt->setText(std::to_string(sum));
}

// ---- gear: one's own in the arsenal, that of others only to look at

void C_LProfile::ArsenalClicked() {
    using Player = ExtendedPlayerData;
    // Before the account has arrived a click does nothing. Both forms are passed, the configured
    // weapon and the owned one, because the method called uses the first for one's own profile and
    // needs both for another's.
    if (AccountInfo)
        ViewArsenalAccessoryWithWeaponInfo(
            ConfigDataHelper::GetWeaponById(Player::GetEquippedDunecrestMachineWeapon(AccountInfo)),
            Player::GetEquippedDunecrestWeapon(AccountInfo, ConfigDataHelper::GetMachineGuns()));
}
void C_LProfile::Arsenal2Clicked() {
    using Player = ExtendedPlayerData;
    if (AccountInfo)
        ViewArsenalAccessoryWithWeaponInfo(
            ConfigDataHelper::GetWeaponById(Player::GetEquippedDunecrestRocketWeapon(AccountInfo)),
            Player::GetEquippedDunecrestWeapon(AccountInfo, ConfigDataHelper::GetRocketLaunchers()));
}
void C_LProfile::Arsenal3Clicked() {
    using Player = ExtendedPlayerData;
    // As with the weapons: the configured turret for one's own arsenal, and the owned one for the
    // view of another player's.
    if (AccountInfo)
        ViewArsenalTurretWithTurretInfo(
            ConfigDataHelper::GetTurretById(Player::GetEquippedDunecrestTurret(AccountInfo)),
            Player::GetEquippedDunecrestTurret2(AccountInfo));
}

// At most one of the two messages goes out. One's own arsenal needs only the weapon, while for
// another player the owned data must come along, so without them nothing opens.
void C_LProfile::ViewArsenalAccessoryWithWeaponInfo(Ref<Weapon> weapon, Ref<WeaponInfo> info) {
    if (weapon && IsOwn()) SocketO->ShowArsenalAccessory->Publish(weapon);
    if (weapon && info && !IsOwn()) SocketO->ShowArsenalAccessoryWithWeaponInfo->Publish(weapon, info);
}
// No button of this screen leads here, only the socket's message.
void C_LProfile::ViewArsenalShieldWithArmorInfo(Ref<Armor> armor, Ref<ArmorInfo> info) {
    if (armor && IsOwn()) SocketO->ShowArsenalShield->Publish(armor);
    if (armor && info && !IsOwn()) SocketO->ShowArsenalShieldWithArmorInfo->Publish(armor, info);
}
void C_LProfile::ViewArsenalTurretWithTurretInfo(Ref<Turret> turret, Ref<TurretInfo> info) {
    if (turret && IsOwn()) SocketO->ShowArsenalTurret->Publish(turret);
    if (turret && info && !IsOwn()) SocketO->ShowArsenalWithTurretInfo->Publish(turret, info);
}

// ---- changes of the player's own account

void C_LProfile::OnAccountDataChange(Response<GetAccountResponseData> answer) {
    // The display is touched only on the main thread. The tests stand inside the task because the
    // screen may be gone, or show somebody else, by the time it runs.
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (!self || !answer || !self->IsOwn()) return;
        // Data may be null here. ShowAccountHUD() then returns early, and the next
        // ShowOwnProfile() asks the server again.
        self->AccountInfo = answer->Data;
        self->ShowAccountHUD();
    });
}

void C_LProfile::OnWeaponChange(List<Ref<WeaponInfo>> weapons) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), weapons] {
        // Without a kept account there is nothing to put the weapons into. They are not remembered
        // for later.
        if (!self || !self->AccountInfo || !self->IsOwn()) return;
        self->AccountInfo->WeaponInfos = weapons;
        // Only the gear depends on the weapons, so the name, pictures and level are not drawn
        // again.
        self->ShowGear();
    });
}

// Hides the content but keeps AccountInfo and ProfileInfo, so uncovering needs no new request.
void C_LProfile::OnCovered(bool isCovered) { ContentObj->setActive(!isCovered); }

}
