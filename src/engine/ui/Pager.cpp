/*
 * Lays pages out in a row each late frame from the position of a Scroller, which counts in pages.
 * Turning a toggle on sends the Scroller to its page; a change of the nearest page turns that
 * page's toggle on and runs the listeners.
 */
#include "engine/ui/Pager.h"
#include "engine/scene/World.h"
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Pager);

void Pager::goTo(int page, float seconds) { scroller()->scrollTo(page, seconds); }

void Pager::removePage(int page) {
    for (auto& parent : {pages_, toggles_})
        if (parent && page >= 0 && page < parent->childCount()) world().destroyNow(parent->child(page));
}

void Pager::hearToggles() {
    if (!toggles_) return;
    for (auto& child : toggles_->children()) {
        auto toggle = child ? child->get<Toggle>() : nullptr;
        if (!toggle || std::count(heard_.begin(), heard_.end(), toggle)) continue;
        heard_.push_back(toggle);
        toggle->onChange.add([self = Ref(this), child](bool on) {
            // Read when the toggle fires, since removing pages shifts the indices.
            if (on && self && child && child->siblingIndex() != self->page_)
                self->goTo(child->siblingIndex());
        });
    }
}

// Pages and toggles may come and go at any time.
void Pager::onLateFrame() {
    auto* view = Rectangle::of(*object());
    if (!view) return;
    hearToggles();
    auto scroller = this->scroller();
    scroller->setRowSize(view->size().x);
    if (scroller->count() != count()) scroller->setCount(count());
    // With a width of 400 and position 1.25, page 1 stands at -100 and page 2 at 300.
    for (int i = 0; i < count(); ++i)
        if (auto* page = Rectangle::of(*pages_->child(i)))
            page->setAnchoredPosition(
                {(float(i) - scroller->position()) * view->size().x, page->anchoredPosition().y});
    int now = int(std::lround(scroller->position()));
    if (now == page_) return;
    // Set before the toggle is turned on, or its listener would call goTo.
    page_ = now;
    if (toggles_ && now < toggles_->childCount())
        if (auto toggle = toggles_->child(now)->get<Toggle>()) toggle->setOn(true);
    onPage.run(now);
}

}
