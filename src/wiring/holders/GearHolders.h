#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the armour, supporter and turret screens.
namespace game {

struct SocketI_LArsenalShield : Holder {
    HOLDER(SocketI_LArsenalShield);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(BuyArmor, TED_ReturnMessage<int, bool, Response<BuyArmorResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    SOCKET(UpgradeAllArmor,
           TED_ReturnMessage<Ref<UpgradeAllArmorRequestData>, Response<UpgradeAllArmorResponseData>>);
    SOCKET(UnlockUpgradeArmor,
           TED_ReturnMessage<Ref<UnlockUpgradeArmorRequestData>, Response<UnlockUpgradeArmorResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
};

struct SocketO_LArsenalShield : SocketO_Layer {
    HOLDER(SocketO_LArsenalShield, SocketO_Layer);
    SOCKET(SetArmor, TED_ValueMessage<Ref<Armor>>);
    SOCKET(SetArmorInfo, TED_ValueMessage<Ref<ArmorInfo>>);  // owner's record or none; set before SetArmor
    SOCKET(SetArmorId, TED_ValueMessage<int>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnArmorChange, TED_CallMessage<List<Ref<ArmorInfo>>>);
    SOCKET(ViewArmor, TED_VoidMessage<bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    // item id, weapon slot, kind of item
    SOCKET(ShowPopupUpgrade, TED_VoidMessage<int, AccessoryType, CollectItemType>);
};

struct SocketI_LArsenalSupporter : Holder {
    HOLDER(SocketI_LArsenalSupporter);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(UpgradeSupporter,
           TED_ReturnMessage<Ref<UpgradeSupporterRequestData>, Response<UpgradeSupporterResponseData>>);
    SOCKET(UpgradeAllSupporter,
           TED_ReturnMessage<Ref<UpgradeAllSupporterRequestData>, Response<UpgradeAllSupporterResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LArsenalSupporter : SocketO_Layer {
    HOLDER(SocketO_LArsenalSupporter, SocketO_Layer);
    SOCKET(SetSupporter, TED_ValueMessage<Ref<Supporter>>);
    // owner's record or none; set before SetSupporter
    SOCKET(SetSupporterInfo, TED_ValueMessage<Ref<SupporterInfo>>);
    SOCKET(SetSupporterId, TED_ValueMessage<int>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnSupporterChanged, TED_CallMessage<List<Ref<SupporterInfo>>>);
    SOCKET(ViewSupporter, TED_VoidMessage<bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    // item id, weapon slot, kind of item
    SOCKET(ShowPopupUpgrade, TED_VoidMessage<int, AccessoryType, CollectItemType>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ViewWeapon, TED_VoidMessage<bool>);  // 3D view on or off
    SOCKET(OnBack, TED_CallMessage<>);          // leaves a sub-view, else closes the screen
};

struct SocketI_LArsenalTurret : Holder {
    HOLDER(SocketI_LArsenalTurret);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    SOCKET(UpgradeAllTurret,
           TED_ReturnMessage<Ref<UpgradeAllTurretRequestData>, Response<UpgradeAllTurretResponseData>>);
    SOCKET(UnlockUpgradeTurret,
           TED_ReturnMessage<Ref<UnlockUpgradeTurretRequestData>, Response<UnlockUpgradeTurretResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LArsenalTurret : SocketO_Layer {
    HOLDER(SocketO_LArsenalTurret, SocketO_Layer);
    SOCKET(SetTurret, TED_ValueMessage<Ref<Turret>>);
    SOCKET(SetTurretInfo, TED_ValueMessage<Ref<TurretInfo>>);  // owner's record or none; set before SetTurret
    SOCKET(SetTurretId, TED_ValueMessage<int>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnTurretChanged, TED_CallMessage<List<Ref<TurretInfo>>>);
    SOCKET(ViewTurret, TED_VoidMessage<bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    // item id, weapon slot, kind of item
    SOCKET(ShowPopupUpgrade, TED_VoidMessage<int, AccessoryType, CollectItemType>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ViewWeapon, TED_VoidMessage<bool>);  // 3D view on or off
    SOCKET(OnBack, TED_CallMessage<>);          // leaves a sub-view, else closes the screen
};

}
