/*
 * Turns what the pointers do into the look of a control during a canvas pass. The look and the
 * value serve only the graphics of its own object, while the fading and the shrinking change
 * opacity and placement for everything below it too.
 */
#include "engine/ui/Control.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Control);

static constexpr float FadedOpacity = .45f;  // of what cannot be used and has no image

Rectangle& Control::rectangle() const {
    auto* own = Rectangle::of(*object());  // asked for very often, and much faster than a search
    return own ? *own : *object()->getOrAdd<Rectangle>();
}

// Starts at the object itself and goes up to the root; a disabled group forbids nothing.
bool Control::canBeUsed() const {
    if (!interactable_ || !isRunning()) return false;
    for (auto* o = object(); o; o = o->parent())
        if (auto group = o->get<OpacityGroup>(); group && group->isEnabled() && !group->isInteractable())
            return false;
    return true;
}

WidgetState Control::state() const {
    Ui* ui = Ui::current();
    if (!ui) return {};
    return {.over = ui->pointers().isOver(*object()), .down = ui->pointers().isPressed(*this)};
}

void Control::onCanvasPass(CanvasPass& pass) {
    if (!isRunning()) return;
    auto& look = pass.state.look;
    look = state();
    pass.state.value = shownValue();
    if (!(interactable_ && pass.state.interactable)) {
        // Clearing down also lets a control that is switched off while pressed grow back.
        look.over = look.down = false;
        look.off = true;
        auto image = object()->get<Image>();
        if (fadesWhenOff()) pass.state.opacity *= image ? image->opacityIn(look) : FadedOpacity;
    }
    giveWay(pass, look.down);
}

// What is pressed shrinks a little in 60 ms, and comes back in 120 ms.
void Control::giveWay(CanvasPass& pass, bool down) {
    // Passes that draw nothing advance by 0, so they use the present size without moving it on.
    if (pass.advance() > 0) given_ = moveToward(given_, down ? 1 : 0, pass.advance() / (down ? .06f : .12f));
    if (given_ == 0) return;
    Area area = rectangle().area();
    float size = 1 - .04f * given_;
    auto& place = pass.state.place;
    // Read from the right: the middle goes to the origin, is scaled there and moved back, so the
    // control shrinks around its middle. Fully pressed, a width of 200 becomes 192.
    place = place * Placement::moved(area.middle()) * Placement::scaled({size, size}) *
            Placement::moved(-area.middle());
}

}
