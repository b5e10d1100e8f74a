#pragma once
#include "engine/draw/Stage.h"
#include "engine/scene/SceneObject.h"

// Beside a camera that draws into a picture, these spare most of its cost. A scene in which only one figure
// moves is a StillShot of all the rest, with a CutOut of the figure laid over it. Both take the air of the
// objects above them.
namespace engine {

class Sprite;
class StageRenderer;
struct Quality;

class Shot : public Component {
    COMPONENT(Shot, Component);

public:
    virtual void draw(StageRenderer& renderer, Stage& stage, const Quality& quality) {}

protected:
    void drawWith(StageRenderer& renderer, Stage& stage, const Quality& quality, bool sky);
};

// Draws only while the camera or something on its layers moves, and once more, finely, when all rests.
class StillShot : public Shot {
    COMPONENT(StillShot, Shot);

public:
    void draw(StageRenderer& renderer, Stage& stage, const Quality& quality) override;

private:
    size_t arrangement() const;

    Ref<Sprite> picture_;
    size_t drawn_ = 0;
    bool isFine_ = false;
};

// Shows its layers on clear ground, with all pixels and smooth edges at any quality. It draws only when
// something has moved so far that one could see it.
class CutOut : public Shot {
    COMPONENT(CutOut, Shot);

public:
    // The camera turns sideways to keep it in the middle, and takes all that it carries onto its first layer.
    Ref<SceneObject> subject;

    void onLateFrame() override;
    void draw(StageRenderer& renderer, Stage& stage, const Quality& quality) override;

private:
    Ref<Sprite> picture_;
    Stage::Outline drawn_;
};

}
