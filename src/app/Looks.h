#pragma once
#include "engine/draw/Effect.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Model.h"
#include "engine/draw/Style.h"
#include <filesystem>

namespace app {

// What everything on the screen is drawn from: the fonts, styles, models and effects that the program ships.
struct Looks {
    Looks(const std::filesystem::path& shipped, core::Problems& problems);

    engine::Fonts fonts;
    engine::StyleSheet styles;
    engine::ModelShelf models;
    engine::EffectShelf effects;
};

}
