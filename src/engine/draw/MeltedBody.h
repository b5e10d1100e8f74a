#pragma once
#include "engine/draw/Color.h"
#include <glm/mat3x3.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <vector>

namespace engine {

class ShapeBuilder;

// A soft body: bones, balls and blocks that melt together where they meet, under one skin. People are made
// of these.
class MeltedBody {
public:
    struct Part {
        enum class Kind : uint8_t { Bone, Ball, Block };
        Kind kind = Kind::Bone;
        glm::vec3 from{0}, to{0};  // of a bone; others stand at `from`
        float fromRadius = .05f, toRadius = .05f;
        glm::vec3 size{.1f};    // of a ball or block
        float round = .02f;     // edges of a block
        glm::vec2 taper{1, 1};  // of a block, at its top
        glm::mat3 turn{1};
        Color color;
        float folds = 0;    // of cloth: 1 smooth, 2 worn
        bool spots = true;  // cloth is painted with spots
        float melt = -1;    // how far it flows into its neighbours; below 0: as the body says
        bool cutsAway = false;
    };
    float melt = .03f;   // metres
    float cell = .012f;  // size of the skin's faces
    std::vector<Part> parts;

    void build(ShapeBuilder& out, int coarse) const;

    // The middle joint of a limb between its ends, as elbow or knee; it lies towards `bend`.
    static glm::vec3 joint(glm::vec3 from, glm::vec3 to, float upper, float lower, glm::vec3 bend);
};

}
