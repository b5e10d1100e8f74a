/*
 * Draws a widget as a picture or a styled surface, cut to the filled part, and lays a bar and a
 * knob over it where its control has a value. Drawing and the question for opacity both look the
 * styles up by name first, and keep them until the name changes.
 */
#include "engine/ui/Image.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Image);

void Image::setNativeSize() {
    if (picture_) rectangle().setSize(picture_->size());
}

Vec2 Image::preferredSize(float) { return picture_ ? picture_->size() : Vec2(0); }

void Image::findStyles() {
    // A name that finds nothing is remembered as well, so it is not searched for again in each
    // frame.
    if (style_ == foundFor_) return;
    foundFor_ = style_;
    auto find = [&](const char* part) {
        return style_.isEmpty() ? nullptr : Ui::current()->styles().find(style_.str() + part);
    };
    surface_ = find("");
    bar_ = find("-fill");
    knob_ = find("-knob");
}

float Image::opacityIn(WidgetState state) {
    findStyles();
    return surface_ ? surface_->opacityIn(state) : StyleSet().opacityIn(state);
}

bool Image::setFromContent(std::string_view word, std::string_view value) {
    // Only a check: a good style gives false, too, as the word is not used up here.
    if (word == "style" && Ui::current() && !Ui::current()->styles().find(value)) throw Fault("is no style");
    return false;
}

void Image::draw(Painter& painter, const Showing& look) {
    findStyles();
    Area area = rectangle().area();
    Fill fill{Fill::Way(fillWay_), fill_};
    const Style* style = surface_ ? &surface_->in(look.state) : nullptr;
    if (picture_)
        picture_->draw(painter, {area, color(), fill, style, look.pixels});
    else if (style)
        painter.shape(*style, area, color(), fill);
    if (look.value < 0) return;
    if (bar_) painter.shape(bar_->in(look.state), area, color(), {Fill::Way::Right, look.value});
    if (knob_) {
        float size = knob_->plain.knob, way = std::max(0.f, area.w - area.h);
        // The knob's middle stays half a height away from both ends: at 100 by 20 it has 80 to
        // travel, and a value of .25 puts it at 10 + 20 = 30. Where the area is higher than wide,
        // it stays in the centre.
        Vec2 middle{area.x + (area.w - way) / 2 + way * look.value, area.y + area.h / 2};
        painter.shape(knob_->in(look.state), {middle.x - size / 2, middle.y - size / 2, size, size}, color());
    }
}

}
