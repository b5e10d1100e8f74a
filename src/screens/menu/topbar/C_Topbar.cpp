/*
 * Runs the frame of the top bar: the stack of screen titles, the way back, the buttons and the
 * player's picture, name and region. Layers that open and close arrive as events and change the
 * Layers map, and LayerDisplay draws the bar from that map alone. Account data comes from
 * GetAccount or OnAccountDataChange, is kept in AccountInfo and is drawn by ShowAccountHUD, which
 * also starts the experience bar and the claim of subscription rewards. Answers that arrive later
 * test whether the bar still exists before they touch it.
 */
#include "screens/menu/topbar/C_Topbar.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/ui/Ui.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/Orders.h"
#include "screens/menu/main/C_LMainMenu.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "widgets/Clicks.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_Topbar);

void C_Topbar::SocketLink() {
    auto& o = *SocketO;
    using C = C_Topbar;
    // These handlers are for events from elsewhere; the bar's own buttons are linked in
    // OnComponentCreate.
    o.ViewWeapon->Register({this, &C::ViewWpeapon});
    o.OnAccountDataChange->Register({this, &C::OnAccountDataChange});
    o.LayerCreate->Register({this, &C::OnLayerCreate});
    o.LayerReCreate->Register({this, &C::OnLayerCreate});
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    o.OnExpChanged->Register({this, &C::OnExpChanged});
    o.OnEnergyChanged->Register({this, &C::OnEnergyChanged});
    o.SetLayerName->Register({this, &C::SetTitle});
}

void C_Topbar::OnComponentCreate() {
    using C = C_Topbar;
    // A level-up that is still marked as open is claimed here. OnCheckLevelUp sends no claim while
    // the flag is set, so the two do not both ask.
    if (player().LevelNtf) LevelUpReward();
    GetAccount();
    CloseBtn->onClick.add({this, &C::HideLayerT});
    ProfileBtn->onClick.add({this, &C::OnProfileClicked});
    EnergyButton->onClick.add({this, &C::OnEnergyClicked});
    SettingButton->onClick.add({this, &C::OnSettingClicked});
    ChangeNameFreeButton->onClick.add({this, &C::OnChangeNameClicked});
    if (LeaderboardButton) LeaderboardButton->onClick.add({this, &C::OnLeaderboardClicked});
    if (SlotMachineButton) SlotMachineButton->onClick.add({this, &C::OnSlotMachineClicked});
    SocketO->HideCurrentLayer->Register({this, &C::HideLayerT});
    if (auto battle = GameClient::Instance()) battle->OnJoinedBattle->AddListener({this, &C::OnJoinedRoom});
    myEnergy->setActive(UsesEnergy());
    if (UsesEnergy()) GetEnergy(false);
    LayerDisplay();
    // Set last, so that an activation before this point does not ask for energy a second time; the
    // request above covers the start.
    isCreated_ = true;
}

// The countdown has ended with the bar, which comes back when a battle cannot be loaded.
void C_Topbar::onActivated() {
    if (isCreated_ && UsesEnergy()) GetEnergy(false);
}

void C_Topbar::OnComponentDestroy() {
    // The battle client is not owned by the bar and can outlive it, so its listener is taken off
    // by hand. The sockets drop theirs with Dispose.
    if (auto battle = GameClient::Instance())
        battle->OnJoinedBattle->RemoveListener({this, &C_Topbar::OnJoinedRoom});
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- titles

static void show(const Ref<SceneObject>& object, bool visible) {
    if (object) object->setActive(visible);
}
static void hang(const Ref<SceneObject>& widget, const Ref<SceneObject>& place) {
    if (place) widget->setParent(place.get(), SceneObject::Keep::Local);
}

static bool isA(const Ref<E_TMK_UI_Layer>& layer, const char* name) { return detail::isA(layer.get(), name); }

void C_Topbar::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    // Layers without a way out never enter the map, so they change neither the title nor the close
    // button.
    if (layer->HasWayOut()) {
        SetLayerName(layer->object()->name(), layer->GetLayerName());
        // A new screen brings the bar back if viewing a weapon had hidden it.
        ViewWpeapon(false);
    }
    if (!layer->isPopup) show(worldMapParent, true);
    if (isA(layer, "E_LCampaign")) hang(myEnergy, worldMapParent);
}

void C_Topbar::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    if (layer->HasWayOut()) {
        // This is not always the newest layer: a covered screen gives way to its second copy.
        Layers.remove(layer->object()->name());
        LayerDisplay();
    }
    if (layer->ShowsMenu) startRoutine(MoveCamBack());
    if (isA(layer, "E_LCreateNameRegion")) ShowAccountHUD();
    if (isA(layer, "E_LTutorial")) ShowCreateName();
    // Undoes the move made in OnLayerCreate, so that the energy is back on the menu when the map
    // closes.
    if (isA(layer, "E_LCampaign")) hang(myEnergy, mainmenuParent);
    if (IsCampaignLayer()) show(worldMapParent, true);
}

void C_Topbar::SetLayerName(const Text& layer, const Text& title) {
    // Removing the name first puts a layer that opens again at the end. After A and B, opening A
    // once more gives B, A, and the title is that of A.
    Layers.remove(layer);
    Layers.set(layer, title);
    LayerDisplay();
}
void C_Topbar::SetTitle(Text title) { LayerNameTxt->setText(toUpper(title)); }

void C_Topbar::LayerDisplay() {
    // An empty map is the bare menu: the profile shows there, and the close button and the title
    // everywhere else. The title comes from the last entry, so the order of the map matters.
    bool isBareMenu = Layers.isEmpty();
    CloseBtn->object()->setActive(!isBareMenu);
    show(TitleObj, !isBareMenu);
    ProfileObj->setActive(isBareMenu);
    if (IsOnMenuOrMap()) TimeManager::RunExecuteOnMainThread();  // a level-up may have waited for this
    SetTitle(isBareMenu ? Text("") : Layers.entry(Layers.size() - 1).value);
}

bool C_Topbar::IsOnMenuOrMap() const {
    // Asks the map of titles, whereas IsCampaignLayer asks for the current layer. The map screen
    // counts only when nothing else with a way out is open.
    return Layers.isEmpty() || (Layers.size() == 1 && Layers.has("E_LCampaign"));
}

bool C_Topbar::IsCampaignLayer() const {
    return orElse(false, [&] { return isA(SocketI->GetCurrentLayer->Call(), "E_LCampaign"); });
}

void C_Topbar::HideLayerT() {
    takeRepeats();  // the same arrow leads out of the next screen
    SocketO->HideLayerName->Publish();
}

// ---- on the profile, the camera moves closer

void C_Topbar::MoveCamOnPrefileClick(bool moveOut) {
    if (auto menu = world().find<C_LMainMenu>()) menu->MoveUI_Control(moveOut);
}

Routine C_Topbar::MoveCamBack() {
    // What is open is looked up after the pause, not at the moment of closing. The camera stays
    // close if the profile or the backpack is open by then.
    co_await seconds(0.1f);
    auto isOpen = [&](const char* name) { return bool(ask(SocketI->GetLayer, ComponentClass::find(name))); };
    if (!isOpen("E_LProfile") && !isOpen("E_LBackpack")) MoveCamOnPrefileClick(false);
}

// The bar makes room while a weapon is viewed.
void C_Topbar::ViewWpeapon(bool isView) {
    // True hides the bar: the opacity becomes 0. The pointer has to follow, or the invisible
    // buttons would still take clicks.
    canvasGroup->setOpacity(!isView);
    canvasGroup->setCatchesPointer(!isView);
}

// ---- buttons

void C_Topbar::OnProfileClicked() {
    if (IsSceneNew()) return;
    SocketO->ShowProfile->Publish();
    StonepikeAnalytics::LogEvent(EventName::MainProfile);
    MoveCamOnPrefileClick(true);
}
void C_Topbar::OnEnergyClicked() {
    if (!IsSceneNew()) SocketO->ShowEnergy->Publish();
}
void C_Topbar::OnSettingClicked() {
    if (!IsSceneNew()) SocketO->ShowSetting->Publish();
}
void C_Topbar::OnLeaderboardClicked() {
    if (!IsSceneNew()) SocketO->ShowLeaderBoard->Publish();
}
void C_Topbar::OnSlotMachineClicked() {
    if (!IsSceneNew()) SocketO->ShowSlotMachine->Publish();
}
void C_Topbar::OnChangeNameClicked() {
    if (!IsSceneNew() && ConfigDataHelper::IsMaxTutorialStep()) SocketO->ShowUpdateNameAndRegion->Publish();
}

// ---- the player

void C_Topbar::GetAccount() {
    // The work captures just the request, not the bar, and the callback holds its own reference to
    // test.
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetAccountResponseData> answer) {
        if (!self || !answer || !answer->Data) return;
        self->AccountInfo = answer->Data;
        self->ShowAccountHUD();
    });
}

void C_Topbar::OnAccountDataChange(Response<GetAccountResponseData> answer) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (!self || !answer) return;
        // Data may be null here; ShowAccountHUD and the methods that it starts test for that
        // before they read it.
        self->AccountInfo = answer->Data;
        self->ShowAccountHUD();
    });
}

void C_Topbar::ShowAccountHUD() {
    // ShowSubscription reads the account without a test of its own and depends on this one.
    if (!AccountInfo || !AccountInfo->AccountInfo) return;
    auto& account = *AccountInfo->AccountInfo;
    if (auto assets = AssetsManager::Instance()) {
        // A picture by FacebookID goes before the chosen one. With neither, when the id is
        // negative, the picture stays as it was.
        if (!account.FacebookID.isEmpty())
            assets->GetSpriteAvatarByFacebookId(AvatarImg, account.FacebookID, false);
        else if (account.AvatartId >= 0)
            AvatarImg->setPicture(assets->GetSpriteAvatarById(account.AvatartId));
        // Border 0 stands for none, so the image is switched off and no sprite is looked up.
        BorderImg->setEnabled(account.BorderId != 0);
        if (account.BorderId) BorderImg->setPicture(assets->GetSpriteAvatarById(account.BorderId));
    }
    if (DisplayNameTxt) DisplayNameTxt->setText(account.NickName);
    stopRoutine(levelExp_);
    levelExp_ = startRoutine(ShowLevelExp(0));
    ShowFreeChangeName();
    ShowSubscription();
}

void C_Topbar::ShowFreeChangeName() {
    if (!AccountInfo || !AccountInfo->AccountInfo) return;
    auto& free = AccountInfo->AccountInfo->UpdateNameRegion;
    // The button needs a first entry above 0 and a finished tutorial. OnChangeNameClicked tests
    // the tutorial again.
    ChangeNameFreeButton->object()->setActive(free && !free.isEmpty() && free[0] > 0 &&
                                              ConfigDataHelper::IsMaxTutorialStep());
    ShowRegion();
}

void C_Topbar::ShowRegion() {
    auto show = [self = Ref(this)](const Text& region) {
        auto assets = AssetsManager::Instance();
        if (!self || !assets) return;
        self->RegionImg->setPicture(assets->GetSpriteFlagByName(region));
        self->RegionImg->object()->setActive(true);
    };
    Text region = AccountInfo->AccountInfo->Region;
    // A known region is shown at once. Otherwise the server is asked and the flag comes with its
    // answer; the name is not put into AccountInfo here.
    if (!region.isEmpty()) return show(region);
    startFuture([request = SocketI->UpdateRegion] {
        return ask(request);
    })->onSuccess([show](Response<UpdateCountryResponseData> answer) {
        if (answer && answer->Data) show(answer->Data->Name);
    });
}

void C_Topbar::ShowCreateName() {
    // If the call fails, the answer is empty and the account that is already held stays in use.
    auto answer = orElse(Response<GetAccountResponseData>(), [&] { return SocketI->GetAccount->Call(); });
    if (!answer) return;
    AccountInfo = answer->Data;
    ShowFreeChangeName();
}

void C_Topbar::ShowSubscription() {
    auto& subscriptions = AccountInfo->AccountInfo->SubAmount;
    bool hasReward = false;
    // One period that was not yet collected is enough: with Get true, true, false there is a
    // reward. An account without subscriptions runs over an empty map.
    for (auto& [id, periods] :
         subscriptions ? subscriptions : Map<Text, List<Ref<SubscriptionStatus>>>::empty())
        hasReward |=
            periods && std::ranges::any_of(periods.span(), [](auto& period) { return !period->Get; });
    if (!hasReward) return;
    auto request = make<GetSubscriptionRequestData>();
    // The whole map is sent, with the collected periods too, not just those that are open.
    request->Subscriptions = subscriptions;
    request->weaponId = GetBzkHighest();
    startFuture([claim = SocketI->GetSubscription, request] {
        return ask(claim, request);
    })->onSuccess([self = Ref(this)](Response<GetSubscriptionResponseData> answer) {
        if (!answer || !answer->Data) return;
        api::doubtAccount();  // he may be on his way into a battle, where nobody enters the rewards
        if (!self) return;
        auto& rewards = answer->Data->Rewards;
        if (rewards && !rewards.isEmpty()) tell(self->SocketO->ShowPopupRewardWithContent, rewards, Text(""));
    });
}

// The last of the rocket launchers that the player owns; 0 without one.
int C_Topbar::GetBzkHighest() const {
    auto launchers = ConfigDataHelper::GetRocketLaunchers();
    auto owned = AccountInfo->WeaponInfos;
    // Goes from the end of the list, so its order decides: of launchers 11, 12 and 13 with 11 and
    // 12 owned, the result is 12. Without a list of owned weapons the loop does not run.
    for (int i = launchers.size() - 1; owned && i >= 0; --i)
        if (std::ranges::any_of(owned.span(),
                                [&](auto& weapon) { return weapon && weapon->WeaponID == launchers[i]; }))
            return launchers[i];
    return 0;
}

}
