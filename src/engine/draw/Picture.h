#pragma once
#include "engine/draw/Changes.h"
#include "engine/draw/GlHandle.h"
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// A picture that widgets and materials show, from a file, from pixels, or drawn into by a camera.
// It can be made, changed and dropped on any thread, and exists without a device too; it reaches the
// graphics memory when it is first drawn.
class Picture {
public:
    // Pixels: red, green, blue, opacity; top row first.
    Picture(int width, int height, std::vector<uint8_t> pixels);

    struct Target {
        int width, height;
        bool depth = false;
        int samples = 1;  // the nearest number that the device knows is taken
    };
    explicit Picture(const Target& target);

    // From the bytes of a PNG or JPEG file; throws core::Fault if they are neither.
    static std::shared_ptr<Picture> fromFile(std::span<const uint8_t> bytes);

    int width() const { return width_; }
    int height() const { return height_; }
    void setPixels(int width, int height, std::vector<uint8_t> pixels);
    int samples() const { return samples_; }
    bool isTarget() const { return target_; }

    // What a target shows now. Empty without a device.
    std::vector<uint8_t> pixels() const;
    void savePng(const std::string& file) const;

    // For those who draw, on the drawing thread.
    uint32_t texture() const;
    // Whether anybody wanted to see it since this was asked before. New ones count as wanted.
    bool wasWanted() const { return std::exchange(wanted_, false); }
    // Another number for each content that any picture ever had.
    uint64_t version() const { return version_; }
    uint32_t depthTexture() const;  // 0 unless a target with depth
    // Everything drawn from now on goes into this picture. Samples cost much, and only edges gain by them.
    void beginDrawing(bool withSamples = true) const;
    void endDrawing(bool withDepth = true) const;  // gathers the samples
    void drawOver() const;                         // goes on after that, without samples
    void stretchOverWindow() const;
    // All that a camera draws lies in here: nobody needs to look at the clear ground around it.
    void setFilled(PixelBox box) const { filled_ = box; }
    PixelBox filled() const { return filled_; }

private:
    void makeTarget() const;
    void upload() const;
    PixelBox whole() const { return {{0, 0}, {width_, height_}}; }

    static inline uint64_t versions_ = 0;
    int width_, height_;
    bool target_ = false, depth_ = false;
    int samples_ = 1;
    mutable uint64_t version_ = 0;
    mutable PixelBox filled_;
    mutable bool changed_ = true, wanted_ = true, drawsSamples_ = false;
    mutable std::vector<uint8_t> pixels_;  // until they are uploaded; with opacity multiplied in
    mutable GlHandle texture_, depthTexture_, frame_, sampledFrame_, sampledColor_, sampledDepth_;
};

std::vector<uint8_t> readPixels(int width, int height);  // from the frame that is being drawn
void writePng(const std::string& file, int width, int height, std::vector<uint8_t> pixels);

}
