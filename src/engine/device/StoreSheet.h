#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

namespace engine {

// What the stand-in store asks before it sells, as a phone's store does.
class StoreSheet : public Component {
    COMPONENT(StoreSheet, Component);
    FIELD(product, Ref<Label>);
    FIELD(price, Ref<Label>);

public:
    Action<void(bool)> answered;

    void buy() { answer(true); }
    void cancel() { answer(false); }

private:
    void answer(bool buys);
};

}
