#pragma once
#include "config/model/Skills.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Toggle.h"
#include "framework/messaging/Messages.h"

namespace game {

// The button and the progress symbol of one kind of skill.
class UISkillButton : public Component {
    COMPONENT(UISkillButton, Component);
    FIELD(toggle, Ref<Toggle>);
    FIELD(activeImage, Ref<Image>);                  // while armed; its picture goes onto the fire button
    FIELD(countTxt, Ref<Label>);                     // of charges
    OPTIONAL_FIELD(subObject, Ref<SceneObject>);     // while there are charges
    OPTIONAL_FIELD(canvasGroup, Ref<OpacityGroup>);  // fades without any
    FIELD(symbol, Ref<SceneObject>);
    FIELD(symbolAmount, Ref<Label>);  // medals earned and needed
    FIELD(symbolImage, Ref<Image>);
    OPTIONAL_FIELD(symbolAnimator, Ref<Animator>);  // starts anew when charges come
    OPTIONAL_FIELD(NoActive, Ref<Sprite>);          // the symbol without charges, with some, and armed
    OPTIONAL_FIELD(Active, Ref<Sprite>);
    OPTIONAL_FIELD(Use, Ref<Sprite>);

public:
    void ShowCharges(int charges);
    void ShowProgress(int amount, int max);  // below 0: charges have come
    void ShowArmed(bool on);
    void ShowSymbol(bool shown);
};

// Keeps the charges that PlayerSkill grants, lets the player arm one skill, and spends a charge for each
// question of the shooter that the armed skill answers. No battle connects it.
class UISkill : public Component {
    COMPONENT(UISkill, Component);
    FIELD(buttons, List<Ref<UISkillButton>>);       // one for each SkillType, in order
    FIELD(skillPositions, List<Ref<SceneObject>>);  // for the buttons that have no place of their own
    FIELD(sourceImage, Ref<Image>);                 // of the fire button
    OPTIONAL_FIELD(sourceFireImage, List<Ref<Image>>);
    FIELD(fireObj, Ref<SceneObject>);  // the plain fire button, should the panel fail
    FIELD(parentCanvasGroups, List<Ref<OpacityGroup>>);
    OPTIONAL_FIELD(Clip, Ref<SoundClip>);
    FIELD(SkillEffect, List<Ref<SceneObject>>);  // signs of the bonuses, by Bonus

    MESSAGE_FIELD(SocketO_WeaponSkillConfig, TED_CallMessage<Ref<WeaponSkillConfig>>);
    MESSAGE_FIELD(SocketO_MedalAdd, TED_CallMessage<SkillType, int, int>);
    MESSAGE_FIELD(SocketO_SkillAdd, TED_CallMessage<SkillType, int, int>);
    MESSAGE_FIELD(SocketO_GetDamageScale, TED_ReturnMessage<float>);
    MESSAGE_FIELD(SocketO_GetSkillSlow, TED_ReturnMessage<Ref<SkillSlow>>);
    MESSAGE_FIELD(SocketO_GetSkillPoison, TED_ReturnMessage<Ref<SkillPoison>>);
    MESSAGE_FIELD(SocketO_GetSkillExplosion, TED_ReturnMessage<float>);
    MESSAGE_FIELD(SocketO_HaveSkillExplosion, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_UpdateThermal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_ChangeWeaponClicked, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ChangeWeapon, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupAmmo, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupZoomXWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupHeadArmorWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupBodyArmorWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_WeaponReload, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ZoomXClose, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ResetArmor, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketI_GetFireSource, TED_ReturnMessage<Ref<Sprite>>);
    MESSAGE_FIELD(SocketO_ThermalClicked, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_SetWeaponClicked, TED_VoidMessage<>);

public:
    enum Bonus { AmmoBonus, ZoomBonus, HeadArmor, BodyArmor };

    void OnWeaponSkillConfig(Ref<WeaponSkillConfig> set);
    void CheckActive(SkillType kind);
    void OnMedalAdd(SkillType kind, int amount, int max);
    void OnSkillAdd(SkillType kind, int amount, int index);
    void SkillActive(SkillType kind, bool isActive);

    float GetDamageScale();
    Ref<SkillSlow> GetSkillSlow();
    Ref<SkillPoison> GetSkillPoison();
    float GetSkillExplosion();
    bool IsSkillExplosion();  // spends nothing

    void OnUpdateThermal(float time);
    void DisableThermal();
    void DisableExplosion();
    void ChangeWeaponClicked() { startRoutine(DelayChangeWeapon()); }
    void OnResetArmor();
    void OnLocalPlayerDead(bool isDead);

    void onCreated() override;

private:
    using Kinds = List<SkillType> WeaponSkillConfig::*;

    UISkillButton& ButtonOf(SkillType kind) const { return *buttons[int(kind) - 1]; }
    bool IsAmong(Kinds kinds, SkillType kind) const;
    void Arrange();
    void ShowOnFireButton(Ref<Sprite> picture);
    template <class T> T Armed(T game::SkillEffect::* what, Kinds among, bool spends);
    Routine DelayChangeWeapon();
    void ShowBonus(Bonus bonus, bool shown);

    Ref<WeaponSkillConfig> set_;
    Map<SkillType, Ref<SkillAmount>> skillAmounts_ = Map<SkillType, Ref<SkillAmount>>::empty();
    std::optional<SkillType> armed_;
    Ref<Sprite> firePicture_;  // what the fire button had at first
    std::array<bool, 4> bonuses_{};
};

}
