#pragma once
#include "engine/draw/ParticleDrawer.h"
#include "engine/draw/PictureFinisher.h"
#include "engine/draw/Quality.h"
#include "engine/draw/Spent.h"
#include "engine/draw/ThingDrawer.h"
#include "engine/draw/View.h"
#include <map>
#include <memory>

namespace engine {

class Picture;

// Draws a stage as a view sees it: shadows, things, water, sky, smoke, and what gives the picture its finish.
class StageRenderer {
public:
    StageRenderer();
    ~StageRenderer();

    // Draws into the window, or into a picture that is a target. Where the air has no sky, the ground stays
    // clear.
    void draw(const Stage& stage, const View& view, const Quality& quality);
    void draw(const Stage& stage, const View& view, const Quality& quality, const Picture& target);

    // Draws once with every shader that the stage may come to need: a driver builds each when it first draws
    // with it, which takes as long as many frames.
    void warmUp(Stage stage, View view, const Quality& quality);

    // What the last picture cost. The steps are timed only if asked, since that makes the device wait.
    struct Cost {
        size_t triangles = 0;
        int drawCalls = 0;
        std::vector<std::pair<const char*, Spent>> steps;
    };
    const Cost& cost() const { return cost_; }
    void timeSteps(bool on) { timed_ = on; }

private:
    struct Shot;
    struct Variant {  // of the shader for things
        int shadowSoftness;
        bool fine, plain, land, mirrored, lit;
        auto operator<=>(const Variant&) const = default;
    };
    void draw(Shot& shot, const Picture* target);
    void chooseLamps(Shot& shot);
    void drawShadows(Shot& shot);
    void drawReflections(Shot& shot);
    void drawOverlay(Shot& shot);
    void drawOverlaid(Shot& shot, ThingDrawer::Pass pass);
    void drawThings(Shot& shot);
    void drawSeaAndSky(Shot& shot);
    void drawSeenThrough(Shot& shot);
    void drawSmoke(Shot& shot);
    const Program& useThings(Shot& shot, ThingDrawer::Pass pass);
    void setAir(const Program& program, const Shot& shot) const;
    void drawFarShadows(Shot& shot);
    glm::mat4 shadowPlace(const Air& air, glm::vec3 middle, float reach, int size) const;
    const Picture& frame(int width, int height, int samples);
    void makeShadowMap(int size);
    void step(const char* name);

    ThingDrawer things_, overlaid_, scenery_;
    ParticleDrawer particles_;
    PictureFinisher finisher_;
    std::map<Variant, Program> thingPrograms_;
    Program shadow_, sky_, sea_, blindSea_, plainSky_, plainSea_;  // a blind sea mirrors no things
    GlHandle noise_, shadowMap_, shadowFrames_[2], nothing_;       // frames of the near and the far shadows
    int shadowSize_ = 0;
    // The shadows of the scenery beyond the near ones are a layer of their own, drawn anew only when it
    // changes.
    struct FarShadows {
        size_t scenery = 0;
        glm::vec3 sun{0}, middle{0};
        glm::mat4 place{1};
    } far_;
    std::unique_ptr<Picture> reflections_;
    std::vector<std::unique_ptr<Picture>> frames_;  // of the sizes drawn lately, the last one first
    std::vector<std::pair<float, const ParticleLight*>> lamps_;  // by how much they light near the eye
    Cost cost_;
    bool timed_ = false;
    Spent lastStep_;
};

}
