/*
 * Moves the content behind the view with two glides, which count units from the left and from the
 * top. measure sets how far they may go, pointers, wheel, bar and code move them, and place
 * carries their positions over to the content and the bar and runs onScroll. Each late frame does
 * all of this anew, so changed sizes take effect there.
 */
#include "engine/ui/ScrollPanel.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(ScrollPanel);

Vec2 ScrollPanel::contentSize() const { return content_->size() * Vec2(content_->object()->localScale()); }

// What does not fit can be scrolled away.
void ScrollPanel::measure() {
    auto* view = Rectangle::of(*object());
    if (!view || !content_) return;
    for (int side : {0, 1}) {
        // Content 1000 high in a view of 400 leaves 600 to scroll; what fits leaves 0.
        glides_[side].high = scrolls(side) ? std::max(0.f, contentSize()[side] - view->size()[side]) : 0;
        glides_[side].reach = view->size()[side] * .3f;
    }
    // The flag lets the panel join the bar's listeners only once, though measure runs in each
    // frame.
    if (bar_ && !std::exchange(hearsBar_, true)) bar_->onChange.add({this, &ScrollPanel::followBar});
}

void ScrollPanel::place() {
    auto* view = Rectangle::of(*object());
    if (!view || !content_) return;
    // The content's upper left corner, seen from that of the view.
    Area own = view->area(), inner = content_->area();
    Vec2 scale(content_->object()->localScale());
    // y points up, so scrolling down raises the content. With the view's top at 200, the content's
    // pivot on its own top edge and 150 scrolled, the content goes to 350.
    Vec2 corner(own.x - glides_[0].position - inner.x * scale.x,
                own.y + own.h + glides_[1].position - (inner.y + inner.h) * scale.y);
    Vec3 at = content_->object()->localPosition();
    // A side that does not scroll keeps the place it was given elsewhere.
    for (int side : {0, 1})
        if (scrolls(side)) at[side] = corner[side];
    content_->object()->setLocalPosition(at);
    Vec2 now(glides_[0].position, glides_[1].position);
    if (bar_) {
        int side = vertical_ ? 1 : 0;
        auto& glide = glides_[side];
        // show does not run onChange, so this does not come back through followBar.
        bar_->show(glide.high > 0 ? glide.position / glide.high : 0,
                   view->size()[side] / std::max(contentSize()[side], 1.f));
    }
    if (now != std::exchange(placed_, now)) onScroll.run(position());
}

Vec2 ScrollPanel::position() const {
    auto part = [](const Glide& glide) { return glide.high > 0 ? clamp01(glide.position / glide.high) : 0; };
    return {part(glides_[0]), part(glides_[1])};
}

void ScrollPanel::setPosition(Vec2 position) { scrollTo(position, 0); }
void ScrollPanel::scrollTo(Vec2 position, float seconds) {
    // Positions are parts of the way, so the way must be known before they are turned into units.
    measure();
    for (int side : {0, 1}) glides_[side].moveTo(position[side] * glides_[side].high, seconds);
    place();
}
void ScrollPanel::followBar(float value) {
    setPosition(vertical_ ? Vec2(position().x, value) : Vec2(value, 0));
}

void ScrollPanel::onPointerPress(const PointerEvent&) {
    for (auto& glide : glides_) glide.grab();
}
void ScrollPanel::onPointerRelease(const PointerEvent&) {
    for (auto& glide : glides_) glide.letGo();
}
void ScrollPanel::onPointerDragStart(const PointerEvent& event) {
    // The press may have gone to a button on the content, so the glides are grabbed here as well.
    onPointerPress(event);
    onDragStart.run();
}
void ScrollPanel::onPointerDragEnd(const PointerEvent& event) { onPointerRelease(event); }

void ScrollPanel::onPointerDrag(const PointerEvent& event) {
    // From pixels to units of the design. The content follows the finger: to the right means less
    // from the left, upward means more from the top.
    Vec2 units = event.change / Ui::current()->scale();
    if (horizontal_) glides_[0].pull(-units.x);
    if (vertical_) glides_[1].pull(units.y);
    place();
}

void ScrollPanel::onLateFrame() {
    measure();
    if (float notches = Ui::current()->pointers().wheelOver(*this))
        glides_[vertical_ ? 1 : 0].roll(-notches * Glide::Notch);
    for (auto& glide : glides_) glide.advance(world().realFrameTime());
    place();
}

}
