#pragma once
#include "config/model/api/Battle.h"

namespace game {

// What the server has to hear of one battle.
struct BattleReport : Record {
    RECORD(BattleReport);
    MEMBER(0, AccountID, Text);                                  // Keep sets it
    MEMBER(0, Result, Ref<BattleResultRequestData>);             // tells the battles apart by its start
    MEMBER(0, Run, Ref<UpdateLeaderBoardDunecrestRequestData>);  // with the stars; null without any
    bool WasTold = false;  // then an account that was fetched since may hold its pay already
};

// Until the server has answered, a report lies in the player's data folder: a silent server or a closed game
// delays pay, progress and stars, and takes none of them.
class BattleReports {
public:
    using Answer = Ref<BattleResultResponseData>;

    static void Keep(const Ref<BattleReport>& report);
    // The player has given up this battle and its pay.
    static void Drop(DateTime start);
    // Tells of this battle, and of older ones first: a win opens the next mission only in its turn. What the
    // server answers is booked in the account. Null while it is silent. For workers.
    static Answer Send(const Ref<BattleReport>& report);
    // Tries until it has got through, whatever the player does meanwhile.
    static void Insist(Ref<BattleReport> report);
    // What earlier games have left of this account; says whether any of it got through. For workers.
    static bool SendLeftOver(const Text& accountId);
};

}
