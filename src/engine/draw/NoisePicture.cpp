/*
 * Computes two textures on the processor and uploads them through texture unit 0, so a GL context
 * must be current. The noise picture sums layers of soft noise and adds slopes and cell borders,
 * with coordinates wrapped so that opposite edges fit together. The puff picture holds sixteen
 * separate balls and is clamped at its edges instead.
 */
#include "engine/draw/NoisePicture.h"
#include "engine/draw/Noise.h"
#include <GLES3/gl3.h>

namespace engine {

namespace {

constexpr int Size = 256;

// The remainder of a negative number is negative in C++, hence the second step: -1 with a period
// of 4 gives -1 + 4 = 3.
int wrapped(int i, int period) { return (i % period + period) % period; }

// Soft noise that repeats after `period` cells.
float repeating(float x, float y, int period, int layer) {
    int cellX = int(std::floor(x)), cellY = int(std::floor(y));
    float u = x - float(cellX), v = y - float(cellY);
    u = u * u * (3 - 2 * u);
    v = v * v * (3 - 2 * v);
    auto at = [&](int dx, int dy) {
        return scatter(
            {float(wrapped(cellX + dx, period)), float(wrapped(cellY + dy, period)), float(layer)});
    };
    return glm::mix(glm::mix(at(0, 0), at(1, 0), u), glm::mix(at(0, 1), at(1, 1), u), v);
}

// Six layers, with 4 to 128 cells across the picture. Each count is whole, so each layer closes at
// the border. The weights .5, .25 and so on add up to 63/64, which keeps the sum below 1.
float cloud(int x, int y) {
    float sum = 0, weight = .5f;
    for (int layer = 0, period = 4; layer < 6; ++layer, period *= 2, weight *= .5f)
        sum += weight * repeating(float(x * period) / Size, float(y * period) / Size, period, layer);
    return sum;
}

// High where the two nearest of many scattered points are as far: the borders of cells.
float lace(int x, int y) {
    constexpr int Cells = 12;
    float u = float(x * Cells) / Size, v = float(y * Cells) / Size, nearest = 9, second = 9;
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx) {
            // The point keeps its unwrapped cell, so distances across the border are right, while
            // its offset comes from the wrapped cell, so both edges see the same points.
            int cellX = int(u) + dx, cellY = int(v) + dy;
            glm::vec3 cell(float(wrapped(cellX, Cells)), float(wrapped(cellY, Cells)), 50);
            glm::vec2 point(float(cellX) + scatter(cell), float(cellY) + scatter(cell + 20.f));
            float distance = glm::length(point - glm::vec2(u, v));
            // Must come before `nearest` changes, as the old nearest may become the second: with
            // nearest .5, a distance of .3 gives second .5, then nearest .3.
            second = std::min(second, std::max(nearest, distance));
            nearest = std::min(nearest, distance);
        }
    return std::clamp((second - nearest) * 1.25f, 0.f, 1.f);
}

}

GlHandle makePuffPicture() {
    constexpr int Puff = 96, Side = 4 * Puff;
    std::vector<uint8_t> pixels;
    for (int y = 0; y < Side; ++y)
        for (int x = 0; x < Side; ++x) {
            // p runs on over all balls, so each gets other noise; q starts anew in each tile, from
            // -1 to 1 around its middle.
            glm::vec2 p = glm::vec2(x, y) / float(Puff), q = (glm::fract(p) + .5f / Puff) * 2.f - 1.f;
            float n = softNoise(p * 3.f) * .5f + softNoise(p * 7.f + 9.f) * .3f + softNoise(p * 16.f) * .2f;
            float inside = 1 - glm::length(q);
            // The second factor is 0 from the rim outwards, whatever the noise says, so no ball
            // reaches into the tile beside it.
            float dense =
                glm::smoothstep(0.f, .62f, inside * 1.15f + n - .62f) * glm::smoothstep(0.f, .22f, inside);
            for (float v : {dense, dense * (.45f + 1.1f * n) / 1.55f, 0.f, 0.f})
                pixels.push_back(uint8_t(v * 255));
        }
    auto texture = GlHandle::make(GlHandle::Kind::Texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture.name());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, Side, Side, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // Puffs are soft enough as they are, and mixing four neighbours would cost twice as much.
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
    for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    return texture;
}

GlHandle makeNoisePicture() {
    // All clouds are made first, because the slopes below read neighbours on every side.
    std::vector<float> clouds(Size * Size);
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) clouds[size_t(y * Size + x)] = cloud(x, y);
    auto at = [&](int x, int y) { return clouds[size_t(wrapped(y, Size) * Size + wrapped(x, Size))]; };
    auto byte = [](float v) { return uint8_t(std::clamp(v, 0.f, 1.f) * 255); };
    std::vector<uint8_t> pixels;
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x) {
            pixels.push_back(byte((at(x, y) - .2f) * 1.65f));
            // Level ground is stored as .5, so that slopes both ways fit into a byte without a
            // sign.
            pixels.push_back(byte(.5f + (at(x - 1, y) - at(x + 1, y)) * 7));
            pixels.push_back(byte(.5f + (at(x, y - 1) - at(x, y + 1)) * 7));
            pixels.push_back(byte(lace(x, y) * .75f + at(x, y) * .25f));
        }
    auto texture = GlHandle::make(GlHandle::Kind::Texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture.name());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, Size, Size, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    return texture;
}

}
