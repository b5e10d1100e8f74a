/*
 * Builds models from short outline texts and checks their geometry by numbers instead of pictures.
 * A Shelf takes the text and builds a model when find() asks for it, so mistakes in shapes appear
 * in its problems only after that. Volume is the main measure: its size shows that a shape is
 * complete, its sign that the triangles face outwards. Later tests cover parts and poses, copies,
 * tints, land and the shelf's memory, and the last one builds the project's own models.
 */
#include "engine/draw/Model.h"
#include "core/Outline.h"
#include "engine/draw/Land.h"
#include "engine/math/Vector.h"
#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;
using glm::vec3, glm::vec4;

namespace {

// Problems of the outline itself are dropped; tests look at those the shelf finds while building.
struct Shelf : ModelShelf {
    explicit Shelf(std::string_view text) {
        core::Problems none;
        add(core::parseOutline(text, "a.txt", none), "a.txt");
    }
};

// Six times the volume that triangles enclose; above 0 if they are clockwise seen from outside.
float volume(const std::vector<vec3>& t) {
    float sum = 0;
    // Each triangle forms a pyramid with the origin, with a sign for its side. Over a closed shape
    // the parts outside cancel, so the origin may lie anywhere.
    for (size_t i = 0; i < t.size(); i += 3) sum += glm::dot(t[i], glm::cross(t[i + 1], t[i + 2]));
    return sum;
}

}

// Physics and navigation take the same triangles: a shape inside out would let rays through.
TEST(Model, ShapesAreClockwiseFromOutsideAlsoWhenMirrored) {
    struct Case {
        const char* line;
        float volume;
    };
    // Expected volumes, compared with a tolerance because round shapes are made of flat faces. The
    // box of 2 * 3 * 4 = 24 doubles to 48 with mirror=x, which keeps the original beside its
    // image. The plate is a square of 4 less a notch of 1, with thickness 1, so 3.
    for (auto& c :
         {Case{"Box size=2,3,4", 24}, Case{"Box size=2,3,4 at=5,0,0 mirror=x", 48},
          Case{"Tube size=1,2 bevel=0", 6.2f}, Case{"Ball size=1,1,1", 4.0f},
          Case{"Ring size=2,.5 turn=20,30,40", 9.3f}, Case{"Plate points=\"0,0 2,0 2,2 1,1 0,2\" thick=1", 3},
          Case{"Star size=1 thick=.2", .705f}, Case{"Spire size=1,3,1", 2.3f},
          Case{"Turned points=\"0,0 1,0 1,1 0,1\" axis=x", 3.1f}}) {
        Shelf shelf("- A\n  " + std::string(c.line));
        auto model = shelf.find("A");
        ASSERT_TRUE(model);
        // The first problem is read only when the check fails, so an empty list is not touched.
        EXPECT_TRUE(shelf.problems().empty()) << shelf.problems().lines()[0];
        EXPECT_NEAR(volume(model->triangles()) / 6, c.volume, c.volume * .2f + .2f) << c.line;
        // Here only the sign counts: the triangles must face outwards at level 2 as well.
        EXPECT_GT(volume(model->triangles(2)), 0) << c.line;
    }
}

TEST(Model, ABodyHasAClosedSkin) {
    Shelf shelf("- A\n  Body cell=.05 melt=.05\n    Bone from=0,0,0 to=0,1,0 r=.2,.2\n    Ball at=0,1.1,0 "
                "size=.6,.6,.6\n");
    auto triangles = shelf.find("A")->triangles();
    EXPECT_NEAR(volume(triangles) / 6, .23f, .04f);
    vec3 sum(0);  // the faces of a closed skin cancel out
    for (size_t i = 0; i < triangles.size(); i += 3)
        sum += glm::cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i]);
    EXPECT_LT(glm::length(sum), .001f);
}

TEST(Model, TheSkinOfABodyBendsAtItsJoints) {
    // Two bones in line along y with the joint at 0,1,0. Each belongs to its own part, so turning
    // Lower must bend the common skin.
    Shelf shelf("- Arm\n  - Upper\n    - Lower\n      Place at=0,1,0\n"
                "  Body cell=.05 melt=.05\n    Bone from=0,0,0 to=0,1,0 r=.1,.1 part=Upper\n"
                "    Bone from=0,1,0 to=0,2,0 r=.1,.1 part=Lower\n");
    auto arm = shelf.find("Arm");
    EXPECT_TRUE(shelf.problems().empty()) << shelf.problems().lines()[0];
    // Gives the corners of the skin with Lower turned. They come in the order of the indices for
    // each angle, so corner i of two results is the same spot on the skin.
    auto skin = [&](float degrees) {
        std::vector<glm::mat4> local, pose(arm->parts().size());
        for (auto& part : arm->parts()) local.push_back(part.rest);
        auto& lower = local[size_t(arm->findPart("Lower"))];
        // Multiplied from the right, the turn happens in the part's own space, around its joint
        // and not around the model's origin.
        lower = lower * glm::mat4_cast(euler(0, 0, degrees));
        arm->pose(local.data(), pose.data());
        std::vector<vec3> corners;
        auto& mesh = arm->mesh(0);
        for (uint32_t i : mesh.indices)
            corners.push_back(vec3(pose[mesh.vertices[i].part] * vec4(mesh.vertices[i].at, 1)));
        return corners;
    };
    auto straight = skin(0), bent = skin(90);
    EXPECT_NEAR(volume(straight), volume(bent), volume(straight) * .1f);
    for (size_t i = 0; i < bent.size(); ++i) {
        vec3 at = straight[i];
        if (at.y < .8f) EXPECT_LT(glm::length(bent[i] - at), .01f);
        // A quarter turn around the joint takes x,y to 1 - y,1 + x: the tip 0,2 goes to -1,1.
        // Corners between .8 and 1.2 are left out, since the skin bends there.
        if (at.y > 1.2f) EXPECT_LT(glm::length(bent[i] - vec3(1 - at.y, 1 + at.x, at.z)), .01f);
    }
    for (size_t i = 0; i < bent.size(); i += 3)  // nothing is torn
        EXPECT_LT(glm::length(bent[i] - bent[i + 1]), .16f);
}

TEST(Model, PartsMoveWithTheirParentsAndCarryTheirPoints) {
    // Barrel is based on Gun and takes over its point, so Muzzle must be found in Tank and follow
    // both Turret and Barrel.
    Shelf shelf("- Gun\n  Box size=1,1,4 at=0,0,2\n  Point name=Muzzle at=0,0,4\n"
                "- Tank\n"
                "  Box size=3,1,6\n"
                "  - Turret\n    Place at=0,1,0 turn=0,90,0\n"
                "    - Barrel: Gun\n      Place at=0,.5,0\n");
    auto tank = shelf.find("Tank");
    ASSERT_EQ(tank->parts().size(), 3u);
    EXPECT_EQ(tank->parts()[2].parent, tank->findPart("Turret"));
    EXPECT_EQ(tank->findPart("Wheel"), -1);
    auto* muzzle = tank->findPoint("Muzzle");
    ASSERT_TRUE(muzzle);
    auto in = [&](const std::vector<glm::mat4>& pose) {
        return vec3(pose[size_t(muzzle->part)] * vec4(muzzle->at, 1));
    };
    // Muzzle is 4 ahead and Barrel .5 up. Turret turns ahead into x and adds 1 to the height:
    // 4,1.5,0.
    EXPECT_LT(glm::length(in(tank->restPose()) - vec3(4, 1.5f, 0)),
              .001f);  // a turn of 90 degrees looks right

    std::vector<glm::mat4> local, pose(3);
    for (auto& part : tank->parts()) local.push_back(part.rest);
    // Part 1 is Turret. Without its place and turn only Barrel's .5 remains, and the muzzle points
    // ahead again. Parts after it must follow through pose().
    local[1] = glm::mat4(1);
    tank->pose(local.data(), pose.data());
    EXPECT_LT(glm::length(in(pose)-vec3(0, .5f, 4)), .001f);
    EXPECT_NEAR(tank->high().x, 4, .001f);
}

TEST(Model, CopiesMeltInAndRowsGoOnFromThePlaceBefore) {
    // Post has two boxes of volume 1, so three copies make 6, all in one part. The copies stand at
    // x = 1, 5 and 9, and with half a box the fence ends at 9.5.
    Shelf shelf("- Post\n  Box size=1,1,1\n  - Lamp\n    Box size=1,1,1\n    Place at=0,2,0\n"
                "- Fence\n  Copy of=Post at=1,0,0 repeat=3 step=4,0,0\n");
    auto fence = shelf.find("Fence");
    EXPECT_EQ(fence->parts().size(), 1u);
    EXPECT_NEAR(volume(fence->triangles()) / 6, 6, .01f);
    EXPECT_LT(glm::length(fence->high() - vec3(9.5f, 2.5f, .5f)), .001f);
}

TEST(Model, ATintColoursAlsoWhatAModelIsBasedOn) {
    Shelf shelf("- Grey\n  Box size=1,1,1 color=#808080\n"
                "- Red: Grey\n  Place tint=#ff0000\n  Box size=1,1,1 color=#808080\n"
                "- Pair: Grey\n  Tint color=#ff0000\n  Box size=1,1,1 color=#808080\n");
    // The tint takes all green from the grey. Place colours the base and the model's own box,
    // leaving one value; Tint colours only the base, leaving two.
    auto greens = [&](const char* name) {
        std::set<int> found;
        for (auto& corner : shelf.find(name)->mesh(0).vertices) found.insert(corner.green);
        return found;
    };
    EXPECT_EQ(greens("Red"), std::set<int>{0});
    EXPECT_EQ(greens("Pair").size(), 2u);  // `Tint` leaves a model's own shapes as they are
}

TEST(Model, MistakesAreNamedOnceWithFileAndLine) {
    Shelf shelf("- A\n  Box size=1,x\n  Cube\n  - B: Nobody\n  Box mat=cheese\n- C: C\n");
    // Building another level of the same model must not report its mistakes a second time.
    shelf.find("A")->mesh(2);
    auto& lines = shelf.problems().lines();
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines[0], "a.txt:2: Box: size=1,x is not understood");
    EXPECT_EQ(lines[1], "a.txt:3: there is no shape Cube");
    EXPECT_EQ(lines[2], "a.txt:4: there is no model Nobody");
    EXPECT_EQ(lines[3], "a.txt:5: there is no material cheese");
    // C stands in the same text but is complained about only now, when it is built. The reference
    // lines sees the added problem.
    shelf.find("C");
    EXPECT_EQ(lines.back(), "a.txt:6: C contains itself");
    EXPECT_FALSE(shelf.find("D"));
}

TEST(Model, LandStandsWhereItSaysAndShapesStandOnIt) {
    Shelf shelf("- A\n  Land size=100,100 cells=50\n    Hill at=0,0 size=10,10 height=5\n    Level at=30,0 "
                "size=8,8 height=2 soft=1\n"
                "  Box size=1,1,1 at=30,0,0 ground=.5\n");
    auto model = shelf.find("A");
    ASSERT_TRUE(model->land());
    // The hill's top is 5 at its middle. The point 32,2 lies off the middle of the level but
    // within its 8 by 8, so it must have the full height of 2.
    EXPECT_NEAR(model->land()->height({0, 0}), 5, .01f);
    EXPECT_NEAR(model->land()->height({32, 2}), 2, .01f);
    float top = 0;
    // Looks for the highest corner above the box's footprint. The land there is 2, the box's
    // middle .5 above it and its top another .5: 3.
    for (vec3 p : model->triangles())
        if (std::abs(p.x - 30) < .6f && std::abs(p.z) < .6f) top = std::max(top, p.y);
    EXPECT_NEAR(top, 3, .01f);
}

TEST(Model, ALandLikeAnotherHasItsHeightsAndColoursOfItsOwn) {
    Shelf shelf("- A\n  Land size=20,20 cells=4 color=#ff0000\n    Hill at=0,0 size=10,10 height=5\n"
                "    Cover color=#00ff00\n"
                "- B\n  Land like=A color=#0000ff\n");
    auto model = shelf.find("B");
    ASSERT_TRUE(model->land());
    EXPECT_NEAR(model->land()->height({0, 0}), 5, .01f);
    // B takes over the hill of A but neither its red nor its green cover, so only blue may be
    // left.
    for (auto& corner : model->mesh(0, Model::Ground).vertices) EXPECT_EQ(corner.red + corner.green, 0);
}

TEST(Model, CopiesApartStandOnTheLandWithTheirLampsAlsoFromWithinAGroup) {
    Shelf shelf("- Post\n  Box size=1,1,1\n  Lamp at=0,2,0\n"
                "- Group\n  Over\n  Copy of=Post at=2,0,0 ground=0\n"
                "- Map\n  Apart\n  Land size=40,40 cells=8\n    Level at=12,0 size=2,2 height=3 soft=1\n"
                "  Copy of=Group at=10,0,0\n");
    auto map = shelf.find("Map");
    // With Apart, the copied shapes are not melted into the map's own meshes but listed in
    // copies().
    EXPECT_TRUE(map->mesh(0).indices.empty() && map->mesh(1).indices.empty());
    ASSERT_EQ(map->copies().size(), 1u);
    // The group is resolved: what is listed is Post itself, at x = 10 + 2 = 12. The level there is
    // 3 high, and ground=0 puts the post on it.
    EXPECT_EQ(map->copies()[0].model, shelf.find("Post"));
    EXPECT_EQ(vec3(map->copies()[0].place[3]), vec3(12, 3, 0));
    ASSERT_EQ(map->lamps().size(), 1u);
    // The lamp moves along with its post: 2 above the ground of 3.
    EXPECT_EQ(map->lamps()[0].at, vec3(12, 5, 0));
    EXPECT_TRUE(shelf.problems().empty());
}

// Menus show hundreds of models, each for a moment.
TEST(Model, BeyondTheirRoomThoseThatNobodyHoldsGoAndAreBuiltAgain) {
    Shelf shelf("- Held\n  Box size=1,1,1\n- Old\n  Box size=1,1,1\n- Recent\n  Box size=1,1,1\n");
    auto held = shelf.find("Held");
    // Weak references, so that the test does not keep these two alive. Recent is asked for last
    // and so is the one that stays.
    std::weak_ptr old = shelf.find("Old"), recent = shelf.find("Recent");
    // Room for a single such model: Old has to go, while Held stays because the test still holds
    // it.
    shelf.makeRoom(held->bytes());
    EXPECT_TRUE(old.expired());
    EXPECT_FALSE(recent.expired());
    EXPECT_EQ(shelf.find("Held"), held);
    // Asking again builds Old anew from its outline, which the shelf keeps.
    EXPECT_EQ(shelf.find("Old")->bytes(), held->bytes());
}

// Whatever lies in content can be built.
TEST(Model, AllModelsOfTheProjectAreSound) {
    core::Problems problems;
    ModelShelf shelf;
    // The path is relative, so the tests must run from the project's folder.
    for (auto& entry : std::filesystem::directory_iterator("content/models")) {
        std::ifstream in(entry.path());
        std::stringstream text;
        text << in.rdbuf();
        shelf.add(core::parseOutline(text.str(), entry.path().string(), problems), entry.path().string());
    }
    // Asking for the triangles builds each model, which brings out its problems; the loop below
    // has to come after this one. Hero is left out of the check for triangles.
    for (auto& name : shelf.names())
        if (name != "Hero") EXPECT_FALSE(shelf.find(name)->triangles().empty()) << name;
    // Mistakes from the outlines and from the building are kept in two places. The cast gives both
    // pointers the same type, which the list needs.
    for (auto* found : {static_cast<const core::Problems*>(&problems), &shelf.problems()})
        for (auto& line : found->lines()) ADD_FAILURE() << line;
}
