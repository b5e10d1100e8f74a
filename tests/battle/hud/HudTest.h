/*
 * Starts a battle without enemies and drives its screen by key presses; begin has to run before
 * press or widget, as it sets the frame step and finds the hud.
 */
#pragma once
#include "battle/hud/Panel.h"
#include "battle/hud/Panels.h"
#include "battle/hud/UIManager.h"
#include "battle/session/InfoExtensions.h"
#include "engine/input/Input.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// The gunner's screen over an empty beach.
class HudTest : public BattleTest {
protected:
    void begin(const std::string& battle = "mission-1") {
        step = 0.05;
        startEmpty(battle);
        hud = world().find<UIManager>();
    }
    void press(Key key) {
        Input::get().press(key);
        // About three frames at the step that begin sets, 3 × 0.05 s.
        pass(0.15);
    }
    Ref<SceneObject> widget(const char* name) { return hud->object()->findAnywhereBelow(name); }
    void die() {
        InfoExtensions::ForceTakeDamage(99, 100000, DamageSlot::Body);
        pass(0.2);
    }

    Ref<UIManager> hud;
};

}
