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
        int joint = -1;  // that it goes along with, where the body bends
    };
    // The skin of a body that bends is cut into pieces. Each goes along with a joint, with the one above it,
    // or with both of them in part.
    struct Joint {
        int above;  // -1: none
        int piece;  // the first of `Bends + 1`, which lead over from the joint above to this one
    };
    static constexpr int Bends = 6, MostJoints = 32;
    float melt = .03f;   // metres
    float cell = .012f;  // size of the skin's faces
    std::vector<Part> parts;
    std::vector<Joint> joints;

    void build(ShapeBuilder& out, int coarse) const;
};

}
