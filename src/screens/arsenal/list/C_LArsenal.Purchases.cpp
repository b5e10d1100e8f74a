// Buying and equipping. The lists follow the changes of the account, not these answers.
#include "screens/arsenal/list/C_LArsenal.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "framework/packages/AssetBundleName.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/Ordering.h"

namespace game {

using namespace ConfigDataHelper;

void C_LArsenal::HandlePurchaseWeapon(int id, bool byCash) {
    // Checked before the request is made, so an order refused here does not reach the server.
    if (!canOrder(GetWeaponById(id), id, AccountInfo, events, byCash, *SocketO)) return;
    auto request = make<BuyWeaponRequestData>();
    // The request is given the weapon and the currency, but no price.
    request->WeaponID = id;
    request->CashBy = byCash;
    askServer(this, SocketI->BuyWeapon, request)->then(Action<void()>([=, this] {
        // The package is fetched after the purchase is answered; the one gun exempted still gets
        // the message.
        if (id != GunWithoutPackage) fetchPackage(AssetBundleName::FPWeapon, id, false, *SocketI, *SocketO);
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void C_LArsenal::HandleEquipWeapon(int id) {
    // The package is asked for once the server has answered, not with the press.
    askServer(this, SocketI->EquipWeapon, id)->then(Action<void()>([=, this] {
        fetchPackage(AssetBundleName::FPWeapon, id, true, *SocketI, *SocketO);
    }));
}

void C_LArsenal::HandlePurchaseTurret(int id, bool byCash) {
    auto& turret = *GetTurretById(id);
    // Only the price in the chosen currency is checked: with byCash false that is GoldPrice. The
    // record is used without a test, so the id must exist in the configuration.
    if (!canPay(AccountInfo, byCash ? turret.CashPrice : turret.GoldPrice, byCash, *SocketO)) return;
    askServer(this, SocketI->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        fetchPackage(AssetBundleName::FPTurret, id, true, *SocketI, *SocketO);
    }));
}

void C_LArsenal::HandleEquipTurret(int id) {
    askServer(this, SocketI->EquipTurret, id)->then(Action<void()>([=, this] {
        fetchPackage(AssetBundleName::FPTurret, id, false, *SocketI, *SocketO);
    }));
}

// The popup sells it, and asks for the currency.
void C_LArsenal::HandlePurchaseTicket(int id) {
    auto ticket = GetTicketById(id);
    // An id that the configuration does not know is ignored.
    if (!ticket) return;
    auto supporter = GetSupporterById(ticket->GetSupporterIdByTicket());
    // A ticket whose supporter is not found has no level to meet. With LevelUnlock 10, a player of
    // level 9 gets the message and one of level 10 the popup.
    if (supporter && supporter->LevelUnlock > player().AccountLevel)
        return SocketO->ShowPopupOk->Publish(Format(
            UITextContent::RequiresLevel(), UITextContent::GetI2(ticket->Name), supporter->LevelUnlock));
    SocketO->ShowPopupBuyTicket->Publish(ticket);
}

}
