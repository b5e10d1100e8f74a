// Balances, the exchange of gold, and subscriptions.
#include "account/Common.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Items.h"
#include "config/rules/Quests.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "services/StonepikeAnalytics.h"

namespace game {

// Needs an account, which is not tested here: callers ask AccountDataNull first.
void C_DataManager::AnnounceBalances() {
    auto& info = *accountInfo();
    tell(SocketO->OnCurrencyChanged, info.Gold, info.Cash);
}

// The server has sold something at this price.
void C_DataManager::UpdateCurrency(bool byWithCash, int64_t amount) {
    // Zero moves no balance, so neither quests nor listeners hear of it.
    if (!amount || AccountDataNull()) return;
    StaticUpdateCurrency(byWithCash, amount);
    UpdateMainQuest(
        questsOfSpending(byWithCash ? CurrencyId::Cash : CurrencyId::Gold, int(std::abs(amount))));
    AnnounceBalances();
}

// Who paid more than he has here, or has more afterwards, has earned it in another game on the same account.
void C_DataManager::StaticUpdateCurrency(bool byWithCash, int64_t amount) {
    auto* info = accountInfo();
    if (!info) return;
    // The amount is a price: a positive one is taken away, a negative one adds.
    int64_t& balance = byWithCash ? info->Cash : info->Gold;
    // With a balance of 100, a price of 150 raises doubt and leaves -50, and an amount of -20
    // raises doubt and leaves 120. The booking itself goes on in both cases.
    if (amount < 0 || balance < amount) api::doubtAccount();
    balance -= amount;
}

// Gold goes, but the cash comes as a reward that the shop shows.
Response<ShopCashResponseData> C_DataManager::UpdateCash(int cashId) {
    auto answer = change([&] { return ask(SocketI->UpdateCash, cashId); });
    auto& exchange = config().CurrencyExchangeConfig;
    auto offer = exchange ? find(exchange->Config, &CurencyExchange::ID, cashId) : nullptr;
    if (!answer.isOk() || !offer || AccountDataNull()) return answer;
    // With too little gold here the price is not booked, so the balance shown stays as it was. The
    // exchange itself has succeeded, and its answer is returned.
    if (accountInfo()->Gold < offer->SourceAmount) {
        api::doubtAccount();
        return answer;
    }
    UpdateCurrency(false, offer->SourceAmount);
    StonepikeAnalytics::LogEvent(EventName::ShopCashPurchased, {{ParameterName::CashId, int64_t(cashId)}});
    return answer;
}

// ---- subscriptions

Response<GetSubscriptionResponseData>
C_DataManager::GetSubscription(Ref<GetSubscriptionRequestData> request) {
    auto answer = change([&] { return ask(SocketI->GetSubscription, request); });
    if (!answer || AccountDataNull()) return answer;
    accountInfo()->SubAmount = answer->Subscriptions;
    // Must follow the assignment, because the bonuses are worked out from SubAmount.
    UpdateSub();
    return answer;
}

void C_DataManager::AddSubscription(const Map<Text, List<Ref<SubscriptionStatus>>>& subscriptions,
                                    Text productId) {
    if (AccountDataNull()) return;
    accountInfo()->SubAmount = subscriptions;
    UpdateSub();
    // The purchase is confirmed last, when the subscription is already in the account and its
    // bonuses are in force.
    tell(SocketO->OnAccountDataChange, GetAccountResponseData);
    tell(SocketO->ConfirmPendingPurchase, productId);
}

void C_DataManager::UpdateSub() {
    auto* info = accountInfo();
    if (!info || !info->SubAmount) return;
    // The bonuses are reckoned for the present moment and stay as they are until the next call.
    auto bonus = bonusOf(config(), info->SubAmount, RequestResponeHandler::UtcNow());
    player().CashKillScale = bonus.cashPerKill;
    player().ExpScale = bonus.experience;
    player().MoreEnery = bonus.energy;
    player().IsUnlimitEnery = bonus.unlimitedEnergy;
    // The amount of energy has not changed, but the bonuses that bear on it may have, so it is
    // announced again.
    if (GetEnergyResponseData) tell(SocketO->OnEnergyChanged, GetEnergyResponseData->Data);
}

}
