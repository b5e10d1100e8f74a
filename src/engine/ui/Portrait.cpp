/*
 * Has a model drawn as a still picture in the widget's size in screen pixels and shows it as an
 * Image. draw makes a new picture only when the model's name or that size differs from the last
 * one.
 */
#include "engine/ui/Portrait.h"
#include "engine/draw/Model.h"
#include "engine/draw/Portraits.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Portrait);

void Portrait::draw(Painter& painter, const Showing& look) {
    glm::ivec2 pixels(glm::round(rectangle().size() * look.pixels));
    if (!(shown_ == model_) || pixels != pixels_) makePicture(pixels);
    Image::draw(painter, look);
}

void Portrait::makePicture(glm::ivec2 pixels) {
    auto* portraits = Ui::current()->portraits;
    auto* models = Scenery::get().models;
    if (!portraits || !models || std::min(pixels.x, pixels.y) < 1) return;
    // Noted before the search, so a name that finds nothing is not looked up again in each draw.
    shown_ = model_;
    pixels_ = pixels;
    auto model = model_.isEmpty() ? nullptr : models->find(model_.view());
    setPicture(model ? make<Sprite>(portraits->of(*model, pixels, {turn_, zoom_})) : nullptr);
}

}
