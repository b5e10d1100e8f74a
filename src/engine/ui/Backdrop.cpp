/*
 * Takes a softened copy of the painter's target on the first draw after activation, or when the
 * screen size has changed, and paints that copy from then on.
 */
#include "engine/ui/Backdrop.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PictureFinisher.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Backdrop);

// Without a copy for the current screen, what lies below is still needed, as draw will copy it.
bool Backdrop::hidesAllBelow() const { return copy_ && screen_ == Ui::current()->screen() && color().a >= 1; }

void Backdrop::draw(Painter& painter, const Showing&) {
    Ui& ui = *Ui::current();
    if (!ui.finisher) return;
    if (!copy_ || screen_ != ui.screen()) {
        if (painter.isComparing()) return painter.changeAll();  // there is nothing to copy yet
        // Drawing still held back has to reach the target before it is copied.
        painter.flush();
        copy_ = ui.finisher->softCopy(painter.target());
        screen_ = ui.screen();
    }
    painter.picture(*copy_, rectangle().area(), color());
}

}
