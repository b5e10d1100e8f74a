#pragma once
#include "config/model/Enumerations.h"
#include "config/model/Loadout.h"
#include "core/Map.h"
#include "game.h"

namespace game {

template <class... Arguments> class TED_VoidMessage;
struct AccountInfo;
struct AddBoosterRequestData;
struct GetAccountResponseData;
struct GetEnergyResponseData;
struct QuestPlayer;
struct SupporterAttribute;
struct SupporterInfo;
struct TicketAttribute;
struct TurretInfo;
struct UseBoosterResponseData;
struct WeaponInfo;

// The signed-in player and the running session, as menus and battles see them: equipment, chosen mode and
// map, counters of the battle, energy, ticket bonuses. There is one, Config::PlayerData: reach it by player()
// each time, because switching accounts replaces it. It is filled from the account and never stored.
class ExtendedPlayerData : public PlayerData {
public:
    ExtendedPlayerData();

    // ---- session
    int ShowFeatureId = -1;       // feature to open next in the defence-mode screen; -1 none
    bool FirstPlay = false;       // start-up has launched a battle directly
    int TimePlayed = 0;           // seconds of battle
    Map<int, float> BestTimeEnd;  // by defence mission; the profile's own map
    bool HavePurchase = false;    // has paid at least once: no adverts, fewer offers
    bool MoreGold = false;        // chose to buy gold in a popup; the defence-mode screen reacts once
    bool AdEndGameShowed = false;
    bool LevelNtf = false;  // a level-up notice is due

    // ---- account
    Text AccountID;
    int AccountLevel = 0;
    int64_t Gold = 0, Cash = 0;
    int RankPoint = 0;
    int AvatarId = 0, BorderId = 0;
    int FarmCashRemain = 0, FarmCashRemainPVE = 0;  // cash that battles may still drop
    int FreeEndGameAdRemain = 0, FreeEndRoundAdRemain = 0;
    int TutStep = 0;
    bool LastStep = false;  // the tutorial's last step is running

    // ---- defence mode
    int DunecrestScore = 0;         // mission reached, as the server knows it
    int DunecrestStart = 0;         // opens the maps that require at most this
    int CurrentDunecrestScore = 0;  // mission chosen or in play, one for each variant
    int CurrentRankDunecrestScore = 0;
    int CurrentDunecrestTryWeaponScore = 0;
    int CurrentDunecrestBossScore = 0;
    int CurrentDunecrestProgress = -1;  // level within the mission
    int CurrentDunecrestStar = 0;
    int TryWeaponId = 0;        // weapon lent for a trial mission; 0 none
    int TryWeaponEventId = -1;  // running trial-weapon event; -1 none

    // ---- mode and map
    game::ModeType ModeType = game::ModeType::Dunecrest;             // of the battle chosen or in play
    game::ModeType MenuMode = game::ModeType::Dunecrest;             // chosen on the battle screen's toggles
    game::ModeType PvPModeType = game::ModeType::RankDunecrestSolo;  // kept for the next start
    Text MapName = "", PvpMapName = "";
    int ModeIndex = 0;
    bool IsRandomMap = true;
    int RegionId = 1, PvMId = 0;  // chosen on the campaign map

    // ---- the battle in play
    int CurrentWeaponIndex = 0;  // in WeaponDatas
    int GoldReSpawn = 0, CashReSpawn = 0, AmountReSpawn = 0;
    bool PvPWin = false;     // no round is left; defeat or giving up does not set it
    bool PvEWin = false;     // the battle is won
    bool QuestDone = false;  // a quest notice is due
    int ammoPickup = 0;      // rounds picked up and not yet spent
    List<Ref<QuestPlayer>> MainQuestInGame = List<Ref<QuestPlayer>>::empty();

    // ---- energy and subscriptions
    int Energy = 10;
    int MoreEnery = 0;  // subscriptions raise the highest energy by it
    bool IsUnlimitEnery = false;
    float CashKillScale = 1, ExpScale = 1;

    // ---- ticket bonuses in force, and attributes of the supporters at the player's level
    Ref<TicketAttribute> sniperTicketAttribute, dunecrestTicketAttribute;
    Ref<SupporterAttribute> repairKitAttribute, armySupportAttribute, helicopterSupportAttribute,
        napalmStrikeAttribute, airDropAttribute;  // null until asked for

    Ref<TED_VoidMessage<>> ModeChanged, MapChanged;
    Ref<TED_VoidMessage<Ref<GetEnergyResponseData>>> OnEnergyChanged;  // of calls made from battles

    // ---- filling it
    void InitLevel(const Ref<GetAccountResponseData>& account);
    void TakeStanding(const AccountInfo& info);  // leaves the chosen mission
    void TakeAllowances(const AccountInfo& info);
    void Convert(const Ref<GetAccountResponseData>& account);  // again before each battle
    void UpdateSuppoters(const List<Ref<SupporterInfo>>& owned);
    // An avatar or border below 0 stays as it is.
    void UpdateNameAndReion(Text name, Text region, int avatarId, int borderId);
    static List<int> ValidateAccessoryLevel(const Ref<WeaponInfo>& weapon);
    static int CompareTo(const Ref<WeaponData>& a, const Ref<WeaponData>& b);
    void CalculateBzkAmmo();  // before a rematch
    void TakeTicketBonuses();
    bool CheckEnergy(int& energyRequire) const;

    // ---- choosing mode and map
    void ChooseRegionAndPVM(int regionId, int pvmId);
    void SetPVPMode(game::ModeType mode, bool forceUpdate);
    void SetPvpMapName(Text map);
    void ChoosePVPMode();
    void ChooseMode(game::ModeType mode, int modeIndex);
    void ChooseModeAndMap(game::ModeType mode, int modeIndex, Text map);
    void SetMapName(Text map);
    Text GetMapName() const { return MapName; }

    bool IsTutorialMode() const { return ModeType == game::ModeType::Tutorial; }
    bool IsSoloMode() const { return ModeType == game::ModeType::SoloWithFriend; }
    bool IsDeathMatchPVE() const { return ModeType == game::ModeType::DeathMatchPVE; }
    bool IsDunecrestMode() const { return ModeType == game::ModeType::Dunecrest; }
    bool IsDunecrestRankMode() const { return ModeType == game::ModeType::RankDunecrestSolo; }
    bool IsDunecrestTryWeaponMode() const { return ModeType == game::ModeType::WeaponDunecrest; }
    bool IsDunecrestBossMode() const { return ModeType == game::ModeType::BossDunecrest; }
    bool IsPVEMode() const;  // not campaign, hunting and tutorial
    int GetCurrentScoreByMode() const;

    // ---- weapons in hand
    Ref<WeaponData> GetWeaponData() const;  // shares its levels and rounds
    int GetCurrentWeaponId() const;
    int ChangeWeaponAuto();
    int ChangeWeapon(int weaponId);
    bool HaveGrenadeLauncher() const;
    bool HaveTertiaryWeapon() const;
    bool HaveSecondDunecrestWeapon() const;

    // ---- what an account has equipped; 1 when nothing is
    static int GetEquippedSniperWeapon(const Ref<GetAccountResponseData>& account);
    static int GetEquippedDunecrestMachineWeapon(const Ref<GetAccountResponseData>& account);
    static int GetEquippedDunecrestRocketWeapon(const Ref<GetAccountResponseData>& account);
    static Ref<WeaponInfo> GetEquippedDunecrestWeapon(const Ref<GetAccountResponseData>& account,
                                                      const List<int>& ids);
    static int GetEquippedDunecrestTurret(const Ref<GetAccountResponseData>& account);
    static Ref<TurretInfo> GetEquippedDunecrestTurret2(const Ref<GetAccountResponseData>& account);

    int* KitCount(BoosterType kind);  // null for a booster that is no kit

    // ---- kits, rounds and tickets in battle; the server hears of them in the background
    bool UseHealthKit(int amount);
    bool UseBandageKit(int amount);
    bool UseFinder(int amount);
    bool UseRepairKit(int) { return true; }  // the defence mode counts them itself
    void AddHealthKit(int amount, bool isBoss);
    void AddBandageKit(int amount, bool isBoss);
    void AddFinder(int amount, bool isBoss);
    void AddAmmoLocal(int weaponId, int ammoType, int amount);  // the server is not told
    void AddAmmo(int weaponId, int ammoType, int amount);
    bool UseAmmo(int weaponId, int ammoType);
    void AddTicket(int ticketId, int amount);
    List<int> GetSpendTicket() const { return List<int>::empty(); }

    // ---- bonuses of the equipped tickets
    float GetArmorScale() const;
    float GetMachineGunDamageScale() const;
    float GetSupportGunDamageScale() const;
    float GetHealScale() const;
    float GetMissileSpawnRate() const;
    float GetHealSpawnRate() const;
    int RepairKitAmount() const;
    int InfantryCallAmount() const;
    int HelicopterCalllAmount() const;
    int NapalmCallAmount() const;
    int AirDropAmount() const;
    float ScaleSupportGunAmmo() const;

    // ---- supporters
    int GetLevelSupporterById(int id) const;
    int GetMaxSupporterById(int id) const;  // calls per battle
    Ref<SupporterAttribute> GetSupporterAttributeById(int id) const;
    int GetMaxRepairKit(int id) const { return GetMaxSupporterById(id); }
    bool IsUnlockRepairKit(int id) const { return isUnlocked(id); }
    Ref<SupporterAttribute> GetRepairKit(int id) { return kept(repairKitAttribute, id); }
    Ref<SupporterAttribute> GetHelicopterSupport(int id) { return kept(helicopterSupportAttribute, id); }
    Ref<SupporterAttribute> GetNapalmStrike(int id) { return kept(napalmStrikeAttribute, id); }
    Ref<SupporterAttribute> GetAirDrop(int id) { return kept(airDropAttribute, id); }

private:
    Ref<WeaponData> weapon(int weaponId) const;
    int* rounds(int weaponId, int ammoType) const;  // null when that weapon takes none of the kind
    void takeProfile(const AccountInfo& info);
    void takeWeapons(const GetAccountResponseData& account);
    void takeTurret(const GetAccountResponseData& account);
    bool useKit(BoosterType kind, int amount);
    void addKit(BoosterType kind, int amount, bool isBoss);
    bool isUnlocked(int supporterId) const;
    Ref<SupporterAttribute> kept(Ref<SupporterAttribute>& attribute, int id) const;

public:
    // ---- not used by the game
    Text GetPvpMapName() const { return PvpMapName; }
    game::ModeType GetModeType() const { return ModeType; }
    game::ModeType GetPvPModeType() const { return PvPModeType; }
    int GetModeIndex() const { return ModeIndex; }
    void SetPVPWin(bool won) { PvPWin = won; }
    bool GetPVPWin() const { return PvPWin; }
    void SetPVEWin(bool won) { PvEWin = won; }
    bool GetPVEWin() const { return PvEWin; }
    bool IsCampaignMode() const { return ModeType == game::ModeType::Campaign; }
    bool UsePiercing(int amount);
    // The defence mode counts these itself.
    bool UseArmySupport(int) { return true; }
    bool UseHelicopterSupport(int) { return true; }
    bool UseNapalmStrike(int) { return true; }
    bool UseAirDrop(int) { return true; }
    int GetMaxArmySupport(int id) const { return GetMaxSupporterById(id); }
    int GetMaxHelicopterSupport(int id) const { return GetMaxSupporterById(id); }
    int GetMaxNapalmStrike(int id) const { return GetMaxSupporterById(id); }
    int GetMaxAirDrop(int id) const { return GetMaxSupporterById(id); }
    bool IsUnlockArmySupport(int id) const { return isUnlocked(id); }
    bool IsUnlockHelicopterSupport(int id) const { return isUnlocked(id); }
    bool IsUnlockNapalmStrike(int id) const { return isUnlocked(id); }
    bool IsUnlockAirDrop(int id) const { return isUnlocked(id); }
    Ref<SupporterAttribute> GetArmySupport(int id) { return kept(armySupportAttribute, id); }
};

// Who is signed in. The man in the battle is PlayerManager::_localPlayer.
ExtendedPlayerData& player();

}
