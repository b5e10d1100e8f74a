#include "tools/drill/FrameCosts.h"
#include "app/Program.h"
#include "engine/draw/FinishShaders.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Program.h"
#include "engine/draw/StageShaders.h"
#include "state/Config.h"
#include <GLES3/gl3.h>
#include <ctime>

namespace drill {

using namespace engine;

namespace {

double processorTime() {
    timespec now;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

template <class F> double timed(F draw) {
    const double start = processorTime();
    draw();
    glFinish();
    return processorTime() - start;
}

double median(std::vector<double> values) {
    std::ranges::sort(values);
    return values.empty() ? 0 : values[values.size() / 2];
}

}

class FrameCosts::Floor {
public:
    void draw() const {
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, picture_.texture());
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, size_.x, size_.y);
        glDisable(GL_BLEND);
        program_.use();
        glBindVertexArray(arrays_.name());
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }

private:
    glm::ivec2 size_ = Ui::current()->screen();
    Picture picture_{Picture::Target{size_.x, size_.y}};
    Program program_{shaders::ScreenVertex, shaders::StretchFragment};
    GlHandle arrays_ = GlHandle::make(GlHandle::Kind::VertexArray);
};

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
        floors_.push_back(timed([&] {
            floor_->draw();
            program_.screen().present();
        }));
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
    for (auto& frame : frames_)
        worst = std::max(worst, frame.work + (frame.drawing > 0 ? frame.drawing : usual));
    return {median(whole) / one, worst / one};
}

}
