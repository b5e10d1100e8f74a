/*
 * Opens the popups of a battle scene as layers below this component's object, and connects what
 * they publish to methods here, to the account or to the user's record. Apart from the busy
 * overlay they go through Open, which keeps the new layer in newest_ for the caller to pick up at
 * once. The open message and question are remembered in ok_ and confirm_ together with their
 * texts, which is how later calls decide whether to reuse, replace or queue. The busy overlay is
 * made once and then shown and hidden. Each frame checks whether the battle's report has got
 * through, and then takes down what was asked only because it had not.
 */
#include "battle/results/BattlePopups.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "assets/C_UserInfo.h"
#include "battle/score/PlayerStats.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/ui/PlayControls.h"
#include "engine/ui/Rectangle.h"
#include "framework/messaging/Connections.h"
#include "framework/messaging/Links.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/BattleTexts.h"
#include "text/ResultTexts.h"
#include "widgets/ServerRequest.h"
#include "wiring/E_TMK_UI_Layer.h"
#include "wiring/holders/DialogHolders.h"
#include "wiring/holders/RewardHolders.h"
#include "wiring/holders/StartUpHolders.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

REGISTER_COMPONENT(BattlePopups);

// Looked up anew at each call and null when the world has none, so the callers here test it before
// use.
Ref<C_UserInfo> BattlePopups::UserInfo() { return world().find<C_UserInfo>(); }

List<Ref<MetaFileInfo>> BattlePopups::GetFileInfos() {
    auto record = UserInfo();
    return record ? record->GetFileInfos() : nullptr;
}

Ref<E_TMK_UI_Layer> OpenLayer(const char* name, SceneObject& parent, const char* backButton) {
    auto assets = AssetsManager::Instance();
    auto original = assets ? assets->LoadBundlePrefabOfLayer(name) : nullptr;
    if (!original) return nullptr;
    auto layer = instantiate(original, &parent);
    Rectangle::of(*layer)->fillParent();
    layer->setActive(true);
    // The button is looked up by name at any depth. If the prefab has none of that name, the layer
    // still opens, just without the key.
    if (auto back = backButton ? layer->findAnywhereBelow(backButton) : nullptr)
        back->getOrAdd<Shortcut>()->key = Key::Back;
    return layer->get<E_TMK_UI_Layer>();
}

// Destroys the whole object, not just the layer component on it. Null is accepted, so callers can
// pass on whatever std::exchange hands them.
static void close(const Ref<E_TMK_UI_Layer>& layer) {
    if (layer) destroy(Ref(layer->object()));
}

// A scene has several of these: requests to the server show on the one that has opened a popup last.
void BattlePopups::ShowRequests() {
    // One set of links for all instances, as it is static. Undoing them first takes the signs away
    // from whoever had them; otherwise each opened popup would add another set, and one request
    // would show several times.
    static Links links;
    links.Undo();
    auto& signs = ServerRequestSigns::get();
    links.Add(signs.ShowLoading, {this, &BattlePopups::ShowLoading});
    links.Add(signs.HideLoading, {this, &BattlePopups::HideLoading});
    links.Add(signs.ShowPopupOk, {this, &BattlePopups::ShowPopupOk});
    links.Add(signs.ShowPopupConfirm, {this, &BattlePopups::ShowPopupConfirmOf});
}

// A failed opening leaves newest_ null, so it must not be read as the last popup that worked.
// Callers that need the layer take it from newest_ right after this returns, before anything else
// can open.
template <class Outputs> Ref<Outputs> BattlePopups::Open(const char* name, const char* backButton) {
    newest_ = OpenLayer(name, *object(), backButton);
    if (!newest_) return nullptr;
    ShowRequests();
    auto popup = outputs<Outputs>(*newest_);
    // Captures the layer itself rather than reading newest_ later: by the time this popup closes,
    // newest_ may be another one.
    auto closeIt = [layer = newest_] { close(layer); };
    popup->HideThis->AddListener(closeIt);
    // The layer has a HideThis of its own beside the popup's, and either of them closes it.
    newest_->C_TMK_UI_Layer()->SocketO->HideThis->AddListener(closeIt);
    return popup;
}

void BattlePopups::ShowLoading() {
    // The listener is added only when the overlay is created; later calls find loadingLayer_ set
    // and skip this, so a timeout is not published several times over. The overlay bypasses Open,
    // so it changes neither newest_ nor the owner of the request signs.
    if (!loadingLayer_ && (loadingLayer_ = OpenLayer("E_LLoading", *object())))
        outputs<SocketO_LLoading>(*loadingLayer_)
            ->HideThis->AddListener({LoadingTimedOut, &TED_VoidMessage<>::Publish});
    if (!loadingLayer_) return;
    loadingLayer_->object()->setActive(true);
    // Popups opened since the last showing are later siblings and would cover the overlay.
    loadingLayer_->object()->setAsLastSibling();
    outputs<SocketO_LLoading>(*loadingLayer_)->ReShow->Call();
}

void BattlePopups::HideLoading() {
    // While an order is running the call does nothing, and the overlay stays until a later call
    // finds the order finished. It is hidden, not destroyed, for the next ShowLoading to reuse.
    if (loadingLayer_ && !ServerRequestSigns::isOrdering()) loadingLayer_->object()->setActive(false);
}

// ---- messages

static bool isUploadTrouble(const Text& content) {
    return content == InGameContent::Reconnect() || content == InGameContent::CantReconnect();
}

// With no message open, a popup is made and gets the action. With one open, an upload trouble of
// another text is queued, one of the same text adds its action to the open popup, and any other
// message replaces the text while its own action is dropped.
void BattlePopups::ShowPopupOkWithAction(Text content, Action<void()> closed) {
    bool isNew = !ok_, mustRun = closed && isUploadTrouble(content);
    if (!isNew && mustRun && content != okContent_)
        return void(waitingMessages_.emplace_back(content, closed));
    // Without the template nothing is shown, and the action is not run either.
    if (isNew && !Open<SocketO_LPopupOk>("E_LPopupOk", "btn_Close")) return;
    if (isNew) ok_ = newest_;
    ok_->object()->setAsLastSibling();
    auto popup = outputs<SocketO_LPopupOk>(*ok_);
    popup->Content->Set(okContent_ = content);
    // Needed beside the closing that Open has connected: it clears ok_, so that the next message
    // gets a popup of its own, and brings up those that wait.
    if (isNew) popup->HideThis->AddListener({this, &BattlePopups::HidePopupOk});
    if (closed && (isNew || mustRun)) popup->HideThis->AddListener(closed);
}

// Both members are emptied before the loop, since ShowPopupOkWithAction reads ok_ and may queue
// again. With A and B waiting, A finds ok_ null and opens; B then finds A open and goes back into
// the queue, to come up when A closes.
void BattlePopups::HidePopupOk() {
    close(std::exchange(ok_, nullptr));
    for (auto& [content, closed] : std::exchange(waitingMessages_, {}))
        ShowPopupOkWithAction(content, closed);
}

// The result screen sends the report again by itself: nobody is to quit over a trouble that has passed, or to
// leave without his pay.
void BattlePopups::onFrame() {
    if (!Config::PlayerStats || !Config::PlayerStats->sendSuccess) return;
    // Goes straight to HidePopupOk, not through the popup's HideThis, to which the actions are
    // attached. Waiting troubles drain one per frame: this call opens the next, and the next frame
    // closes it.
    if (ok_ && isUploadTrouble(okContent_)) HidePopupOk();
    if (confirm_ && question_ == ResultContent::LeaveUnpaid()) close(std::exchange(confirm_, nullptr));
}

// ---- questions

// Each has a popup of its own: the answer to one may ask the next before the first has closed.
void BattlePopups::ShowPopupConfirm(const Question& question) {
    auto popup = Open<SocketO_LPopupConfirm>("E_LPopupConfirm", "btn_Close");
    if (!popup) return;
    // The new question is already open when the old one closes. If Open has failed, the return
    // above leaves the old question and its text untouched.
    close(std::exchange(confirm_, newest_));
    question_ = question.content;
    AskQuestion(*popup, question);
}

void BattlePopups::ShowPopupConfirmOf(PopupConfirmEnum kind) { ShowPopupConfirm({.kind = kind}); }

void BattlePopups::ShowPopupConfirmWithAction(Text content, Action<void()> ok) {
    ShowPopupConfirmWithAction2(std::move(content), std::move(ok), nullptr);
}

void BattlePopups::ShowPopupConfirmWithAction2(Text content, Action<void()> ok, Action<void()> cancel) {
    // A question with an action replaces the open one. One without, which is a mere notice, is
    // dropped rather than push aside a question that still matters.
    if (ok || !confirm_) ShowPopupConfirm({.content = content, .okAction = ok, .cancelAction = cancel});
}

// ---- after the battle

void BattlePopups::SetRewardQuantity(const List<Ref<RewardItem>>& rewards, int amount) {
    // A range wins even over a given amount. With QuantityMax 0 and QuantityMin 50, an amount of
    // 200 gives 200 and an amount of 0 gives 50. The items are changed in place, so whoever shares
    // them sees the new quantity.
    for (auto& reward : orEmpty(rewards))
        reward->Quantity = reward->QuantityMax ? random().range(reward->QuantityMin, reward->QuantityMax)
                           : amount            ? amount
                                               : reward->QuantityMin;
}

void BattlePopups::ShowPopupReward(List<Ref<RewardItem>> rewards) { ShowPopupRewardWithContent(rewards, ""); }

void BattlePopups::ShowPopupRewardWithContent(List<Ref<RewardItem>> rewards, Text content) {
    auto popup = Open<SocketO_LPopupReward>("E_LPopupReward", "btn_Ok");
    if (!popup) return;
    // What the server has granted stays as it is.
    auto open = List<Ref<RewardItem>>::empty();
    // The second list refers to the same items, so the quantities fixed in it also appear in
    // `rewards`, which goes to the popup whole.
    for (auto& reward : orEmpty(rewards))
        if (reward->Quantity == 0) open.add(reward);
    SetRewardQuantity(open, 0);
    popup->AddItemProcess->AddListener(C_DataManager::StaticAddItemProcess);
    popup->SetReward->Set(rewards);
    popup->SetContent->Set(content);
}

void BattlePopups::ShowPopupLevelUp(List<Ref<RewardItem>> rewards, int level) {
    auto popup = Open<SocketO_LPopupReward>("E_LPopupLevel", "btn_Ok");
    if (!popup) return;
    popup->AddItemProcess->AddListener(C_DataManager::StaticAddItemProcess);
    popup->ShowPopupReward->AddListener({this, &BattlePopups::ShowPopupReward});
    popup->SetLevel->Set(level);
    popup->SetReward->Set(rewards);
    // Reached only once the popup is open; if it could not be opened, the flag stays set.
    player().LevelNtf = false;
}

void BattlePopups::ShowEnergy() {
    auto popup = Open<SocketO_LPopupEnergy>("E_LPopupEnergy");
    if (!popup) return;
    popup->ShowLoading->AddListener({this, &BattlePopups::ShowLoading});
    popup->HideLoading->AddListener({this, &BattlePopups::HideLoading});
    popup->ShowPopupOk->AddListener({this, &BattlePopups::ShowPopupOk});
    popup->ShowPopupConfirm->AddListener({this, &BattlePopups::ShowPopupConfirmOf});
    // Outputs are what the popup publishes; inputs are questions it puts to others, each answered
    // by a registered function. newest_ is still this popup, as nothing has been opened in
    // between.
    auto asks = inputs<SocketI_LPopupEnergy>(*newest_);
    asks->GetEnergy->Register(C_DataManager::GetStaticEnergy);
    asks->AdRewardFreeEnergy->Register(C_DataManager::StaticAdRewardFreeEnergy);
    asks->BuyEnergy->Register(C_DataManager::StaticBuyEnergy);
    popup->DisableGoVip->Call();
}

void BattlePopups::ShowPopupFeature(int status) {
    if (auto popup = Open<SocketO_LFeature>("E_LFeature")) popup->MessageStatus->Call(status);
}

void BattlePopups::ShowRatingApp() {
    auto record = UserInfo();
    // A true answer from GetRate ends it here. The popup's SaveRate goes to the same record.
    if (!phone().hasAppStore || !record || record->SocketO->GetRate->Call()) return;
    if (auto popup = Open<SocketO_LPopupRating>("E_LPopupRating"))
        popup->SaveRate->AddListener({record->SocketO->SaveRate, &TED_CallMessage<bool>::Call});
}

void BattlePopups::ShowDownloadAssetBundle(Text package, Action<void()> whenHere) {
    auto popup = Open<SocketO_DownloadData>("E_LDownloadAssetBundle");
    if (!popup) return;
    popup->ShowLoading->AddListener({this, &BattlePopups::ShowLoading});
    popup->HideLoading->AddListener({this, &BattlePopups::HideLoading});
    popup->RequestShow_PopupOK->AddListener({this, &BattlePopups::ShowPopupOk});
    popup->ShowPopupOkWithContentAction->AddListener({this, &BattlePopups::ShowPopupConfirmWithAction});
    // Without a record the popup still works, but its file infos go nowhere and GetFileInfos
    // answers null.
    if (auto record = UserInfo()) popup->SaveFileInfos->AddListener({record, &C_UserInfo::SaveFileInfos});
    inputs<SocketI_DownloadData>(*newest_)->GetFileInfos->Register({this, &BattlePopups::GetFileInfos});
    // Comes last, so that whatever the popup publishes in answer finds its listeners connected.
    popup->DownloadAssetStatus->Call(package, true, whenHere);
}

}
