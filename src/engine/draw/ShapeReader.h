#pragma once
#include <glm/mat4x4.hpp>
#include <string_view>

namespace engine {

class FieldReader;
class ShapeBuilder;

// One shape of a model's text: what its line says besides place and colour.
struct ShapeLine {
    FieldReader& in;
    ShapeBuilder& out;
    glm::mat4 place;
    float smallest;  // shapes below this size are left out: nobody sees them from far away
};

// Builds the shape of this kind; false if there is none.
bool readShape(std::string_view kind, const ShapeLine& line);

}
