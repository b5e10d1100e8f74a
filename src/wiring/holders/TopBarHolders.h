/*
 * Declares the messages of the top bar, the currency display, the model previews and two small
 * layers. SocketI structs list what a component asks of others, SocketO structs what it offers and
 * announces. The bar, the currency display and the previews have both halves and build on the
 * plain Holder; the two layers extend SocketO_Layer and add only what is special to them.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the top bar, the model previews and small layers.
namespace game {

struct SocketI_Topbar : Holder {
    HOLDER(SocketI_Topbar);
    QUERIES(GetLayer, GetFileInfos, GetAccount, CheckLevelUp, LevelUpReward, GetCurrentLayer, TutorialReward,
            UpdateRegion, GetEnergy, GetSubscription);
};

struct SocketO_Topbar : Holder {
    HOLDER(SocketO_Topbar);
    // The switchboard has these three as events, so the bar can follow layers as they come and go.
    COMMANDS(LayerCreate, LayerReCreate, LayerDestroy);
    // The same kind of message as HideLayerName, but without an argument: its entries do not tell
    // which layer they belong to.
    SOCKET(HideLayerT, TED_StackMessage<>);
    SOCKET(HideLayerName, TED_StackMessage<Text>);  // close actions by layer name; publishing runs the newest
    EVENTS(ShowPopupLevelUp, ShowPopupReward, ShowPopupRewardWithContent, ShowProfile, ShowEnergy,
           ShowSetting);
    COMMANDS(ViewWeapon);
    EVENTS(ShowLeaderBoard);
    COMMANDS(HideCurrentLayer, ShowCharacterModel, OnAccountDataChange);
    EVENTS(HideThis);  // player joins a room: bar is to go
    EVENTS(ShowSlotMachine, ShowTutorial, ShowLoading, HideLoading, RequestShow_CreateNameRegion,
           ShowUpdateNameAndRegion);
    // The switchboard's events of the same names are the other end of these two.
    COMMANDS(OnExpChanged, OnEnergyChanged);
    EVENTS(GetProfileAndEvent, ShowPopupOkWithAction, ShowDownloadAssetBundles);
    COMMANDS(SetLayerName);
};

// Of C_Currency.
struct SocketI_CCurrency : Holder {
    HOLDER(SocketI_CCurrency);
    QUERIES(GetAccount, GetGoldEvents, GetSpecialEvents);
};

// Of C_Currency.
struct SocketO_CCurrency : Holder {
    HOLDER(SocketO_CCurrency);
    COMMANDS(LayerCreate, LayerDestroy, OnCurrencyChange);
    EVENTS(ShowCashShop);
    COMMANDS(ShowCharacterModel);
};

// Of C_CharacterRender and C_TurretRender.
struct SocketI_CharacterRender : Holder {
    HOLDER(SocketI_CharacterRender);
    QUERIES(GetAccount, GetProfile);
};

// Of C_CharacterRender and C_TurretRender.
struct SocketO_CharacterRender : Holder {
    HOLDER(SocketO_CharacterRender);
    COMMANDS(TpdRotateCharacterListener, UpdateAccount, OnWeaponChange, ShowCharacterModel, ShowCharacterInfo,
             ShowTurretInfos, LayerCreate, LayerDestroy);
    EVENTS(ShowArsenal, ShowArsenalWithTab);
    COMMANDS(OnWeaponEquippedChanged, OnTurretChanged, OnTurretEquippedChanged);
};

struct SocketO_ModelCamera : Holder {
    HOLDER(SocketO_ModelCamera);
    // A compile-time constant of the type, so it holds for every instance; no other holder in this
    // header sets it.
    static constexpr bool KeepsMessages = true;
    QUERIES(GetCenterCharacter);
};

struct SocketO_LBgCenter : SocketO_Layer {
    HOLDER(SocketO_LBgCenter, SocketO_Layer);
    COMMANDS(LayerCreate);
};

struct SocketO_LFeature : SocketO_Layer {
    HOLDER(SocketO_LFeature, SocketO_Layer);
    COMMANDS(MessageStatus);
    COMMANDS(OnBack);  // as its close button
};

}
