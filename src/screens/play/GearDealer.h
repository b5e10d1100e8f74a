#pragma once
#include "engine/scene/Component.h"
#include "wiring/holders/LoadoutHolders.h"

namespace game {

struct WeaponCellDto;

// Sells and equips what a mission recommends: prices and locks for this player, and the requests. The popup
// follows the account's changes, not the answers. It must be a member of that popup.
class GearDealer {
public:
    void Serve(Component* screen, Ref<SocketI_LPopupRecommended> in, Ref<SocketO_LPopupRecommended> out);

    // Each of these is null until it is known. The account is the cache's own, which follows every purchase.
    Ref<GetAccountResponseData> AccountInfo;
    Ref<GetProfileResponseData> ProfileInfo;
    List<Ref<EventData>> events;
    List<Ref<Product>> InitProduct;

    Ref<WeaponInfo> OwnedWeapon(int id) const;
    Ref<TurretInfo> OwnedTurret(int id) const;
    // Writes this player's prices and lock into the record of the configuration.
    void Settle(Weapon& weapon) const;
    void Settle(Turret& turret) const;
    void FillStorePrices(WeaponCellDto& row, const Weapon& weapon) const;  // of one that the store sells

    void HandlePurchaseWeapon(int id, bool byCash);
    void HandlePurchaseTurret(int id, bool byCash);
    void HandleEquipWeapon(int id);
    void HandleEquipTurret(int id);

private:
    bool IsOfferOver(bool isOwned, const List<int>& required) const;
    bool IsRemove(const Weapon& weapon) const;  // locked
    bool IsRemove(const Turret& turret) const;

    Component* screen_ = nullptr;
    Ref<SocketI_LPopupRecommended> ask_;
    Ref<SocketO_LPopupRecommended> tell_;
};

}
