#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include "tools/look/Look.h"

using namespace engine;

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
    Assets assets("build/shipped/built-in.package");
    auto screen = resources().load<SceneObject>(name);
    auto picture = resources().load<Sprite>(name);
    if (!screen && !picture) return false;
    auto canvas = world.create("Canvas");
    canvas->add<Canvas>();
    if (screen) {
        world.instantiate(screen, canvas.get());
    } else {
        auto shown = world.create("Picture", canvas.get());
        shown->add<Rectangle>()->fillParent();
        shown->add<Image>()->setPicture(picture);
    }
    for (int i = 0; i < 60; ++i) world.runFrame(1. / 60);
    ui.draw(look.painter);
    return true;
}
