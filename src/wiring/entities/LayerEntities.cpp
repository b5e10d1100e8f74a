/*
 * Registers the busy overlay and the user record, each with a single part.
 */
#include "wiring/entities/LayerEntities.h"

namespace game {

REGISTER_COMPONENT(E_LLoading);
REGISTER_COMPONENT(E_UserInfo);

}
