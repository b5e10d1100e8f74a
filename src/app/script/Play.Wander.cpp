#include "app/script/Play.h"
#include "app/script/Seen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "text/PopupTexts.h"
#include "widgets/layers/C_LayerManager.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace app {

using namespace engine;

// What ends the game, leaves the menus or the account, or takes the words away.
static bool isAvoided(const std::string& name) {
    static constexpr std::string_view parts[]{"Quit",   "Exit",    "PlayBtn", "playBtn",
                                              "Logout", "SignOut", "Toggle_"};
    return std::ranges::any_of(parts, [&](auto part) { return name.find(part) != name.npos; });
}

static bool isHome(const Seen& seen, const std::vector<Seen::Thing>& controls) {
    auto* home = seen.find("GearBtn");
    return home && std::ranges::any_of(controls, [&](auto& c) { return c.object == home->object; });
}

static bool leadsOut(const Seen::Thing& control) {
    // The last three leave a battle, which a quest can start.
    static constexpr std::string_view parts[]{"ancel", "lose", "hideBtn",    "Back",    "back",
                                              "Ok",    "OK",   "quitButton", "MenuBtn", "ContinueBtn"};
    return std::ranges::any_of(
        parts, [&](auto part) { return control.object->name().view().find(part) != part.npos; });
}

// The screen that something lies on.
static std::string screenOf(const SceneObject* object) {
    std::string screen;
    for (; object->parent(); object = object->parent())
        if (object->parent()->get<Canvas>()) screen = object->name().str();
    return screen;
}

static bool leavesBattle(const Seen::Thing& control) {
    return control.object->name() == "quitButton" || control.object->name() == "btn_Ok";
}

// One of those that were pressed least, so that all screens get their turn.
const Seen::Thing& Play::choose(const std::vector<Seen::Thing>& controls) {
    std::vector<std::pair<int*, const Seen::Thing*>> rarest;
    for (auto& control : controls) {
        int& times = timesPressed_[screenOf(control.object) + "/" + control.object->name().str()];
        if (!rarest.empty() && times > *rarest[0].first) continue;
        if (!rarest.empty() && times < *rarest[0].first) rarest.clear();
        rarest.emplace_back(&times, &control);
    }
    auto [times, chosen] = rarest[size_t(wander_.chance.range(0, int(rarest.size())))];
    ++*times;
    return *chosen;
}

// Presses at random, and after every few presses finds the way back to the main menu as a player would. A
// battle that it stumbles into is given up at once.
std::string Play::wander(const Command& c) {
    constexpr double Pause = 0.3;
    constexpr int PressesBetweenReturns = 12, MostStepsHome = 150, MostStepsInBattle = 1000;
    if (stage_++ == 0)
        wander_ = {.chance = core::Random(c.words.size() > 1 ? uint64_t(number(c.words[1].text)) : 1)};
    auto& input = Input::get();
    if (wander_.isPressing) {
        wander_.isPressing = false;
        input.pointerUp(from_);
    }
    if (elapsed() < Pause) return "the screen to answer";
    Seen seen;
    auto controls = seen.whatCanBePressed();
    const bool isBack = wander_.stepsHome >= 0 && isHome(seen, controls);
    // News that are still being fetched are there, too, and then show or go.
    auto layers = World::get().find<game::C_LayerManager>();
    if (isBack && layers && layers->Layers.size() > 1)
        return layers->GetCurrentLayer()->object()->name().str() + " is still open";
    begun_ = World::get().realTime();
    begunAt_ = std::chrono::steady_clock::now();
    input.type("7");  // into the field that was pressed, if it was one

    for (auto& control : controls)
        if (auto screen = screenOf(control.object); screen.starts_with("E_L")) screens_.insert(screen);
    std::erase_if(controls, [](auto& control) { return isAvoided(control.object->name().str()); });
    bool isQuitting = seen.findText(game::PopupContent::QuitGame().view());
    bool isDone = wander_.presses == int(number(c.words[0].text));
    if (isBack) {
        if (isDone) return "";
        wander_.stepsHome = -1;
    }
    bool isInBattle = World::get().sceneName() != "scene_Feature";
    if (isInBattle) std::erase_if(controls, std::not_fn(leavesBattle));
    if (isInBattle ? controls.empty()
                   : isQuitting || (wander_.stepsHome >= 0 && wander_.stepsHome % 3 == 0)) {
        input.press(Key::Back);
        wander_.trail += " (back)";
    } else {
        if (!isInBattle && wander_.stepsHome >= 0 && std::ranges::any_of(controls, leadsOut))
            std::erase_if(controls, std::not_fn(leadsOut));
        if (!controls.empty()) {
            auto& chosen = choose(controls);
            wander_.trail += " " + chosen.object->name().str();
            from_ = chosen.area.middle();
            input.pointerMove(from_);
            input.pointerDown(from_);
            wander_.isPressing = true;
        }
    }
    if (isInBattle) {
        if (++wander_.stepsInBattle > MostStepsInBattle) throw core::Fault("the battle cannot be left");
    } else if (wander_.stepsHome >= 0) {
        if (++wander_.stepsHome > MostStepsHome) throw core::Fault("the main menu cannot be reached");
    } else if (++wander_.presses % PressesBetweenReturns == 0 ||
               wander_.presses == int(number(c.words[0].text))) {
        wander_.stepsHome = 0;
    }
    return "the next press";
}

}
