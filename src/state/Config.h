#pragma once
#include "engine/ui/ListenerList.h"
#include "game.h"

namespace game {

class ExtendedPlayerData;
class PlayerStats;
struct KillInfo;

// The build's constants, the player's local settings, and what the whole run shares. A setting is a value
// here and a stored preference; its setter writes both and tells who listens. Reading a missing preference
// stores its default. What was set is on disk by the end of the frame.
class Config {
public:
    // ---- the build
    static inline const Text Version = "0.0.2";      // also AndroidVersion in content/config/features.txt
    static inline const Text NextVersion = "0.0.3";  // which the news about a new version names
    static constexpr int VCode = 18;
    static constexpr int I2Version = 1;  // of the translations built in
    static inline const Text AndroidUrl = "https://localhost/store/android",
                             IOSUrl = "https://localhost/store/ios";
    static inline const Text SupportMail = "support@stonepike.example";
    static inline const Text NameFileI2 = "i2", NameFileSharedData = "shared_data.bytes",
                             NameFileBattleData = "battle_data.bytes",
                             NameFileHuntingData = "huntingData.bytes",
                             NameFileMetaData = "meta_collection.bytes";
    // The manifest on each content mirror; null until the program has said where they are.
    static List<Text> UrlAsset;
    static void UseMirrorsOf(const Text& host);  // which ends with a slash

    // ---- versions learned at start-up
    static inline Text LocalCollectionVersion = "", MetaVersion = "";
    static inline int DataVersion = 0, HuntingVersion = 0, BattleVersion = 0;

    // ---- the run
    static inline bool IsPlayed = false;  // a battle has been played: the menu opens at once, settings stay
    static inline bool IsBattle = false;  // back from a defence battle: the campaign screen opens
    static inline int ItemID = 0;         // which a confirm popup hands to the arsenal
    static inline int action = 0;         // 1 signed in, 2 switched accounts, last chosen in a popup
    static Ref<ExtendedPlayerData> PlayerData;
    static Ref<game::PlayerStats> PlayerStats;  // of the battle in play
    static constexpr int AimSetting = 25;       // full scale of the zoom slider
    static constexpr int FOVSetting = 55;

    // ---- ids of device and accounts
    static inline Text DeviceID = "", BuildID = "", AccountID = "", FacebookID = "", GoogleID = "",
                       GoogleEmail = "", GameCenterID = "", GameCenterEmail = "", ServerSelected;
    static inline int LinkedGG = 0, LinkedGC = 0;

    // ---- volumes, 0 to 1
    static inline float SoundVolumn = 0, MusicVolumn = 0, BattleMusicVolumn = 0, EnviromentVolumn = 0;
    static inline bool SoundVolumnMute = false, MusicVolumnMute = false, BattleMusicVolumnMute = false,
                       EnviromentVolumnMute = false;

    // ---- controls and display
    static inline bool ToggleFollowRocket = false, ToggleFPSSetting = false, ToggleBulletTrailSetting = false,
                       ToggleAutoAim = false, ToggleAimAssist = false, ToggleFireAssist = false,
                       ToggleMoveableJoystick = false, ToggleAdvanceSetting = false,
                       ToggleGyroscopeSetting = false, ToggleBattleMusicSetting = false,
                       ToggleAutoMatching = false, LeftControl = false, ToggleLinkedFacebook = false;
    static inline Text CurrentLanguageCode;
    static inline int CurrentQualityLevel = 1;  // 0 low, 1 normal, 2 high

    // ---- who hears of changes
    static inline ListenerList<int> OnLinkSocialChange;
    static inline ListenerList<float> OnFPSChange, OnSensitiveChange, OnSensitiveScopeChange,
        OnSensitiveGyroscopeChange, OnFrictionChange, OnAccelerationMinChange, OnAccelerationMaxChange,
        OnMinAimSenChange, OnMaxAimSenChange;
    static inline ListenerList<bool> OnAutoAimChanged, OnAimAssistChanged, OnFireAssistChanged,
        OnJoystickChange, OnBulletTrailSettingChange, OnAdvanceSettingChange, OnGyroscopeChange,
        OnEnableFPSChange, OnBattleMusicSettingChange;
    // What is to be heard: 0 while muted.
    static inline ListenerList<float> OnSoundVolumeChange, OnMusicVolumeChange, OnBattleMusicVolumeChange,
        OnEnvironmentVolumeChange;
    static inline ListenerList<> OnGraphicChange, OnCustomControlChange;
    static inline ListenerList<Text, Text> OnLanguageChange;  // old and new code
    static inline ListenerList<Ref<KillInfo>> OnKillInfoAdd;  // the local player scored a kill

    // ---- start-up
    static void InitAllSetting();  // nothing once a battle has been played
    static void InitDeviceID();
    static Text GetDeviceID();
    // Chooses the level by the device's memory, unless the player has chosen one.
    static void AutoChooseQualityLevel();
    static void ChooseAntiAliasing();

    // ---- stored preferences, for keys of other screens too
    static Text TryGetString(const Text& key, const Text& otherwise);
    static int TryGetInt(const Text& key, int otherwise);
    static float TryGetFloat(const Text& key, float otherwise);
    static bool GetBool(const Text& key, bool otherwise);
    static void SetString(const Text& key, const Text& value);
    static void SetInt(const Text& key, int value);
    static void SetBool(const Text& key, bool value) { SetInt(key, value); }

    // ---- ids
    static void SetAccountID(const Text& id);
    static Text GetAccountID();
    static void SetServerSelected(const Text& server);
    static Text GetServerSelected();
    static void SetFacebookID(const Text& id, const Text& email);
    static Text GetFacebookID();
    static void SetGoogleID(const Text& id, const Text& email);
    static Text GetGoogleID();
    static void SetGameCenterID(const Text& id, const Text& email);
    static Text GetGameCenterID();
    static void SetLinkedFB(int linked) {}
    static void SetLinkedGG(int linked);
    static int GetLinkedGG();
    static void SetLinkedGC(int linked);
    static int GetLinkedGC();

    // ---- sound
    static void SetSoundFX(float volume);
    static void SetMusic(float volume);
    static void SetBattleMusic(float volume);
    static void SetEnviromentMusic(float volume);
    static float GetSound(float otherwise = 0.8f);
    static float GetMusic(float otherwise = 0.8f);
    static float GetBattleMusic(float otherwise = 0.8f);
    static float GetEnviroment(float otherwise = 0.8f);
    static void SetSoundFXMute(bool mute);
    static void SetMusicMute(bool mute);
    static void SetBattleMusicMute(bool mute);
    static void SetEnviromentMusicMute(bool mute);
    static bool GetSoundMute();
    static bool GetMusicMute();
    static bool GetBattleMusicMute();
    static bool GetEnviromentMute();
    static void SetToggleBattleMusicSetting(bool on);

    // ---- aim and controls
    static void SetToggleAutoAim(bool on);
    static bool GetToogleAutoAim(bool otherwise = true);
    static void SetToggleAimAssist(bool on);
    static bool GetToogleAimAssist(bool otherwise = false);
    static void SetToggleFireAssist(bool on);
    static void SetToggleFixedJoystick(bool movable);  // automatic fire follows it
    static void SetToggleBulletTrailSetting(bool on);
    static bool GetToggleBulletTrailSetting(bool otherwise = true);
    static void SetToggleAdvanceSetting(bool on);
    static bool GetToggleAdvanceSetting(bool otherwise = false);
    static void SetToggleGyroScopeSetting(bool on);
    static void SetToggleAutoMatching(bool on);
    static bool GetToggleAutoMatching(bool otherwise = true);
    static void SetLeftControl(bool on);
    static bool GetLeftControl(bool otherwise = true);
    static void SetSensitive(float value);
    static float GetSensitive();
    static void SetSensitiveScope(float value);
    static float GetSensitiveScope();
    static void SetSensitiveGyroscope(float value);
    static float GetSensitiveGyroscope(float otherwise = 0.135f);
    static void SetFriction(float value);
    static float GetFriction(float otherwise = 15);
    static void SetAccelerationMin(float value);
    static float GetAccelerationMin(float otherwise = 0.04f);
    static void SetAccelerationMax(float value);
    static float GetAccelerationMax(float otherwise = 0.4f);
    static void SetMinAimSens(float value);
    static void SetMaxAimSens(float value);

    // ---- display
    static void SetLanguage(const Text& code);
    static void SetFPS(float framesPerSecond);
    static float GETFPS(float otherwise = 60);
    static void SetToggleFPSSetting(bool on);
    static bool GetToggleFPSSetting(bool otherwise = false);
    static void SetQualityLevel(int level);
    static void SetAntiAliasing(bool on);
    static int GetDefaultAntiAliasing();  // samples
    static bool GetActiveAntiAliasing() { return GetDefaultAntiAliasing() != 0; }

    // ---- what the present quality level allows for pictures of items
    static int GetAntiAliasing();
    static int GetRenderTextureSizeAmmo();
    static int GetRenderTextureSizeInWeaponScrollView();
    static int GetRenderTextureSizeInMainMenu();   // width
    static int GetRenderTextureHSizeInMainMenu();  // height
    static int GetRenderTextureSizeInAccessory();

    // ---- not used by the game
    static void InitGraphicsSetting();
    static int GetLinkedFB();
    static void SetDeviceLinkFB(bool linked);
    static void SetToggleFollowRocket(bool on);
    static bool GetToogleFireAssist(bool otherwise);
    static bool GetToggleFixedJoystick(bool otherwise);
    static float GetMinAimSen(float otherwise);
    static float GetMaxAimSen(float otherwise = 3);
    static Text GetLanguage(const Text& otherwise);
    static int GetFPSTarget();
    static int GetRenderTextureDepth();  // bits
};

}
