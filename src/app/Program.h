#pragma once
#include "app/Looks.h"
#include "app/Options.h"
#include "app/Screen.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Localisation.h"
#include "engine/device/StandIns.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/sound/Speaker.h"
#include "engine/ui/Ui.h"

namespace app {

class Play;

// The running game: everything that the engine needs, and the main loop.
class Program {
public:
    explicit Program(const Options& options);
    ~Program();

    int run();  // the exit code: 1 when a play script failed
    // For whoever has a main loop of their own, and holds the game lock.
    void begin();
    void frame();
    void drawUnseen();                     // as for a window, but off screen
    Screen& screen() { return *screen_; }  // once something was drawn
    // The game is to begin anew, at this command of the script.
    std::optional<size_t> restartsAt() const { return restartsAt_; }

    // ---- for play scripts
    void setScreen(glm::ivec2 size);               // without a window only
    double step() const { return options_.step; }  // of each frame; 0: as long as it takes
    void setStep(double seconds) { options_.step = seconds; }
    void savePicture(const std::string& file);
    void restart(size_t nextCommand) { restartsAt_ = nextCommand; }
    const std::filesystem::path& pictures() const { return options_.pictures; }

private:
    std::string firstScene() const;
    void wait();
    void runFrame();
    void close();
    void openScreen(bool window);
    void beginWithQuality();
    void fitTo(glm::ivec2 size);

    Options options_;
    core::Problems problems_;
    engine::World world_;
    engine::Preferences preferences_;
    engine::Assets assets_;
    Looks looks_;
    engine::Input input_;
    engine::Ui ui_;
    engine::StandIns standIns_;
    engine::Localisation localisation_;
    std::unique_ptr<engine::Speaker> speaker_;
    std::unique_ptr<Screen> screen_;  // none while nothing is drawn
    std::unique_ptr<Play> play_;
    std::optional<size_t> restartsAt_;
    bool isClosed_ = false;

    using Clock = std::chrono::steady_clock;
    Clock::time_point lastFrame_ = Clock::now();
};

}
