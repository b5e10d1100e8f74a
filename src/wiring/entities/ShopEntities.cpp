/*
 * Registers the four shop entities, none of which connects parts of its own.
 */
#include "wiring/entities/ShopEntities.h"

namespace game {

REGISTER_COMPONENT(E_LShopCash);
REGISTER_COMPONENT(E_LPromotionPackage);
REGISTER_COMPONENT(E_LPopupNewFeed);
REGISTER_COMPONENT(E_LPopupOffer);

}
