#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/StepList.h"
#include "game.h"

namespace engine {
class Animator;
}

namespace game {

struct SupporterAttribute;

// A supporter: jets cross the turret from behind and bomb the spots where most enemies stand. A map has one
// such rig, from the template NapalmRig, at each turret place and turned as the turret is.
class NapalmStrike : public Component {
    COMPONENT(NapalmStrike, Component);
    OPTIONAL_FIELD(jetdown, Ref<SceneObject>);
    // Where bombs may fall. Unless content names spots, they are laid out in a fan before the rig.
    FIELD_WITH(bombs, List<Ref<SceneObject>>::empty(), List<Ref<SceneObject>>);
    FIELD_WITH(fanReach, Vec2(24, 110), Vec2);  // metres
    FIELD_WITH(fanAngle, 55, float);            // degrees to either side
    FIELD_WITH(spotGap, 11, float);             // metres
    OPTIONAL_FIELD(BombPrefab, Ref<SceneObject>);
    FIELD(startJetPos, Ref<SceneObject>);
    FIELD_WITH(jetsTrans, List<Ref<SceneObject>>::empty(), List<Ref<SceneObject>>);  // the first leads
    OPTIONAL_FIELD(jetAtor, Ref<Animator>);
    FIELD_WITH(JetMoveSpeed, 40, float);    // metres a second
    FIELD_WITH(hidenTime, 10, float);       // seconds that a strike lasts
    FIELD(hoverZCurve, Curve);              // degrees of roll over those seconds
    FIELD_WITH(DropBombDistan, 80, float);  // of the leader from the player, when the bombs fall
    FIELD_WITH(legals, List<Ref<SceneObject>>::empty(), List<Ref<SceneObject>>);  // get target markers

public:
    void Fire();

    void onActivated() override { SetupJet(); }
    void onFrame() override { jetMoveAction_.run(); }
    void onDeactivated() override { jetMoveAction_.clear(); }

private:
    void SetupJet();
    void JetMove();
    void DropBombOnUpdate();
    void LayOutSpots();
    List<Ref<SceneObject>> GetBombDropPos(float playerHeight) const;

    StepList jetMoveAction_;
    Ref<SupporterAttribute> supporterAttribute_;
    float timeCount_ = 0;
    int curentJet_ = 0;
    bool bombDroped_ = false;
};

}
