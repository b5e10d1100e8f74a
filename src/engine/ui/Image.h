#pragma once
#include "engine/draw/Style.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace engine {

// Along a side or round, and from where it begins.
ENUM(FillWay, uint8_t, Right, Left, Up, Down, Clockwise, CounterClockwise);

// A surface in one of the styles of content, or a picture, or a picture in the outline of a style.
class Image : public Graphic {
    COMPONENT(Image, Graphic);

public:
    const Ref<Sprite>& picture() const { return picture_; }
    void setPicture(Ref<Sprite> picture) { picture_ = std::move(picture); }
    const Text& style() const { return style_; }
    void setStyle(Text style) { style_ = std::move(style); }

    // How much of it shows; always 0 to 1, so a countdown ends at exactly 0 or 1.
    float fill() const { return fill_; }
    void setFill(float part) { fill_ = clamp01(part); }
    FillWay fillWay() const { return fillWay_; }

    // Makes the widget as large as its picture.
    void setNativeSize();

    // Below 1 in states that its style has no look for.
    float opacityIn(WidgetState state);
    Vec2 preferredSize(float width = 0) override;
    void draw(Painter& painter, const Showing& look) override;
    bool setFromContent(std::string_view word, std::string_view value) override;

private:
    PRIVATE_FIELD(picture_, Ref<Sprite>);
    PRIVATE_FIELD(style_, Text);
    PRIVATE_FIELD_WITH(fill_, 1, float);
    PRIVATE_FIELD(fillWay_, FillWay);

    void findStyles();
    // Found for this name, with the parts that sliders and switches move.
    Text foundFor_;
    const StyleSet *surface_ = nullptr, *bar_ = nullptr, *knob_ = nullptr;
};

}
