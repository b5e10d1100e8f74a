#pragma once
#include <memory>
#include <vector>

namespace app {
class Program;
}

namespace engine {
class Floor;
}

namespace drill {

// What frames cost, in floors: the processor time, on all cores, of one picture laid over the screen in the
// same run. That hardly depends on what else the machine does. The game's own work counts for every frame,
// but only four in a second are drawn; the others are given the median of those.
class FrameCosts {
public:
    explicit FrameCosts(app::Program& program);
    ~FrameCosts();

    void loading();  // after each frame of the loading screen: it may prepare what will be drawn
    void begin();    // before each frame of the battle
    void frame();    // and after it

    struct Floors {
        double median = 0, worst = 0;
    };
    Floors floors() const;

private:
    struct Frame {
        double work, drawing;  // seconds; not drawn: 0
    };

    app::Program& program_;
    std::unique_ptr<engine::Floor> floor_;
    std::vector<Frame> frames_;
    std::vector<double> floors_;
    double mark_ = 0, nextDrawn_ = 0;
};

}
