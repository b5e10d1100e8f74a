#pragma once
#include "engine/motion/Animator.h"
#include "widgets/items/GearPanel.h"

// `isView`: another player's, without anything to buy. `viewUpgrade`: the rows tell what the next level adds.
namespace game {

struct Armor;
struct Supporter;
struct Turret;

class ArsenalTurretInfo : public GearPanel {
    COMPONENT(ArsenalTurretInfo, GearPanel);
    OPTIONAL_FIELD(reduce, Ref<WeaponAbility>);
    OPTIONAL_FIELD(health, Ref<WeaponAbility>);

public:
    void Show(const Ref<TurretCellDto>& itemData, Ref<Turret> turret, bool isView, bool viewUpgrade);
    void Show(const Ref<ItemCellDto>& itemData, Ref<Turret> turret, bool isView, bool viewUpgrade);

private:
    void FillRows(const Levels& levels) override;

    Ref<Turret> itemInSD;
};

class ArsenalArmorInfo : public GearPanel {
    COMPONENT(ArsenalArmorInfo, GearPanel);
    OPTIONAL_FIELD(damageHead, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damageBody, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damageAutopodium, Ref<WeaponAbility>);  // arms and legs
    OPTIONAL_FIELD(damageHeadPVE, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damageBodyPVE, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damageAutopodiumPVE, Ref<WeaponAbility>);
    OPTIONAL_FIELD(reliability, Ref<WeaponAbility>);

public:
    // What is worn is taken off by its button.
    void Show(const Ref<ArmorCellDto>& itemData, Ref<Armor> armor, bool isView);

private:
    void FillRows(const Levels& levels) override;

    Ref<Armor> itemInSD;
};

// Supporters are neither bought nor equipped, and never wait.
class ArsenalSupporterInfo : public GearPanel {
    COMPONENT(ArsenalSupporterInfo, GearPanel);
    OPTIONAL_FIELD(healthRegen, Ref<WeaponAbility>);
    OPTIONAL_FIELD(health, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damage, Ref<WeaponAbility>);
    OPTIONAL_FIELD(range, Ref<WeaponAbility>);
    OPTIONAL_FIELD(quantity, Ref<WeaponAbility>);
    OPTIONAL_FIELD(boosterQuantity, Ref<WeaponAbility>);  // calls in a battle
    OPTIONAL_FIELD(rocketAmount, Ref<WeaponAbility>);     // the quantity of an air drop
    OPTIONAL_FIELD(cooldown, Ref<WeaponAbility>);

public:
    ArsenalSupporterInfo() { view_ = View::Max; }

    void Show(const Ref<SupporterCellDto>& itemData, Ref<Supporter> item, bool viewUpgrade);
    // Arms the supporter's model as the first unit that its level calls.
    void SetUpSupporterLevel(const Ref<SceneObject>& model) const;

private:
    void FillRows(const Levels& levels) override;

    Ref<Supporter> itemInSD;
};

// On the menu model of a supporter whose weapons change with its level.
class SupporterFMLevel : public Component {
    COMPONENT(SupporterFMLevel, Component);
    OPTIONAL_FIELD(animators, List<Ref<Animator>>);   // they know the trigger "bzkPose"
    OPTIONAL_FIELD(missles, List<Ref<SceneObject>>);  // of a helicopter: its guns, its rockets

public:
    void SetBzkPose();
    void SetHelicopterLevel(bool isRocket);
    void onActivated() override;

private:
    bool setBzkPose = false;
};

}
