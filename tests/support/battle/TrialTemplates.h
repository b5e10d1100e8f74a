#pragma once
#include "engine/assets/Assets.h"
#include "engine/content/TextTemplates.h"
#include "game.h"

namespace game {

// Templates of the test, and those of the game that they are based on; what they only name is the game's own.
struct TrialTemplates : TextTemplates {
    using TextTemplates::TextTemplates;
    Ref<Object> find(std::string_view kind, std::string_view name) override {
        return resources().load(kind, name);
    }
};

}
