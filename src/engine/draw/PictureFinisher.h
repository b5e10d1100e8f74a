#pragma once
#include "engine/draw/Program.h"
#include <memory>

namespace engine {

class Picture;
struct Quality;
struct View;

// Turns what a scene's renderer drew into what is shown: creases, focus, glow, colours. Also makes soft
// copies of pictures, to lay popups upon.
class PictureFinisher {
public:
    PictureFinisher();
    ~PictureFinisher();

    // `target`: null for the window.
    void finish(const Picture& scene, const View& view, const Quality& quality, const Picture* target,
                bool graded);

    // A small, soft copy of what the window shows now.
    std::shared_ptr<Picture> softCopyOfWindow(float softness = 1);

private:
    void pass(const Program& program, uint32_t picture, const Picture* target);
    const Picture& scratch(int which, int width, int height);
    void soften(const Picture& picture, const Picture& other, float step);

    Program creases_, creaseMix_, focus_, rush_, bright_, soften_, show_, stretch_, showSmooth_;
    GlHandle arrays_;
    std::unique_ptr<Picture> scratch_[7];
};

}
