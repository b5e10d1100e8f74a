#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "core/Map.h"
#include "core/Object.h"
#include "core/Time.h"
#include "game.h"

// What the player has of an item, as lists and item panels are told it. `Of` takes the owned record, which is
// null for an item that is not owned.
namespace engine {
class Product;
}

namespace game {

struct ArmorInfo;
struct EventData;
struct SupporterInfo;
struct TurretInfo;
struct Weapon;
struct WeaponInfo;

struct WeaponCellDto : Object {
    int ID = 0;
    bool IsPurchase = false, IsLock = false;
    game::WeaponState WeaponState{};
    List<int> AccessoryLevel;  // this and the other lists: by the slot's type minus 1
    List<DateTime> UpgradeTime;
    List<Ref<game::EventData>> EventData;  // offers that may concern it
    Map<int, int> AmmoAmount;
    int ScopeLevel = 0;  // that is mounted
    List<int> Ads;
    List<float> UpgradeRate;
    Text LocalizedPriceString, LocalizedPriceStringDiscount;  // of one that the store sells

    static Ref<WeaponCellDto> Of(int id, const Ref<WeaponInfo>& owned);
    void Fill(int id, const Ref<WeaponInfo>& owned);
    void AskStore(const Weapon& weapon,
                  const List<Ref<Product>>& products);  // for its prices, with the events
    Ref<WeaponInfo> Owned() const;                      // null unless it is
};

// A row of a list that mixes kinds. Of a turret, the first entries of the lists hold its level, its time and
// its adverts.
struct ItemCellDto : WeaponCellDto {
    bool IsWeapon = false, IsTurret = false, IsAmmo = false;

    void FillTurret(int id, const Ref<TurretInfo>& owned);
};

struct TurretCellDto : Object {
    int ID = 0;
    bool IsPurchase = false;
    game::TurretState TurretState{};
    int TurretLevel = 0;
    DateTime UpgradeTime;  // when its wait began
    int Ad = 0;            // above 0: it waits for adverts
    bool IsLock = false;

    static Ref<TurretCellDto> Of(int id, const Ref<TurretInfo>& owned);
    static Ref<TurretCellDto> Of(const ItemCellDto& row);
};

struct ArmorCellDto : Object {
    int ID = 0;
    bool IsPurchase = false;
    game::ArmorState ArmorState{};
    int ArmorLevel = 0;
    DateTime UpgradeTime;
    int Ad = 0;

    static Ref<ArmorCellDto> Of(int id, const Ref<ArmorInfo>& owned);
};

struct SupporterCellDto : Object {
    int ID = 0, Level = 0;

    static Ref<SupporterCellDto> Of(int id, const Ref<SupporterInfo>& owned);
};

// Of a booster or a ticket.
struct BoosterCellDto : Object {
    int ID = 0;
    bool IsPurchase = false;
    int Amount = 0;
};

}
