/*
 * Keeps a position counted in rows, which drags, wheel, bar and code move through one glide. After
 * a change, tell brings the bar up to date and runs onMove if the position is a new one. onFrame
 * advances the glide and runs onRest once it has stopped at another place than last time.
 */
#include "engine/ui/Scroller.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Scroller);

void Scroller::setCount(int rows) {
    count_ = std::max(rows, 0);
    setBounds();
}
void Scroller::setRowsInView(float rows) {
    inView_ = std::max(rows, 1.f);
    setBounds();
}

void Scroller::setBounds() {
    if (bar_ && !std::exchange(hearsBar_, true)) bar_->onChange.add({this, &Scroller::followBar});
    // Ten rows with three in view end at position 7; a list that fits stays at 0.
    glide_.high = std::max(0.f, float(count_) - inView_);
    glide_.step = snaps_ ? 1 : 0;
    if (!glide_.isMoving()) glide_.jump(glide_.position);
    tell();
}

void Scroller::scrollTo(int row, float seconds) {
    seconds > 0 ? glide_.moveTo(float(row), seconds) : glide_.jump(float(row));
    tell();
}

void Scroller::followBar(float value) {
    glide_.jump(value * glide_.high);
    tell();
}

void Scroller::tell() {
    if (bar_)
        bar_->show(glide_.high > 0 ? position() / glide_.high : 0, count_ > 0 ? inView_ / float(count_) : 1);
    if (position() == told_) return;
    // Stored before the listeners run, so one that scrolls to the same position again does not
    // start another round.
    told_ = position();
    onMove.run(told_);
}

void Scroller::onPointerPress(const PointerEvent&) { glide_.grab(); }
void Scroller::onPointerRelease(const PointerEvent&) { glide_.letGo(); }
void Scroller::onPointerDragStart(const PointerEvent&) { glide_.grab(); }
void Scroller::onPointerDragEnd(const PointerEvent&) { glide_.letGo(); }

void Scroller::onPointerDrag(const PointerEvent& event) {
    float units = (vertical_ ? event.change.y : -event.change.x) / Ui::current()->scale();
    // With rows of 400, a drag of 200 units is half a row. The lower limit of 1 keeps a row size
    // of 0 from dividing.
    glide_.pull(units / std::max(rowSize_, 1.f));
    tell();
}

void Scroller::onFrame() {
    if (float notches = Ui::current()->pointers().wheelOver(*this))
        glide_.roll(snaps_ ? -notches : -notches * Glide::Notch / std::max(rowSize_, 1.f));
    if (!glide_.isMoving()) return;
    glide_.advance(world().realFrameTime());
    tell();
    if (!glide_.isMoving() && position() != std::exchange(rested_, position()))
        onRest.run(int(std::lround(position())));
}

}
