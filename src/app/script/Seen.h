#pragma once
#include "engine/draw/Area.h"
#include "engine/math/Vector.h"
#include "engine/scene/SceneObject.h"

namespace app {

// What a player sees on the screen now: graphics that are neither transparent nor clipped away.
class Seen {
public:
    Seen();

    struct Thing {
        engine::SceneObject* object;
        engine::Area area;  // of the part that shows, in pixels
        std::string text;   // that it shows, without marks
    };
    // The topmost one of this name, or at the end of this path: "Buy", "Card2/Buy". It shows itself or
    // something below it. Null if there is none.
    const Thing* find(std::string_view name) const;
    const Thing* findText(std::string_view part) const;             // numbers only whole
    std::vector<std::string> textsOf(std::string_view name) const;  // of all of this name, from the top down

    std::vector<Thing> whatCanBePressed() const;  // controls, and what else answers: rows, cards

    // Everything in a few lines, for messages.
    std::string describe() const;

private:
    std::vector<Thing> things_;   // graphics, lowest first
    std::vector<Thing> objects_;  // all objects with something to see, with the area of all that
};

}
