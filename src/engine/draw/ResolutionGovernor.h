#pragma once
#include <vector>

namespace engine {

// Dynamic resolution: where frames take too long the scene is drawn with fewer pixels, and with more again
// when there is room. Widgets keep theirs. It judges by the median of a run of frames, so that a hitch
// changes nothing.
class ResolutionGovernor {
public:
    // `height`: of the scene in pixels, as the quality alone would have it.
    void frameTook(double seconds, float height);
    float share() const;  // of the scene's width and height

private:
    std::vector<double> seconds_;
    int stepsDown_ = 0;
};

}
