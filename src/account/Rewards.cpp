// Rewards for adverts and levels.
#include "config/model/Rewards.h"
#include "account/Common.h"
#include "config/model/Adverts.h"
#include "config/model/Features.h"
#include "config/rules/Quests.h"
#include "config/rules/Rewards.h"
#include "config/rules/Tutorial.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Adverts.h"
#include "state/queries/Gifts.h"

namespace game {

// ---- the gift of a day

List<Ref<RewardItem>> ConfigDataHelper::GetDailyGiftRewardByIndex(int day, int max, bool useBackup) {
    auto& gifts = config().DailyGiftConfig;
    if (!gifts || !gifts->Rewards || gifts->Rewards.size() < day) return List<Ref<RewardItem>>::empty();
    // With useBackup, dailyGift works the gift out from the whole configuration, the day, max and
    // the cached account. Without it the configured entry is returned as it stands and max plays
    // no part.
    return useBackup ? dailyGift(*gifts, day, max, C_DataManager::GetAccountData().get())
                     : gifts->Rewards.get(day);
}

// ---- adverts

Response<Record> C_DataManager::AdRewardNewMap(Text adUnitId) {
    auto answer = change([&] { return ask(SocketI->AdRewardNewMap, adUnitId); });
    // The cached count is lowered by hand, and only after the server's OK, so a refused claim
    // costs the player no advert.
    if (answer.isOk() && !AccountDataNull()) --accountInfo()->NewMapAdRemain;
    return answer;
}

Response<AdRewardFreeCrateResponseData> C_DataManager::AdRewardFreeCrate(Text adUnitId) {
    auto answer = change([&] { return ask(SocketI->AdRewardFreeCrate, adUnitId); });
    // An answer that carries no rewards does not use up an advert: both the count and the time
    // stay as they were.
    if (answer && count(answer->QuantityReward) && !AccountDataNull()) {
        --accountInfo()->FreeAdCrateRemain;
        accountInfo()->LastTimeGetAdFreeCrate = RequestResponeHandler::UtcNow();
    }
    return answer;
}

static void countFreeGold(AccountInfo& info) {
    // What is left comes from GetFreeGoldLeft and not straight from FreeAdGoldRemain. If it says
    // 3, the field becomes 2 whatever it held before. Below 1, neither the count nor the time is
    // touched.
    int left = ConfigDataHelper::GetFreeGoldLeft(info);
    if (left < 1) return;
    info.FreeAdGoldRemain = left - 1;
    info.LastTimeGetAdFreeGold = RequestResponeHandler::UtcNow();
}

Response<ClaimRewardsResponseData> C_DataManager::AdRewardFreeGold(Text adUnitId) {
    auto answer = change([&] { return ask(SocketI->AdRewardFreeGold, adUnitId); });
    if (answer && count(answer->QuantityReward) && !AccountDataNull()) countFreeGold(*accountInfo());
    return answer;
}

Response<ClaimRewardsResponseData> C_DataManager::AdRewardEndGame(Text adUnitId) {
    return change([&] { return ask(SocketI->AdRewardEndGame, adUnitId); });
}

// ---- levels

Response<IntResponseData> C_DataManager::CheckLevelUp() {
    auto response = ask(SocketI->CheckLevelUp);
    // A reply without the server's OK is turned into null, so callers need to test only for that.
    return isOk(response) ? response : nullptr;
}

Response<LevelUpRewardResponseData> C_DataManager::LevelUpReward() {
    auto answer = change([&] { return ask(SocketI->LevelUpReward); });
    if (!answer.isOk()) return answer;
    if (answer && count(answer->QuantityReward) && !AccountDataNull()) {
        // The step is the number of levels gained, 2 when going from 4 to 6. It must be worked out
        // before StaticUpdateExpAndLevel gets the new level, or the difference would be lost.
        UpdateMainQuest({{.type = QuestType::ReachPoint,
                          .kind = int(ReachPointType::Level),
                          .value = answer->NewLevel - accountInfo()->Level}});
        StaticUpdateExpAndLevel(answer->NewExp, answer->NewLevel);
        UpdatePlayerInfo();
        tell(SocketO->OnAccountLevelChange);
        RenewMainQuestsSoon();  // the new level has more
    }
    // This runs after each OK, even one without rewards, and moves the tutorial only from step 1
    // to step 2.
    if (usesTutorial(config()) && player().TutStep == 1) player().TutStep = 2;
    return answer;
}

}
