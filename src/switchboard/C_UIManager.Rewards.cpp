/*
 * Shows the player what was won and opens the places where more can be earned. Reward and level-up
 * popups go through openInTurn, while the others use open and appear at once. In both cases a
 * lambda writes the caller's values into the SocketO of the new layer, and the popup answers over
 * the connections in its Screen text. ShowPopupReward is the meeting point: the level-up popup,
 * daily gift, daily quests, the shop inside the energy popup and the slot machine all send their
 * rewards to it.
 */
#include "switchboard/C_UIManager.h"
#include "switchboard/Screen.h"
#include "wiring/holders/RewardHolders.h"
#include "wiring/holders/TopBarHolders.h"

// Popups with rewards, and where the player earns them.
namespace game {

using enum Screen::Ways;

static const Screen rewards("E_LPopupReward", R"(
    C_LPopupReward.SocketO -> UIManager.SocketO: HideThis>HidePopupReward AddItemProcess
)");

// ShowSlotMachine binds this method by member pointer as a listener for a list of rewards, so its
// parameters have to stay as they are. Further values belong in ShowPopupRewardWithContent.
void C_UIManager::ShowPopupReward(List<Ref<RewardItem>> Rewards) { ShowPopupRewardWithContent(Rewards, ""); }
void C_UIManager::ShowPopupRewardWithContent(List<Ref<RewardItem>> Rewards, Text content) {
    // Captured by value, unlike the lambdas given to open: a popup that waits for its turn is
    // filled after this method has returned, when a reference to a parameter would no longer be
    // valid.
    openInTurn(rewards, [=](auto& layer) {
        auto popup = outputs<SocketO_LPopupReward>(layer);
        popup->SetReward->Set(Rewards);
        popup->SetContent->Set(content);
    });
}
void C_UIManager::HidePopupReward() { close(rewards); }

static const Screen levelUp("E_LPopupLevel", Closing, R"(
    C_LPopupLevelUp.SocketO -> UIManager.SocketO: HideThis>HidePopupLevelUp AddItemProcess
        GetProfileAndEvent ShowPopupReward
)");

void C_UIManager::ShowPopupLevelUp(List<Ref<RewardItem>> Rewards, int level) {
    openInTurn(levelUp, [=](auto& layer) {
        // The level-up popup is filled through SocketO_LPopupReward, the same type that the plain
        // reward popup and the chest use. Each sets only the members it needs, here SetLevel
        // beside SetReward, so a change to that type touches all three.
        auto popup = outputs<SocketO_LPopupReward>(layer);
        popup->SetLevel->Set(level);
        popup->SetReward->Set(Rewards);
    });
}
void C_UIManager::HidePopupLevelUp() { close(levelUp); }

// HideThis of C_TMK_UI_Layer goes to OnBack of the popup and not to the manager. The popup thus
// hears of the way back first, and is closed when its own HideThis arrives at HidePopupFeature.
static const Screen feature("E_LFeature", Opening | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_LFeature.SocketO: HideThis>OnBack
    C_LFeature.SocketO -> UIManager.SocketO: HideThis>HidePopupFeature
)");

void C_UIManager::ShowPopupFeature(int status) {
    open(feature, [&](auto& popup) { outputs<SocketO_LFeature>(popup)->MessageStatus->Call(status); });
}
void C_UIManager::HidePopupFeature() { close(feature); }

static const Screen watchAds("E_LPopupWatchAds", Nothing, R"(
    C_LPopupWatchAds.SocketO -> UIManager.SocketO: HideThis>HidePopupWatchAds
)");

// okAction is not run here but handed to the popup. The popup's only connection is the one that
// closes it, so whatever should follow from the popup has to be in okAction.
void C_UIManager::ShowPopupWatchAds(Action<void()> okAction) {
    open(watchAds,
         [&](auto& popup) { outputs<SocketO_LPopupWatchAds>(popup)->UpdateContentAction->Call(okAction); });
}
void C_UIManager::HidePopupWatchAds() { close(watchAds); }

static const Screen chest("E_LPopupChest", Opening | Closing | OwnWayOut, R"(
    C_LPopupChest.SocketI -> UIManager.SocketI: GetChest OpenChest
    C_LPopupChest.SocketO -> UIManager.SocketO: ShowPopupOk AddItemProcess HideThis>HidePopupChest
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LPopupChest.SocketO: OnAccountRenewed
    C_TMK_UI_Layer.SocketO -> C_LPopupChest.SocketO: HideThis>OnBack
)");

void C_UIManager::ShowPopupChest(List<Ref<RewardItem>> Rewards, Text content, ChestType chestType) {
    // Takes the same list and content as ShowPopupRewardWithContent but does not wait for a turn,
    // so capturing by reference is enough.
    open(chest, [&](auto& layer) {
        auto popup = outputs<SocketO_LPopupReward>(layer);
        popup->SetReward->Set(Rewards);
        popup->SetContent->Set(content);
        popup->SetChest->Set(chestType);
    });
}
void C_UIManager::HidePopupChest() { close(chest); }

// Two parts share this layer, the gift and C_LPopupDailyQuest, each with its own requests and
// change message. Only the gift part has HideThis, so the request to close the layer comes from
// there. Rewards of both end in ShowPopupReward and so take their turns with each other.
static const Screen dailyGift("E_LPopupDailyGift", Nothing, R"(
    C_LPopupDailyGift.SocketI -> UIManager.SocketI: GetLayer GetDailyGift ClaimDailyGift
    C_LPopupDailyGift.SocketO -> UIManager.SocketO: ShowPopupReward HideThis>HideDailyGift
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LPopupDailyGift.SocketO: OnDailyGiftChanged
    C_LPopupDailyQuest?.SocketI -> UIManager.SocketI: GetAccount GetDailyQuest ClaimDailyQuest
        UnlockDailyQuest ClaimBigQuest
    C_LPopupDailyQuest?.SocketO -> UIManager.SocketO: ShowPopupConfirmWithAction ShowPopupOk ShowPopupReward
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener AddItemProcess
    UIManager.SocketO -> C_LPopupDailyQuest?.SocketO: OnDailyQuestChange
)");
void C_UIManager::ShowDailyGift() { open(dailyGift); }
void C_UIManager::HideDailyGift() { close(dailyGift); }

// ---- energy, with a shop inside

static const Screen energy("E_LPopupEnergy", Nothing, R"(
    C_LPopupEnergy.SocketI -> UIManager.SocketI: GetEnergy AdRewardFreeEnergy BuyEnergy
    C_LPopupEnergy.SocketO -> UIManager.SocketO: ShowPopupOk ShowPopupConfirm HideThis>HideEnergy
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowCashShop>ShowShopCash
    UIManager.SocketO -> C_LPopupEnergy.SocketO: OnEnergyChanged
    C_CashShop?.SocketI -> UIManager.SocketI: GetAccount GetProfile GetGoldEvents GetProduct GetInitIAP
        AdRewardFreeCrate AdRewardFreeGold UpdateCash
    C_CashShop?.SocketO -> UIManager.SocketO: RequestBuyItem ShowPopupOk ShowPopupReward InitIAPProduct
        RestorePurchases ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_CashShop?.SocketO: OnAccountDataChange InitIAPComplete
)");

void C_UIManager::ShowEnergy() { open(energy); }
// Opens the same popup as ShowEnergy and then calls its ShowMoreEnergy. Which of the two a screen
// gets is settled in its text: ShowPopupEnergy leads here from the campaign, but to ShowEnergy
// from the map list and the trial map.
void C_UIManager::ShowMoreEnergy() {
    open(energy, [](auto& popup) { outputs<SocketO_LPopupEnergy>(popup)->ShowMoreEnergy->Call(); });
}
void C_UIManager::HideEnergy() { close(energy); }

// ShowPopupReward is left out of this text on purpose, because ShowSlotMachine connects it by
// hand. Named here as well, it would be connected twice.
static const Screen slotMachine("E_LSlotMachine", R"(
    C_LSlotMachine.SocketI -> UIManager.SocketI: GetAccount Spin SpinLeaderBoard GetLayer
    C_LSlotMachine.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk
        HideThis>HideSlotMachine ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LSlotMachine.SocketO: OnJackpotLeaderboardChanged OnCurrencyChanged
)");

// Who leaves while the reels run gets the reward as the machine goes, when its other messages are undone.
void C_UIManager::ShowSlotMachine() {
    // The listener is added inside the lambda because it belongs to the output of the layer that
    // was just opened. It stays outside the connections of the text, so it can still deliver when
    // those are undone. It holds a pointer to the manager, which therefore has to outlive the
    // layer.
    open(slotMachine, [this](auto& layer) {
        outputs<SocketO_LSlotMachine>(layer)->ShowPopupReward->AddListener(
            {this, &C_UIManager::ShowPopupReward});
    });
}
void C_UIManager::HideSlotMachine() { close(slotMachine); }

}
