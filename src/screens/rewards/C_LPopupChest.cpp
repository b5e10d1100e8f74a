/*
 * Shows the chests that the server reports and opens one after a watched advert. GetChest loads
 * the slots, and ShowSlot gives each a running count-down or an unlocked look. A tap stores the
 * chest's id in chosen_ and starts the advert; its reward leads to the server request, and the
 * answer fills Reward and starts the opening. Reward is kept until HandOn publishes it, on
 * confirming, closing or opening the next chest. Confirming loads the slots again.
 */
#include "screens/rewards/C_LPopupChest.h"
#include "config/model/Chests.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Rewards.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/widgets/UiHelper.h"
#include "net/api/Orders.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Gifts.h"
#include "state/queries/Times.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"
#include "widgets/rewards/Prizes.h"

namespace game {

REGISTER_COMPONENT(C_LPopupChest, OPERATION(OpenIronChest), OPERATION(OpenBronzeChest),
                   OPERATION(OpenSilverChest), OPERATION(OpenGoldChest), OPERATION(OpenPlatinumChest));

void C_LPopupChest::SocketLink() {
    SocketO->OnBack->Register({this, &C_LPopupChest::OnBack});
    SocketO->OnAccountRenewed->Register({this, &C_LPopupChest::OnAccountRenewed});
}
void C_LPopupChest::SocketUnlink() {
    SocketO->OnBack->UnRegister();
    SocketO->OnAccountRenewed->UnRegister();
}

void C_LPopupChest::OnComponentCreate() {
    if (btn_Close) btn_Close->onClick.add({this, &C_LPopupChest::CloseButtonClicked});
    btn_Ok->onClick.add({this, &C_LPopupChest::CancelButtonClicked});
    // The advert's result arrives here and not in OpenSlot, which is why the chosen id is kept in
    // a field.
    hearAdverts(this)->then({this, &C_LPopupChest::OnVideoRewarded});
    GetChest();
}

void C_LPopupChest::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- the slots

void C_LPopupChest::GetChest() {
    startFuture([request = SocketI->GetChest] {
        return ask(request);
    })->onSuccess({this, &C_LPopupChest::OnGetChestSuccess});
}

// A chest may be open already: its answer was lost, or another device has opened it.
void C_LPopupChest::OnAccountRenewed() { TimeManager::ExecuteOnMainThread({this, &C_LPopupChest::GetChest}); }

void C_LPopupChest::OnGetChestSuccess(Response<GetChestResponseData> answer) {
    constexpr float Pause = 2;  // seconds, so that a server in trouble is not flooded
    // An incomplete answer is asked for again after the pause, for as long as it takes.
    if (!answer || !answer->Data || !answer->Data->Chests)
        return callLater({this, &C_LPopupChest::GetChest}, Pause);
    held_ = answer->Data;
    // The old count-downs write to the same labels and would call GetChest again, so they end
    // before new ones start.
    for (auto& countDown : countDowns_) stopRoutine(countDown);
    countDowns_.clear();
    // The server and the scene may differ in their number of slots; only those that both have are
    // filled.
    int slots = std::min(held_->Chests.size(), chests.size());
    for (int slot = 0; slot < slots; ++slot)
        if (auto& chest = held_->Chests[slot]; chest && chest->Id > 0) ShowSlot(slot, *chest);
}

void C_LPopupChest::ShowSlot(int slot, const ChestItemResponse& chest) {
    auto config = ConfigDataHelper::GetChestItemById(chest.Id);
    if (!config) return;
    int content = contentOf(*config, player().AccountLevel, player().DunecrestScore);
    PopupChestItems[slot]->SetUIReawards(ConfigDataHelper::GetListRewardChest(chest.Id, content));
    // Chest types count from 1, the lists from 0.
    int kind = int(config->ChestType) - 1;
    if (kind < models.size()) ChestImages[slot]->Show(models[kind]);

    float wait = config->LifeTimeHour;
    // The wait is taken as seconds. A chest opened 600 seconds ago with a wait of 3600 has 2400
    // left.
    DateTime now = RequestResponeHandler::UtcNow(), end = chest.DateTime.addSeconds(wait);
    double left = (end - now).totalSeconds();
    if (left > 0) {
        // An opening time 600 seconds ahead would leave 4200, so the end is cut to 3600 from now.
        if (left > wait) end = now.addSeconds(wait);  // it was opened in the future, says the server
        chests[slot]->setTrigger("lock");
        countDowns_.push_back(startRoutine(ConfigDataHelper::CountDownCrate(
            end, countDownTxts[slot], countDownImgs[slot], {this, &C_LPopupChest::GetChest}, wait, false)));
        return;
    }
    auto adverts = AdmobManager::Instance();
    bool isReady = adverts && adverts->RewardVideoIsLoaded();
    // Without a loaded advert the slot stays barred though its wait is over, and an advert is
    // requested.
    chests[slot]->setTrigger(isReady ? "unlock" : "adLock");
    if (adverts && !isReady) adverts->RequestRewardedVideo();
}

// ---- opening one

void C_LPopupChest::OpenSlot(int slot) {
    if (!held_ || slot >= held_->Chests.size()) return;
    // The id is kept, not the slot, as held_ may be replaced while the advert plays.
    chosen_ = held_->Chests[slot]->Id;
    if (auto adverts = AdmobManager::Instance()) adverts->ShowFor(this);
}

void C_LPopupChest::OnVideoRewarded() {
    auto request = make<OpenChestRequestData>();
    request->Id = chosen_;
    askServer(this, SocketI->OpenChest, request)
        ->then({this, &C_LPopupChest::OnOpenChestSuccess})
        ->on(ReturnCode::AdNotReady, [this] {
            SocketO->ShowPopupOk->Publish("Ad ID is in cooldown, please wait!");
            api::doubtAccount();
        });
}

void C_LPopupChest::OnOpenChestSuccess(Ref<OpenChestResponseData> opened) {
    if (!opened->QuantityReward || opened->QuantityReward.isEmpty()) return;
    auto rewards = ConfigDataHelper::GetListRewardChest(opened->Id, opened->Index);
    if (!rewards || rewards.isEmpty()) return;
    // Rewards of an earlier chest may not be confirmed yet; they go out before Reward is
    // overwritten.
    HandOn();
    Reward = Received(WithAmounts(rewards, opened->QuantityReward));
    ShowOpening(ConfigDataHelper::GetChestItemById(opened->Id)->ChestType);
}

void C_LPopupChest::ShowOpening(ChestType chest) {
    static constexpr const char* Triggers[]{"lv1", "lv2", "lv3", "lv4", "lv5"};
    // A chest of type 3 gives index 2: trigger lv3, the third model and the third start time. The
    // type must lie within 1 to 5, and both lists must reach that far.
    int kind = int(chest) - 1;
    myAnimator->setTrigger(Triggers[kind]);
    ChestPopupChest[0]->setModel(models[kind]);
    ChestPopupChest[1]->setModel(models[kind] + "Open");
    TMK_Helper::Clear(*ItemRewardParent);
    // Otherwise an earlier routine could go on adding its cards among the new ones.
    stopRoutine(cards_);
    cards_ = startRoutine(ShowPrizes(Reward, ItemReward, ItemRewardParent, timeStarts[kind]));
}

// ---- closing

// Each reward is handed on once, also when the player closes all without confirming.
void C_LPopupChest::HandOn() {
    // Reward is emptied before the publishing starts, so a second call hands on only an empty
    // list.
    SocketO->AddItemProcess->Publish(std::exchange(Reward, List<Ref<RewardItem>>::empty()));
}

void C_LPopupChest::CloseButtonClicked() {
    HandOn();
    SocketO->HideThis->Publish();
}

void C_LPopupChest::OnBack() {
    // Back does one step at a time: with no reward it closes all, with cards on show it confirms
    // them, and before the first card it skips the wait by starting the cards at 0 seconds.
    if (Reward.isEmpty()) return CloseButtonClicked();
    if (!ItemRewardParent->children().empty()) return CancelButtonClicked();
    stopRoutine(cards_);
    cards_ = startRoutine(ShowPrizes(Reward, ItemReward, ItemRewardParent, 0));
}

void C_LPopupChest::CancelButtonClicked() {
    myAnimator->setTrigger("off");
    HandOn();
    // Loads the slots anew, so that the opened chest shows its new wait.
    GetChest();
}

}
