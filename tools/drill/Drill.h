#pragma once
#include "app/Program.h"
#include "app/script/BattleStart.h"
#include "app/script/Gunner.h"
#include "app/script/PlayLog.h"
#include "tools/drill/Tally.h"

namespace drill {

struct Options {
    std::string battle;
    uint64_t seed = 1;
    double step = 1 / 60.;
    bool idle = false, startingGear = false, measure = false;
    std::filesystem::path pictures;  // empty: none
    double every = 10;               // seconds between two pictures
    double until = 0;                // seconds after which it stops; 0: it plays to the end
    glm::ivec2 size{1280, 720};
};

// What the server has booked for the last battle of its one player.
struct Booked {
    bool reported = false;
    int cash = 0, exp = 0;
    int64_t balance = 0;
};

// One battle from its loading to its result.
class Drill {
public:
    Drill(const Options& options, app::Program& program, std::function<Booked()> askServer);

    bool step();  // after each frame; false when it is over
    std::string line();
    bool wentWell() const { return result_ != "stuck" && !log_.errors(); }

private:
    using Clock = std::chrono::steady_clock;
    bool load();
    bool fight();
    bool awaitPay();
    bool end(const char* result);
    void picture(const std::string& name);

    Options options_;
    app::Program& program_;
    std::function<Booked()> askServer_;
    app::PlayLog log_;
    app::BattleStart start_;
    app::Gunner gunner_;
    core::Ref<Tally> tally_ = core::make<Tally>();
    bool (Drill::*phase_)() = &Drill::load;

    Clock::time_point began_ = Clock::now();
    double wall_ = 0, nextPicture_ = 0, resultShown_ = 0;
    int64_t balanceBefore_ = 0;
    std::string result_ = "stuck";
    int stars_ = 0;
    bool paid_ = false;
    std::set<std::string> classes_;
};

}
