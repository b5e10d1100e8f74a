#pragma once
#include "config/rules/NamedBattle.h"
#include "tools/drill/Drill.h"

namespace drill {

// One account from the first mission to the last guardian. It buys what each battle recommends from its
// winnings alone, and plays the last mission again while it cannot. It claims no gift, quest or mail, watches
// no advert and upgrades nothing. Tells each battle in a line.
class Career {
public:
    Career(const Options& options, Range& range) : options_(options), range_(range) {}

    bool run();  // false if it could not go on
    std::string line() const;

private:
    bool reach(const game::NamedBattle& battle);
    bool play(const std::string& battle);
    std::string lackFor(const game::NamedBattle& battle);  // buys what it can; empty when nothing is lacking
    void claimLevels();

    Options options_;
    Range& range_;
    std::string lastWon_;
    int battles_ = 0, firstWins_ = 0, repeats_ = 0, losses_ = 0, purchases_ = 0;
    bool wentWell_ = true;
};

}
