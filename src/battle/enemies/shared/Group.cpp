/*
 * Keeps the units that a leader brings and ties their fate to his. The Add methods spawn and
 * record members, and the other methods work on those still alive in the life in which they
 * joined. Members are not taken off the list when they die, so each query filters again.
 * PassDamageTo brings the leader's health down towards the members' sum, and End finishes him.
 */
#include "battle/enemies/shared/Group.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Maps.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"

namespace game {

Ref<BotNetwork> Group::Add(const Ref<BotSpawnConfig>& entry, Vec3 position) {
    auto member = Cargo::Spawn(entry, position);
    if (member) members_.emplace_back(member);
    return member;
}

Ref<BotNetwork> Group::AddAtItsHouse(const Ref<BotSpawnConfig>& entry) {
    auto member = Add(entry);
    // The house is known only once the unit exists, so it is spawned first and moved afterwards.
    if (member && member->House) member->object()->setPosition(ToVector3(member->House->SpawnPoints));
    return member;
}

Ref<BotNetwork> Group::AddInFormation(const Ref<BotSpawnConfig>& entry, SceneObject& leader, Vec3 offset) {
    auto member = Add(entry, leader.toWorld(offset));
    if (!member) return nullptr;
    member->object()->setParent(&leader);
    // Set after the parent, because local values are measured from it.
    member->object()->setLocalPosition(offset);
    member->object()->setLocalRotation(NoRotation);
    return member;
}

List<Ref<BotNetwork>> Group::Living() const {
    auto living = List<Ref<BotNetwork>>::empty();
    for (auto& member : members_)
        if (member.IsAlive()) living.add(member.botNet);
    return living;
}

int Group::Health() const {
    int sum = 0;
    for (auto& member : members_)
        if (member.IsAlive()) sum += std::max(member.botNet->Health, 0);
    return sum;
}

void Group::CloseRanks(const Action<Vec3(int, int)>& placeOf, float seconds) const {
    auto waiting = Living();
    for (int total = waiting.size(), index = 0; index < total; ++index) {
        Vec3 place = placeOf(total, index);
        // Places are filled in order, each by the nearest member still waiting. One member leaves
        // the list per place, so it cannot be empty here.
        auto nearest = std::ranges::min(waiting.span(), {}, [&](const Ref<BotNetwork>& member) {
            return lengthSquared(member->object()->localPosition() - place);
        });
        waiting.remove(nearest);
        // An earlier move still running would pull the member towards its old place.
        Tween::cancelAll(*nearest->object());
        Tween::localPosition(*nearest->object(), place, seconds).ease(Ease::InOutSine);
    }
}

void Group::KillAll() const {
    // Goes over a copy, so that a change to the list during a kill cannot upset the loop.
    for (auto member : std::vector(members_))
        if (member.IsAlive()) member.Kill();
}

void Group::PassDamageTo(const Ref<BotNetwork>& leader) const {
    // A leader at 900 with members at 650 together takes 250.
    if (!leader->Dead) leader->BotTakeDamage(true, 1, leader->Health - Health(), false);
}

void Group::End(const Ref<BotNetwork>& leader) {
    if (!leader || leader->Dead) return;
    // Lowered first, so that the hit of 100 exceeds what is left.
    leader->Health = 10;
    leader->BotTakeDamage(true, 1, 100, false);
}

}
