#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/scene/StepList.h"

namespace game {

// Shoots down a missile of the player's that has locked onto its unit: so often in a life, with a pause
// between.
class PreventPlayerRocket : public UnitPart {
    COMPONENT(PreventPlayerRocket, UnitPart);
    OPTIONAL_FIELD(listRocketPos, List<Ref<SceneObject>>);  // launch points
    OPTIONAL_FIELD(miniRocketSource, Ref<SceneObject>);     // a pooled template
    FIELD_WITH(TimesPrevent, 10, int);
    FIELD_WITH(numberRockets, 2, int);            // against one missile
    FIELD_WITH(delayTime, 10, int);               // seconds between two
    FIELD_WITH(distanceStartPrevent, 60, float);  // metres
    FIELD_WITH(interceptorSpeed, 25, float);      // metres a second; an aircraft's must outrun it

public:
    void onActivated() override;
    void onFrame() override;

    // All hold for this life.
    void RemoveBotNetEvent();  // it defends no more
    void ResetDelayTime() { life_->countTimeDelay = INFINITY; }
    void SetDelayTime(int seconds) { life_->delayTime = seconds; }

protected:
    virtual void OnIsTargetOfRocket(Ref<SceneObject> rocket);
    virtual void CheckInterceptRocket();
    virtual Routine SpawmRocket();  // the missile is in range
    bool IsMissileNear() const;

    struct Life {
        Ref<SceneObject> rocketTarget;
        int used = 0;
        bool isOff = false;
        std::optional<int> delayTime;
        float countTimeDelay = INFINITY;  // seconds since the last
    };
    PerLife<Life> life_{this};
    StepList preventAction;
};

}
