#pragma once
#include "engine/ui/Glide.h"
#include "engine/ui/ScrollBar.h"

namespace engine {

// A window on something larger: its child `content`, which the player drags along. Put a Clip beside it.
class ScrollPanel : public Component {
    COMPONENT(ScrollPanel, Component);
    FIELD(onDragStart, ListenerList<>);
    FIELD(onScroll, ListenerList<Vec2>);

public:
    const Ref<Rectangle>& content() const { return content_; }
    // How far it is scrolled, 0 to 1 from the left and from the top. Where all fits, it stays at 0.
    Vec2 position() const;
    void setPosition(Vec2 position);
    void scrollTo(Vec2 position, float seconds);

    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override;
    void onLateFrame() override;

private:
    bool scrolls(int side) const { return side == 0 ? horizontal_ : vertical_; }
    Vec2 contentSize() const;  // as it is scaled
    void measure();
    void place();
    void followBar(float value);

    PRIVATE_FIELD(content_, Ref<Rectangle>);
    PRIVATE_FIELD(horizontal_, bool);
    PRIVATE_FIELD_WITH(vertical_, true, bool);
    PRIVATE_FIELD(bar_, Ref<ScrollBar>);
    Glide glides_[2];  // units from the left and from the top
    Vec2 placed_{0};
    bool hearsBar_ = false;

public:
    // ---- not used by the game
    void setContent(Ref<Rectangle> content) { content_ = std::move(content); }
};

}
