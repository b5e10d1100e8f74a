#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

class BattlePopups;
class E_TMK_UI_Layer;

// The pause: while this panel shows, time stands still and all is silent. It hosts the settings screen and
// the editor of the controls, and is the way out of a battle.
class UISetting : public Component {
    COMPONENT(UISetting, Component);
    FIELD(popups, Ref<BattlePopups>);

public:
    MESSAGE_FIELD(SocketO_ConditionEndGame, TED_ReturnMessage<bool>);  // the player has ended the battle here
    MESSAGE_FIELD(SocketI_GetLifeTime, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketO_AddMoreTime, TED_VoidMessage<int>);

    void HandleCloseClick();
    void HandleQuitGameClick();

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;
    void onDestroyed() override;

private:
    void ShowUISetting();
    void ShowCustomControl();
    void HideCustomControl();
    void QuitComfirmAction();
    Routine DestroyAndLoadScene(Text scene);

    Ref<E_TMK_UI_Layer> settings_, editor_;
    bool endGame_ = false;

public:
    // ---- not used by the game
    void SkipButtonClicked();
    // For a template that gives the pause controls of its own, beside those of the settings screen.
    void LoadButtonState();
    void LoadControlSetting();
    void HandleFPSChange(float value);
    void HandleFPSSettingChange(bool on);
    void HandleSensitivityChange(float value);
    void HandleSensitivityScopeChange(float value);
    void HandleFrictionChange(float value);
    void HandleAccelerationMaxChange(float value);
    void HandleBulletTrailSettingChange(bool on);
    void HandleAdvanceSettingChange(bool on);
    void HandleAntiAlisingChange(bool on);
    void HandleGyroscopeSettingChange(bool on);
    void HandleSensitivityGyroscopeChange(float value);
    void HandleAccelerationMinChange(float value);
    void HandleMinAimSensChange(float value);
    void HandleMaxAimSensChange(float value);
    void HandleMusicChange(float value);
    void HandleSoundChange(float value);
    void HandleMoveableJoystickChange(bool on);
    OPTIONAL_FIELD(quitGameText, Ref<Label>);
    OPTIONAL_FIELD(fpsSlider, Ref<Slider>);
    OPTIONAL_FIELD(sensitivity, Ref<Slider>);
    OPTIONAL_FIELD(sensitivityScope, Ref<Slider>);
    OPTIONAL_FIELD(friction, Ref<Slider>);
    OPTIONAL_FIELD(accelerationMax, Ref<Slider>);
    OPTIONAL_FIELD(bulletTrailSetting, Ref<Toggle>);
    OPTIONAL_FIELD(advanceSetting, Ref<Toggle>);
    OPTIONAL_FIELD(gyroscopeSetting, Ref<Toggle>);
    OPTIONAL_FIELD(fpsSetting, Ref<Toggle>);
    OPTIONAL_FIELD(antialiasing, Ref<Toggle>);
    OPTIONAL_FIELD(fpsTxt, Ref<Label>);
    OPTIONAL_FIELD(sensitivityTxt, Ref<Label>);
    OPTIONAL_FIELD(sensitivityScopeTxt, Ref<Label>);
    OPTIONAL_FIELD(frictionTxt, Ref<Label>);
    OPTIONAL_FIELD(accelerationMaxTxt, Ref<Label>);
    OPTIONAL_FIELD(gyroscopeObject, Ref<SceneObject>);
    OPTIONAL_FIELD(advanceSettingOnObject, Ref<SceneObject>);
    OPTIONAL_FIELD(advanceSettingOffObject, Ref<SceneObject>);
    OPTIONAL_FIELD(fpsObject, Ref<SceneObject>);

private:
    void TutorialSkip();
    void HandleEnableFPSChange(bool on);
};

}
