#pragma once
#include "engine/ui/Image.h"

namespace engine {

// A model of content as a still picture, as large as its rectangle: goods on cards, weapons in lists.
class Portrait : public Image {
    COMPONENT(Portrait, Image);

public:
    const Text& model() const { return model_; }
    void setModel(Text name) { model_ = std::move(name); }

    void draw(Painter& painter, const Showing& look) override;

private:
    PRIVATE_FIELD(model_, Text);
    PRIVATE_FIELD_WITH(turn_, (Vec3(24, 10, 0)), Vec3);  // heading, how far from above, tilt; degrees
    PRIVATE_FIELD_WITH(zoom_, 1, float);

    void makePicture(glm::ivec2 pixels);
    Text shown_;
    glm::ivec2 pixels_{0};
};

}
