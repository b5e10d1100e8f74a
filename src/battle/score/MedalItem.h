#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/pool/ObjectPool.h"

namespace game {

// The pop-up of one medal. UIBattleMedalManager moves and fades it.
class MedalItem : public IPoolObject {
    COMPONENT(MedalItem, IPoolObject);
    OPTIONAL_FIELD(CanvasPrefab, Ref<OpacityGroup>);
    OPTIONAL_FIELD(TextLabel, Ref<Label>);
    OPTIONAL_FIELD(TextLabelDisplay, Ref<Label>);  // the same again, as a shadow or glow
    OPTIONAL_FIELD(TextBonus, Ref<Label>);
    OPTIONAL_FIELD(TextDisplay, Ref<Label>);

public:
    Vec2 ExactlyPosition{0};  // its slot in the stack
    float BirthTime = 0;

    void Init() override;
    void ShowLabel(const Text& label);
    void ShowBonus(const Text& bonus);
};

}
