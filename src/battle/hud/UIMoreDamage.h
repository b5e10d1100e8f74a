#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

struct WeaponData;

// Shows the damage bonus that was picked up for the primary weapon. Kind 0 gives +10, kind 1 gives +5.
class UIMoreDamage : public Component {
    COMPONENT(UIMoreDamage, Component);
    FIELD(backgroundImage, Ref<Image>);
    FIELD(backgroundSprite, List<Ref<Sprite>>);  // by kind
    FIELD(statusText, Ref<Label>);
    FIELD(valueText, Ref<Label>);
    FIELD(fireImages, List<Ref<Image>>);
    FIELD(fireSprites, List<Ref<Sprite>>);   // without a bonus, then by kind
    FIELD(effectprites, List<Ref<Sprite>>);  // by kind
    FIELD(animator, Ref<Animator>);
    FIELD(effectImage, Ref<Image>);

public:
    // Whether the label stays with weapons that get no bonus.
    MESSAGE_FIELD(SocketO_HaveSkillExplosion, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_GetFireSource, TED_ReturnMessage<Ref<Sprite>>);

    void SetDamage(float value, int index, bool newPickup, bool remember);
    void ChangeWeapon(Ref<WeaponData> weapon);

    void onFirstFrame() override;

private:
    float currentValue_ = 0;
    int currentIndex_ = 0;
};

}
