#pragma once
#include "core/Time.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct EventContent;
struct InviteConfig;
struct InviteCycle;

// Timed offers in groups, and what inviting friends brings. What is missing is null.
namespace ConfigDataHelper {

List<Ref<EventContent>> GetSpecialEvent();
Ref<EventContent> GetSpecialEventByPackId(int packId);  // the first group with an event about that pack

// Whether an event is over, or begins more than 10 seconds from now. Without a length it never ends.
bool IsExpired(DateTime start, float hours);

Ref<InviteConfig> GetInviteConfig();
Ref<InviteCycle> GetInviteCycleById(int id);
List<Ref<InviteCycle>> GetAllInviteCycle();

// ---- not used by the game
List<Ref<EventContent>> GetDailyEvent();
List<Ref<EventContent>> GetGoldEvent();
List<Ref<EventContent>> GetWeaponEvent();
Ref<EventContent> GetDailyEventById(int id);
Ref<EventContent> GetGoldEventById(int id);
Ref<EventContent> GetSpecialEventById(int id);
Ref<EventContent> GetWeaponEventById(int id);
Ref<EventContent> GetTryWeaponEventById(int id);
int QuestInviteShowPerRow();

}

}
