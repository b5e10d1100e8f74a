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
// `C_TMK_UI_Layer`, which the arrow and the back key publish. A table that names this part has another
// answer.
class Screen {
public:
    enum Tells : uint8_t {
        Nothing = 0,
        Opening = 1,       // LayerCreate, once it is connected and filled
        Closing = 2,       // LayerDestroy, while the stack still has it
        ClosingAfter = 4,  // LayerDestroy, when it has not
    };

    Screen(const char* entity, std::string_view table) : Screen(entity, Opening | Closing, table) {}
    Screen(const char* entity, int tells, std::string_view table) : Screen(entity, entity, tells, table) {}
    Screen(const char* entity, const char* layer, int tells, std::string_view table) :
        entity(entity), layer(layer), tells(tells), table(entity, table.substr(0, table.find("---"))),
        late(entity, table.substr(std::min(table.find("---"), table.size() - 3) + 3)),
        hasOwnEnd(table.find("C_TMK_UI_Layer") != table.npos) {
        all().push_back(this);
    }
    Screen(const Screen&) = delete;

    static std::vector<const Screen*>& all() {
        static std::vector<const Screen*> screens;
        return screens;
    }

    const char* const entity;  // its class
    const char* const layer;   // the template that has it
    const int tells;
    const Connections table, late;
    const bool hasOwnEnd;
};

}
