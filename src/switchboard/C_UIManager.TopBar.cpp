#include "switchboard/C_UIManager.h"
#include "engine/scene/SceneObject.h"
#include "state/queries/Modes.h"
#include "switchboard/Screen.h"
#include "widgets/ServerRequest.h"
#include "wiring/entities/TopBarEntities.h"
#include "wiring/holders/DialogHolders.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

// ---- the top bar: no layer, but a bar of the layer stack that stays

static const Connections topBar("E_Topbar", R"(
    C_Topbar.SocketI -> UIManager.SocketI: GetLayer GetFileInfos GetCurrentLayer TutorialReward GetAccount
        CheckLevelUp LevelUpReward UpdateRegion GetEnergy GetSubscription
    C_Currency.SocketI -> UIManager.SocketI: GetAccount GetGoldEvents GetSpecialEvents
    C_Topbar.SocketO -> UIManager.SocketO: ShowPopupRewardWithContent ShowPopupLevelUp ShowProfile
        ShowSlotMachine ShowSetting ShowEnergy ShowLeaderBoard ShowTutorial ShowDownloadAssetBundles
        HideThis>HideTopbarCall ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
        RequestShow_CreateNameRegion>ShowCreateNameRegion ShowUpdateNameAndRegion>ShowUpdateNameRegion
        ShowPopupOkWithAction>ShowPopupOkAction GetProfileAndEvent
    UIManager.SocketO -> C_Topbar.SocketO: OnExpChanged OnAccountDataChange OnEnergyChanged LayerCreate
        LayerReCreate LayerDestroy ShowCharacterModel
    UIManager.SocketO -> C_Currency.SocketO: LayerCreate ShowCharacterModel
        OnCurrencyChanged>OnCurrencyChange
    C_Currency.SocketO -> UIManager.SocketO: ShowCashShop>ShowShopCash
)");

Ref<E_Topbar> C_UIManager::E_Topbar() {
    if (!topbar_) ShowTopBar();
    return topbar_;
}

void C_UIManager::ShowTopBar() {
    topbar_ = SocketI->ShowTopbar->Call("E_TopBar").as<game::E_Topbar>();
    if (!topbar_) return;
    topBar.connect(*topbar_, {{"UIManager", this}});
    topbarIsConnected_ = true;
}

void C_UIManager::HideTopBar() {
    if (!topbar_) return;
    topBar.disconnect(*topbar_, {{"UIManager", this}});
    topbarIsConnected_ = false;
    SocketO->HideTopBar->Publish();
}

void C_UIManager::TopbarHideLayerName(Text layerName, Action<void()> action) {
    if (auto bar = E_Topbar()) outputs<SocketO_Topbar>(*bar)->HideLayerName->AddListener(layerName, action);
}
void C_UIManager::TopbarHideLayer(Action<void()> action, Text layerName) {
    if (auto bar = E_Topbar()) outputs<SocketO_Topbar>(*bar)->HideLayerT->AddListener(action);
}

// ---- ways out

void C_UIManager::offerWayOut(const Screen& screen, const Ref<E_TMK_UI_Layer>& layer) {
    if (!layer->HasWayOut()) return;
    TopbarHideLayerName(screen.layer, [self = Ref(this), &screen, layer] {
        layer->C_TMK_UI_Layer()->SocketO->HideThis->Publish();
        // It may have left a view, or ask the player first.
        if (self->find(screen) == layer) self->offerWayOut(screen, layer);
    });
}

void C_UIManager::OnAndroidBack() {
    try {
        // A screen that left now would miss what has become of its order.
        if (ServerRequestSigns::isOrdering()) return;
        if (SocketI->GetLayer->Call(ComponentClass::find("E_LTutorial"))) return;
        HideLoading();
        auto top = SocketI->GetCurrentLayer->Call();
        if (!top) return;
        if (auto question = outputs<SocketO_LPopupConfirm>(*top)) {
            question->Close->Call();
        } else if (detail::isA(top.get(), "E_LMainMenu")) {
            // The tutorial, which opens a moment after the menu, would bury the question and bar the menu.
            if (ConfigDataHelper::NotUseTutorial() || ConfigDataHelper::IsMaxTutorialStep())
                ShowPopupConfirmWithAction(PopupConfirmEnum::QuitGame, nullptr);
        } else if (top->HasWayOut()) {
            outputs<SocketO_Topbar>(*E_Topbar())->HideCurrentLayer->Call();
        } else {
            top->C_TMK_UI_Layer()->SocketO->HideThis->Publish();
        }
    } catch (const Fault&) {
        // There may be no top bar, for instance. The key then does nothing.
    }
}

}
