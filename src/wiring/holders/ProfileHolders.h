/*
 * Lists the messages of the profile, the name and region form, the avatar list, the settings and
 * the account choice. The lists the player picks from are holders of their own: the avatar list
 * sends its pick out as PushAvatar or PushBorder, while the form has display commands for region,
 * avatar and border. The settings and account structs derive from the layer bases on both halves,
 * whereas the SocketI_ structs of the other screens derive straight from Holder.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the profile, name, settings and account screens.
namespace game {

struct SocketI_LProfile : Holder {
    HOLDER(SocketI_LProfile);
    QUERIES(GetAccount, GetProfile, GetOtherProfile, GetDunecrestProcess);
};

struct SocketO_LProfile : SocketO_Layer {
    HOLDER(SocketO_LProfile, SocketO_Layer);
    COMMANDS(LayerReCreate, LayerCreate, LayerDestroy);
    EVENTS(ShowInventory, TpdRotateCharacterListener);
    // ShowOtherProfile comes in as a command; SocketO_LPopupListButton has it as an event, and
    // GetOtherProfile above is the query that goes with it.
    COMMANDS(OnWeaponChange, ShowOtherProfile);
    EVENTS(ShowArsenalAccessory, ShowArsenalAccessoryWithWeaponInfo, ShowArsenalShield,
           ShowArsenalShieldWithArmorInfo, ShowCharacterInfo, ShowTurretInfos, ShowUpdateNameAndRegion);
    // The three View commands have Show events beside them, but the names are not formed alike:
    // ViewArsenalTurretWithTurretInfo goes with ShowArsenalWithTurretInfo, without the first
    // Turret.
    COMMANDS(OnAccountDataChange, ViewArsenalAccessoryWithWeaponInfo, ViewArsenalShieldWithArmorInfo,
             ViewArsenalTurretWithTurretInfo);
    EVENTS(ShowArsenalWithTurretInfo, ShowArsenalTurret, ShowArsenalWithTab);
};

// Of C_CreateNameRegion and C_UpdateNameRegion.
struct SocketI_CreateNameRegion : Holder {
    HOLDER(SocketI_CreateNameRegion);
    // Mind the spelling: Nickname in the check, NickName in the two updates. The update with gold
    // is an operation of its own, not an option of the plain one.
    QUERIES(CheckNickname, UpdateNickNameAndRegion, UpdateNickNameAndRegionWithGold, GetAccount,
            GetTopDCLeaderBoard, GetGameVersion, GetListRegion);
};

// Of C_CreateNameRegion and C_UpdateNameRegion.
struct SocketO_CreateNameRegion : SocketO_Layer {
    HOLDER(SocketO_CreateNameRegion, SocketO_Layer);
    EVENTS(RequestShow_ShowLoadingMap, RequestShow_Tutorial, RequestShow_MainMenu,
           RequestHide_UpdateNameRegion);
    // Queries in the SocketO_ half are answered by the component rather than asked.
    // SocketI_RegionList has the same four names with Get in front, so the two sides cannot be
    // matched by equal names.
    QUERIES(CurrentName, ListName, ListSprite, RegionAmount);
    COMMANDS(DisplayRegion, DisplayAvatar, DisplayBorder, OnAccountDataChange);
    EVENTS(ShowPopupConfirm, ShowPopupConfirmContentAction, ShowPopupOk);
};

struct SocketI_AvatarList : Holder {
    HOLDER(SocketI_AvatarList);
    QUERIES(GetAccount, GetTopDCLeaderBoard, BuyAvatar);
};

struct SocketO_AvatarList : SocketO_Layer {
    HOLDER(SocketO_AvatarList, SocketO_Layer);
    EVENTS(PushBorder, PushAvatar);
    // The Push events and these Receive commands are separate names, so sending a pick does not by
    // itself mean that the list hears it back.
    COMMANDS(ReceiveBorder, ReceiveAvatar);
    EVENTS(ShowPopupOk, ShowPopupConfirm);
};

struct SocketI_LSetting : SocketI_Layer {
    HOLDER(SocketI_LSetting, SocketI_Layer);
    // GetAccounts and GetAccount differ by one letter and are two separate server operations.
    // GetAccounts and SelectAccount are also the two queries of SocketI_LSelectAccount.
    QUERIES(SelectAccount, GetAccounts, GetAccount, UpdateProcessAccount, GetProfile);
};

struct SocketO_LSetting : SocketO_Layer {
    HOLDER(SocketO_LSetting, SocketO_Layer);
    COMMANDS(LinkFacebook, SwitchAccount, Cancel);
    EVENTS(ShowPopupConfirmWithAction, ShowPopupConfirm, ShowPopupSwitch, ShowPopupOk);
    // SocketO_SelectServer has SwitchServer as an event; here it is the command that takes the
    // switch in.
    COMMANDS(SwitchServer, UpdatePanel);
    EVENTS(ShowCustomControl);
    EVENTS(ClearAccountData);  // after an account switch
    COMMANDS(OnAccountsDataChange, LoadButtonState);
    EVENTS(QuitGame);  // only the battle pause menu listens
};

struct SocketI_LSelectAccount : SocketI_Layer {
    HOLDER(SocketI_LSelectAccount, SocketI_Layer);
    QUERIES(GetAccounts, SelectAccount);
};

struct SocketO_LSelectAccount : SocketO_Layer {
    HOLDER(SocketO_LSelectAccount, SocketO_Layer);
    EVENTS(ShowPopupOkAction);
};

// Of C_LCustomControl.
struct SocketO_LCustomControll : SocketO_Layer {
    HOLDER(SocketO_LCustomControll, SocketO_Layer);
};

}
