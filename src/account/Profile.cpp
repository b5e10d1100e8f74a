// Profile, name, region, avatar and sign-ins.
#include "account/Common.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Store.h"
#include "config/rules/Quests.h"
#include "framework/dispatch/RequestResponeHandler.h"

namespace game {

// ---- profile

// Balances are left alone while a gift of the day is known: it may have been counted here already.
Response<GetInfoCurrencyResponseData> C_DataManager::GetInfoCurrency() {
    auto answer = change([&] { return ask(SocketI->GetInfoCurrency); });
    // Looked up after the request has returned, so a gift that became known while it was under way
    // counts, too.
    bool giftIsKnown = GetDailyGiftResponseData && GetDailyGiftResponseData->Data;
    if (!answer || AccountDataNull() || giftIsKnown) return answer;
    // The server's balances replace those kept here; nothing is added up.
    accountInfo()->Gold = answer->Gold;
    accountInfo()->Cash = answer->Cash;
    AnnounceBalances();
    return answer;
}

Response<GetProfileResponseData> C_DataManager::GetProfile() {
    static GameMutex oneRequest;
    const OneAsks turn(oneRequest);
    if (!profile_) {
        onceOrNull(profile_, [&] { return ask(SocketI->GetProfile); });
        // Runs after a request and not for a cached profile, whose older numbers would otherwise
        // overwrite what player() has gathered since.
        TakeProfile();
    }
    // The player himself is here, however long ago the answer came.
    if (profile_ && profile_->Data) profile_->Data->LastActivity = RequestResponeHandler::UtcNow();
    return profile_;
}

void C_DataManager::TakeProfile() {
    if (!isOk(profile_) || !profile_->Data) return;
    auto& profile = *profile_->Data;
    // A profile without weapon records is taken as that of a new player.
    player().FirstPlay = !count(profile.WeaponProfiles);
    player().TimePlayed = profile.TimePlayed;
    player().BestTimeEnd = profile.BestTimeEnd;
    // Raised but not lowered: a count of zero does not undo a purchase known from the mailbox.
    if (profile.PaymentCount > 0) player().HavePurchase = true;
}

Response<GetOtherProfileResponseData>
C_DataManager::GetOtherProfile(Ref<GetOtherProfileRequestData> request) {
    // Somebody else's profile changes nothing in this account, so it is asked for without change,
    // and it is not cached either.
    return ask(SocketI->GetOtherProfile, request);
}

// Chosen a second time, the favourite weapon is none any more.
Response<Record> C_DataManager::UpdateWeaponEquipped(Ref<UpdateWeaponEquippedRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpdateWeaponEquipped, request); });
    if (!answer.isOk() || !profile_ || !profile_->Data) return answer;
    int& shown = profile_->Data->WeaponEquipped;
    // With 12 equipped, choosing 12 gives 0, which stands for none, and choosing 15 gives 15. The
    // reference writes the result straight into the cached profile.
    shown = shown == request->ItemId ? 0 : request->ItemId;
    tell(SocketO->OnWeaponEquippedChanged, shown);
    return answer;
}

Response<ClaimRewardsResponseData> C_DataManager::TutorialReward() {
    auto answer = change([&] { return ask(SocketI->TutorialReward); });
    // The step moves on when the reward has been granted; after a failure it stays where it was.
    if (answer.isOk()) player().TutStep = 2;
    return answer;
}

Response<Record> C_DataManager::UpdateRemoveAd() {
    auto answer = change([&] { return ask(SocketI->UpdateRemoveAd); });
    if (answer.isOk() && profile_ && profile_->Data) profile_->Data->ShowAd = true;
    return answer;
}

void C_DataManager::UpdateLastTimePaymentAsync() {
    // Nothing is asked of the server here: the cached profile is brought up to date with a
    // payment, so without a profile there is nothing to do.
    if (!profile_ || !profile_->Data) return;
    auto& profile = *profile_->Data;
    profile.LastTimePayment = DateTime::utcNow();
    ++profile.PaymentCount;
    profile.TimePlayedLastPayment = 0;
    player().HavePurchase = true;
    player().TimePlayed = profile.TimePlayed;
}

Response<Record> C_DataManager::UpdateProcessAccount(Ref<UpdateProcessAccountRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpdateProcessAccount, request); });
    auto* info = accountInfo();
    if (!answer.isOk() || !info) return answer;
    // The score is kept in the account and twice in player(); all three are reset together so that
    // they agree.
    info->DunecrestScore = player().CurrentDunecrestScore = player().DunecrestScore = 0;
    info->Progress = nullptr;
    tell(SocketO->OnAccountLevelChange);
    return answer;
}

// ---- name and region

// The account in the list of this device.
static Ref<UserInfo> summary(const AccountInfo& account) {
    // Null when the list has not been fetched or does not hold this account, so callers test the
    // result. Otherwise it is the entry of the cached list itself, and writing to it changes that
    // list.
    auto& accounts = C_DataManager::GetAccountsResponseData;
    return accounts && accounts->Data
               ? find(accounts->Data->UserInfos, &UserInfo::AccountID, account.AccountID)
               : nullptr;
}

Response<Record> C_DataManager::UpdateNickNameAndRegion(Text name, Text region, int avatarId) {
    auto answer = change([&] { return ask(SocketI->UpdateNickNameAndRegion, name, region, avatarId); });
    if (!answer.isOk()) return answer;
    player().UpdateNameAndReion(name, region, -1, -1);
    GetAccountsResponseData = nullptr;  // the device's list shows the name, too
    return answer;
}

Response<Record>
C_DataManager::UpdateNickNameAndRegionWithGold(Ref<UpdateNicknameAndRegionRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpdateNickNameAndRegionWithGold, request); });
    // The server has accepted the change; the same rules are now applied to the account kept here,
    // which must therefore exist.
    if (answer.isOk() && !AccountDataNull()) UpdateNameAndRegion(*request);
    return answer;
}

void C_DataManager::UpdateNameAndRegion(const UpdateNicknameAndRegionRequestData& request) {
    auto& info = *accountInfo();
    auto prices = config().FeatureConfig ? config().FeatureConfig->E_LUpdateNameRegion : nullptr;
    // What a change costs; the first ones are free.
    auto priceOf = [&](int place) {
        // Asking for the price also uses up a free change, so it may be called just once for each
        // real change. With counters 1 and 0 and prices 100 and 50, a new name is free and leaves
        // 0, while a new region costs 50.
        if (at(info.UpdateNameRegion, place) < 1) return at(prices, place);
        --info.UpdateNameRegion[place];
        return 0;
    };
    auto device = summary(info);
    int cost = 0;
    // An empty name means no change, and neither does the present one count, so sending it again
    // uses up nothing. The region is treated alike.
    if (!request.Nickname.isEmpty() && request.Nickname != info.NickName) {
        cost += priceOf(0);
        info.NickName = request.Nickname;
    }
    if (!request.Region.isEmpty() && request.Region != info.Region) {
        cost += priceOf(1);
        info.Region = request.Region;
    }
    constexpr int Avatar = 2, Border = 3;  // these use up free changes, but cost nothing
    // Compared before the new IDs are stored below; afterwards they would be equal, and no free
    // change would be used up.
    if (request.AvatarId >= 0 && request.AvatarId != info.AvatartId) priceOf(Avatar);
    if (request.BorderId >= 0 && request.BorderId != info.BorderId) priceOf(Border);
    if (request.AvatarId >= 0) info.AvatartId = request.AvatarId;
    if (request.BorderId >= 0) info.BorderId = request.BorderId;
    if (device) {
        device->Name = info.NickName;
        device->Region = info.Region;
        device->AvatarId = info.AvatartId;
        device->BorderId = info.BorderId;
    }
    UpdatePlayerInfo();
    // Name and region are booked as one sum: 100 and 50 make a single expense of 150, with one
    // quest step and one announcement.
    if (cost) UpdateCurrency(false, cost);
    tell(SocketO->OnAccountDataChange, GetAccountResponseData);
}

void C_DataManager::UpdatePlayerInfo() {
    auto& info = *accountInfo();
    // Carries the account's values over to the other places that show them, so the account must be
    // up to date before the call.
    player().UpdateNameAndReion(info.NickName, info.Region, info.AvatartId, info.BorderId);
    // A board of another country is asked for anew.
    if (countryBoard_ && countryBoard_->Data && countryBoard_->Data->PlayerInfo &&
        countryBoard_->Data->PlayerInfo->CountryName != info.Region)
        countryBoard_ = nullptr;
    // The loop copies handles, not boards, so what is written to a row reaches the cached boards.
    // A country board discarded above is null here and skipped.
    for (auto& board : {worldBoard_, countryBoard_}) {
        if (!board || !board->Data) continue;
        // The player can stand in the list and apart from it in PlayerInfo. Either may be missing,
        // and both are changed so that they do not contradict each other.
        for (auto& row : {find(board->Data->Leaderboards, &PlayerInfoLeaderboard::AccountId, info.AccountID),
                          board->Data->PlayerInfo}) {
            if (!row) continue;
            row->DisplayName = info.NickName;
            row->Level = info.Level;
            row->CountryName = info.Region;
            row->AvatarId = info.AvatartId;
            row->BorderId = info.BorderId;
        }
    }
}

Response<UpdateCountryResponseData> C_DataManager::UpdateRegion() {
    // Callers must reckon with null: during the tutorial the country is not asked for.
    if (CheckTutorialMode()) return nullptr;
    auto response = ask(SocketI->UpdateRegion);  // no order waits for the service that tells the country
    auto* info = accountInfo();
    if (!isOk(response) || !response->Data || !info) return response;
    info->Region = response->Data->Name;
    player().UpdateNameAndReion(info->NickName, info->Region, -1, -1);
    GetAccountsResponseData = nullptr;  // the device's list shows the flag, too
    return response;
}

// What is bought is worn at once.
Response<BuyAvatarResponseData> C_DataManager::BuyAvatar(int avatarId) {
    auto answer = change([&] { return ask(SocketI->BuyAvatar, avatarId); });
    // The server knows of a purchase that the account here lacks. Renewing the account brings it
    // in, so no price is booked in this case.
    if (answer.is(ReturnCode::AlreadyBuyAvatar) && api::renewAccount()) return answer.handedOver();
    auto* info = accountInfo();
    if (!answer.isOk() || !info) return answer;
    if (!info->AvatarAndBorder) info->AvatarAndBorder = List<int>::empty();
    // Tested before the price is booked: an avatar already in the list is not paid for a second
    // time.
    if (info->AvatarAndBorder.contains(avatarId)) return answer;
    auto& connection = config().ConnectionConfig;
    auto item = connection ? find(connection->AvatarItems, &AvatarItem::Id, avatarId) : nullptr;
    if (item) UpdateCurrency(false, item->Gold);
    info->AvatarAndBorder.add(avatarId);
    // An item that the configuration does not know is still noted as owned, but without its price
    // and type it is neither charged nor worn.
    if (!item) return answer;
    bool isBorder = item->Type == 1;
    (isBorder ? info->BorderId : info->AvatartId) = avatarId;
    if (auto device = summary(*info)) (isBorder ? device->BorderId : device->AvatarId) = avatarId;
    // Has to follow the assignments above, since it copies the avatar and border from the account
    // to player() and the leaderboards.
    UpdatePlayerInfo();
    tell(SocketO->OnAccountDataChange, GetAccountResponseData);
    return answer;
}

// ---- sign-ins

void C_DataManager::UpdateFBID(Text id) {
    // Changes just the account kept here: no request, no message and no quest progress, unlike
    // LinkSocialSuccess.
    if (auto* info = accountInfo()) info->FacebookID = id;
}

Response<LinkDeviceToSocialResponseData> C_DataManager::LinkDeviceToSocial(Text socialID, Text email,
                                                                           ConnectSocialType type) {
    auto answer = change([&] { return ask(SocketI->LinkDeviceToSocial, socialID, email, type); });
    if (answer.isOk()) LinkSocialSuccess(type, socialID);
    return answer;
}

void C_DataManager::LinkSocialSuccess(ConnectSocialType type, Text socialID) {
    // Stands before the test for an account, so the quest advances even when no account is loaded.
    UpdateMainQuest({{.type = QuestType::ConnectSocial, .kind = int(type), .value = 1}});
    if (!AccountDataNull()) UpdateAccountInfo(type, socialID);
}

void C_DataManager::UpdateAccountInfo(ConnectSocialType type, Text id) {
    // Takes two member pointers, one for the account and one for its entry in the device's list.
    // The account gets the ID in either case; the list is announced just when it holds an entry to
    // change.
    auto set = [&](Text AccountInfo::* own, Text UserInfo::* listed) {
        auto& info = *accountInfo();
        info.*own = id;
        auto device = summary(info);
        if (!device) return;
        (*device).*listed = id;
        tell(SocketO->OnAccountsDataChange, GetAccountsResponseData);
    };
    if (type == ConnectSocialType::GameCenter) set(&AccountInfo::GameCenterID, &UserInfo::GameCenterID);
    if (type == ConnectSocialType::Google) set(&AccountInfo::GoogleID, &UserInfo::GoogleID);
    // The other sign-ins end here. For Facebook the account itself is announced as well, after the
    // new ID has been stored.
    if (type != ConnectSocialType::Facebook) return;
    set(&AccountInfo::FacebookID, &UserInfo::FacebookID);
    tell(SocketO->OnAccountDataChange, GetAccountResponseData);
}

}
