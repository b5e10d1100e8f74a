/*
 * Sets up a game session whose account cache is joined to an API client, and compares the cache
 * with the server. The constructor links both components, connects their sockets by name and loads
 * the account; the destructor unlinks them and clears the static data, which would otherwise reach
 * the next test. mine() and theirs() pass through the same text(), so equal strings mean equal
 * accounts.
 */
#include "tests/account/AccountSession.h"
#include "config/model/Rewards.h"
#include "widgets/GrantedRewards.h"

using namespace game;

AccountSession::AccountSession() :
    api(world.create("api")->add<C_ApiManager>()), account(world.create("account")->add<C_DataManager>()),
    screens(*account->SocketO) {
    ConfigDataHelper::data = testConfig();
    api->SocketLink();
    account->SocketLink();
    // Only names that the API client offers are connected here; a socket without a partner is
    // passed over silently.
    for (auto& socket : account->SocketI->type().sockets)
        if (auto served = api->SocketO->find(socket.name))
            account->SocketI->find(socket.name)->connect(served->operation());
    reload();
}

AccountSession::~AccountSession() {
    account->SocketUnlink();
    api->SocketUnlink();
    C_DataManager::ClearStaticData();
    ConfigDataHelper::data = nullptr;
}

void AccountSession::passFirstDay() {
    auto second = player();
    // The day is changed in the server's store, so the cache shows the old one until the reload.
    second->info().TotalDayPlay = 2;
    server->between([&](server::Store& store, auto&) { store.save(second); });
    reload();
}

void AccountSession::reload() {
    // Cleared first, so that the calls below cannot be answered from what was kept.
    C_DataManager::ClearStaticData();
    account->GetAccount();
    account->GetTicket();
    account->GetEnergy(false);
}

void AccountSession::renew() {
    // Must come before RenewIfDue, which fetches only when there is a reason to.
    api::doubtAccount();
    account->RenewIfDue();
}

void AccountSession::take(const List<Ref<RewardItem>>& rewards, const List<int>& quantities) {
    account->AddItemProcess(WithAmounts(rewards, quantities));
}

// Null and empty lists are the same to the data format, and which tickets are new only the game knows.
static std::string text(const Ref<GetAccountResponseData>& account, const List<Ref<TicketInfo>>& tickets,
                        const GetEnergyResponseData& energy) {
    std::string all = codec::toJson(codec::decode<GetAccountResponseData>(codec::encode(account)));
    // Tickets are joined in list order, so the same tickets in another order count as a
    // difference.
    for (auto& ticket : tickets) all += codec::toJson(codec::decode<TicketInfo>(codec::encode(ticket)));
    // The space keeps 1 and 23 apart from 12 and 3. Of the energy, only these two fields are
    // compared.
    return all + std::to_string(energy.Amount) + " " + std::to_string(energy.AdRemain);
}
std::string AccountSession::mine() {
    return text(C_DataManager::GetAccountData(), C_DataManager::GetTicketResponseData->Data->TicketInfos,
                *C_DataManager::GetEnergyResponseData->Data);
}
std::string AccountSession::theirs() {
    auto held = player();
    return text(held->Account, held->Tickets, *held->Energy);
}

void AccountSession::expectAgreement() { EXPECT_EQ(mine(), theirs()); }
