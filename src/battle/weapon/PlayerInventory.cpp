/*
 * Builds the player's weapons from their records and passes commands on to the one in hand.
 * Activation registers the handlers while the weapons are made only on the first frame, so
 * handlers have to cope with an empty hand. From then on weaponDatas and weapons share one index,
 * and a switch takes the record and the weapon from the same position. Hiding the weapons means
 * switching off the weapon camera's object, and that flag also decides whether the player may act
 * or switch.
 */
#include "battle/weapon/PlayerInventory.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/WeaponParts.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "framework/util/Extensions.h"
#include "services/SoundManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(PlayerInventory);

namespace {

// Finds the object a weapon is copied from, in the game's own resources or in the weapon's
// package. Null when there is no package manager, no package or nothing of the right kind in it.
Ref<SceneObject> TemplateOf(int weaponId) {
    auto id = std::to_string(weaponId);
    if (AssetBundleName::ComesWithGame(weaponId))
        return resources().load<SceneObject>("Weapons/FP/Weapon" + id);
    auto packages = TMK_AssetBundleManager::Instance();
    if (!packages) return nullptr;
    // The package has to be loaded before it can be fetched by the same name.
    packages->LoadAssetBundle(AssetBundleName::FPWeapon + id);
    auto package = packages->GetAssetBundle(AssetBundleName::FPWeapon + id);
    if (!package) return nullptr;
    auto names = package->names(SceneObject::assetKind);
    // The first object in the package is taken as the weapon, whatever it is called.
    return names.empty() ? nullptr : package->load<SceneObject>(names.front().str());
}

// Sets each part to the level in the weapon's record. Without a list of levels each part gets
// level 0.
void InitAccessory(const Ref<WeaponParts>& parts, const WeaponData& record) {
    if (!parts || !parts->Parts) return;
    auto& levels = record.AccessoryLevel;
    for (auto& part : parts->Parts) {
        int slot = int(part->Slot);
        // Slots count from 1 and the list from 0, so slot 3 reads levels[2]. The scope has a level
        // of its own in the record. A part with a slot outside the range stays as the template has
        // it.
        if (!levels || levels.isEmpty())
            part->EnablePart(0);
        else if (slot > 0 && slot < levels.size())
            part->EnablePart(part->Slot == AccessoryType::Scope ? record.ScopeLevel : levels[slot - 1]);
    }
}

}

float PlayerInventory::Now() { return world().time(); }

void PlayerInventory::onActivated() {
    ServeWeapons();
    ServeSupplies();
}

void PlayerInventory::onDeactivated() {
    // The list is emptied before the loop runs over its old contents, so the next activation
    // starts afresh and registers everything again.
    for (auto& message : std::exchange(served_, {})) message->disconnect({});
}

void PlayerInventory::ServeWeapons() {
    // What goes to the weapon in hand, if there is one.
    auto toWeapon = [this]<class... A>(void (LocalWeapon::*operation)(A...)) {
        return [this, operation](A... a) {
            if (currentWeapon) (currentWeapon.get()->*operation)(a...);
        };
    };
    Serve(SocketO_Reload, toWeapon(&LocalWeapon::ReloadClick));
    Serve(SocketO_AimSetting, toWeapon(&LocalWeapon::AimSetting));
    Serve(SocketO_ShowEndPoint, toWeapon(&LocalWeapon::DrawBulletTrail));
    Serve(SocketO_TutorialFire, toWeapon(&LocalWeapon::OnTutorialFire));
    Serve(SocketO_AutoFire, toWeapon(&LocalWeapon::OnAutoFire));
    Serve(SocketO_FireAssist, toWeapon(&LocalWeapon::OnFireAssist));
    Serve(SocketO_LockFire, toWeapon(&LocalWeapon::OnLockFire));
    Serve(SocketO_PickupAmmo, toWeapon(&LocalWeapon::HandlePickupAmmo));
    // This one goes to secondWeapon, whichever weapon is in hand.
    Serve(SocketO_TutorialFire2, [this](bool on) {
        if (secondWeapon) secondWeapon->OnTutorialFire2(on);
    });
    Serve(SocketO_Aim, [this](bool on) { OnAim(on); });
    Serve(SocketO_Dead, [this](bool isDead) { OnDead(isDead); });
    Serve(SocketO_DBNO, [this](bool isDBNO) { OnDBNO(isDBNO); });
    // The weapons stay hidden from the start of a preview until SocketO_PreviewTargetDone; the
    // targets themselves are not used here.
    Serve(SocketO_PreviewTargets, [this](List<Ref<SceneObject>>) { ShowWeapons(false); });
    Serve(SocketO_PreviewTargetDone, [this] { ShowWeapons(true); });

    Serve(SocketO_ChangeWeaponClicked, [this] { ChangeWeaponClicked(); });
    // The account turns the id into a position, which ChangeWeapon checks before using it.
    Serve(SocketO_ChangeWeapon, [this](int id) { ChangeWeapon(player().ChangeWeapon(id)); });
    Serve(SocketO_ExplosionClicked, [this](bool on) {
        // Position 1 is the second record in weaponDatas; letting go of the button does nothing.
        if (on) ChangeWeapon(1);
    });

    Serve(SocketO_ConditionAction, [this] { return AreWeaponsShown(); });
    Serve(SocketO_ConditionAim, [this] { return currentWeapon && currentWeapon->CanAim(); });
    Serve(SocketO_ConditionChangeWeapon, [this] { return AreWeaponsShown() && weaponDatas.size() > 1; });
    // Answers for reloading and empty hands; the rounds in the magazine are not looked at.
    Serve(SocketO_IsOutOfAmmo, [this] { return !currentWeapon || currentWeapon->isReloading; });
    Serve(SocketO_GetWeapon, [this] {
        // Weapons that could not be made stay in the list as null, so its size would count too
        // many.
        return int(std::ranges::count_if(weapons.span(), [](auto& weapon) { return bool(weapon); }));
    });
    Serve(SocketO_GetRotationX, [this] { return currentWeapon ? currentWeapon->GetRotationX() : nullptr; });
    Serve(SocketO_GetRotationY, [this] { return currentWeapon ? currentWeapon->GetRotationY() : nullptr; });
    // The second handler of these two value messages is left null: they are only answered here.
    Serve(SocketO_WeaponData, [this] { return currentWeaponData; }, nullptr);
    Serve(SocketI_IsReload, [this] { return currentWeapon && currentWeapon->isReloading; }, nullptr);
}

// ---- the loadout

void PlayerInventory::onFirstFrame() {
    SetRepairKits(MaxRepairKit());
    // Records set before the first frame take precedence over the account's.
    auto owned = weaponDatas.isEmpty() ? player().WeaponDatas : weaponDatas;
    // The filter writes into a fresh list, so the one it reads from, which may be the account's,
    // is not changed.
    weaponDatas = List<Ref<WeaponData>>::empty();
    for (int i = 0; owned && i < owned.size(); ++i)
        if (owned[i] && ConfigDataHelper::IsDunecrestWeapon(owned[i]->WeaponId)) weaponDatas.add(owned[i]);

    for (int i = 0; i < weaponDatas.size(); ++i) {
        bool isCurrent = i == player().CurrentWeaponIndex;
        if (isCurrent) currentWeaponData = weaponDatas[i];
        auto weapon = CreateWeapon(weaponDatas[i]);
        // Added even when it is null; leaving it out would shift later weapons away from their
        // records.
        weapons.add(weapon);
        if (!weapon) continue;
        if (isCurrent) {
            currentWeapon = weapon;
            weapon->weaponcamera = weaponcamera;
            AnnounceWeapon();
        }
        if (ConfigDataHelper::IsDunecrestSecondaryWeapon(weaponDatas[i]->WeaponId)) secondWeapon = weapon;
        // Switched on last, when the weapon has its record and, if it is the current one, its
        // camera.
        weapon->object()->setActive(true);
    }
}

// It is not active yet.
Ref<LocalWeapon> PlayerInventory::CreateWeapon(const Ref<WeaponData>& record) {
    auto original = TemplateOf(record->WeaponId);
    if (!original) return nullptr;
    // The copy takes over this state, so the weapon does not start running before SetCompoment and
    // Init have prepared it.
    original->setActive(false);
    auto copy = instantiate(original, gunSpring.get());
    auto weapon = copy->get<LocalWeapon>();
    if (!weapon) return nullptr;
    SetLayerRecursively(*copy, gunSpring->layer());
    weapon->SetCompoment(SocketI_GetPlayerShooter->Call(), Ref(this), SocketI_GetCameraRotate->Call());
    weapon->Init(record);
    if (auto sounds = SoundManager::Instance(); sounds && sounds->soundMixerMaster)
        for (auto& source : copy->getAllBelow<SoundSource>(true)) source->group = sounds->soundMixerMaster;

    // A scope brings its own resting position and rotation, which replace the weapon's.
    auto scope = copy->getBelow<WeaponScope>(true);
    copy->setLocalPosition(scope ? scope->NormalPosition : weapon->normalPosition);
    copy->setLocalEulerAngles(scope ? scope->NormalRotation : weapon->normalRotation);
    InitAccessory(copy->get<WeaponParts>(), *record);
    return weapon;
}

// Reports the record and then the speed, which needs a real weapon. Called on the first frame and
// after each switch, once the current weapon is settled.
void PlayerInventory::AnnounceWeapon() {
    SocketO_WeaponChanged->Publish(currentWeaponData);
    if (currentWeapon) SocketO_PlayerSpeedChanged->Publish(currentWeapon->GetSpeed());
}

Ref<SceneObject> PlayerInventory::GetRotationParent() {
    return currentWeapon ? currentWeapon->GetRotationParent() : nullptr;
}

// ---- switching

bool PlayerInventory::CanChangeTo(int position) const {
    return position >= 0 && position < weapons.size() && weapons[position] && weaponDatas.size() > 1;
}

void PlayerInventory::ChangeWeapon(int position) {
    if (!CanChangeTo(position)) return;
    // The record has to change first: the ammunition report below passes the id 0, which is looked
    // up in currentWeaponData.
    currentWeaponData = weaponDatas[position];
    if (currentWeapon) {
        // The old weapon is switched off while currentWeapon still refers to it, and the new one
        // gets its camera before it is switched on.
        currentWeapon->object()->setActive(false);
        currentWeapon = weapons[position];
        currentWeapon->weaponcamera = weaponcamera;
        currentWeapon->object()->setActive(true);
        UpdateCurrentWeaponAmmo(currentWeapon->Reserve(), currentWeapon->currentAmmo, 0, false);
    }
    AnnounceWeapon();
}

// Passes over one empty weapon; after two the account's choice moves on once more, and the hands stay.
void PlayerInventory::ChangeWeaponClicked() {
    for (int tries = 0; tries < 2; ++tries) {
        // Each call moves the account's choice, so it is made once for each try and the result is
        // kept.
        int next = player().ChangeWeaponAuto();
        if (!CanChangeTo(next)) return;
        if (!weapons[next]->IsOutOfAmmo()) return ChangeWeapon(next);
    }
    player().ChangeWeaponAuto();
}

// ---- the player's state

void PlayerInventory::OnAim(bool on) {
    if (!currentWeapon) return;
    // Remembered so that OnDBNO can restore the aim.
    aimClick = on;
    currentWeapon->UIAimClick(on);
    if (secondWeapon) secondWeapon->UIAimClick(on);
}

// Also called with false when the player comes back; the reload is then taken up again.
void PlayerInventory::OnDead(bool isDead) {
    ShowWeapons(!isDead);
    if (isDead || !currentWeapon) return;
    currentWeapon->HandleReload();
    ReloadEvent(0);  // a reload that the death broke off is over on the screen, too
}

void PlayerInventory::OnDBNO(bool isDBNO) {
    ShowWeapons(!isDBNO);
    if (!isDBNO && currentWeapon) currentWeapon->UIAimClick(aimClick);
}

// Turns the camera's object on or off and leaves the weapons themselves alone. There is a single
// flag, so the latest call decides.
void PlayerInventory::ShowWeapons(bool shown) {
    if (weaponcamera) weaponcamera->object()->setActive(shown);
}

bool PlayerInventory::AreWeaponsShown() const {
    return weaponcamera && weaponcamera->object()->isSelfActive();
}

// ---- reports

void PlayerInventory::InitCurrentWeaponAmmo(int amountAmmo, int currentAmmo, int weaponId) {
    UpdateCurrentWeaponAmmo(amountAmmo, currentAmmo, weaponId, false);
}

// The reserve comes first here but last in the message: (90, 30, 0, false) with current weapon 12
// publishes 12, 30, 90, false. The two numbers are kept even if there is no record to report them
// for.
void PlayerInventory::UpdateCurrentWeaponAmmo(int amountAmmo, int currentAmmo, int weaponId, bool reload) {
    m_amountAmmo = amountAmmo;
    m_currentAmmo = currentAmmo;
    if (weaponId == 0 && !currentWeaponData) return;
    SocketO_UpdateAmmo->Publish(weaponId ? weaponId : currentWeaponData->WeaponId, currentAmmo, amountAmmo,
                                reload);
}

}
