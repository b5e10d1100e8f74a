#pragma once

namespace game {

struct ScaleFactor;

// The rank points of a ranked battle, as the result screen shows them and the server grants them.
struct RankPay {
    int forKills = 0, forTime = 0;
    int forRecord = 0;  // for the seconds beyond the player's longest stand so far

    int sum() const { return forKills + forTime + forRecord; }
};
RankPay rankPay(const ScaleFactor& factors, int mission, int score, int seconds, float bestSeconds);

}
