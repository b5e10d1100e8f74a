/*
 * Renders small stages into a picture of 64 by 64 pixels and finds the colour of a thing by
 * projecting its place in the world onto that picture. A test fills the stage with models from the
 * shelf, lamps, particles or bands, draws it at one or more quality levels and then reads pixels.
 * Reading projects with the same view as drawing, so the view must not change in between. The
 * first and the last test need no device: one checks the projection that the others rely on, the
 * other how a resolution is chosen from frame times.
 */
#include "engine/draw/StageRenderer.h"
#include "core/Outline.h"
#include "engine/draw/Device.h"
#include "engine/draw/Model.h"
#include "engine/draw/Picture.h"
#include "engine/draw/ResolutionGovernor.h"
#include <glm/gtc/matrix_transform.hpp>
#include <gtest/gtest.h>

using namespace engine;
using glm::vec3;

TEST(View, WorldPointsAndScreenPointsFitTogether) {
    auto view = View::looking({3, 2, -4}, {0, 1, 5}, 50);
    vec3 seen = view.onScreen({0, 1, 5}, 1.5f);
    EXPECT_NEAR(seen.x, .5f, 1e-4f);
    EXPECT_NEAR(seen.y, .5f, 1e-4f);
    // The third number is the depth. For the point looked at it equals the distance from the eye,
    // the root of 9 + 1 + 81, about 9.54.
    EXPECT_NEAR(seen.z, glm::length(vec3(3, 1, -9)), 1e-3f);
    vec3 point(1, 2, 3), there = view.onScreen(point, 1.5f);
    // The way back needs the depth in there.z; x and y alone give just a ray, as the next check
    // shows.
    EXPECT_LT(glm::length(view.inWorld(there, 1.5f) - point), 1e-3f);
    EXPECT_GT(glm::dot(view.rayThrough({there.x, there.y}, 1.5f), glm::normalize(point - view.eye)), .9999f);
    EXPECT_GT(view.onScreen({4, 1, 5}, 1.5f).x, .5f);  // x points right

    // Behind the eye, what lies right shows left: marks at the border of the screen rely on it.
    View ahead;
    ahead.eye = {0, 0, 0};
    // The point lies 5 behind the eye, so its depth is negative, and dividing by it flips the
    // side: 1 to the right lands left of .5.
    vec3 behind = ahead.onScreen({1, 0, -5}, 1);
    EXPECT_LT(behind.z, 0);
    EXPECT_LT(behind.x, .5f);
}

class StageRendererTest : public testing::Test {
protected:
    Device device{{.width = 32, .height = 32, .window = false}};
    ModelShelf shelf;
    StageRenderer renderer;
    Picture target{Picture::Target{64, 64}};
    Stage stage;
    View view = View::looking({0, 0, -5}, {0, 0, 0}, 60);

    void SetUp() override {
        core::Problems none;
        // Block is a red cube with sides of 1; its part Arm is a green cube with sides of .5,
        // placed 1.5 to the right.
        shelf.add(core::parseOutline("- Block\n  Box size=1,1,1 color=#ff0000\n  - Arm\n    Box "
                                     "size=.5,.5,.5 at=0,0,0 color=#00ff00\n"
                                     "    Place at=1.5,0,0\n",
                                     "a", none),
                  "a");
        // Without sky and fog, pixels that nothing covers keep an alpha of 0, by which the tests
        // tell empty ground from things.
        stage.air.sky = false;
        stage.air.fog = 0;
    }
    // Both x and y must lie between 0 and 1, as they become an index directly; y points up, the
    // rows go down. at(.5f, .5f) reads row 31 and column 31, from byte (31 * 64 + 31) * 4 = 8060.
    Color at(float x, float y) {
        auto pixels = target.pixels();
        auto* p = &pixels[size_t(int((1 - y) * 63) * 64 + int(x * 63)) * 4];
        return {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
    }
    // The aspect is 1 because the target is square. What comes back is the foremost thing at that
    // spot, which need not be the one at p.
    Color atWorld(vec3 p) {
        vec3 seen = view.onScreen(p, 1);
        return at(seen.x, seen.y);
    }
};

TEST_F(StageRendererTest, ThingsStandWhereTheyAreAndClearGroundStaysClear) {
    auto block = shelf.find("Block");
    for (int level = 0; level < Quality::Levels; ++level) {
        // The stage keeps its things from one draw to the next, so without this the blocks would
        // pile up.
        stage.clear();
        // The thing gets a bare pointer to the model, so block has to live until the last draw.
        stage.add({.model = block.get(), .place = glm::translate(glm::mat4(1), vec3(-1, 0, 0))});
        renderer.draw(stage, view, Quality::level(level), target);
        // With the block at x = -1 its arm lies at -1 + 1.5 = .5. The third point is 1.5 above the
        // middle of a cube that reaches up just .5, so it has to stay empty.
        Color red = atWorld({-1, 0, 0}), green = atWorld({.5f, 0, 0});
        EXPECT_GT(red.r, red.g * 2) << level;
        EXPECT_GT(green.g, green.r * 2) << level;
        EXPECT_EQ(atWorld({-1, 1.5f, 0}).a, 0) << level;
    }
}

TEST_F(StageRendererTest, PartsFollowTheirPoseAndTintsTheirThing) {
    auto block = shelf.find("Block");
    auto pose = block->restPose();
    // Replaces the arm's rest place, 1.5 to the right, by one 1.5 below, so the old spot must be
    // empty. The tint multiplies: red falls to a fifth, green passes unchanged.
    pose[size_t(block->findPart("Arm"))] = glm::translate(glm::mat4(1), vec3(0, -1.5f, 0));
    stage.add({.model = block.get(), .pose = pose, .surface = {.tint = {.2f, 1, 1, 1}}});
    renderer.draw(stage, view, Quality::level(1), target);
    EXPECT_EQ(atWorld({1.5f, 0, 0}).a, 0);
    EXPECT_GT(atWorld({0, -1.5f, 0}).g, .3f);
    EXPECT_LT(atWorld({0, 0, 0}).r, .4f);
}

// One that reaches only an end of a long thing lights that end.
TEST_F(StageRendererTest, ALampLightsWhateverItReaches) {
    auto block = shelf.find("Block");
    stage.air.brightness = .1f;
    for (int level = 0; level < Quality::Levels; ++level) {
        float red[2][2];  // at the left and the right end, in the dark and with a lamp
        for (bool lamp : {false, true}) {
            stage.clear();
            // Stretched by 4, the cube reaches from x = -2 to 2. The lamp reaches 1.5; the left
            // point is about .73 away from it and the right one about 4, so the right end must
            // stay as it was.
            stage.add({.model = block.get(), .place = glm::scale(glm::mat4(1), vec3(4, 1, 1))});
            if (lamp) stage.add(ParticleLight{{-2, 0, -1.2f}, vec3(30), 1.5f});
            renderer.draw(stage, view, Quality::level(level), target);
            red[lamp][0] = atWorld({-1.9f, .2f, -.5f}).r;
            red[lamp][1] = atWorld({1.9f, .2f, -.5f}).r;
        }
        EXPECT_GT(red[1][0], red[0][0] + .1f) << level;
        EXPECT_NEAR(red[1][1], red[0][1], .02f) << level;
    }
}

TEST_F(StageRendererTest, LayersAndDistancesHideThings) {
    auto block = shelf.find("Block");
    stage.add({.model = block.get(), .layer = 3});
    // Layer 3 is bit 1 << 3 = 8 of the mask: ~8u shows the other layers, 8 shows this one alone.
    view.layers = ~8u;
    renderer.draw(stage, view, Quality::level(1), target);
    EXPECT_EQ(atWorld({0, 0, 0}).a, 0);
    view.layers = 8;
    // The view points to this array, so it must live as long as the view is drawn, and later
    // changes to it take effect. A reach of 0 sets no limit; with 2 the block, whose front is 4.5
    // from the eye, is too far away.
    float reach[32] = {};
    view.layerReach = reach;
    renderer.draw(stage, view, Quality::level(1), target);
    EXPECT_EQ(atWorld({0, 0, 0}).a, 1);
    reach[3] = 2;
    renderer.draw(stage, view, Quality::level(1), target);
    EXPECT_EQ(atWorld({0, 0, 0}).a, 0);
}

TEST_F(StageRendererTest, WhatStandsOnLandFarAwayHasAShadow) {
    core::Problems none;
    shelf.add(core::parseOutline(
                  "- Field\n  Land size=400,400 color=#707070\n  Box size=20,40,20 at=0,20,160\n", "b", none),
              "b");
    auto field = shelf.find("Field");
    // The sun stands at 45 degrees on the side of negative x, so the box, 40 high, throws its
    // shadow from x = 10 to 50. The ground at 22 lies in it, the ground at -22 does not.
    stage.air.sun = {-1, 1, 0};
    stage.add({.model = field.get()});
    view = View::looking({0, 60, 60}, {0, 0, 160}, 60);
    for (int level = 0; level < Quality::Levels; ++level) {
        renderer.draw(stage, view, Quality::level(level), target);
        EXPECT_LT(atWorld({22, 0, 160}).g, atWorld({-22, 0, 160}).g * .8f) << level;
    }
}

TEST_F(StageRendererTest, ManyCopiesGoOutTogether) {
    auto block = shelf.find("Block");
    for (int i = 0; i < 100; ++i)
        stage.add({.model = block.get(), .place = glm::translate(glm::mat4(1), vec3(0, 0, i))});
    // A block has two boxes, so drawing them one by one would take 200 calls.
    renderer.draw(stage, view, Quality::level(1), target);
    EXPECT_LE(renderer.cost().drawCalls, 6);
}

TEST_F(StageRendererTest, AnOverlayLiesInFrontOfNearerThingsAndLeavesTheRestOfThePicture) {
    auto block = shelf.find("Block");
    stage.add({.model = block.get(), .place = glm::scale(glm::mat4(1), vec3(4, 4, 1))});
    // The arm of this block comes to x = 0 and z = 2, behind the wall as seen from z = -5. Without
    // the overlay the wall would hide it.
    stage.add({.model = block.get(), .place = glm::translate(glm::mat4(1), vec3(-1.5f, 0, 2)), .layer = 8});
    // Copied before the overlay is set, so it has the same eye but no overlay of its own. The view
    // merely points to it, so it must outlive the draws.
    View over = view;
    over.layers = 1 << 8;
    view.layers = 1;
    view.overlay = &over;
    for (int level : {0, 3}) {
        renderer.draw(stage, view, Quality::level(level), target);
        Color arm = atWorld({0, 0, 2}), wall = atWorld({0, 1.5f, 0});
        EXPECT_GT(arm.g, arm.r * 2) << level;
        EXPECT_GT(wall.r, wall.g * 2) << level;
    }
}

// The flash of a shell that bursts beside the player, and a tracer that passes him.
TEST_F(StageRendererTest, WhatShinesCloseToTheEyeLeavesMostOfThePictureToBeSeen) {
    // Draws the stage and returns the share of the 4096 pixels whose red byte is above 150; steps
    // of 4 lead from one red byte to the next.
    auto shareThatShines = [&] {
        renderer.draw(stage, view, Quality::level(1), target);
        auto pixels = target.pixels();
        size_t shines = 0;
        for (size_t i = 0; i < pixels.size(); i += 4) shines += pixels[i] > 150;
        return double(shines) / double(pixels.size() / 4);
    };
    // At a distance of 5 the picture is about 5.8 wide, so a glow of size 8 is larger than that.
    // It may neither flood the picture nor vanish.
    stage.add(
        Particle{.at = {0, 0, 0}, .size = 8, .color = Color(1, .9f, .7f), .look = Particle::Kind::Glow});
    EXPECT_LT(shareThatShines(), .3);
    EXPECT_GT(shareThatShines(), .02);

    stage.clear();
    // The near end is .4 before the eye, where the picture is just .46 wide, so a band of .2 drawn
    // at full strength would cover much of it.
    Stage::BandPoint tracer[]{{{.2f, .1f, -4.6f}, .2f, Color(1, .4f, .2f)},
                              {{2, 1, 20}, .2f, Color(1, .4f, .2f)}};
    stage.band(tracer, nullptr, true);
    EXPECT_LT(shareThatShines(), .05);

    stage.clear();
    for (float x : {-1.f, 0.f, 1.f})
        stage.add(
            Particle{.at = {x, 0, 5}, .size = 3, .color = Color(1, 1, 1), .look = Particle::Kind::Fire});
    EXPECT_LT(shareThatShines(), .1) << "a blast ten metres away";
}

TEST_F(StageRendererTest, WhatFliesStandsOutFromTheThickestMistByDayAndNight) {
    auto block = shelf.find("Block");
    stage.air.sky = true;
    stage.air.fog = .01f;
    stage.air.clouds = 0;
    view = View::looking({0, 10, -180}, {0, 60, 0}, 30);
    auto contrast = [&](bool flies, int level) {
        stage.clear();
        stage.add({.model = block.get(),
                   .place = glm::scale(glm::translate(glm::mat4(1), vec3(0, 60, 0)), vec3(20)),
                   .surface = {.flies = flies}});
        renderer.draw(stage, view, Quality::level(level), target);
        // The cube is 20 wide in a picture about 100 wide at that distance. The second point lies
        // some 40 to the left, where there is sky; the arm is on the right.
        return std::abs(at(.5f, .5f).g - at(.1f, .5f).g);
    };
    for (vec3 sky : {vec3(.6f, .42f, .22f), vec3(.03f, .05f, .12f)}) {
        // One colour everywhere, without clouds or halo, makes the sky even, so the contrast comes
        // from the block.
        stage.air.horizon = stage.air.zenith = stage.air.mist = stage.air.sunMist = sky;
        stage.air.halo = vec3(0);
        for (int level : {0, 1}) {
            EXPECT_LT(contrast(false, level), .08f) << level;
            EXPECT_GT(contrast(true, level), .15f) << level;
        }
    }
}

TEST(ResolutionGovernor, GivesWayOnlyAsFarAsTheMachineNeedsAndComesBack) {
    ResolutionGovernor governor;
    // Frames that take so long with all pixels; every tenth hitches.
    auto settle = [&](double seconds) {
        float before = 0;
        for (int i = 0; i < 3000; ++i) {
            if (i == 2000) before = governor.share();
            governor.frameTook(i % 10 ? seconds * governor.share() * governor.share() : .5, 1080);
            if (i > 2000 && governor.share() != before) return -1.f;  // it never rests
        }
        return governor.share();
    };
    // The calls share one governor and build on one another. At .03 seconds all pixels are kept;
    // .07 settles at .07 * .72 * .72, about .036. Even one second per frame leaves at least 440
    // rows, and .016 must lead from there back to 1.
    EXPECT_EQ(settle(.03), 1);
    EXPECT_NEAR(settle(.07), .72f, .01f);
    EXPECT_GE(settle(1) * 1080, 440);
    EXPECT_EQ(settle(.016), 1);
}
