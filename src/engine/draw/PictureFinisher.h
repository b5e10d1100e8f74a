#pragma once
#include "engine/draw/Program.h"
#include <memory>

namespace engine {

class Picture;
struct Quality;
struct View;

// Turns what a scene's renderer drew into what is shown: creases (ambient occlusion), focus (depth of field),
// rush (radial blur), glow (bloom), colours. Also makes soft copies of pictures, to lay popups upon.
class PictureFinisher {
public:
    PictureFinisher();
    ~PictureFinisher();

    // If not, the plain shaders give the picture its colours and `finish` only stretches it.
    static bool isNeeded(const View& view, const Quality& quality);
    // `target`: null for the window.
    void finish(const Picture& scene, const View& view, const Quality& quality, const Picture* target,
                bool graded);

    // A small, soft copy of what a picture shows now; null: of the window.
    std::shared_ptr<Picture> softCopy(const Picture* shown, float softness = 1);

private:
    // The pictures between the steps.
    enum Scratch { FoundCreases, WithCreases, Focused, Glow, HalfSoftGlow, Rushed, Unstretched, Scratches };

    void pass(const Program& program, uint32_t picture, const Picture* target);
    const Picture& scratch(Scratch which, int width, int height);
    void soften(const Picture& picture, const Picture& other, float step);

    Program creases_, creaseMix_, focus_, rush_, bright_, soften_, show_, stretch_, showSmooth_;
    GlHandle arrays_;
    std::unique_ptr<Picture> scratch_[Scratches];
};

}
