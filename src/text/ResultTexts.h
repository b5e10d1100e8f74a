/*
 * Phrases for the result of a battle, for leaving it and for claiming what it earned.
 */
#pragma once
#include "text/Phrase.h"

// The end of a battle, and the map on which battles are chosen.
namespace game::ResultContent {

constexpr Phrase Ranked{"result_ranked", Case::Upper, "RANKED"};
constexpr Phrase Guardian{"result_guardian", Case::Upper, "GUARDIAN"};
constexpr Phrase Trial{"result_trial", Case::Upper, "WEAPON TRIAL"};
// {0} is the current round and {1} the total: 2 and 3 give "ROUND 2/3".
constexpr Phrase Round{"result_round", Case::Upper, "ROUND {0}/{1}"};
// The plus sign is in the wording, so pass a bare amount.
constexpr Phrase MoreCash{"result_more_cash", Case::Upper, "+{0} CASH"};
constexpr Phrase LeaveUnpaid{
    "result_leave_unpaid", Case::Converted,
    "Headquarters cannot be reached. The pay for this battle follows when it answers. Leave now?"};
constexpr Phrase AskForReward{"result_ask_for_reward", Case::AsIs,
                              "The reward for the video has not arrived yet. Ask for it again?"};

}
