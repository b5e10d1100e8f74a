#pragma once
#include "engine/ui/Scroller.h"
#include "engine/ui/Toggle.h"

namespace engine {

// Pages side by side, one in view, moved by the Scroller on the same object. Its pages are the children of
// its child Pages. A toggle for each, the children of Toggles, tells which one is in view, and brings it
// there when it is turned on.
class Pager : public Component {
    COMPONENT(Pager, Component);
    FIELD(onPage, ListenerList<int>);  // another page is nearest to the middle

public:
    int page() const { return page_; }
    int count() const { return pages_ ? pages_->childCount() : 0; }
    void goTo(int page, float seconds = 0.3f);
    void removePage(int page);  // with its toggle

    void onLateFrame() override;

private:
    Ref<Scroller> scroller() const { return object()->getOrAdd<Scroller>(); }
    void hearToggles();

    PRIVATE_FIELD(pages_, Ref<SceneObject>);
    PRIVATE_FIELD(toggles_, Ref<SceneObject>);
    int page_ = 0;
    std::vector<Ref<Toggle>> heard_;
};

}
