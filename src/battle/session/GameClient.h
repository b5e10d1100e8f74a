#pragma once
#include "engine/scene/Component.h"
#include "framework/messaging/Messages.h"

namespace game {

enum class DamageSlot : uint8_t;
enum class ModeType : int32_t;
struct ArmorData;
struct BackgroundMusic;
struct BotSpawnConfig;
struct FightLevelConfig;
struct FightRoundConfig;
struct ModeDunecrestConfig;
struct RewardItem;

struct HealthChangeEvent {
    bool isLocal = true;
    int shooterId = 0, victimId = 1, currentHealth = 0;
    DamageSlot damageSlot{};
};

// Turns the player's choice into the level that a battle is built from, opens the room when a map has loaded,
// and judges the result. It stands among the services, so its selection lasts from battle to battle.
class GameClient : public Component {
    COMPONENT(GameClient, Component);

public:
    static Ref<GameClient> Instance();

    Ref<FightLevelConfig> myFightConfig;  // null until the first selection
    bool rePlay = false;                  // the account has passed the level before
    bool isLocked = false;                // the player has only looked at the level on the map
    Text missionName = "";                // a term

    MESSAGE_FIELD(OnJoinedBattle, TED_VoidMessage<bool>);
    MESSAGE_FIELD(OnHealthChanged, TED_VoidMessage<HealthChangeEvent>);
    MESSAGE_FIELD(ShowPopupOk, TED_VoidMessage<Text>);  // in the menus; the next three in a battle
    MESSAGE_FIELD(ShowPopupOkWithAction, TED_VoidMessage<Text, Action<void()>>);
    MESSAGE_FIELD(ShowPopupConfirmWithAction, TED_VoidMessage<Text, Action<void()>>);
    MESSAGE_FIELD(ShowPopupConfirmWithAction2, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    MESSAGE_FIELD(ConditionRejoinRoom,
                  TED_ConditionMessage);                 // the battle is still covered by its loading picture
    MESSAGE_FIELD(ConditionInit, TED_ConditionMessage);  // its result shows
    MESSAGE_FIELD(OnReliabilityChanged, TED_VoidMessage<List<Ref<ArmorData>>>);  // of the armour worn
    MESSAGE_FIELD(SocketI_GetMissionBotKilled, TED_ReturnMessage<bool>);

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;
    void CreateRoom_BOT();

    // ---- selecting. Level -1: as far as the player has come.
    // True when the level lies past the last one, which is taken instead: the mission is complete.
    bool SetMyFightConfig(const Ref<ModeDunecrestConfig>& config, int defaultLevel, ModeType modeType);
    static Ref<FightLevelConfig> GetFightLevelConfig(const Ref<ModeDunecrestConfig>& config,
                                                     int defaultLevel);
    // A mission of the defence mode, and its map, become the player's choice.
    void ChooseModeAndMap(const Ref<ModeDunecrestConfig>& campaignConfig);
    void ChooseModeAndMap(int score);
    static void ChooseMission(int score);  // the same, but none that the player has not reached
    static void ChooseRankedBattle();      // on the map of the last one
    static int RegionToCome();             // of the battle chosen, in any mode
    static int PlaceToCome();              // of its turret; -1 while that is open
    bool GetRePlay() const { return rePlay; }
    void GetRePlay(ModeType modeType);  // works it out anew
    void SetRePlay() { rePlay = true; }
    // The last selection was on the way through a region. Else the player's progress counts the levels of a
    // ranked battle, a guardian or a trial.
    bool IsOnCampaign() const;

    // ---- the selected level. These answer null, 0 or false without one.
    List<int> GetPrimaries() const;
    List<int> GetSecondaries() const;
    List<int> GetTertiaries() const;
    List<Ref<FightRoundConfig>> GetFightRounds() const;
    List<Ref<BotSpawnConfig>> GetBotStatConfig(int round) const;
    int GetBotLimit(int round) const;
    Ref<BackgroundMusic> GetBackgroundMusic() const;
    Text GetMapNameFromFightLevels() const;
    bool IsUndiyngMode(int round) const;
    int GetTryWeaponId() const;
    int GetScore() const;
    int GetAchievementType() const;
    int GetAchievementAmount() const;
    int GetTimeStar() const;
    int GetTimeStar2() const;
    Map<int, int> GetBotKilled() const;

    Text GetMissionName() const;  // translated
    int GetMissionLevel() const;  // counted from 1
    int GetDunecrestId() const;   // the key of stars and progress

    // ---- the player's properties: "h" health, "s" shooter, "d" the number of a DamageSlot
    void OnPlayerPropertiesUpdate(const Map<Text, int>& changedProps);

    // ---- the result (battle/score/GameClient.Results.cpp)
    std::pair<int, List<int>> GetStar();  // how many, and which of 0 to 2
    float GetScaleWithStar();
    float ScaleOf(int stars, int best) const;  // `best` of earlier wins
    int GetDunecrestExpRewardByScore() const;
    int GetDunecrestCashRewardByScore() const;
    List<Ref<RewardItem>> GetListRewards() const;
    static bool CheckEndMap(const Ref<ModeDunecrestConfig>& config);  // all its levels are passed

    // ---- maps of the mode between players
    static List<Text> GetMaps();  // open to the player, and not outgrown
    static Text GetPVPRandomMap();
    static bool PassMap();

private:
    void OnSceneLoaded(Text scene);
    bool IsSelectionLeftOver() const;
    Ref<FightRoundConfig> RoundAt(int round) const;
    bool EarnedThirdStar(int timePlayed);
    void OpenBook(int score, bool isPlainMission);

    Ref<ModeDunecrestConfig> mission_;  // of the selected level

public:
    // ---- not used by the game
    void GetNewLevel(int score);
    static bool CheckLevelLock(int levelUnlock);
};

}
