// Buying and equipping. The lists follow the changes of the account, not these answers.
#include "screens/arsenal/list/C_LArsenal.h"
#include "assets/PackageCheck.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Supporters.h"
#include "config/model/Telemetry.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "framework/packages/AssetBundleName.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"

namespace game {

using namespace ConfigDataHelper;

bool C_LArsenal::CheckPurchase(int price, bool byCash) {
    auto account = AccountInfo ? AccountInfo->AccountInfo : nullptr;
    if (!account || (byCash ? account->Cash : account->Gold) >= price) return true;
    SocketO->ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash : PopupConfirmEnum::MoreGold);
    return false;
}

// The item as it is seen in a battle.
void C_LArsenal::CheckAssetBundle(const Text& prefix, int id, bool isLoading) {
    Text package = prefix + ToText(id);
    if (NeedsDownload(package, SocketI->GetFileInfos->Call()))
        SocketO->ShowDownloadAssetBundleStatus->Publish(package, isLoading, nullptr);
}

void C_LArsenal::HandlePurchaseWeapon(int id, bool byCash) {
    auto& weapon = *GetWeaponById(id);
    if (!weapon.CashPrice && !weapon.GoldPrice && !weapon.ProductID.isEmpty()) {
        auto item = make<ShopItemInfo>();
        item->ProductID = item->ID = id;
        item->Type = ShopType::Weapon;
        return SocketO->RequestBuyItem->Publish(item);
    }
    int price = byCash ? weapon.CashPrice : GoldPriceOf(weapon, DiscountEvent(events, id));
    if (!CheckPurchase(price, byCash)) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = byCash;
    askServer(this, SocketI->BuyWeapon, request)->then(Action<void()>([=, this] {
        constexpr int WithoutPackage = 18;
        if (id != WithoutPackage) CheckAssetBundle(AssetBundleName::FPWeapon, id, false);
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void C_LArsenal::HandleEquipWeapon(int id) {
    askServer(this, SocketI->EquipWeapon, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, true);
    }));
}

void C_LArsenal::HandlePurchaseTurret(int id, bool byCash) {
    auto& turret = *GetTurretById(id);
    if (!CheckPurchase(byCash ? turret.CashPrice : turret.GoldPrice, byCash)) return;
    askServer(this, SocketI->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void C_LArsenal::HandleEquipTurret(int id) {
    askServer(this, SocketI->EquipTurret, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPTurret, id, false);
    }));
}

// The popup sells it, and asks for the currency.
void C_LArsenal::HandlePurchaseTicket(int id) {
    auto ticket = GetTicketById(id);
    if (!ticket) return;
    auto supporter = GetSupporterById(ticket->GetSupporterIdByTicket());
    if (supporter && supporter->LevelUnlock > Config::PlayerData->AccountLevel)
        return SocketO->ShowPopupOk->Publish(Format(
            UITextContent::RequiresLevel(), UITextContent::GetI2(ticket->Name), supporter->LevelUnlock));
    SocketO->ShowPopupBuyTicket->Publish(ticket);
}

}
