#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct FarmConfig;
struct FarmItemPackConfig;
struct FarmPerGameConfig;
struct MapBoosterDrop;
struct SupportItemConfig;

// Pickups of battles; each pack list is tiered by level.
struct FarmerConfig : Record {
    MESSAGE(FarmerConfig);
    MEMBER(1, FarmPerGameConfig, List<Ref<game::FarmPerGameConfig>>);
    MEMBER(2, FarmPerGameConfigPVE, List<Ref<game::FarmPerGameConfig>>);
    MEMBER(3, CashPack, List<Ref<FarmItemPackConfig>>);
    MEMBER(4, HealthKitPack, List<Ref<FarmItemPackConfig>>);
    MEMBER(5, FinderPack, List<Ref<FarmItemPackConfig>>);
    MEMBER(6, BandagePack, List<Ref<FarmItemPackConfig>>);
    MEMBER(7, RocketPack, List<Ref<FarmItemPackConfig>>);
    MEMBER(8, GrenadePack, List<Ref<FarmItemPackConfig>>);
    MEMBER(9, FarmPerGameConfigSolo, List<Ref<game::FarmPerGameConfig>>);
    MEMBER(10, SupportItemConfigs, List<Ref<SupportItemConfig>>);
    MEMBER(11, Damage5Pack, List<Ref<FarmItemPackConfig>>);   // pickup "5DamageMapBouns"
    MEMBER(12, Damage10Pack, List<Ref<FarmItemPackConfig>>);  // pickup "10DamageMapBouns"
    MEMBER(13, HeadArmorPack,
           List<Ref<FarmItemPackConfig>>);  // pickups "HeadArmorMapBouns", and the same with 1, 2, 3
    MEMBER(14, BodyArmorPack,
           List<Ref<FarmItemPackConfig>>);  // pickups "BodyArmorMapBouns", and the same with 1, 2, 3
    MEMBER(15, RHArmorPack, List<Ref<FarmItemPackConfig>>);        // pickup "RHArmorMapBouns"
    MEMBER(16, RBArmorPack, List<Ref<FarmItemPackConfig>>);        // pickup "RBArmorMapBouns"
    MEMBER(17, WallPiercingPack, List<Ref<FarmItemPackConfig>>);   // pickup "WallPiercingMapBouns"
    MEMBER(18, ArmorPiercingPack, List<Ref<FarmItemPackConfig>>);  // pickup "ArmorPiercingMapBouns"
    MEMBER(19, FarmPerGameConfigDunecrest,
           List<Ref<game::FarmPerGameConfig>>);  // the rules in use, tiered by account level
};

// Drop rules of one tier of account levels.
struct FarmPerGameConfig : Record {
    MESSAGE(FarmPerGameConfig);
    MEMBER(1, PlayerLevel, int32_t);  // account level from which the tier applies
    MEMBER(2, FarmCash, Ref<FarmConfig>);
    MEMBER(3, FarmHealthKit, Ref<FarmConfig>);
    MEMBER(4, FarmFinder, Ref<FarmConfig>);
    MEMBER(5, FarmBandage, Ref<FarmConfig>);
    MEMBER(6, FarmRocket, Ref<FarmConfig>);
    MEMBER(7, FarmGrenade, Ref<FarmConfig>);
    MEMBER(8, MapBoosterDrops, List<Ref<MapBoosterDrop>>);  // scatter rules of the map
    MEMBER(9, MapPickup, bool);                             // switch of the map pickups
    MEMBER(10, Probabilities, Array<float>);                // weights of the drop kinds
    MEMBER(11, MapSupportItemDrops, List<Ref<MapBoosterDrop>>);
};

// Limits of one pickup kind.
struct FarmConfig : Record {
    MESSAGE(FarmConfig);
    MEMBER(1, LimitPerDay, int32_t);
    MEMBER(2, LimitPerGame, int32_t);  // most in one battle
};

// One tier of a pickup.
struct FarmItemPackConfig : Record {
    MESSAGE(FarmItemPackConfig);
    MEMBER(1, BotLevel, int32_t);    // level from which the tier applies
    MEMBER(2, Amount, int32_t);      // quantity that one pickup gives
    MEMBER(3, ItemFlySpeed, float);  // thousandths of the flight speed
    MEMBER(4, ItemLifetime, float);  // seconds on the ground
    MEMBER(5, DropRateBase, float);  // starting chance, in percent
    MEMBER(6, DropRateStep, float);  // percent added after each roll without a drop
};

// How many pickups of a kind the account may still collect.
struct FarmRemain : Record {
    MESSAGE(FarmRemain);
    MEMBER(1, PVP, int32_t);
    MEMBER(2, PVE, int32_t);
};

}
