// The messages through which the account cache asks the game server.
#include "account/C_DataManager.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/ExtendedPlayerData.h"

namespace game {

// The request is the argument; or there is none.
template <class Message, class Request, class Reply>
static void serve(const Ref<Message>& message, const api::Operation<Request, Reply>& operation) {
    // The choice is made at compile time, because an operation without a request has no request
    // type that the second handler could take. Both handlers hold their own copy of the operation,
    // since they run long after this function has returned.
    if constexpr (std::is_void_v<Request>)
        message->Register([operation] { return api::call(operation); });
    else
        message->Register([operation](Ref<Request> request) { return api::call(operation, request); });
}
// The arguments go into these members of the request, in this order.
template <class Message, class Request, class Reply, class... M>
static void serve(const Ref<Message>& message, const api::Operation<Request, Reply>& operation,
                  M Request::*... members) {
    // The order of the members must match the order of the message's arguments. Two arguments of
    // the same type that were swapped here would still compile and would arrive in each other's
    // place.
    message->Register(api::with(operation, members...));
}

// What they carry is the request.
#define SERVE(operation) serve(out.operation, api::operation);
// SERVE pastes one name twice, as the message in SocketO and as the operation in api, so a listed
// name must exist in both. It also relies on the local variable being called out. Operations whose
// two names differ, or which need values from elsewhere, have to be registered by hand below.
void C_ApiManager::serveAsCarried() {
    auto& out = *SocketO;
    CORE_EACH(SERVE, OPERATIONS_WITH_REQUEST, OPERATIONS_WITHOUT_REQUEST)
}
#undef SERVE

// ---- the others, by theme

void C_ApiManager::serveAccount() {
    auto& out = *SocketO;
    serve(out.UpdateWeaponEquipped, api::UpdateWeaponEquipped);
    serve(out.CheckNickname, api::CheckNickname, &CheckNicknameRequestData::Nickname);
    serve(out.UpdateNickNameAndRegionWithGold, api::UpdateNickNameAndRegionWithGold);
    serve(out.TutorialReward, api::TutorialReward);
    serve(out.GetEnergy, api::GetEnergy);
    // The single text argument travels in the Nickname member of the request type that the
    // nickname check uses, so a change to that type also reaches this call.
    serve(out.AdRewardFreeEnergy, api::AdRewardFreeEnergy, &CheckNicknameRequestData::Nickname);
    serve(out.UpdateRemoveAd, api::UpdateRemoveAd);
    // This one is written out because BorderId is no argument of the message: a fixed -1 is sent
    // with the three values that the caller gives.
    out.UpdateNickNameAndRegion->Register([](Text name, Text region, int avatarId) {
        auto request = make<UpdateNicknameAndRegionRequestData>();
        request->Nickname = name;
        request->Region = region;
        request->AvatarId = avatarId;
        request->BorderId = -1;
        return api::call(api::UpdateNicknameAndRegion, request);
    });
    out.UpdateRegion->Register([] {
        // The region is looked up on first use and kept outside the handler, so later calls send
        // the same one. If the lookup yields nothing, the next call tries again.
        if (region.isEmpty()) region = GetRegionFromWeb();
        return api::with(api::UpdateRegion, &UpdateCountryRequestData::Code)(region);
    });
}

void C_ApiManager::serveArsenal() {
    auto& out = *SocketO;
    serve(out.EquipWeapon, api::EquipWeapon, &EquipWeaponRequestData::WeaponID);
    // Called with a weapon and a scope level, this fills WeaponID first and ScopeLevel second.
    serve(out.EquipScope, api::EquipScope, &EquipScopeRequestData::WeaponID,
          &EquipScopeRequestData::ScopeLevel);

    serve(out.BuyArmor, api::BuyArmor, &BuyArmorRequestData::ArmorID, &BuyArmorRequestData::CashBy);
    serve(out.EquipArmor, api::EquipArmor, &EquipArmorRequestData::ArmorID);

    serve(out.BuyTurret, api::BuyTurret, &BuyTurretRequestData::ItemID, &BuyTurretRequestData::CashBy);
    serve(out.EquipTurret, api::EquipTurret, &EquipTurretRequestData::ItemID);

    serve(out.BuyAvatar, api::BuyAvatar, &BuyAvatarRequestData::AvatarId);
}

void C_ApiManager::serveMailAndQuests() {
    auto& out = *SocketO;
    serve(out.GetMailRewards, api::GetMailRewards);
    serve(out.GetMailPurchases, api::GetMailPurchases);
    // The three messages for reading mail share one request type, and the two for claiming share
    // another. Each carries only the id of the mail.
    serve(out.ReadMailNews, api::ReadMailNews, &ReadMailNewsRequestData::MailObjectID);
    serve(out.ReadMailRewards, api::ReadMailRewards, &ReadMailNewsRequestData::MailObjectID);
    serve(out.ReadMailPurchases, api::ReadMailPurchases, &ReadMailNewsRequestData::MailObjectID);
    serve(out.ClaimMailRewards, api::ClaimMailRewards, &ClaimMailRewardRequestData::MailObjectID);
    // The message is in the plural and the operation in the singular, so SERVE could not pair them
    // by name.
    serve(out.ClaimMailPurchases, api::ClaimMailPurchase, &ClaimMailRewardRequestData::MailObjectID);

    serve(out.GetMainQuest, api::GetMainQuest, &GetQuestRequestData::AccountLevel);
    // The caller gives no level here, unlike for GetMainQuest. It is read from the player when the
    // message is asked, not when it is registered, so a level gained in between counts.
    out.GetDailyQuest->Register([] {
        return api::with(api::GetDailyQuest, &GetQuestRequestData::AccountLevel)(player().AccountLevel);
    });
    serve(out.UnlockDailyQuest, api::UnlockDailyQuest);
    serve(out.ClaimMainQuest, api::ClaimMainQuest);
    serve(out.ClaimDailyQuest, api::ClaimDailyQuest);
    // The request that comes with the message is ignored. What is sent instead is the list of
    // weapon ids that C_DataManager gives at that moment.
    out.ClaimBigQuest->Register([](Ref<ClaimQuestRequestData>) {
        return api::with(api::ClaimBigQuest,
                         &ClaimRewardsBigQuestRequestData::WeaponIds)(C_DataManager::GetWeaponIds());
    });
    serve(out.GetPlayerOffer, api::GetPlayerOffer);
}

void C_ApiManager::serveRewards() {
    auto& out = *SocketO;
    // The advert unit is accepted because the message carries it, but this operation has no
    // request to put it in.
    out.AdRewardNewMap->Register([](Text) { return api::call(api::AdRewardNewMap); });
    serve(out.AdRewardFreeCrate, api::AdRewardFreeCrate, &AdRewardFreeCrateRequestData::AdUnitID);
    serve(out.AdRewardFreeGold, api::AdRewardFreeGold, &AdRewardFreeCrateRequestData::AdUnitID);
    // Only the advert unit comes from the caller. The rest is gathered when the reward is claimed:
    // HavePlatitumChest looks into the cached chests, so it says false as long as none have been
    // fetched.
    out.AdRewardEndGame->Register([](Text adUnitId) {
        auto request = make<AdRewardEndGameRequestData>();
        request->AdUnitID = adUnitId;
        request->AppName = productName;
        request->HavePlatiumChest = C_DataManager::HavePlatitumChest();
        request->ModeType = player().ModeType;
        return api::call(api::AdRewardEndGame, request);
    });
    serve(out.WinComboReward, api::WinComboReward);
    // The message has no argument; the product name is filled in here.
    out.CheckLevelUp->Register(
        [] { return api::with(api::CheckLevelUp, &CheckLevelUpWithNameRequestData::AppName)(productName); });
    // No operation is named here, as the work is handed to StaticLevelUpReward.
    out.LevelUpReward->Register([] { return StaticLevelUpReward(); });
    serve(out.ClaimSoloCycle, api::ClaimSoloCycle);
    serve(out.SpinLeaderBoard, api::SpinLeaderBoard);
    serve(out.UpdateCash, api::UpdateCash, &UpdateCashRequestData::cashID);
}

void C_ApiManager::serveSocial() {
    auto& out = *SocketO;
    // The operation takes no request, so the one that the message brings is dropped.
    out.GetFriend->Register([](Ref<GetFriendRequestData>) { return api::call(api::GetFriend); });
    serve(out.SearchFriend, api::SearchFriend);
    serve(out.FindAnonymous, api::FindAnonymous);
    serve(out.GetLeaderboardWorld, api::GetLeaderboardWorld, &GetDCLeaderboardWorldRequestData::Score);
    // The score goes first and the region second, while the world's board needs the score alone.
    serve(out.GetLeaderboardCountry, api::GetLeaderboardCountry, &GetDCLeaderboardCountryRequestData::Score,
          &GetDCLeaderboardCountryRequestData::Region);
    serve(out.GetLeaderboardFriend, api::GetLeaderboardFriend,
          &GetLeaderboardFriendRequestData::FriendsFacebookID);
    serve(out.GetTopDCLeaderBoard, api::GetTopDCLeaderBoard);
    serve(out.UpdateProcessAccount, api::UpdateProcessAccount);
}

}
