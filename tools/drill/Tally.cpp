/*
 * Gathers the figures of a battle in two ways. The listeners that listen attaches count shots,
 * hits, kills and damage as they happen; step, called after each frame, moves the clocks on and
 * compares the units with what it saw the frame before. Both stamp lastEvent with elapsed, which
 * tells how long nothing has happened. listen has to come before the first step, since it sets the
 * start of game time.
 */
#include "tools/drill/Tally.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "config/model/EnemyStats.h"
#include "engine/scene/World.h"

namespace drill {

using namespace game;

void Tally::listen() {
    auto& player = *PlayerManager::_localPlayer;
    start_ = world().exactTime();
    fullHealth = leastHealth = health_ = player.PlayerHealth->currentHealth;
    player.PlayerHealth->SocketO_HealthChange->AddListener({this, &Tally::onHealth});
    // The lambdas hold a Ref instead of a bare pointer, so the tally lives as long as they do.
    player.CameraRotate->SocketO_Recoil->AddListener([self = Ref(this)](float) { ++self->shots; });
    player.PlayerShooter->SocketO_BulletDropHit->AddListener([self = Ref(this)](Vec3) {
        ++self->hits;
        self->lastEvent = self->elapsed;
    });
    BotManager::Instance()->SocketO_BotDie->AddListener(
        [self = Ref(this)](int, int, bool byPlayer) { self->kills += byPlayer; });
}

// From 70 to -20 counts as 70 lost, since health is cut off at 0. Healing gives a negative loss
// and only moves health_ on, as do losses without a shooter or from the end of a game, so the next
// hit is still measured from the right value.
void Tally::onHealth(int health) {
    const int lost = std::exchange(health_, std::max(health, 0)) - std::max(health, 0),
              by = InfoExtensions::GetShooterId();
    if (lost <= 0 || by == 0 || by == KilledBy::Win || by == KilledBy::Wins || by == KilledBy::EndGame)
        return;
    damageTaken += lost;
    auto model = modelOf_.find(by);
    harm[model != modelOf_.end() ? model->second : by == KilledBy::Flame ? "Flames" : "Others"] += lost;
    leastHealth = std::min(leastHealth, health_);
    lastEvent = elapsed;
}

void Tally::step(bool gunnerHasTarget) {
    elapsed += world().realFrameTime();
    seconds = world().exactTime() - start_;
    if (auto mode = ModeDunecrestManager::Instance(); mode && mode->currentRound != rounds) {
        rounds = mode->currentRound;
        lastEvent = elapsed;
    }
    watchUnits();
    // Being dead does not count as waiting. If a target was last there at second 40, second 46.5
    // makes a wait of 6.5.
    if (gunnerHasTarget || InfoExtensions::IsDead()) targetLastSeen_ = seconds;
    longestWait = std::max(longestWait, seconds - targetLastSeen_);
}

// Friends and blasts hit them, too.
void Tally::watchUnits() {
    auto bots = BotManager::Instance();
    std::vector<int> foes;
    for (int i = 0; bots && i < bots->Bots.size(); ++i) {
        auto& unit = bots->Bots[i];
        // units_ never shrinks and i rises by one, so a single new entry is enough to make the
        // index valid.
        if (size_t(i) == units_.size()) units_.emplace_back();
        auto& watched = units_[size_t(i)];
        if (!unit || !unit->isRunning()) continue;
        // A new unit in this slot starts with its present health; compared with its predecessor's
        // it could look like a hit.
        if (watched.unit != unit) {
            watched = {unit, unit->Health};
            noteClasses(*unit);
        }
        if (unit->Stats()) modelOf_[unit->Id()] = unit->Stats()->Model.str();
        if (std::exchange(watched.health, unit->Health) > unit->Health) lastEvent = elapsed;
        if (!unit->Dead && unit->Stats() && !unit->Stats()->IsFriend) foes.push_back(unit->Id());
    }
    // Two foes or none give 0, and each change of the id starts the time anew: id 7 alone since
    // second 30 has lasted 12 at second 42.
    if (const int single = foes.size() == 1 ? foes[0] : 0; std::exchange(alone_, single) != single)
        aloneSince_ = seconds;
    if (alone_ && seconds - aloneSince_ > longestLast) {
        longestLast = seconds - aloneSince_;
        last = modelOf_[alone_];
    }
}

void Tally::noteClasses(BotNetwork& unit) {
    if (unit.Stats()) models.insert(unit.Stats()->Model.str());
    for (auto& part : unit.object()->getAllBelow<Component>(true)) classes_.insert(part->type().name);
}

std::set<std::string> Tally::classes() {
    for (auto& watched : units_)  // some get further components on their way
        if (watched.unit) noteClasses(*watched.unit);
    return classes_;
}

}
