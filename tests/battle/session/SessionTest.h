#pragma once
#include "app/script/Seen.h"
#include "battle/session/GameClient.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "switchboard/C_UIManager.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// Menus and battles of one run, worked with the pointer.
class SessionTest : public BattleTest {
protected:
    SessionTest() { step = 0.1; }
    static ExtendedPlayerData& me() { return *Config::PlayerData; }
    static GameClient& client() { return *GameClient::Instance(); }
    static bool shows(const char* name) { return app::Seen().find(name); }

    void awaitBattle() {
        ASSERT_TRUE(until([] { return Input::get().isMouseCaptured(); }, 60)) << app::Seen().describe();
    }
    void touch(Vec2 pixel) {
        Input::get().pointerDown(pixel);
        Input::get().pointerUp(pixel);
        pass(0.5);
    }
    template <class Find> void touchFound(const char* what, Find find) {
        if (!until([&] { return find(app::Seen(), what); }))
            throw Fault(what + (" is not among\n" + app::Seen().describe()));
        pass(1);  // it may still slide in
        const app::Seen seen;
        touch(find(seen, what)->area.middle());
    }
    void touch(const char* name) { touchFound(name, std::mem_fn(&app::Seen::find)); }
    // A new level and its gifts are told one after the other, also on the map.
    void closeNews() {
        for (pass(2); shows("btn_Ok"); pass(1)) touch("btn_Ok");
    }
    void touchText(const char* text) { touchFound(text, std::mem_fn(&app::Seen::findText)); }
};

}
