/*
 * Keeps the level chosen for the next battle and opens the room from it. SetMyFightConfig is the
 * centre: it sets the level, its mission, the replay flag and the player's progress together. The
 * choosing functions call it for the campaign, and CreateRoom_BOT calls it when nothing usable is
 * selected. The getters then read the selected level and fall back to defaults without one.
 * Changes of the player's properties also pass through here and leave as health events.
 */
#include "battle/session/GameClient.h"
#include "account/C_DataManager.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/rules/Find.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "framework/dispatch/Steps.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(GameClient);

static Ref<GameClient> instance;
using ConfigDataHelper::myLevel;

Ref<GameClient> GameClient::Instance() { return instance; }

void GameClient::onCreated() {
    // The static functions reach the selection through this reference, so they have to cope with
    // null before the component is created.
    instance = Ref(this);
    myLevel = 0;
    phone().runsInBackground = true;
}
void GameClient::onActivated() { world().loaded.push_back({this, &GameClient::OnSceneLoaded}); }
void GameClient::onDeactivated() {
    // Finds the entry by equality: the action built here names the same object and method as the
    // one added in onActivated. Left in the list, it would go on being called when scenes load.
    std::erase(world().loaded, Action<void(Text)>(this, &GameClient::OnSceneLoaded));
}

// ---- the room

static int& scoreOfMode(ExtendedPlayerData& player) {
    // Returns the player's own field, not a copy: CreateRoom_BOT writes the new score through it
    // and compares its address to tell the mode.
    if (player.IsDunecrestRankMode()) return player.CurrentRankDunecrestScore;
    if (player.IsDunecrestTryWeaponMode()) return player.CurrentDunecrestTryWeaponScore;
    return player.IsDunecrestBossMode() ? player.CurrentDunecrestBossScore : player.CurrentDunecrestScore;
}

static Ref<ModeDunecrestConfig> missionOfMode(ExtendedPlayerData& player) {
    using namespace ConfigDataHelper;
    int score = scoreOfMode(player);
    // A ranked battle is found by its map; the score matters only to the modes below.
    if (player.IsDunecrestRankMode()) return GetDunecrestRankConfigByMap(player.PvpMapName);
    if (player.IsDunecrestTryWeaponMode()) return GetDunecrestTryWeaponConfigByScore(score);
    return player.IsDunecrestBossMode() ? GetDunecrestBossConfigByScore(score)
                                        : GetDunecrestConfigByScore(score);
}

// Quests and the choice of maps name only the map of a ranked battle: what was selected before is not meant.
bool GameClient::IsSelectionLeftOver() const {
    // Outside ranked battles a selection is taken as meant. In one, it stands only if its mission
    // is among the ranked ones and its level lies on the player's present map.
    return myFightConfig && player().IsDunecrestRankMode() &&
           (!orEmpty(ConfigDataHelper::GetRankDunecrestConfig()).contains(mission_) ||
            myFightConfig->MapName != player().MapName);
}

int GameClient::RegionToCome() {
    auto client = Instance();
    if (!client || !client->myFightConfig) return player().CurrentDunecrestScore;
    // A left-over selection is passed over here but not cleared; CreateRoom_BOT does that. If the
    // map has no ranked mission, the score of the old level is used after all.
    auto mission = client->IsSelectionLeftOver() ? missionOfMode(player()) : nullptr;
    return mission ? mission->FightConfig->Score : client->myFightConfig->Score;
}

int GameClient::PlaceToCome() {
    auto client = Instance();
    // A left-over selection counts as unknown, so that the turret of an earlier battle is not
    // reported for this one.
    bool isKnown = client && client->myFightConfig && !client->IsSelectionLeftOver();
    return isKnown ? client->myFightConfig->TurretIndex : -1;
}

void GameClient::CreateRoom_BOT() {
    // Has to come first: the next step selects a mission only while myFightConfig is null.
    if (IsSelectionLeftOver()) myFightConfig = nullptr;
    // The -1 asks for the level the player has come to. If the mission has no levels, nothing is
    // selected, and the score below stays as it was.
    if (!myFightConfig && !player().IsTutorialMode())
        SetMyFightConfig(missionOfMode(player()), -1, ModeType::DeathMatchPVE);
    // The tutorial brings its level directly and bypasses SetMyFightConfig, so mission_ and
    // myLevel keep their earlier values.
    if (auto tutorial = ConfigDataHelper::GetTutorialConfig();
        !myFightConfig && player().IsTutorialMode() && tutorial)
        myFightConfig = tutorial->FightLevelConfig;

    int& score = scoreOfMode(player());
    if (myFightConfig) {
        // Goes into the field of the current mode, so the player's score there follows the
        // selected level.
        score = myFightConfig->Score;
        if (player().IsDunecrestTryWeaponMode()) player().TryWeaponEventId = myFightConfig->TryWeaponEventId;
        ConfigDataHelper::SetTurretIndex(myFightConfig->TurretIndex);
    }
    // Compares addresses, because two modes may hold equal scores. It is true for whatever
    // scoreOfMode does not treat as ranked, trial or boss, the tutorial included.
    bool isPlainMission = &score == &player().CurrentDunecrestScore;
    // What it pays follows from its own past, not from that of the mission that was looked at last. Ranked
    // battles and trials have none.
    if (player().IsDunecrestBossMode())
        player().CurrentDunecrestStar = C_DataManager::GetCurrentDunecrestStar(GetDunecrestId());
    else if (!isPlainMission) {
        // Overrides the replay flag that SetMyFightConfig has worked out. Without it
        // GetScaleWithStar goes by the stars earned alone, and GetListRewards answers with the
        // first-pass list.
        player().CurrentDunecrestStar = 0;
        rePlay = false;
    }
    OpenBook(score, isPlainMission);
    // Published once the level, score, stars and replay flag are settled, so that listeners can
    // read them.
    OnJoinedBattle->Publish(true);
    recordStep("GameClient_CreateRoom_BOT", true);
}

// ---- selecting

static List<Ref<FightLevelConfig>> levelsOf(const Ref<ModeDunecrestConfig>& config) {
    // A missing mission, a missing FightConfig and missing levels all give an empty list. A list
    // that is not empty therefore proves that config and its FightConfig can be used.
    return config && config->FightConfig ? orEmpty(config->FightConfig->FightLevels)
                                         : List<Ref<FightLevelConfig>>::empty();
}

static int levelAsked(const ModeDunecrestConfig& config, int level) {
    // Needs a FightConfig, so callers check levelsOf first. The progress may equal the number of
    // levels, which means that all are passed.
    return level == -1 ? C_DataManager::GetCampaignProcess(config.FightConfig->Score) : level;
}

Ref<FightLevelConfig> GameClient::GetFightLevelConfig(const Ref<ModeDunecrestConfig>& config,
                                                      int defaultLevel) {
    auto levels = levelsOf(config);
    // Works out the same level as SetMyFightConfig but leaves the selection and the player's
    // progress untouched.
    return levels.isEmpty() ? nullptr : at(levels, levelAsked(*config, defaultLevel), levels.last());
}

bool GameClient::SetMyFightConfig(const Ref<ModeDunecrestConfig>& config, int defaultLevel,
                                  ModeType modeType) {
    auto levels = levelsOf(config);
    // Returns before anything is changed, so the earlier selection survives a mission without
    // levels.
    if (levels.isEmpty()) return false;
    int asked = levelAsked(*config, defaultLevel);
    // With 5 levels and a progress of 5, myLevel becomes 4, the last index, while `asked` stays 5
    // and makes the result true.
    player().CurrentDunecrestProgress = myLevel = std::min(asked, levels.size() - 1);
    GetRePlay(modeType);
    mission_ = config;
    isLocked = false;
    missionName = config->FightConfig->Name;
    auto level = at(levels, myLevel);
    // A null entry in the list is replaced by the last level; myLevel still holds the index of the
    // entry.
    myFightConfig = level ? level : levels.last();
    player().TryWeaponId = myFightConfig->TryWeaonId;
    return asked >= levels.size();
}

bool GameClient::IsOnCampaign() const {
    // Before the first selection the player counts as being on the campaign.
    if (!mission_) return true;
    int region = mission_->FightConfig->Score;
    // A score alone does not tell the mode, so the mission itself is compared with those that the
    // campaign and the tutorial have for that score.
    return mission_ == ConfigDataHelper::GetDunecrestConfigByScore(region) ||
           mission_ == ConfigDataHelper::GetTutDunecrestConfigByScore(region);
}

static void chooseFirstMission() { player().ChooseModeAndMap(ModeType::Dunecrest, 0, "scene_Dunecrest1"); }

void GameClient::ChooseModeAndMap(const Ref<ModeDunecrestConfig>& campaignConfig) {
    // Null leaves the earlier choice as it is, while a mission without levels leads to the first
    // mission.
    if (!campaignConfig) return;
    if (levelsOf(campaignConfig).isEmpty()) return chooseFirstMission();
    // Whether it is a replay, and what that pays, is judged by the mission and its stars.
    player().CurrentDunecrestScore = campaignConfig->FightConfig->Score;
    SetMyFightConfig(campaignConfig, -1, ModeType::DeathMatchPVE);
    // Has to follow SetMyFightConfig, since the map comes from the level that was just selected.
    player().ChooseModeAndMap(ModeType::Dunecrest, player().CurrentDunecrestScore, myFightConfig->MapName);
    player().CurrentDunecrestStar = C_DataManager::GetCurrentDunecrestStar(GetDunecrestId());
}

void GameClient::ChooseModeAndMap(int score) {
    try {
        ChooseModeAndMap(ConfigDataHelper::GetDunecrestConfigByScore(score));
    } catch (const Fault&) {
        // A Fault while looking up or selecting ends in the first mission. A lookup that answers
        // null changes nothing.
        chooseFirstMission();
    }
}

void GameClient::ChooseMission(int score) {
    // Without the component no level can be selected, so only the player's mode and map are set.
    if (!instance) return chooseFirstMission();
    int last = count(ConfigDataHelper::GetDunecrestConfig()) - 1;
    // The smallest of the three wins: a wish for 7 with 5 reached and 10 missions, the last being
    // 9, gives mission 5.
    instance->ChooseModeAndMap(std::min({score, player().DunecrestScore, last}));
}

void GameClient::ChooseRankedBattle() {
    Text map = player().PvpMapName;
    auto chosen = ConfigDataHelper::GetMapConfig(map);
    // The last one may have been open for a single battle, for an advert.
    bool isOpen = chosen && ConfigDataHelper::IsOpenToPlayer(*chosen);
    // The last map is kept if it is still open and the player has not asked for a random one.
    // Without an instance it is kept in either case.
    if (instance && (!isOpen || player().IsRandomMap)) map = GetPVPRandomMap();
    player().SetPVPMode(ModeType::RankDunecrestSolo, false);
    player().SetPvpMapName(map);
    player().ChoosePVPMode();
}

void GameClient::GetRePlay(ModeType modeType) {
    rePlay =
        modeType == ModeType::BossDunecrest ? C_DataManager::IsRePlayBossMode() : C_DataManager::IsRePlay();
}

void GameClient::GetNewLevel(int score) { myLevel = C_DataManager::GetCampaignProcess(score); }
bool GameClient::CheckLevelLock(int levelUnlock) { return player().AccountLevel >= levelUnlock; }

bool GameClient::CheckEndMap(const Ref<ModeDunecrestConfig>& config) {
    auto levels = levelsOf(config);
    // Progress counts from 0: with 5 levels, 4 means that the last is still to be passed, and 5
    // that the mission is complete. A mission without levels is never complete.
    return !levels.isEmpty() && levelAsked(*config, -1) >= levels.size();
}

// ---- the selected level

template <class T> static T of(const Ref<FightLevelConfig>& level, T FightLevelConfig::* member) {
    // Gives the getters below their common rule: the value is copied out of the level, and without
    // a level T() stands in, which is 0 for numbers.
    return level ? (*level).*member : T();
}

List<int> GameClient::GetPrimaries() const { return of(myFightConfig, &FightLevelConfig::Primaries); }
List<int> GameClient::GetSecondaries() const { return of(myFightConfig, &FightLevelConfig::Secondaries); }
List<int> GameClient::GetTertiaries() const { return of(myFightConfig, &FightLevelConfig::Tertiaries); }
List<Ref<FightRoundConfig>> GameClient::GetFightRounds() const {
    return of(myFightConfig, &FightLevelConfig::FightRounds);
}
Ref<BackgroundMusic> GameClient::GetBackgroundMusic() const {
    return of(myFightConfig, &FightLevelConfig::BackgroundMusic);
}
Text GameClient::GetMapNameFromFightLevels() const { return of(myFightConfig, &FightLevelConfig::MapName); }
int GameClient::GetTryWeaponId() const { return of(myFightConfig, &FightLevelConfig::TryWeaonId); }
int GameClient::GetScore() const { return of(myFightConfig, &FightLevelConfig::Score); }
int GameClient::GetAchievementType() const { return of(myFightConfig, &FightLevelConfig::AchievementType); }
int GameClient::GetAchievementAmount() const {
    return of(myFightConfig, &FightLevelConfig::AchievementAmount);
}
int GameClient::GetTimeStar() const { return of(myFightConfig, &FightLevelConfig::TimeStar); }
int GameClient::GetTimeStar2() const { return of(myFightConfig, &FightLevelConfig::TimeStar2); }
Map<int, int> GameClient::GetBotKilled() const { return of(myFightConfig, &FightLevelConfig::BotKilled); }

Ref<FightRoundConfig> GameClient::RoundAt(int round) const { return at(GetFightRounds(), round); }
List<Ref<BotSpawnConfig>> GameClient::GetBotStatConfig(int round) const {
    // RoundAt answers null for a round that the level does not have, which becomes a null list
    // here and a limit of 0 in GetBotLimit.
    return RoundAt(round) ? RoundAt(round)->BotStatConfig : nullptr;
}
int GameClient::GetBotLimit(int round) const { return RoundAt(round) ? RoundAt(round)->BotLimit : 0; }

bool GameClient::IsUndiyngMode(int round) const {
    int undying = of(myFightConfig, &FightLevelConfig::UndyingRound);
    // 0 means no round, -1 every round, and another number just that one: 3 is true for round 3
    // only. Round 0 cannot be named alone.
    return undying != 0 && (undying == -1 || undying == round);
}

Text GameClient::GetMissionName() const { return UITextContent::GetI2(missionName); }
int GameClient::GetMissionLevel() const { return myLevel + 1; }
int GameClient::GetDunecrestId() const { return ConfigDataHelper::GetDunecrestId(); }

void GameClient::OnPlayerPropertiesUpdate(const Map<Text, int>& changedProps) {
    // Health has to be in the map, but need not be what changed. InfoExtensions passes its whole
    // bag, so once health is stored, a new shooter alone raises the event too.
    if (!changedProps || !changedProps.has("h")) return;
    auto value = [&](const char* key, int otherwise) {
        return changedProps.has(key) ? changedProps.get(key) : otherwise;
    };
    // isLocal and victimId are left at their defaults, true and 1, as these properties belong to
    // the local player.
    OnHealthChanged->Publish({.shooterId = value("s", 0),
                              .currentHealth = value("h", 0),
                              .damageSlot = DamageSlot(value("d", int(DamageSlot::Head)))});
}

// ---- maps of the mode between players

static Ref<ModeConfig> rankedMode() { return ConfigDataHelper::GetModeConfigWithType(player().PvPModeType); }

List<Text> GameClient::GetMaps() {
    auto maps = List<Text>::empty();
    auto mode = rankedMode();
    if (!mode || !mode->MaxLevel) return maps;
    // Each entry pairs a map's name with the account level at which the player has outgrown it: a
    // cap of 10 admits level 9 but not 10.
    for (auto& [name, cap] : mode->MaxLevel) {
        auto map = ConfigDataHelper::GetMapConfig(name);
        if (player().AccountLevel < cap && map && ConfigDataHelper::IsOpenToPlayer(*map)) maps.add(name);
    }
    return maps;
}

Text GameClient::GetPVPRandomMap() {
    auto maps = GetMaps();
    if (maps.isEmpty()) return "scene_Dunecrest1";
    // Not null here, since GetMaps found maps in it.
    auto mode = rankedMode();
    if (mode->DefaultMap != "scene_Random" && maps.contains(mode->DefaultMap)) return mode->DefaultMap;
    // The order of DefaultMaps is an order of preference: the first open one is taken, and chance
    // decides only if none is open.
    for (auto& map : orEmpty(mode->DefaultMaps))
        if (maps.contains(map)) return map;
    return TMK_Helper::PickRandom(maps);
}

bool GameClient::PassMap() {
    return orElse(true, [] { return GetMaps().contains(player().PvpMapName); });
}

}
