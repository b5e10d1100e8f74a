/*
 * Enters running elements in the canvas pass, and carries out the rounds of fitting and arranging,
 * also at once for all below one object.
 */
#include "engine/ui/LayoutElement.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(LayoutElement);

void LayoutElement::onCanvasPass(CanvasPass& pass) {
    if (isRunning()) pass.layout(*this);
}

void layOutElements(std::span<LayoutElement* const> elements) {
    for (auto side : {LayoutElement::Width, LayoutElement::Height}) {
        // Backwards, as the list has the outermost first: a parent fits around children whose size
        // is settled.
        for (size_t i = elements.size(); i-- > 0;) elements[i]->fit(side);
        for (auto* element : elements) element->arrange(side);
    }
}

void layOutBelow(SceneObject& object) {
    std::vector<LayoutElement*> elements;
    for (auto& element : object.getAllBelow<LayoutElement>()) {
        element->forget();
        elements.push_back(element.get());
    }
    layOutElements(elements);
}

}
