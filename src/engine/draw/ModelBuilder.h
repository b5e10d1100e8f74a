#pragma once
#include "core/Outline.h"
#include "engine/draw/Model.h"
#include "engine/draw/ShapeBuilder.h"

namespace engine {

class FieldReader;
class MeltedBody;

// Reads the text of one model:
//
//     - Tank
//       Box size=3,.6,6 at=0,1,0 bevel=.05 color=#5d6440 mat=paint
//       - Turret                                    a part of its own
//         Place at=0,2,0                            where it stands; it turns around this place
//         Tube size=.12,3.5 at=0,0,2 axis=z
//         Point name=Muzzle at=0,0,4
//       - Gunner: Soldier                           a part that is another model
//         Place at=0,2.4,-.5
//         Pose ArmL=-40,0,0 Hips.at=0,.6,0        its parts turned, or put elsewhere, by their names
//         Tint color=#c0a070                        multiplies the colours of that other model
//         - Head                                    a part of it, named again without a Place, gets more
//         shapes
//       Warmth of=.8                              how bright thermal views show the whole model
//       Copy of=Crate at=0,1.8,-2                   another model melted in; its parts do not move
//
//       Over of=Beach                             stands on the Land of that model, without showing it
//       Scatter of=Palm count=40 at=0,10 size=90,30 above=.5,3 patches=9 scale=.8,1.3
//                                                 copies here and there on the Land before it
//       Scatter of=Tree at=0,10 size=90,30 rows=9,12    in rows: how far from the next one, and the next row
//
//       Over                                      without `of`: on the Land of whichever model copies this
//       one Apart                                     the copies below are not melted in (Model::Copy): for
//       maps
//
//       Body                                      the skin of a person, which bends at joints
//         Bone from=.2,1.4,0 to=.4,1.4,0 part=Arm   goes along with this part, which stands above in the text
//
// Shapes: Box Tube Turned Ball Ring Rock Spire Plate Star Leaf Track Bags Body Land Sea. All know at, turn,
// scale, color, mat, gloss; repeat with step and stepTurn, each from the place of the one before; mirror=x or
// z.
class ModelBuilder {
public:
    // The meshes are those of Model::Kind. Without `model` nothing else is made.
    ModelBuilder(const ModelShelf& shelf, MeshData (&meshes)[3], int coarse, float smallest, Model* model);

    void build(const ModelShelf::Entry& entry);

private:
    struct Spot {  // where shapes go
        int part;
        glm::mat4 place;
    };
    void object(const core::Outline& node, Spot spot, bool ownPart);
    void contents(const core::Outline& node, Spot spot);
    int partToContinue(const core::Outline& node, int parent) const;  // -1: it is a new one
    Color tintOfBase(const core::Outline& node);
    void base(const core::Outline& node, Spot spot);
    glm::mat4 placeOf(const core::Outline& node);
    glm::mat4 posed(const std::string& part, glm::mat4 place);
    int addPart(const std::string& name, int parent, const glm::mat4& rest, const glm::mat4& unposed);

    void line(const core::Outline& node, const Spot& spot);
    void shape(const core::Outline& node, const Spot& spot);
    void oneShape(const core::Outline& node, FieldReader& in, const Spot& spot);
    void body(const core::Outline& node, FieldReader& in, int part);
    void bodyPart(const core::Outline& node, MeltedBody& body);
    int jointOf(std::string_view part, FieldReader& in);
    void addSkin(MeltedBody& body, int part);
    void copy(FieldReader& in, const Spot& spot);
    std::unique_ptr<Land> landOf(const std::string& model);  // null if it has none
    void over(const core::Outline& line, FieldReader& in);
    void put(const std::string& name, const ModelShelf::Entry& other, const Spot& spot);
    void point(FieldReader& in, const Spot& spot);
    void lamp(FieldReader& in, const Spot& spot);
    void scatterCopies(FieldReader& in, const Spot& spot);
    void sea(FieldReader& in, const Spot& spot);
    void readLook(FieldReader& in);

    const ModelShelf& shelf_;
    MeshData (&meshes_)[3];
    ShapeBuilder shapes_;
    core::Problems unheard_;  // coarser meshes repeat what the finest has said
    core::Problems& problems_;
    int coarse_;
    float smallest_;  // shapes below this size are left out
    Model* model_;
    const ModelShelf::Entry* entry_ = nullptr;  // whose text is being read
    std::unique_ptr<Land> land_;
    std::vector<const core::Outline*> poses_;  // of the objects around, the outermost first
    Color tint_;
    struct KnownPart {
        std::string name;
        int parent;
        glm::mat4 inModel;  // as it stands without any Pose
    };
    std::vector<KnownPart> parts_;
    std::vector<int> joints_;  // parts along which the present body bends
    int depth_ = 0;
    bool apart_ = false;
    bool melting_ = false;  // within a Copy: no parts
};

}
