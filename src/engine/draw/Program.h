#pragma once
#include "engine/draw/GlHandle.h"
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A pair of shaders. Both begin with the same lines (version, precision, `common`).
// Names must be literals: they are compared by their address first.
class Program {
public:
    Program() = default;
    Program(std::string_view vertex, std::string_view fragment, std::string_view common = {});

    void use() const;
    void set(const char* name, int value) const;
    void set(const char* name, float value) const;
    void set(const char* name, glm::vec2 value) const;
    void set(const char* name, glm::vec3 value) const;
    void set(const char* name, glm::vec4 value) const;
    void set(const char* name, const glm::mat4& value) const;
    void set(const char* name, std::span<const glm::vec4> values) const;

private:
    int place(const char* name) const;
    GlHandle program_;
    struct Uniform {
        const char* name;
        int place;
    };
    mutable std::vector<Uniform> uniforms_;
};

}
