/*
 * Turns the processor time of a battle's frames into floors. The caller brackets the work of each
 * frame with begin and frame; about every quarter of a second frame also draws unseen and measures
 * a floor right after it, so that both meet the same load. The samples pile up until floors takes
 * their medians and divides.
 */
#include "tools/drill/FrameCosts.h"
#include "app/Program.h"
#include "engine/draw/Floor.h"
#include "state/Config.h"
#include <GLES3/gl3.h>

namespace drill {

using namespace engine;

namespace {

double processorTime() { return Spent::now().allCores / 1000; }

template <class F> double timed(F draw) {
    const double start = processorTime();
    draw();
    // Without waiting here, work still queued in GL would end after the second reading and be
    // missed.
    glFinish();
    return processorTime() - start;
}

double median(std::vector<double> values) {
    std::ranges::sort(values);
    // With an even count it is the upper of the middle two: 3 of 1, 2, 3, 4.
    return values.empty() ? 0 : values[values.size() / 2];
}

}

FrameCosts::FrameCosts(app::Program& program) : program_(program) {
    game::Config::SetQualityLevel(0);
    program_.drawUnseen();
    floor_ = std::make_unique<Floor>();
}

FrameCosts::~FrameCosts() = default;

void FrameCosts::loading() {
    if (world().findObject("E_LLoadingMap")) program_.drawUnseen();
}

void FrameCosts::begin() { mark_ = processorTime(); }

void FrameCosts::frame() {
    Frame frame{mark_ > 0 ? processorTime() - mark_ : 0, 0};
    if (world().realTime() >= nextDrawn_) {
        nextDrawn_ = world().realTime() + 0.25;
        frame.drawing = timed([&] { program_.drawUnseen(); });
        floors_.push_back(floor_->measure().allCores / 1000);
    }
    frames_.push_back(frame);
}

FrameCosts::Floors FrameCosts::floors() const {
    std::vector<double> drawings, whole;
    for (auto& frame : frames_)
        if (frame.drawing > 0) {
            drawings.push_back(frame.drawing);
            whole.push_back(frame.work + frame.drawing);
        }
    if (drawings.empty()) return {};
    const double usual = median(drawings), one = median(floors_);
    double worst = 0;
    // An undrawn frame with 2 ms of work and a usual drawing of 6 ms counts as 8 ms, or two floors
    // of 4 ms.
    for (auto& frame : frames_)
        worst = std::max(worst, frame.work + (frame.drawing > 0 ? frame.drawing : usual));
    return {median(whole) / one, worst / one};
}

}
