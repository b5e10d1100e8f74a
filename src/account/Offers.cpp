// The offers that run for the player, called events, and the reward cycles of invitations.
#include "account/Common.h"
#include "codec/Json.h"
#include "config/model/Events.h"
#include "services/NotificationManager.h"
#include "state/queries/Events.h"
#include "text/ScreenTexts.h"

namespace game {

bool C_DataManager::IsExpired(DateTime start, float lifeTimeHour) {
    return ConfigDataHelper::IsExpired(start, lifeTimeHour);
}

List<Ref<EventData>> C_DataManager::Current(const List<Ref<EventData>>& events) {
    // Removes in place although the parameter is const: a List is a handle, so the caller's own
    // list shrinks, and the same list is returned.
    removeIf(events, [](auto& event) { return IsExpired(event->TimeStart, event->LifeTimeHour); });
    return events;
}

Response<GetEventsResponseData> C_DataManager::GetPlayerOffer() {
    static GameMutex oneRequest;
    // The lock comes before the test of offers_: a caller who had to wait then finds the answer of
    // the first and does not ask again.
    const OneAsks turn(oneRequest);
    if (offers_ || CheckTutorialMode()) return offers_;
    return orElse(Response<GetEventsResponseData>(), [&] {
        once(offers_, [&] { return ask(SocketI->GetPlayerOffer); });
        // Sorts the answer into the lists by kind, so it has to come after offers_ is filled.
        UpdateGameEvent();
        return offers_;
    });
}

// Lists in the shop begin at their first row again when they hear of it, and the shop turns to gold when no
// packs are left: so it is told of changes only.
void C_DataManager::RenewOffers() {
    if (!offers_) return;
    auto newer = AskAgain<GetEventsResponseData>([&] { return ask(SocketI->GetPlayerOffer); });
    if (!newer) return;
    // These are handles to the old lists, not deep copies. That is enough, because running builds
    // new lists from copied events and leaves the old ones untouched for the comparison below.
    const std::tuple known(goldEvents_, weaponEvents_, specialEvents_);
    offers_ = newer;
    UpdateGameEvent();
    // The lists are new objects after each renewal, so their contents are compared, as JSON. A
    // missing list counts as an empty one, and going from one to the other is no change.
    auto tellIfNew = [](auto& message, auto& before, auto& now) {
        if (codec::toJson(orEmpty(before)) != codec::toJson(orEmpty(now))) tell(message, now);
    };
    tellIfNew(SocketO->OnGoldEventDataChange, std::get<0>(known), goldEvents_);
    tellIfNew(SocketO->OnWeaponEventDataChange, std::get<1>(known), weaponEvents_);
    tellIfNew(SocketO->OnSpecialEventDataChange, std::get<2>(known), specialEvents_);
}

// ---- the events that the server has named

// Null unless the group is switched on and holds the event.
static Ref<EventData> eventOf(const List<Ref<EventContent>>& groups, const EventDetail& detail) {
    auto group = find(groups, &EventContent::Id, detail.ID);
    auto event = group && group->Active ? find(group->Events, &EventData::Id, detail.SubID) : nullptr;
    // The start comes from the server and is written into the event of the configuration itself.
    // The test for expiry needs it, and show copies it along.
    if (event) event->TimeStart = detail.TimeStart;
    return event;
}
static bool isOffered(const EventData& event) {
    // Place 1 of the parameters holds the weapon. As long as the player's weapons are not known,
    // nothing is offered, or he might be shown one that he owns.
    return C_DataManager::GetAccountData() && C_DataManager::GetAccountData()->WeaponInfos &&
           !C_DataManager::CheckExistWeapon(at(event.Parameters, 1));
}
static void show(const List<Ref<EventData>>& list, Ref<EventData> event) {
    // Copied before the title is translated. Otherwise the translation would land in the
    // configuration, and the next pass would look it up as if it were a key.
    event = make<EventData>(*event);
    event->Title = UITextContent::GetI2(event->Title);
    list.add(event);
}

enum class Offer { Gold, Weapon, Special };
static List<Ref<EventData>> running(Offer kind, const List<Ref<EventDetail>>& details,
                                    const List<Ref<EventContent>>& groups) {
    auto events = List<Ref<EventData>>::empty();
    for (auto& detail : orEmpty(details)) {
        auto event = eventOf(groups, *detail);
        if (!event || C_DataManager::IsExpired(event->TimeStart, event->LifeTimeHour)) continue;
        // Gold can be bought again, so just the other two kinds are tested for a weapon that the
        // player owns.
        if (kind != Offer::Gold && !isOffered(*event)) continue;
        // Keeps the ID of the group, by which UpdateStartPack later finds the events to drop. It
        // must be set before show makes its copy.
        if (kind == Offer::Special) event->ParentId = detail->ID;
        show(events, event);
    }
    return events;
}

void C_DataManager::UpdateGameEvent() {
    if (!offers_ || !offers_->Data || !config().EventConfig) return;
    auto& named = *offers_->Data;
    auto& groups = *config().EventConfig;
    // The offer of the day stands in front of the gold offers.
    goldEvents_ = running(Offer::Gold, named.DailyEvent, groups.DailyEvent);
    // The gold offers get their turn when no daily one is left: an expired or inactive daily event
    // yields an empty list, too.
    if (goldEvents_.isEmpty()) goldEvents_ = running(Offer::Gold, named.GoldEvent, groups.GoldEvent);
    weaponEvents_ = running(Offer::Weapon, named.WeaponEvent, groups.WeaponEvent);
    specialEvents_ = running(Offer::Special, named.SpecialEvent, groups.SpecialEvent);
    if (auto reminders = NotificationManager::Instance(); reminders && !specialEvents_.isEmpty())
        reminders->ShowStarterPackCountDown(specialEvents_);

    trialEvents_ = List<Ref<EventData>>::empty();
    auto trial = find(groups.TryWeaponEvent, &EventContent::Id, player().TryWeaponEventId);
    auto event = trial && trial->Active ? at(trial->Events, 0) : nullptr;
    // An event that cannot be offered leaves here with its ID kept, so a later call can try it
    // again.
    if (player().TryWeaponEventId == -1 || !event || !isOffered(*event)) return;
    // The ID is used up by showing the event: the next call empties trialEvents_ and fills it
    // again just if another ID has been set.
    player().TryWeaponEventId = -1;
    show(trialEvents_, event);
}

// ---- what was bought is offered no longer

template <class F> static void drop(const List<Ref<EventData>>& events, F isBought) {
    // Each purchase is also an occasion to clear out what has expired in the same list.
    removeIf(events, [&](auto& event) {
        return C_DataManager::IsExpired(event->TimeStart, event->LifeTimeHour) || isBought(*event);
    });
}

void C_DataManager::UpdateGoldEvent(int goldId) {
    drop(goldEvents_, [goldId](const EventData& event) {
        // For goldId 3, events with 0 or 3 at this place go, and one with 5 stays. An event
        // without the parameter reads as -1 and stays as well.
        int gold = at(event.Parameters, 1, -1);
        return gold == 0 || gold == goldId;
    });
    tell(SocketO->OnGoldEventDataChange, goldEvents_);
}

void C_DataManager::UpdateStartPack(int packId) {
    if (!count(specialEvents_)) return;
    // All events of the pack's group go together, not just the pack that was bought. A pack
    // without a group drops nothing, but the list is announced all the same.
    if (auto group = ConfigDataHelper::GetSpecialEventByPackId(packId))
        drop(specialEvents_, [&](const EventData& event) { return event.ParentId == group->Id; });
    tell(SocketO->OnSpecialEventDataChange, specialEvents_);
}

static bool isOf(const EventData& event, int weaponId) {
    // The type is tested as well, because place 1 can mean something else in other events: in gold
    // offers it is compared with a gold ID.
    return event.EventType == EventType::NotByWeapons && at(event.Parameters, 1) == weaponId;
}
void C_DataManager::UpdateWeaponEvent(int weaponId) {
    if (!weaponEvents_) return;
    drop(weaponEvents_, [weaponId](auto& event) { return isOf(event, weaponId); });
    tell(SocketO->OnWeaponEventDataChange, weaponEvents_);
}
void C_DataManager::UpdateTryWeaponEvent(int weaponId) {
    drop(trialEvents_, [weaponId](auto& event) { return isOf(event, weaponId); });
}

// ---- invitations

Response<ClaimInviteCycleResponseData>
C_DataManager::ClaimInviteCycle(Ref<ClaimInviteCycleRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ClaimInviteCycle, request); });
    // The message carries no data, just the news of the claim; the details are in the answer that
    // the caller gets.
    if (answer.isOk()) tell(SocketO->OnInviteClaimedChange);
    return answer;
}
Response<ClaimInviteCycleResponseData>
C_DataManager::ClaimSoloCycle(Ref<ClaimInviteCycleRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ClaimSoloCycle, request); });
    if (answer.isOk()) tell(SocketO->OnSoloClaimedChange);
    return answer;
}

}
