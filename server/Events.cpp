#include "server/Events.h"
#include "config/model/Common.h"
#include "config/model/Events.h"
#include "server/Player.h"

namespace server {

static bool isPause(const EventData& event) { return !event.Id; }

RunningEvent runningEvent(const EventContent& group, DateTime now) {
    if (!group.Active || !count(group.Events)) return {};
    int64_t cycle = 0;
    for (auto& event : group.Events) {
        if (!event->LifeTimeHour) return {event, now.startOfDay()};
        cycle += int64_t(double(event->LifeTimeHour) * TimeSpan::Hour);
    }
    DateTime start = now - TimeSpan{(now.ticks() - DateTime::UnixEpoch) % cycle};
    for (auto& event : group.Events) {
        DateTime end = start.addHours(event->LifeTimeHour);
        if (now < end) return isPause(*event) ? RunningEvent{} : RunningEvent{event, start};
        start = end;
    }
    return {};
}

bool isFor(const Player& player, const EventData& event) {
    bool hasPaid = player.Profile->PaymentCount > 0;
    if (isPause(event)) return false;
    switch (event.EventType) {
    case EventType::NotPurchase:
    case EventType::ByStarterPack:
        return !hasPaid;
    case EventType::HavePurchase:
        return hasPaid;
    case EventType::NotByWeapons:
        return !find(player.Account->WeaponInfos, &WeaponInfo::WeaponID, at(event.Parameters, 1));
    default:
        return true;
    }
}

std::vector<GoldOffer> goldOffers(const Player& player, const EventConfig& events, DateTime now) {
    std::vector<GoldOffer> offers;
    auto add = [&](bool isOfDay, const List<Ref<EventContent>>& groups) {
        for (auto& group : orEmpty(groups))
            if (auto running = runningEvent(*group, now); running.event && isFor(player, *running.event))
                offers.push_back(
                    {isOfDay, (isOfDay ? "day " : "gold ") + std::to_string(group->Id), group, running});
    };
    add(true, events.DailyEvent);
    if (offers.empty()) add(false, events.GoldEvent);
    std::erase_if(offers, [&](const GoldOffer& offer) {
        auto* used = player.UsedGoldOffers ? player.UsedGoldOffers.find(offer.key) : nullptr;
        return used && *used == offer.running.start;
    });
    return offers;
}

}
