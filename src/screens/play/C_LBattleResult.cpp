#include "framework/entity/Entity.h"
#include "wiring/holders/PlayHolders.h"

namespace game {

// It only holds the messages of its layer, which nothing opens: a battle shows its own result
// (battle/results).
class C_LBattleResult : public TMK_UIComponent {
    COMPONENT(C_LBattleResult, TMK_UIComponent);
    INPUTS(SocketI_BattleResult);
    OUTPUTS(SocketO_BattleResult);
};
REGISTER_COMPONENT(C_LBattleResult);

}
