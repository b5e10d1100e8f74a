// Which account a device plays, the player's name and profile, energy and subscriptions.
#include "config/model/Adverts.h"
#include "config/model/Chests.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Regions.h"
#include "config/model/Store.h"
#include "config/rules/Items.h"
#include "server/ChatHub.h"
#include "server/Rivals.h"
#include "server/Rules.h"
#include "server/Store.h"
#include <regex>

namespace server {

// Holds the ids of the sign-ins, so it is made only for accounts of the calling device;
// getOtherProfile leaves them out.
static Ref<UserInfo> summaryOf(const Player& player) {
    auto& info = player.info();
    auto summary = make<UserInfo>();
    summary->Name = info.NickName;
    summary->Level = info.Level;
    summary->AccountID = info.AccountID;
    summary->FacebookID = info.FacebookID;
    summary->GoogleID = info.GoogleID;
    summary->GameCenterID = info.GameCenterID;
    summary->Region = info.Region;
    summary->AvatarId = info.AvatartId;
    summary->BorderId = info.BorderId;
    return summary;
}

// Who chooses a damaged account hears why it cannot be played.
static Ref<UserInfo> summaryOf(Store& store, const Text& id) {
    if (auto player = store.loadWhole(id)) return summaryOf(*player);
    // The card supplies what the list shows without the account itself. The ids of the sign-ins
    // stay unset.
    auto card = store.card(id);
    auto summary = make<UserInfo>();
    summary->AccountID = id;
    summary->Name = card->DisplayName;
    summary->Level = card->Level;
    summary->Region = card->CountryName;
    summary->AvatarId = card->AvatarId;
    summary->BorderId = card->BorderId;
    return summary;
}

static bool contains(const std::vector<Text>& ids, const Text& id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

// ---- which account

static Ref<GetAccountsResponseData> getAccounts(Call& call, GetAccountRequestData& request) {
    // A device may list only its own accounts: the id in the request must be that of the sender.
    // One without accounts gets an empty list.
    require(request.DeviceId == call.device, ReturnCode::NotAllowed);
    auto reply = make<GetAccountsResponseData>();
    reply->UserInfos = List<Ref<UserInfo>>::empty();
    for (auto& id : call.store.playersOf(call.device)) reply->UserInfos.add(summaryOf(call.store, id));
    return reply;
}

static Ref<SelectAccountResponseData> selectAccount(Call& call, SelectAccountRequestData& request) {
    // The account must be one that getAccounts would list for this device, so knowing an id is not
    // enough to enter it.
    require(contains(call.store.playersOf(call.device), request.AccountId), ReturnCode::AccountIsInvalid);
    // The device keeps its choice, and would not get into its others any more.
    require(!call.store.banOf({request.AccountId}).first, ReturnCode::AccountRestricted);
    // A damaged account appears in the list by its card, but gets no token.
    require(bool(call.store.loadWhole(request.AccountId)), ReturnCode::AccountIsInvalid);
    auto reply = make<SelectAccountResponseData>();
    reply->AccessToken = call.store.newToken({request.AccountId, call.device}, call.now);
    return reply;
}

// To note the time now and then is enough: each change writes the whole account.
static Ref<GetAccountResponseData> getAccount(Call& call) {
    // A reference, so the assignment changes the profile itself. Noted at 12:00:30, a call at
    // 12:01:10 changes nothing and one at 12:01:30 does. A time before the noted one is taken too,
    // else a clock that was set back would stop the notes until it caught up.
    auto& noted = call.player().Profile->LastActivity;
    if (call.now < noted || call.now >= noted.addMinutes(1)) noted = call.now;
    return call.player().Account;
}

static Ref<APICheckBanResponseData> checkBan(Call& call, APICheckBanRequestData& request) {
    auto reply = make<APICheckBanResponseData>();
    // Asks for the device and the sign-ins together. The account's own id is not among them;
    // selectAccount checks that one.
    auto [status, reason] =
        call.store.banOf({request.DeviceID, request.GoogleID, request.GameCenterID, request.FacebookID});
    reply->AccountStatusCode = uint8_t(status);
    reply->BanReason = reason;
    return reply;
}

// Gives a reference, so that link can write the id where it belongs. The kind comes from the
// request and may be a number outside the enumeration, which ends at the throw.
static Text& socialIdOf(AccountInfo& info, ConnectSocialType kind) {
    switch (kind) {
    case ConnectSocialType::Facebook:
        return info.FacebookID;
    case ConnectSocialType::Google:
        return info.GoogleID;
    case ConnectSocialType::GameCenter:
        return info.GameCenterID;
    }
    throw Refusal{ReturnCode::InvalidArguments};
}

// A sign-in that belongs to another account stays there: the player is told which, and may move to it.
static Ref<LinkDeviceToSocialResponseData> link(Call& call, LinkDeviceToSocialRequestData& request) {
    require(!request.SocialID.isEmpty() && isId(request.SocialID.view()), ReturnCode::InvalidArguments);
    // Found before the store is asked, so an unknown kind is refused before anything happens.
    Text& own = socialIdOf(call.info(), request.ConnectSocialType);
    auto reply = make<LinkDeviceToSocialResponseData>();
    reply->AccountId = call.store.playerOf(request.ConnectSocialType, request.SocialID);
    // Three cases: nobody has the sign-in, and it is linked; this account has it already, and
    // linking it again does no harm; another account has it, and nothing is linked.
    if (!reply->AccountId.isNull() && reply->AccountId != call.info().AccountID) {
        // Set instead of thrown, since the reply has to carry the other account's id.
        call.code = ReturnCode::AlreadyLinked;
        call.hub->allowMove(call.info().AccountID, reply->AccountId);
        return reply;
    }
    // The id goes into the account and, below, into the store, which playerOf asks. Both must
    // change together, or the account would show a sign-in that does not lead to it.
    own = request.SocialID;
    reply->AccountId = call.info().AccountID;
    call.store.link(request.ConnectSocialType, request.SocialID, reply->AccountId);
    reply->AccessToken = call.store.newToken({reply->AccountId, call.device}, call.now);
    call.count({{.type = QuestType::ConnectSocial, .kind = int(request.ConnectSocialType), .value = 1}});
    return reply;
}

// ---- name and region

// 3 to 14 English letters, digits, dots, dashes and underscores, the first a letter or digit.
static bool isNameFit(const Text& name) {
    // One character and then 2 to 13 more make 3 to 14. regex_match needs the whole name to fit:
    // "a.b" does, ".ab" and "ab" do not. Static, since building the expression costs far more than
    // using it.
    static const std::regex fit("[A-Za-z0-9][A-Za-z0-9._-]{2,13}");
    return std::regex_match(name.str(), fit);
}
// CheckNickname and both ways to change a name use this, so the screen and the change judge alike.
// An unfit name is reported as such before the store is asked.
static void requireFreeName(Call& call, const Text& name) {
    require(isNameFit(name), ReturnCode::InvalidNickname);
    require(!call.store.isNameTaken(name, call.info().AccountID), ReturnCode::AlreadyExisted);
}

// One of those that the game offers, or the one he has.
static void requireRegion(Call& call, const Text& region) {
    auto& connection = call.config.ConnectionConfig;
    // An empty region means no change. His present one passes even when the configuration no
    // longer lists it.
    require(region.isEmpty() || region == call.info().Region ||
                (connection && find(connection->ListRegion, &RegionItem::Name, region)),
            ReturnCode::InvalidArguments);
}

// Some pictures come with a level, others are bought or won.
static void requireOpen(Call& call, int picture) {
    auto& connection = call.config.ConnectionConfig;
    auto item = connection ? find(connection->AvatarItems, &AvatarItem::Id, picture) : nullptr;
    if (!item || call.info().AvatarAndBorder.contains(picture)) return;
    // One that he owns has passed above, whatever its price and level. Others must be unlocked,
    // without a price and within his level: one for 100 gold stays closed until buyAvatar has
    // added it.
    require(!item->Lock && item->Gold <= 0 && call.info().Level >= item->LevelUnlock, ReturnCode::LockedItem);
}

// Neighbours want to be friends with a recruit, once: as soon as he has both a name and a region. The
// tutorial asks for neither, and the game tells his country by itself.
static bool isSettled(const Call& call) {
    return !call.info().NickName.isEmpty() && !call.info().Region.isEmpty();
}
// wasSettled has to be taken before the change. Only the step from unsettled to settled counts, so
// a later new name or region asks nobody again.
static void meetNeighbours(Call& call, bool wasSettled) {
    if (!wasSettled && isSettled(call) && call.hasRivals) askForFriendship(call);
}

// Changes cost gold once the free ones are used up; avatars and borders cost only when they are bought.
static void changeName(Call& call, UpdateNicknameAndRegionRequestData& request) {
    requireRegion(call, request.Region);
    auto& info = call.info();
    const bool wasSettled = isSettled(call);
    // More than a question: it uses up a free change where there is one. Places 0 to 3 count those
    // of name, region, avatar and border.
    auto isFree = [&](int place) {
        if (at(info.UpdateNameRegion, place) < 1) return false;
        --info.UpdateNameRegion[place];
        return true;
    };
    auto& prices = need(call.config.FeatureConfig).E_LUpdateNameRegion;
    int price = 0;
    // An empty or unchanged name costs nothing and uses up nothing, so a request may repeat what
    // stays as it is. The region below goes by the same rule.
    if (!request.Nickname.isEmpty() && request.Nickname != info.NickName) {
        requireFreeName(call, request.Nickname);
        if (!isFree(0)) price += at(prices, 0);
        info.NickName = request.Nickname;
    }
    if (!request.Region.isEmpty() && request.Region != info.Region) {
        if (!isFree(1)) price += at(prices, 1);
        info.Region = request.Region;
    }
    auto wear = [&](int& worn, int picture, int place) {
        // A negative id means that the picture stays.
        if (picture < 0 || picture == worn) return;
        requireOpen(call, picture);
        // The result does not matter: the count goes down while it lasts, and without it the
        // change is still free.
        isFree(place);
        worn = picture;
    };
    wear(info.AvatartId, request.AvatarId, 2);
    wear(info.BorderId, request.BorderId, 3);
    // One payment for both: with no free changes left, a name for 100 and a region for 50 cost
    // 150.
    call.pay(false, price);
    meetNeighbours(call, wasSettled);
}

// The first name is free, with region and picture. Whoever got no answer may send another one: until he has
// fought, that is still his first.
static void setFirstName(Call& call, UpdateNicknameAndRegionRequestData& request) {
    requireRegion(call, request.Region);
    auto& info = call.info();
    const bool wasSettled = isSettled(call);
    // A name and some experience together make this an ordinary change, with its free ones and its
    // prices. A player with a name but no experience may still replace it here.
    if (!info.NickName.isEmpty() && info.Exp > 0) {
        call.named = 0;  // the screen names no price
        return changeName(call, request);
    }
    // The last checks come before the first assignment, so a refused name leaves region and
    // picture as they were.
    if (request.AvatarId >= 0) requireOpen(call, request.AvatarId);
    requireFreeName(call, request.Nickname);
    info.NickName = request.Nickname;
    if (!request.Region.isEmpty()) info.Region = request.Region;
    if (request.AvatarId >= 0) info.AvatartId = request.AvatarId;
    meetNeighbours(call, wasSettled);
}

// The region by its country code; an unknown one gets the first that is configured.
static Ref<UpdateCountryResponseData> updateRegion(Call& call, UpdateCountryRequestData& request) {
    auto& regions = need(call.config.ConnectionConfig).ListRegion;
    auto region = find(regions, &RegionItem::Code, request.Code);
    // If no region is configured at all, there is none to take, and need below deals with that.
    if (!region) region = at(regions, 0);
    const bool wasSettled = isSettled(call);
    auto reply = make<UpdateCountryResponseData>();
    // Account and reply get the configured name, not the code of the request, because
    // requireRegion compares names.
    reply->Name = call.info().Region = need(region).Name;
    meetNeighbours(call, wasSettled);
    return reply;
}

static Ref<BuyAvatarResponseData> buyAvatar(Call& call, BuyAvatarRequestData& request) {
    auto& info = call.info();
    auto& item =
        need(find(need(call.config.ConnectionConfig).AvatarItems, &AvatarItem::Id, request.AvatarId));
    require(!info.AvatarAndBorder.contains(item.Id), ReturnCode::AlreadyBuyAvatar);
    // Only what has a price is sold here. A picture without one comes with the level, and
    // requireOpen decides about it.
    require(item.Gold > 0 && info.Level >= item.LevelUnlock, ReturnCode::LockedItem);
    call.pay(false, item.Gold);
    // Owned from now on, so requireOpen lets him change back to it later. It is also put on at
    // once: as border for Type 1, otherwise as avatar.
    info.AvatarAndBorder.add(item.Id);
    (item.Type == 1 ? info.BorderId : info.AvatartId) = item.Id;
    return make<BuyAvatarResponseData>();
}

// ---- profile

// It holds no id of a sign-in: whoever knows one can enter the account.
static Ref<GetOtherProfileResponseData> getOtherProfile(Call& call, GetOtherProfileRequestData& request) {
    auto other = call.store.loadWhole(request.AccountId);
    need(other, ReturnCode::AccountIsInvalid);
    auto& info = other->info();
    auto reply = make<GetOtherProfileResponseData>();
    // Copies the common part of the profile in one go. It has to come first, or it would overwrite
    // fields that are set one by one below.
    static_cast<GetProfileResponseData&>(*reply) = *other->Profile;
    reply->DisplayName = info.NickName;
    reply->Level = info.Level;
    reply->Exp = info.Exp;
    reply->Rank = info.Rank;
    reply->Region = info.Region;
    reply->WeaponInfos = other->Account->WeaponInfos;
    reply->ArmorInfos = other->Account->ArmorInfos;
    reply->TurretInfos = other->Account->TurretInfos;
    reply->AvatarId = info.AvatartId;
    reply->BorderId = info.BorderId;
    reply->Star = other->Defence->Star;
    // The noted time lags behind, as getAccount renews it at most once a minute. For somebody who
    // is connected the present time is nearer the truth.
    if (call.hub->isOnline(request.AccountId)) reply->LastActivity = call.now;
    return reply;
}

static void showWeapon(Call& call, UpdateWeaponEquippedRequestData& request) {
    int& shown = call.player().Profile->WeaponEquipped;
    // Choosing the shown weapon again hides it: with 12 shown, 12 gives 0 and 15 gives 15.
    shown = shown == request.ItemId ? 0 : request.ItemId;
}

static Ref<SkipTutorialResponseData> skipTutorial(Call& call, SkipTutorialRequestData& request) {
    call.info().TutStep = request.Step;
    auto reply = make<SkipTutorialResponseData>();
    reply->WeaponInfos = call.player().Account->WeaponInfos;
    return reply;
}

// ---- energy

template <class Reply> static Ref<Reply> addEnergy(Call& call, int amount) {
    auto reply = make<Reply>();
    // The reply gets the new total, not what was added. It is not cut at the limit: the callers
    // only ask that he was below it before, so 19 of 20 and 10 more make 29.
    reply->Amount = call.player().Energy->Amount += amount;
    reply->DateTime = call.now;
    return reply;
}

static Ref<BuyEnergyResponseData> buyEnergy(Call& call, BuyEnergyRequestData&) {
    // Checked before the payment, so that nobody pays for energy while he is full.
    require(call.energy()->Amount < call.energyLimit(), ReturnCode::FullEnergy);
    call.pay(false, call.config.EnergyConfig->Gold);
    return addEnergy<BuyEnergyResponseData>(call, call.config.EnergyConfig->Energy);
}

static Ref<AdRewardFreeEnergyResponseData> energyForAdvert(Call& call, CheckNicknameRequestData& request) {
    auto energy = call.energy();
    require(energy->Amount < call.energyLimit(), ReturnCode::FullEnergy);
    require(energy->AdRemain > 0, ReturnCode::CannotGetReward);
    // Before the count goes down, so an advert that is refused here would not use up one of those
    // that remain.
    call.watched(request.Nickname);  // here it holds the advert's unit
    --energy->AdRemain;
    return addEnergy<AdRewardFreeEnergyResponseData>(call, call.config.EnergyConfig->AdEnergy);
}

// ---- subscriptions

// Each paid period brings its product's items once. Ammunition goes to the launcher that the player named.
static Ref<GetSubscriptionResponseData> getSubscription(Call& call, GetSubscriptionRequestData& request) {
    auto reply = make<GetSubscriptionResponseData>();
    reply->Rewards = List<Ref<RewardItem>>::empty();
    auto& products = need(call.config.StoreProductConfig).ProductIDByPlatform;
    for (auto& [id, periods] : call.info().SubAmount) {
        // Two steps lead to the rewards: the subscription's id finds the store's product, and that
        // product's ID finds the entry with the items.
        auto product = find(products, &StoreProduct::IndipendentID, id);
        auto sold = product
                        ? find(need(call.config.IAPProductConfig).Config, &IAPProduct::ItemID, product->ID)
                        : nullptr;
        for (auto& period : periods) {
            // Get marks a period whose items were handed out, so asking again brings nothing
            // twice. Two new periods of one product bring its items twice in the same reply.
            if (period->Get) continue;
            period->Get = true;
            for (auto& item : call.drawn(sold ? sold->Rewards : nullptr)) {
                // A negative ItemId leaves the launcher open. It is filled in before give, so that
                // the account and the reply name the same one; items with a fixed launcher keep
                // it.
                if (item->RewardType == RewardType::Ammo && item->ItemId < 0 && request.weaponId > 0)
                    item->ItemId = request.weaponId;
                call.give(*item);
                reply->Rewards.add(item);
            }
        }
    }
    // After the loop, so that the player sees the periods as already collected.
    reply->Subscriptions = call.info().SubAmount;
    return reply;
}

void addAccountRules(Rules& rules) {
    rules.add(api::GetAccounts, getAccounts);
    rules.add(api::SelectAccount, selectAccount);
    rules.add(api::GetAccount, getAccount);
    rules.add(api::CheckBan, checkBan);
    rules.add(api::LinkDeviceToSocial, link);

    // Changes nothing and reserves nothing: the name may be gone when the player sends it, so the
    // change tests it again.
    rules.add(api::CheckNickname,
              [](Call& call, CheckNicknameRequestData& request) { requireFreeName(call, request.Nickname); });
    // The first goes over to changeName once the player has a name and experience, so both paths
    // end in the same rules.
    rules.add(api::UpdateNicknameAndRegion, setFirstName);
    rules.add(api::UpdateNickNameAndRegionWithGold, changeName);
    rules.add(api::UpdateRegion, updateRegion);
    rules.add(api::BuyAvatar, buyAvatar);

    rules.add(api::GetProfile, [](Call& call) { return call.player().Profile; });
    rules.add(api::GetOtherProfile, getOtherProfile);
    rules.add(api::UpdateWeaponEquipped, showWeapon);
    rules.add(api::UpdateRemoveAd, [](Call& call) { call.player().Profile->ShowAd = true; });
    rules.add(api::SkipTutorial, skipTutorial);

    // Asks through call.energy(), as buying and adverts do, so all three judge by the same amount.
    rules.add(api::GetEnergy, [](Call& call) { return call.energy(); });
    rules.add(api::BuyEnergy, buyEnergy);
    rules.add(api::AdRewardFreeEnergy, energyForAdvert);
    rules.add(api::GetSubscription, getSubscription);

    rules.add(api::GetInfoCurrency, [](Call& call) {
        auto reply = make<GetInfoCurrencyResponseData>();
        reply->Gold = int(call.info().Gold);
        reply->Cash = int(call.info().Cash);
        return reply;
    });
    // These have no function of their own here; only their names are handed over.
    rules.accept({api::CheckSocialHasLinkToDevice, api::TutorialReward, api::PlayTime, api::PlayTutorial,
                  api::UpdateStatus});
}

}
