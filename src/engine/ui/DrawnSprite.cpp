/*
 * Reads a picture described by the lines of an outline into layers, and draws them over each other
 * into the area asked for. read gathers neighbouring flat shapes into one layer and leaves other
 * lines to readLayer; draw cuts off what the fill leaves out and has drawLayer scale each layer to
 * the area. Flat shapes, models and scenes become pixels for the size at hand: flat ones are kept
 * in their layer, the others come from the portraits of the Ui.
 */
#include "engine/ui/DrawnSprite.h"
#include "engine/Log.h"
#include "engine/draw/FieldReader.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Model.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Portraits.h"
#include "engine/draw/StillScene.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include <bit>

namespace engine {

// ---- reading

Ref<DrawnSprite> DrawnSprite::read(const Outline& node, std::string_view file, Problems& problems) {
    auto sprite = make<DrawnSprite>();
    for (auto& line : node.nodes)
        if (line.name == "Picture") {
            FieldReader fields(line, file, problems);
            fields.pair("size", sprite->size_);
            fields.finish();
        } else if (FlatDrawing::isShape(line.name) && !line.find("style")) {
            // Those that follow each other are one layer.
            auto& layers = sprite->layers_;
            // A layer of another kind in between starts a new flat one, so that the order of the
            // lines stays the order of drawing.
            if (layers.empty() || layers.back().kind != Layer::Kind::Flat)
                layers.push_back({.kind = Layer::Kind::Flat});
            layers.back().flat.read(line, file, problems);
        } else if (auto layer = readLayer(line, file, problems))
            sprite->layers_.push_back(std::move(*layer));
    return sprite;
}

std::optional<DrawnSprite::Layer> DrawnSprite::readLayer(const Outline& line, std::string_view file,
                                                         Problems& problems) {
    // Place, size and color are read for every kind; finish comes last, once the fields of the
    // kind have been read too.
    FieldReader fields(line, file, problems);
    Layer layer{};
    fields.pair("at", layer.at);
    fields.pair("size", layer.size);
    fields.color("color", layer.color);
    // A Shape without a style does not get here, as read puts it into a flat layer.
    if (line.name == "Shape") {
        layer.kind = Layer::Kind::Surface;
        fields.text("style", layer.name);
    } else if (line.name == "Icon") {
        layer.kind = Layer::Kind::Text;
        if (fields.text("name", layer.name)) {
            // Without a current Ui there are no fonts to ask, so the name goes unchecked.
            if (Ui::current() && Ui::current()->fonts().icon(layer.name).empty())
                fields.problem("there is no icon " + layer.name);
            // Written as a tag within a text, so an icon and a plain text are drawn by the same
            // code.
            layer.name = "<icon=" + layer.name + ">";
        } else
            fields.text("text", layer.name);
        fields.text("font", layer.font);
    } else if (line.name == "Model") {
        layer.kind = Layer::Kind::Model;
        fields.text("name", layer.name);
        fields.triple("turn", layer.turn);
        fields.number("zoom", layer.zoom);
    } else if (line.name == "Scene") {
        layer.kind = Layer::Kind::Scene;
        // File and line tell the scenes apart when scenePicture asks the portraits for one.
        layer.name = std::string(file) + ":" + std::to_string(line.line);
        // Only the outline is kept; the scene itself is built from it in scenePicture.
        layer.scene = line;
    } else {
        fields.problem("a picture has no " + line.name);
        return {};
    }
    fields.finish();
    return layer;
}

// ---- drawing

// A small picture that grows or shrinks would need a new portrait in every frame.
static glm::ivec2 inSteps(Vec2 pixels) {
    // Up to 256 pixels, the longer side is rounded up to a power of two, at least 32, and the
    // other keeps the proportion: 100 x 50 becomes 128 x 64, and so does 90 x 45. No side falls
    // below 1. Larger pictures get their exact size.
    const float longer = std::max(pixels.x, pixels.y);
    if (longer > 256) return glm::ceil(pixels);
    return glm::max(glm::round(pixels / longer * float(std::bit_ceil(unsigned(std::max(longer, 32.f))))),
                    1.f);
}

void DrawnSprite::draw(Painter& painter, const Shown& shown) const {
    // What is only partly there shows through a window of that size.
    Area window = shown.area;
    float part = shown.fill.part;
    // The window keeps the side that the fill starts from. With a part of .25 and a width of 200,
    // Left moves x by 150 and then shares the width of 50 with Right.
    switch (shown.fill.way) {
    case Fill::Way::Left:
        window.x += window.w * (1 - part);
        [[fallthrough]];
    case Fill::Way::Right:
        window.w *= part;
        break;
    case Fill::Way::Down:
        window.y += window.h * (1 - part);
        [[fallthrough]];
    default:
        window.h *= part;
    }
    // The outline is given the fill itself, so it is painted before the window is set.
    if (shown.outline) painter.shape(*shown.outline, shown.area, {}, shown.fill);
    if (part < 1) painter.pushClip(window);
    for (auto& layer : layers_) drawLayer(layer, painter, shown);
    if (part < 1) painter.popClip();
}

void DrawnSprite::drawLayer(const Layer& layer, Painter& painter, const Shown& shown) const {
    auto* ui = Ui::current();
    // Places and sizes are parts of the area. In one of 200 x 100 at 0,0, a layer with at=.25,0
    // and size=.5,.5 measures 100 x 50 and has its corner at 100,25.
    Vec2 whole(shown.area.w, shown.area.h), size = whole * layer.size;
    Vec2 corner = shown.area.middle() + whole * layer.at - size / 2.f;
    Area area{corner.x, corner.y, size.x, size.y};
    Color color = layer.color * shown.tint;
    // Rounded up, so that a picture never has fewer pixels than its area covers.
    glm::ivec2 pixels(glm::ceil(size * shown.pixels));
    switch (layer.kind) {
    case Layer::Kind::Surface:
        if (auto* style = ui->styles().find(layer.name)) painter.shape(style->plain, area, color);
        break;
    case Layer::Kind::Flat:
        // An area without width or height has no pixels to make a picture of.
        if (std::min(pixels.x, pixels.y) > 0) painter.picture(flatPicture(layer, pixels), area, color);
        break;
    case Layer::Kind::Text: {
        // The letters take .8 of the layer's height: 40 for a height of 50.
        TextStyle style{.family = ui->fonts().family(layer.font), .size = size.y * .8f, .smallest = 1};
        painter.text(*ui->fonts().layout(layer.name, style, size), area, {.color = color, .shadow = 0});
        break;
    }
    case Layer::Kind::Model: {
        auto* models = Scenery::get().models;
        // With no models, no portraits or an unknown name, the layer is left out.
        auto model = models && ui->portraits ? models->find(layer.name) : nullptr;
        if (model && std::min(pixels.x, pixels.y) > 0)
            painter.picture(
                *ui->portraits->of(*model, inSteps(size * shown.pixels), {layer.turn, layer.zoom}), area,
                color);
        break;
    }
    case Layer::Kind::Scene:
        // A scene is asked for in its exact size, not in steps as a model is.
        if (ui->portraits && std::min(pixels.x, pixels.y) > 0)
            painter.picture(*scenePicture(layer, pixels), area, color);
        break;
    }
}

std::shared_ptr<Picture> DrawnSprite::scenePicture(const Layer& layer, glm::ivec2 pixels) {
    auto& scenery = Scenery::get();
    // The function captures by reference, so it has to run before this call returns. What is wrong
    // in the scene is logged, and the scene is returned all the same.
    return Ui::current()->portraits->of(layer.name, pixels, scenery.quality, [&] {
        core::Problems problems;
        StillScene scene(layer.scene, layer.name, *scenery.models, *scenery.effects, problems);
        for (auto& problem : problems.lines()) Log::error(problem);
        return scene;
    });
}

const Picture& DrawnSprite::flatPicture(const Layer& layer, glm::ivec2 pixels) {
    // Keeps up to four sizes for each layer. A fifth pushes out the one that was added first, even
    // if it was used last. The cache is mutable because drawing is const.
    auto& drawn = layer.drawn;
    auto known = std::find_if(drawn.begin(), drawn.end(), [&](auto& d) { return d.first == pixels; });
    if (known == drawn.end()) {
        if (drawn.size() >= 4) drawn.erase(drawn.begin());
        drawn.emplace_back(pixels, std::make_shared<Picture>(pixels.x, pixels.y, layer.flat.pixels(pixels)));
        known = drawn.end() - 1;
    }
    return *known->second;
}

}
