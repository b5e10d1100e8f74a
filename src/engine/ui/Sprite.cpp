/*
 * Draws its part of a picture and gives that part's size in pixels; without a picture it draws
 * nothing and its size is zero.
 */
#include "engine/ui/Sprite.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"

namespace engine {

Vec2 Sprite::size() const {
    return picture_ ? Vec2(picture_->width() * part_.w, picture_->height() * part_.h) : Vec2(0);
}

void Sprite::draw(Painter& painter, const Shown& shown) const {
    if (picture_) painter.picture(*picture_, shown.area, shown.tint, shown.fill, part_, shown.outline);
}

}
