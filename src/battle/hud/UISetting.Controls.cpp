/*
 * The optional sliders and toggles of the pause panel are tied to Config here. LoadControlSetting
 * puts the stored values into the widgets, and the handlers take a changed value back to Config
 * and refresh the label or object that belongs to it. A template may leave out widgets, so loading
 * checks each slider and toggle before it touches it.
 */
#include "battle/hud/UISetting.h"
#include "battle/hud/Panel.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "engine/device/Phone.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "state/queries/Battle.h"

namespace game {

// ---- not used by the game

void UISetting::LoadControlSetting() {
    // The value is set silently and the handler then called by hand, which also fills the label.
    // It gets what the slider holds after the setting, so Config and label agree with the slider.
    // Without a slider Config stays untouched.
    auto load = [this](const Ref<Slider>& slider, float value, void (UISetting::*handler)(float)) {
        if (!slider) return;
        slider->setValueSilently(value);
        (this->*handler)(slider->value());
    };
    auto show = [](const Ref<Toggle>& toggle, bool on) {
        if (toggle) toggle->setOn(on);
    };
    auto battle = ConfigDataHelper::GetBattleConfig();
    // The bounds come before the value is loaded, so that it is set within the new range. A Max of
    // 0 keeps the slider's own maximum: Min 30 and Max 0 on a slider up to 60 give 30 to 60.
    if (auto range = battle ? battle->FPSConfig : nullptr; range && fpsSlider)
        fpsSlider->setBounds(float(range->Min), range->Max ? float(range->Max) : fpsSlider->maximum());
    load(fpsSlider, Config::GETFPS(), &UISetting::HandleFPSChange);
    load(sensitivity, Config::GetSensitive(), &UISetting::HandleSensitivityChange);
    load(sensitivityScope, Config::GetSensitiveScope(), &UISetting::HandleSensitivityScopeChange);
    load(friction, Config::GetFriction(), &UISetting::HandleFrictionChange);
    load(accelerationMax, Config::GetAccelerationMax(), &UISetting::HandleAccelerationMaxChange);
    show(fpsSetting, Config::ToggleFPSSetting);
    // Called directly, so fpsObject gets the right state even when the template has no toggle for
    // it.
    HandleEnableFPSChange(Config::ToggleFPSSetting);
    show(bulletTrailSetting, Config::ToggleBulletTrailSetting);
    show(advanceSetting, Config::ToggleAdvanceSetting);
    show(antialiasing, Config::GetActiveAntiAliasing());
    SetActive(gyroscopeObject, phone().hasGyroscope);
    if (phone().hasGyroscope) show(gyroscopeSetting, Config::ToggleGyroscopeSetting);
}

void UISetting::HandleFPSChange(float value) {
    Config::SetFPS(value);
    Write(fpsTxt, ToText(value));
}

// The label shows a fifth of the value: 25 is written as 5.
void UISetting::HandleSensitivityChange(float value) {
    Config::SetSensitive(value);
    Write(sensitivityTxt, ToText(value * 10 / 50));
}

// The divisor is half of that for the plain sensitivity, so 25 is written as 10.
void UISetting::HandleSensitivityScopeChange(float value) {
    Config::SetSensitiveScope(value);
    Write(sensitivityScopeTxt, ToText(value * 10 / 25));
}

void UISetting::HandleFrictionChange(float value) {
    Config::SetFriction(value);
    Write(frictionTxt, ToText(value * 10 / 50));
}

// Config gets the raw value, the label ten times as much: 0.5 is written as 5.
void UISetting::HandleAccelerationMaxChange(float value) {
    Config::SetAccelerationMax(value);
    Write(accelerationMaxTxt, ToText(value * 10));
}

// One of the two objects is shown at a time, to match the stored state.
void UISetting::HandleAdvanceSettingChange(bool on) {
    Config::SetToggleAdvanceSetting(on);
    SetActive(advanceSettingOnObject, on);
    SetActive(advanceSettingOffObject, !on);
}

// This one shows or hides and stores nothing; it also listens to Config::OnEnableFPSChange. The
// handler below it stores and leaves the object alone.
void UISetting::HandleEnableFPSChange(bool on) { SetActive(fpsObject, on); }
void UISetting::HandleFPSSettingChange(bool on) { Config::SetToggleFPSSetting(on); }
void UISetting::HandleBulletTrailSettingChange(bool on) { Config::SetToggleBulletTrailSetting(on); }
void UISetting::HandleAntiAlisingChange(bool on) { Config::SetAntiAliasing(on); }
void UISetting::HandleGyroscopeSettingChange(bool on) { Config::SetToggleGyroScopeSetting(on); }
void UISetting::HandleSensitivityGyroscopeChange(float value) { Config::SetSensitiveGyroscope(value); }
void UISetting::HandleAccelerationMinChange(float value) { Config::SetAccelerationMin(value); }
void UISetting::HandleMinAimSensChange(float value) { Config::SetMinAimSens(value); }
void UISetting::HandleMaxAimSensChange(float value) { Config::SetMaxAimSens(value); }
void UISetting::HandleMusicChange(float value) { Config::SetMusic(value); }
void UISetting::HandleSoundChange(float value) { Config::SetSoundFX(value); }
void UISetting::HandleMoveableJoystickChange(bool on) { Config::SetToggleFixedJoystick(on); }

}
