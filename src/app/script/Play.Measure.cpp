#include "app/script/Play.h"
#include "app/Program.h"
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

}
