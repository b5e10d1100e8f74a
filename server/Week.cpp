#include "server/Week.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Rewards.h"
#include "server/Rivals.h"
#include "server/Store.h"

namespace server {

static int worthOf(const List<Ref<RewardItem>>& rewards) {
    return at(rewards, 0) ? rewards[0]->QuantityMin : 0;
}

static void rewardPlaces(Store& store, const TopRewardConfig& config, DateTime end) {
    if (!config.RewardSteps) return;
    std::map<Text, Ref<MailReward>> letters;  // each about the place that wins most
    for (auto& [region, places] : config.RewardSteps) {
        int place = -1;
        for (auto& player : store.ranking(region, "", places.size())) {
            auto rewards = placeRewards(config, region, ++place, store.weekPoints(player));
            if (isRival(player) || worthOf(rewards) == 0) continue;
            auto& letter = letters[player];
            if (!letter) letter = make<MailReward>();
            if (worthOf(rewards) <= worthOf(letter->Reward)) continue;
            letter->Reward = rewards;
            letter->Infos = {region, place};
        }
    }
    for (auto& [id, letter] : letters) {
        auto player = store.load(id);
        letter->MailObjectID = "place-" + std::to_string(end.ticks());
        letter->Title = "mail_place";
        letter->Message = "mail_place_text";
        letter->TimeReceiveUTC = end;
        // It is there when the clock was put back meanwhile.
        if (find(player->Rewards, &MailReward::MailObjectID, letter->MailObjectID)) continue;
        player->Rewards = orEmpty(player->Rewards);
        player->Rewards.add(letter);
        store.save(player);
    }
}

std::optional<CronExpression> endOfWeek(const GameConfig& config) {
    return config.TopRewardConfig ? CronExpression::parse(config.TopRewardConfig->CronTrigger) : std::nullopt;
}

void keepWeek(Store& store, const GameConfig& config, DateTime now) {
    auto ends = endOfWeek(config);
    if (!ends) return;
    DateTime begun = store.weekBegun();
    if (begun > now) store.setWeekBegun(begun = now);  // the clock was put back
    if (auto end = ends->next(begun); end && *end <= now) {
        letRivalsPlay(store, config, end->addSeconds(-1));
        rewardPlaces(store, *config.TopRewardConfig, *end);
        store.beginWeek(now);
    }
    letRivalsPlay(store, config, now);
}

}
