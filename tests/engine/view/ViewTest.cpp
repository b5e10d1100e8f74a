/*
 * Checks cameras, models, particles, trails and the scenery that draws them, in part by numbers
 * alone and in part by reading pixels from a camera's picture. Every test begins with a small tank
 * model and two effects on shelves that SetUp hands to the shared Scenery. Tests then create
 * objects, run frames to let time pass and, where pixels matter, make a Device without a window
 * before calling scenery.draw. The order of frame, draw and look at the picture matters, since a
 * camera whose picture nobody reads is not drawn again.
 */
#include "core/Outline.h"
#include "engine/Log.h"
#include "engine/content/TextTemplates.h"
#include "engine/draw/Device.h"
#include "engine/draw/Model.h"
#include "engine/draw/Picture.h"
#include "engine/draw/StageRenderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Camera.h"
#include "engine/view/Light.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/ParticleSystem.h"
#include "engine/view/SceneCover.h"
#include "engine/view/Scenery.h"
#include "engine/view/Shot.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

class ViewTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Problems problems;
    ModelShelf models;
    EffectShelf effects;
    Scenery& scenery = Scenery::get();

    void SetUp() override {
        // Each place counts from the part above it, so the Muzzle lies at 0,2,0 + 0,0,1 + 0,0,2 =
        // 0,2,3. The hull is red and the turret green, which lets the pixel tests tell them apart.
        models.add(
            parseOutline(
                "- Tank\n  Box size=1,1,1 color=#ff0000\n"
                "  - Turret\n    Place at=0,2,0\n    Box size=1,1,1 color=#00ff00\n"
                "    - Gun\n      Place at=0,0,1\n      Box size=.1,.1,1\n      Point name=Muzzle at=0,0,2\n",
                "m", problems),
            "m");
        // Hit ends by itself, while Smoke is endless and goes on until it is stopped, cleared or
        // given a duration.
        effects.add(parseOutline("- Hit\n  Burst look=fire count=20 life=.5 speed=2,4\n"
                                 "- Smoke\n  Burst look=smoke count=10 endless life=2\n",
                                 "e", problems),
                    "e", problems);
        // Scenery::get() gives shared state, so the pointers have to lead to this test's own
        // shelves before anything looks up a model or an effect.
        scenery.models = &models;
        scenery.effects = &effects;
        scenery.screen = {200, 100};
    }
    Ref<Camera> camera(const char* name, int depth = 0) {
        auto c = w.create(name)->add<Camera>();
        c->depth = depth;
        return c;
    }
    Ref<ModelRenderer> tank() {
        auto r = w.create("tank")->add<ModelRenderer>();
        r->setModel("Tank");
        return r;
    }
    // At the default step ten frames make one second, and the counts in the tests below rest on
    // this.
    void frames(int count, double step = 0.1) {
        for (int i = 0; i < count; ++i) w.runFrame(step);
    }
};

TEST_F(ViewTest, CamerasAreOrderedByDepthAndThenByWhenTheyStarted) {
    auto a = camera("a", 1), b = camera("b"), c = camera("c");
    c->object()->setTag("MainCamera");
    // b and c share depth 0, so the one that started first leads. a has depth 1 and comes last.
    EXPECT_EQ(Camera::all(), (std::vector<Ref<Camera>>{b, c, a}));
    EXPECT_EQ(Camera::main(), c);
    EXPECT_EQ(Camera::named("a"), a);
    b->setEnabled(false);
    // Enabling it again counts as a new start, so b now falls behind c.
    b->setEnabled(true);
    EXPECT_EQ(Camera::all(), (std::vector<Ref<Camera>>{c, b, a}));
    c->object()->setActive(false);
    // The tagged camera is inactive, and neither a nor b takes its place without the tag.
    EXPECT_EQ(Camera::main(), nullptr);
}

TEST_F(ViewTest, PointsPassBetweenWorldAndScreenAndAreMirroredBehindTheCamera) {
    auto c = camera("c");
    c->fieldOfView = 90;
    c->object()->setPosition({10, 0, 0});
    c->object()->setEulerAngles({0, 90, 0});  // looks along x
    Vec3 seen = c->toScreen({15, 2.5f, 0});
    // The point is 5 ahead, where a view of 90 degrees reaches 5 up from the middle. So 2.5 is
    // half of that: y = 50 + 25 = 75 on a screen 100 high, and z holds the depth of 5.
    EXPECT_TRUE(distance(seen, {100, 75, 5}) < 1e-3f) << seen.x << " " << seen.y;
    EXPECT_GT(c->toScreen({15, 0, -1}).x, 100);  // z = -1 lies to the right of that heading
    // This point has the same z of -1 but lies behind the camera, so it appears left of the
    // middle, and its depth is negative.
    EXPECT_LT(c->toView({5, 0, -1}).x, 0.5f);
    EXPECT_LT(c->toView({5, 0, -1}).z, 0);
    EXPECT_LT(distance(c->fromScreen(seen), {15, 2.5f, 0}), 1e-4f);
    Ray ray = c->rayThrough(Vec2(seen));
    // at takes a length along the ray, so going as far as the point is away must end on the point.
    EXPECT_LT(distance(ray.at(distance(ray.from, {15, 2.5f, 0})), {15, 2.5f, 0}), 1e-4f);
    c->drawInto({.width = 50, .height = 50});
    // The picture's size now counts and not the screen's: 25 + 12.5 = 37.5.
    EXPECT_LT(distance(c->toScreen({15, 2.5f, 0}), {25, 37.5f, 5}), 1e-3f);
}

TEST_F(ViewTest, AModelFollowsTheObjectsThatAreNamedAsItsParts) {
    auto t = tank();
    EXPECT_LT(distance(t->point("Muzzle"), {0, 2, 3}), 1e-4f);
    t->makeParts();
    auto turret = t->object()->find("Turret");
    ASSERT_TRUE(turret && turret->find("Gun"));
    turret->setLocalEulerAngles({0, 90, 0});
    t->object()->setPosition({0, 0, 10});
    // The quarter turn swings the 3 units from turret to muzzle from z to x. The height of 2
    // stays, and the tank adds its own 10 in z.
    EXPECT_LT(distance(t->point("Muzzle"), {3, 2, 10}), 1e-4f);
    // An unknown name gives the position of the object itself.
    EXPECT_LT(distance(t->point("None"), {0, 0, 10}), 1e-4f);

    auto original = w.createTemplate("tank");
    auto renderer = original->add<ModelRenderer>();
    EXPECT_TRUE(renderer->setFromContent("model", "Tank") && renderer->setFromContent("parts", "true"));
    auto copy = w.instantiate(original);
    copy->find("Turret")->setLocalPosition({0, 5, 0});
    // The copy's renderer must follow the copy's own Turret; one still tied to the template's part
    // would give a height of 2.
    EXPECT_LT(distance(copy->get<ModelRenderer>()->point("Muzzle"), {0, 5, 3}), 1e-4f);
}

TEST_F(ViewTest, RenderersTellWhenTheyComeIntoView) {
    auto c = camera("c");
    auto t = tank();
    int seen = 0;
    t->cameIntoView.push_back([&] { ++seen; });
    // The camera stands at the origin and looks along z, so this is behind it.
    t->object()->setPosition({0, 0, -20});
    frames(2);
    EXPECT_EQ(seen, 0);
    t->object()->setPosition({0, 0, 20});
    frames(2);
    // Two frames in view count once, because only the change from unseen to seen is told.
    EXPECT_EQ(seen, 1);
    c->object()->setEulerAngles({0, 180, 0});
    // A frame has to pass while the tank is out of view; otherwise turning back would be no
    // change.
    frames(1);
    c->object()->setEulerAngles({0, 0, 0});
    frames(1);
    EXPECT_EQ(seen, 2);
}

TEST_F(ViewTest, ParticlesLiveTheirTimeWithoutBeingDrawn) {
    auto o = w.create("o"), below = w.create("below", o.get());
    auto hit = o->add<ParticleSystem>(), smoke = below->add<ParticleSystem>();
    hit->setEffect("Hit");
    smoke->setEffect("Smoke");
    EXPECT_FALSE(hit->isAlive());
    // This also starts the smoke on the object below, as the checks after it show.
    hit->play();
    // Hit is over after .7 seconds, since its burst lives for .5.
    frames(7);
    EXPECT_FALSE(hit->isPlaying());
    EXPECT_TRUE(hit->isAlive());  // the smoke below it
    hit->stop();
    // stop ends the flow of smoke, but puffs already made live out their 2 seconds: some are left
    // after 1.9, none after 2.1.
    frames(19);
    EXPECT_TRUE(hit->isAlive());
    frames(2);
    EXPECT_FALSE(hit->isAlive());
    smoke->play();
    // clear reaches the systems below too and removes their particles at once.
    hit->clear();
    EXPECT_FALSE(smoke->isAlive());

    smoke->duration = 1;
    smoke->setRate(10);
    EXPECT_FLOAT_EQ(smoke->rate(), 10);
    smoke->setLifetime(4);
    smoke->play();
    // Smoke flows for 1 second and each puff lives for 4, so the last is gone at about 5: still
    // alive at 4.5 seconds, no more at 5.1.
    frames(45);
    EXPECT_FALSE(smoke->isPlaying());
    EXPECT_TRUE(smoke->isAlive());
    frames(6);
    EXPECT_FALSE(smoke->isAlive());

    w.setTimeScale(0);
    frames(1);
    hit->realTime = true;
    hit->play();
    // hit->play() has started the smoke as well. It does not run in real time, so it would stand
    // still at time scale 0 and keep hit alive.
    smoke->clear();
    frames(6);
    EXPECT_FALSE(hit->isAlive());
}

TEST_F(ViewTest, ATrailForgetsOldPointsAndIsClearedWhenHidden) {
    auto o = w.create("o");
    auto trail = o->add<TrailRenderer>();
    for (int i = 0; i < 20; ++i) {
        // The object moves in each frame so that there is always a new point to lay.
        o->setPosition({float(i), 0, 0});
        frames(1);
    }
    // About 11 of the 20 points remain, which is one second of frames with both ends counted.
    EXPECT_NEAR(trail->pointCount(), 11, 1);
    o->setActive(false);
    // No frame runs in between, so hiding the object must clear the trail at once.
    EXPECT_EQ(trail->pointCount(), 0);
}

TEST_F(ViewTest, ACameraDrawsIntoAPictureWhatItsLayersShow) {
    Device device({.width = 32, .height = 32, .window = false});
    StageRenderer renderer;
    auto air = w.create("air")->add<SceneAir>();
    // Without sky and fog the pixels show just the model, and what is empty has alpha 0.
    EXPECT_TRUE(air->setFromContent("sky", "no") && air->setFromContent("fog", "0"));
    // A value that cannot be read is refused, and so is an unknown name.
    EXPECT_FALSE(air->setFromContent("fog", "thick"));
    EXPECT_FALSE(air->setFromContent("smell", "0"));
    auto c = camera("c");
    c->object()->setPosition({0, 0, -5});
    c->drawInto({.width = 32, .height = 32});
    auto t = tank();
    auto middle = [&] {
        frames(1);
        scenery.draw(renderer);
        auto pixels = c->picture()->picture()->pixels();
        // Four bytes make a pixel and 32 pixels a row, so the middle one begins at byte (16 * 32 +
        // 16) * 4 = 2112.
        auto* p = &pixels[(16 * 32 + 16) * 4];
        return Color{float(p[0]), float(p[1]), float(p[2]), float(p[3])};
    };
    Color red = middle();
    EXPECT_GT(red.r, 2 * red.g);
    t->makeParts();
    t->object()->find("Turret")->setLocalPosition({0, 0, -2});  // comes before the hull
    Color green = middle();
    EXPECT_GT(green.g, 2 * green.r);
    t->object()->find("Turret")->setActive(false);
    EXPECT_GT(middle().r, 2 * middle().g);
    t->setColor("_Color", {0, 0, 1});
    // The colour tints the model's own: blue times red leaves hardly any red.
    EXPECT_LT(middle().r, red.r / 2);
    t->object()->setLayer(4);
    // The mask has one bit for each layer, and this one leaves out layer 4 alone.
    c->layers = ~(1 << 4);
    EXPECT_EQ(middle().a, 0);

    // While nobody looks at the picture, the camera rests.
    middle();
    // Asking for the picture, as middle does, lets the camera draw once more. This draw uses that
    // up, so the next middle still reads the old, empty picture although the layers are back. Its
    // look wakes the camera for the one after.
    scenery.draw(renderer);
    c->layers = ~0;
    EXPECT_EQ(middle().a, 0);
    EXPECT_GT(middle().a, 0);
}

TEST_F(ViewTest, APictureHasTheAirOfItsOwnScene) {
    Device device({.width = 32, .height = 32, .window = false});
    StageRenderer renderer;
    auto own = w.create("own")->add<SceneAir>();
    own->setFromContent("sky", "no");
    auto c = camera("c");
    c->object()->setParent(own->object());
    c->drawInto({.width = 32, .height = 32});
    w.create("later")->add<SceneAir>();
    frames(1);
    scenery.draw(renderer, true);
    // Byte 3 is the alpha of the first pixel. The air added later still has its sky, so a camera
    // that took the newest air would fail here.
    EXPECT_EQ(c->picture()->picture()->pixels()[3], 0) << "no sky lies behind";
}

TEST_F(ViewTest, AStillShotIsDrawnOnlyWhenItsThingsMoveAndACutOutFollowsItsSubject) {
    Device device({.width = 32, .height = 32, .window = false});
    StageRenderer renderer;
    auto still = camera("still"), figure = camera("figure");
    still->object()->setPosition({0, 0, -5});
    still->object()->add<StillShot>();
    // Keep::Local leaves the local position at zero, so both cameras look from the same spot.
    figure->object()->setParent(still->object(), SceneObject::Keep::Local);
    auto t = tank();
    figure->object()->add<CutOut>()->subject = Ref(t->object());
    for (auto& c : {still, figure}) c->drawInto({.width = 32, .height = 32});
    auto seen = [&](const Ref<Camera>& c, int x, int y) {
        for (int i = 0; i < 2; ++i) {
            frames(1);
            scenery.draw(renderer, true);
        }
        auto pixels = c->picture()->picture()->pixels();
        auto* p = &pixels[size_t(y * 32 + x) * 4];
        return Color{float(p[0]), float(p[1]), float(p[2]), float(p[3])};
    };
    Color red = seen(still, 16, 16);
    EXPECT_GT(red.r, 2 * red.g);
    t->setColor("_Color", {0, 0, 1});
    // The new colour alone does not cause a drawing, so the very same red is expected.
    EXPECT_EQ(seen(still, 16, 16), red) << "nothing has moved";
    t->setColor("_Color", {1, 1, 1});
    t->object()->setPosition({8, 0, 0});
    EXPECT_NE(seen(still, 16, 16), red);
    // The tank is now 8 units aside, yet the figure still has it in the middle, with nothing drawn
    // in the corner.
    EXPECT_EQ(seen(figure, 16, 16).a, 255);
    EXPECT_EQ(seen(figure, 0, 0).a, 0);
}

TEST_F(ViewTest, AnEffectThatBeginsWhileTimeStandsStillShowsOnceItGoesOn) {
    Device device({.width = 32, .height = 32, .window = false});
    StageRenderer renderer;
    // One glow that does not move and lives for 9 seconds: it cannot leave the middle or die in
    // the few hundredths of a second that pass here.
    effects.add(parseOutline("- Flash\n  Burst look=glow count=1 life=9 size=4,4 speed=0\n", "e", problems),
                "e", problems);
    auto air = w.create("air")->add<SceneAir>();
    air->setFromContent("sky", "no");
    auto c = camera("c");
    c->object()->setPosition({0, 0, -5});
    c->drawInto({.width = 32, .height = 32});
    auto isLit = [&] {
        frames(2, 0.01);
        scenery.draw(renderer);
        return c->picture()->picture()->pixels()[(16 * 32 + 16) * 4] > 100;
    };
    auto flash = w.create("flash")->add<ParticleSystem>();
    flash->setEffect("Flash");
    w.setTimeScale(0);
    flash->play();
    // At time scale 0 the effect is playing but has not yet made its glow.
    EXPECT_FALSE(isLit());
    w.setTimeScale(1);
    EXPECT_TRUE(isLit());
    w.setTimeScale(0);
    EXPECT_TRUE(isLit()) << "what has begun stays in a pause";
}

TEST_F(ViewTest, ContentMakesMovingThings) {
    TextTemplates content{problems};
    content.add(R"(
- Unit
  ModelRenderer model=Tank parts
  ParticleSystem effect=Smoke duration=3
  LineRenderer startColor=#ff0000 endWidth=2
    points 0,0,0 0,0,5
  - Turret
    Object at=0,7,0
  - Flag
    Rectangle size=10,10
    ParticleSystem effect=Hit
)",
                "unit.txt");
    auto unit = w.instantiate(content.make("Unit"));
    // The message is evaluated only if the check fails, so the first line is not asked of an empty
    // list.
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    // The Turret written in the content stands at a height of 7 and wins over the model's 2.
    EXPECT_LT(distance(unit->get<ModelRenderer>()->point("Muzzle"), {0, 7, 3}), 1e-4f);
    frames(1);
    EXPECT_TRUE(unit->get<ParticleSystem>()->isPlaying());
    EXPECT_FALSE(unit->placer());  // it stands in the scene, not on a canvas
    EXPECT_FALSE(unit->get<ParticleWidget>());
    // The Flag has a Rectangle, so its particles get a widget; those of the unit itself do not.
    EXPECT_TRUE(unit->find("Flag")->get<ParticleWidget>());
    EXPECT_EQ(unit->get<LineRenderer>()->points.size(), 2);

    // What is based on it may put the parts where its own model has them.
    content.add("- Other: Unit\n  ModelRenderer model=Tank parts=anew\n", "other.txt");
    auto other = w.instantiate(content.make("Other"));
    EXPECT_EQ(other->find("Turret")->localPosition(), Vec3(0, 2, 0));
    // The Turret taken over from Unit is moved and not made a second time.
    EXPECT_EQ(other->children().size(), unit->children().size());
}

TEST_F(ViewTest, NothingIsDrawnBehindAWidgetThatHidesTheScene) {
    camera("portrait")->needsPicture = true;
    // A camera that needs a picture does not count as one that shows in the window.
    EXPECT_FALSE(scenery.showsInWindow());
    camera("eye");
    EXPECT_TRUE(scenery.showsInWindow());
    auto splash = w.create("splash");
    splash->add<SceneCover>();
    EXPECT_FALSE(scenery.showsInWindow());
    splash->setActive(false);
    EXPECT_TRUE(scenery.showsInWindow());
}

}
