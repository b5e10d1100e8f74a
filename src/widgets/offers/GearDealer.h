#pragma once
#include "config/model/api/Arsenal.h"
#include "engine/ui/Button.h"
#include "framework/messaging/Messages.h"
#include "wiring/Carried.h"

namespace game {

// What a button does for a piece of gear: buy it, equip it, or say that it is locked.
struct GearStep {
    Action<void()> act;  // none: nothing is left to do
    Text caption;
    const char* style = "button";

    void ShowOn(Button& button) const;  // which has a label below it, and is hidden without an act
};

// Sells and equips weapons and turrets for a screen: their prices and locks for this player, and the
// requests. The screen follows the account's changes, not the answers. It must be a member of that screen.
class GearDealer {
public:
    template <class Screen> void Serve(Screen* screen) {
        auto& in = *screen->SocketI;
        auto& out = *screen->SocketO;
        screen_ = screen;
        ask_ = {in.BuyWeapon, in.BuyTurret, in.EquipWeapon, in.EquipTurret, in.GetFileInfos};
        tell_ = {out.ShowPopupOk, out.ShowPopupConfirm, out.ShowDownloadAssetBundleStatus,
                 out.RequestBuyItem};
    }

    // As far as they are known. The account is the cache's own, which follows every purchase.
    Ref<GetAccountResponseData> AccountInfo;
    Ref<GetProfileResponseData> ProfileInfo;
    List<Ref<EventData>> events;
    List<Ref<Product>> InitProduct;

    Ref<WeaponInfo> OwnedWeapon(int id) const;
    Ref<TurretInfo> OwnedTurret(int id) const;
    // Writes this player's prices and lock into the record of the configuration.
    void Settle(Weapon& weapon) const;
    void Settle(Turret& turret) const;
    bool IsSaleOff(const Weapon& weapon) const;
    bool IsSaleOff(const Turret& turret) const;

    // What is for sale is offered for cash if it has such a price. `forGoldToo` gives only the offer for gold
    // beside that one.
    GearStep StepFor(const Weapon& weapon, bool forGoldToo = false);
    GearStep StepFor(const Turret& turret, bool forGoldToo = false);

    void HandlePurchaseWeapon(int id, bool byCash);
    void HandlePurchaseTurret(int id, bool byCash);
    void HandleEquipWeapon(int id);
    void HandleEquipTurret(int id);
    bool IsOfferOver(bool isOwned, const List<int>& required) const;

private:
    bool IsRemove(const Weapon& weapon) const;  // locked
    bool IsRemove(const Turret& turret) const;
    int GoldPriceOf(const Weapon& weapon) const;
    Text StorePriceOf(const Weapon& weapon) const;
    GearStep Locked(int level);

    bool CheckPurchase(int price, bool byCash);  // tells the player when it is too dear
    void CheckAssetBundle(const Text& prefix, int id, bool isLoading);

    Component* screen_ = nullptr;
    struct {
        Ref<TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>> BuyWeapon;
        Ref<TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>> BuyTurret;
        Ref<TED_ReturnMessage<int, Response<EquipWeaponResponseData>>> EquipWeapon;
        Ref<TED_ReturnMessage<int, Response<EquipTurretResponseData>>> EquipTurret;
        Ref<TED_ReturnMessage<List<Ref<MetaFileInfo>>>> GetFileInfos;
    } ask_;
    struct {
        Ref<TED_VoidMessage<Text>> ShowPopupOk;
        Ref<TED_VoidMessage<PopupConfirmEnum>> ShowPopupConfirm;
        Ref<TED_VoidMessage<Text, bool, Action<void()>>> ShowDownloadAssetBundleStatus;
        Ref<TED_VoidMessage<Ref<ShopItemInfo>>> RequestBuyItem;
    } tell_;
};

}
