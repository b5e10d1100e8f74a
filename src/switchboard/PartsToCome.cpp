#include "framework/entity/Entity.h"
#include "wiring/holders/ArsenalHolders.h"
#include "wiring/holders/CampaignHolders.h"
#include "wiring/holders/DialogHolders.h"
#include "wiring/holders/GearHolders.h"
#include "wiring/holders/LoadoutHolders.h"
#include "wiring/holders/MailHolders.h"
#include "wiring/holders/MainMenuHolders.h"
#include "wiring/holders/PlayHolders.h"
#include "wiring/holders/RewardHolders.h"
#include "wiring/holders/ServiceHolders.h"
#include "wiring/holders/ShopHolders.h"
#include "wiring/holders/SocialHolders.h"
#include "wiring/holders/StartUpHolders.h"
#include "wiring/holders/TopBarHolders.h"

// Components that are still being built. Here they have their messages, so that their screens can be opened
// and connected; nobody answers yet. Whoever builds one takes its line out.
namespace game {

#define TO_COME(name, inputs, outputs)                                                                       \
    class name : public TMK_UIComponent {                                                                    \
        COMPONENT(name, TMK_UIComponent);                                                                    \
        INPUTS(inputs);                                                                                      \
        OUTPUTS(outputs);                                                                                    \
    };                                                                                                       \
    REGISTER_COMPONENT(name)
#define ONLY_SPEAKS(name, outputs)                                                                           \
    class name : public TMK_UIComponent {                                                                    \
        COMPONENT(name, TMK_UIComponent);                                                                    \
        OUTPUTS(outputs);                                                                                    \
    };                                                                                                       \
    REGISTER_COMPONENT(name)

// ---- start

// ---- main menu
TO_COME(C_TurretRender, SocketI_CharacterRender, SocketO_CharacterRender);

// ---- top bar and small layers

// ---- messages, quests and tutorial

// ---- mode and map
TO_COME(C_LPVE, SocketI_LPVE, SocketO_LPVE);
TO_COME(C_LBattleResult, SocketI_BattleResult, SocketO_BattleResult);

// ---- campaign

// ---- arsenal and accessories

// ---- loadout and upgrades

// ---- rewards

// ---- other players

}
