#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

struct SDL_Window;

namespace engine {

// The window, or a picture in memory where there is no display, and what draws into it.
// Runs without pictures have no device at all: fonts measure, models and pictures know their sizes,
// and whoever would draw asks `Device::current()` first.
class Device {
public:
    struct Settings {
        std::string title;
        int width = 1280, height = 720;
        bool window = true;  // false: off screen, works without a display
        bool fullScreen = false;
        bool waitForScreen = true;  // hands over pictures at the screen's rhythm
    };
    explicit Device(const Settings& settings);  // throws core::Fault if nothing here can draw
    ~Device();
    Device(const Device&) = delete;

    static Device* current();  // null when nothing is drawn

    SDL_Window* window() const { return window_; }
    glm::ivec2 size() const;  // in pixels
    // Takes another window of this size; everything drawn with stays. For runs without a display.
    void setSize(glm::ivec2 size);
    const std::string& graphicsName() const { return graphicsName_; }
    void setWaitForScreen(bool wait);

    // Shows what was drawn.
    void present();
    // With the next picture, the system gets back what was freed. For when much is gone, as after a battle.
    void giveBackMemory() { givesBack_ = true; }
    // What was drawn since the last `present`: red, green, blue, opacity; top row first.
    std::vector<uint8_t> pixels() const;
    void savePng(const std::string& file) const;

private:
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    std::string graphicsName_;
    bool givesBack_ = false;
};

}
