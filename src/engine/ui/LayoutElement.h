#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Component.h"
#include <span>

namespace engine {

class Rectangle;

// Sets sizes or places by what lies within. Before each drawing, all of them on the screen are asked: widths
// first, then heights, since the height of a text depends on its width; each time the innermost fit first,
// then the outermost arrange first.
class LayoutElement : public Component {
    COMPONENT(LayoutElement, Component);

public:
    enum Side { Width, Height };
    virtual void fit(Side side) {}
    virtual void arrange(Side side) {}
    virtual void forget() {}  // does everything again next time, also where nothing has changed

    void onCanvasPass(CanvasPass& pass) override;
};

// Outermost first.
void layOutElements(std::span<LayoutElement* const> elements);
void layOutBelow(SceneObject& object);

}
