/*
 * Declares the messages of three screens that share one pattern. Each can be given an object, the
 * owner's record of it and an id, raises a View event for its kind of gear, and handles a change
 * command. Buying, equipping and upgrading are queries on the SocketI side.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the armour, supporter and turret screens.
namespace game {

struct SocketI_LArsenalShield : Holder {
    HOLDER(SocketI_LArsenalShield);
    QUERIES(GetAccount, BuyArmor, EquipArmor, UpgradeArmor, UpgradeAllArmor, UnlockUpgradeArmor, GetLayer);
};

struct SocketO_LArsenalShield : SocketO_Layer {
    HOLDER(SocketO_LArsenalShield, SocketO_Layer);
    SOCKET(SetArmor, TED_ValueMessage<Ref<Armor>>);
    SOCKET(SetArmorInfo, TED_ValueMessage<Ref<ArmorInfo>>);  // owner's record or none; set before SetArmor
    SOCKET(SetArmorId, TED_ValueMessage<int>);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    // Lacks the final d of the cache's event, so a table has to map the names, as in
    // OnArmorChanged>OnArmorChange. The other two screens use the cache's spelling.
    COMMANDS(OnArmorChange);
    EVENTS(ViewArmor);
    COMMANDS(LayerCreate, LayerDestroy, LayerReCreate);
    EVENTS(ShowPopupUpgrade);
};

struct SocketI_LArsenalSupporter : Holder {
    HOLDER(SocketI_LArsenalSupporter);
    // Only upgrades are asked for: there is no query to buy, equip or unlock a supporter.
    QUERIES(GetAccount, UpgradeSupporter, UpgradeAllSupporter, GetLayer, GetFileInfos);
};

struct SocketO_LArsenalSupporter : SocketO_Layer {
    HOLDER(SocketO_LArsenalSupporter, SocketO_Layer);
    SOCKET(SetSupporter, TED_ValueMessage<Ref<Supporter>>);
    // owner's record or none; set before SetSupporter
    SOCKET(SetSupporterInfo, TED_ValueMessage<Ref<SupporterInfo>>);
    SOCKET(SetSupporterId, TED_ValueMessage<int>);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    // Same name as the event of SocketO_DataManager, so no mapping is needed.
    COMMANDS(OnSupporterChanged);
    EVENTS(ViewSupporter);
    COMMANDS(LayerCreate, LayerDestroy, LayerReCreate);
    // ViewWeapon comes in addition to ViewSupporter; the armour screen has no such event.
    EVENTS(ShowPopupUpgrade, ShowDownloadAssetBundleStatus, ViewWeapon);
    COMMANDS(OnBack);
};

struct SocketI_LArsenalTurret : Holder {
    HOLDER(SocketI_LArsenalTurret);
    QUERIES(GetAccount, BuyTurret, EquipTurret, UpgradeTurret, UpgradeAllTurret, UnlockUpgradeTurret,
            GetLayer, GetFileInfos);
};

struct SocketO_LArsenalTurret : SocketO_Layer {
    HOLDER(SocketO_LArsenalTurret, SocketO_Layer);
    SOCKET(SetTurret, TED_ValueMessage<Ref<Turret>>);
    // The record is separate from the turret because a turret can be shown that has no owner's
    // record.
    SOCKET(SetTurretInfo, TED_ValueMessage<Ref<TurretInfo>>);  // owner's record or none; set before SetTurret
    SOCKET(SetTurretId, TED_ValueMessage<int>);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    COMMANDS(OnTurretChanged);
    EVENTS(ViewTurret);
    COMMANDS(LayerCreate, LayerDestroy, LayerReCreate);
    EVENTS(ShowPopupUpgrade, ShowDownloadAssetBundleStatus, ViewWeapon);
    COMMANDS(OnBack);
};

}
