#pragma once
#include "app/script/BattleStart.h"
#include "app/script/Gunner.h"
#include "app/script/PlayLog.h"
#include "tools/drill/FrameCosts.h"
#include "tools/drill/Range.h"
#include "tools/drill/Tally.h"

namespace drill {

struct Options {
    std::string battle;
    uint64_t seed = 1;
    int seeds = 1;
    double step = 1 / 60.;
    bool idle = false, measure = false;
    server::Gear gear;
    std::filesystem::path pictures;  // empty: none
    std::filesystem::path sound;     // a WAV file; empty: none
    double every = 10;               // seconds between two pictures
    double from = 0;                 // seconds after which the first is taken
    double until = 0;                // seconds after which it stops; 0: it plays to the end
    glm::ivec2 size{1280, 720};
};

// One battle from its loading to its result.
class Drill {
public:
    Drill(const Options& options, Range& range);

    void run();
    std::string line();
    const std::string& result() const { return result_; }
    bool wasPaid() const { return paid_; }
    bool wentWell() const { return result_ != "stuck" && !log_.errors(); }

private:
    using Clock = std::chrono::steady_clock;
    // Each after a frame; false when the drill is over.
    bool load();
    bool fight();
    bool awaitPay();
    bool end(const char* result);
    void picture(const std::string& name);

    Options options_;
    Range& range_;
    app::PlayLog log_;
    app::Program& program_;
    app::BattleStart start_;
    app::Gunner gunner_;
    std::optional<FrameCosts> costs_;
    core::Ref<Tally> tally_ = core::make<Tally>();
    bool (Drill::*phase_)() = &Drill::load;

    Clock::time_point began_ = Clock::now();
    double wall_ = 0, nextPicture_ = 0, resultShown_ = 0;
    int64_t balanceBefore_ = 0;
    std::string result_ = "stuck";
    int stars_ = 0, cash_ = 0, exp_ = 0;  // that the battle brought
    bool paid_ = false;
    std::set<std::string> classes_;
};

}
