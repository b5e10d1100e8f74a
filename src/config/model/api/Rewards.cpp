/*
 * Puts the record types of its header into one RECORDS list.
 */
#include "config/model/api/Rewards.h"
#include "config/model/Mail.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

// Holds every record that the header defines, also nested ones such as EventDetail and
// ChestItemResponse, so a new one belongs here too. The mail, quest and reward item types are
// absent because the header only forward-declares them.
RECORDS(apiRewardsRecords, AdRewardFreeCrateRequestData, ClaimMailRewardRequestData, ReadMailNewsRequestData,
        GetQuestRequestData, ClaimQuestRequestData, ClaimRewardsBigQuestRequestData,
        UnlockDailyQuestRequestData, ChangeDailyQuestRequestData, ClaimInviteCycleRequestData,
        OpenChestRequestData, SpinRequestData, SpinLeaderBoardRequestData, UpdateCashRequestData,
        ClaimRewardsResponseData, AdRewardFreeCrateResponseData, GetMailNewsResponseData,
        GetMailRewardResponseData, GetMailPurchaseResponseData, GetQuestsResponseData, ClaimQuestResponseData,
        ChangeDailyQuestResponseData, GetEventsResponseData, EventDetail, ClaimInviteCycleResponseData,
        GetDailyGiftResponseData, ClaimDailyGiftResponseData, GetChestResponseData, ChestItemResponse,
        OpenChestResponseData, SpinResponseData, SpinLeadearboardResponseData, MLeaderboardAttribute,
        ShopCashResponseData);

}
