/*
 * Runs HOLDERS once over the header's structs: the shop, its cells, and the offer, news and
 * promotion screens.
 */
#include "wiring/holders/ShopHolders.h"

namespace game {

HOLDERS(SocketI_LShopCash, SocketO_LShopCash, SocketI_SpecialPackDetail, SocketO_SpecialPackDetail,
        SocketO_ShopScrollViewCell, SocketI_LPopupOffer, SocketO_LPopupOffer, SocketI_LPopupNewFeed,
        SocketO_LPopupNewFeed, SocketI_LPromotionPackage, SocketO_LPromotionPackage);

}
