#pragma once
#include "core/Outline.h"
#include "engine/draw/Device.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Model.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Portraits.h"
#include "engine/draw/StageRenderer.h"
#include "engine/draw/Style.h"

// What every page of this tool draws with.
struct Look {
    Look(glm::ivec2 size, bool window);

    core::Problems problems;
    engine::Device device;
    engine::Fonts fonts;
    engine::StyleSheet styles;
    engine::ModelShelf models;
    engine::EffectShelf effects;
    engine::Painter painter;
    engine::StageRenderer renderer;
    engine::Portraits portraits{renderer};
    engine::PictureFinisher finisher;
    float unit;       // pixels for a unit of the design
    glm::vec2 space;  // the screen in units

    void surface(std::string_view style, engine::Area area, engine::WidgetState state = {},
                 engine::Fill fill = {});
    void write(std::string_view text, engine::Area area, std::string_view font, float size,
               std::string_view color, glm::vec2 align = {.5f, .5f}, float shadow = 2);
};

std::vector<core::Outline> readContent(const std::string& file, core::Problems& problems);

void drawStyles(Look& look);
void drawPopup(Look& look);
void drawModels(Look& look, const std::vector<std::string>& names, engine::Portraits::Pose pose);
// A scene of tools/look/scenes; with `rounds` above 0 it is also measured.
void drawMap(Look& look, int region, int place, const engine::Quality& quality);
void drawScene(Look& look, const std::string& name, const engine::Quality& quality, int rounds);
bool drawTemplate(Look& look, const std::string& name);  // false if there is none
