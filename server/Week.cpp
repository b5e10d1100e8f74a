/*
 * Ends the week of the leaderboards when its time has come, and posts letters with rewards to the
 * players who placed. keepWeek finds the end from the cron expression and the stored beginning;
 * rewardPlaces gathers at most one letter per player from the world and country boards before
 * posting any.
 */
#include "server/Week.h"
#include "config/model/GameConfig.h"
#include "config/model/Leaderboards.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Rewards.h"
#include "server/Rivals.h"
#include "server/Store.h"

namespace server {

// Compares rewards by the smallest quantity of the first item alone; an empty list is worth 0.
static int worthOf(const List<Ref<RewardItem>>& rewards) {
    return at(rewards, 0) ? rewards[0]->QuantityMin : 0;
}

using Letters = std::map<Text, Ref<MailReward>>;  // by player, each about the place that wins most

// Without a country, the boards of the world.
static void addPlaces(Letters& letters, Store& store, const TopRewardConfig& config, const Text& country) {
    if (!config.RewardSteps) return;
    for (auto& [map, places] : config.RewardSteps) {
        int place = -1;
        for (auto& player : store.ranking(map, country, places.size())) {
            // The place goes up before rivals are skipped, so they take up places: a player behind
            // one rival is rewarded for place 1, not 0.
            auto rewards = placeRewards(config, map, ++place, store.weekPoints(player));
            if (isRival(player) || worthOf(rewards) == 0) continue;
            auto& letter = letters[player];
            if (!letter) letter = make<MailReward>();
            // Equal worth keeps the earlier letter, and the world boards are added first.
            if (worthOf(rewards) <= worthOf(letter->Reward)) continue;
            letter->Reward = rewards;
            letter->Message = country.isEmpty() ? "mail_place_text" : "mail_place_home_text";
            letter->Infos = {map, place};
        }
    }
}

static void rewardPlaces(Store& store, const GameConfig& config, DateTime end) {
    Letters letters;
    addPlaces(letters, store, *config.TopRewardConfig, "");
    if (config.TopCountryRewardConfig)
        for (auto& country : store.regionsOfTheWeek())
            addPlaces(letters, store, *config.TopCountryRewardConfig, country);
    for (auto& [id, letter] : letters) {
        letter->MailObjectID = "place-" + std::to_string(end.ticks());
        letter->Title = "mail_place";
        letter->TimeReceiveUTC = end;
        store.post(id, letter);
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
    // Only the first end after the beginning is settled, even if several have passed, since the
    // new week begins at now.
    if (auto end = ends->next(begun); end && *end <= now) {
        // Rivals play up to a second before the end, then places are rewarded, and only then are
        // the points set to 0; ranking after beginWeek would find none.
        letRivalsPlay(store, config, end->addSeconds(-1));
        rewardPlaces(store, config, *end);
        store.beginWeek(now);
    }
    letRivalsPlay(store, config, now);
}

}
