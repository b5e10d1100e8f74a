#include "engine/content/TextTemplates.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include "tools/look/Look.h"

using namespace engine;

// A screen as it opens, with its stand-ins and before any code has changed it.
bool drawTemplate(Look& look, const std::string& name) {
    World world;
    Input input;
    Ui ui(look.fonts, look.styles, look.device.size());
    ui.portraits = &look.portraits;
    ui.finisher = &look.finisher;
    Scenery::get().models = &look.models;
    Scenery::get().effects = &look.effects;
    TextTemplates templates(look.problems);
    for (auto* folder : {"content/ui", "content/gallery"})
        if (std::filesystem::exists(folder)) templates.addFolder(folder);
    auto screen = templates.make(name);
    if (!screen) return false;
    auto canvas = world.create("Canvas");
    canvas->add<Canvas>();
    world.instantiate(screen, canvas.get());
    for (int i = 0; i < 60; ++i) world.runFrame(1. / 60);
    ui.draw(look.painter);
    return true;
}
