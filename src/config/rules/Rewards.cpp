/*
 * Settles which rewards, gifts and crate contents a player gets from the configured tables.
 * dailyGift relies on owns to avoid giving an item twice; the other functions work independently
 * of each other. Only closeCrate changes what it is given.
 */
#include "config/rules/Rewards.h"
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"

namespace game {

bool owns(const GetAccountResponseData& account, const RewardItem& reward) {
    switch (reward.RewardType) {
    case RewardType::Weapon:
        return bool(find(account.WeaponInfos, &WeaponInfo::WeaponID, reward.ItemId));
    case RewardType::Equipment:
        return bool(find(account.ArmorInfos, &ArmorInfo::ArmorID, reward.ItemId));
    case RewardType::Turret:
        return bool(find(account.TurretInfos, &TurretInfo::TurretID, reward.ItemId));
    case RewardType::Avatar: {
        List<int> avatars = account.AccountInfo ? account.AccountInfo->AvatarAndBorder : nullptr;
        return avatars && avatars.contains(reward.ItemId);
    }
    default:
        return false;
    }
}

List<Ref<RewardItem>> dailyGift(const DailyGiftConfig& gifts, int day, int replacedTo,
                                const GetAccountResponseData* account) {
    auto of = [day](auto& table) { return table ? table.get(day) : nullptr; };
    auto gift = of(gifts.Rewards);
    // Days past the end of the table get an empty list, not null: with 7 days configured, day 8
    // brings nothing.
    if (!gifts.Rewards || gifts.Rewards.size() < day) return List<Ref<RewardItem>>::empty();
    auto first = at(gift, 0);
    // Only the first reward is checked, and an avatar never calls for the second choice. Without
    // an account nothing counts as owned.
    bool has = first && first->RewardType != RewardType::Avatar && account && owns(*account, *first);
    return day > replacedTo && !has ? gift : of(gifts.BackupRewards);
}

int contentOf(const ChestItem& crate, int accountLevel, int dunecrestScore) {
    // The first range that holds the level decides, both ends included, so of overlapping ranges
    // the later one is not reached.
    for (auto& level : orEmpty(crate.ChestLevels))
        if (level->Range && level->Range->Min <= accountLevel && accountLevel <= level->Range->Max)
            return at(level->RewardIds, std::min(dunecrestScore, count(level->RewardIds) - 1));
    return 0;
}

void closeCrate(const ChestConfig& kinds, const List<Ref<ChestItemResponse>>& held, ChestItemResponse& crate,
                DateTime now) {
    // Only the default kinds turn. The next kind is looked up by the crate's position, so `crate`
    // must be the very object in `held`; without an entry it keeps its kind.
    if (orEmpty(kinds.DefaultChest).contains(crate.Id))
        crate.Id = at(kinds.NextChest, held.indexOf(Ref(&crate)), crate.Id);
    crate.DateTime = now;
    --crate.Amount;
}

Ref<QuestReward> bigQuestReward(const List<Ref<QuestReward>>& rewards, int step, int accountLevel) {
    Ref<QuestReward> last;
    // A level above 0 in the first entry marks a list sorted by level, otherwise the step picks
    // the entry.
    if (auto first = at(rewards, 0); first && first->Level > 0)
        for (auto& entry : rewards)
            if (entry && entry->Level <= accountLevel) last = entry;
    return last ? last : at(rewards, step);
}

List<Ref<RewardItem>> placeRewards(const TopRewardConfig& config, int region, int place, int rankPoints) {
    // Too few points win nothing, even in first place.
    if (rankPoints < config.Min || !config.RewardSteps) return nullptr;
    auto places = config.RewardSteps.get(region);
    return places ? places.get(place) : nullptr;
}

}
