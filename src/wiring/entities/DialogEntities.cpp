/*
 * Registers the dialog entities, each of which has a single part and no message table here.
 */
#include "wiring/entities/DialogEntities.h"

namespace game {

REGISTER_COMPONENT(E_LQuest);
REGISTER_COMPONENT(E_LTutorial);
REGISTER_COMPONENT(E_LPopupOk);
REGISTER_COMPONENT(E_LPopupConfirm);
REGISTER_COMPONENT(E_LPopupChangeQuest);
REGISTER_COMPONENT(E_LPopupDailyQuest);
REGISTER_COMPONENT(E_LPopupRating);

}
