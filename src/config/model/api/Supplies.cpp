/*
 * Puts the supporter, booster and ticket records of its header into one RECORDS list.
 */
#include "config/model/api/Supplies.h"
#include "config/model/Account.h"
#include "core/RecordTables.h"

namespace game {

// Replies without members, such as EquipTicketResponseData, are listed as well. SupporterInfo,
// BoosterInfo and TicketInfo are not, as the header only forward-declares them.
RECORDS(apiSuppliesRecords, AdUpgradeRateSupporterRequestData, AdUpgradeRateSupporterResponseData,
        UpgradeSupporterRequestData, UpgradeSupporterResponseData, UpgradeAllSupporterRequestData,
        UpgradeAllSupporterResponseData, MoreSupporterRequestData, MoreSupporterResponseData,
        BuyBoosterRequestData, BuyBoosterResponseData, UseBoosterRequestData, UseBoosterResponseData,
        AddBoosterRequestData, AddBoosterResponseData, EquipBoosterRequestData, EquipBoosterResponseData,
        GetTicketResponseData, BuyTicketRequestData, BuyTicketResponseData, AddTicketRequestData,
        AddTicketResponseData, EquipTicketRequestData, EquipTicketResponseData);

}
