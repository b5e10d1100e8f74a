/*
 * Sets the panel up when it is created, and handles the weapon displays, the pause button and the
 * player's arrangement of the controls. onCreated first shows the current state, then connects
 * aim, weapon, health and items, and last follows Config and the client; onDestroyed takes those
 * last listeners off again. Piercing picked up in the battle is stored as its messages arrive and
 * is combined with the held weapon in InitPiercing. LoadPlayUIFromSaved puts the controls in place
 * at creation, when the saved arrangement changes and when onFrame sees a new size.
 */
#include "battle/hud/UIControl.h"
#include "battle/gauges/HPSliderController.h"
#include "battle/hud/ItemDisplays.h"
#include "battle/hud/Panel.h"
#include "battle/hud/UIMoreDamage.h"
#include "battle/session/GameClient.h"
#include "config/model/Weapons.h"
#include "engine/input/Input.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Slider.h"
#include "state/queries/Weapons.h"
#include "widgets/ControlPlaces.h"

namespace game {

REGISTER_COMPONENT(UIControl, OPERATION(CrouchClicked), OPERATION(ChangeWeaponClicked),
                   OPERATION(PiercingClicked));

void UIControl::onCreated() {
    HandleJoystickChange(Config::ToggleMoveableJoystick);
    InitScope(player().GetWeaponData());
    InitPiercing(true, true);
    SetActive(effectObj, false);
    LoadPlayUIFromSaved();

    ConnectAim();
    ConnectWeapon();
    ConnectHealth();
    ConnectItems();
    settingButton->onClick.add({this, &UIControl::SettingClicked});
    Config::OnCustomControlChange.add({this, &UIControl::LoadPlayUIFromSaved});
    Config::OnJoystickChange.add({this, &UIControl::HandleJoystickChange});
    if (auto client = GameClient::Instance())
        client->OnReliabilityChanged->AddListener({this, &UIControl::OnReliabilityChanged});
}

// Each listener that onCreated adds to Config or to the client needs its removal here, with the
// same method, or it would still be called for a panel that is gone. The client may be missing at
// either end, hence the check in both places.
void UIControl::onDestroyed() {
    Config::OnCustomControlChange.remove({this, &UIControl::LoadPlayUIFromSaved});
    Config::OnJoystickChange.remove({this, &UIControl::HandleJoystickChange});
    if (auto client = GameClient::Instance())
        client->OnReliabilityChanged->RemoveListener({this, &UIControl::OnReliabilityChanged});
}

// ---- the pause

bool UIControl::GetSetting() const { return settingObj && settingObj->isSelfActive(); }

void UIControl::ActiveSetting(bool shown) { SetActive(settingObj, shown); }

// There is no pause while a lesson or the bullet camera lets time stand still: they let it go on when they
// end.
void UIControl::SettingClicked() {
    if (world().timeScale() != 0) ActiveSetting(true);
}

// ---- the weapon

void UIControl::ConnectWeapon() {
    reloadButton->onClick.add({this, &UIControl::ReloadClicked});
    SocketO_UpdateAmmo->Register({this, &UIControl::UpdateAmmo});
    // The second argument picks the place in the damage display: 0 for this message, 1 for the one
    // below.
    SocketO_UpdateDamage10->Register(
        [this](int value, bool isNew) { UIMoreDamage->SetDamage(float(value), 0, isNew, true); });
    SocketO_UpdateDamage5->Register(
        [this](int value, bool isNew) { UIMoreDamage->SetDamage(float(value), 1, isNew, true); });
    // The value is stored before the redraw because InitPiercing reads the field. Only the flag
    // for the wall is set, so the armour display does not play its effect.
    SocketO_UpdateWallPiercing->Register([this](int value) {
        wallPiercing_ = value;
        InitPiercing(false, true);
    });
    SocketO_UpdateArmorPiercing->Register([this](int value) {
        armorPiercing_ = value;
        InitPiercing(true, false);
    });
    // RefreshWeapon reads the weapon from the player and not from the message, so it has to run
    // after the player's data has changed. The delay of 0.1 seconds leaves time for that.
    auto refreshSoon = [this] { callLater({this, &UIControl::RefreshWeapon}, 0.1f); };
    SocketO_ChangeWeaponClicked->Register(refreshSoon);
    SocketO_ChangeWeapon->Register([refreshSoon](int) { refreshSoon(); });
    SocketO_BulletDropHit->Register([this](Vec3) {
        if (bulletDropHitAnimator) bulletDropHitAnimator->setTrigger("hit");
    });
}

void UIControl::UpdateAmmo(int weaponId, int magazine, int reserve, bool reloading) {
    // Ammunition of a weapon that is not in hand is ignored. Its reloading publishes no medal
    // either.
    if (weaponId != player().GetCurrentWeaponId()) return;
    ammoText->setText(Format("{0}/{1}", magazine, reserve));
    if (reloading) SocketO_MedalAdd->Publish(SkillType::Bird, 0, 0);
}

void UIControl::RefreshWeapon() {
    auto weapon = player().GetWeaponData();
    InitScope(weapon);
    InitPiercing(true, true);
    UIMoreDamage->ChangeWeapon(weapon);
}

// Redraws both piercing displays from the held weapon and the stored pickups; the flags only
// decide which display plays its effect. A display is hidden without a weapon, or when the
// weapon's own power and the pickup are both 0.
void UIControl::InitPiercing(bool newArmor, bool newWall) {
    auto held = player().GetWeaponData();
    auto weapon = held ? ConfigDataHelper::GetWeaponById(held->WeaponId) : nullptr;
    // The pointer to a member lets one function serve both powers.
    auto show = [&](const Ref<ItemValueController>& display, int Weapon::* power, int pickedUp, bool isNew) {
        int own = weapon ? (*weapon).*power : 0;
        bool shown = weapon && (own != 0 || pickedUp != 0);
        SetActive(display, shown);
        if (!shown) return;
        // Only a sniper primary weapon gains from a pickup, and the larger value counts, not the
        // sum. With a power of its own of 2 and a pickup of 5, such a weapon shows 5 and another
        // one shows 2.
        bool takesPickups = ConfigDataHelper::IsSniperPrimaryWeapon(weapon->Id);
        display->SetValue(float(takesPickups ? std::max(own, pickedUp) : own));
        if (isNew) display->NewEffect();
    };
    show(PiercingArmor, &Weapon::PiercingArmorPower, armorPiercing_, newArmor);
    show(PiercingWall, &Weapon::PiercingWallPower, wallPiercing_, newWall);
}

void UIControl::ReloadClicked() {
    if (SocketO_ConditionAction->IsCan()) SocketO_Reload->Publish();
}

void UIControl::CrouchClicked() {
    // The panel remembers the posture itself and flips it only when acting is allowed, so a
    // refused click leaves it unchanged. The message carries the new state.
    if (SocketO_ConditionAction->IsCan()) SocketO_Crouch->Publish(isCrouching_ = !isCrouching_);
}

void UIControl::ChangeWeaponClicked() { SocketO_ShowManagerWeapon->Publish(); }

void UIControl::PiercingClicked(bool on) { SocketO_UsePiercing->Publish(on); }

// ---- the player's arrangement

void UIControl::onFrame() {
    // Who turns to another window is not shot meanwhile, also if he did so while the battle was loading or
    // time stood still.
    if (Input::get().isPlayerAway()) SettingClicked();
    // The button is greyed out while time stands still. SettingClicked still needs its own check,
    // since the line above calls it without the button.
    settingButton->setInteractable(world().timeScale() != 0);
    // LoadPlayUIFromSaved records the size it arranged for, so this runs once for each change of
    // size and not in every frame.
    if (Rectangle::of(*object())->size() != arrangedFor_) LoadPlayUIFromSaved();
}

void UIControl::LoadPlayUIFromSaved() {
    // The names tell restorePlace which saved place belongs to which control, so they have to
    // match the names used when saving. Any control may be missing, and the loop skips it.
    const std::pair<Ref<Rectangle>, const char*> controls[] = {{zooms, "zoom"},
                                                               {zoomXs, "zoomX"},
                                                               {healthKits, "healthKit"},
                                                               {fireControls, "fireControl"},
                                                               {fire2Controls, "fire2Control"},
                                                               {fire3Controls, "fire3Control"},
                                                               {fireRocketControls, "fireRocketControl"},
                                                               {crouch, "crouch"},
                                                               {changeWeapon, "changeWeapon"},
                                                               {reloadWeapon, "reloadWeapon"},
                                                               {joystickFire, "joystick1"},
                                                               {joystickFire2, "joystick2"}};
    arrangedFor_ = Rectangle::of(*object())->size();
    for (auto& [control, name] : controls) {
        if (!control) continue;
        // The default place for the chosen hand comes first and the saved one goes over it. In the
        // reverse order the reset would undo what the player arranged.
        if (auto place = control->object()->get<ControlPlace>()) place->Reset(Config::GetLeftControl());
        restorePlace(*control, name);
    }
    // This has to follow the loop: whether the reload button is still at its default place is
    // known only after the saved places are back.
    HandleReloadWeaponbtn();
    ActiveControllGroups(true);
}

// Without a launcher, the reload button closes the gap, unless the player has put it somewhere.
void UIControl::HandleReloadWeaponbtn() {
    if (!reloadWeapon || !fireRocketControls) return;
    // Only the left arrangement closes the gap, which is why the calls below pass true for their
    // side.
    if (player().HaveSecondDunecrestWeapon() || !Config::GetLeftControl()) return;
    auto own = reloadWeapon->object()->get<ControlPlace>();
    auto rockets = fireRocketControls->object()->get<ControlPlace>();
    // Moving the button takes it away from its own default place. The next LoadPlayUIFromSaved
    // resets it before asking again, so the test holds each time.
    if (own && rockets && own->IsAtDefault(true))
        reloadWeapon->setAnchoredPosition(rockets->DefaultPlace(true));
}

void UIControl::HandleJoystickChange(bool joystick) {
    if (!joystickFire || !joystickFire2 || !fire2Controls) return;
    // The parent of each stick is switched, not the stick itself. The fire buttons get the
    // opposite state, so the player has either sticks or buttons; the rocket control is left as it
    // is.
    for (auto& stick : {joystickFire, joystickFire2}) stick->object()->parent()->setActive(joystick);
    for (auto& button : {fireControls, fire2Controls, fire3Controls}) SetActive(button, !joystick);
}

void UIControl::ActiveControllGroups(bool shown) {
    if (!ControllGroups) return;
    bool left = Config::GetLeftControl();
    // At most one group shows, the first for the left hand and the second for the right. When
    // shown is false both are hidden. The list needs both entries if it is set at all.
    ControllGroups[0]->setActive(shown && left);
    ControllGroups[1]->setActive(shown && !left);
}

}
