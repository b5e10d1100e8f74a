// Rewards for adverts, levels, days and invitations; chests, the slot machine and the exchange of gold.
#include "config/rules/Rewards.h"
#include "config/model/Adverts.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Events.h"
#include "config/model/Store.h"
#include "server/ChatHub.h"
#include "server/Events.h"
#include "server/Rules.h"
#include "server/Store.h"

namespace server {

// Pays out what players earn by adverts, levels, gifts, invitations and chests, and takes gold for
// spins and cash. The handlers share one pattern: they check the condition, book the cost or the
// use, and then grant, mostly through this helper, whose reply carries the quantities that
// call.grant returns. Level-ups draw and give their items themselves, because they merge several
// levels into one list. The state lies in the player and his info, so the checks must come before
// the first change.
template <class Reply> static Ref<Reply> granted(Call& call, const List<Ref<RewardItem>>& items) {
    auto reply = make<Reply>();
    reply->QuantityReward = call.grant(items);
    return reply;
}

// ---- adverts

static Ref<AdRewardFreeCrateResponseData> freeCrate(Call& call, AdRewardFreeCrateRequestData& request) {
    auto& info = call.info();
    auto& crate = need(need(call.config.AdMobConfig).RewardFreeCrate);
    require(info.FreeAdCrateRemain > 0, ReturnCode::CannotGetReward);
    // Before the counter goes down, so an advert that is refused here costs none of the remaining
    // crates.
    call.watched(request.AdUnitID);
    --info.FreeAdCrateRemain;
    info.LastTimeGetAdFreeCrate = call.now;
    // The shop always shows the first list.
    return granted<AdRewardFreeCrateResponseData>(call, crate.Rewards ? crate.Rewards.get(0) : nullptr);
}

static Ref<ClaimRewardsResponseData> freeGold(Call& call, AdRewardFreeCrateRequestData& request) {
    auto& info = call.info();
    auto& gold = need(need(call.config.AdMobConfig).RewardFreeGold);
    require(info.FreeAdGoldRemain > 0, ReturnCode::CannotGetReward);
    // As with the crate, the advert is checked before the allowance is touched.
    call.watched(request.AdUnitID);
    --info.FreeAdGoldRemain;
    info.LastTimeGetAdFreeGold = call.now;
    return granted<ClaimRewardsResponseData>(call, gold.Reward);
}

// Only uses up one of the remaining adverts; there is no reward to grant.
static void newMap(Call& call) {
    require(call.info().NewMapAdRemain > 0, ReturnCode::CannotGetReward);
    --call.info().NewMapAdRemain;
}

// ---- levels

// Gear that the player has already counts below 0, and is told apart from new gear.
static void add(const List<Ref<RewardItem>>& rewards, const Ref<RewardItem>& item) {
    // Merges when type, item and sign agree. Quantities of 100 and 150 become 250, while 1 new
    // piece and -1 for an owned one stay two entries. A quantity of 0 goes with the negative ones.
    for (auto& known : rewards)
        if (known->RewardType == item->RewardType && known->ItemId == item->ItemId &&
            (known->Quantity > 0) == (item->Quantity > 0)) {
            known->Quantity += item->Quantity;
            return;
        }
    rewards.add(item);
}

// Only asks which level is due; level and experience change in levelUp.
static Ref<IntResponseData> checkLevelUp(Call& call, CheckLevelUpWithNameRequestData&) {
    auto reply = make<IntResponseData>();
    reply->value = need(call.levelDue(), ReturnCode::UnsatisfyCondition).Id;
    return reply;
}

// Much experience may bring several levels at once: they are one promotion, and the rewards of a kind one
// item.
static Ref<LevelUpRewardResponseData> levelUp(Call& call, LevelUpRewardAsyncWithAppRequestData&) {
    // Refuses when nothing is due, so the loop below runs at least once and an empty promotion is
    // not reported as a success.
    need(call.levelDue(), ReturnCode::UnsatisfyCondition);
    auto& info = call.info();
    auto reply = make<LevelUpRewardResponseData>();
    auto& rewards = reply->QuantityReward = List<Ref<RewardItem>>::empty();
    // Asked again in each round, since the round changes both level and experience. With 300
    // experience and levels that cost 100 and 150, two rounds leave 50.
    while (auto due = call.levelDue()) {
        for (auto& item : call.drawn(due->Rewards)) {
            call.give(*item);
            add(rewards, item);
        }
        info.Exp -= due->Exp;  // each level counts its own
        // Compares the level being left, then raises it. Levels are climbed one at a time, so even
        // a big jump passes this point and sets BeginnerUntil.
        if (info.Level++ == LastLevelOfBeginners) call.player().BeginnerUntil = call.now;
    }
    reply->NewLevel = info.Level;
    reply->NewExp = info.Exp;
    call.moveTutorial(TutorialLesson::FirstLevelUp);
    return reply;
}

// ---- gifts and invitations

static Ref<ClaimDailyGiftResponseData> claimGift(Call& call) {
    auto& gift = *call.player().Gift;
    require(!gift.Claim, ReturnCode::AlreadyClaimRewards);
    // Marks the same gift object that GetDailyGift returns, so the client sees it as claimed from
    // then on.
    gift.Claim = true;
    return granted<ClaimDailyGiftResponseData>(
        call,
        dailyGift(need(call.config.DailyGiftConfig), gift.Current, gift.Max, call.player().Account.get()));
}

// Nobody can be invited to this server, so only stages that ask for nobody are reached.
static Ref<ClaimInviteCycleResponseData> claimInvitations(Call& call, ClaimInviteCycleRequestData& request) {
    auto& claimed = call.player().InviteCycles;
    auto cycle = find(need(call.config.InviteConfig).InviteCycles, &InviteCycle::Id, request.ID);
    // Also stops an unknown id here, so cycle can be used freely below. A stage already taken is
    // reported as claimed before its condition is looked at.
    require(!claimed.contains(need(cycle).Id), ReturnCode::AlreadyClaimRewards);
    require(cycle->TotalInvites <= 0, ReturnCode::UnsatisfyCondition);
    claimed.add(cycle->Id);
    return granted<ClaimInviteCycleResponseData>(call, cycle->Rewards);
}

// ---- chests

// Requests name a chest by its kind. Accounts of earlier servers may hold two of one: the first chest had
// turned into what the second is.
static void tellApart(const List<Ref<ChestItemResponse>>& held, const Ref<ChestConfig>& config) {
    // Both chests of a pair get the kind that NextChest lists for their place: twins at places 0
    // and 2 become entries 0 and 2. A place beyond that list keeps its kind.
    for (int i = 0; i < held.size(); ++i)
        for (int j = i + 1; j < held.size(); ++j)
            if (held[i]->Id == held[j]->Id)
                for (int place : {i, j}) held[place]->Id = at(config->NextChest, place, held[place]->Id);
}

// Players hold chests of the first five kinds.
static List<Ref<ChestItemResponse>> chests(Call& call) {
    auto& held = call.player().Chests;
    // Only a player without chests is given a set, so held ones keep their times.
    if (held.isEmpty() && call.config.ChestConfig && call.config.ChestConfig->ChestItems)
        for (auto& kind : call.config.ChestConfig->ChestItems) {
            if (held.size() == PlacesForCrates) break;
            auto chest = make<ChestItemResponse>();
            chest->Id = kind->Id;
            // The waiting time before the first opening runs from here.
            chest->DateTime = call.now;
            held.add(chest);
        }
    tellApart(held, call.config.ChestConfig);
    return held;
}

static Ref<OpenChestResponseData> openChest(Call& call, OpenChestRequestData& request) {
    // Goes through chests so that a player who opens before ever listing them has some, and so
    // that twins are told apart before the search by kind.
    auto held = chests(call);
    auto& config = need(call.config.ChestConfig);
    auto chest = find(held, &ChestItemResponse::Id, request.Id);
    auto& kind = need(find(config.ChestItems, &ChestItem::Id, request.Id));
    // The value is added as seconds whatever its name says: 3600 makes the chest wait one hour.
    require(call.now >= need(chest).DateTime.addSeconds(kind.LifeTimeHour), ReturnCode::AdNotReady);
    // The index picks the reward list and also goes back as Index, so the client shows the content
    // that was granted.
    int content = contentOf(kind, call.info().Level, call.info().DunecrestScore);
    auto reply = granted<OpenChestResponseData>(call, kind.Rewards ? kind.Rewards.get(content) : nullptr);
    // Taken from the config entry, which names the kind that was opened.
    reply->Id = kind.Id;
    reply->Index = content;
    closeCrate(config, held, *chest, call.now);
    return reply;
}

// ---- slot machine

constexpr int Jackpot = 8, Nothing = 9;

// Each outcome has its own chance; what is left over wins nothing.
static int drawOutcome(Call& call, const SlotConfig& slot) {
    // Subtracts the chances in turn until the draw falls below 0. With chances 0.1 and 0.2, a draw
    // of 0.25 leaves 0.15, then -0.05, and gives outcome 1; a draw of 0.5 leaves 0.2 and wins
    // nothing. Entries after the jackpot's are ignored.
    double draw = call.random.unit();
    for (int i = 0; i < count(slot.WinRates) && i <= Jackpot; ++i)
        if ((draw -= slot.WinRates[i]) < 0) return i;
    return Nothing;
}

static Ref<SpinResponseData> spin(Call& call, SpinRequestData& request) {
    auto& info = call.info();
    auto& slot = need(call.config.SlotConfig);
    // Applies to advert spins too, and a valid index proves that Bets is not empty, so reading
    // Bets[0] below is in range.
    require(request.BetIndex >= 0 && request.BetIndex < count(slot.Bets), ReturnCode::InvalidArguments);
    int bet = slot.Bets[request.Admob ? 0 : request.BetIndex];
    // A spin costs either one of the free ones or gold. The gold price is multiplied in 64 bits,
    // so a large bet does not overflow.
    if (request.Admob) {
        require(info.FreeAdSpinRemain > 0, ReturnCode::CannotGetReward);
        --info.FreeAdSpinRemain;
    } else
        call.pay(false, int64_t(slot.SpinGold) * bet);

    auto reply = make<SpinResponseData>();
    reply->Result = drawOutcome(call, slot);
    reply->WinRates = slot.WinRates;
    // A loss leaves before anything is paid, stored or announced.
    if (reply->Result == Nothing) return reply;
    int prize = at(slot.Rewards, reply->Result) + (reply->Result == Jackpot ? int(slot.Jackpot) : 0);
    // The bet multiplies ordinary prizes only. A reward of 500 at bet 3 pays 1500; a jackpot
    // reward of 1000 with 20000 in the pot pays 21000 at any bet.
    reply->Gold = reply->Result == Jackpot ? prize : prize * bet;
    info.Gold += reply->Gold;
    // The avatar comes with a jackpot on a paid spin, and is added once.
    if (reply->Result == Jackpot && !request.Admob && !info.AvatarAndBorder.contains(slot.RewardAvatarId))
        info.AvatarAndBorder.add(slot.RewardAvatarId);
    call.store.addWin(info.NickName, prize, reply->Result, call.now);
    call.hub->announceWin(info.NickName, prize, int64_t(slot.Jackpot));
    return reply;
}

static Ref<SpinLeadearboardResponseData> winners(Call& call, SpinLeaderBoardRequestData&) {
    auto reply = make<SpinLeadearboardResponseData>();
    auto& slot = need(call.config.SlotConfig);
    reply->Jackpot = slot.Jackpot;
    // Asks for the jackpot outcome alone, though spin stores smaller wins as well.
    reply->Leaderboards = call.store.wins(Jackpot);
    return reply;
}

// ---- exchange

static Ref<ShopCashResponseData> exchange(Call& call, UpdateCashRequestData& request) {
    auto& offer =
        need(find(need(call.config.CurrencyExchangeConfig).Config, &CurencyExchange::ID, request.cashID));
    require(offer.SourceAmount > 0, ReturnCode::NotAllowed);  // the free crate has its own operation
    // Paid before the cash is added, so a player who cannot pay gets nothing.
    call.pay(false, offer.SourceAmount);
    call.info().Cash += offer.TargetAmount;
    auto reply = make<ShopCashResponseData>();
    reply->CashReward = offer.TargetAmount;
    return reply;
}

void addRewardRules(Rules& rules) {
    rules.add(api::AdRewardFreeCrate, freeCrate);
    rules.add(api::AdRewardFreeGold, freeGold);
    rules.add(api::AdRewardNewMap, newMap);
    rules.add(api::CheckLevelUp, checkLevelUp);
    rules.add(api::LevelUpReward, levelUp);
    rules.add(api::GetDailyGift, [](Call& call) { return call.player().Gift; });
    rules.add(api::ClaimDailyGift, claimGift);
    rules.add(api::ClaimInviteCycle, claimInvitations);
    rules.add(api::GetChest, [](Call& call) {
        auto reply = make<GetChestResponseData>();
        // Listing also creates the first set of chests, so this request can change the player.
        reply->Chests = chests(call);
        return reply;
    });
    rules.add(api::OpenChest, openChest);
    rules.add(api::Spin, spin);
    rules.add(api::SpinLeaderBoard, winners);
    rules.add(api::UpdateCash, exchange);
    rules.accept({api::WinComboReward, api::ClaimSoloCycle, api::CreateInviteFriendFirebase,
                  api::UpdateInviteFriendFirebase});
}

}
