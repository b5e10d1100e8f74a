/*
 * Fetches the player's account from the server, keeps the answers in static records, and fetches
 * them anew when the day changes, when they are in doubt, or when a subscription bonus has run
 * out. GetAccount fills the record once and hands it to the player model through FillPlayer. From
 * then on the routine WatchAccount tests IsDue and runs RenewIfDue in the background, which renews
 * parts one after another. Renewals write into the records that screens already hold instead of
 * replacing them, then send messages. The counter accounts goes up with every change of account,
 * so that an answer that arrives late can be told from one for the current account.
 */
#include "account/BattleReports.h"
#include "account/Common.h"
#include "config/model/Features.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/rules/Items.h"
#include "config/rules/Tutorial.h"
#include "core/RecordTables.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/SignalRManager.h"
#include "net/api/ServerCall.h"
#include "services/ZTracking.h"
#include "state/ConfigDataHelper.h"

namespace game {

REGISTER_COMPONENT(C_DataManager);

// Inside the class these names mean the members, not the record types of the same name. That is
// why method bodies below write game:: where they need the type.
Response<GetAccountsResponseData> C_DataManager::GetAccountsResponseData;
Response<GetAccountResponseData> C_DataManager::GetAccountResponseData;
Response<GetMailNewsResponseData> C_DataManager::GetMailNewsResponseData;
Response<GetMailRewardResponseData> C_DataManager::GetMailRewardsResponseData;
Response<GetMailPurchaseResponseData> C_DataManager::GetMailPurchaseResponseData;
Response<GetEnergyResponseData> C_DataManager::GetEnergyResponseData;
Response<GetDailyGiftResponseData> C_DataManager::GetDailyGiftResponseData;
Response<GetChestResponseData> C_DataManager::GetChestResponseData;
Response<GetTicketResponseData> C_DataManager::GetTicketResponseData;
Response<GetDunecrestProcessResponseData> C_DataManager::GetDunecrestProcessResponseData;

int C_DataManager::accounts = 0, C_DataManager::LevelBefore = 0;

void C_DataManager::ClearStaticData() {
    // A request that is still under way compares this number with the one it started with, and
    // drops its answer when they differ. Emptying the records alone would let the old account's
    // answer fill them again.
    ++accounts;
    GetAccountsResponseData = nullptr;
    GetAccountResponseData = nullptr;
    GetMailNewsResponseData = nullptr;
    GetMailRewardsResponseData = nullptr;
    GetMailPurchaseResponseData = nullptr;
    GetEnergyResponseData = nullptr;
    GetDailyGiftResponseData = nullptr;
    GetChestResponseData = nullptr;
    GetTicketResponseData = nullptr;
    GetDunecrestProcessResponseData = nullptr;
}

// ---- lifecycle

#define SERVE(operation) SocketO->operation->Register({this, &C_DataManager::operation});
// SERVE binds each listed name to the method of that same name, so an operation in these lists
// needs both a socket entry and a method. The renewal hook set here belongs to this component and
// also announces what has changed.
void C_DataManager::SocketLink() {
    CORE_EACH(SERVE, SERVER_OPERATIONS, OPERATIONS_IN_TWO_FORMS)
    CORE_EACH(SERVE, ClearAccountData, UpdateFBID, LinkSocialSuccess, AddItemProcess, GetPlayerInfo,
              GetGoldEvents, GetWeaponEvents, GetSpecialEvents, GetTryWeaponEvents)
    api::onRenewAccount = {this, &C_DataManager::RenewWhatOrdersChange};

    if (auto* hub = SignalRManager::Instance()) {
        hub->GetFriend->AddListener({this, &C_DataManager::OnGetFriend});
        hub->UpdateUserStatus->AddListener({this, &C_DataManager::OnUpdateUserStatus});
        hub->SpinJackpotNtf->AddListener({this, &C_DataManager::OnSpinJackpotNtf});
        hub->SpinRewardNtf->AddListener({this, &C_DataManager::OnSpinRewardNtf});
    }
}
#undef SERVE

void C_DataManager::SocketUnlink() {
    // The hook must no longer hold this component, so it gets a version made of static methods. It
    // renews the same records but tells no screen, and asks for energy and tickets only if the
    // account came.
    api::onRenewAccount = [] {
        const bool hasCome = RenewAccountData();
        if (hasCome) RenewSupplies();
        return hasCome;
    };
    SocketO->UnRegisterHandlers();
    // The pairs of object and method must match those added in SocketLink. A listener added there
    // needs its removal here, or the hub would keep calling a component that has been unlinked.
    if (auto* hub = SignalRManager::Instance()) {
        hub->GetFriend->RemoveListener({this, &C_DataManager::OnGetFriend});
        hub->UpdateUserStatus->RemoveListener({this, &C_DataManager::OnUpdateUserStatus});
        hub->SpinJackpotNtf->RemoveListener({this, &C_DataManager::OnSpinJackpotNtf});
        hub->SpinRewardNtf->RemoveListener({this, &C_DataManager::OnSpinRewardNtf});
    }
}

void C_DataManager::OnComponentCreate() { startRoutine(WatchAccount()); }

void C_DataManager::OnComponentDestroy() {
    profile_ = nullptr;
    mainQuests_ = dailyQuests_ = nullptr;
    offers_ = nullptr;
    goldEvents_ = weaponEvents_ = specialEvents_ = trialEvents_ = nullptr;
    worldBoard_ = countryBoard_ = friendBoard_ = nullptr;
    // This record is static, unlike the ones above it, and would otherwise outlive the component.
    // The other static answers stay for the next one.
    GetMailPurchaseResponseData = nullptr;
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- the account

Response<GetAccountsResponseData> C_DataManager::GetAccounts(Ref<GetAccountRequestData> request) {
    // The answer stays until ClearStaticData or RenewAccountData empties the record; the next call
    // then asks the server again.
    return once(GetAccountsResponseData, [&] { return ask(SocketI->GetAccounts, request); });
}

Response<SelectAccountResponseData> C_DataManager::SelectAccount(Ref<SelectAccountRequestData> request) {
    return ask(SocketI->SelectAccount, request);
}

Response<GetVersionResponseData> C_DataManager::GetVersion(Ref<GetVersionRequestData> request) {
    return ask(SocketI->GetVersion, request);
}

// An account without a border, told by the number 0, gets border 32. This runs on the first fetch
// and on each renewal, since the server may send 0 again.
static void addBorder(AccountInfo& info) {
    constexpr int FirstBorder = 32;
    if (!info.BorderId) info.BorderId = FirstBorder;
}

// Battles that an earlier game could not report any more change the account that has just come.
Response<GetAccountResponseData> C_DataManager::AskAccount() {
    auto answer = ask(SocketI->GetAccount);
    auto info = answer && answer->Data ? answer->Data->AccountInfo : nullptr;
    // When left-over reports were sent for this account, the first answer is older than their
    // effect, so the account is asked for a second time. Without an account in the answer no
    // report is sent, and the answer is returned as it is.
    return info && BattleReports::SendLeftOver(info->AccountID) ? ask(SocketI->GetAccount) : answer;
}

// A refusal without an account is answered, but not kept: whoever tries again reaches the server.
Response<GetAccountResponseData> C_DataManager::GetAccount() {
    if (GetAccountResponseData) return GetAccountResponseData;
    int account = accounts;
    // The record is tested again inside change, because another caller may have filled it since
    // the test above. Then that record is returned and the server is not asked.
    auto answer = change([&] { return GetAccountResponseData ? GetAccountResponseData : AskAccount(); });
    Response<game::GetAccountResponseData> response = answer;
    // Only the caller that brought the answer stores it and fills the player. If the record is
    // there already, or the account was changed meanwhile, the answer is returned without touching
    // either.
    bool isNew = !GetAccountResponseData && account == accounts;
    if (!isNew || !response || !response->Data || !response->Data->AccountInfo) return response;
    // This must come before FillPlayer, which reads the account back through GetAccountData.
    GetAccountResponseData = response;
    latestHeld_.account = RewardItem::made;
    FillPlayer(*response->Data);
    return response;
}

// ---- fetching it anew

// A moment that is over on the server, too, whose clock is told in whole seconds.
static DateTime surelyPast() { return RequestResponeHandler::UtcNow().addSeconds(-5); }
// The day begins five seconds late here. At 00:00:03 UTC the moment taken is 23:59:58, so this
// still gives yesterday; from 00:00:05 on it gives the new day. A fetch made for the new day thus
// does not reach a server whose clock is slightly behind.
static DateTime today() { return surelyPast().startOfDay(); }
static DateTime accountDay;  // on which all that is kept was fetched; none while some of it may be older

bool C_DataManager::IsOfToday() { return accountDay == today(); }

// What was never fetched is asked for when somebody looks at it. Says whether it has come.
template <class T>
bool C_DataManager::FetchAnew(const Response<T>& kept, const api::Operation<void, T>& operation) {
    // False here means that there was nothing to renew, not that the server failed; no doubt is
    // raised for it.
    if (!kept || !kept->Data) return false;
    // The local reference also keeps the record alive if the account is changed during the
    // request. In that case AskAgain gives null and nothing is written.
    auto data = kept->Data;  // screens hold this record
    auto answer = AskAgain<T>([&] { return api::call(operation); });
    if (answer) *data = *answer->Data;
    return bool(answer);
}

bool C_DataManager::RenewAccountData() {
    // True means that nothing is left to be done for the account, which also holds when there is
    // none, or when it was changed during the request. Callers therefore test AccountDataNull
    // again before they use the record.
    if (AccountDataNull()) return true;
    const int account = accounts;
    auto answer = AskAgain<game::GetAccountResponseData>([] { return api::call(api::GetAccount); });
    if (account != accounts) return true;
    if (!answer || !answer->Data->AccountInfo) return false;
    accountDay = DateTime();  // the open menu fetches the rest, or the next one
    latestHeld_.account = RewardItem::made;
    // Screens hold the record of the account itself.
    auto info = GetAccountData()->AccountInfo;
    // Taken before the record is overwritten, to find out below whether anything in it has
    // changed.
    const auto known = codec::encode(info);
    *info = *answer->Data->AccountInfo;
    *GetAccountData() = *answer->Data;
    // Copying the whole answer has also replaced the reference to the account's own record. The
    // old one, already filled with the new values, is put back so that screens do not hold a stale
    // copy.
    GetAccountData()->AccountInfo = info;
    addBorder(*info);
    // The border is added before this comparison, or a 0 from the server against the kept 32 would
    // look like a change each time. The flag is only ever raised here; RenewRest lowers it once
    // screens are told.
    isProfileNew_ |= codec::encode(info) != known;
    player().TakeStanding(*info);
    GetAccountsResponseData = nullptr;  // the device's list shows name, picture and level, too
    return true;
}

void C_DataManager::RenewSupplies() {
    if (AccountDataNull()) return;
    if (FetchAnew(GetEnergyResponseData, api::GetEnergy)) latestHeld_.energy = RewardItem::made;
    // The player model gets the kept amount even if the fetch failed, so that both agree.
    if (GetEnergyResponseData && GetEnergyResponseData->Data)
        player().Energy = GetEnergyResponseData->Data->Amount;
    RenewTickets();
}

void C_DataManager::RenewTickets() {
    if (!GetTicketResponseData) return;
    // The old list is taken before the fetch puts another into the record. KeepMarks needs both to
    // tell which tickets are new.
    auto known = ownedTickets();
    if (!FetchAnew(GetTicketResponseData, api::GetTicket)) return;
    latestHeld_.tickets = RewardItem::made;
    KeepMarks(known, isOk(GetTicketResponseData), ownedTickets());
}

// Each part as soon as it has come: the wallet must not wait for the tickets.
bool C_DataManager::RenewWhatOrdersChange() {
    // Read before the renewal, which may raise the level; the comparison below decides whether a
    // change of level is announced.
    const int level = player().AccountLevel;
    if (!RenewAccountData()) return false;
    if (AccountDataNull()) return true;
    auto& account = *GetAccountData();
    UpdatePlayerInfo();
    AnnounceBalances();
    tell(SocketO->OnExpChanged, account.AccountInfo->Exp);
    if (player().AccountLevel != level) tell(SocketO->OnAccountLevelChange);
    tell(SocketO->OnWeaponChanged, account.WeaponInfos);
    tell(SocketO->OnArmorChanged, account.ArmorInfos);
    tell(SocketO->OnTurretChanged, account.TurretInfos);
    tell(SocketO->OnSupporterChanged, account.SupporterInfos);
    tell(SocketO->OnBoosterChanged, account.BoosterInfos);
    player().UpdateSuppoters(account.SupporterInfos);

    RenewSupplies();
    // The account may have been cleared while energy and tickets were being fetched; then nothing
    // more is announced.
    if (AccountDataNull()) return true;
    if (GetTicketResponseData) tell(SocketO->OnTicketChanged, ownedTickets());
    UpdateSub();
    if (GetEnergyResponseData) tell(SocketO->OnEnergyChanged, GetEnergyResponseData->Data);
    return true;
}

template <class T> static auto lettersIn(const Response<T>& mailbox) {
    return orEmpty(mailbox && mailbox->Data ? mailbox->Data->Mails : nullptr);
}

// The rows of an open mailbox hold the letters, so those that are known change in place. An open offer takes
// the message for a purchase that has come, so it is sent for new letters only.
template <class T, class M>
void C_DataManager::RenewLetters(const Response<T>& kept, const api::Operation<void, T>& operation,
                                 const Ref<M>& message) {
    // Taken before the fetch, which puts another list into the record. If the fetch fails, both
    // lists are the same, each letter finds itself, and no message is sent.
    auto held = lettersIn(kept);
    FetchAnew(kept, operation);
    bool isMore = false;
    for (auto& letter : lettersIn(kept)) {
        auto old = find(held, &MailNews::MailObjectID, letter->MailObjectID);
        isMore |= !old;
        if (!old || old == letter) continue;
        *old = *letter;
        // With letters A and B held and A, B and C fetched, the old records of A and B take the
        // new contents and return to the list, while C stays as fetched and sets isMore.
        letter = old;
    }
    if (isMore) tell(message, kept);
}

void C_DataManager::RenewDailyGift() {
    FetchAnew(GetDailyGiftResponseData, api::GetDailyGift);
    // The claim belongs to the gift that was kept before, so it is forgotten even if no new gift
    // has come.
    claimedGift_ = nullptr;
}

void C_DataManager::RenewRest(DateTime day) {
    if (AccountDataNull()) return;
    RenewDailyGift();
    // The day is the one read before the requests began. If midnight passes during them, it no
    // longer equals today and the account is due again. A fetch that fails below leaves the day
    // set, but AskAgain puts the account in doubt.
    accountDay = day;
    if (auto gift = GetDailyGift(); gift && gift->Data) tell(SocketO->OnDailyGiftChanged, gift->Data);
    FetchAnew(GetChestResponseData, api::GetChest);
    RenewLetters(GetMailNewsResponseData, api::GetMailNews, SocketO->OnMailNewsResponseDataChange);
    RenewLetters(GetMailRewardsResponseData, api::GetMailRewards, SocketO->OnMailRewardsResponseDataChange);
    RenewLetters(GetMailPurchaseResponseData, api::GetMailPurchases,
                 SocketO->OnMailPurchasesResponseDataChange);
    RenewMainQuests();
    RenewDailyQuests();
    RenewFriends();
    FetchAnew(profile_, api::GetProfile);
    TakeProfile();
    // Pages are dropped, not fetched, so that they are asked for again only when they are looked
    // at.
    worldPages_ = Pages::empty();
    countryPages_ = Pages::empty();
    RenewOffers();
    // This comes last, since screens then read the prices anew, too.
    if (std::exchange(isProfileNew_, false)) tell(SocketO->OnAccountDataChange, GetAccountResponseData);
    tell(SocketO->OnAccountRenewed);
}

// Whether the player still has the bonus of a subscription that has ended.
static bool isBonusOver() {
    auto& subscriptions = accountInfo()->SubAmount;
    const SubscriptionBonus given{player().CashKillScale, player().ExpScale, player().MoreEnery,
                                  player().IsUnlimitEnery};
    // The bonus must be wrong both now and five seconds ago. If a subscription ends at 12:00:00,
    // at 12:00:03 the bonus still fits 11:59:58 and nothing is due; at 12:00:06 it fits neither
    // moment.
    auto isRightAt = [&](DateTime when) { return given == bonusOf(config(), subscriptions, when); };
    return subscriptions && !isRightAt(RequestResponeHandler::UtcNow()) && !isRightAt(surelyPast());
}

bool C_DataManager::IsDue() {
    return !AccountDataNull() && (!IsOfToday() || api::isAccountInDoubt() || isBonusOver());
}

void C_DataManager::RenewIfDue() {
    static GameMutex oneAtATime;
    // A second caller waits here until the first has finished, and then usually finds nothing due.
    // The test must therefore stay below the lock.
    std::lock_guard turn(oneAtATime);
    if (!IsDue()) return;
    const DateTime day = today();
    api::settleDoubts([&] { RenewRest(day); });
}

// What was found during a renewal is soon made up for. Where the server does not give all, it is asked ever
// more rarely.
Routine C_DataManager::WatchAccount() {
    constexpr float Shortest = 0.5f, Longest = 10;
    float pause = Shortest;
    for (;;) {
        // While the computer sleeps, the game's clock stands still, and so does its idea of server time.
        DateTime awake = DateTime::utcNow();
        // Each check compares the computer's clock with that of the check before. A gap of more
        // than a minute counts as sleep, as does a clock set forward by that much. The starting
        // time is taken anew in each round, so a long renewal or pause is not mistaken for sleep.
        auto hasSlept = [&] {
            const DateTime before = std::exchange(awake, DateTime::utcNow());
            return before.addMinutes(1) < awake;
        };
        co_await until([&] {
            if (hasSlept()) api::doubtAccount();
            return IsDue();
        });
        // The requests block, so they run apart from this routine. The task holds its own
        // reference and tests it before use.
        auto renewal = startFuture([self = Ref(this)] {
            if (self) self->RenewIfDue();
        });
        co_await until([=] { return renewal->isDone(); });
        if (!IsDue()) {
            pause = Shortest;
            continue;
        }
        // Still due means that something failed or became due meanwhile. The pauses run 0.5, 1, 2,
        // 4, 8 and then 10 seconds, and begin at 0.5 again after a renewal that leaves nothing
        // due.
        co_await seconds(pause);
        pause = std::min(2 * pause, Longest);
    }
}

// Needs an account with its AccountInfo, already stored in GetAccountResponseData, since the
// progress and level are read from there.
void C_DataManager::FillPlayer(const game::GetAccountResponseData& account) {
    auto& info = *account.AccountInfo;
    // Marks what is kept as today's; otherwise IsDue would have the account fetched again at once.
    accountDay = today();
    player().TutStep = info.TutStep;
    player().AccountID = info.AccountID;
    player().CurrentDunecrestScore = player().DunecrestScore = info.DunecrestScore;
    player().CurrentDunecrestProgress = GetCampaignProcess(info.DunecrestScore);
    player().InitLevel(GetAccountData());
    player().Convert(GetAccountData());
    addBorder(info);
    // Tracking takes the number from the player model, so this has to follow the lines that fill
    // it.
    if (auto tracking = ZTracking::Instance()) tracking->SetAccount(player().AccountID, player().Region);
    if (auto* hub = SignalRManager::Instance()) hub->Connect();
    UpdateSub();
    UpdateGameEvent();
}

bool C_DataManager::CheckTutorialMode() {
    // Both limits must hold: step 2 at level 2 is still the tutorial, while step 3 or level 3 ends
    // it.
    return usesTutorial(config()) && player().TutStep <= 2 && player().AccountLevel < 3;
}

Ref<GetAccountResponseData> C_DataManager::GetAccountData() {
    return GetAccountResponseData ? GetAccountResponseData->Data : nullptr;
}

bool C_DataManager::AccountDataNull() { return !GetAccountData() || !GetAccountData()->AccountInfo; }

int C_DataManager::GetCampaignProcess(int score) {
    auto* info = accountInfo();
    // Without an account or any progress this gives 0, as for a mission not yet begun.
    return info && info->Progress ? info->Progress.get(score) : 0;
}

Map<int, int> C_DataManager::GetAmmoAmount(int weaponId) {
    auto weapon = owned(&game::GetAccountResponseData::WeaponInfos, &WeaponInfo::WeaponID, weaponId);
    // Null for a weapon that the player does not own, so callers must test the map before reading
    // it.
    return weapon ? weapon->AmmoAmount : nullptr;
}

List<int> C_DataManager::GetWeaponIds() {
    // Unlike the ammunition above, this is never null: without an account or weapons the list is
    // empty.
    auto ids = List<int>::empty();
    if (GetAccountData())
        for (auto& weapon : orEmpty(GetAccountData()->WeaponInfos)) ids.add(weapon->WeaponID);
    return ids;
}

bool C_DataManager::CheckExistWeapon(int id) {
    return bool(owned(&game::GetAccountResponseData::WeaponInfos, &WeaponInfo::WeaponID, id));
}
bool C_DataManager::CheckExistArmor(int id) {
    return bool(owned(&game::GetAccountResponseData::ArmorInfos, &ArmorInfo::ArmorID, id));
}
bool C_DataManager::CheckExistTurret(int id) {
    return bool(owned(&game::GetAccountResponseData::TurretInfos, &TurretInfo::TurretID, id));
}

}
