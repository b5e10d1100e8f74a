#pragma once
#include "battle/enemies/shared/UnitPart.h"

namespace game {

// A piece of armour to hide behind; a unit, in one of several shapes.
class FragmentShieldScript : public UnitPart {
    COMPONENT(FragmentShieldScript, UnitPart);
    FIELD(listFragment, List<Ref<SceneObject>>);
    // Where the aim assist looks for each shape.
    FIELD(listFireAissistPosion0, List<Ref<SceneObject>>);
    FIELD(listFireAissistPosion1, List<Ref<SceneObject>>);
    FIELD(listFireAissistPosion2, List<Ref<SceneObject>>);
    FIELD(Step2, Ref<SceneObject>);            // what is left of it
    FIELD(explosionSource, Ref<SceneObject>);  // pooled

public:
    void ShowFragmentShield(int inputType);

    void onActivated() override;

private:
    void OnBotDead(bool isDead);
};

}
