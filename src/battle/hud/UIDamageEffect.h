#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

enum class EffectSkillType : int32_t;
class UITakeSkillInfo;

// Shows what happens to the player: hits and where they came from, poison and slowing, timed pickups, and
// health running low.
class UIDamageEffect : public Component {
    COMPONENT(UIDamageEffect, Component);
    FIELD(effectImages, List<Ref<Image>>);  // shot, poison, the two kinds of slowing
    FIELD(myAnimator, Ref<Animator>);       // runs while one of those shows
    // The two kinds of slowing and poison; then the same again, for a second dose.
    FIELD(uiTakeSkillInfos, List<Ref<UITakeSkillInfo>>);
    FIELD(uiGetSkillInfos, List<Ref<UITakeSkillInfo>>);  // of pickups
    FIELD(skillSources, List<Ref<Sprite>>);       // poison, the two kinds of slowing, zoom, health, armour
    FIELD(ImageDamageEffects, List<Ref<Image>>);  // flash at a hit
    FIELD(Direction, Ref<SceneObject>);
    FIELD_WITH(SpeedFlash, 4, float);  // opacity a second
    OPTIONAL_FIELD(lowHealthEff, Ref<Image>);
    OPTIONAL_FIELD(blackEff, Ref<Image>);

public:
    // The player, and who shot.
    MESSAGE_FIELD(SocketO_PlayerBeShot, TED_CallMessage<Ref<SceneObject>, Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_HealthVal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_GetSourceByType, TED_ReturnMessage<EffectSkillType, float, Ref<Sprite>>);
    MESSAGE_FIELD(SocketO_TakePoison, TED_CallMessage<int, int, float>);     // the last: seconds
    MESSAGE_FIELD(SocketO_TakeSlow, TED_CallMessage<float, float>);          // kind, seconds
    MESSAGE_FIELD(SocketO_PickupHealthWithTime, TED_CallMessage<int, int>);  // value, seconds
    MESSAGE_FIELD(SocketO_PickupBodyArmorWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupZoomXWithTime, TED_CallMessage<int, int>);

    void onActivated() override;
    void onDeactivated() override;
    void onFrame() override;

private:
    // Its places in effectImages and, for the first dose, in uiTakeSkillInfos.
    struct Ailment {
        int picture, icon;
    };
    static constexpr Ailment Poisoned{1, 2}, Slowed{2, 0}, Frozen{3, 1};
    enum Icon { Poison, Slow, SlowOther, Zoom, Health, BodyArmor, IconCount };

    void OnPlayerBeShot(Ref<SceneObject> player, Ref<SceneObject> shooter);
    void OnLocalPlayerDead(bool dead);
    void OnHealthLow(float fraction);
    Ref<Sprite> GetSourceByType(EffectSkillType type, float value);
    void Suffer(Ailment ailment, float seconds);
    void ShowPickup(Icon icon, int seconds);
    Routine ShowEffect(int index, float seconds);

    bool isFlash_ = false, isUp_ = true;
    float alpha_ = 0;
    RoutineHandle pickups_[IconCount];
};

}
