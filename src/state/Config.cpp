/*
 * Keeps the player's local settings in step between static fields, stored preferences and, for
 * graphics, the display. A setter writes the value and then runs the listeners, if the setting has
 * them; a getter goes back to the preference and stores the default when it is missing.
 * Sensitivity, friction and acceleration have no field, so the preference is their only copy here.
 * InitAllSetting loads fields at start-up without telling listeners. The quality level is chosen
 * apart from that, and has to be set before ChooseAntiAliasing, whose default depends on it.
 */
#include "state/Config.h"
#include "engine/Log.h"
#include "engine/assets/Localisation.h"
#include "engine/device/Phone.h"
#include "engine/draw/Display.h"
#include "engine/files/Preferences.h"
#include "state/queries/Features.h"
#include "text/Casing.h"

namespace game {

Ref<ExtendedPlayerData> Config::PlayerData;
Ref<PlayerStats> Config::PlayerStats;

List<Text> Config::UrlAsset;

void Config::UseMirrorsOf(const Text& host) {
    // A fresh list makes a second call replace the mirrors instead of adding to them. Version is
    // part of each path, so a build with another version looks for its manifest in another folder.
    UrlAsset = List<Text>::empty();
    for (auto* mirror :
         {"main", "dev", "asia", "europe", "us-east", "us-west", "south-america", "africa", "oceania"})
        UrlAsset.add(host + mirror + "/dlc/stonepike/" + Version + "/android/" + NameFileMetaData);
}

// ---- stored preferences

template <class T>
static T stored(const Text& key, T otherwise, T (Preferences::*read)(const Text&, T) const,
                void (Preferences::*write)(const Text&, T)) {
    // Asking has() first tells a missing key from one that holds the default. Only a missing key
    // costs a write and a save: the first TryGetInt("linkedGG", 0) stores 0, and later calls just
    // read it.
    if (preferences().has(key)) return (preferences().*read)(key, otherwise);
    (preferences().*write)(key, otherwise);
    preferences().save();
    return otherwise;
}
Text Config::TryGetString(const Text& key, const Text& otherwise) {
    return stored(key, otherwise, &Preferences::text, &Preferences::setText);
}
int Config::TryGetInt(const Text& key, int otherwise) {
    return stored(key, otherwise, &Preferences::whole, &Preferences::setWhole);
}
float Config::TryGetFloat(const Text& key, float otherwise) {
    return stored(key, otherwise, &Preferences::real, &Preferences::setReal);
}
// Preferences have no bool here, so the default goes in as 1 or 0. Only exactly 1 reads as true; a
// stored 2 would be false.
bool Config::GetBool(const Text& key, bool otherwise) { return TryGetInt(key, otherwise) == 1; }

void Config::SetString(const Text& key, const Text& value) {
    preferences().setText(key, value);
    preferences().save();
}
void Config::SetInt(const Text& key, int value) {
    preferences().setWhole(key, value);
    preferences().save();
}

static void set(const Text& key, float value, ListenerList<float>& changed) {
    // This overload keeps no field, so whoever needs the value later has to call the getter. The
    // preference is written first, and a listener that does so gets the new value.
    preferences().setReal(key, value);
    changed.run(value);
}
static void set(const Text& key, bool value, bool& setting) {
    // The field and the preference are both new before the overload below runs the listeners, so
    // these may read either one.
    setting = value;
    Config::SetBool(key, value);
}
static void set(const Text& key, bool value, bool& setting, ListenerList<bool>& changed) {
    set(key, value, setting);
    changed.run(value);
}

// ---- ids

void Config::SetAccountID(const Text& id) { preferences().setText("account_id", AccountID = id); }
Text Config::GetAccountID() { return AccountID = TryGetString("account_id", ""); }
void Config::SetServerSelected(const Text& server) { SetString("severselected", ServerSelected = server); }
Text Config::GetServerSelected() { return ServerSelected = TryGetString("severselected", ""); }

void Config::SetFacebookID(const Text& id, const Text& email) {
    preferences().setText("facebook_id", FacebookID = id);
}
// Unlike the Google and Game Center getters, this one leaves its field alone; InitAllSetting
// assigns FacebookID itself.
Text Config::GetFacebookID() { return TryGetString("facebook_id", ""); }
void Config::SetGoogleID(const Text& id, const Text& email) {
    preferences().setText("google_id", GoogleID = id);
    GoogleEmail = email;
}
Text Config::GetGoogleID() { return GoogleID = TryGetString("google_id", ""); }
void Config::SetGameCenterID(const Text& id, const Text& email) {
    preferences().setText("gamecenter_id", GameCenterID = id);
    GameCenterEmail = email;
}
Text Config::GetGameCenterID() { return GameCenterID = TryGetString("gamecenter_id", ""); }

void Config::SetLinkedGG(int linked) {
    preferences().setWhole("linkedGG", LinkedGG = linked);
    // Google and Game Center share this list, and listeners get the number without being told
    // which of the two changed.
    OnLinkSocialChange.run(linked);
}
int Config::GetLinkedGG() { return LinkedGG = TryGetInt("linkedGG", 0); }
void Config::SetLinkedGC(int linked) {
    preferences().setWhole("linkedGC", LinkedGC = linked);
    OnLinkSocialChange.run(linked);
}
int Config::GetLinkedGC() { return LinkedGC = TryGetInt("linkedGC", 0); }

Text Config::GetDeviceID() { return DeviceID = phone().id; }
void Config::InitDeviceID() {
    GetDeviceID();
    BuildID = phone().buildId;
}

// ---- sound. The keys that end in "Enable" hold 1 when muted.

static void setVolume(const Text& key, float volume, float& setting, ListenerList<float>& changed) {
    preferences().setReal(key, setting = volume);
    changed.run(volume);
}
void Config::SetSoundFX(float volume) { setVolume("sound", volume, SoundVolumn, OnSoundVolumeChange); }
void Config::SetMusic(float volume) { setVolume("music", volume, MusicVolumn, OnMusicVolumeChange); }
void Config::SetBattleMusic(float volume) {
    setVolume("battlemusic", volume, BattleMusicVolumn, OnBattleMusicVolumeChange);
}
void Config::SetEnviromentMusic(float volume) {
    setVolume("enviroment", volume, EnviromentVolumn, OnEnvironmentVolumeChange);
}
float Config::GetSound(float otherwise) { return TryGetFloat("sound", otherwise); }
float Config::GetMusic(float otherwise) { return TryGetFloat("music", otherwise); }
float Config::GetBattleMusic(float otherwise) { return TryGetFloat("battlemusic", otherwise); }
float Config::GetEnviroment(float otherwise) { return TryGetFloat("enviroment", otherwise); }

static void setMute(const Text& key, bool mute, bool& setting, float volume, ListenerList<float>& changed) {
    set(key, mute, setting);
    // Muting leaves the volume itself untouched. With a volume of 0.8, listeners hear 0 on muting
    // and 0.8 again on unmuting.
    changed.run(mute ? 0 : volume);
}
void Config::SetSoundFXMute(bool mute) {
    setMute("soundEnable", mute, SoundVolumnMute, SoundVolumn, OnSoundVolumeChange);
}
void Config::SetMusicMute(bool mute) {
    setMute("musicEnable", mute, MusicVolumnMute, MusicVolumn, OnMusicVolumeChange);
}
void Config::SetBattleMusicMute(bool mute) {
    setMute("battlemusicEnable", mute, BattleMusicVolumnMute, BattleMusicVolumn, OnBattleMusicVolumeChange);
}
void Config::SetEnviromentMusicMute(bool mute) {
    setMute("enviromentEnable", mute, EnviromentVolumnMute, EnviromentVolumn, OnEnvironmentVolumeChange);
}
bool Config::GetSoundMute() { return GetBool("soundEnable", false); }
bool Config::GetMusicMute() { return GetBool("musicEnable", false); }
bool Config::GetBattleMusicMute() { return GetBool("battlemusicEnable", false); }
bool Config::GetEnviromentMute() { return GetBool("enviromentEnable", false); }
void Config::SetToggleBattleMusicSetting(bool on) {
    set("bool_battlemusicsetting", on, ToggleBattleMusicSetting, OnBattleMusicSettingChange);
}

// ---- aim and controls

void Config::SetToggleAutoAim(bool on) { set("toggle_autoaima", on, ToggleAutoAim, OnAutoAimChanged); }
bool Config::GetToogleAutoAim(bool otherwise) { return GetBool("toggle_autoaima", otherwise); }
void Config::SetToggleAimAssist(bool on) { set("toggle_aimassist", on, ToggleAimAssist, OnAimAssistChanged); }
bool Config::GetToogleAimAssist(bool otherwise) { return GetBool("toggle_aimassist", otherwise); }
void Config::SetToggleFireAssist(bool on) {
    set("toggle_fireassist", on, ToggleFireAssist, OnFireAssistChanged);
}
void Config::SetToggleFixedJoystick(bool movable) {
    // The field changes first, so fire assist listeners already see the new joystick mode, though
    // its preference is written after them. Joystick listeners come last, when both settings are
    // complete. In spite of its name, the key bool_fixedjoystick holds 1 for a movable joystick.
    ToggleMoveableJoystick = movable;
    SetToggleFireAssist(movable);
    SetBool("bool_fixedjoystick", movable);
    OnJoystickChange.run(movable);
}
void Config::SetToggleBulletTrailSetting(bool on) {
    set("bool_bullettrailsetting", on, ToggleBulletTrailSetting, OnBulletTrailSettingChange);
}
bool Config::GetToggleBulletTrailSetting(bool otherwise) {
    return GetBool("bool_bullettrailsetting", otherwise);
}
void Config::SetToggleAdvanceSetting(bool on) {
    set("bool_advancesetting", on, ToggleAdvanceSetting, OnAdvanceSettingChange);
}
bool Config::GetToggleAdvanceSetting(bool otherwise) { return GetBool("bool_advancesetting", otherwise); }
void Config::SetToggleGyroScopeSetting(bool on) {
    set("bool_gyroscopesetting", on, ToggleGyroscopeSetting, OnGyroscopeChange);
}
void Config::SetToggleAutoMatching(bool on) { set("bool_automatching", on, ToggleAutoMatching); }
bool Config::GetToggleAutoMatching(bool otherwise) {
    // The start-up functions below do not load this field or LeftControl; both keep their initial
    // false until their getters are called.
    return ToggleAutoMatching = GetBool("bool_automatching", otherwise);
}
void Config::SetLeftControl(bool on) { set("leftControl", on, LeftControl); }
bool Config::GetLeftControl(bool otherwise) { return LeftControl = GetBool("leftControl", otherwise); }

void Config::SetSensitive(float value) { set("float_aim", value, OnSensitiveChange); }
// The configured value counts only until the first read, which stores it. From then on, a change
// in the configuration does not reach a player who has this key.
float Config::GetSensitive() { return TryGetFloat("float_aim", ConfigDataHelper::GetSensitive()); }
void Config::SetSensitiveScope(float value) { set("float_aimScope", value, OnSensitiveScopeChange); }
float Config::GetSensitiveScope() {
    return TryGetFloat("float_aimScope", ConfigDataHelper::GetSensitiveScope());
}
void Config::SetSensitiveGyroscope(float value) {
    set("float_aimGyroscope", value, OnSensitiveGyroscopeChange);
}
float Config::GetSensitiveGyroscope(float otherwise) { return TryGetFloat("float_aimGyroscope", otherwise); }
void Config::SetFriction(float value) { set("float_friction", value, OnFrictionChange); }
float Config::GetFriction(float otherwise) { return TryGetFloat("float_friction", otherwise); }
void Config::SetAccelerationMin(float value) {
    set("float_acceleration_min", value, OnAccelerationMinChange);
}
float Config::GetAccelerationMin(float otherwise) { return TryGetFloat("float_acceleration_min", otherwise); }
void Config::SetAccelerationMax(float value) {
    set("float_acceleration_max", value, OnAccelerationMaxChange);
}
float Config::GetAccelerationMax(float otherwise) { return TryGetFloat("float_acceleration_max", otherwise); }
void Config::SetMinAimSens(float value) { set("float_min_aim_sen", value, OnMinAimSenChange); }
void Config::SetMaxAimSens(float value) { set("float_max_aim_sen", value, OnMaxAimSenChange); }

// ---- display

void Config::SetLanguage(const Text& code) {
    // The old code is taken out before it is overwritten, because listeners get both. Localisation
    // switches before they run, so texts they fetch from it are in the new language; without a
    // Localisation, the code is only stored and announced.
    Text before = std::exchange(CurrentLanguageCode, code);
    preferences().setText("language", code);
    if (Localisation::exists()) Localisation::get().choose(code);
    OnLanguageChange.run(before, code);
}

void Config::SetFPS(float framesPerSecond) {
    set("float_fps", framesPerSecond, OnFPSChange);
    // The listeners have already run inside set, so one that reads the display's frame rate still
    // finds the old one and should use the value it was given.
    display().frameRate = framesPerSecond;
}
float Config::GETFPS(float otherwise) { return TryGetFloat("float_fps", otherwise); }
void Config::SetToggleFPSSetting(bool on) { set("bool_fpssetting", on, ToggleFPSSetting, OnEnableFPSChange); }
bool Config::GetToggleFPSSetting(bool otherwise) { return GetBool("bool_fpssetting", otherwise); }

void Config::SetQualityLevel(int level) {
    preferences().setWhole("graphic", CurrentQualityLevel = level);
    display().qualityLevel = level;
    // Listeners get no argument, so the field and the display must both hold the new level before
    // this call.
    OnGraphicChange.run();
}
void Config::SetAntiAliasing(bool on) {
    display().samples = on ? 2 : 0;
    preferences().setWhole("antialiasing", display().samples);
}
// The level matters only while the key is missing. If the first read comes at level 2, 2 samples
// are stored, and they stay when the level later drops to 0.
int Config::GetDefaultAntiAliasing() { return TryGetInt("antialiasing", CurrentQualityLevel == 2 ? 2 : 0); }

static int levelForMemory(int megabytes) {
    auto thresholds = ConfigDataHelper::GetQualitySetting();
    // The first threshold above the memory wins, so the list has to ascend. With 3000 and 6000,
    // for example, 2000 gives level 0, 3000 gives 1 because the comparison is strict, and 6000
    // passes both and gives 2. A missing or empty list gives 2 as well.
    for (int i = 0; thresholds && i < thresholds.size(); ++i)
        if (megabytes < thresholds[i]) return i;
    return 2;
}

void Config::AutoChooseQualityLevel() {
    // The -1 stands for no choice yet. The first read stores it, but SetQualityLevel overwrites it
    // at once with the level found by memory. Later starts find that level and keep it, as if the
    // player had chosen it.
    int level = TryGetInt("graphic", -1);
    SetQualityLevel(level == -1 ? levelForMemory(phone().memoryMegabytes) : level);
}
void Config::ChooseAntiAliasing() { display().samples = GetDefaultAntiAliasing(); }

// By the present quality level: low, normal, high, and any other.
static int byQuality(int low, int normal, int high, int other) {
    // The level comes from the display and not from CurrentQualityLevel. For the width in the main
    // menu, levels 0 and 1 give 1024, level 2 gives 1280, and a level such as 3 falls to the last
    // value, 1024.
    int level = display().qualityLevel;
    return level == 0 ? low : level == 1 ? normal : level == 2 ? high : other;
}
int Config::GetAntiAliasing() { return byQuality(1, 2, 2, 1); }
int Config::GetRenderTextureSizeAmmo() { return byQuality(512, 680, 720, 1024); }
int Config::GetRenderTextureSizeInWeaponScrollView() { return byQuality(720, 980, 1024, 1024); }
int Config::GetRenderTextureSizeInMainMenu() { return byQuality(1024, 1024, 1280, 1024); }
int Config::GetRenderTextureHSizeInMainMenu() { return byQuality(768, 768, 960, 768); }
int Config::GetRenderTextureSizeInAccessory() { return byQuality(1024, 1280, 1920, 1024); }

// ---- start-up

static void readAudio() {
    // Fields are assigned directly, so no volume listener runs. On a first start, each of these
    // four getters also stores its default of 0.8.
    Config::SoundVolumn = Config::GetSound();
    Config::MusicVolumn = Config::GetMusic();
    Config::BattleMusicVolumn = Config::GetBattleMusic();
    Config::EnviromentVolumn = Config::GetEnviroment();
    Config::ToggleBattleMusicSetting = Config::GetBool("bool_battlemusicsetting", true);
}

// The joystick starts movable and fire assist on, whatever is stored.
static void readControls() {
    Config::ToggleFollowRocket = Config::GetBool("toggle_followrocket", true);
    Config::ToggleAutoAim = Config::GetToogleAutoAim();
    Config::ToggleAimAssist = Config::GetToogleAimAssist();
    // Direct assignment leaves the stored values as they are and tells no listener, which the
    // setters would do.
    Config::ToggleMoveableJoystick = Config::ToggleFireAssist = true;
    Config::ToggleBulletTrailSetting = Config::GetToggleBulletTrailSetting();
    Config::ToggleAdvanceSetting = Config::GetToggleAdvanceSetting();
    Config::ToggleGyroscopeSetting = Config::GetBool("bool_gyroscopesetting", false);
    Config::ToggleFPSSetting = Config::GetToggleFPSSetting();
}

void Config::InitAllSetting() {
    // Settings outlive a battle within the run. Without this test, coming back to the menu would
    // load everything again and, for one, set the joystick back to movable.
    if (IsPlayed) return;
    readAudio();
    readControls();
    display().frameRate = GETFPS();
    ToggleLinkedFacebook = GetBool("toggle_fb", true);
    GetServerSelected();
    InitDeviceID();
    FacebookID = GetFacebookID();
    // The results are dropped on purpose: these getters fill their static fields themselves.
    GetGoogleID();
    GetLinkedGG();
    GetGameCenterID();
    GetLinkedGC();
    GetAccountID();
    phone().keepsAwake = true;
    Log::setSilent(true);
}

// ---- not used by the game

int Config::GetLinkedFB() { return TryGetInt("linkedFB", 0); }
void Config::SetDeviceLinkFB(bool linked) { set("toggle_fb", linked, ToggleLinkedFacebook); }
void Config::SetToggleFollowRocket(bool on) { set("toggle_followrocket", on, ToggleFollowRocket); }
bool Config::GetToogleFireAssist(bool otherwise) { return GetBool("toggle_fireassist", otherwise); }
bool Config::GetToggleFixedJoystick(bool otherwise) { return GetBool("bool_fixedjoystick", otherwise); }
float Config::GetMinAimSen(float otherwise) { return TryGetFloat("float_min_aim_sen", otherwise); }
float Config::GetMaxAimSen(float otherwise) { return TryGetFloat("float_max_aim_sen", otherwise); }
Text Config::GetLanguage(const Text& otherwise) { return TryGetString("language", otherwise); }
// Changes only the field and not the display. When the key is missing this stores 1, which
// AutoChooseQualityLevel would then take for a level already chosen and skip the memory test.
void Config::InitGraphicsSetting() { CurrentQualityLevel = TryGetInt("graphic", 1); }
int Config::GetFPSTarget() { return byQuality(30, 40, 40, 30); }
int Config::GetRenderTextureDepth() { return byQuality(4, 16, 24, 16); }

}
