#pragma once
#include "engine/draw/Stage.h"
#include "engine/draw/View.h"
#include <memory>

namespace engine {

class EffectShelf;
class FieldReader;
class Land;
class ModelShelf;

// A scene of which a picture is made. Content lists what stands in it:
//
//     View eye=0,2,-5 look=0,1,0 fov=45        also near, focus, softness, rush, thermal: View.h
//     Air sun=-.3,.2,.9 fog=.01                Air.h
//     Desert                                   a model
//     Tank at=3,0,12 turn=0,160,0 ground=0     so high above the land that stands before it in the list
//     Crowd of=Runner count=9 at=0,20 size=30,8
//     Effect kind=Blast at=8,0,20 age=.3 scale=1
//     Streak from=0,2,5 to=1,3,9 width=.03 color=#ffc070
class StillScene {
public:
    StillScene(const core::Outline& node, std::string_view file, const ModelShelf& models,
               const EffectShelf& effects, core::Problems& problems);

    Stage stage;
    View view;

private:
    void readView(FieldReader& in);
    void readEffect(FieldReader& in);
    void readStreak(FieldReader& in);
    void readCrowd(FieldReader& in);
    void readModel(const std::string& name, FieldReader& in);
    const Model* find(const std::string& name, FieldReader& in);

    const ModelShelf& shelf_;
    const EffectShelf& effects_;
    std::vector<std::shared_ptr<const Model>> models_;
    const Land* land_ = nullptr;
    uint32_t seed_ = 1;
};

}
