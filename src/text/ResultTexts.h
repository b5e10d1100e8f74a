#pragma once
#include "text/Phrase.h"

// The end of a battle, and the map on which battles are chosen.
namespace game::ResultContent {

constexpr Phrase LessonGoal{"result_lesson_goal", Case::AsIs, "Win the lesson: that brings all three stars"};
constexpr Phrase LessonGoalTickets{"result_lesson_goal_tickets", Case::AsIs,
                                   "Win the lesson: that brings all three stars, and {0} tickets"};
constexpr Phrase Ranked{"result_ranked", Case::Upper, "RANKED"};
constexpr Phrase Guardian{"result_guardian", Case::Upper, "GUARDIAN"};
constexpr Phrase CampaignWon{"result_campaign_won", Case::Upper, "THE CAMPAIGN IS WON: THE VALLEY IS FREE"};
constexpr Phrase ValleyFree{"mail_freed", Case::Upper, "THE VALLEY IS FREE"};  // on the map
constexpr Phrase Trial{"result_trial", Case::Upper, "WEAPON TRIAL"};
constexpr Phrase Round{"result_round", Case::Upper, "ROUND {0}/{1}"};
constexpr Phrase MoreCash{"result_more_cash", Case::Upper, "+{0} CASH"};
constexpr Phrase TicketsUsed{"result_tickets_used", Case::AsIs, "Used: {0}"};
constexpr Phrase TicketLeft{"result_ticket_left", Case::AsIs, "{0} ({1} left)"};
// After a defeat: who it was, and what helps.
constexpr Phrase FellTo{"result_fell_to", Case::AsIs, "Your turret fell to: {0}."};
constexpr Phrase RepairsLeft{"result_repairs_left", Case::AsIs,
                             "Repair kits that you still had: {0}. Use them sooner."};
// After a victory: what the next battle needs, and how medals are earned.
constexpr Phrase NoRockets{"result_no_rockets", Case::AsIs,
                           "You have no rockets left: buy more before the next battle."};
constexpr Phrase NoMedals{"result_no_medals", Case::AsIs,
                          "Medals are for several kills within a second, best with one blast."};
constexpr Phrase Rockets{"result_rockets", Case::AsIs, "Rockets break it fastest: bring enough of them."};
constexpr Phrase BetterGear{"result_better_gear", Case::AsIs,
                            "Upgrades, better gear and tickets help you to hold longer."};
constexpr Phrase GivenUp{"result_given_up", Case::AsIs,
                         "You gave up. Medals for several kills at once pay cash even in defeat."};
constexpr Phrase LeaveUnpaid{
    "result_leave_unpaid", Case::Converted,
    "Headquarters cannot be reached. The pay for this battle follows when it answers. Leave now?"};
constexpr Phrase AskForReward{"result_ask_for_reward", Case::AsIs,
                              "The reward for the video has not arrived yet. Ask for it again?"};

}
