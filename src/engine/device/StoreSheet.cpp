#include "engine/device/StoreSheet.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_COMPONENT(StoreSheet, OPERATION(buy), OPERATION(cancel));

void StoreSheet::answer(bool buys) {
    destroy(Ref<SceneObject>(object()));
    std::exchange(answered, nullptr)(buys);
}

}
