#include "app/script/Play.h"
#include "app/Program.h"
#include "engine/draw/Display.h"
#include "engine/draw/Floor.h"
#include "state/Config.h"
#include <GLES3/gl3.h>

namespace app {

using namespace engine;

// Draws frames at the lowest quality as a window would, and tells what one costs on all cores, with the
// game's own work. Some cost more than others by design, so it is their mean.
std::string Play::measure(const Command& c) {
    constexpr int WarmingUp = 20;
    const int frames = int(number(c.words[0].text));
    if (stage_ == 0) {
        game::Config::SetQualityLevel(0);
        costs_ = {};
    }
    program_.drawUnseen();
    glFinish();
    if (++stage_ > WarmingUp) costs_.frames += Spent::now().allCores - costs_.mark;
    if (stage_ == WarmingUp + frames) {
        Floor floor;
        std::vector<double> floors;
        for (int i = 0; i < 31; ++i) floors.push_back(floor.measure().allCores);
        std::ranges::sort(floors);
        std::printf("%s:%d: a frame costs %.1f floors\n", c.file.c_str(), c.line,
                    costs_.frames / frames / floors[floors.size() / 2]);
        return "";
    }
    costs_.mark = Spent::now().allCores;
    return "the frames to be drawn";
}

// Nobody touches the game, which makes and draws its frames as it would in a window. Neither they nor the
// pixels that they draw anew may be more than what a resting menu needs.
std::string Play::rest(const Command& c) {
    constexpr double ComesToRest = 3;  // seconds
    if (stage_ == 0) {
        game::Config::SetQualityLevel(0);
        rest_ = {.stepBefore = program_.step()};
    }
    program_.setStep(1 / display().framesASecond());
    program_.drawUnseen();
    if (elapsed() < ComesToRest || !rest_.since) {
        glFinish();
        stage_ = 1;
        rest_.since = elapsed();
        costs_.mark = Spent::now().allCores;
        return "the game to come to rest";
    }
    ++stage_;
    rest_.screens += program_.screen().drawnShare();
    const double seconds = elapsed() - rest_.since;
    if (seconds < number(c.words[0].text)) return "the frames to be drawn";
    glFinish();
    program_.setStep(rest_.stepBefore);
    const double frames = (stage_ - 1) / seconds, screens = rest_.screens / seconds;
    char found[100];
    std::snprintf(found, sizeof found, "%.0f frames and %.1f whole screens a second, by %.2f processors",
                  frames, screens, (Spent::now().allCores - costs_.mark) / 1000 / seconds);
    std::printf("%s:%d: %s\n", c.file.c_str(), c.line, found);
    if (frames > number(c.words[1].text) + .5 || screens > number(c.words[2].text))
        throw Fault(std::string("it draws ") + found);
    return "";
}

}
