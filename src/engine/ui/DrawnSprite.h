#pragma once
#include "engine/draw/FlatDrawing.h"
#include "engine/ui/Sprite.h"

namespace engine {

// A picture that content describes instead of painting it; sharp at any size. Read from content/pictures:
//
//     - Sprite/Item/Gold
//       Picture size=256,256              as which it counts, in pixels; 256 x 256 without this line
//       Shape style=chip                  a surface of content/styles
//       Shape color=#d9a441 at=0,-.2 size=1,.3    also Disc, Star and Polygon: src/engine/draw/FlatDrawing.h
//       Icon name=coin color=#ffcf6a      a sign, or text="x2" font=title
//       Model name=GoldPile turn=24,10,0  a thing of content/models
//       Scene                             a whole scene; below it stands what StillScene.h lists
//
// Lines lie over each other. Each may have at=RIGHT,UP (of its middle, from that of the picture) and
// size=WIDTH,HEIGHT, in parts of the picture.
class DrawnSprite : public Sprite {
public:
    static Ref<DrawnSprite> read(const Outline& node, std::string_view file, Problems& problems);

    Vec2 size() const override { return size_; }
    void draw(Painter& painter, const Shown& shown) const override;

private:
    struct Layer {
        enum class Kind { Surface, Flat, Text, Model, Scene } kind;
        std::string name;  // of the style or model, or the text
        Vec2 at{0}, size{1};
        Color color;
        std::string font = "bold";
        Vec3 turn{24, 10, 0};
        float zoom = 1;
        FlatDrawing flat;
        core::Outline scene;
        // Pictures of the flat shapes, in the sizes that were last asked for.
        mutable std::vector<std::pair<glm::ivec2, std::shared_ptr<Picture>>> drawn;
    };
    static std::optional<Layer> readLayer(const Outline& line, std::string_view file, Problems& problems);
    void drawLayer(const Layer& layer, Painter& painter, const Shown& shown) const;
    static std::shared_ptr<Picture> scenePicture(const Layer& layer, glm::ivec2 pixels);
    static const Picture& flatPicture(const Layer& layer, glm::ivec2 pixels);

    Vec2 size_{256};
    std::vector<Layer> layers_;
};

}
