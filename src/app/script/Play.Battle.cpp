/*
 * Carries out the script lines that start a battle, hold and release keys or fingers, turn the
 * view and set the gunner to work. Play::step calls the method of the current line again and again
 * until it returns an empty string; any other text names what the line still waits for, and a
 * Fault fails the play. Turning the view needs the captured mouse, so look and aim wait until the
 * player stands at the gun.
 */
#include "app/script/Play.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/PlayerManager.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"

// The lines that play a battle.
namespace app {

using namespace game;

static constexpr const char* NotAtTheGun = "the player to stand at the gun";
static bool isAtTheGun() { return PlayerManager::myPlayer && Input::get().isMouseCaptured(); }

// This is done before the game signs in.
void Play::prepareBattle(const std::string& name) {
    tellServer("battle=" + escapedForAddress(name));
    scene_ = BattleStart::FirstScene;
    battle_.emplace(name);
}

std::string Play::battle(const Command& c) {
    // battle_ is filled by the constructor, and only for a script's first command, so a later line
    // would find nothing to step.
    if (next_ != 0) throw Fault(std::string("needs ") + c.verb->usage);
    return battle_->step();
}

std::string Play::hold(const Command& c) {
    auto& name = c.words[0].text;
    if (auto key = keyNamed(name)) {
        Input::get().keyDown(*key);
        return "";
    }
    auto [at, missing] = stillTarget(c.words[0]);
    if (!missing.empty()) return missing;
    // The number comes from the place in the script, so fingers that different lines put down stay
    // apart and can be held together.
    const int finger = int(next_) + 1;
    fingers_[name] = {finger, at};
    Input::get().pointerDown(at, finger);
    return "";
}

std::string Play::release(const Command& c) {
    auto& name = c.words[0].text;
    if (auto key = keyNamed(name))
        Input::get().keyUp(*key);
    else if (auto held = fingers_.extract(name))
        Input::get().pointerUp(held.mapped().second, held.mapped().first);
    else
        throw Fault(name + " is not held");
    return "";
}

std::string Play::look(const Command& c) {
    if (stage_ == 0) {
        if (!isAtTheGun()) return NotAtTheGun;
        by_ = Vec2(0);
        begun_ = world().realTime();
        stage_ = 1;
    }
    const double length = c.words.size() > 1 ? number(c.words[1].text) : 0;
    const Vec2 all = way(c.words[0].text);
    if (by_ == all) return "";
    const Vec2 soFar = elapsed() < length ? all * float(elapsed() / length) : all;
    // by_ is the part already turned, and only the difference is added. For 90,0 in 2 seconds,
    // soFar is 22.5 after half a second. Without a length the whole turn is made at once, and the
    // next call ends the line.
    turnView(soFar - std::exchange(by_, soFar));
    return "the view to turn";
}

// A unit counts only while it lives, and by its aim point.
static void findNearest(SceneObject& object, std::string_view name, std::optional<Vec3>& nearest) {
    if (!object.isActive()) return;
    if (auto unit = object.get<BotNetwork>(); object.name().view() == name && !(unit && unit->Dead)) {
        const Vec3 point = unit && unit->legal ? unit->legal->position() : object.position();
        const Vec3 from = PlayerManager::myPlayer->position();
        if (!nearest || distance(from, point) < distance(from, *nearest)) nearest = point;
    }
    for (auto& child : object.children())
        if (child) findNearest(*child, name, nearest);
}

std::string Play::aim(const Command& c) {
    if (!isAtTheGun()) return NotAtTheGun;
    std::optional<Vec3> point;
    for (auto& root : world().roots())
        if (root) findNearest(*root, c.words[0].text, point);
    if (!point) return "there is no " + c.words[0].text;
    const Vec2 left = wayTo(*point);
    if (glm::length(left) < 0.5f) return "";
    // Each call turns 70% of what is left, so 10 degrees shrink to 3, 0.9 and 0.27, which is near
    // enough.
    turnView(left * 0.7f);
    return "the view does not reach " + c.words[0].text;
}

std::string Play::gunner(const Command& c) {
    auto& how = c.words[0].text;
    if (how != "on" && how != "idle" && how != "off") throw Fault(std::string("needs ") + c.verb->usage);
    // The trigger is let go first, or it would stay held once the gunner is gone.
    if (gunner_) gunner_->letGo();
    gunner_.reset();
    if (how != "off") gunner_.emplace(1, how == "idle");
    return "";
}

}
