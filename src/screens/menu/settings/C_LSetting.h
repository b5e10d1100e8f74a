#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "widgets/AccNumberItem.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

// The player's local settings. Each control shows what Config holds and writes it back when it is changed;
// the screen itself keeps nothing. The same template serves the menus and, with fewer sections, the pause
// menu of a battle. In the menus it also shows the player's accounts, the servers and the device: that is
// .Account among the sources.
class C_LSetting : public TMK_UIComponent {
    COMPONENT(C_LSetting, TMK_UIComponent);
    INPUTS(SocketI_LSetting);
    OUTPUTS(SocketO_LSetting);
    // ---- controls
    FIELD(controlPanel, Ref<SceneObject>);
    FIELD(sensitivity, Ref<Slider>);
    FIELD(sensitivityScope, Ref<Slider>);
    FIELD(sensitivityGyroscope, Ref<Slider>);
    FIELD(friction, Ref<Slider>);
    FIELD(accelerationMin, Ref<Slider>);
    FIELD(accelerationMax, Ref<Slider>);
    FIELD(autoAim, Ref<Toggle>);
    OPTIONAL_FIELD(fireAssist, Ref<Toggle>);
    FIELD(moveableJoystick, Ref<Toggle>);
    FIELD(bulletTrailSetting, Ref<Toggle>);
    FIELD(advanceSetting, Ref<Toggle>);
    FIELD(gyroscopeSetting, Ref<Toggle>);
    FIELD(frictionObject, Ref<SceneObject>);  // rows for advanced aiming
    FIELD(accelerationMinObject, Ref<SceneObject>);
    FIELD(accelerationMaxObject, Ref<SceneObject>);
    FIELD(gyroscopeObject, Ref<SceneObject>);  // rows for phones that feel their tilt
    FIELD(sensitiveGyroscopeObject, Ref<SceneObject>);
    // ---- sound
    FIELD(soundPanel, Ref<SceneObject>);
    FIELD(soundFX, Ref<Slider>);
    FIELD(music, Ref<Slider>);
    FIELD(enviromentMusic, Ref<Slider>);
    FIELD(battleMusic, Ref<Slider>);
    FIELD(soundFXTgl, Ref<Toggle>);  // on: muted
    FIELD(musicTgl, Ref<Toggle>);
    FIELD(enviromentTgl, Ref<Toggle>);
    FIELD(battleMusicTgl, Ref<Toggle>);
    FIELD(battleMusicSetting, Ref<Toggle>);
    FIELD(battleMusicObject, Ref<SceneObject>);  // the rows of the battle music
    FIELD(battleMusicSettingObject, Ref<SceneObject>);
    // ---- graphics
    FIELD(qualityDrpLow, Ref<Toggle>);
    FIELD(qualityDrpNornal, Ref<Toggle>);
    FIELD(qualityDrpHigh, Ref<Toggle>);
    FIELD(antiAliasing, Ref<Toggle>);
    FIELD(fpsSlider, Ref<Slider>);
    FIELD(fpsSetting, Ref<Toggle>);
    // ---- language: a toggle for each, named as in the table of the source
    FIELD(languages, List<Ref<Toggle>>);
    FIELD(saveButton, Ref<Button>);
    // ---- buttons
    FIELD(defaultButton, Ref<Button>);
    FIELD(customButton, Ref<Button>);
    FIELD(customButtonCanvasGroup, Ref<OpacityGroup>);
    FIELD(quitButton, Ref<Button>);
    FIELD(closeButton, Ref<Button>);
    // ---- in a battle there is a bar of its own, and these sections are missing
    FIELD(topBarObject, Ref<SceneObject>);
    OPTIONAL_FIELD(ACCOUNTObject, Ref<SceneObject>);
    FIELD(GRAPHICSObject, Ref<SceneObject>);
    FIELD(LANGUAGEObject, Ref<SceneObject>);
    OPTIONAL_FIELD(RESETPVEObject, Ref<SceneObject>);
    OPTIONAL_FIELD(quitGameTxt, Ref<Label>);
    // ---- accounts: the one in play, and all of this device
    FIELD(displayNameTxt, Ref<Label>);
    FIELD(myLevelTxt, Ref<Label>);
    FIELD(myLastActiveTxt, Ref<Label>);
    FIELD(linkObject, Ref<SceneObject>);    // while it is signed in nowhere
    FIELD(linkedObject, Ref<SceneObject>);  // once it is
    FIELD(linkDesTxt, Ref<Label>);          // why to sign in
    FIELD(linkSocialBtn, Ref<Button>);
    FIELD(linkSocialLabel, Ref<Label>);
    FIELD(linkFacebook, Ref<Button>);
    FIELD(switchAccount, Ref<Button>);
    FIELD(users, List<Ref<AccNumberItem>>);
    // ---- server, progress, help
    FIELD(listServerDrp, Ref<Dropdown>);
    FIELD(resetPveBtn, Ref<Button>);
    FIELD(feedBackBtn, Ref<Button>);
    // ---- the device, for who asks for help
    FIELD(gameVersionTxt, Ref<Label>);
    FIELD(bundleVersionTxt, Ref<Label>);
    FIELD(dataVersionTxt, Ref<Label>);
    FIELD(metaVersionTxt, Ref<Label>);
    FIELD(modelTxt, Ref<Label>);
    FIELD(osTxt, Ref<Label>);
    FIELD(apiTxt, Ref<Label>);
    FIELD(ramTxt, Ref<Label>);
    FIELD(memTotalTxt, Ref<Label>);
    FIELD(memAllocTxt, Ref<Label>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void LoadButtonState();  // whenever a battle shows the screen: early on, leaving does not end it

private:
    struct Channel;  // of sound
    std::array<Channel, 4> channels();
    void Load();
    void LoadSound();
    void LoadLanguageSetting();
    void ShowForBattle();
    void Connect();
    void ConnectSound();
    void ShowAdvanced(bool on);
    void DefaultButtonHandle();
    void SaveButtonHandle();

    void LoadAccountSetting();
    void ShowProfile(Response<GetProfileResponseData> answer);
    void HandleLinkSocialChange(int) { LoadAccountSetting(); }
    void GetAccounts();
    void OnAccountsDataChange(Response<GetAccountsResponseData> answer);
    void SelectAccount(Text id);
    void OnSelectAccountSuccess(Response<SelectAccountResponseData> answer);
    void SayNetworkError();
    void DisplayServerList();
    void SelectAServer(int place);
    void OnResetPve();
    void FeedBackHandle();
    void ConnectAccount();
    void InitInfo();

    Text CurrentLanguage;  // chosen and not saved yet
};

}
