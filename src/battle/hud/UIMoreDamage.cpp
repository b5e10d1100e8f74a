/*
 * Shows a damage bonus and follows weapon changes: the remembered value comes back with a sniper
 * primary weapon.
 */
#include "battle/hud/UIMoreDamage.h"
#include "battle/hud/Panel.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(UIMoreDamage);

void UIMoreDamage::onFirstFrame() {
    SocketO_GetFireSource->Register([icon = effectImage] { return icon ? icon->picture() : nullptr; });
}

void UIMoreDamage::SetDamage(float value, int index, bool newPickup, bool remember) {
    if (remember) {
        currentIndex_ = index;
        currentValue_ = value;
    }
    object()->setActive(value != 0);
    // Value 0 gives sprite 0; otherwise index 0 gives sprite 1 and a higher index sprite 2.
    for (auto& icon : fireImages) icon->setPicture(fireSprites[value == 0 ? 0 : index == 0 ? 1 : 2]);
    if (value != 0) {
        valueText->setText(ToText(value));
        statusText->setText(index == 0 ? "+10 Damage" : "+5 Damage");
        backgroundImage->setPicture(backgroundSprite[index]);
    }
    if (!newPickup) return;
    effectImage->setPicture(effectprites[index]);
    animator->restart();
}

void UIMoreDamage::ChangeWeapon(Ref<WeaponData> weapon) {
    if (!weapon) return;
    if (ConfigDataHelper::IsSniperPrimaryWeapon(weapon->WeaponId))
        SetDamage(currentValue_, currentIndex_, false, true);
    else if (!SocketO_HaveSkillExplosion->IsCan())
        SetDamage(0, 0, false, false);
}

}
