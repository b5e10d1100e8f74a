#include "app/Screen.h"
#include "engine/assets/WarmUp.h"
#include "engine/draw/Display.h"
#include "engine/draw/Model.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include <SDL.h>

namespace app {

using namespace engine;

Screen::Screen(Device::Settings settings, const Fonts& fonts) :
    device_(settings), painter_(fonts), isWindow_(settings.window),
    isSlow_(settings.window && Quality::isDrawnByProcessor(device_.graphicsName())) {
    Ui::current()->portraits = &portraits_;
    Ui::current()->finisher = &finisher_;
    sweep_ = [this](Text) {
        portraits_.sweep();
        menusSinceUnload_ = 0;
        isCold_ = true;
    };
    World::get().unloaded.push_back(sweep_);
}

Screen::~Screen() {
    Ui::current()->portraits = nullptr;
    Ui::current()->finisher = nullptr;
    std::erase(World::get().unloaded, sweep_);
}

// With Alt held it is let go, although many desktops then take a click for themselves: some are not left with
// Alt+Tab while a window holds the mouse.
void Screen::turnMouseOver() {
    hasMouse_ = !hasMouse_;
    if (!hasMouse_ && !Input::get().isHeld(Key::Alt) && !Ui::current()->pointers().hasPlayerFreed()) {
        // Before the mouse is let go, this holds also for presses that still wait to be read.
        glm::ivec2 size;
        SDL_GetWindowSize(device_.window(), &size.x, &size.y);
        const Vec2 at = Vec2(FreePlace.x, 1 - FreePlace.y) * Vec2(size);
        SDL_WarpMouseInWindow(device_.window(), int(at.x), int(at.y));
        // Who still fires clicks into no other window. The bullet camera takes up to 2.3 seconds.
        keepsPointerUntil_ = World::get().realTime() + 3;
    }
    SDL_SetRelativeMouseMode(hasMouse_ ? SDL_TRUE : SDL_FALSE);
}

bool Screen::readEvents() {
    auto tell = [](auto hook, bool on) {
        World::get().tellApplication([&](Component& c) { (c.*hook)(on); });
    };
    if (Input::get().isMouseCaptured() != hasMouse_) turnMouseOver();
    const bool keepsPointer = World::get().realTime() < keepsPointerUntil_ && !Input::get().isHeld(Key::Alt);
    SDL_SetWindowMouseGrab(device_.window(), keepsPointer ? SDL_TRUE : SDL_FALSE);
    bool open = true;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (Input::get().feed(event, device_.size())) continue;
        if (event.type == SDL_QUIT) open = false;
        if (event.type != SDL_WINDOWEVENT) continue;
        lost_ = true;  // some of these say so, the others are rare
        switch (event.window.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::get().setFocus(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            tell(&Component::onFocus, event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_RESTORED: {
            bool hidden = event.window.event == SDL_WINDOWEVENT_MINIMIZED;
            if (std::exchange(hidden_, hidden) != hidden) tell(&Component::onPause, hidden);
            break;
        }
        default:
            break;
        }
    }
    return open;
}

void Screen::draw(bool all) {
    portraits_.makeRoom();
    if (auto* models = Scenery::get().models) models->makeRoom();
    bool hasScene = Scenery::get().showsInWindow();
    // The player's low, normal and high. A window without graphics hardware must still move at the highest.
    static constexpr int levels[] = {0, 2, 3}, slowLevels[] = {0, 1, 2};
    Scenery::get().isSlow = isSlow_;
    auto& quality = Scenery::get().quality;
    quality = Quality::level((isSlow_ ? slowLevels : levels)[std::clamp(display().qualityLevel, 0, 2)]);
    if (!display().samples) quality.samples = 1;
    if (isSlow_) quality.focus = false;  // costs more than all the rest
    if (hasScene && !all && std::exchange(isCold_, false)) {
        warmUpLoadedAssets();
        Scenery::get().warmsUp = true;
    }
    Scenery::get().draw(renderer_, all);
    if (hasScene) {
        widgets_ = nullptr;
        drawnShare_ = 1;
        Ui::current()->draw(painter_);
        changed_ = true;
    } else {
        changed_ = drawWidgets(std::exchange(lost_, false) || all);
        // Packages and models of a battle go some frames after it. A battle itself must not halt for this.
        if (++menusSinceUnload_ == 60) device_.giveBackMemory();
    }
}

bool Screen::drawWidgets(bool isLost) {
    if (!widgets_ || glm::ivec2(widgets_->width(), widgets_->height()) != size())
        widgets_ = std::make_unique<Picture>(Picture::Target{size().x, size().y});
    bool changed = Ui::current()->drawChanges(painter_, *widgets_);
    drawnShare_ = changed ? painter_.changedShare() : 0;
    if (!changed && !isLost) return false;
    widgets_->stretchOverWindow();
    return true;
}

void Screen::governResolution() {
    auto now = std::chrono::steady_clock::now();
    auto& scenery = Scenery::get();
    auto before = std::exchange(lastShown_, scenery.showsInWindow() ? std::optional(now) : std::nullopt);
    if (!before || !lastShown_ || display().frameRate < 30) return;  // slow on purpose
    governor_.frameTook(std::chrono::duration<double>(now - *before).count(),
                        float(size().y) * scenery.quality.resolution);
    scenery.windowShare = governor_.share();
}

void Screen::show() {
    if (isWindow_) governResolution();
    if (!changed_) return;
    GameLock::Release turn;
    device_.present();
}

void Screen::savePicture(const std::filesystem::path& file) {
    draw(true);
    device_.savePng(file);
    device_.present();
}

}
