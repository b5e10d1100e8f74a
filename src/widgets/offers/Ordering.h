#pragma once
#include "config/model/Account.h"
#include "config/model/Telemetry.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "state/PackageCheck.h"
#include "text/Format.h"
#include "widgets/offers/GearTerms.h"

// What the screens that sell gear do before and after an order. `in` holds what a screen asks for, `out` what
// it tells.
namespace game {

// Tells the player what he lacks. Without an account the server decides.
template <class Out>
bool canPay(const Ref<GetAccountResponseData>& account, int64_t price, bool byCash, const Out& out) {
    auto purse = account ? account->AccountInfo : nullptr;
    if (!purse || (byCash ? purse->Cash : purse->Gold) >= price) return true;
    out.ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash : PopupConfirmEnum::MoreGold);
    return false;
}

// The same for a gun, which may be unknown. One that is sold for money alone is asked of the store, as
// `product`.
template <class Out>
bool canOrder(const Ref<Weapon>& weapon, int product, const Ref<GetAccountResponseData>& account,
              const List<Ref<EventData>>& events, bool byCash, const Out& out) {
    if (!weapon) return true;
    if (weapon->CashPrice || weapon->GoldPrice || weapon->ProductID.isEmpty())
        return canPay(account,
                      byCash ? weapon->CashPrice : GoldPriceOf(*weapon, DiscountEvent(events, weapon->Id)),
                      byCash, out);
    auto item = make<ShopItemInfo>();
    item->ProductID = item->ID = product;
    item->Type = ShopType::Weapon;
    out.RequestBuyItem->Publish(item);
    return false;
}

constexpr int GunWithoutPackage = 18;  // so none is looked for once it is bought

// Downloads what shows the item in a battle, unless it is here. The popup calls that loading, or unlocking.
template <class In, class Out>
void fetchPackage(const Text& kind, int id, bool isLoading, const In& in, const Out& out) {
    Text package = kind + ToText(id);
    if (NeedsDownload(package, in.GetFileInfos->Call()))
        out.ShowDownloadAssetBundleStatus->Publish(package, isLoading, nullptr);
}

}
