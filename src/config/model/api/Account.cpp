/*
 * Gathers the request and answer records of the account calls into one table, apiAccountRecords;
 * the code here has no logic of its own.
 */
#include "config/model/api/Account.h"
#include "config/model/Account.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

// Holds every record type that the header defines, in the header's order: requests first, then
// answers. MESSAGE types, with numbered members, and RECORD types, whose members all carry 0,
// share the table.
RECORDS(apiAccountRecords, GetAccountRequestData, SelectAccountRequestData, LinkDeviceToSocialRequestData,
        CheckSocialHasLinkToDeviceRequestData, CheckNicknameRequestData, UpdateNicknameAndRegionRequestData,
        UpdateCountryRequestData, GetOtherProfileRequestData, UpdateWeaponEquippedRequestData,
        BuyEnergyRequestData, CheckLevelUpWithNameRequestData, LevelUpRewardAsyncWithAppRequestData,
        SkipTutorialRequestData, UpdateStatusRequestData, GetSubscriptionRequestData, BuyAvatarRequestData,
        GetAccountsResponseData, SelectAccountResponseData, GetAccountResponseData,
        LinkDeviceToSocialResponseData, UpdateCountryResponseData, GetInfoCurrencyResponseData,
        GetProfileResponseData, GetOtherProfileResponseData, GetEnergyResponseData, BuyEnergyResponseData,
        AdRewardFreeEnergyResponseData, IntResponseData, LevelUpRewardResponseData, SkipTutorialResponseData,
        GetSubscriptionResponseData, BuyAvatarResponseData, GetTopDCLeaderboardResponseData);

}
