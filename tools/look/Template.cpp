/*
 * Shows one piece of packed content by name, in a small world of its own. drawTemplate loads the
 * name both as a template and as a picture, puts what it finds on a canvas, lets the world run and
 * draws the result. For a template it then walks the page and prints which parts are still empty
 * or hidden.
 */
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/MessageList.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include "tools/look/Look.h"

using namespace engine;

namespace {

// Goes down through active children only. A hidden child is named once and its own children are
// skipped, since they cannot show while it is off.
void collectHidden(const SceneObject& object, std::string& names) {
    for (auto& child : object.children())
        if (child->isSelfActive())
            collectHidden(*child, names);
        else
            names += " " + child->name().str();
}

// The game's code has nothing to show here, so a page may look empty: this says what is missing.
void tellWhatIsMissing(const SceneObject& page) {
    // Each test adds 0 or 1. An image counts as empty only if it has neither picture nor style,
    // and both kinds of list share one count.
    int texts = 0, pictures = 0, lists = 0;
    for (auto& label : page.getAllBelow<Label>()) texts += label->text().isEmpty();
    for (auto& image : page.getAllBelow<Image>()) pictures += !image->picture() && image->style().isEmpty();
    for (auto& list : page.getAllBelow<Carousel>()) lists += list->cells().empty();
    for (auto& list : page.getAllBelow<MessageList>()) lists += list->visibleCells().empty();
    std::string empty;
    for (auto [count, what] : {std::pair{texts, " texts"}, {pictures, " pictures"}, {lists, " lists"}})
        if (count > 0) empty += (empty.empty() ? " " : ", ") + std::to_string(count) + what;
    if (!empty.empty()) std::printf("empty until the game fills them:%s\n", empty.c_str());
    std::string hidden;
    collectHidden(page, hidden);
    if (!hidden.empty()) std::printf("hidden until the game shows them:%s\n", hidden.c_str());
}

}

// A picture, or a template as it opens, a moment later. It comes from the package that `tools/build content`
// makes.
bool drawTemplate(Look& look, const std::string& name) {
    World world;
    Input input;
    Ui ui(look.fonts, look.styles, look.device.size());
    ui.portraits = &look.portraits;
    ui.finisher = &look.finisher;
    Scenery::get().models = &look.models;
    Scenery::get().effects = &look.effects;
    // The path is relative, so the tool has to be started from the folder that holds build/.
    Assets assets("build/shipped/built-in.package");
    auto screen = resources().load<SceneObject>(name);
    auto picture = resources().load<Sprite>(name);
    if (!screen && !picture) return false;
    auto canvas = world.create("Canvas");
    canvas->add<Canvas>();
    Ref<SceneObject> page;
    // If the name fits both, the template wins. For a picture, page stays null and no report is
    // printed.
    if (screen) {
        page = world.instantiate(screen, canvas.get());
    } else {
        auto shown = world.create("Picture", canvas.get());
        shown->add<Rectangle>()->fillParent();
        shown->add<Image>()->setPicture(picture);
    }
    // Sixty steps of a sixtieth make one second of world time, however long they take to compute.
    for (int i = 0; i < 60; ++i) world.runFrame(1. / 60);
    ui.draw(look.painter);
    if (page) tellWhatIsMissing(*page);
    return true;
}
