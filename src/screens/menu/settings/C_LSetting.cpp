/*
 * Fills the settings controls from Config, then attaches the listeners that write changes back.
 * The scene's name decides in between whether the servers and languages are loaded or the screen
 * is laid out for a battle. Sound goes through a table of four channels, which loading, wiring and
 * defaults walk alike. Defaults are mostly set on the controls, so they reach Config through the
 * same listeners as a change by hand. A language picked from the list is just remembered until the
 * player saves it and confirms a popup.
 */
#include "screens/menu/settings/C_LSetting.h"
#include "config/model/Music.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Localisation.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"

namespace game {

REGISTER_COMPONENT(C_LSetting);

void C_LSetting::SocketLink() {
    SocketO->OnAccountsDataChange->Register({this, &C_LSetting::OnAccountsDataChange});
    SocketO->LoadButtonState->Register({this, &C_LSetting::LoadButtonState});
}

void C_LSetting::OnComponentCreate() {
    // Controls tell of every change: what is stored is shown before anybody listens.
    Load();
    LoadSound();
    // LoadLanguageSetting also attaches the listeners of the language toggles, so in other scenes
    // those toggles have none from here.
    if (world().sceneName() == "scene_Feature") {
        DisplayServerList();
        LoadLanguageSetting();
    } else {
        ShowForBattle();
    }
    Connect();
    ConnectSound();
    ConnectAccount();
    InitInfo();
}

void C_LSetting::OnComponentDestroy() {
    // Config's event does not belong to this screen. The pair of object and method must be the one
    // that ConnectAccount added, or the entry would stay and be called for a screen that is gone.
    Config::OnLinkSocialChange.remove({this, &C_LSetting::HandleLinkSocialChange});
    SocketI->Dispose();
    SocketO->Dispose();
}

static void show(const Ref<SceneObject>& object, bool visible) {
    // Some sections are optional fields and may be null.
    if (object) object->setActive(visible);
}

void C_LSetting::Load() {
    sensitivity->setValue(Config::GetSensitive());
    sensitivityScope->setValue(Config::GetSensitiveScope());
    friction->setValue(Config::GetFriction());
    accelerationMin->setValue(Config::GetAccelerationMin());
    accelerationMax->setValue(Config::GetAccelerationMax());
    autoAim->setOn(Config::ToggleAutoAim);
    if (fireAssist) fireAssist->setOn(Config::ToggleFireAssist);
    moveableJoystick->setOn(Config::ToggleMoveableJoystick);
    bulletTrailSetting->setOn(Config::ToggleBulletTrailSetting);
    advanceSetting->setOn(Config::ToggleAdvanceSetting);
    // Called directly, since the listener that shows or hides these rows is not attached yet.
    ShowAdvanced(Config::ToggleAdvanceSetting);

    bool feelsTilt = phone().hasGyroscope;
    // Without a gyroscope both rows are hidden and their controls are not loaded. With one, the
    // row of the slider still depends on the toggle.
    gyroscopeObject->setActive(feelsTilt);
    sensitiveGyroscopeObject->setActive(feelsTilt && Config::ToggleGyroscopeSetting);
    if (feelsTilt) {
        gyroscopeSetting->setOn(Config::ToggleGyroscopeSetting);
        sensitivityGyroscope->setValue(Config::GetSensitiveGyroscope());
    }

    std::array qualities{qualityDrpLow, qualityDrpNornal, qualityDrpHigh};
    // A stored level out of range is brought to the nearest end: -1 picks the low quality and 5
    // the high one. Just the chosen toggle is set; the other two are not touched here.
    qualities[size_t(std::clamp(Config::CurrentQualityLevel, 0, 2))]->setOn(true);
    antiAliasing->setOn(Config::GetActiveAntiAliasing());
    fpsSlider->setValue(Config::GETFPS());
    fpsSetting->setOn(Config::ToggleFPSSetting);
}

void C_LSetting::ShowAdvanced(bool on) {
    for (auto& row : {frictionObject, accelerationMinObject, accelerationMaxObject}) row->setActive(on);
}

void C_LSetting::ShowForBattle() {
    topBarObject->setActive(true);
    closeButton->object()->setActive(true);
    bool canArrange = !player().IsTutorialMode();
    // The flag turns into an opacity of 1 or 0. In the tutorial the button cannot be seen or
    // pressed, though its object stays active.
    customButtonCanvasGroup->setOpacity(canArrange);
    customButtonCanvasGroup->setInteractable(canArrange);
    for (auto& section : {ACCOUNTObject, GRAPHICSObject, LANGUAGEObject, RESETPVEObject})
        show(section, false);
    LoadButtonState();
    for (auto& panel : {controlPanel, soundPanel}) Rectangle::of(*panel)->fillParent();  // there is room now
}

void C_LSetting::Connect() {
    sensitivity->onChange.add(&Config::SetSensitive);
    sensitivityScope->onChange.add(&Config::SetSensitiveScope);
    sensitivityGyroscope->onChange.add(&Config::SetSensitiveGyroscope);
    friction->onChange.add(&Config::SetFriction);
    accelerationMin->onChange.add(&Config::SetAccelerationMin);
    accelerationMax->onChange.add(&Config::SetAccelerationMax);
    autoAim->onChange.add(&Config::SetToggleAutoAim);
    if (fireAssist) fireAssist->onChange.add(&Config::SetToggleFireAssist);
    moveableJoystick->onChange.add([this](bool on) {
        Config::SetToggleFixedJoystick(on);
        // The value is read back from Config, where it already stands, so it is set silently and
        // SetToggleFireAssist is not called for it again.
        if (fireAssist) fireAssist->setOnSilently(Config::ToggleFireAssist);  // it goes along
    });
    bulletTrailSetting->onChange.add(&Config::SetToggleBulletTrailSetting);
    advanceSetting->onChange.add([this](bool on) {
        Config::SetToggleAdvanceSetting(on);
        ShowAdvanced(on);
    });
    gyroscopeSetting->onChange.add([this](bool on) {
        Config::SetToggleGyroScopeSetting(on);
        sensitiveGyroscopeObject->setActive(on);
    });

    int level = 0;
    for (auto& quality : {qualityDrpLow, qualityDrpNornal, qualityDrpHigh})
        quality->onChange.add([level = level++](bool on) {
            // The toggle that goes off tells of its change too; without this test it could store
            // its own level over the new one.
            if (on) Config::SetQualityLevel(level);
        });
    antiAliasing->onChange.add(&Config::SetAntiAliasing);
    fpsSlider->onChange.add(&Config::SetFPS);
    fpsSetting->onChange.add(&Config::SetToggleFPSSetting);

    saveButton->onClick.add({this, &C_LSetting::SaveButtonHandle});
    defaultButton->onClick.add({this, &C_LSetting::DefaultButtonHandle});
    customButton->onClick.add({SocketO->ShowCustomControl, &TED_VoidMessage<>::Publish});
    quitButton->onClick.add({SocketO->QuitGame, &TED_VoidMessage<>::Publish});
    closeButton->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
}

// ---- sound. A volume of 0 mutes, and a channel that is heard again starts loud.

struct C_LSetting::Channel {
    Ref<Slider> slider;
    Ref<Toggle> mute;
    // These point to static functions of Config and need no object, so a copied Channel works by
    // itself inside a listener.
    float (*volume)(float otherwise);
    bool (*isMuted)();
    void (*setVolume)(float);
    void (*setMuted)(bool);
    // LoadSound hands this to volume. It is 0.5 for the battle music and Heard for the other
    // three, whose rows in channels leave it out.
    float otherwise = Heard;
    static constexpr float Heard = 0.8f;
};

std::array<C_LSetting::Channel, 4> C_LSetting::channels() {
    using C = Config;
    // The values follow the order of Channel's fields. Functions of the same type taken from
    // another channel's row would compile as well, so each row has to be checked by eye.
    return {{{soundFX, soundFXTgl, C::GetSound, C::GetSoundMute, C::SetSoundFX, C::SetSoundFXMute},
             {music, musicTgl, C::GetMusic, C::GetMusicMute, C::SetMusic, C::SetMusicMute},
             {enviromentMusic, enviromentTgl, C::GetEnviroment, C::GetEnviromentMute, C::SetEnviromentMusic,
              C::SetEnviromentMusicMute},
             {battleMusic, battleMusicTgl, C::GetBattleMusic, C::GetBattleMusicMute, C::SetBattleMusic,
              C::SetBattleMusicMute, 0.5f}}};
}

void C_LSetting::LoadSound() {
    auto config = ConfigDataHelper::GetBattleMusic();
    // A missing config counts as disabled. This hides the rows alone; the battle music's channel
    // is still loaded below with the rest.
    bool hasBattleMusic = config && config->Enable;
    battleMusicObject->setActive(hasBattleMusic);
    battleMusicSettingObject->setActive(hasBattleMusic);
    battleMusicSetting->setOn(Config::ToggleBattleMusicSetting);
    for (auto& c : channels()) {
        c.mute->setOn(c.isMuted());
        // A muted channel shows 0 even if its stored volume is 0.6. ConnectSound has not run yet,
        // so this 0 is not written over the stored volume.
        c.slider->setValue(c.isMuted() ? 0 : c.volume(c.otherwise));
    }
}

void C_LSetting::ConnectSound() {
    battleMusicSetting->onChange.add(&Config::SetToggleBattleMusicSetting);
    for (auto& c : channels()) {
        // For this channel the slider changes the toggle aloud. Dragged from 0 to 0.3, it turns
        // the mute off, and the toggle's listener then moves the slider on to 0.8. The other three
        // stay at 0.3.
        bool tellsMute = c.slider == battleMusic;  // raised from 0, it therefore starts loud
        // The channel is copied into the listeners, because the array that channels returned ends
        // with the loop.
        c.slider->onChange.add([c, tellsMute](float volume) {
            c.setVolume(volume);
            if (tellsMute) return c.mute->setOn(volume == 0);
            // Told aloud, the toggle would move the slider to 0.8 while the player drags it. As
            // its listener is passed over, the mute has to be stored here.
            c.mute->setOnSilently(volume == 0);
            c.setMuted(volume == 0);
        });
        c.mute->onChange.add([c](bool muted) {
            c.setMuted(muted);
            // Moving the slider runs its own listener, which stores the volume too. Muting
            // therefore stores 0 and unmuting 0.8; the volume from before is not brought back.
            c.slider->setValue(muted ? 0 : Channel::Heard);
        });
    }
}

// ---- language

struct LanguageToggle {
    // Has to equal the name of the toggle's scene object, letter for letter.
    std::string_view toggle;
    const char* language;  // as the translations name it
};
// A toggle without a row here is passed over and gets no listener, so a further language needs
// both the row and the toggle.
static constexpr LanguageToggle languageToggles[]{{"Toggle_China", "Chinese"},
                                                  {"Toggle_English", "English {United States}"},
                                                  {"Toggle_France", "French {France}"},
                                                  {"Toggle_German", "German"},
                                                  {"Toggle_Korean", "Korean"},
                                                  {"Toggle_India", "India"},
                                                  {"Toggle_Indonesian", "Indonesian"},
                                                  {"Toggle_Japan", "Japanese"},
                                                  {"Toggle_Portugues", "Portuguese {Brazil}"},
                                                  {"Toggle_Russian", "Russian"},
                                                  {"Toggle_Spanish", "Spanish"},
                                                  {"Toggle_Thai", "Thai"},
                                                  {"Toggle_Turkish", "Turkish"},
                                                  {"Toggle_Vietnamese", "Vietnamese"},
                                                  {"Toggle_Arabic", "Ả Rập (Arabic)"},
                                                  {"Toggle_Malaysia", "Malaysia"},
                                                  {"Toggle_Persia", "Persian"},
                                                  {"Toggle_Uzbek", "Uzbek"},
                                                  {"Toggle_Ukrainian", "Ukrainian"},
                                                  {"Toggle_Kazakh", "Kazakh"}};

void C_LSetting::LoadLanguageSetting() {
    for (auto& toggle : languages) {
        auto* row =
            std::ranges::find(languageToggles, toggle->object()->name().view(), &LanguageToggle::toggle);
        if (row == std::end(languageToggles)) continue;
        Text language = row->language;
        // Set before the listener is added, so that showing the language in use is not taken for a
        // choice.
        if (Localisation::get().current().name == language) toggle->setOn(true);
        toggle->onChange.add([this, language](bool on) {
            if (!on) return;
            CurrentLanguage = language;
            // Going back to the language in use hides the button again, as there is nothing to
            // save.
            saveButton->object()->setActive(language != Localisation::get().current().name);
        });
    }
}

void C_LSetting::SaveButtonHandle() {
    // The action holds a copy of the choice, so a toggle changed while the popup is open does not
    // alter what gets confirmed.
    SocketO->ShowPopupConfirmWithAction->Publish(
        PopupConfirmEnum::ChangeLanguage,
        [language = CurrentLanguage] { Localisation::get().choose(language); });
}

// ---- defaults

void C_LSetting::DefaultButtonHandle() {
    // The defaults go to whichever panel is active; the settings of a hidden panel stay as they
    // are.
    if (controlPanel->isActive()) {
        // Read before the language is set below, because the reload at the end depends on the one
        // spoken until now.
        const bool spokeEnglish = Localisation::get().current().code == "en";
        sensitivity->setValue(ConfigDataHelper::GetSensitive());
        sensitivityScope->setValue(ConfigDataHelper::GetSensitiveScope());
        sensitivityGyroscope->setValue(0.135f);
        friction->setValue(15);
        accelerationMin->setValue(0.04f);
        accelerationMax->setValue(0.4f);
        autoAim->setOn(true);
        // No control here stands for this setting, so it is written to Config directly.
        Config::SetToggleAimAssist(false);
        moveableJoystick->setOn(true);
        // This comes after the joystick, whose listener sets fireAssist to what Config holds. The
        // other way round it could end up off.
        if (fireAssist) fireAssist->setOn(true);
        bulletTrailSetting->setOn(true);
        advanceSetting->setOn(false);
        gyroscopeSetting->setOn(false);
        Config::SetLanguage("en");
        for (auto& toggle : languages)
            if (toggle->object()->name() == "Toggle_English") toggle->setOn(true);
        // What is drawn already would go on in the other language.
        if (!spokeEnglish && world().sceneName() == "scene_Feature") Assets::get().loadScene("scene_Feature");
    }
    if (soundPanel->isActive()) {
        for (auto& c : channels()) {
            // Unmuting comes first and moves the slider of a muted channel to 0.8 by itself. The
            // next line is for a channel that was heard at another volume. The battle music goes
            // to 0.8 here as well, not to its 0.5.
            c.mute->setOn(false);
            c.slider->setValue(Channel::Heard);
        }
        battleMusicSetting->setOn(true);
    }
}

}
