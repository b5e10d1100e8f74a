/*
 * Names every record of Account.h in one RECORDS list; a record added there belongs here too.
 */
#include "config/model/Account.h"
#include "config/model/Pickups.h"
#include "config/model/Store.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(accountRecords, AccountInfo, Rank, SubscriptionStatus, WeaponInfo, ArmorInfo, TurretInfo,
        SupporterInfo, BoosterInfo, TicketInfo, UserInfo, WeaponProfile, StatPlayerDaily, Transaction,
        PlayerDefaultConfig);

}
