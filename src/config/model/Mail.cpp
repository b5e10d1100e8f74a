/*
 * Registers the mail records and their numbered subtypes, one inheritance step at a time.
 */
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

constinit const std::array<core::Subtype, 1> MailNews::subtypes{{{1000, &MailReward::table}}};
// MailRewardLeaderboard, though derived from MailReward, has no number here.
constinit const std::array<core::Subtype, 1> MailReward::subtypes{{{1001, &MailRewardIAP::table}}};
RECORDS(mailRecords, MailNews, MailReward, MailRewardIAP, MailRewardLeaderboard);

}
