/*
 * Checks what the screens hear when the account changes, and what is reported to analytics.
 * Announcements listens to the account's events and notes each name in heard_; whatIsHeard()
 * appends the analytics events, returns the whole text and empties both records. The table of
 * cases runs against a single account, so each case starts from what the earlier ones left behind.
 * HubNotices places a realtime hub beside the account and publishes its messages, which have to
 * arrive in the friend list and on the jackpot board.
 */
#include "config/model/Chests.h"
#include "config/model/Leaderboards.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "engine/device/StandInAnalytics.h"
#include "net/SignalRManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;

// What screens hear of each operation, in the order in which they hear it, and what is reported of it.
class Announcements : public AccountSession {
protected:
    Announcements() {
        world.create("analytics")->add<StonepikeAnalytics>()->dependencyStatus = Analytics::Available;
// The listener accepts any arguments and ignores them: only the name and the order are recorded.
// An event missing from the lists below goes unnoticed by every case.
#define HEAR(event) screens.event->AddListener([this](auto&&...) { heard_ += #event " "; });
        CORE_EACH(HEAR, OnCurrencyChanged, OnExpChanged, OnAccountLevelChange, OnAccountDataChange,
                  OnAccountsDataChange, OnWeaponEquippedChanged, OnWeaponChanged, OnArmorChanged,
                  OnBoosterChanged, OnTicketChanged, OnTurretChanged, OnSupporterChanged, OnEnergyChanged)
        CORE_EACH(HEAR, OnMailNewsResponseDataChange, OnMailRewardsResponseDataChange,
                  OnMailPurchasesResponseDataChange, OnBigQuestChange, OnMainQuestChange, OnDailyQuestChange,
                  OnGoldEventDataChange, OnWeaponEventDataChange, OnSpecialEventDataChange,
                  OnInviteClaimedChange, OnSoloClaimedChange, OnDailyGiftChanged, ConfirmPendingPurchase,
                  ReShowWeapon)
#undef HEAR
    }
    std::string whatIsHeard() {
        // Analytics events are appended after all messages, with their parameters as ":value".
        // Their order among themselves is checked, but not whether they came before or after a
        // message.
        for (auto& event : analytics_.events) {
            heard_ += event.name.str();
            // The value is a variant: index 0 holds a number, any other index a text.
            for (auto& [name, value] : event.parameters)
                heard_ +=
                    ":" + (value.index() ? std::get<Text>(value).str() : std::to_string(std::get<0>(value)));
            heard_ += " ";
        }
        analytics_.events.clear();
        // Returns the record and leaves it empty, so the next case sees only its own messages.
        return std::exchange(heard_, "");
    }

private:
    StandInAnalytics analytics_;
    std::string heard_;
};

// Both wrap a call in a function, so that nothing runs while the table is being built. ASK makes a
// request from JSON, CALL passes its arguments on as they are.
#define ASK(operation, request, json) [this] { screens.operation->Call(of<request>(json)); }
#define CALL(operation, ...) [this] { screens.operation->Call(__VA_ARGS__); }

TEST_F(Announcements, FollowEachOperation) {
    RequestResponeHandler::CurrentTime = 200;
    // These calls fill the cache before the table runs, since what has not been fetched cannot be
    // seen to change.
    screens.GetMainQuest->Call();
    screens.GetPlayerOffer->Call();
    screens.GetProfile->Call();
    screens.GetAccounts->Call(of<GetAccountRequestData>(R"({"DeviceId":"phone"})"));
    // The result is dropped on purpose: it clears what the preparations announced, which would
    // otherwise be counted to the first case.
    whatIsHeard();
    // The order of the cases matters: weapon 7 and turret 2 are bought before they are equipped.
    // An empty text is a demand as well, namely that nothing at all is heard, as for the second
    // GetInfoCurrency.
    struct Case {
        std::function<void()> run;
        const char* heard;
    } cases[] = {
        {ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":1,"CashBy":true})"),
         "ReShowWeapon OnMainQuestChange OnCurrencyChanged OnWeaponChanged OnWeaponEventDataChange "
         "btn_gun_purchased:rifle btn_sniper1_purchased:rifle"},
        {ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":7})"),
         "ReShowWeapon OnCurrencyChanged OnWeaponChanged OnMainQuestChange OnWeaponEventDataChange "
         "btn_gun_purchased:launcher btn_sniper2_purchased:launcher"},
        {ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":99})"), ""},
        {CALL(EquipWeapon, 7), "OnWeaponChanged"},
        {ASK(BuyAmmo, BuyAmmoRequestData, R"({"WeaponID":7,"AccessoryType":9,"Scale":20})"),
         "OnCurrencyChanged OnWeaponChanged"},
        {ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":5})"),
         "OnCurrencyChanged OnWeaponChanged btn_gun_upgrade:Scope btn_sniper1_upgrade:rifle"},
        {CALL(EquipScope, 1, 1), "OnWeaponChanged"},
        {ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"),
         "OnCurrencyChanged OnWeaponChanged btn_gun_upgrade:Muzzle btn_sniper1_upgrade:rifle"},
        {ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
             R"({"WeaponID":1,"AccessoryType":1,"AdmobBy":true})"),
         "OnWeaponChanged btn_upgrade_by_ads"},
        {ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
             R"({"WeaponID":1,"AccessoryType":1,"CashBy":true})"),
         "OnMainQuestChange OnCurrencyChanged OnWeaponChanged btn_upgrade_by_money"},
        {CALL(BuyArmor, 1, false), "OnArmorChanged OnCurrencyChanged btn_armor_purchased:helmet"},
        {CALL(EquipArmor, 1), "OnArmorChanged"},
        {ASK(UpgradeArmor, UpgradeArmorRequestData, R"({"ArmorID":1})"),
         "OnCurrencyChanged OnArmorChanged btn_armor_upgrade"},
        {ASK(UnlockUpgradeArmor, UnlockUpgradeArmorRequestData, R"({"ItemID":1,"CashBy":true})"),
         "OnArmorChanged OnCurrencyChanged btn_upgrade_by_money"},
        {ASK(UpgradeAllArmor, UpgradeAllArmorRequestData, R"({"ArmorID":1})"),
         "OnArmorChanged OnCurrencyChanged btn_armor_upgrade"},
        {CALL(BuyTurret, 2, false),
         "ReShowWeapon OnTurretChanged OnCurrencyChanged btn_turret_purchased:second turret"},
        {CALL(EquipTurret, 2), "OnTurretChanged"},
        {ASK(UpgradeTurret, UpgradeTurretRequestData, R"({"ItemID":1})"),
         "OnCurrencyChanged OnTurretChanged btn_turret_upgrade"},
        {ASK(UnlockUpgradeTurret, UnlockUpgradeTurretRequestData, R"({"ItemID":1,"AdmobBy":true})"),
         "OnTurretChanged btn_upgrade_by_ads"},
        {ASK(UpgradeAllTurret, UpgradeAllTurretRequestData, R"({"ItemID":1})"),
         "OnTurretChanged OnCurrencyChanged btn_turret_upgrade"},
        {ASK(UpgradeSupporter, UpgradeSupporterRequestData, R"({"ItemID":1})"),
         "OnCurrencyChanged OnSupporterChanged btn_supporter_upgrade"},
        {ASK(UpgradeAllSupporter, UpgradeAllSupporterRequestData, R"({"ItemID":1})"),
         "OnSupporterChanged OnCurrencyChanged btn_supporter_upgrade"},
        {ASK(BuyBooster, BuyBoosterRequestData, R"({"BoosterID":1,"Amount":2})"),
         "OnCurrencyChanged OnBoosterChanged"},
        {ASK(EquipBooster, EquipBoosterRequestData, R"({"BoosterType":5})"), "OnBoosterChanged"},
        {ASK(BuyTicket, BuyTicketRequestData, R"({"TicketID":1,"Amount":2})"),
         "OnCurrencyChanged OnTicketChanged"},
        {ASK(EquipTicket, EquipTicketRequestData, R"({"TicketID":1})"), "OnTicketChanged"},
        {CALL(GetEnergy, false), "OnEnergyChanged"},
        {CALL(UpdateCash, 1), "OnCurrencyChanged btn_cash_purchased:1"},
        {[this] {
             // Changes only the game's copy; the server still has the real amount. The purchase
             // must end without any message.
             info().Gold = 9;  // less than the price, as far as the game knows
             screens.UpdateCash->Call(1);
         },
         ""},
        {ASK(UpdateWeaponEquipped, UpdateWeaponEquippedRequestData, R"({"ItemId":26})"),
         "OnWeaponEquippedChanged"},
        {ASK(UpdateNickNameAndRegionWithGold, UpdateNicknameAndRegionRequestData,
             R"({"Nickname":"Wren","Region":"Norway","AvatarId":-1,"BorderId":-1})"),
         "OnAccountDataChange"},
        {CALL(BuyAvatar, 2), "OnCurrencyChanged OnAccountDataChange"},
        {CALL(LinkDeviceToSocial, "wren", "", ConnectSocialType::Google), "OnAccountsDataChange"},
        {CALL(LinkSocialSuccess, ConnectSocialType::Facebook, "wren"),
         "OnAccountsDataChange OnAccountDataChange"},
        {CALL(GetInfoCurrency), "OnCurrencyChanged"},
        {CALL(GetDailyGift), ""},
        {CALL(ClaimDailyGift), "OnDailyGiftChanged"},
        {CALL(GetInfoCurrency), ""},
        {[this] {
             // Nine rewards lead to nine messages. OnCurrencyChanged comes four times, so repeated
             // messages are not gathered into one per call.
             account->AddItemProcess(codec::fromJson<List<Ref<RewardItem>>>(R"([
                {"RewardType":4,"ItemId":1,"Quantity":1},{"RewardType":6,"ItemId":5,"Quantity":1},
                {"RewardType":3,"ItemId":2,"Quantity":1},{"RewardType":8,"Quantity":2},
                {"RewardType":9,"Quantity":1},{"RewardType":10,"ItemId":2,"Quantity":1},
                {"RewardType":1,"ItemId":27,"Quantity":1},{"RewardType":1,"ItemId":27,"Quantity":-1},
                {"RewardType":11,"ItemId":2,"Quantity":-1}])"));
         },
         "OnCurrencyChanged OnCurrencyChanged OnBoosterChanged OnExpChanged OnEnergyChanged OnTicketChanged "
         "OnWeaponChanged OnCurrencyChanged OnCurrencyChanged"},
        {[this] { account->AddNewMailRewardIAP(make<MailRewardIAP>()); },
         "OnMailPurchasesResponseDataChange"},
        {[this] { account->AddSubscription(Map<Text, List<Ref<SubscriptionStatus>>>::empty(), "vip"); },
         "OnEnergyChanged OnAccountDataChange ConfirmPendingPurchase"},
    };
    // Each recorded name ends with a space, so one is added to the expected text unless it is
    // empty.
    for (auto& c : cases) {
        c.run();
        EXPECT_EQ(whatIsHeard(), *c.heard ? std::string(c.heard) + " " : "");
    }
}

// The realtime hub was there before the account.
struct Hub : SignalRManager {
    int connections = 0;
    // Only counts, so the test can tell that the account has asked the hub to connect exactly
    // once.
    void Connect() override { ++connections; }
    List<Text> GetUserInLobby() override { return nullptr; }
    void LeaveLobby() override {}
    void UpdateRegion() override {}
};
// Bases are built in the order in which they are listed. Hub must stay first: AccountSession loads
// the account in its constructor, and the hub has to be there by then. Being a base, it also lets
// the test publish the hub's messages directly.
class HubNotices : protected Hub, public AccountSession {};

TEST_F(HubNotices, ReachTheAccount) {
    EXPECT_EQ(connections, 1) << "as soon as the account is known";
    auto request = [](Text id, FriendType state) {
        auto request = make<AddFriendRequestData>();
        request->FriendID = id;
        request->State = state;
        return request;
    };
    // Two other players on the same server, each with a device of their own.
    Caller quill(server, "deviceID=1"), sorrel(server, "deviceID=2");
    quill(api::UpdateNicknameAndRegion,
          of<UpdateNicknameAndRegionRequestData>(R"({"Nickname":"Quill","AvatarId":-1})"));
    for (auto* asks : {&quill, &sorrel})
        (*asks)(api::AddFriend, request(info().AccountID, FriendType::Pending));
    // The id is known only to the server, so it is looked up in the store by the token of the
    // caller.
    auto sorrelsId =
        server->between([&](server::Store& store, auto&) { return store.entryOf(sorrel.token)->player; });
    // Accepts Sorrel only; Quill's request stays pending, which the searches and the decline below
    // depend on.
    screens.AddFriend->Call(request(sorrelsId, FriendType::Acept));

    int changes = 0;
    bool isMarked = false;
    screens.OnFriendChange->AddListener([&](auto, auto, bool marks) {
        ++changes;
        isMarked = marks;
    });
    // Sent before the list was ever fetched. It must not leave behind a partial list that
    // GetFriend would then take for the answer.
    UpdateUserStatus->Publish(3, "whoever");
    auto friends = screens.GetFriend->Call(nullptr)->Data->Friends;
    ASSERT_EQ(friends.size(), 2) << "what came first does not stand for the list";
    // Set to offline first, so the first of the two notices changes something and the second does
    // not: one change is announced, not two.
    friends[1]->Online = false;
    for (int i = 0; i < 2; ++i) UpdateUserStatus->Publish(3, friends[1]->AccountId);
    EXPECT_TRUE(friends[1]->Online);
    EXPECT_EQ(changes, 1);
    // This is the hub's own message without arguments, not the operation that screens call.
    GetFriend->Publish();
    EXPECT_TRUE(framesUntil([&] { return changes == 2; })) << "somebody has asked: the list is fetched again";
    EXPECT_TRUE(isMarked);
    for (int i = 0; i < 100; ++i) GetFriend->Publish();
    // Two changes so far, one for the request under way and one for the request that follows make
    // four, not one hundred and two.
    EXPECT_TRUE(framesUntil([&] { return changes == 4; }));
    // Waits a little longer, since reaching four does not show that a fifth will not come.
    EXPECT_FALSE(framesUntil([&] { return changes > 4; }, 0.3))
        << "one question is under way, and one follows for all that was said meanwhile";
    EXPECT_FALSE(isMarked) << "nothing was new";

    auto search = make<SearchFriendRequestData>();
    // Capitals do not matter: QUI has to find Quill.
    search->FriendName = "QUI";
    // The second argument selects where to search: with 1 the pending Quill is not found, with 2
    // he is.
    EXPECT_EQ(screens.SearchFriend->Call(search, 1)->Data->Friends.size(), 0) << "not accepted yet";
    EXPECT_EQ(screens.SearchFriend->Call(search, 2)->Data->Friends.size(), 1);
    // A word in place of an id: it drops the requests that are still pending, so two entries
    // become one.
    screens.UnFriend->Call(of<UnFriendRequestData>(R"({"FriendID":"DeclineAll"})"));
    EXPECT_EQ(screens.GetFriend->Call(nullptr)->Data->Friends.size(), 1) << "Sorrel stays";

    // The answer is kept and not asked for again; the notices have to write into this same object,
    // with the new winner in first place.
    auto board = screens.SpinLeaderBoard->Call()->Data;
    SpinJackpotNtf->Publish(77);
    SpinRewardNtf->Publish("Quill", 5000);
    EXPECT_EQ(board->Jackpot, 77);
    EXPECT_EQ(board->Leaderboards[0]->Name, "Quill");
}
