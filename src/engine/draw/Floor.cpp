/*
 * Times a frame that only copies one screen-sized texture to the screen and shows it. The
 * constructor prepares picture, program and vertex array once; measure() uses them again at each
 * call.
 */
#include "engine/draw/Floor.h"
#include "engine/draw/Device.h"
#include "engine/draw/FinishShaders.h"
#include "engine/draw/StageShaders.h"
#include <GLES3/gl3.h>

namespace engine {

Floor::Floor() :
    picture_(Picture::Target{Device::current()->size().x, Device::current()->size().y}),
    program_(shaders::ScreenVertex, shaders::StretchFragment),
    arrays_(GlHandle::make(GlHandle::Kind::VertexArray)) {}

Spent Floor::measure() {
    // Work still queued from earlier would otherwise count in this time.
    glFinish();
    Spent start = Spent::now();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, picture_.texture());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, picture_.width(), picture_.height());
    glDisable(GL_BLEND);
    program_.use();
    glBindVertexArray(arrays_.name());
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glBindVertexArray(0);
    Device::current()->present();
    glFinish();
    return Spent::now() - start;
}

}
