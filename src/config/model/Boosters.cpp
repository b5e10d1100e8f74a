#include "config/model/Boosters.h"
#include "config/model/Ammunition.h"
#include "config/model/Bots.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(boostersRecords, Booster, BoosterAttribute, Ticket, TicketAttribute, TicketTypeConfig);

}
