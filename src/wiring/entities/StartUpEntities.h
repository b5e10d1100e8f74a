/*
 * Composes the screens for version check, download, login, and the choice of server and character.
 * Each has one component, except the download screen, which pairs the version check with the
 * download and overrides inside to connect them.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the screens between start and main menu.
namespace game {

class C_AutoLogin;
class C_CheckVersion;
class C_DownloadAssetBundle;
class C_DownloadData;
class C_LLoadingMap;
class C_SelectCharacter;
class C_SelectServer;

class E_LLoadingMap : public E_TMK_UI_Layer {
    COMPONENT(E_LLoadingMap, E_TMK_UI_Layer);
    PART(C_LLoadingMap);
};

class E_DownloadAssetBundle : public E_TMK_UI_Popup {
    COMPONENT(E_DownloadAssetBundle, E_TMK_UI_Popup);
    PART_AS(DownloadAssetBundle, C_DownloadAssetBundle);
};

class E_LDownloadData : public E_TMK_UI_Layer {
    COMPONENT(E_LDownloadData, E_TMK_UI_Layer);
    // Named after its class here, while E_LVersionCheck names the same component CheckVersion. A
    // table has to use the name given on its own entity.
    PART(C_CheckVersion);
    PART(C_DownloadData);

protected:
    const Connections* inside() const override;
};

class E_LVersionCheck : public E_TMK_UI_Layer {
    COMPONENT(E_LVersionCheck, E_TMK_UI_Layer);
    PART_AS(CheckVersion, C_CheckVersion);
};

class E_LAutoLogin : public E_TMK_UI_Layer {
    COMPONENT(E_LAutoLogin, E_TMK_UI_Layer);
    PART_AS(AutoLogin, C_AutoLogin);
};

class E_LSelectServer : public E_TMK_UI_Layer {
    COMPONENT(E_LSelectServer, E_TMK_UI_Layer);
    PART_AS(SelectServer, C_SelectServer);
};

class E_LSelectCharacter : public E_TMK_UI_Layer {
    COMPONENT(E_LSelectCharacter, E_TMK_UI_Layer);
    PART_AS(SelectCharacter, C_SelectCharacter);
};

}
