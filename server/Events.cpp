/*
 * Works out which event of a group runs at a given time, whether it suits a player, and from both
 * the gold offers he sees. `goldOffers` takes each group through `runningEvent` and then `isFor`,
 * which needs an event that is not null. The start travels with the event, since payments and uses
 * are measured against it. Nothing is stored here.
 */
#include "server/Events.h"
#include "config/model/Common.h"
#include "config/model/Events.h"
#include "config/model/GameConfig.h"
#include "config/model/Store.h"
#include "server/Player.h"

namespace server {

static bool isPause(const EventData& event) { return !event.Id; }

RunningEvent runningEvent(const EventContent& group, DateTime now) {
    if (!group.Active || !count(group.Events)) return {};
    int64_t cycle = 0;
    for (auto& event : group.Events) {
        // An endless event wins over its whole group, even over those before it. It starts anew
        // each day, so a use noted yesterday no longer blocks it.
        if (!event->LifeTimeHour) return {event, now.startOfDay()};
        cycle += int64_t(double(event->LifeTimeHour) * TimeSpan::Hour);
    }
    if (cycle <= 0) return {};
    // With events of 24 and 48 hours, 100 hours after the epoch are 28 into the cycle of 72: the
    // first is over, and the second began 4 hours ago.
    DateTime start = now - TimeSpan{(now.ticks() - DateTime::UnixEpoch) % cycle};
    for (auto& event : group.Events) {
        DateTime end = start.addHours(event->LifeTimeHour);
        if (now < end) return isPause(*event) ? RunningEvent{} : RunningEvent{event, start};
        start = end;
    }
    return {};
}

bool isOfferedAnything(const Player& player) {
    constexpr int FirstWithOffers = 2;
    return player.info().TotalDayPlay >= FirstWithOffers;
}

static bool hadPaid(const Player& player, DateTime when) {
    return player.Profile->PaymentCount > 0 && player.FirstPayment < when;
}

bool isFor(const Player& player, const RunningEvent& running) {
    auto& event = *running.event;
    bool hasPaid = hadPaid(player, running.start);
    bool isBeginner = player.info().Level <= LastLevelOfBeginners || player.BeginnerUntil > running.start;
    if (isPause(event)) return false;
    switch (event.EventType) {
    case EventType::NotPurchase:
        return !hasPaid;
    case EventType::ByStarterPack:
        return !hasPaid && !player.HasStarterPack && isBeginner;
    case EventType::HavePurchase:
        return hasPaid;
    case EventType::NotByWeapons:
        return !find(player.Account->WeaponInfos, &WeaponInfo::WeaponID, at(event.Parameters, 1));
    default:
        return true;
    }
}

static bool suitsPurse(const Player& player, const RunningEvent& running, const GameConfig& config) {
    constexpr int FirstPurchase = 499;  // cents
    if (hadPaid(player, running.start) || !config.StoreProductConfig) return true;
    auto sold = find(config.StoreProductConfig->ProductIDByPlatform, &StoreProduct::ID,
                     at(running.event->Parameters, 1));
    return !sold || sold->RealPrice <= FirstPurchase;
}

std::vector<GoldOffer> goldOffers(const Player& player, const GameConfig& config, DateTime now) {
    std::vector<GoldOffer> offers;
    if (!config.EventConfig || !isOfferedAnything(player)) return offers;
    auto add = [&](bool isOfDay, const List<Ref<EventContent>>& groups) {
        for (auto& group : orEmpty(groups)) {
            auto running = runningEvent(*group, now);
            if (!running.event || !isFor(player, running)) continue;
            // The first group of the day that suits is taken, so their order matters.
            if (isOfDay && (!offers.empty() || !suitsPurse(player, running, config))) continue;
            offers.push_back(
                {isOfDay, isOfDay ? "day" : "gold " + std::to_string(group->Id), group, running});
        }
    };
    add(true, config.EventConfig->DailyEvent);
    if (!count(config.EventConfig->DailyEvent)) add(false, config.EventConfig->GoldEvent);
    // This comes after the choice: once the offer of the day is used, no other group of the day
    // takes its place until a later run.
    std::erase_if(offers, [&](const GoldOffer& offer) {
        auto* used = player.UsedGoldOffers ? player.UsedGoldOffers.find(offer.key) : nullptr;
        return used && *used >= offer.running.start;
    });
    return offers;
}

}
