/*
 * Holds fixed texts as compile-time constants in two structs: one for the names of events, one for
 * the names of the parameters that go with them. Nothing here runs or keeps state, and no object
 * of either struct is needed: code names a constant directly, as in EventName::KillBot. A misspelt
 * constant then fails to compile, where a misspelt literal would pass unnoticed. As static
 * constexpr members they are implicitly inline, so the header can be included in many places
 * without a definition elsewhere.
 */
#pragma once
#include <string_view>

// What the game reports of its players. The services that count these know them by exactly these texts.
namespace game {

// The constant's name and its text are separate and do not always follow each other: QuitGame is
// "btn_battle_quit", DoubleReward is "btn_x2_reward", and the shop's texts don't mention the shop.
// Renaming a constant changes nothing in what is reported, while editing its text makes it a
// different event. ArsenalUpgradeByAds and UpgradeByAd differ only in the blank at the end, 18
// characters against 19, so trimming the texts would make one event of two.
struct EventName {
    // ---- main menu
    static constexpr std::string_view MainToArsenal = "btn_main_to_arsenal", MainToPlay = "btn_main_to_play",
                                      MainToPurchase = "btn_main_to_purchase",
                                      MainFreeGold = "btn_main_free_gold", MainProfile = "btn_main_profile",
                                      MainLeaderboard = "btn_main_leaderboard",
                                      MainFriend = "btn_main_friend", MainChat = "btn_main_chat",
                                      MainInvite = "btn_main_invite", MainQuest = "btn_main_quest",
                                      MainMail = "btn_main_mail";
    // ---- shop
    static constexpr std::string_view ShopCashPurchased = "btn_cash_purchased",
                                      ShopCashClick = "btn_cash_click", ShopGoldClick = "btn_gold_click",
                                      ShopPackClick = "btn_pack_click", ShopExpClick = "btn_exp_click",
                                      ShopSubClick = "btn_sub_click";
    // ---- arsenal
    static constexpr std::string_view ArsenalGunClick = "btn_gun_click",
                                      ArsenalGunUpgrade = "btn_gun_upgrade",
                                      ArsenalSniper1Upgrade = "btn_sniper1_upgrade",
                                      ArsenalSniper2Upgrade = "btn_sniper2_upgrade",
                                      ArsenalSniper3Upgrade = "btn_sniper3_upgrade",
                                      ArsenalDC1Upgrade = "btn_dc1_upgrade",
                                      ArsenalDC2Upgrade = "btn_dc2_upgrade",
                                      ArsenalArmorClick = "btn_armor_click",
                                      ArsenalArmorUpgrade = "btn_armor_upgrade",
                                      ArsenalGunPurchased = "btn_gun_purchased",
                                      ArsenalSniper1Purchased = "btn_sniper1_purchased",
                                      ArsenalSniper2Purchased = "btn_sniper2_purchased",
                                      ArsenalSniper3Purchased = "btn_sniper3_purchased",
                                      ArsenalDC1Purchased = "btn_dc1_purchased",
                                      ArsenalDC2Purchased = "btn_dc2_purchased",
                                      ArsenalArmorPurchased = "btn_armor_purchased",
                                      ArsenalBoosterClick = "btn_booster_click",
                                      ArsenalBoosterPurchased = "btn_booster_purchased",
                                      ArsenalUpgradeByAds = "btn_upgrade_by_ads",
                                      ArsenalUpgradeByMoney = "btn_upgrade_by_money",
                                      ArsenalTurretClick = "btn_turret_click",
                                      ArsenalTurretPurchased = "btn_turret_purchased",
                                      ArsenalTurretUpgrade = "btn_turret_upgrade",
                                      ArsenalSupporterUpgrade = "btn_supporter_upgrade";
    // ---- battle
    static constexpr std::string_view JoinedRoom = "joined_room", KillPlayer = "kill_player",
                                      KillBot = "kill_bot", ShootOnTarget = "shoot_on_target",
                                      ShootWallOnTarget = "shoot_wall_on_target",
                                      UseTeleport = "use_teleport", UsePointer = "use_pointer",
                                      UseHealthKit = "use_health_kit", UseBandage = "use_bandage",
                                      UseThermal = "use_thermal", PickupPointer = "pickup_pointer",
                                      PickupThermal = "pickup_thermal", PickupHealth = "pickup_health",
                                      PickupCash = "pickup_cash", CashDrop = "cash_drop",
                                      QuitGame = "btn_battle_quit", DoubleReward = "btn_x2_reward",
                                      EndGamePVP = "game_end_pvp", EndGamePVE = "game_end_pve",
                                      EndGame = "game_end", UseRepairKit = "use_repair_kit",
                                      UseArmyKit = "use_army_kit", UseHelicopterKit = "use_helicopter_kit",
                                      UseNapalmKit = "use_napalm_kit";
    // ---- lobby
    static constexpr std::string_view PlayWithFriend = "play_with_friend", LobbyToPlay = "btn_lobby_to_play",
                                      LobbyToArsenal = "btn_lobby_to_arsenal";
    // ---- adverts; the blanks at the ends belong to the names
    static constexpr std::string_view AdClick = "ad_click ", UpgradeByAd = "btn_upgrade_by_ads ";
    // ---- the engine has loaded a scene
    static constexpr std::string_view ScreenView = "ScreenView";
};

// Kept apart from the events because the two sets resemble each other: "game_win" and "game_lose"
// are parameters, while "game_end" is an event. Guns, armor and turrets each have a name and an
// attribute here, boosters only a name. Each constant is a view of a string literal, which lives
// as long as the program, so it can be stored or passed on without copying the text.
struct ParameterName {
    // Level and PlayerLevel are easily confused: the first is "_player_level_", the second
    // "level_". Their outer underscores are part of the texts, and SceneManagement is written
    // without one, so tidying the spelling would change what is sent.
    static constexpr std::string_view CashId = "cash_id", ItemName = "item_name", GunName = "gun_name",
                                      GunAttribute = "gun_attribute", ArmorName = "armor_name",
                                      ArmorAttribute = "armor_attribute", TurretName = "turret_name",
                                      TurretAttribute = "turret_attribute", BoosterName = "booster_name",
                                      BodyPart = "body_part", ThermalTime = "thermal_time",
                                      HealthRestorePickup = "health_restore_pickup", Rank = "rank",
                                      GameTime = "game_time", Level = "_player_level_",
                                      ModeType = "mode_type", ModeLevel = "mode_level", Win = "game_win",
                                      Lose = "game_lose", PlayerLevel = "level_",
                                      SceneManagement = "scenemanagement";
};

}
