/*
 * Connects the switchboard's messages with the operations that serve them, picks the first screen,
 * and takes every screen through its life. SocketLink records each connection in linked_, so that
 * SocketUnlink can take them all back. open connects a screen's table, fills the layer and
 * announces it; close undoes this, hides the layer and lets openNext show one that waited in
 * waiting_. leaving_ holds the layer whose HideThis is being published, so that find, and through
 * it close, means that very layer and not another of its class.
 */
#include "switchboard/C_UIManager.h"
#include "battle/session/GameClient.h"
#include "engine/ui/InputField.h"
#include "net/SignalRManager.h"
#include "services/AdmobManager.h"
#include "state/Config.h"
#include "state/queries/Features.h"
#include "switchboard/Screen.h"
#include "widgets/ServerRequest.h"
#include "wiring/entities/TopBarEntities.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

HOLDERS(SocketO_UIScreens);
REGISTER_COMPONENT(C_UIManager);

// ---- life

template <class M> void C_UIManager::link(const Ref<M>& message, Action<typename M::Signature> operation) {
    // The operation is kept beside its message because SocketUnlink has to hand the same pair to
    // disconnect. It is moved into the list only after connect has had it.
    message->connect(operation);
    linked_.emplace_back(message, std::move(operation));
}

void C_UIManager::SocketLink() {
// The message's signature picks the overload: link takes M from the message alone, so
// ShowArsenalAccessoryWithID and ShowArsenalAccessoryWithWeaponInfo can both name
// ShowArsenalAccessory and reach different methods.
#define SERVE_AS(message, operation) link(SocketO->message, {this, &C_UIManager::operation});
#define SERVE(operation) SERVE_AS(operation, operation)
    // The header declares a method without parameters for each name in SCREEN_COMMANDS, so a name
    // added to that list needs a definition as well.
    CORE_EACH(SERVE, SCREEN_COMMANDS)
    CORE_EACH(SERVE, ShowDownloadData, ShowDownloadAssetBundleStatus, ShowDownloadAssetBundle,
              ShowDownloadAssetBundlesStatus, ShowDownloadAssetBundles, ShowOtherProfile, ShowPopupOk,
              ShowPopupOkAction, ShowPopupConfirm, ShowPopupConfirmWithAction,
              ShowPopupConfirmWithContentAction, ShowPopupOkWithContentAction, ShowPopupReward,
              ShowPopupRewardWithContent, ShowPopupLevelUp, ShowPopupFeature, ShowPopupWatchAds,
              ShowPopupChest, ShowPopupTrialMap, ShowArsenal, ShowArsenalWithTab, ShowArsenalAccessory,
              ShowArsenalShield, ShowArsenalTurret, ShowArsenalSupporter, ShowPopupUpgrade,
              ShowPopupRecommended, ShowShopCash, ShowPromotionPackage, ShowPopupBuyAmmo, ShowPopupBuyBooster,
              ShowPopupBuyTicket, ShowChat, HideAndLeaveLobby, ShowPopupListButton, ShowMailBox)

    // ---- under another name
    SERVE_AS(ShowLoadingListener, ShowLoading)
    SERVE_AS(HideLoadingListener, HideLoading)
    SERVE_AS(ShowTopbarCall, ShowTopBar)
    SERVE_AS(HideTopbarCall, HideTopBar)
    SERVE_AS(OnHideMainMenu, HideMainMenu)
    SERVE_AS(ShowPopupResult, ShowPopupOk)
    SERVE_AS(ShowPopupNotify, ShowPopupOk)
    SERVE_AS(PopupConfirm, ShowPopupConfirm)
    SERVE_AS(LoadOldAccount, ShowPopupConfirm)
    SERVE_AS(HideBattle, HideSelectMode)
    SERVE_AS(ShowArsenalAccessoryWithID, ShowArsenalAccessory)
    SERVE_AS(ShowArsenalAccessoryAndBuyAmmo, ShowArsenalAccessory)
    SERVE_AS(ShowArsenalAccessoryWithWeaponInfo, ShowArsenalAccessory)
    SERVE_AS(ShowArsenalShieldWithID, ShowArsenalShield)
    SERVE_AS(ShowArsenalShieldWithArmorInfo, ShowArsenalShield)
    SERVE_AS(ShowArsenalTurretWithID, ShowArsenalTurret)
    SERVE_AS(ShowArsenalWithTurretInfo, ShowArsenalTurret)
    SERVE_AS(ShowArsenalSupporterWithID, ShowArsenalSupporter)
    SERVE_AS(ShowArsenalWithSupporterInfo, ShowArsenalSupporter)
    SERVE_AS(ShowLeaderBoard, ShowLeaderboard)

    link(ForScreens->HideLobbyConfirm, {this, &C_UIManager::HideLobbyConfirm});

    auto& requests = ServerRequestSigns::get();
    link(requests.ShowLoading, {this, &C_UIManager::ShowLoading});
    link(requests.HideLoading, {this, &C_UIManager::HideLoading});
    link(requests.ShowPopupOk, {this, &C_UIManager::ShowPopupOk});
    // Leads to the message, not to the method, so whatever is connected to
    // SocketO->ShowPopupConfirm answers, as if a screen had asked.
    link(requests.ShowPopupConfirm, {SocketO->ShowPopupConfirm, &TED_CallMessage<PopupConfirmEnum>::Call});

    // Services that outlive the menus; one that comes later is heard from the next visit on.
    if (auto adverts = AdmobManager::Instance())
        link(adverts->ShowPopupOk, {this, &C_UIManager::ShowPopupOk});
    if (auto battles = GameClient::Instance()) link(battles->ShowPopupOk, {this, &C_UIManager::ShowPopupOk});
    if (auto* hub = SignalRManager::Instance()) {
#define HEAR(message, operation) link(hub->message, {this, &C_UIManager::operation});
        HEAR(ShowPopupOk, ShowPopupOk)
        HEAR(ShowPopupOkWithAction, ShowPopupOkAction)
        HEAR(ShowPopupConfirmWithContentAction, ShowPopupConfirmWithContentAction)
        HEAR(ShowPopupConfirmWithContentIsAction, ShowPopupConfirmWithContentIsAction)
        HEAR(ShowDownloadAssetBundle, ShowDownloadAssetBundle)
        HEAR(ShowLoading, ShowLoading)
        HEAR(ShowLobby, ShowLobby)
        HEAR(HideLobby, HideLobby)
        link(hub->GetFileInfos, {SocketI->GetFileInfos, &TED_ReturnMessage<List<Ref<MetaFileInfo>>>::Call});
    }
}

// The services linked above outlive the menus and would go on calling this switchboard if they
// stayed connected. The list is emptied so that the next SocketLink starts afresh.
void C_UIManager::SocketUnlink() {
    for (auto& [message, operation] : linked_) message->disconnect(operation);
    linked_.clear();
}

void C_UIManager::OnComponentCreate() {
    if (!Config::IsPlayed) {
        ShowBgCenter();
        ShowDownloadData(false);
    } else if (ConfigDataHelper::GetActiveWorlMap() && Config::IsBattle) {
        // Called for its effect alone: the top bar is made and connected before the campaign
        // screen opens.
        E_Topbar();
        ShowCampaign();
    } else
        ShowMainMenu();
}

// A text field that wants the back key for itself keeps it; OnAndroidBack then hears nothing of
// the press.
void C_UIManager::OnComponentUpdate() {
    if (Input::get().backWentDown() && !InputField::takesBackKey()) OnAndroidBack();
}

void C_UIManager::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
    ForScreens->Dispose();
}

// ---- opening and closing. A screen that goes with the menus may still want to open another: nothing
// happens.

Ref<E_TMK_UI_Layer> C_UIManager::find(const Screen& screen) {
    auto* type = ComponentClass::find(screen.entity);
    // With two layers of one class open, GetLayer gives the lower one. If the upper one publishes
    // HideThis, leaving_ gives the upper one instead, so close takes the right one away.
    return leaving_ && &leaving_->type() == type ? leaving_ : ask(SocketI->GetLayer, type);
}

// Whatever part of the layer asks to be closed.
static void atHideThis(E_TMK_UI_Layer& layer, const Action<void()>& listener) {
    // Each output holder is searched by name as well, since a part may have a HideThis of its own.
    // One with another signature is passed over.
    layer.C_TMK_UI_Layer()->SocketO->HideThis->AddListener(listener);
    for (auto& part : outputs(layer))
        if (auto hideThis = part->find("HideThis").as<TED_VoidMessage<>>()) hideThis->AddListener(listener);
}

// The order of the steps matters, and it counts on listeners being run in the order they were
// added. Null comes back before anything is connected.
Ref<E_TMK_UI_Layer> C_UIManager::open(const Screen& screen, const Fill& fill) {
    // The back arrow knows each screen once: a second copy could never be left. So the covered one gives way.
    if (auto covered = find(screen);
        covered && covered->HasWayOut() && covered != SocketI->GetCurrentLayer->Call())
        close(screen);
    auto layer = ask(SocketI->ShowLayer, screen.layer);
    if (!layer) return nullptr;
    // Added before the table's connections and before the listener that closes, so that leaving_
    // is set by the time close asks find.
    atHideThis(*layer, [self = Ref(this), layer] { self->leaving_ = layer; });
    screen.table.connect(*layer, {{"UIManager", this}, {"C_TMK_UI_Layer", layer->C_TMK_UI_Layer()}});
    // The listener keeps a reference to the screen, not a copy, so a Screen has to outlive its
    // layers.
    if (!(screen.ways & Screen::OwnWayOut) && (layer->isPopup || layer->HasWayOut()))
        layer->C_TMK_UI_Layer()->SocketO->HideThis->AddListener(
            [self = Ref(this), &screen] { self->close(screen); });
    offerWayOut(screen, layer);
    if (fill) fill(*layer);
    // Comes after fill, so that whoever hears LayerCreate meets a screen that already has its
    // content.
    if (screen.ways & Screen::Opening) SocketO->LayerCreate->Publish(layer);
    screen.late.connect(*layer, {{"UIManager", this}});
    // Added last, so leaving_ is cleared only when the listeners that need it are done.
    atHideThis(*layer, [self = Ref(this)] { self->leaving_ = nullptr; });
    return layer;
}

// Connects nothing, since open did that for this layer; a second connection would answer each
// message twice. The content is filled anew, and LayerReCreate is told in place of LayerCreate.
Ref<E_TMK_UI_Layer> C_UIManager::raise(const Screen& screen, const Fill& fill) {
    auto layer = find(screen);
    if (!layer) return nullptr;
    SocketO->SetAsLastSibling->Publish(layer);
    offerWayOut(screen, layer);
    if (fill) fill(*layer);
    SocketO->LayerReCreate->Publish(layer);
    return layer;
}

// fill runs once at most: raise returns null before it reaches fill.
Ref<E_TMK_UI_Layer> C_UIManager::raiseOrOpen(const Screen& screen, const Fill& fill) {
    auto layer = raise(screen, fill);
    return layer ? layer : open(screen, fill);
}

void C_UIManager::close(const Screen& screen) {
    auto layer = find(screen);
    if (!layer) return;
    screen.table.disconnect(*layer, {{"UIManager", this}, {"C_TMK_UI_Layer", layer->C_TMK_UI_Layer()}});
    screen.late.disconnect(*layer, {{"UIManager", this}});
    if (screen.ways & Screen::Closing) SocketO->LayerDestroy->Publish(layer);
    // HideLayerT goes by class, so it serves only if the layer is the one GetLayer finds.
    if (layer == ask(SocketI->GetLayer, &layer->type())) {
        SocketO->HideLayerT->Publish(layer, false);
    } else {  // which would close the lowest of its class
        // HideLayer is not told which layer is meant, so this one is brought to the front first.
        SocketO->SetAsLastSibling->Publish(layer);
        SocketO->HideLayer->Publish(1, false);
    }
    if (screen.ways & Screen::ClosingAfter) SocketO->LayerDestroy->Publish(layer);
    // A screen that closes by itself must not cost the player a press of the back arrow.
    if (topbar_) outputs<SocketO_Topbar>(*topbar_)->HideLayerName->RemoveListener(screen.layer);
    openNext(screen);
}

// Takes the oldest entry of this very screen and leaves the rest. With A1, B1, A2 waiting, closing
// A opens A1; B1 and A2 wait on.
void C_UIManager::openNext(const Screen& closed) {
    auto next = std::ranges::find(waiting_, &closed, &std::pair<const Screen*, Fill>::first);
    if (next == waiting_.end()) return;
    // Taken out of the list before open runs, because open may call close, which comes back here
    // and changes waiting_.
    Fill fill = std::move(next->second);
    waiting_.erase(next);
    open(closed, fill);
}

void C_UIManager::openInTurn(const Screen& screen, Fill fill) {
    // A layer that is just leaving still counts as open. A request made before its close has run
    // therefore waits, and openNext takes it up.
    if (find(screen))
        waiting_.emplace_back(&screen, std::move(fill));
    else
        open(screen, fill);
}

}
