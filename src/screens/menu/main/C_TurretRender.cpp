/*
 * Shows the equipped turret, machine gun and rocket launcher in the menu's scene and follows
 * changes to them. SetUp receives the account, creates the holder mod and calls ShowOwn; later
 * changes take the same way through ShowOwn into Show, which loads or clears the three models. As
 * a model becomes ready, Pose places it, and for the turret Mount also moves the gun's root. While
 * isMe is false, somebody else's equipment is on display and the player's own changes are not
 * drawn.
 */
#include "screens/menu/main/C_TurretRender.h"
#include "assets/AssetsManager.h"
#include "battle/effects/PooledObjects.h"
#include "battle/weapon/WeaponParts.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Items.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "widgets/Clicks.h"
#include "widgets/items/ItemModel.h"
#include "widgets/offers/Backstage.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(MenuTurretEvent);
REGISTER_COMPONENT(C_TurretRender);

using Player = ExtendedPlayerData;

// ---- life

void C_TurretRender::SocketLink() {
    auto& o = *SocketO;
    o.OnWeaponChange->Register([this](List<Ref<WeaponInfo>> weapons) {
        // Keeps the cached account current, as ShowOwn reads the equipment from it. Before SetUp
        // there is no account, and ShowOwn then returns because mod is null.
        if (AccountInfo) AccountInfo->WeaponInfos = weapons;
        OnChanged();
    });
    o.OnTurretChanged->Register([this](List<Ref<TurretInfo>> turrets) {
        if (AccountInfo) AccountInfo->TurretInfos = turrets;
        OnChanged();
    });
    // The number passed along is not used; ShowOwn works out all the equipment afresh.
    o.OnWeaponEquippedChanged->Register([this](int) { OnChanged(); });
    o.OnTurretEquippedChanged->Register([this](int) { OnChanged(); });
    o.ShowTurretInfos->Register({this, &C_TurretRender::ShowTurretInfos});
    o.LayerCreate->Register({this, &C_TurretRender::OnLayerCreate});
    o.LayerDestroy->Register({this, &C_TurretRender::OnLayerDestroy});
}

void C_TurretRender::SocketUnlink() {
    auto& o = *SocketO;
    // Has to name the same messages as SocketLink; one added there needs its entry here too.
    UnRegisterAll(o.OnWeaponChange, o.OnTurretChanged, o.OnWeaponEquippedChanged, o.OnTurretEquippedChanged,
                  o.ShowTurretInfos, o.LayerCreate, o.LayerDestroy);
}

void C_TurretRender::OnComponentCreate() {
    for (auto [button, tab] : {std::pair{gunBtn, ArsenalTab::Machine},
                               {launcherBtn, ArsenalTab::RocketLauncher},
                               {turretBtn, ArsenalTab::Turret}})
        if (button) button->onClick.add([this, tab] { OpenArsenal(tab); });
    // Each handler holds its own copy of the reference, since the loop variable is gone by the
    // time a model is ready.
    for (auto& item : {turret, machineGun, launcher}) item->onReady.add([this, item] { Pose(*item); });
    // Mount reads the position of a mount on the turret, so it relies on Pose having placed the
    // turret first.
    turret->onReady.add({this, &C_TurretRender::Mount});
    // The work captures just the request and not this, so waiting for the account does not touch
    // the component.
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_TurretRender::SetUp});
}

void C_TurretRender::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_TurretRender::SetUp(Response<GetAccountResponseData> answer) {
    auto place = stage->find("CharacterGroup");
    // If anything is missing, mod stays null, and ShowOwn and ShowTurretInfos do nothing from then
    // on.
    if (!answer || !answer->Data || !place) return;
    AccountInfo = answer->Data;
    mod = instantiate(modelHolder, place.get())->get<MenuTurretEvent>();
    // Must be read before ShowOwn: once a turret is ready, Mount may have moved the root, and the
    // original place would be lost.
    gunAtRest_ = mod->machineGunRoot->localPosition();
    ShowOwn();
}

// ---- models

// Called on whichever thread brings the change.
void C_TurretRender::OnChanged() { TimeManager::ExecuteOnMainThread({this, &C_TurretRender::ShowOwn}); }

void C_TurretRender::ShowOwn() {
    // A change that arrives while another player's equipment is shown is not lost: closing the
    // profile calls ShowOwn again.
    if (!mod || !isMe) return;
    Show(Player::GetEquippedDunecrestTurret2(AccountInfo),
         Player::GetEquippedDunecrestWeapon(AccountInfo, ConfigDataHelper::GetMachineGuns()),
         Player::GetEquippedDunecrestWeapon(AccountInfo, ConfigDataHelper::GetRocketLaunchers()));
    // Show has just set weaponID1, where 0 means no machine gun. Icons are updated for the
    // player's own gun alone, not from ShowTurretInfos.
    if (weaponID1) ShowIcon(weaponID1);
}

void C_TurretRender::ShowIcon(int gunId) {
    auto assets = AssetsManager::Instance();
    if (!assets) return;
    // The first image is the fallback, so the list must not be empty. For gun 12, an image whose
    // object is named 12 takes the picture, and if there is none the first does. The loop also
    // clears all the others, so no earlier gun's picture remains.
    auto place = List_iconWeapon[0];
    for (auto& image : List_iconWeapon) {
        image->setPicture(nullptr);
        if (image->object()->name() == ToText(gunId)) place = image;
    }
    place->setPicture(assets->GetImageWeaponById(gunId));
    if (!ImageEffectClone) return;
    ImageEffectClone->setPicture(place->picture());
    ImageEffectClone->rectangle().setAnchoredPosition(place->rectangle().anchoredPosition());
    ImageEffectClone->rectangle().setSize(place->rectangle().size());
}

void C_TurretRender::ShowTurretInfos(Ref<TurretInfo> post, Ref<WeaponInfo> gun, Ref<WeaponInfo> rockets) {
    // A null turret leaves the display and isMe as they were, whereas a null gun or launcher is
    // accepted and shown as none.
    if (!mod || !post) return;
    isMe = false;
    Show(post, gun, rockets);
}

void C_TurretRender::Show(const Ref<TurretInfo>& post, const Ref<WeaponInfo>& gun,
                          const Ref<WeaponInfo>& rockets) {
    // Set before the turret is loaded, because Mount uses it to choose the mount when that model
    // is ready.
    weaponID1 = gun ? gun->WeaponID : 0;
    gun ? machineGun->Load(CollectItemType::Weapon, gun->WeaponID, mod->machineGunRoot) : machineGun->Clear();
    rockets ? launcher->Load(CollectItemType::Weapon, rockets->WeaponID, mod->bzkGunRoot) : launcher->Clear();
    post ? turret->Load(CollectItemType::Turret, post->TurretID, mod->turretRoot) : turret->Clear();
    mod->defaultBZK->setActive(!rockets);
}

void C_TurretRender::Pose(const ItemModel& item) {
    auto& model = *item.Model();
    auto pose = model.get<ObjectPool_Item>();
    // A model without this component keeps the placement it was loaded with.
    if (!pose) return;
    // Local values, so the pose is relative to the root under which Show loaded the model.
    model.setLocalPosition(pose->PositionMainMenu);
    model.setLocalEulerAngles(pose->RotationMainMenu);
    model.setLocalScale(pose->ScaleMainMenu);
    if (pose->silencerObj) pose->silencerObj->setActive(false);
}

// The gun stays a child of the holder, so that it outlives the turret.
void C_TurretRender::Mount() {
    if (auto standIn = turret->Model()->findAnywhereBelow("StandInGun")) standIn->setActive(false);
    auto mounts = turret->Model()->get<WeaponPosition>();
    // Null if the turret has no WeaponPosition or gives no mount for this gun.
    auto mount = mounts ? mounts->GetWeaponTransform(weaponID1) : nullptr;
    // The mount gives a world position, the rest place is local to the holder. Without the way
    // back to rest, the gun would hang where the previous turret's mount had put it. Rotation is
    // left alone.
    mount ? mod->machineGunRoot->setPosition(mount->position())
          : mod->machineGunRoot->setLocalPosition(gunAtRest_);
}

// ---- other screens

// Without an account, what every player begins with.
static int equippedIn(ArsenalTab tab, const Ref<GetAccountResponseData>& account) {
    // The two guns get their defaults here when there is no account; for the turret, the null is
    // handed on to the query.
    if (tab == ArsenalTab::Turret) return Player::GetEquippedDunecrestTurret(account);
    if (tab == ArsenalTab::Machine)
        return account ? Player::GetEquippedDunecrestMachineWeapon(account) : FirstMachineGun;
    return account ? Player::GetEquippedDunecrestRocketWeapon(account) : FirstLauncher;
}

void C_TurretRender::OpenArsenal(ArsenalTab tab) {
    if (IsSceneNew() || player().IsTutorialMode()) return;
    // Asked anew instead of using AccountInfo, so the buttons do not depend on SetUp having
    // succeeded.
    auto answer = SocketI->GetAccount->Call();
    int id = equippedIn(tab, answer ? answer->Data : nullptr);
    // A VIP gun is listed under its own tab: the machine gun button then opens VipItems instead of
    // Machine, with the same id. Turrets are not checked for this.
    bool isVip = tab != ArsenalTab::Turret && ConfigDataHelper::IsVipGun(id);
    SocketO->ShowArsenalWithTab->Publish(id, isVip ? ArsenalTab::VipItems : tab);
    StonepikeAnalytics::LogEvent(EventName::MainToArsenal);
}

void C_TurretRender::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    if (detail::isA(layer.get(), "E_LBackpack")) stage->StepCloser(stepCloser);
}

void C_TurretRender::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    // Takes back the step made in OnLayerCreate.
    if (detail::isA(layer.get(), "E_LBackpack")) stage->StepCloser(0);
    if (!detail::isA(layer.get(), "E_LProfile")) return;
    // Has to be set before ShowOwn, which returns at once while it is false.
    isMe = true;
    ShowOwn();
}

}
