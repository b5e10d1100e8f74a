#include "framework/entity/Entity.h"

namespace game {

REGISTER_COMPONENT(TMK_Component);
REGISTER_COMPONENT(TMK_UIComponent);
REGISTER_COMPONENT(TMK_ExtendEntity);
REGISTER_COMPONENT(TMK_UIExtendEntity);

void TMK_ExtendEntity::create(Step step) {
    for (int i = 0; i < Components.size(); ++i) {
        auto component = Components[i];
        if (auto* c = skipsDestroyed_ ? component.get() : component.evenIfGone()) (c->*step)();
    }
}

void TMK_ExtendEntity::each(Step step) {
    if (!Components) return;
    for (int i = 0; i < Components.size(); ++i)
        if (auto* c = Components[i].evenIfGone()) (c->*step)();
}

void TMK_ExtendEntity::onCreated() {
    if (!Components) return;
    held_ = List<Ref<TMK_Component>>::empty(Components.size());
    for (auto& c : Components)
        if (auto* component = c.evenIfGone()) {
            component->hold();
            held_.add(c);
        }
    create(&TMK_Component::OnComponentAwake);
    create(&TMK_Component::SocketLink);
    SocketLink();
}

void TMK_ExtendEntity::onFirstFrame() { each(&TMK_Component::OnComponentCreate); }
void TMK_ExtendEntity::onFrame() { each(&TMK_Component::OnComponentUpdate); }

void TMK_ExtendEntity::onDestroyed() {
    if (!Components) return;
    struct LetGo {
        List<Ref<TMK_Component>> held;
        ~LetGo() {
            for (auto& c : held) c.evenIfGone()->letGo();
        }
    } atEnd{held_};
    each(&TMK_Component::SocketUnlink);
    SocketUnlink();
    each(&TMK_Component::OnComponentDestroy);
}

}
