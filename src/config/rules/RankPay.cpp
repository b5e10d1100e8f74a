/*
 * Multiplies score, time and the time beyond the record each by a factor from its own table, and
 * cuts each product to a whole number before they are summed.
 */
#include "config/rules/RankPay.h"
#include "config/model/Battle.h"
#include "core/Numbers.h"

namespace game {

RankPay rankPay(const ScaleFactor& factors, int mission, int score, int seconds, float bestSeconds) {
    auto times = [](const Map<float, float>& steps, int key, float amount) {
        // A missing table pays nothing.
        return steps ? truncated(ScaleFactor::ClosestTo(steps, key) * amount) : 0;
    };
    return {times(factors.HeSoRankStep, mission, float(score)),
            times(factors.HeSoTimeStep, seconds, float(seconds)),
            times(factors.HeSoBestTimeStep, seconds, std::max(0.f, float(seconds) - bestSeconds))};
}

}
