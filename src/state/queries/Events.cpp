/*
 * Answers questions about timed offers and invitations straight from the loaded configuration. The
 * event look-ups name their list by a pointer to member, so every kind goes through the same two
 * helpers. Nothing is kept between calls, so a newly loaded configuration shows at once.
 */
#include "state/queries/Events.h"
#include "config/model/Events.h"
#include "config/model/GameConfig.h"
#include "config/rules/Find.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

using Groups = List<Ref<EventContent>>;

static Groups groupsOf(Groups EventConfig::* kind) { return follow(data, &GameConfig::EventConfig, kind); }
static Ref<EventContent> groupOf(Groups EventConfig::* kind, int id) {
    return find(groupsOf(kind), &EventContent::Id, id);
}
Groups GetDailyEvent() { return groupsOf(&EventConfig::DailyEvent); }
Groups GetGoldEvent() { return groupsOf(&EventConfig::GoldEvent); }
Groups GetSpecialEvent() { return groupsOf(&EventConfig::SpecialEvent); }
Groups GetWeaponEvent() { return groupsOf(&EventConfig::WeaponEvent); }
Ref<EventContent> GetDailyEventById(int id) { return groupOf(&EventConfig::DailyEvent, id); }
Ref<EventContent> GetGoldEventById(int id) { return groupOf(&EventConfig::GoldEvent, id); }
Ref<EventContent> GetSpecialEventById(int id) { return groupOf(&EventConfig::SpecialEvent, id); }
Ref<EventContent> GetWeaponEventById(int id) { return groupOf(&EventConfig::WeaponEvent, id); }
Ref<EventContent> GetTryWeaponEventById(int id) { return groupOf(&EventConfig::TryWeaponEvent, id); }

// The pack is matched against an event's second parameter, so {3, 12} answers to pack 12 while
// {12} is too short to match. What comes back is the whole group, not the matching event.
Ref<EventContent> GetSpecialEventByPackId(int packId) {
    constexpr int Subject = 1;  // in an event's parameters
    for (auto& group : orEmpty(GetSpecialEvent()))
        for (auto& event : orEmpty(follow(group, &EventContent::Events)))
            if (event && count(event->Parameters) > Subject && event->Parameters[Subject] == packId)
                return group;
    return nullptr;
}

bool IsExpired(DateTime start, float hours) {
    // This must come first: with 0 hours the end would equal the start, and the event would be
    // over as soon as it began.
    if (hours == 0) return false;
    DateTime now = RequestResponeHandler::UtcNow();
    // With a start at 12:00:00 and 1.5 hours, this is true at 11:59:49, false from 11:59:50, and
    // true again from 13:30:00.
    return start > now.addSeconds(10) || now >= start.addHours(double(hours));
}

Ref<InviteConfig> GetInviteConfig() { return follow(data, &GameConfig::InviteConfig); }
int QuestInviteShowPerRow() { return follow(GetInviteConfig(), &InviteConfig::ShowPerRow); }
Ref<InviteCycle> GetInviteCycleById(int id) { return find(GetAllInviteCycle(), &InviteCycle::Id, id); }
List<Ref<InviteCycle>> GetAllInviteCycle() { return follow(GetInviteConfig(), &InviteConfig::InviteCycles); }

}
