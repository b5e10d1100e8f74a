#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct AIConfig;
struct AchievementRewardConfig;
struct AdMobConfig;
struct Armor;
struct ArmorTypeConfig;
struct BattleConfig;
struct BattleMusic;
struct BattleReward;
struct Booster;
struct BotArrayConfig;
struct BotConfig;
struct BuyMoreSupporterConfig;
struct ChestConfig;
struct ConnectionConfig;
struct CurrencyExchangeConfig;
struct DailyGiftConfig;
struct DunecrestRoleConfig;
struct EloConfig;
struct EnemyStats;
struct EnergyConfig;
struct EventConfig;
struct ExpPackConfig;
struct FarmerConfig;
struct FeatureConfig;
struct GunPriceSystem;
struct HitBoxConfig;
struct IAPProductConfig;
struct InviteConfig;
struct LevelUpReward;
struct Material;
struct MaximumStatsConfig;
struct MedalConfig;
struct MoneyConfig;
struct NewFeedData;
struct NotificationConfig;
struct PlayerDefaultConfig;
struct PromotionPackConfig;
struct QualityConfig;
struct Quest;
struct QuestAttribute;
struct QuestConfig;
struct QuestInfo;
struct QuestReward;
struct RegionConfig;
struct SlotConfig;
struct StoreProductConfig;
struct SubscriptionPackConfig;
struct Supporter;
struct Ticket;
struct TicketTypeConfig;
struct Tips;
struct TopRewardConfig;
struct TownConfig;
struct Turret;
struct Version;
struct VersionData;
struct Weapon;
struct WeaponSkillConfig;
struct WeaponTypeConfig;

// Root of the configuration files; every member is one section.
struct GameConfig : Record {
    MESSAGE(GameConfig);
    MEMBER(1, Weapons, List<Ref<Weapon>>);  // every weapon that can be owned
    MEMBER(2, BattleConfig,
           Ref<game::BattleConfig>);  // battle rules; the battle data file replaces this section alone
    MEMBER(3, PlayerDefaultConfig,
           Ref<game::PlayerDefaultConfig>);  // starting state of a new account; the game reads TutStep only
    MEMBER(4, ConnectionConfig,
           Ref<game::ConnectionConfig>);  // server addresses, selectable servers and regions, avatars
    MEMBER(5, StoreProductConfig, Ref<game::StoreProductConfig>);  // store ids of every product, per platform
    MEMBER(6, CurrencyExchangeConfig, Ref<game::CurrencyExchangeConfig>);  // offers of cash for gold
    MEMBER(7, IAPProductConfig,
           Ref<game::IAPProductConfig>);              // products sold for real money and what they grant
    MEMBER(8, MoneyConfig, Ref<game::MoneyConfig>);   // gold packs of the shop
    MEMBER(9, Tips, List<Ref<game::Tips>>);           // texts of the loading screen
    MEMBER(10, AdMobConfig, Ref<game::AdMobConfig>);  // advert units and what watching them grants
    MEMBER(11, PromotionPackConfig, Ref<game::PromotionPackConfig>);
    MEMBER(12, LevelUpRewards, List<Ref<LevelUpReward>>);  // experience needed and rewards, per account level
    MEMBER(13, DailyQuests, List<Ref<Quest>>);             // quest families with their level range
    MEMBER(14, MainQuests, List<Ref<Quest>>);              // quest families with their level range
    MEMBER(15, BigQuestRewards, List<Ref<QuestReward>>);   // contents of the chest that daily quests fill
    MEMBER(16, QuestInfos, List<Ref<QuestInfo>>);          // goals and texts of quests
    MEMBER(17, DailyQuestAttributes, List<Ref<QuestAttribute>>);  // targets and rewards of quests
    MEMBER(18, MainQuestAttributes, List<Ref<QuestAttribute>>);   // targets and rewards of quests
    MEMBER(19, QuestConfig, Ref<game::QuestConfig>);  // tracker timing and rules for replacing daily quests
    MEMBER(20, BattleReward, Ref<game::BattleReward>);
    MEMBER(21, Armors, List<Ref<Armor>>);  // helmets and body armour
    MEMBER(22, Boosters, List<Ref<Booster>>);
    MEMBER(23, MedalConfig, Ref<game::MedalConfig>);
    MEMBER(24, SubscriptionPackConfig, Ref<game::SubscriptionPackConfig>);
    MEMBER(25, BotConfig, Ref<game::BotConfig>);
    MEMBER(26, BotStats, List<Ref<EnemyStats>>);                // base record of every enemy kind
    MEMBER(27, FarmerConfig, Ref<game::FarmerConfig>);          // pickups that fall during battles
    MEMBER(28, FeatureConfig, Ref<game::FeatureConfig>);        // feature switches and tuning values
    MEMBER(29, EloConfig, Ref<game::EloConfig>);                // rating tiers
    MEMBER(30, NewFeedConfig, List<Ref<NewFeedData>>);          // entries of the news popup
    MEMBER(31, EventConfig, Ref<game::EventConfig>);            // timed offers and effects
    MEMBER(32, WeaponTypeConfig, Ref<game::WeaponTypeConfig>);  // weapon ids by class
    MEMBER(33, InviteConfig, Ref<game::InviteConfig>);
    MEMBER(34, SlotConfig, Ref<game::SlotConfig>);
    MEMBER(36, RegionConfigs, List<Ref<RegionConfig>>);  // regions of the campaign world map
    MEMBER(37, AIConfigs, List<Ref<AIConfig>>);  // older enemy profiles; no battle behaviour reads them
    MEMBER(38, TownConfigs, List<Ref<TownConfig>>);
    MEMBER(39, DunecrestRoleConfig, Ref<game::DunecrestRoleConfig>);
    MEMBER(40, ArmorTypeConfig, Ref<game::ArmorTypeConfig>);  // armour ids by kind
    MEMBER(41, BotArrayConfig,
           Ref<game::BotArrayConfig>);                    // values that override enemy statistics, per level
    MEMBER(42, QualityConfig, Ref<game::QualityConfig>);  // memory thresholds of the graphics levels
    MEMBER(43, EnergyConfig, Ref<game::EnergyConfig>);
    MEMBER(44, UseTutorialPlayerDefaultConfig, Ref<game::PlayerDefaultConfig>);  // a second starting state
    MEMBER(45, TopRewardConfig, Ref<game::TopRewardConfig>);  // rewards of the world leaderboard
    MEMBER(46, ExpPackConfig, Ref<game::ExpPackConfig>);
    MEMBER(47, DailyGiftConfig, Ref<game::DailyGiftConfig>);
    MEMBER(48, GunPriceSystem,
           Ref<game::GunPriceSystem>);  // tables of upgrade price, waiting time and success chance
    MEMBER(49, PVPHitBoxConfig, Ref<HitBoxConfig>);  // scale of the players' hit boxes
    MEMBER(50, PVEHitBoxConfig, Ref<HitBoxConfig>);  // scale of the enemies' hit boxes
    MEMBER(51, NotificationConfig,
           Ref<game::NotificationConfig>);                     // texts and rewards of the local notifications
    MEMBER(52, PVPWeaponSkillConfig, Ref<WeaponSkillConfig>);  // weapon skills against players
    MEMBER(53, PVEWeaponSkillConfig, Ref<WeaponSkillConfig>);  // weapon skills against enemies
    MEMBER(54, BattleMusic, Ref<game::BattleMusic>);
    MEMBER(55, ChestConfig, Ref<game::ChestConfig>);
    MEMBER(56, Tickets, List<Ref<Ticket>>);
    MEMBER(57, VersionData,
           Ref<game::VersionData>);  // newest game version per platform, and the data version
    MEMBER(58, Turrets, List<Ref<Turret>>);
    MEMBER(59, Supporters, List<Ref<Supporter>>);
    MEMBER(60, TicketTypeConfig, Ref<game::TicketTypeConfig>);  // ticket ids by mode
    MEMBER(61, Materials, List<Ref<Material>>);
    MEMBER(62, Version, Ref<game::Version>);                        // content versions and telemetry switches
    MEMBER(63, MaximumStatsConfig, Ref<game::MaximumStatsConfig>);  // full scale of the stat bars
    MEMBER(64, BuyMoreSupporterConfig,
           Ref<game::BuyMoreSupporterConfig>);  // extra supporter calls bought during a defence battle
    MEMBER(65, TopCountryRewardConfig, Ref<game::TopRewardConfig>);  // rewards of the country leaderboard
    MEMBER(66, AchievementRewardConfig,
           Ref<game::AchievementRewardConfig>);  // rewards of the five mission grades

    // ---- not used by the game
    void HandleHouseIndex();  // numbers the houses of every map
};

}
