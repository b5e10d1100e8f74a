#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the profile, name, settings and account screens.
namespace game {

struct SocketI_LProfile : Holder {
    HOLDER(SocketI_LProfile);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetOtherProfile,
           TED_ReturnMessage<Ref<GetOtherProfileRequestData>, Response<GetOtherProfileResponseData>>);
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
};

struct SocketO_LProfile : SocketO_Layer {
    HOLDER(SocketO_LProfile, SocketO_Layer);
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(ShowInventory, TED_VoidMessage<>);
    SOCKET(TpdRotateCharacterListener, TED_VoidMessage<Vec2>);  // drag vector
    SOCKET(OnWeaponChange, TED_CallMessage<List<Ref<WeaponInfo>>>);
    SOCKET(ShowOtherProfile, TED_CallMessage<Text>);  // account id; empty means the player
    SOCKET(ShowArsenalAccessory, TED_VoidMessage<Ref<Weapon>>);
    SOCKET(ShowArsenalAccessoryWithWeaponInfo, TED_VoidMessage<Ref<Weapon>, Ref<WeaponInfo>>);
    SOCKET(ShowArsenalShield, TED_VoidMessage<Ref<Armor>>);
    SOCKET(ShowArsenalShieldWithArmorInfo, TED_VoidMessage<Ref<Armor>, Ref<ArmorInfo>>);
    SOCKET(ShowCharacterInfo, TED_VoidMessage<Ref<WeaponInfo>>);
    // turret with its two weapons
    SOCKET(ShowTurretInfos, TED_VoidMessage<Ref<TurretInfo>, Ref<WeaponInfo>, Ref<WeaponInfo>>);
    SOCKET(ShowUpdateNameAndRegion, TED_VoidMessage<>);
    SOCKET(OnAccountDataChange, TED_CallMessage<Response<GetAccountResponseData>>);
    // the profile's own 3D weapon preview calls it
    SOCKET(ViewArsenalAccessoryWithWeaponInfo, TED_CallMessage<Ref<Weapon>, Ref<WeaponInfo>>);
    // the profile's own 3D armour preview calls it
    SOCKET(ViewArsenalShieldWithArmorInfo, TED_CallMessage<Ref<Armor>, Ref<ArmorInfo>>);
    // the profile's own 3D turret preview calls it
    SOCKET(ViewArsenalTurretWithTurretInfo, TED_CallMessage<Ref<Turret>, Ref<TurretInfo>>);
    // turret screen with the owner's record
    SOCKET(ShowArsenalWithTurretInfo, TED_VoidMessage<Ref<Turret>, Ref<TurretInfo>>);
    SOCKET(ShowArsenalTurret, TED_VoidMessage<Ref<Turret>>);
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
};

// Of C_CreateNameRegion and C_UpdateNameRegion.
struct SocketI_CreateNameRegion : Holder {
    HOLDER(SocketI_CreateNameRegion);
    SOCKET(CheckNickname, TED_ReturnMessage<Text, Response<Record>>);  // may this nickname be used
    // nickname, region, avatar id
    SOCKET(UpdateNickNameAndRegion, TED_ReturnMessage<Text, Text, int, Response<Record>>);
    SOCKET(UpdateNickNameAndRegionWithGold,
           TED_ReturnMessage<Ref<UpdateNicknameAndRegionRequestData>, Response<Record>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // for the avatar lists
    SOCKET(GetTopDCLeaderBoard, TED_ReturnMessage<Response<GetTopDCLeaderboardResponseData>>);
    SOCKET(GetGameVersion, TED_ReturnMessage<Text>);  // served by GetCurrentGameVersion
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);
};

// Of C_CreateNameRegion and C_UpdateNameRegion.
struct SocketO_CreateNameRegion : SocketO_Layer {
    HOLDER(SocketO_CreateNameRegion, SocketO_Layer);
    SOCKET(RequestShow_ShowLoadingMap, TED_VoidMessage<>);  // a battle starts: loading-map screen
    SOCKET(RequestShow_Tutorial, TED_VoidMessage<>);
    SOCKET(RequestShow_MainMenu, TED_VoidMessage<>);
    SOCKET(RequestHide_UpdateNameRegion, TED_VoidMessage<>);   // asks to be closed
    SOCKET(CurrentName, TED_ReturnMessage<Text>);              // name of the region now chosen
    SOCKET(ListName, TED_ReturnMessage<List<Text>>);           // region names
    SOCKET(ListSprite, TED_ReturnMessage<List<Ref<Sprite>>>);  // region flags, same order as the names
    SOCKET(RegionAmount, TED_ReturnMessage<int>);              // number of regions
    SOCKET(DisplayRegion, TED_CallMessage<Text, Ref<Sprite>>);
    SOCKET(DisplayAvatar, TED_CallMessage<int, Ref<Sprite>>);
    SOCKET(DisplayBorder, TED_CallMessage<int, Ref<Sprite>>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupConfirmContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
};

struct SocketI_AvatarList : Holder {
    HOLDER(SocketI_AvatarList);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // turret-defence top ranks
    SOCKET(GetTopDCLeaderBoard, TED_ReturnMessage<Response<GetTopDCLeaderboardResponseData>>);
    SOCKET(BuyAvatar, TED_ReturnMessage<int, Response<BuyAvatarResponseData>>);
};

struct SocketO_AvatarList : SocketO_Layer {
    HOLDER(SocketO_AvatarList, SocketO_Layer);
    SOCKET(PushBorder, TED_VoidMessage<int, Ref<Sprite>>);     // border taken: id and picture
    SOCKET(PushAvatar, TED_VoidMessage<int, Ref<Sprite>>);     // avatar taken: id and picture
    SOCKET(ReceiveBorder, TED_CallMessage<int, Ref<Sprite>>);  // border taken in the other list
    SOCKET(ReceiveAvatar, TED_CallMessage<int, Ref<Sprite>>);  // avatar taken in the other list
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
};

struct SocketI_LSetting : SocketI_Layer {
    HOLDER(SocketI_LSetting, SocketI_Layer);
    SOCKET(SelectAccount,
           TED_ReturnMessage<Ref<SelectAccountRequestData>, Response<SelectAccountResponseData>>);
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // stores turret-defence progress
    SOCKET(UpdateProcessAccount, TED_ReturnMessage<Ref<UpdateProcessAccountRequestData>, Response<Record>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
};

struct SocketO_LSetting : SocketO_Layer {
    HOLDER(SocketO_LSetting, SocketO_Layer);
    SOCKET(LinkFacebook, TED_CallMessage<>);
    SOCKET(SwitchAccount, TED_CallMessage<>);
    SOCKET(Cancel, TED_CallMessage<>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupSwitch, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(SwitchServer, TED_CallMessage<Text>);  // new API base address
    SOCKET(UpdatePanel, TED_CallMessage<>);
    SOCKET(ShowCustomControl, TED_VoidMessage<>);
    SOCKET(ClearAccountData, TED_VoidMessage<>);  // after an account switch
    SOCKET(OnAccountsDataChange, TED_CallMessage<Response<GetAccountsResponseData>>);
    SOCKET(LoadButtonState, TED_CallMessage<>);  // the battle has been paused again
    SOCKET(OnBack, TED_CallMessage<>);           // closes the page of the accounts, else the screen
    SOCKET(QuitGame, TED_VoidMessage<>);         // only the battle pause menu listens
};

struct SocketI_LSelectAccount : SocketI_Layer {
    HOLDER(SocketI_LSelectAccount, SocketI_Layer);
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(SelectAccount,
           TED_ReturnMessage<Ref<SelectAccountRequestData>, Response<SelectAccountResponseData>>);
};

struct SocketO_LSelectAccount : SocketO_Layer {
    HOLDER(SocketO_LSelectAccount, SocketO_Layer);
};

// Of C_LCustomControl.
struct SocketO_LCustomControll : SocketO_Layer {
    HOLDER(SocketO_LCustomControll, SocketO_Layer);
};

}
