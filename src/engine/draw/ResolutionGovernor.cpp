#include "engine/draw/ResolutionGovernor.h"
#include <algorithm>
#include <cmath>

namespace engine {

static constexpr double LongestFrame = 1 / 25., Run = 1.5;  // seconds
static constexpr float Step = .85f;
static constexpr float LeastHeight = 440;  // below it a soldier at the water's edge is a few pixels

float ResolutionGovernor::share() const { return std::pow(Step, float(stepsDown_)); }

void ResolutionGovernor::frameTook(double seconds, float height) {
    seconds_.push_back(seconds);
    auto middle = seconds_.begin() + long(seconds_.size() / 2);
    std::nth_element(seconds_.begin(), middle, seconds_.end());
    double usual = *middle;
    if (seconds_.size() < 7 || usual * double(seconds_.size()) < Run) return;
    seconds_.clear();
    // The resolution rises only if that would do even where all the time goes into pixels: else it would go
    // to and fro.
    if (usual > LongestFrame)
        ++stepsDown_;
    else if (stepsDown_ > 0 && usual / (Step * Step) < LongestFrame * .9)
        --stepsDown_;
    while (stepsDown_ > 0 && height * share() < LeastHeight) --stepsDown_;
}

}
