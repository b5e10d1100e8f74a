#pragma once
#include "core/List.h"
#include "core/Object.h"
#include "core/Time.h"
#include "game.h"

// What rewards come to for a certain player.
namespace game {

struct ChestConfig;
struct ChestItem;
struct ChestItemResponse;
struct DailyGiftConfig;
struct GetAccountResponseData;
struct QuestReward;
struct RewardItem;
struct TopRewardConfig;

// Whether the account has the weapon, armour, turret or avatar that a reward grants. Other rewards can be had
// again and again.
bool owns(const GetAccountResponseData& account, const RewardItem& reward);

// The gift of a day. The second choice stands in for the days up to `replacedTo`, and for items that the
// player has.
List<Ref<RewardItem>> dailyGift(const DailyGiftConfig& gifts, int day, int replacedTo,
                                const GetAccountResponseData* account);

// Which of a supply crate's contents a player gets: the further in the defence mode, the better.
int contentOf(const ChestItem& crate, int accountLevel, int dunecrestScore);

constexpr int PlacesForCrates = 5;  // each holds one of the first kinds

// A crate that was opened waits for the next time; the first of all turns into the next kind, at its place.
void closeCrate(const ChestConfig& kinds, const List<Ref<ChestItemResponse>>& held, ChestItemResponse& crate,
                DateTime now);

// The chest of the big quest: the last entry up to the account level, or the one at that step.
Ref<QuestReward> bigQuestReward(const List<Ref<QuestReward>>& rewards, int step, int accountLevel);

// What a place on the leaderboard of a region wins; null without a reward. Places count from 0.
List<Ref<RewardItem>> placeRewards(const TopRewardConfig& config, int region, int place, int rankPoints);

}
