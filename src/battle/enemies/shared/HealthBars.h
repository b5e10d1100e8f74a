#pragma once
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "game.h"

// Bars above a unit. They come with a hit and go three seconds later, unless the unit is nearly finished; a
// boss has his on the screen instead. Units base a child on the template UnitHealthBar or SegmentedHealthBar.
namespace game {

class BotNetwork;

struct HealBarValue {
    VALUE(HealBarValue);
    MEMBER_WITH(0, ratioOfHP, 100, float);  // its weight among the segments
    MEMBER_WITH(0, barColor, Color(0, 1, 0, 1), Color);
};

// Turns a bar to the camera.
class BarPlate {
public:
    BarPlate() = default;
    explicit BarPlate(Ref<SceneObject> root) : root_(std::move(root)) {}
    void Face();

private:
    Ref<SceneObject> root_;
    Ref<Camera> camera_;
};

// Several segments that empty one after the other, with a trail that follows each hit.
class HealthBarController : public Component {
    COMPONENT(HealthBarController, Component);
    OPTIONAL_FIELD(botNet, Ref<BotNetwork>);  // else the nearest above
    FIELD_WITH(notiColor, Color(1, 0, 0, 0.7f), Color);
    FIELD_WITH(bGColor, Color(0.4f, 0.4f, 0.4f, 0.7f), Color);
    FIELD_WITH(notiSpeed, 20, float);  // of the trail; the bar is 13 wide
    FIELD(showHPBarOnHPLow, bool);
    OPTIONAL_FIELD(numberHealthBar, List<HealBarValue>);  // the lowest first; without any, one green
    FIELD(healthBarTrans, Ref<SceneObject>);
    FIELD(nextBar, Ref<Renderer>);  // the segment below
    FIELD(notiBar, Ref<Renderer>);  // the trail
    FIELD(curentBar, Ref<Renderer>);

public:
    static constexpr float FullWidth = 13;

    virtual Routine Init();
    virtual void OnHealthChanged(int currentHealth);
    virtual void SetCurrentHP(float currentHP);
    void OnBotDead(bool) { healthBarTrans->setActive(false); }

    void onCreated() override;
    void onActivated() override { startRoutine(Init()); }
    void onFrame() override;
    void onDeactivated() override;

protected:
    float maxHp = 100, lowHp = 0;

private:
    Routine HidenHealthBar();
    void SetNotiBar();

    BarPlate plate_;
    RoutineHandle hiding_;
    int segment_ = 0;
    int framesHeld_ = 0;  // for which the trail of a new segment still stands full
};

// One plain bar.
class EnemyHealthBar : public Component {
    COMPONENT(EnemyHealthBar, Component);
    OPTIONAL_FIELD(bot, Ref<BotNetwork>);  // else the nearest above
    FIELD(bar, Ref<SceneObject>);
    FIELD(fill, Ref<SceneObject>);  // as wide as the unit is whole
    FIELD_WITH(ShowHealBarOnLowHeal, true, bool);

public:
    void OnHealthChanged(int currentHealth);

    void onCreated() override;
    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;

private:
    Routine HideHealthBarAsync();

    BarPlate plate_;
    int maxHealth_ = 100, lowHealth_ = 0;
};

}
