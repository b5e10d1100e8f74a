#pragma once
#include "framework/messaging/Connections.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// How the switchboard treats one screen or popup. While it is open, its messages are connected with those of
// the switchboard. Places in its table are the parts of its entity, the switchboard as `UIManager`, and the
// `C_TMK_UI_Layer` that every layer has. What stands below "---" is connected last, when the others have been
// told: such a screen does not hear of itself.
//
// What has the top bar's arrow, and every popup, closes when it is asked to: by `HideThis` of its
// `C_TMK_UI_Layer`, which the arrow and the back key publish. With `OwnWayOut` the table says what happens
// instead.
class Screen {
public:
    enum Ways : uint8_t {
        Nothing = 0,
        Opening = 1,       // tells LayerCreate, once it is connected and filled
        Closing = 2,       // tells LayerDestroy, while the stack still has it
        ClosingAfter = 4,  // tells LayerDestroy, when it has not
        OwnWayOut = 8,     // its table leads HideThis of C_TMK_UI_Layer on
    };

    Screen(const char* entity, std::string_view table) : Screen(entity, Opening | Closing, table) {}
    Screen(const char* entity, int ways, std::string_view table) : Screen(entity, entity, ways, table) {}
    Screen(const char* entity, const char* layer, int ways, std::string_view table) :
        entity(entity), layer(layer), ways(ways), table(entity, table.substr(0, table.find("---"))),
        late(entity, table.substr(std::min(table.find("---"), table.size() - 3) + 3)) {
        all().push_back(this);
    }
    Screen(const Screen&) = delete;

    static std::vector<const Screen*>& all() {
        static std::vector<const Screen*> screens;
        return screens;
    }

    const char* const entity;  // its class
    const char* const layer;   // the template that has it
    const int ways;
    const Connections table, late;
};

}
