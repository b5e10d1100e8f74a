/*
 * Fills the reward widgets with samples made up here and a chest read from the configuration.
 * Claiming changes only the quest records that this screen holds, and the widget concerned is then
 * shown again from its record.
 */
#include "app/gallery/C_GalleryRewards.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "state/queries/Gifts.h"
#include "state/queries/Loading.h"

namespace game {

REGISTER_COMPONENT(C_GalleryRewards);

static Ref<QuestPlayer> quest(int id, int progress, bool done, bool claimed) {
    auto quest = make<QuestPlayer>();
    quest->ID = id;
    quest->Progress = progress;
    quest->Done = done;
    quest->AlreadyClaimRewards = claimed;
    return quest;
}

void C_GalleryRewards::OnComponentCreate() {
    // The chest further down is read from the configuration, so that must be loaded first.
    if (!ConfigDataHelper::data) ConfigDataHelper::DeserializeSharedData(false);
    using Type = RewardType;
    const std::tuple<Type, int, int> rewards[] = {{Type::Currency, 2, 24000}, {Type::Booster, 1, 5},
                                                  {Type::Currency, 1, 500},   {Type::Weapon, 9, 1},
                                                  {Type::Ticket, 10, 1},      {Type::Energy, 0, 20}};
    auto samples = List<Ref<RewardItem>>::empty();
    for (auto [type, id, amount] : rewards) samples.add(make<RewardItem>(type, id, amount, 0));
    // There are six samples, so there may be at most six cards.
    for (int i = 0; i < Cards.size(); ++i) Cards[i]->SetItem(samples[i]);

    constexpr int Today = 2;
    for (int day = 0; day < Days.size(); ++day) {
        // With today at 2, days 0 and 1 are already claimed, day 2 is done and waits to be
        // claimed, and later days are neither.
        gifts_.push_back(quest(day, 0, day == Today, day < Today));
        Days[day]->onClaim.add({this, &C_GalleryRewards::ClaimDay});
        ShowDay(day);
    }
    // This is the cell at index 3, so the screen needs at least four days.
    Days[Today + 1]->ShowComeTomorrow();

    constexpr int BestChest = 5, Level = 5;
    Chest->SetUIReawards(ConfigDataHelper::GetListRewardChest(BestChest, Level));

    dayQuests_ = quest(1, 3, true, false);
    DayChest->OnClaimBtnClicked = [this] {
        dayQuests_->AlreadyClaimRewards = true;
        ShowDayChest();
    };
    ShowDayChest();
}

void C_GalleryRewards::ShowDay(int day) { Days[day]->SetDataDailyGift(gifts_[size_t(day)], day); }

void C_GalleryRewards::ClaimDay(Ref<QuestPlayer> gift) {
    gift->AlreadyClaimRewards = true;
    gift->Done = false;
    // The ID was set to the day's index when the gift was made, so it leads back to the right
    // cell.
    ShowDay(gift->ID);
}

void C_GalleryRewards::ShowDayChest() { DayChest->SetDataBigQuest(dayQuests_); }

}
