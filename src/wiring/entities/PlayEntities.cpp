/*
 * Registers the five entities of PlayEntities.h, which add no connections of their own.
 */
#include "wiring/entities/PlayEntities.h"

namespace game {

REGISTER_COMPONENT(E_LBattle);
REGISTER_COMPONENT(E_LPVE);
REGISTER_COMPONENT(E_LSelectMap);
REGISTER_COMPONENT(E_LPopupTrialMap);
REGISTER_COMPONENT(E_LBattleResult);

}
