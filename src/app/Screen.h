#pragma once
#include "engine/Engine.h"
#include "engine/draw/Device.h"
#include "engine/draw/Painter.h"
#include "engine/draw/PictureFinisher.h"
#include "engine/draw/Portraits.h"
#include "engine/draw/ResolutionGovernor.h"
#include "engine/draw/StageRenderer.h"
#include <filesystem>

namespace app {

// The window, or a picture in memory that takes its place, and what fills it.
class Screen {
public:
    Screen(engine::Device::Settings settings, const engine::Fonts& fonts);
    ~Screen();

    // Hands the window's events to the game. False once the player has closed it.
    bool readEvents();
    bool isHidden() const { return hidden_; }

    void draw(bool all = false);  // the scene, then the widgets; `all`: also what nobody saw last time
    void show();                  // gives the game lock back while the display takes the picture
    void savePicture(const std::filesystem::path& file);
    void present() { device_.present(); }             // whatever has been drawn
    float drawnShare() const { return drawnShare_; }  // of its pixels, in the last frame

    glm::ivec2 size() const { return device_.size(); }
    void setSize(glm::ivec2 size) { device_.setSize(size); }
    const std::string& graphicsName() const { return device_.graphicsName(); }

private:
    void turnMouseOver();  // to the game, or back to the player
    void governResolution();
    bool drawWidgets(bool isLost);

    engine::Device device_;
    engine::Painter painter_;
    engine::StageRenderer renderer_;
    engine::Portraits portraits_{renderer_};
    engine::PictureFinisher finisher_;
    engine::Action<void(engine::Text)> sweep_;  // with each scene go the pictures that it needed
    engine::ResolutionGovernor governor_;
    std::optional<std::chrono::steady_clock::time_point> lastShown_;  // while a scene shows
    bool isCold_ = true;        // a scene has come and was not drawn yet
    int menusSinceUnload_ = 0;  // frames without a scene
    bool isWindow_, isSlow_;
    bool hidden_ = false;
    bool hasMouse_ = false;
    double keepsPointerUntil_ = -INFINITY;  // in the window; real time
    // All widgets, while no scene shows behind them. It outlives their frame, so that only what changes is
    // drawn again.
    std::unique_ptr<engine::Picture> widgets_;
    float drawnShare_ = 0;
    bool changed_ = true;  // what was drawn last is not in the window yet
    bool lost_ = true;     // the window has lost what it showed
};

}
