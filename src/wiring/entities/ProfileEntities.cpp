/*
 * Registers the six profile entities and holds the connection tables of the two that deal with
 * name and region. Each table calls the parts by the names given in the header, and inside returns
 * its address.
 */
#include "wiring/entities/ProfileEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LProfile);
REGISTER_COMPONENT(E_LSetting);
REGISTER_COMPONENT(E_LCustomControl);
REGISTER_COMPONENT(E_LSelectAccount);
REGISTER_COMPONENT(E_LCreateNameRegion);
// The sender stands left of the arrow and the receiver right of it. GetCurrentName>CurrentName
// means that the list's GetCurrentName reaches CurrentName of the screen. RegionList is the
// PART_AS name, not the class C_RegionList.
static const Connections insideCreateNameRegion("E_LCreateNameRegion", R"(
    RegionList.SocketI -> C_CreateNameRegion.SocketO: GetCurrentName>CurrentName GetListName>ListName
        GetListSprite>ListSprite GetRegionAmount>RegionAmount
    RegionList.SocketO -> C_CreateNameRegion.SocketO: PushRegion>DisplayRegion
)");
// The table is a static object of this file, so the caller gets a pointer it must not delete.
const Connections* E_LCreateNameRegion::inside() const { return &insideCreateNameRegion; }

REGISTER_COMPONENT(E_LUpdateNameRegion);
// An entry without > keeps its name on both sides, as GetAccount does. The two picture lists also
// inform each other: PushAvatar of one arrives as ReceiveAvatar, PushBorder of the other as
// ReceiveBorder.
static const Connections insideUpdateNameRegion("E_LUpdateNameRegion", R"(
    C_RegionList.SocketI -> C_LUpdateNameRegion.SocketO: GetCurrentName>CurrentName GetListName>ListName
        GetListSprite>ListSprite GetRegionAmount>RegionAmount
    C_RegionList.SocketO -> C_LUpdateNameRegion.SocketO: PushRegion>DisplayRegion
    C_AvatarList.SocketI -> C_LUpdateNameRegion.SocketI: GetTopDCLeaderBoard GetAccount
    C_AvatarList.SocketO -> C_LUpdateNameRegion.SocketO: PushAvatar>DisplayAvatar PushBorder>DisplayBorder
        ShowPopupOk ShowPopupConfirm
    C_AvatarList.SocketO -> C_BorderList.SocketO: PushAvatar>ReceiveAvatar
    C_BorderList.SocketI -> C_LUpdateNameRegion.SocketI: GetTopDCLeaderBoard GetAccount
    C_BorderList.SocketO -> C_LUpdateNameRegion.SocketO: PushAvatar>DisplayAvatar PushBorder>DisplayBorder
        ShowPopupOk ShowPopupConfirm
    C_BorderList.SocketO -> C_AvatarList.SocketO: PushBorder>ReceiveBorder
)");
const Connections* E_LUpdateNameRegion::inside() const { return &insideUpdateNameRegion; }

}
