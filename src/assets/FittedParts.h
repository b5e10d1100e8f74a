#pragma once
#include "config/model/Enumerations.h"
#include "engine/draw/Color.h"
#include "engine/motion/Animator.h"
#include "game.h"

// The accessories that the model of a weapon carries, in battle and in the menus.
namespace game {

// An accessory on a weapon, with a model for each of its levels.
class WeaponPart : public Component {
    COMPONENT(WeaponPart, Component);
    FIELD(Slot, AccessoryType);
    FIELD(Parts, List<Ref<SceneObject>>);         // by level; some may be missing
    OPTIONAL_FIELD(ViewAnimator, Ref<Animator>);  // shows a new level; "View" is on meanwhile

public:
    void EnablePart(int level);  // shows this one only; above the last, the last
    void DisableAll();
    Routine View(int level);

private:
    void SetView(bool on);
};

class WeaponParts : public Component {
    COMPONENT(WeaponParts, Component);
    FIELD(AnimatorIndex, int);  // how the soldier of the menu holds it
    FIELD(Parts, List<Ref<WeaponPart>>);
    FIELD(paint, Color);  // of the accessories, so that they go with the weapon

public:
    void onCreated() override;
};

}
