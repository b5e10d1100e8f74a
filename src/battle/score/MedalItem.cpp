/*
 * Resets a pooled medal pop-up to its starting look and writes its label and bonus, each into two
 * optional text fields.
 */
#include "battle/score/MedalItem.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(MedalItem);

// Position, scale and opacity may be left over from its last showing.
void MedalItem::Init() {
    Rectangle::of(*object())->setAnchoredPosition(Vec2(0));
    object()->setLocalScale(Vec3(1));
    BirthTime = world().time();
    if (CanvasPrefab) CanvasPrefab->setOpacity(1);
}

void MedalItem::ShowLabel(const Text& label) {
    for (auto& text : {TextLabel, TextLabelDisplay})
        if (text) text->setText(label);
}

void MedalItem::ShowBonus(const Text& bonus) {
    for (auto& text : {TextBonus, TextDisplay})
        if (text) text->setText(bonus);
}

}
