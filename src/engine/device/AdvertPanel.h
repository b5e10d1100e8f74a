#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

// What the player sees of a stand-in advert: how long it still lasts, and a button that closes it at any
// time. Escape does so only once it has been watched to its end: nobody is to lose the reward by it.
class AdvertPanel : public Component {
    COMPONENT(AdvertPanel, Component);
    FIELD(time, Ref<Label>);
    FIELD(bar, Ref<Image>);
    FIELD(closeBtn, Ref<Button>);
    FIELD(watching, Ref<SceneObject>);  // shown until it has been watched to its end,
    FIELD(earned, Ref<SceneObject>);    // and from then on

public:
    void show(float left, float length);
    bool isClosed() const { return closed_; }
    void close() { closed_ = true; }

private:
    bool closed_ = false;
};

}
