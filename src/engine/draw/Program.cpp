/*
 * Builds a GL program from two shader texts and sets its uniforms. The constructor throws a Fault
 * with the driver's log if compiling or linking fails. `glUniform` calls act on the program in
 * use, so `use` must come before `set`. Each `set` finds its location through `place`, which asks
 * the driver once and then remembers.
 */
#include "engine/draw/Program.h"
#include "core/Fault.h"
#include <GLES3/gl3.h>
#include <glm/gtc/type_ptr.hpp>

namespace engine {

namespace {

// The version must be the very first line of the source. GLSL ES has no default precision for
// array shadow samplers, nor for floats in fragment shaders, so they are given here.
constexpr std::string_view Head = "#version 300 es\n"
                                  "precision highp float;\n"
                                  "precision highp int;\n"
                                  "precision highp sampler2D;\n"
                                  "precision highp sampler2DArrayShadow;\n";

GLuint compile(GLenum kind, std::string_view common, std::string_view text) {
    std::string source = std::string(Head) + std::string(common) + std::string(text);
    const char* start = source.c_str();
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char why[2000] = "";
        glGetShaderInfoLog(shader, sizeof why, nullptr, why);
        throw core::Fault(std::string("a shader does not compile: ") + why);
    }
    return shader;
}

}

Program::Program(std::string_view vertex, std::string_view fragment, std::string_view common) :
    program_(GlHandle::make(GlHandle::Kind::Program)) {
    GLuint shaders[] = {compile(GL_VERTEX_SHADER, common, vertex),
                        compile(GL_FRAGMENT_SHADER, common, fragment)};
    for (GLuint s : shaders) glAttachShader(program_.name(), s);
    glLinkProgram(program_.name());
    // GL only marks attached shaders for deletion; they go when the program does.
    for (GLuint s : shaders) glDeleteShader(s);
    GLint done = 0;
    glGetProgramiv(program_.name(), GL_LINK_STATUS, &done);
    if (!done) {
        char why[2000] = "";
        glGetProgramInfoLog(program_.name(), sizeof why, nullptr, why);
        throw core::Fault(std::string("shaders do not link: ") + why);
    }
}

void Program::use() const { glUseProgram(program_.name()); }

int Program::place(const char* name) const {
    // Compares addresses, not letters. The same literal at a second address merely gets a second
    // entry, but a reused buffer would find the location of its former text. A location of -1 is
    // remembered too, and GL ignores values set there.
    for (auto& u : uniforms_)
        if (u.name == name) return u.place;
    int place = glGetUniformLocation(program_.name(), name);
    uniforms_.push_back({name, place});
    return place;
}

void Program::set(const char* name, int value) const { glUniform1i(place(name), value); }
void Program::set(const char* name, float value) const { glUniform1f(place(name), value); }
void Program::set(const char* name, glm::vec2 value) const {
    glUniform2fv(place(name), 1, glm::value_ptr(value));
}
void Program::set(const char* name, glm::vec3 value) const {
    glUniform3fv(place(name), 1, glm::value_ptr(value));
}
void Program::set(const char* name, glm::vec4 value) const {
    glUniform4fv(place(name), 1, glm::value_ptr(value));
}
void Program::set(const char* name, const glm::mat4& value) const {
    glUniformMatrix4fv(place(name), 1, GL_FALSE, glm::value_ptr(value));
}
void Program::set(const char* name, std::span<const glm::vec4> values) const {
    // An empty span has no first element to point to.
    if (!values.empty()) glUniform4fv(place(name), GLsizei(values.size()), &values[0].x);
}

}
